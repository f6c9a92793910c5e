#pragma once

#include "family/talk/talk_screen.h"

namespace family {

// The shelf of pictures that gifts and children's faces are chosen from. It stands in the place of a window's panel.
class PictureShelf : public Layer {
 public:
  virtual void closeCallback1() = 0;
  bool onTouchBegan(const Touch&) override { return true; }

 protected:
  PictureShelf();
  void addPictures(int count, std::function<MenuItem*(int)> cell, std::function<void(int)> picked);
  void showInFrame(Sprite* portrait);
  void showName(const std::string& name);

  Sprite *board, *frame;
  Menu* menu;
  Vec middle;  // of the board
};

// The gifts that the player can give to one woman. It leads back to her.
class SendGiftLayer : public PictureShelf {
 public:
  SendGiftLayer(int womanId, Meeting meeting);

  void closeCallback1() override { backToHer(); }
  void sendCallback() { give(1); }
  void oneKeySendCallback();
  void oneKeySend(int famousId, int count);
  void setFamousItemInfo(int famousId);

 private:
  void give(int count);
  BeatyTalkLayer* backToHer();

  Beauty beauty_;
  Meeting meeting_;
  Sprite* slot_;
  int chosen_ = 0;
};

// A kind of gift that the player has.
struct OwnedGift {
  XmlRecord record;
  u32 count;
};
std::vector<OwnedGift> ownedGifts();  // without the treasures

}  // namespace family

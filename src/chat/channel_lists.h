#pragma once

#include "chat/channels.h"
#include "ui/kit/kit.h"

namespace chat {

class CCChatDialog;

// A column of channel buttons that a button of its own folds out and in.
class ChannelList : public Layer {
 protected:
  ChannelList(Mode mode, const char* back);

  bool offersFaction() const;
  MenuItem* addChoice(Looks looks, const ChannelLook& look, Vec at, int tag, TapCallback tap);
  void setOpen(bool open);
  bool isOpen() const { return back_->visible(); }

  const Mode mode_;
  Sprite* back_;
  Menu* menu_;
  std::vector<MenuItem*> choices_;
};

// Chooses the channel that the player speaks in.
class CChatDialog1 : public ChannelList {
 public:
  static constexpr int kFactionChoice = 20;  // as GlobelValue::chatType

  explicit CChatDialog1(Mode mode);
  void setChatDialog(CCChatDialog* dialog) { dialog_ = dialog; }

  void menuItemCallBack(Object* sender);
  void changeToPrivate() { choose(kPrivate); }
  void loadInfo(float);

 private:
  void choose(int type);
  void present(const ChannelLook& look);

  Weak<CCChatDialog> dialog_;
  Label* caption_;
};

// Switches the lines of channels off and on.
class CChatDialog2 : public ChannelList {
 public:
  explicit CChatDialog2(Mode mode);

  void menuItemCallBack(Object*) { setOpen(!isOpen()); }
  void menuTypeCallBack(Object* sender);
  void loadInfo(float);

 private:
  int typeOf(const Node& choice) const;
};

}  // namespace chat

#pragma once

#include "family/talk/beauty.h"
#include "ui/kit/pieces.h"
#include "ui/kit/with_files.h"

namespace Protocol {
struct Packet_S2C_BosomFriendTalk;
}
class ShowArea;

namespace family {

class RedFamousChooseLayer;

// How the player came to her, which decides what he may do.
struct Meeting {
  bool showActions = true, farewellToSearch = false, repeatTalk = false, wifeMode = false, fromSearch = false,
       hasTalked = false;
};
inline constexpr Meeting kFromIntimates{.farewellToSearch = true, .repeatTalk = true},
    kFromDirectory{.showActions = false, .repeatTalk = true}, kFromSearch{.fromSearch = true};

// The screen on which the player meets one woman: he talks to her, gives her gifts, and may win and marry her.
class BeatyTalkLayer : public Layer {
 public:
  static constexpr int kTag = 1988124, kZ = 10;

  // The owner adds it. With ident 0 it is an empty room.
  BeatyTalkLayer(Node* owner, int womanId, Intimacy intimacy, Meeting meeting);

  static int getTotalBosomFNNum();
  static bool getIsBosom(int womanId) { return Beauty(womanId).isIntimate(); }
  static std::vector<std::string> getRedBeautyAnimResource(const std::string& iconName);

  void onLeave() override;
  void talkCallback();
  void sendCallback();
  void byeCallback();
  void beBosomCallback();
  void exchangeCallback();
  void showCallback();
  void backCallback();
  void giveFamousCallback();
  void ItemCharacterCallback();
  void ShowAttrCallback();

  void levelUp(const Protocol::Packet_S2C_BosomFriendTalk& answer);
  void sendLevelUp(i64 gain);
  void watchForNews();         // of a marriage offer and of a child
  static void forgetOffers();  // that nobody has heard: they are another woman's

  bool onTouchBegan(const Touch& touch) override;
  void onTouchEnded(const Touch&) override { letGo(); }
  void onTouchCancelled(const Touch&) override { letGo(); }

 private:
  // ---- talk_screen.cpp
  void addButtons();
  void addFamousParts();
  void addBody();
  void waitBeautyBody(bool ok, int code);
  bool mayBecomeIntimate() const;
  bool mayTalk() const;
  bool mayShowHer() const { return beauty_.isIntimate() || meeting_.wifeMode; }
  bool isCourted() const { return beauty_.isFamous() && !mayShowHer(); }  // with treasures, until she is won
  void talk();
  void talkSchedule(float);
  void sayFarewell();
  void becameIntimate();
  void letGo();

  // ---- intimacy.cpp
  void addBar();
  void showPoints();
  void createAttSprite();
  void showHappiness();
  void grow(i64 gain);
  void numAddAnimationSchedule(float);
  void showLoveHeartAnim();
  void happyLevelUpListenner(float);
  void reportPower() const;

  // ---- marriage.cpp
  void goingMarrySchdule(float);
  void propose();
  void announceDuel();
  void playDuel();
  void runMarryShow();
  void getChildSchedule(float);

  Weak<Node> ownerLayer;
  Beauty beauty_;
  Meeting meeting_;
  Intimacy love_, shown_;  // the bar counts up to the first
  i64 gainLeft = 0, gainStep = 1;
  int shownHappiness_ = 0, chosenFamous = -1;
  bool giveHeld = false, gaveWhileHeld_ = false;
  bool talkIsOut_ = false;  // or a gift or an offer; the one-key run and a held button order, too
  std::vector<std::string> animSheets;
  Sheets sheets_;

  Sprite *panel_, *body_ = nullptr, *bar_ = nullptr, *barFill_ = nullptr;
  Label* barLabel_ = nullptr;
  Weak<Node> attributes_, happiness_;
  Menu* menu_;
  MenuItem *giveFamous_ = nullptr, *toggle_ = nullptr;
  RedFamousChooseLayer* chooser_ = nullptr;
  ShowArea* showArea_ = nullptr;
};

}  // namespace family

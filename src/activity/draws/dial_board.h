#pragma once

#include "activity/draws/dial_parts.h"
#include "activity/draws/draw_desk.h"

namespace activity {

// How a dial is played, in a window or on a page. The screen lays the parts out and hands them over; its buttons call
// the operations here. While a board lives, the HUD leaves the automatic run to it.
class DialBoard : public DrawDesk {
 public:
  struct Ways {
    const char* rulesTitle = "";
    int rulesZ = 56, buyZ = 56, popUpZ = 56;
    bool toastsPurchases = false;  // as it does the draws out of a chest
  };
  struct Slots {
    Node* parent = nullptr;
    std::function<Vec(int slot)> place;
    float size = 0;
    int z = 0;
  };

  DialBoard(DrawActivity activity, const Ways& ways);
  ~DialBoard() override;
  void onLeave() override;

  // ---- The parts.
  void addChestTrack(Node* parent, const DialChestTrack::Look& look);
  void addSlotIcons(Slots slots);
  SpriteItem* addAutoButton(Menu* menu, Button look);
  MenuItem* makeBoxButton();  // unseen, to lie over the treasure box
  void showTimeIn(Label* label);
  Label* countLabel = nullptr;
  Label* pointsLabel = nullptr;
  DialPointer* pointer = nullptr;  // one of these two shows the draw
  DialTreasureBox* treasureBox = nullptr;
  Callback<const std::string&, const std::string&> addToLog;  // a caption, and what was won
  Callback<const RewardRow&> onPrize;

  // ---- The buttons.
  void dialBegin();
  void buyBox();
  void buyOneBox();  // without the pop-up
  void autoOpenBox();
  void trasShow();
  void integralCallback();
  void randRewardItem();
  void getSpinTimes(int chest);
  void rewardItemCallback(int slot);
  void rewardItemDelegate(int slot, int option);

  void setIntegralNum(i64 points);
  void autoOpenBoxListenner(float);

 private:
  void showState(int gained) override;
  void showResult(int slot, const RewardRow& prize) override;
  void drawFailed() override;
  void callBackArrived(const RewardRow& prize);
  void tell(const RewardRow& prize);
  void hearShop(float);
  void showSlots();
  void playChange(int slot);
  bool autoRuns() const;

  static inline int living_ = 0;

  Ways ways_;
  Slots slots_;
  Menu* slotMenu_ = nullptr;
  DialChestTrack* track_ = nullptr;
  Label* autoCaption_ = nullptr;
  std::optional<RewardRow> unseenPrize_;  // while the pointer turns or the box opens
  bool chestAsked_ = false;
};

}  // namespace activity

#pragma once

#include "activity/draws/draw_desk.h"
#include "ui/kit/pieces.h"
#include "ui/kit/screen_name.h"

namespace activity {

// How the special battle is played, in its window or on its page. The screen lays the parts out and hands them over;
// the fight plays where the board stands. The pop-ups answer to `pThis`.
class RebelBoard : public DrawDesk, public LiveInstance<RebelBoard> {
 public:
  struct Cells {
    Menu* menu = nullptr;
    Vec first{};
    int firstTag = 0;
  };

  RebelBoard(Object* opener, int popUpZ) : DrawDesk(kRebels), opener_(opener), popUpZ_(popUpZ) {}

  // ---- The parts.
  void addBattleButtons(Menu* menu, Button look, int stopTag);
  Label *countLabel = nullptr, *storyLabel = nullptr, *nextChestLabel = nullptr;
  Cells chests, slots;
  Callback<float> showBar;
  Callback<const std::string&> addToLog;

  // ---- The buttons, and what their pop-ups call.
  void showRules();
  void buyOrders();
  void beginBattle(int battles);
  void changeReward(int choice);

  int battlesLeft() const { return battlesLeft_; }

 private:
  void showState(int gained) override;
  void showResult(int slot, const RewardRow& prize) override;
  void drawFailed() override { beginBattle(0); }
  void displaced() override { battlesLeft_ = 0; }
  void showChests();
  void showSlots();
  void askForSeries();
  void runBattleAnimal(float);
  void changeBattleBtnState(bool idle);
  void chestTapped(int chest);
  void slotTapped(int slot);

  Object* opener_;  // the window that holds this board
  int popUpZ_;
  MenuItem *battleButton_ = nullptr, *stopButton_ = nullptr;
  int battlesLeft_ = 0, currentSlot_ = 0;
};

}  // namespace activity

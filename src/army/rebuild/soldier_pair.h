#pragma once

#include "protocol/general.h"
#include "ui/generals/soldier_card.h"
#include "ui/kit/kit.h"

namespace army {

// A lock holds a kind of soldier, whatever skin it wears.
bool isLocked(const Protocol::SGeneralInfo& general, u32 soldierId);

// Two kinds of soldier of the general who is being rebuilt: those he has, or those he is offered.
class RebuildSoilderInfoPanel : public Node, public OnOk {
 public:
  RebuildSoilderInfoPanel(const char* title, bool current);

  void updateGeneralSoldiers(bool current, int chosen = 0);
  void updateSoldierProperty(u32 soldierId);
  void onOk(bool) override;
  void waitSetLockCallBack(float);
  static bool isCanSetLock();

 private:
  void addProperties();
  void showSoldier(int slot, u32 soldierId, bool locked);
  void menuSoldierCallback(int slot);
  void menuSetCallback(u32 soldierId);
  void updateSetLockUI();

  u32 generalId_;
  u32 toLock_ = 0;
  int selected_ = -1;

  std::vector<MenuItem*> soldiers_;  // tagged with their kind
  std::array<Label*, 2> names_;
  std::array<TextNode*, kSoldierRates> grades_;
  Label *kind_, *description_;
  Menu* locks_;
};

}  // namespace army

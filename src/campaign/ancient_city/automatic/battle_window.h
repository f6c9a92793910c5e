#pragma once

#include "campaign/ancient_city/automatic/sweep.h"

namespace campaign::ancient {

class CCAncientCityRewardList;
class TreasurePanel;

// One run that walks by itself, and stops only for people and the secret room.
class CCAncientCityAutoBattleDialog : public Sweep {
 public:
  CCAncientCityAutoBattleDialog(int cityId, CCAncientCityDialog* parent);

  void autoBattleEnd();
  void menuCloseCallback(Object* sender = nullptr) override;

 private:
  u8 secretRoomByte() const override;
  void floorDone() override;
  bool meetSomebody() override;
  void offerStart();
  void updateLeftPanelInfo();
  void takeTreasure();
  void openEncounter(const char* door, int z = kEncounterZ);

  bool started_ = false;
  Weak<Node> encounter_;
  CCAncientCityRewardList* floors_;
  TreasurePanel* treasure_;
  MenuItem* startButton_;
};

}  // namespace campaign::ancient

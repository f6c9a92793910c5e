#pragma once

#include "campaign/tower/tower.h"

namespace campaign {

// The way into the trials tower: its floors, what waits on the chosen one, and who has climbed highest.
class CCTowerFightDialog : public TowerEntrance {
 public:
  CCTowerFightDialog();
  void loadWidgets();
  void RefreshOrderNum();

  void showFloor(int floor);
  void showRanking();

  void menuEnterCallBack();
  void menuAutoEnterCallBack();

 private:
  Sprite* floorPicture_ = nullptr;
  Node *troop_ = nullptr, *ranking_ = nullptr;
  Label* pointsLabel_ = nullptr;
};

}  // namespace campaign

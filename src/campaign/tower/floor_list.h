#pragma once

#include "ui/kit/list.h"

namespace campaign {

class CCTowerFightDialog;

// The floors that the player may enter. It asks for the tower's state and has the window show it.
class CTowerFightScrollList : public ListView {
 public:
  explicit CTowerFightScrollList(CCTowerFightDialog* window);

  void reload();
  void waitRes(float);
  void menuItemCallBack(int floor);
  void onLeave() override;

 private:
  CCTowerFightDialog* window_;
};

class CTowerFightScrollPanel : public Layer {
 public:
  explicit CTowerFightScrollPanel(CCTowerFightDialog* window) { addChild(make<CTowerFightScrollList>(window)); }
};

}  // namespace campaign

#pragma once

#include "ui/kit/kit.h"

class ItemInfoPanel;

namespace items {

class CFlagList;

// The storehouse of battle flags: the player takes new ones out before their time is up, and sells spare ones.
class CBattleFlag : public Layer {
 public:
  CBattleFlag();

  void resCheck(bool ok, int code);
  void refresh();
  void flagSelectCallback();

  void synthesisCallback();
  void sellCallback();
  void drawCallback();
  void equipCallback();
  void onekeyDraw();
  void waitDrawFlag(float);
  void waitSellFlag(float);
  void waitCloth(float);

 private:
  void initUI();
  void showCloth();
  bool hasRoom();
  void drawFlag(u32 uid);

  ScreenName name_{"CBattleFlag", this};
  CFlagList* list_ = nullptr;
  ItemInfoPanel* popup_ = nullptr;
  Label *clothLabel_ = nullptr, *capacityLabel_ = nullptr, *drawLabel_ = nullptr;
  u32 drawnUid_ = 0;
  bool oneKeyDrawing_ = false, drawing_ = false;  // one key goes on by itself
};

}  // namespace items

#pragma once
#include "citywar/war_map/war_pieces.h"

namespace citywar {

// Shows a city's state beside the finger that slides over it.
class WarFightMapTouchLayer : public Layer {
 public:
  explicit WarFightMapTouchLayer(Menu* cityMenu) : m_cityMenu(cityMenu) { claimTouches(0, false); }

  bool onTouchBegan(const Touch& touch) override;
  void onTouchMoved(const Touch& touch) override;
  void onTouchEnded(const Touch&) override { removeAllChildren(); }
  void onTouchCancelled(const Touch&) override { removeAllChildren(); }

 private:
  Menu* m_cityMenu;
  int m_cityId = 0;  // under the finger when it came down
};

}  // namespace citywar

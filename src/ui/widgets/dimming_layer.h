#pragma once

#include "engine/layer.h"

// Darkens the running scene behind an animation and keeps touches from it while it is visible.
class CCAnimLayer : public Layer {
 public:
  static constexpr int kTag = 20190703;

  CCAnimLayer();
  static CCAnimLayer* sharedNoticeLayer(int z);

  void registerTouches() override { claimTouches(0, true); }
  bool onTouchBegan(const Touch&) override { return true; }
};

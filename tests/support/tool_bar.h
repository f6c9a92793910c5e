#pragma once

#include "city/tool_bar.h"
#include "support/robot.h"

using ToolBar = city::MainToolsBarBottom;

// Taps a button of the real city's tool bar, which is unfolded first if need be.
inline Robot& tapTool(Robot& r, ToolBar::Item tool) {
  ToolBar* bar = r.find<ToolBar>();
  if (!bar->isOpen()) r.tap(bar->item(ToolBar::kArrow)).run(1);
  return r.tap(bar->item(tool)).answered();
}

// A veteran's icons cover the upper half of a map.
inline Robot& foldIcons(Robot& r) { return r.tap("f197_1.png").run(1); }

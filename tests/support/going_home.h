#pragma once

#include "city/tool_bar.h"
#include "support/robot.h"

// From the real city into the courtyard of the home, by tapping.
inline Robot& goHome(Robot& r) {
  using Bar = city::MainToolsBarBottom;
  return r.enterCity().tap(r.find<Bar>()->item(Bar::kHomeQuarters)).answered().settle().answered();
}

#pragma once

#include "protocol/character.h"
#include "state/globel_value.h"
#include "support/robot.h"

// Whether `pay` sends the request with just that much gold, and not with a piece less. No answer comes.
template <class Request>
bool costs(Robot& r, u32 gold, const std::function<void()>& pay) {
  r.withhold<Request>().forgetSent();
  GlobelValue::charInfo.gold = gold - 1;
  pay();
  const bool refused = r.timesSent<Request>() == 0;
  GlobelValue::charInfo.gold = gold;
  pay();
  return refused && r.timesSent<Request>() == 1;
}

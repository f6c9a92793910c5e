#pragma once

#include "host/server/sample.h"

// What stands under the lord's name follows him when he changes it:
//
//   const FollowsHisName kInns{[](Reply& reply, const std::string& former) { … }};
struct FollowsHisName {
  using Follow = void (*)(Reply&, const std::string& former);
  explicit FollowsHisName(Follow follow);
};

#pragma once

#include "platform/types.h"

struct ChildStage {
  enum : u32 {
    kNewborn,
    kUnnamed,
    kFirstPeriod,
    kFaceChoice,
    kSecondPeriod,
    kTrained,
    kGraduated,
    kAwakening,
    kAwakened,
    kAwakenedGeneral,
    kCityOffered,
    kInCity,
    kBackFromCity,
  };
};

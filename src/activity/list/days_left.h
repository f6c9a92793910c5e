#pragma once

#include "ui/kit/kit.h"

namespace activity {

// The time that an activity has left: whole days in words, and the rest as a clock. Hidden once it is over.
class DaysLeftLine : public Node {
 public:
  struct Look {
    Vec daysAt, clockAt;
    float size = 21;
    const char *before = "allactivity.remainTime", *after = "allactivity.day";
  };

  DaysLeftLine(const Look& look, std::function<i64()> left);
};

}  // namespace activity

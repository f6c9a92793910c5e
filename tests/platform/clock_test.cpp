#include "platform/clock.h"

#include <sys/syscall.h>
#include <unistd.h>

#include <ctime>

namespace {

i64 setForward = 0;  // what the phone's owner has done to its clock

}  // namespace

extern "C" int clock_gettime(clockid_t clock, timespec* time) noexcept {
  const long result = syscall(SYS_clock_gettime, clock, time);
  if (clock == CLOCK_REALTIME) time->tv_sec += setForward;
  return static_cast<int>(result);
}

namespace {

TEST(Clock, GoesOnWhenThePhonesIsSet) {
  const i64 start = clocks::now();
  for (const i64 seconds : {-86400, 86400}) {
    setForward = seconds;
    EXPECT_NEAR(clocks::now(), start, 5);
    EXPECT_NEAR(clocks::phoneTime(), start + seconds, 5);
  }
}

}  // namespace

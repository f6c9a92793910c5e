#pragma once

// What other rooms know of the rules for minors. The blocking message is opened by name:
//
//   openWindow("GameTimeLimitDialog", {.p = jsonOf({{"kind", PlayTimeStatics::kDailyLimit}})});
//
// It goes on the running scene, or on the `opener` if that is a scene.
struct PlayTimeStatics {
  enum Reason { kNight = 1, kDailyLimit, kPayUnder8, kPayUnder16, kPayUnder18 };

  static inline bool isTimeLimit = false;  // today's allowance is used up; never cleared
};

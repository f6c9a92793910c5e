#pragma once

#include "platform/types.h"

class TextNode;

// An end time is compared with the clock that it was given by.
enum class Clock {
  Device,     // for seconds stamped on arrival
  Server,     // for the server's end times
  Arena,      // the server's time as the arena last told it
  KeepAlive,  // the server's time as the link counts it
};
i64 now(Clock clock = Clock::Device);  // seconds since 1970

// Seconds that were left at some moment. Their top bit may be a flag.
struct Stamped {
  u32 secs = 0;
  i64 at = 0;

  i64 left(i64 now, bool floor0 = true) const;
};

// Turns the seconds left into the label's whole text.
using TimeFormat = std::function<std::string(i64 seconds)>;
std::string clockText(i64 seconds);       // 01:02:03
std::string shortClockText(i64 seconds);  // 1:02:03
// The text of a key that has days, hours, minutes and seconds as its markers.
std::string spanText(std::string_view key, i64 seconds);

// Keeps a label showing what is `left`, at once and then every so often, for as long as the label lives; a second
// call replaces the first. `atZero` runs once when the time runs out (at the first tick if none was left), and again
// only if new time has been added since.
void countdown(TextNode* label, std::function<i64()> left, TimeFormat format = clockText,
               std::function<void()> atZero = {}, float every = 1);
void stopCountdown(TextNode* label);

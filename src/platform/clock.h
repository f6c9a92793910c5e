#pragma once

#include "platform/types.h"

// The only source of time and sleep, so that the robot can move both. Any thread may ask.
namespace clocks {

i64 now();  // the device's clock, in seconds since 1970
i64 nowMs();
double steady();  // seconds since some moment; never jumps
std::tm local(i64 secondsSince1970);

void sleep(double seconds);  // for workers only

// From here on time stands still at this moment and moves only by `advance`.
void freeze(i64 secondsSince1970);
void advance(double seconds);

}  // namespace clocks

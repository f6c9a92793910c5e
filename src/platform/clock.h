#pragma once

#include "platform/types.h"

// The only source of time and sleep, so that the robot can move both. Any thread may ask.
namespace clocks {

i64 now();  // seconds since 1970; goes on by itself when the phone's clock is set
i64 nowMs();
i64 phoneTime();  // what the phone's clock shows: for its owner, and for web services
double steady();  // seconds since some moment; never jumps
std::tm local(i64 secondsSince1970);

// When the answer arrived that is being dispatched, which may be hours ago; `now` at any other time.
i64 arrival();
class Arrival {
 public:
  explicit Arrival(i64 at);
  ~Arrival();
  Arrival(const Arrival&) = delete;

 private:
  std::optional<i64> outer_;
};

void sleep(double seconds);  // for workers only

// From here on time stands still at this moment and moves only by `advance`.
void freeze(i64 secondsSince1970);
void advance(double seconds);

}  // namespace clocks

#pragma once

#include "support/robot.h"

// The samples' answers to the requests of this class that were withheld come now, one after the other, as on a slow
// link.
template <class Request>
Robot& answersCome(Robot& r) {
  r.withhold<Request>(false);
  for (const std::string& request : std::vector(r.sentBytes())) {
    u32 id = 0;
    std::memcpy(&id, request.data(), sizeof id);
    if (id != Request::kId) continue;
    for (const std::string& answer : r.sampleAnswersTo(request)) deliverBytes(answer), r.frame();
    r.run(0.3);
  }
  return r;
}

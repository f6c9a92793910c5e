#pragma once

#include "support/robot.h"

// The samples' answers to the requests of this kind that were withheld come now, one after the other, as on a slow
// link.
inline Robot& answersCome(Robot& r, u32 requestId) {
  r.withhold(requestId, false);
  for (const std::string& request : std::vector(r.sentBytes())) {
    u32 id = 0;
    std::memcpy(&id, request.data(), sizeof id);
    if (id != requestId) continue;
    for (const std::string& answer : r.sampleAnswersTo(request)) deliverBytes(answer), r.frame();
    r.run(0.3);
  }
  return r;
}
template <class Request>
Robot& answersCome(Robot& r) {
  return answersCome(r, Request::kId);
}

#pragma once

#include "host/server/sample_book.h"

namespace practice {

// A contest across servers has requests of its own with the fields and answers of the local ones.
template <class Across, class Local>
bool answerLike() {
  return sampleBook().add<Across>(SampleBook::kFeature, [](Dedude::Buffer& fields, Reply& reply) {
    sampleBook().byRequest.at(Local::kId).answerers.front()(fields, reply);
  });
}

}  // namespace practice

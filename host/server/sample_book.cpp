#include "host/server/sample_book.h"

namespace practice {

SampleBook& sampleBook() {
  static auto& book = *new SampleBook;
  return book;
}

bool SampleBook::add(u32 requestId, Rank rank, Answerer answerer) {
  Page& page = byRequest[requestId];
  if (rank > page.rank) page = {rank};
  if (rank == page.rank) page.answerers.push_back(answerer);
  return true;
}

SampleBook::WebAnswerer SampleBook::forTarget(std::string_view target) const {
  WebAnswerer best = nullptr;
  size_t longest = 0;
  for (const auto& [part, answerer] : byWebPart) {
    if (part.size() > longest && target.find(part) != target.npos) best = answerer, longest = part.size();
  }
  return best;
}

}  // namespace practice

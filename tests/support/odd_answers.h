#pragma once

#include "platform/types.h"

// Answers that no sound server sends, written from the layouts of the real ones. Each begins with its id.
namespace odd {

// The same seed gives the same throws on every machine.
class Dice {
 public:
  explicit Dice(u64 seed) : state_(seed) {}
  u64 next();
  size_t below(size_t end) { return next() % end; }
  bool oneIn(size_t n) { return below(n) == 0; }
  auto among(const auto& choices) { return *std::next(std::begin(choices), below(std::size(choices))); }

 private:
  u64 state_;
};

u32 idOf(std::string_view message);
std::vector<u32> everyAnswerId();

// Well-formed, with edge numbers, lists of 0, 1, 3 and 40, and hostile texts.
std::string answer(u32 id, Dice& dice);

// One field of an answer and what becomes of it. A text counts as several spots, by its length.
struct Bend {
  size_t spot;
  u64 seed;
};
size_t spotsIn(std::string_view answer);
// In a text it changes one number, one member of its JSON, or the whole.
std::string bent(std::string_view answer, Bend bend);
// Nothing but another result: 1 and 0 change places at `reason` 0, else the reason is the result.
std::string refused(std::string_view answer, u8 reason);

}  // namespace odd

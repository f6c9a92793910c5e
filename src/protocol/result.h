#pragma once

#include "protocol/wire.h"

namespace Protocol {

// An answer that is one result byte, which mostly is 0 for success.
template <class Self, u32 Id>
struct ResultAnswer : Answer<Self, Id> {
  u8 result{};
  void wire(auto& io) { io(result); }
};

// In a u32 id: nothing, nobody.
inline constexpr u32 kNoId = ~u32{0};

}  // namespace Protocol

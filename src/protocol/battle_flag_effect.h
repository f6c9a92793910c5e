#pragma once

#include "protocol/wire.h"

namespace Protocol {

// One bonus of a battle flag.
struct BattleFlagEffect : Record<BattleFlagEffect> {
  u32 effectType{};
  f64 value{};  // a fraction, shown as percent
  void wire(auto& io) { io(effectType, value); }
};

}  // namespace Protocol

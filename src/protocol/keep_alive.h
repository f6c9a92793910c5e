#pragma once

#include "protocol/wire.h"

namespace Protocol {

// The server's sign of life, which also sets the game's clock.
struct Packet_S2C_KeepActive : Answer<Packet_S2C_KeepActive, 4> {
  u32 serverTime{};  // seconds since 1970
  u32 keepActiveExtra{};
  void wire(auto& io) { io(serverTime, keepActiveExtra); }
};

}  // namespace Protocol

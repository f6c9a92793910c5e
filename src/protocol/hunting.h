#pragma once

// The hunt.

#include "protocol/wire.h"

namespace Protocol {

// The animals of a hunt.
struct Packet_S2C_HuntingStart : Answer<Packet_S2C_HuntingStart, 2817> {
  std::vector<u32> animalIds;
  void wire(auto& io) { io(list16(animalIds)); }
};

// The hunter's experience.
struct Packet_S2C_HuntingExp : Answer<Packet_S2C_HuntingExp, 2818> {
  u32 generalId{};
  u32 experience{};
  void wire(auto& io) { io(generalId, experience); }
};

// The hunts made and left.
struct Packet_S2C_HuntingCountInfo : Answer<Packet_S2C_HuntingCountInfo, 2819> {
  u32 huntsLeft{};
  u32 hunterId{};  // 0 before one is chosen
  void wire(auto& io) { io(huntsLeft, hunterId); }
};

// What a hunt brought.
struct Packet_S2C_HuntingFinish : Answer<Packet_S2C_HuntingFinish, 2820> {
  u32 money{};
  u32 zgValue{};  // a building reward of type 3, which an activity may double
  u32 jlValue{};
  void wire(auto& io) { io(money, zgValue, jlValue); }
};

// The hunter was chosen.
struct Packet_S2C_HuntingSelectHunter : Answer<Packet_S2C_HuntingSelectHunter, 2821> {
  u32 hunterId{};
  void wire(auto& io) { io(hunterId); }
};

}  // namespace Protocol

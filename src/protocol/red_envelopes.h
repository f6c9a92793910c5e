#pragma once

// Red envelopes.

#include "protocol/wire.h"

namespace Protocol {

// The state of one envelope of the schedule.
struct RedPacket {
  u32 count{};
  u32 value{};
  void wire(auto& io) { io(count, value); }
};

// What an envelope held.
struct RedPacketReward {
  u32 index{};
  u32 value{};
  void wire(auto& io) { io(index, value); }
};

// Today's envelopes.
struct Packet_S2C_RedPacketsInfo : Answer<Packet_S2C_RedPacketsInfo, 3817> {
  std::vector<RedPacket> packets;
  void wire(auto& io) { io(list16(packets)); }
};

// An envelope was grabbed.
struct Packet_S2C_RedPacketsGrab : Answer<Packet_S2C_RedPacketsGrab, 3818> {
  u32 valueA{};
  u32 rewardType{};
  u32 rewardValue{};  // below 1 when it was empty
  void wire(auto& io) { io(valueA, rewardType, rewardValue); }
};

// What the player has grabbed.
struct Packet_S2C_RedPacketsRewardInfo : Answer<Packet_S2C_RedPacketsRewardInfo, 3819> {
  std::vector<RedPacketReward> rewards;
  void wire(auto& io) { io(list16(rewards)); }
};

}  // namespace Protocol

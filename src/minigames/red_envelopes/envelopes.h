#pragma once

#include "engine/node.h"
#include "protocol/red_envelopes.h"

// What the windows of the red envelopes share.

namespace minigames {

inline constexpr u32 kEnvelopesTaken = Protocol::Packet_S2C_RedPacketsInfo::kId;
inline constexpr Colour kEnvelopeInk{248, 244, 144}, kEnvelopeTitle{248, 254, 144}, kEnvelopeAmount{248, 254, 0},
    kEnvelopeTime{8, 254, 5};

struct Wave {
  std::string rewardName;
  int amount = 0, envelopes = 0, startsIn = 0;

  std::string amountOf(int count) const { return std::to_string(count) + rewardName; }
};
std::optional<Wave> waveAt(int index);

void closeRedEnvelope(Node* window);  // from now on it leaves when the event ends
// The window's ground with its title; returns the ground.
Node* addEnvelopeGround(Node* window, const char* picture);

}  // namespace minigames

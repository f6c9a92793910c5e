#pragma once

// Requests about horses.

#include "protocol/wire.h"

namespace Protocol {

struct Packet_C2S_HorseUnLock : Request<Packet_C2S_HorseUnLock, 1589> {
  u32 horseId{};
  void wire(auto& io) { io(horseId); }
};

struct Packet_C2S_HorseTrain : Request<Packet_C2S_HorseTrain, 1591, struct Packet_S2C_HorseTrain> {
  u32 bloodLine{};
  void wire(auto& io) { io(bloodLine); }
};

struct Packet_C2S_HorseTrainRush : NewOffer<Packet_C2S_HorseTrainRush, 1592> {
  u32 bloodLine{};
  void wire(auto& io) { io(bloodLine); }
};

BARE_QUICK(Packet_C2S_HorseInfo, 1593, struct Packet_S2C_HorseInfo);

struct Packet_C2S_HorseSingleInfo : Quick<Packet_C2S_HorseSingleInfo, 1594> {
  u32 bloodLine{};
  void wire(auto& io) { io(bloodLine); }
};

BARE_NEW_OFFER(Packet_C2S_HorseBuyTrainNum, 1595);

struct Packet_C2S_HorseInspire : Request<Packet_C2S_HorseInspire, 1596> {
  u32 bloodLine{};
  void wire(auto& io) { io(bloodLine); }
};

struct Packet_C2S_HorseFeedForage : Request<Packet_C2S_HorseFeedForage, 1597, struct Packet_S2C_HorseFeedForage> {
  u32 bloodLine{};
  u32 forageUnits{};
  void wire(auto& io) { io(bloodLine, forageUnits); }
};

}  // namespace Protocol

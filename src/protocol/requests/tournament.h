#pragma once

// Requests about the tournament.

#include "protocol/wire.h"

namespace Protocol {

BARE_QUICK(Packet_C2S_TournamentLoad, 8001);

struct Packet_C2S_TournamentEnterMatch
    : Request<Packet_C2S_TournamentEnterMatch, 8003, struct Packet_S2C_TournamentEnterMatch> {
  u32 formationId{};
  void wire(auto& io) { io(formationId); }
};

struct Packet_C2S_TournamentSaveFormation
    : Request<Packet_C2S_TournamentSaveFormation, 8011, struct Packet_S2C_TournamentSaveFormation> {
  u32 switchOn{};
  void wire(auto& io) { io(switchOn); }
};

BARE_QUICK(Packet_C2S_TournamentLoadRank, 8013);
BARE_QUICK(Packet_C2S_TournamentLoadLog, 8015);

struct Packet_C2S_TournamentReadyNotift
    : Request<Packet_C2S_TournamentReadyNotift, 8017, struct Packet_S2C_TournamentReadyNotify> {
  i32 matchRewardId{};
  void wire(auto& io) { io(matchRewardId); }
};

struct Packet_C2S_TournamentIntegralNotify
    : Request<Packet_C2S_TournamentIntegralNotify, 8019, struct Packet_S2C_TournamentIntegralNotify> {
  i32 integralLimit{};
  void wire(auto& io) { io(integralLimit); }
};

BARE_QUICK(Packet_C2S_TournamentIntegralInfos, 8021);

}  // namespace Protocol

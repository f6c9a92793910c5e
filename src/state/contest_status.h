#pragma once

// Contests that are held both on the player's own server and across servers.

#include "protocol/arena.h"
#include "protocol/competition.h"
#include "state/store/arena.h"
#include "state/store/competition.h"

struct ArenaStore::AthleticsStatus {
  AthleticsStatus() { local.value = master.value = 1; }

  // Whether requests and reports go to the player's own server.
  bool isLocal() const { return (local.kind == 1 && local.value == 0) || master.kind != 0 || master.value != 0; }
  std::string getMasterServer() const { return master.serverText; }

  Protocol::Packet_S2C_AthleticsStatus local;
  Protocol::Packet_S2C_AthleticsStatus master;
};

struct CompetitionStore::CompetitionStatus {
  CompetitionStatus() { local.stage = master.stage = 1; }

  Protocol::Packet_S2C_CompetitionStatus local;
  Protocol::Packet_S2C_CompetitionStatus master;
};

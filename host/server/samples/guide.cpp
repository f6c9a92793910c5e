// The power overview, and the older tutorial's reports.

#include "host/server/sample.h"
#include "protocol/ranking.h"
#include "protocol/requests/player.h"
#include "protocol/requests/tasks.h"

SAMPLE(Packet_C2S_LoadRankPowerProress) {
  Lord& lord = reply.lord;
  Packet_S2C_RankPowerProgress sums;
  if (lord.isVeteran) sums.values = {0, 0, 0, 1650, 14, 60, 0, 520, 0, 0, 0, 35, 40, 0};
  for (const auto& [art, level] : lord.technologies) sums.values[9] += level;
  if (const auto* formation = lord.formation(lord.formations.defaultFormationId)) {
    sums.values[0] = formation->members.size();
    for (const auto& member : formation->members) {
      if (const auto* general = lord.general(member.generalId)) sums.values[1] += general->level;
      for (const auto& piece : lord.bag) sums.values[6] += piece.generalId == member.generalId ? piece.level : 0;
    }
  }
  reply(sums);
}

SAMPLE(Packet_C2S_UpdateTutorialStep) {}

// The power overview, and the older tutorial's reports.

#include "host/server/samples/guide.h"

#include "host/server/samples/family_home.h"
#include "protocol/ranking.h"
#include "protocol/requests/player.h"
#include "protocol/requests/tasks.h"

SAMPLE(Packet_C2S_LoadRankPowerProress) {
  Lord& lord = reply.lord;
  Packet_S2C_RankPowerProgress sums;
  if (lord.isVeteran) sums.values = {0, 0, 0, 1650, 14};
  const PowerLevels& raised = lord.kept<PowerLevels>();
  sums.values[5] = raised.soulBeasts;
  sums.values[7] = raised.medals;
  Home& home = lord.kept<Home>();
  if (home.wifeId) sums.values[11] = home.loves[home.wifeId].level;
  sums.values[12] = raised.horses;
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

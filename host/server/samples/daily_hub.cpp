// How the timed features stand today.

#include "host/server/sample.h"
#include "protocol/assistant.h"
#include "protocol/requests/ancient_city.h"
#include "protocol/requests/cross_server.h"
#include "protocol/requests/tournament.h"
#include "protocol/tournament.h"

SAMPLE(Packet_C2S_RequestDailyinfo) {
  Packet_S2C_DailyinfoReturn today;
  today.cupState = -1;
  today.cupSeconds = 2 * 3600 + 310;
  today.bossState = 1;
  today.bossCount = 5;
  today.ancientCityCount = 3;
  today.superCampaignCounts = {2, 3};
  reply(2384, today);
}

FALLBACK(Packet_C2S_TournamentLoad) { reply(8002, Packet_S2C_TournamentLoad()); }
FALLBACK(Packet_C2S_CrossServerWorldBossLoad) {}

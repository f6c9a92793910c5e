#include "host/server/samples/deeds.h"

#include "protocol/requests/ancient_city.h"
#include "protocol/requests/campaign.h"
#include "protocol/requests/city.h"
#include "protocol/requests/cross_server.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/family.h"
#include "protocol/requests/generals.h"
#include "protocol/requests/mini_games.h"
#include "protocol/requests/sea.h"
#include "protocol/requests/world.h"

void count(Reply& reply, Deed deed) {
  constexpr u8 kEnoughForAll = 100;
  u8& times = reply.kept<Deeds>().done[deed];
  if (times < kEnoughForAll) ++times;
}

VETERAN { lord.kept<Deeds>().done = {{Deed::Levy, 3}, {Deed::Battle, 3}, {Deed::Training, 1}}; }

SAMPLE(Packet_C2S_Collection) { count(reply, Deed::Levy); }
SAMPLE(Packet_C2S_ForceCollection) { count(reply, Deed::Levy); }
SAMPLE(Packet_C2S_EliteInstanceAttack) { count(reply, Deed::Battle); }
SAMPLE(Packet_C2S_AddTrainGeneral) { count(reply, Deed::Training); }
SAMPLE(Packet_C2S_EquipmentAction) {
  if (request.action == 1) count(reply, Deed::Forging);
}
SAMPLE(Packet_C2S_PlayDice) { count(reply, Deed::Journey); }
SAMPLE(Packet_C2S_TavernTalkWithNpc) { count(reply, Deed::Drink); }
SAMPLE(Packet_C2S_LoadFollowerInfoById) { count(reply, Deed::Inspection); }
SAMPLE(Packet_C2S_EnterAncientCityScene) { count(reply, Deed::Exploring); }
SAMPLE(Packet_C2S_AncientCitySweep) { count(reply, Deed::Exploring); }
SAMPLE(Packet_C2S_BosomFriendTalk) { count(reply, Deed::Talk); }
SAMPLE(Packet_C2S_CrossServerWorldBossAttack) { count(reply, Deed::BossFight); }
SAMPLE(Packet_C2S_CrossServerWorldBossAutoAttack) { count(reply, Deed::BossFight); }
SAMPLE(Packet_C2S_SeaAggressionAttackPirate) { count(reply, Deed::PirateFight); }

// What the lord owns, as the game loads it, and his city.

#include "host/server/sample.h"
#include "protocol/campaign.h"
#include "protocol/city.h"
#include "protocol/master.h"
#include "protocol/requests/campaign.h"
#include "protocol/requests/city.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/formations.h"
#include "protocol/requests/generals.h"
#include "protocol/requests/player.h"

namespace {

struct CityLock {
  Packet_S2C_MainCityLock answer;
};

void tellStages(Reply& reply, u32 campaign) { reply(2317, campaign, list8(reply.lord.passed[campaign])); }

}  // namespace

// The game takes the campaign that it heard of last for the current one.
AT_LOGIN {
  for (const auto& [campaign, stages] : reply.lord.passed) tellStages(reply, campaign);
  tellStages(reply, reply.lord.character.currentInstanceId);
}

FALLBACK(Packet_C2S_EnterInstance) { tellStages(reply, request.campaignId); }

SAMPLE(Packet_C2S_AllGeneralInfo) {
  Packet_S2C_AllGeneralInfo roster;
  roster.generals.assign(reply.lord.generals.begin(), reply.lord.generals.end());
  roster.mainGeneralId = roster.generals.empty() ? 0 : roster.generals.front().generalId;
  roster.freeRebuilds = 3;
  reply(2207, roster);
}

SAMPLE(Packet_C2S_AllFormationInfo) { reply.formations(); }

SAMPLE(Packet_C2S_EquipmentLoadAll) {
  constexpr size_t kItemsOfAPart = 90;
  const auto& bag = reply.lord.bag;
  reply(2218);
  for (size_t first = 0; first < bag.size(); first += kItemsOfAPart) {
    Packet_S2C_EquipmentLoadAllResult part;
    part.items.assign(bag.begin() + first, bag.begin() + std::min(first + kItemsOfAPart, bag.size()));
    reply(2219, part);
  }
  reply(2220);
}

FALLBACK(Packet_C2S_LoadSingleEquipmentInfo) { reply.detail(request.uid); }

FALLBACK(Packet_C2S_TechnologyLoad) {
  Packet_S2C_TechnologyLoad all;
  for (const auto& [id, level] : reply.lord.technologies) all.techs.push_back({id, level});
  all.count = all.techs.size();
  reply(2267, all);
}

FALLBACK(Packet_C2S_MasterLoadExp) { reply(3700, reply.lord.level, u32{0}); }

SAMPLE(Packet_C2S_CityLvlUp) {
  Packet_S2C_CityLvlUp answer;
  answer.buildingId = request.buildingId;
  answer.result = !reply.lord.raise(request.buildingId);
  if (answer.result == 0) answer.level = reply.lord.levels[request.buildingId];
  reply.queues();
  reply(2155, answer);
}

SAMPLE(Packet_C2S_DeleteCDTime) {
  Packet_S2C_DeleteCDTime answer;
  answer.kind = request.kind;
  answer.index = request.index;
  answer.result = !reply.lord.buyOff(request.kind, request.index);
  reply(2357, answer);
}

FALLBACK(Packet_C2S_MainCityLock) {
  Packet_S2C_MainCityLock& lock = reply.kept<CityLock>().answer;
  lock.state = !lock.state;
  lock.switchTime = reply.now();
  reply(2354, lock);
}

// What the lord owns, as the game loads it, and his city.

#include "config/lookups/store_lookups.h"
#include "host/server/samples/world_posts.h"
#include "protocol/campaign.h"
#include "protocol/city.h"
#include "protocol/master.h"
#include "protocol/ranking.h"
#include "protocol/requests/campaign.h"
#include "protocol/requests/city.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/formations.h"
#include "protocol/requests/generals.h"
#include "protocol/requests/player.h"
#include "state/player.h"

namespace {

struct CityLock {
  u32 state = 0, switchTime = 0;

  void turnWhenDue(u32 now) {
    if (switchTime != 0 && switchTime <= now) *this = {!state, 0};
  }
};

void tellStages(Reply& reply, u32 campaign) {
  reply.answer<Packet_S2C_InstanceInfo>(campaign, list8(reply.lord.passed[campaign]));
}

// One more with every tenth level of the main building.
void openBuildings(Reply& reply) {
  constexpr u32 kLater[] = {13, 19, 20, 21, 22, 23, 24, 25, 26, 27, 28, 29, 30, 31, 32};
  auto& levels = reply.lord.levels;
  const size_t known = levels.size(), due = std::min<size_t>(reply.lord.cityLevel() / 10, std::size(kLater));
  for (size_t i = 0; i < due; ++i) levels.emplace(kLater[i], 1);
  if (levels.size() == known) return;
  Packet_S2C_CitysInfo city;
  for (const auto& [building, level] : levels) city.buildings.push_back({.buildingId = building, .level = level});
  reply(city);
}

}  // namespace

// The game takes the campaign that it heard of last for the current one.
AT_LOGIN {
  for (const auto& [campaign, stages] : reply.lord.passed) tellStages(reply, campaign);
  tellStages(reply, reply.lord.character.currentInstanceId);
}

// There he goes on when he comes back, unless it lies at sea.
FALLBACK(Packet_C2S_EnterInstance) {
  if (StoreLookups::getCampaginCfg(request.campaignId).text("type") != "2")
    reply.lord.character.currentInstanceId = request.campaignId;
  tellStages(reply, request.campaignId);
}

SAMPLE(Packet_C2S_AllGeneralInfo) { reply.roster(); }
SAMPLE(Packet_C2S_AllFormationInfo) { reply.formations(); }

SAMPLE(Packet_C2S_EquipmentLoadAll) {
  constexpr size_t kItemsOfAPart = 90;
  const auto& bag = reply.lord.bag;
  reply.answer<Packet_S2C_EquipmentLoadAllBegin>();
  for (size_t first = 0; first < bag.size(); first += kItemsOfAPart) {
    Packet_S2C_EquipmentLoadAllResult part;
    part.items.assign(bag.begin() + first, bag.begin() + std::min(first + kItemsOfAPart, bag.size()));
    reply(part);
  }
  reply.answer<Packet_S2C_EquipmentLoadAllEnd>();
}

FALLBACK(Packet_C2S_LoadSingleEquipmentInfo) { reply.detail(request.uid); }

FALLBACK(Packet_C2S_TechnologyLoad) {
  Packet_S2C_TechnologyLoad all;
  for (const auto& [id, level] : reply.lord.technologies) all.techs.push_back({id, level});
  all.count = all.techs.size();
  reply.answer<Packet_S2C_TechnologyLoad>(all);
}

SAMPLE(Packet_C2S_CityLvlUp) {
  constexpr u32 kFurnace = 4;  // has no level but the workshop's
  Packet_S2C_CityLvlUp answer;
  answer.buildingId = request.buildingId == kFurnace ? u32{player::kWorkshop} : request.buildingId;
  answer.result = !reply.lord.raise(answer.buildingId);
  if (answer.result == 0) answer.level = reply.lord.levels[answer.buildingId];
  reply.queues();
  reply(answer);
  tellOwnCity(reply);
  openBuildings(reply);
}

SAMPLE(Packet_C2S_DeleteCDTime) {
  Packet_S2C_DeleteCDTime answer;
  answer.kind = request.kind;
  answer.index = request.index;
  answer.result = !reply.lord.buyOff(request.kind, request.index);
  reply(answer);
}

// The lock turns after a minute; asking again meanwhile calls that off.
SAMPLE(Packet_C2S_MainCityLock) {
  CityLock& lock = reply.kept<CityLock>();
  lock.turnWhenDue(reply.now());
  lock.switchTime = lock.switchTime == 0 ? reply.now() + 60 : 0;
  reply(request, lock.state, lock.switchTime);
}

AT_EVERY_LOGIN {
  CityLock& lock = reply.kept<CityLock>();
  lock.turnWhenDue(reply.now());
  reply.answer<Packet_S2C_MainCityLock>(lock.state, lock.switchTime);
}

// The elite campaign: the veteran has cleared its first map and not yet entered the second.

#include "config/entity_manager.h"
#include "config/lookups/campaign_lookups.h"
#include "host/server/samples/daily_hub.h"
#include "protocol/elite_instance.h"
#include "protocol/requests/campaign.h"

namespace {

constexpr int kSilver = 1, kGold = 2, kMerit = 3, kMaterial = 34;
constexpr u32 kObsidian = 20, kObsidianOfASweep = 4, kObsidianOfACard = 2;

struct Elite {
  struct Map {
    i32 attacksLeft = 3;
    u32 passed = 0, cards = 5;
  };
  std::map<u32, Map> maps{{1, {}}, {2, {}}};
};

Elite::Map& mapOf(Reply& reply, u32 layer) { return reply.kept<Elite>().maps[layer]; }

}  // namespace

SAMPLE(Packet_C2S_EliteInstanceInfo) {
  reply.answer<Packet_S2C_EliteInstanceInfo>(request.layerId, mapOf(reply, request.layerId).attacksLeft, u32{0},
                                             u32{request.layerId == 1});
}

const Reclaimed kRunsBack{reclaiming::kElite, [](Reply& reply, int uses) {
                            for (auto& [layer, map] : reply.kept<Elite>().maps) map.attacksLeft += uses;
                            reply.kept<TriesToday>().eliteRuns += uses;
                          }};

SAMPLE(Packet_C2S_EliteInstanceEnter) {
  reply.answer<Packet_S2C_EliteInstanceProcess>(request.layerId, mapOf(reply, request.layerId).passed);
}

SAMPLE(Packet_C2S_EliteInstanceAttack) {
  const u32 stage = mapOf(reply, request.instanceId).passed++;
  reply.answer<Packet_S2C_EliteInstanceAttack>(request.instanceId, u32{0}, u32{1});
  CCGameEntityManager& store = *CCGameEntityManager::gameEntityManager;
  store.initEliteCfg(request.instanceId, true);
  const GameCampaginMapInfo& map = store.eliteMaps[CampaignLookups::getEliteMapId(request.instanceId)];
  const XmlRecord army = map.objects[stage];
  reply.battle({.enemy = army.text("name"), .troop = map.troop(army.integer("troops"))});
}

SAMPLE(Packet_C2S_EliteInstanceAutoAttack) {
  constexpr u32 kBonus = 500;
  i32& left = mapOf(reply, request.layerId).attacksLeft;
  const u32 sweeps = std::min<u32>(request.sweeps, left);
  left -= sweeps;
  reply.kept<TriesToday>().eliteRuns -= sweeps;
  // The answer names no rewards: the game reckons with the averages of the tables.
  for (XmlRecord reward : CampaignLookups::getCardInfos().byIdent(request.layerId).children("Reward")) {
    const i64 average = (i64{reward.integer("minValue")} + reward.integer("maxValue")) / 2;
    const i64 amount = average * (reward.integer("multiplyLv") ? reply.lord.cityLevel() : 1);
    reply.lord.gain(reward.integer("costType"), amount * sweeps);
  }
  reply.lord.gain(kMerit, kBonus);
  reply.lord.gain(kMaterial, kObsidianOfASweep * sweeps, kObsidian);
  reply(request, request.layerId, kBonus, sweeps);
}

SAMPLE(Packet_C2S_EliteInstanceCardInfo) {
  Packet_S2C_EliteCardsInfo counts;
  for (const auto& [layer, map] : reply.kept<Elite>().maps) {
    counts.cardBytes += std::to_string(layer) + "," + std::to_string(map.cards) + ";";
  }
  reply(request, counts);
}

SAMPLE(Packet_C2S_EliteCardBuy) {
  reply.pay(kGold, i64{CampaignLookups::getCardPriceById(request.layerId)} * request.count);
  mapOf(reply, request.layerId).cards += request.count;
  reply(request);
}

SAMPLE(Packet_C2S_EliteCardUse) {
  u32& cards = mapOf(reply, request.layerId).cards;
  cards -= cards > 0;
  reply.lord.gain(kSilver, 9000);
  reply.lord.gain(kMerit, 800);
  reply.lord.gain(kMaterial, kObsidianOfACard, kObsidian);
  Packet_S2C_EliteCardUse turned;
  turned.rewards = {{kSilver, 0, 9000}, {kMerit, 0, 800}, {kMaterial, kObsidian, kObsidianOfACard}};
  reply(turned);
}

// The elite campaign: the veteran has cleared its first map and not yet entered the second.

#include "campaign/attack/army_sheet.h"
#include "config/entity_manager.h"
#include "config/lookups/campaign_lookups.h"
#include "config/lookups/state_lookups.h"
#include "host/server/samples/daily_hub.h"
#include "protocol/elite_instance.h"
#include "protocol/requests/campaign.h"
#include "protocol/requests/city.h"
#include "state/assistant_settings.h"

namespace {

constexpr int kMaterial = 34;
constexpr u32 kObsidian = 20, kObsidianOfACard = 2;

struct Elite {
  struct Map {
    i32 attacksLeft = 3;
    u32 passed = 0, cards = 5;
    bool cleared = false;
  };
  std::map<u32, Map> maps{{1, {.cleared = true}}, {2, {}}};
};

Elite::Map& mapOf(Reply& reply, u32 layer) { return reply.kept<Elite>().maps[layer]; }

u32 spendRuns(Reply& reply, u32 layer, u32 runs) {
  i32& left = mapOf(reply, layer).attacksLeft;
  runs = std::min<u32>(runs, left);
  left -= runs;
  reply.kept<TriesToday>().eliteRuns -= runs;
  return runs;
}

XmlRecords yieldOf(u32 layer) { return CampaignLookups::getCardInfos().byIdent(layer).children("Reward"); }

// No answer names these rewards: the game reckons with the averages of the tables.
void payYield(Reply& reply, u32 layer, u32 times) {
  for (XmlRecord reward : yieldOf(layer)) {
    const i64 average = (i64{reward.integer("minValue")} + reward.integer("maxValue")) / 2;
    const i64 amount = average * (reward.integer("multiplyLv") ? reply.lord.cityLevel() : 1);
    reply.lord.gain(reward.integer("costType"), amount * times, reward.integer("value"));
  }
}

}  // namespace

SAMPLE(Packet_C2S_EliteInstanceInfo) {
  reply.answer<Packet_S2C_EliteInstanceInfo>(request.layerId, mapOf(reply, request.layerId).attacksLeft, u32{0},
                                             u32{mapOf(reply, request.layerId).cleared});
}

const Reclaimed kRunsBack{reclaiming::kElite, [](Reply& reply, int uses) {
                            for (auto& [layer, map] : reply.kept<Elite>().maps) map.attacksLeft += uses;
                            reply.kept<TriesToday>().eliteRuns += uses * reply.kept<Elite>().maps.size();
                          }};

SAMPLE(Packet_C2S_EliteInstanceEnter) {
  reply.answer<Packet_S2C_EliteInstanceProcess>(request.layerId, mapOf(reply, request.layerId).passed);
}

SAMPLE(Packet_C2S_EliteInstanceAttack) {
  CCGameEntityManager& store = *CCGameEntityManager::gameEntityManager;
  store.initEliteCfg(request.instanceId, true);
  const GameCampaginMapInfo& map = store.eliteMaps[CampaignLookups::getEliteMapId(request.instanceId)];
  Elite::Map& state = mapOf(reply, request.instanceId);
  if (state.passed >= map.objects.size()) return;
  const XmlRecord army = map.objects[state.passed++];
  if (state.passed == map.objects.size()) {
    state.cleared = true;
    spendRuns(reply, request.instanceId, 1);
  }
  const u32 merit = campaign::meritOf(army, reply.lord.cityLevel());
  const u32 stone = yieldOf(request.instanceId).find("costType", kMaterial).integer("value");
  reply.lord.gain(cost_type::kMerit, merit);
  reply.lord.gain(kMaterial, 1, stone);
  reply.answer<Packet_S2C_EliteInstanceAttack>(request.instanceId, u32{0}, u32{1});
  reply.battle(
      {.enemy = army.text("name"), .troop = map.troop(army.integer("troops")), .merit = merit, .drawing = stone});
}

SAMPLE(Packet_C2S_EliteInstanceAutoAttack) {
  constexpr u32 kBonus = 500;
  const u32 sweeps = spendRuns(reply, request.layerId, request.sweeps);
  payYield(reply, request.layerId, sweeps);
  reply.lord.gain(cost_type::kMerit, kBonus);
  reply(request, request.layerId, kBonus, sweeps);
}

// The assistant sweeps each of the chosen maps twice. How many they are stands before them.
SAMPLE(Packet_C2S_SecretaryNew) {
  if (request.choreType != assistant::kElite) return;
  for (size_t i = 1; i < request.choreFields.size(); ++i) spendRuns(reply, request.choreFields[i], 2);
}

SAMPLE(Packet_C2S_EliteInstanceCardInfo) {
  Packet_S2C_EliteCardsInfo counts;
  for (const auto& [layer, map] : reply.kept<Elite>().maps) {
    counts.cardBytes += std::to_string(layer) + "," + std::to_string(map.cards) + ";";
  }
  reply(request, counts);
}

SAMPLE(Packet_C2S_EliteCardBuy) {
  reply.pay(cost_type::kGold, i64{CampaignLookups::getCardPriceById(request.layerId)} * request.count);
  payYield(reply, request.layerId, request.count);
  mapOf(reply, request.layerId).cards += request.count;
  reply(request);
}

SAMPLE(Packet_C2S_EliteCardUse) {
  u32& cards = mapOf(reply, request.layerId).cards;
  cards -= cards > 0;
  reply.lord.gain(cost_type::kSilver, 9000);
  reply.lord.gain(cost_type::kMerit, 800);
  reply.lord.gain(kMaterial, kObsidianOfACard, kObsidian);
  Packet_S2C_EliteCardUse turned;
  turned.rewards = {
      {cost_type::kSilver, 0, 9000}, {cost_type::kMerit, 0, 800}, {kMaterial, kObsidian, kObsidianOfACard}};
  reply(turned);
}

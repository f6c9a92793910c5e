// Attacks on the armies of a campaign, and other players' victories over them.

#include "host/server/samples/campaign_attack.h"

#include "campaign/attack/army_sheet.h"
#include "config/entity_manager.h"
#include "config/lookups/campaign_lookups.h"
#include "config/lookups/state_lookups.h"
#include "config/lookups/store_lookups.h"
#include "config/texts.h"
#include "protocol/battle.h"
#include "protocol/campaign.h"
#include "protocol/requests/campaign.h"

namespace {

constexpr int kDroppedItem = 101, kWon = 3;
constexpr u32 kIronKeeper = 2001, kDarkIron = 361;  // the stage that casting sends the veteran to

void tellState(Reply& reply, u32 instance, u32 army) {
  Packet_S2C_InstanceNpcInfp state;
  state.instanceId = instance;
  state.npcId = army;
  state.attacksLeft = kAttacksADay - attemptsOn(reply, army).made;
  state.paidCount = attemptsOn(reply, army).paid;
  state.blocked = state.attacksLeft == 0;
  state.fightFlag = std::count(reply.lord.passed[instance].begin(), reply.lord.passed[instance].end(), army) > 0;
  reply(state);
}

void win(Reply& reply, u32 instance, u32 army, int orders, bool reported) {
  auto& character = reply.lord.character;
  character.orders -= std::min<i64>(orders, character.orders);
  const practice::Battle battle = battleAt(reply, instance, army);
  character.merit += battle.merit;
  u8& made = attemptsOn(reply, army).made;
  made = std::min(made + 1, kAttacksADay);
  if (auto& passed = reply.lord.passed[instance]; std::count(passed.begin(), passed.end(), army) == 0) {
    passed.push_back(army);
    reply.answer<Packet_S2C_AddPassNpcId>(instance, army);
  }
  if (reported) return void(reply.battle(battle));
  Packet_S2C_BattleDropedInfo outcome;
  outcome.result = kWon;
  outcome.merit = battle.merit;
  outcome.itemId = army == kIronKeeper ? kDarkIron : kDroppedItem;
  reply.give(outcome.itemId);
  reply(outcome);
}

const char* victor(u32 country, int place) {
  constexpr const char* kNames[3][3] = {
      {"卧龙先生", "西川少年", "锦官城主"}, {"江东小霸王", "赤壁东风", "吴下阿蒙"}, {"许昌令君", "邺城公子", "虎豹骑"}};
  return kNames[(country + 2) % 3][place];
}

void tellRecent(Reply& reply, u32 instance, u32 army, u32 country) {
  Packet_S2C_InstanceNpcGuide recent;
  recent.instanceId = instance;
  recent.npcId = army;
  practice::Battle battle = battleAt(reply, instance, army);
  for (int i = 0; i < 3; ++i) {
    battle.attacker = victor(country, i);
    recent.guides.push_back({victor(country, i), u16(58 - 7 * i), reply.report(battle)});
  }
  reply(recent);
}

std::vector<RemotInstanceNpcGuide> notable(Reply& reply, u32 country, int count) {
  std::vector<RemotInstanceNpcGuide> victors;
  for (int i = 0; i < count; ++i) {
    victors.push_back({1, u32(1 + (country + 2) % 3 * 10 + i), u32(8200 + 650 * i),
                       reply.report({.attacker = victor(country, i)}), victor(country, i), "桃园结义",
                       reply.reportHost()});
  }
  return victors;
}

const GameCampaginMapInfo* mapOf(u32 campaign) {
  constexpr int kHard = 4;
  CCGameEntityManager& store = *CCGameEntityManager::gameEntityManager;
  const bool hard = StoreLookups::getCampaginCfg(campaign).integer("type") == kHard;
  hard ? store.initHardCampaignCfg(campaign, true) : store.initCampaignCfg(campaign, true);
  const auto& maps = hard ? store.hardCampaignMaps : store.campaignMaps;
  const auto map = maps.find(CampaignLookups::getCampainMapId(campaign));
  return map == maps.end() ? nullptr : &map->second;
}

}  // namespace

practice::Battle battleAt(const Reply& reply, u32 campaign, u32 stage) {
  const GameCampaginMapInfo* map = mapOf(campaign);
  const XmlRecord army = map ? map->object(stage) : nullptr;
  if (!army) return {};
  return {.enemy = army.text("name"),
          .troop = map->troop(army.integer("troops")),
          .merit = u32(campaign::meritOf(army, reply.lord.cityLevel()))};
}

practice::GroupBattle groupBattleAt(const Reply& reply, u32 campaign, u32 stage) {
  const GameCampaginMapInfo* map = mapOf(campaign);
  const XmlRecord army = map ? map->object(stage) : nullptr;
  if (!army) return {};
  practice::GroupBattle battle{.enemy = army.text("name"), .merit = u32(army.integer("baseMerit"))};
  for (const std::string& troop : TextTools::mySplit(army.text("troops"), ','))
    battle.rivals.push_back(map->troop(std::atoi(troop.c_str())).text("name"));
  return battle;
}

SAMPLE(Packet_C2S_LookUpInstanceNpcInfo) { tellState(reply, request.instanceId, request.npcId); }

SAMPLE(Packet_C2S_LookUpInstanceNpcReset) {
  reply.pay(cost_type::kGold, 20);
  attemptsOn(reply, request.npcId).made = 0;
  ++attemptsOn(reply, request.npcId).paid;
  tellState(reply, request.instanceId, request.npcId);
}

SAMPLE(Packet_C2S_RequestBattle_PVE) {
  if (!request.paidWithOrders) {
    u16& paid = attemptsOn(reply, request.npcId).paid;
    reply.pay(cost_type::kGold, (paid + 3) * 2);
    ++paid;
  }
  win(reply, request.instanceId, request.npcId, 1, request.wantReport);
}

SAMPLE(Packet_C2S_RequestBattleHard_PVE) { win(reply, request.instanceId, request.npcId, 3, !request.sweep); }

SAMPLE(Packet_C2S_LookUpInstanceNpcGuide) { tellRecent(reply, request.instanceId, request.npcId, request.country); }
SAMPLE(Packet_C2S_EliteInstanceGuide) { tellRecent(reply, request.instanceId, 0, request.country); }

SAMPLE(Packet_C2S_LowestPowerStrategy) {
  Packet_S2C_LowestPowerStrategy lowest;
  lowest.guides = notable(reply, request.country, 2);
  reply(lowest);
}

SAMPLE(Packet_C2S_FirstPassStrategy) {
  Packet_S2C_FirstPassStrategy first;
  first.ownServer = request.ownServer;
  first.guides = notable(reply, request.ownServer ? 1 : 3, 3);
  reply(first);
}

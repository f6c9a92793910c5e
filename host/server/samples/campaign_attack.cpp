// Attacks on the armies of a campaign, and other players' victories over them.

#include "host/server/samples/campaign_attack.h"

#include "battle/report/personal_report.h"
#include "campaign/attack/army_sheet.h"
#include "config/entity_manager.h"
#include "config/lookups/campaign_lookups.h"
#include "config/lookups/state_lookups.h"
#include "config/lookups/store_lookups.h"
#include "config/texts.h"
#include "host/server/samples/deeds.h"
#include "host/server/samples/mail.h"
#include "host/server/samples/odds.h"
#include "host/server/samples/sea.h"
#include "platform/log.h"
#include "protocol/battle.h"
#include "protocol/campaign.h"
#include "protocol/requests/campaign.h"
#include "state/item_tools.h"

namespace {

constexpr u32 kIronKeeper = 2001, kDarkIron = 361;  // the stage that casting sends the veteran to

const GameCampaginMapInfo* mapOf(u32 campaign) {
  constexpr int kHard = 4;
  CCGameEntityManager& store = *CCGameEntityManager::gameEntityManager;
  const bool hard = StoreLookups::getCampaginCfg(campaign).integer("type") == kHard;
  hard ? store.initHardCampaignCfg(campaign, true) : store.initCampaignCfg(campaign, true);
  const auto& maps = hard ? store.hardCampaignMaps : store.campaignMaps;
  const auto map = maps.find(CampaignLookups::getCampainMapId(campaign));
  return map == maps.end() ? nullptr : &map->second;
}

bool has(const std::vector<u32>& stages, u32 stage) {
  return std::find(stages.begin(), stages.end(), stage) != stages.end();
}

// Those that wait for a team hold nobody up.
bool isClear(const GameCampaginMapInfo& map, const std::vector<u32>& passed) {
  constexpr int kScenery = 0, kGroupArmies[] = {4, 6};
  return std::all_of(map.objects.begin(), map.objects.end(), [&](XmlRecord stage) {
    const int type = stage.integer("type");
    return type == kScenery || has(passed, stage.ident()) ||
           std::count(std::begin(kGroupArmies), std::end(kGroupArmies), type) > 0;
  });
}

void openCampaignsBehind(Reply& reply, u32 campaign) {
  auto& open = reply.lord.character.openInstanceIds;
  Packet_S2C_NewInstance news;
  for (XmlRecord next : config::table(XML_NAME::CampaignCfg).children("Campaign").where("parentId", campaign)) {
    if (std::count(open.begin(), open.end(), next.ident()) == 0) news.instanceIds.push_back(next.ident());
  }
  open.insert(open.end(), news.instanceIds.begin(), news.instanceIds.end());
  if (!news.instanceIds.empty()) reply(news);
}

void tellState(Reply& reply, u32 instance, u32 army) {
  const Attempts::Army& attempts = attemptsOn(reply, instance, army);
  Packet_S2C_InstanceNpcInfp state;
  state.instanceId = instance;
  state.npcId = army;
  state.attacksLeft = kAttacksADay - attempts.made;
  state.paidCount = attempts.paid;
  state.blocked = state.attacksLeft == 0;
  state.fightFlag = has(reply.lord.passed[instance], army);
  reply(state);
}

void attack(Reply& reply, u32 instance, u32 army, int orders, bool reported) {
  practice::Battle battle = fightAt(reply, instance, army, orders);
  if (!receive(reply, battle.drop, 1)) battle.drop = 0;
  const XmlRecord card = battle.won ? winSkillCard(reply, instance, army) : XmlRecord();
  if (reported) return void(reply.battle(battle));
  Packet_S2C_BattleDropedInfo outcome;
  outcome.result = battle.won ? battle::kBattleWon : battle::kBattleLost;
  outcome.merit = battle.merit;
  outcome.itemId = battle.drop;
  outcome.materialId = battle.drawing;
  outcome.skillCardId = card.integer("value");
  outcome.skillCardCount = card.integer("num");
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

// The weakest of them had just enough.
std::vector<RemotInstanceNpcGuide> notable(Reply& reply, u32 instance, u32 army, u32 country, int count) {
  const u32 least = powerNeeded(reply.lord, battleAt(reply, instance, army).troop);
  std::vector<RemotInstanceNpcGuide> victors;
  for (int i = 0; i < count; ++i) {
    victors.push_back({1, u32(1 + (country + 2) % 3 * 10 + i), least + least / 12 * i,
                       reply.report({.attacker = victor(country, i)}), victor(country, i), "桃园结义",
                       reply.reportHost()});
  }
  return victors;
}

}  // namespace

practice::Battle battleAt(const Reply& reply, u32 campaign, u32 stage) {
  const GameCampaginMapInfo* map = mapOf(campaign);
  const XmlRecord army = map ? map->object(stage) : nullptr;
  if (!army) return {};
  return {.enemy = army.text("name"),
          .troop = map->troop(army.integer("troops")),
          .merit = u32(campaign::meritOf(army, reply.lord.cityLevel())),
          .drop = stage == kIronKeeper ? kDarkIron : u32(army.child("DropItem").integer("itemId"))};
}

practice::GroupBattle groupBattleAt(const Reply& reply, u32 campaign, u32 stage) {
  const GameCampaginMapInfo* map = mapOf(campaign);
  const XmlRecord army = map ? map->object(stage) : nullptr;
  if (!army) return {};
  practice::GroupBattle battle{.enemy = army.text("name"),
                               .merit = u32(army.integer("baseMerit")),
                               .drop = u32(army.child("DropItem").integer("itemId"))};
  for (const std::string& troop : TextTools::mySplit(army.text("troops"), ','))
    battle.rivals.push_back(map->troop(std::atoi(troop.c_str())).text("name"));
  return battle;
}

// Each victory brings the next of the cards that the army holds, since the outcome can name one only.
XmlRecord winSkillCard(Reply& reply, u32 campaign, u32 stage) {
  const GameCampaginMapInfo* map = mapOf(campaign);
  const XmlRecords cards = map ? map->object(stage).children("Reward").where("costType", kSkillCard) : XmlRecords();
  if (cards.empty()) return {};
  const XmlRecord card = cards[(attemptsOn(reply, campaign, stage).wins - 1) % cards.size()];
  reply.lord.gain(kSkillCard, card.integer("num"), card.integer("value"));
  return card;
}

bool receive(Reply& reply, u32 itemId, u32 count) {
  constexpr int kMailFromLevel = 40;
  if (itemId == 0) return false;
  if (reply.lord.cityLevel() >= kMailFromLevel && reply.lord.bagUsed() >= reply.lord.character.bagCapacity) {
    sendLetter(reply, "战利品", "仓库已满，战利品随信送上。", strf(R"({"6": [[%u, %u]]})", itemId, count));
    return false;
  }
  if (StoreLookups::getItemInfo(itemId).integer("type") > ItemType::kLastEquipment) {
    reply.give(itemId, count);
  } else {
    for (; count > 0; --count) reply.give(itemId);
  }
  return true;
}

practice::Battle fightAt(Reply& reply, u32 campaign, u32 stage, int orders) {
  auto& character = reply.lord.character;
  practice::Battle battle = battleAt(reply, campaign, stage);
  settle(reply.lord, battle);
  count(reply, Deed::Battle);
  constexpr int kAtSea = 2;
  character.merit += battle.merit;
  if (battle.won) {
    if (StoreLookups::getCampaginCfg(campaign).integer("type") == kAtSea) battle.drawing = winDrawing(reply);
    if (!reply.lord.pay(cost_type::kOrders, orders)) character.orders = 0;
    Attempts::Army& attempts = attemptsOn(reply, campaign, stage);
    attempts.made = std::min(attempts.made + 1, kAttacksADay);
    passStage(reply, campaign, stage);
  }
  return battle;
}

void passStage(Reply& reply, u32 campaign, u32 stage) {
  ++attemptsOn(reply, campaign, stage).wins;
  auto& passed = reply.lord.passed[campaign];
  const GameCampaginMapInfo* map = mapOf(campaign);
  if (!map || has(passed, stage)) return;
  passed.push_back(stage);
  reply.answer<Packet_S2C_AddPassNpcId>(campaign, stage);
  // The map tells the reward when its last stage falls.
  if (u32(map->objectsByIdent.rbegin()->first) == stage)
    reply.grant(StoreLookups::getCampaginCfg(campaign), Show::Record);
  if (isClear(*map, passed)) openCampaignsBehind(reply, campaign);
}

SAMPLE(Packet_C2S_LookUpInstanceNpcInfo) { tellState(reply, request.instanceId, request.npcId); }

SAMPLE(Packet_C2S_LookUpInstanceNpcReset) {
  reply.pay(cost_type::kGold, 20);
  Attempts::Army& attempts = attemptsOn(reply, request.instanceId, request.npcId);
  attempts.made = 0;
  ++attempts.paid;
  tellState(reply, request.instanceId, request.npcId);
}

SAMPLE(Packet_C2S_RequestBattle_PVE) {
  if (!request.paidWithOrders) {
    u16& paid = attemptsOn(reply, request.instanceId, request.npcId).paid;
    reply.pay(cost_type::kGold, (paid + 3) * 2);
    ++paid;
  }
  attack(reply, request.instanceId, request.npcId, 1, request.wantReport);
}

// A run over all armies asks for those too that can't be swept any more, and is told why.
SAMPLE(Packet_C2S_RequestBattleHard_PVE) {
  enum State : u32 { kNoOrders = 1, kNoAttackLeft = 2 };
  constexpr int kOrders = 3;
  const auto refuse = [&](State state) {
    reply.answer<Packet_S2C_Battle_Droped_State>(request.npcId, u32{0}, u32{state});
  };
  if (request.sweep && reply.lord.character.orders < kOrders) return refuse(kNoOrders);
  const Attempts::Army& attempts = attemptsOn(reply, request.instanceId, request.npcId);
  if (request.sweep && attempts.made >= kAttacksADay) return refuse(kNoAttackLeft);
  attack(reply, request.instanceId, request.npcId, kOrders, !request.sweep);
}

SAMPLE(Packet_C2S_LookUpInstanceNpcGuide) { tellRecent(reply, request.instanceId, request.npcId, request.country); }
SAMPLE(Packet_C2S_EliteInstanceGuide) { tellRecent(reply, request.instanceId, 0, request.country); }

SAMPLE(Packet_C2S_LowestPowerStrategy) {
  Packet_S2C_LowestPowerStrategy lowest;
  lowest.guides = notable(reply, request.instanceId, request.npcId, request.country, 2);
  reply(lowest);
}

SAMPLE(Packet_C2S_FirstPassStrategy) {
  Packet_S2C_FirstPassStrategy first;
  first.ownServer = request.ownServer;
  first.guides = notable(reply, request.instanceId, request.npcId, request.ownServer ? 1 : 3, 3);
  reply(first);
}

// The world city war. The veteran first chooses a side; he then has two bases, an army and a reserve.
#include "citywar/plots/plot_rules.h"
#include "citywar/war_map/war_prices.h"
#include "config/entity_manager.h"
#include "config/lookups/store_lookups.h"
#include "config/lookups/world_lookups.h"
#include "config/plot_bonus.h"
#include "host/server/samples/daily_hub.h"
#include "host/server/samples/generals_recruit.h"
#include "host/server/samples/renaming.h"
#include "protocol/account.h"
#include "protocol/requests/account.h"
#include "protocol/requests/world_city.h"
#include "protocol/world_city.h"
#include "protocol/world_city_battle.h"
#include "state/containers.h"
#include "ui/generals/general_card.h"

namespace {

namespace plots = citywar::plots;

constexpr u32 kSides = 6, kCitiesOfASide = 4, kBaseSite = 1, kMarchSeconds = 30, kStepsOfABattle = 3;
constexpr u32 kFasterMarches = 13;  // a plot
constexpr char kOtherServer[] = "war2";

struct War {
  Packet_S2C_WorldCityPlayerInfo standing;
  std::vector<WorldCityInfo> cities;
  std::vector<WorldCityBaseInfo> bases;
  std::vector<WorldCityArmyInfo> armies;
  std::vector<WorldCityReserveArmyInfo> reserves;
  std::vector<WorldCityPlotInfo> plots;
  std::map<u32, std::vector<WorldCityBattleApplyInfo>> applications;
  std::map<std::pair<u32, u32>, std::string> placeMessages;  // by city and field
  std::optional<WorldCityMsgInfo> ownMessage;
  Packet_S2C_WorldCityScourgeInfo disasters;
  u32 orders = 200, ordersBought = 0;
  i64 harvestedAt = 0, ripening = 0;   // the rest of the last harvest, in 3600ths
  u32 watchedCity = 0, stepsSeen = 0;  // of the battle that goes on there
  std::map<u32, u32> cameFrom;         // by army

  u32 side() const { return standing.masterId; }
  u32 capital() const { return (side() - 1) * kCitiesOfASide + 2; }
  u32 front() const { return side() < kSides ? capital() + kCitiesOfASide : capital() - kCitiesOfASide; }
  u32 pay(u32 food) { return standing.battleRes -= std::min(food, standing.battleRes); }
  WorldCityInfo city(u32 id) const { return id - 1 < cities.size() ? cities[id - 1] : WorldCityInfo{}; }
  WorldCityArmyInfo* army(u32 id) { return findBy(armies, &WorldCityArmyInfo::armyId, id); }
  WorldCityBaseInfo* base(u32 cityId) { return findBy(bases, &WorldCityBaseInfo::cityId, cityId); }
};

Str<36> generalName(u32 id) { return StoreLookups::getGeneralInfo(id).text("name"); }
Str<36> lordName(Reply& reply) { return reply.lord.name; }
Str<30> ownServer() { return "1"; }

// As good as their generals. What a general has gained in the tavern counts in an army only.
WorldCityReserveArmyInfo newReserve(Lord& lord, u32 id, u32 cityId) {
  WorldCityReserveArmyInfo reserve{.name = generalName(id), .reserveId = id, .city = cityId, .battleNum = 1};
  if (const SGeneralInfo* general = lord.general(id)) {
    reserve.injured = general->woundValue;
    reserve.generalLevel = general->level;
    reserve.leader = general->leader;
    reserve.strength = general->strength;
    reserve.intellect = general->intellect;
  }
  return reserve;
}

WorldCityArmyInfo newArmy(Lord& lord, u32 id, u32 cityId) {
  WorldCityArmyInfo army = newReserve(lord, id, cityId).asArmy();
  if (const SGeneralInfo* general = lord.general(id)) {
    army.leader += tavernPoints(*general, 0);
    army.strength += tavernPoints(*general, 1);
    army.intellect += tavernPoints(*general, 2);
  }
  return army;
}

void tellFood(Reply& reply) {
  reply.answer<Packet_S2C_WorldCityUpdateBattleRes>(reply.kept<War>().standing.battleRes, u32{0});
}

void charge(Reply& reply, bool food, u32 foodPrice, u32 goldPrice) {
  if (!food) return reply.pay(2, goldPrice);
  reply.kept<War>().pay(foodPrice);
  tellFood(reply);
}

WorldCityPowerInfo powerOf(u32 side) {
  constexpr double kDeviations[kSides] = {0.0, -0.2, 0.0, -0.1, 0.0, 0.25};
  const double deviation = kDeviations[side - 1];
  return {deviation, 0, u32(120 + deviation * 200)};
}

void tellStrength(Reply& reply) {
  Packet_S2C_WorldCityUpdateMasterPower powers;
  for (u32 side = 1; side <= kSides; ++side) powers.powers.push_back(powerOf(side));
  reply(powers);
}

// What his bases have brought by the hour. A plot that guards one doubles it.
void harvest(Reply& reply) {
  War& war = reply.kept<War>();
  const i64 minutes = (reply.now() - war.harvestedAt) / 60;
  if (!war.side() || minutes <= 0) return;
  const i64 since = std::exchange(war.harvestedAt, war.harvestedAt + minutes * 60);
  const citywar::SideStrength strength(powerOf(war.side()));
  for (const WorldCityBaseInfo& base : war.bases) {
    const auto* guard = findIf(
        war.plots, [&](const auto& plot) { return plot.kind == plots::kGuardBase && plot.target == base.cityId; });
    const i64 guarded = guard ? std::clamp<i64>(guard->endTime, since, war.harvestedAt) - since : 0;
    war.ripening += citywar::baseYield(war.city(base.cityId), base.resId, strength) * (minutes * 60 + guarded);
  }
  war.standing.battleRes += war.ripening / 3600;
  war.ripening %= 3600;
  tellFood(reply);
}

void tellMasters(Reply& reply) {
  Packet_S2C_WorldCityAliveMaster alive;
  alive.masters = {1, 2, 3, 4, 5, 6};
  reply(alive);
}

void tellSides(Reply& reply) {
  tellStrength(reply);
  tellMasters(reply);
}

// What he has earned, bought and used up goes with him from side to side.
void join(War& war, Lord& lord, u32 side, u32 now) {
  if (war.cities.empty()) {
    CCGameEntityManager::gameEntityManager->initWorldFightResMapCfg();  // has what his bases yield
    war.standing.battleRes = 20000;
    war.standing.contribution = 860;
    war.standing.applyFlag = war.standing.messageFlag = 1;
    if (!lord.generals.empty()) lord.generals.front().woundValue = 1;
  }
  war = {.standing = war.standing, .disasters = war.disasters, .orders = war.orders, .ordersBought = war.ordersBought};
  war.standing.masterId = std::clamp(side, 1u, kSides);
  war.harvestedAt = now;
  for (XmlRecord city : WorldLookups::getWorldFightMapXml()) {
    const u32 id = city.ident(), owner = id % kCitiesOfASide ? id / kCitiesOfASide + 1 : 0;
    const bool fought = id == war.front();
    war.cities.push_back(
        {u16(id), u16(city.integer("defend") * (fought ? 0.6 : 1)), u8(owner), fought, fought ? now + 3600 : 0});
  }
  war.applications[war.front()] = {{war.side(), now}};
  war.bases = {{war.capital(), 20, 12, 1000, 0, kBaseSite}, {war.capital() + 1, 20, 4, 500, 0, kBaseSite}};
  for (const SGeneralInfo& general : lord.generals) {
    if (war.armies.empty()) {
      war.armies = {newArmy(lord, general.generalId, war.capital())};
    } else if (war.reserves.empty()) {
      war.reserves = {newReserve(lord, general.generalId, war.capital())};
    }
  }
  war.plots = {{11, now + 5400, 0}, {1, now + 7200, war.capital()}};
  war.disasters.scourges = {{war.capital() + 1, 4}};
}

void tellWar(Reply& reply) {
  War& war = reply.kept<War>();
  war.standing.armySlots.resize(war.armies.size());
  Packet_S2C_PeerState peer;
  peer.serverId = kOtherServer;
  peer.serverName = "二区";
  peer.reportAddress = reply.reportHost();
  reply(peer);
  reply.answer<Packet_S2C_WorldCityBattleOrderBuy>(war.orders, war.ordersBought);
  reply.answer<Packet_S2C_WorldCityAssizesCritical>(u32{1});
  reply.answer<Packet_S2C_WorldCityPlayerInfo>(war.standing);
  Packet_S2C_WorldCityList list;
  list.cities = war.cities;
  reply(list);
  reply.answer<Packet_S2C_WorldCityScourgeInfo>(war.disasters);
}

void tellApplications(Reply& reply, u32 cityId) {
  Packet_S2C_WorldCityBattleApplyInfo list;
  list.cityId = cityId;
  list.applies = reply.kept<War>().applications[cityId];
  reply(list);
}

void tellMessages(Reply& reply) {
  const War& war = reply.kept<War>();
  Packet_S2C_WorldCityLeaveMsgInfo board;
  board.masterId = war.side();
  board.messages = {{war.front(), 0, "云中鹤", kOtherServer, "今日合力拿下此城！"}};
  if (war.ownMessage) board.messages.push_back(*war.ownMessage);
  reply(board);
}

// The army is told to march, and is remembered as there.
void march(Reply& reply, u32 armyId, u32 state, u32 target) {
  War& war = reply.kept<War>();
  const auto* hurry = findBy(war.plots, &WorldCityPlotInfo::kind, kFasterMarches);
  const u32 seconds = hurry && hurry->endTime > reply.now() ? kMarchSeconds / 2 : kMarchSeconds;
  if (auto* army = war.army(armyId))
    reply.answer<Packet_S2C_WorldCityArmyMove>(u64{0}, state, armyId, std::exchange(army->currentCity, target), target,
                                               seconds);
}

void supply(Reply& reply, auto* army, const auto& request) {
  if (!army) return;
  u32& held = request.statusKind == 0 ? army->battleNum : request.statusKind == 1 ? army->stock1 : army->stock2;
  const Price price = citywar::ArmyStatuses::price(request.statusKind, !request.payWithFood);
  const u32 sum = price.sum(held, request.amount);
  charge(reply, request.payWithFood, sum, sum);
  held += request.amount;
}

// On the army and its supplies.
i64 foodSpentOn(const auto* army) {
  return army ? citywar::ArmyStatuses{0, {army->battleNum, army->stock1, army->stock2}}.foodSpent() : 0;
}

void castPlot(War& war, XmlRecord plot, u32 cityId, u32 now) {
  const u32 id = plot.ident(), seconds = plot.integer("plotDuration") * 3600;
  WorldCityInfo none, &city = cityId - 1 < war.cities.size() ? war.cities[cityId - 1] : none;
  if (seconds > 0) {
    std::erase_if(war.plots,
                  [&](const auto& other) { return other.kind < id && holds(plots::chainOf(id), other.kind); });
    auto* running = findIf(war.plots, [&](const auto& other) { return other.kind == id && other.target == cityId; });
    u32& end = (running ? *running : war.plots.emplace_back(WorldCityPlotInfo{id, 0, cityId})).endTime;
    end = std::max(end, now) + seconds;
    u32* const shownOnCity[] = {&city.plot8EndTime, &city.plot9EndTime, &city.plot10EndTime};
    if (id - 8 < std::size(shownOnCity)) *shownOnCity[id - 8] = end;
  }
  const int wall = city.defence, full = StoreLookups::getWorldMapCityItem(cityId).integer("defend");
  if (id == plots::kRepair) city.defence = std::min(wall + 5, full), ++city.defenceUpMarks;
  if (id == plots::kFire) city.defence = std::min(wall, std::max(wall - 5, full / 5)), ++city.defenceDownMarks;
  for (WorldCityReserveArmyInfo& reserve : war.reserves) {
    if (id == plots::kHealAll) reserve.injured = 0;
  }
  for (WorldCityArmyInfo& army : war.armies) {
    if (id == plots::kHealAll) army.injured = 0;
    if (id == plots::kRenewArmies) army.battleNumOver = std::min(army.battleNumOver + 1, 2u);
  }
  if (id == plots::kPlunder) war.standing.battleRes += plot.integer("value1");
}

WorldCityBattlePlayer ally() { return {"云中鹤", kOtherServer, generalName(3), 3, 48000, 7, 4, 0, 0, 2}; }
WorldCityBattlePlayer foe() { return {"江东虎", kOtherServer, generalName(11), 11, 45000, 4, 4, 1, 0, 1}; }

Packet_S2C_WorldCityBattlePlayer host(u8 side, u32 master, const std::vector<WorldCityBattlePlayer>& fighters) {
  Packet_S2C_WorldCityBattlePlayer record;
  record.side = side;
  record.masterId = master;
  record.fighters = fighters;
  record.players = {{side ? "守城校尉" : "偏将军", kOtherServer}};
  record.playersLeft = record.playersInAll = fighters.size() + 1;
  return record;
}

}  // namespace

AT_EVERY_LOGIN {
  if (reply.kept<War>().side()) tellStrength(reply);
}

const FollowsHisName kMessage{[](Reply& reply, const std::string&) {
  if (auto& message = reply.kept<War>().ownMessage) message->senderName = lordName(reply);
}};

SAMPLE(Packet_C2S_WorldMapEnter) {
  harvest(reply);
  reply.kept<War>().side() ? tellWar(reply) : tellSides(reply);
}
// The sides' strength comes with a box each time.
SAMPLE(Packet_C2S_WorldCityAliveMaster) { tellMasters(reply); }
SAMPLE(Packet_C2S_WorldCityMapExit) {}
SAMPLE(Packet_C2S_WorldCityExit) {}
SAMPLE(Packet_C2S_WorldCityBattleExit) { reply.kept<War>().stepsSeen = kStepsOfABattle; }
SAMPLE(Packet_C2S_WorldCityBattleCellSave) { reply(request); }
SAMPLE(Packet_C2S_WorldCityCountDown) { reply(request, u32{2 * 86400 + 3725}); }

SAMPLE(Packet_C2S_WorldCityMasterChoose) {
  War& war = reply.kept<War>();
  join(war, reply.lord, request.side, reply.now());
  reply(request, u32{0}, war.side(), war.capital());
  tellWar(reply);
}

SAMPLE(Packet_C2S_WorldCityBetrayalMaster) {
  War& war = reply.kept<War>();
  reply.pay(2, citywar::betrayalPrice(war.standing.betrayals));
  ++war.standing.betrayals;
  reply.answer<Packet_S2C_WorldCityBetrayalMaster>(u32{0}, std::exchange(war.standing.masterId, 0), lordName(reply),
                                                   ownServer());
  tellSides(reply);
}

SAMPLE(Packet_C2S_WorldCityRankList) {
  constexpr u32 kPages = 2, kRows = 10;
  constexpr const char* kNames[] = {"云中鹤", "江东虎", "卧龙生", "常山客", "西凉风",
                                    "白马将", "锦帆贼", "虎痴儿", "小霸王", "美髯公"};
  Packet_S2C_WorldCityRankList list;
  list.page = std::clamp(request.page, 1u, kPages);
  list.pageCount = kPages;
  list.own = {lordName(reply), ownServer(), reply.kept<War>().side(), reply.kept<War>().standing.contribution};
  std::vector<WorldCityRank> all;
  for (u32 page = 1; page <= kPages; ++page) {
    for (u32 i = 0; i < kRows; ++i)
      all.push_back({kNames[(i + page) % kRows], kOtherServer, request.side ? request.side : i % kSides + 1,
                     9000 - page * 3000 - i * 200});
  }
  const auto behind = std::ranges::find_if(all, [&](const auto& each) { return each.score < list.own.score; });
  list.ownRank = behind - all.begin() + 1;
  all.insert(behind, list.own);
  const auto first = all.begin() + (list.page - 1) * kRows;
  list.ranks.assign(first, first + kRows);
  reply(list);
}

SAMPLE(Packet_C2S_WorldCityExchangeFood) {
  War& war = reply.kept<War>();
  war.orders -= std::min(war.orders, request.count);
  war.standing.battleRes += 400 * request.count;
  reply.answer<Packet_S2C_WorldCityBattleOrderBuy>(war.orders, war.ordersBought);
  tellFood(reply);
}

SAMPLE(Packet_C2S_WorldCityBattleOrderBuy) {
  War& war = reply.kept<War>();
  reply.pay(2, citywar::ordersPrice(war.ordersBought));
  ++war.ordersBought;
  reply(request, war.orders += 20, war.ordersBought);
}

// ---- Cities and their battles

SAMPLE(Packet_C2S_WorldCityLeaveMsgInfo) { tellMessages(reply); }
SAMPLE(Packet_C2S_WorldCityLeaveMsgAdd) {
  reply.kept<War>().ownMessage = {request.cityId, 0, lordName(reply), ownServer(), request.text};
  tellMessages(reply);
}
SAMPLE(Packet_C2S_WorldCityBattleApplyInfo) { tellApplications(reply, request.cityId); }

SAMPLE(Packet_C2S_WorldCityInfo) {
  const WorldCityInfo city = reply.kept<War>().city(request.cityId);
  reply.answer<Packet_S2C_WorldCityInfo>(request.cityId, u32{city.master}, u32{city.defence}, u32{city.battleState},
                                         u32{12}, u32{20}, u16{0});
  tellApplications(reply, request.cityId);
}

SAMPLE(Packet_C2S_WorldCityFieldInfo) {
  Packet_S2C_WorldCityBattleFieldInfo list;
  for (const WorldCityInfo& city : reply.kept<War>().cities) {
    if (city.battleState) list.fields.push_back({city.cityId, u16(reply.kept<War>().side()), 18});
  }
  reply(list);
}

SAMPLE(Packet_C2S_WorldCityBattleApply) {
  War& war = reply.kept<War>();
  if (request.paid) {
    reply.pay(2, citywar::applicationPrice(war.standing.paidApplyCount));
    war.standing.contribution += citywar::applicationContribution(war.standing.paidApplyCount);
  }
  ++(request.paid ? war.standing.paidApplyCount : war.standing.freeApplyCount);
  war.applications[request.cityId].push_back({war.side(), reply.now()});
  if (request.cityId - 1 < war.cities.size()) war.cities[request.cityId - 1].battleState = 1;
  reply(request, war.side(), request.cityId, request.paid, reply.now());
  reply.answer<Packet_S2C_WorldCityBattleApplyNotify>(war.side(), request.cityId, reply.now());
}

SAMPLE(Packet_C2S_WorldCityBattleEnter) {
  War& war = reply.kept<War>();
  const bool fought = !war.applications[request.cityId].empty();
  war.watchedCity = fought ? request.cityId : 0;
  war.stepsSeen = 0;
  std::vector<WorldCityBattlePlayer> friends{ally()};
  if (const auto* army = findBy(war.armies, &WorldCityArmyInfo::currentCity, request.cityId))
    friends.push_back({lordName(reply), ownServer(), army->generalName, army->armyId, 52000, 1, 6, 2, 1, 3});
  reply.answer<Packet_S2C_WorldCityBattleStartCurTime>(request.cityId, u32{600}, u32{fought}, u32{fought});
  const u32 owner = war.city(request.cityId).master;
  const bool defends = owner == war.side();
  const auto own = host(defends, war.side(), friends);
  const auto rivals = host(!defends, defends ? war.side() % kSides + 1 : owner,
                           {foe(), {"卧龙生", kOtherServer, generalName(12), 12, 43000, 2, 2, 0, 0, 1}});
  // The field shows both as soon as it knows the defenders.
  reply(defends ? rivals : own);
  reply(defends ? own : rivals);
}

// Where his side has applied, he sees it advance, win a duel, break the wall and take the city.
SAMPLE(Packet_C2S_KeepActive) {
  harvest(reply);
  War& war = reply.kept<War>();
  const u32 cityId = war.watchedCity;
  if (cityId == 0) return;
  const WorldCityBattlePlayer winner = ally(), loser = foe();
  switch (war.stepsSeen++) {
    case 0: return reply.answer<Packet_S2C_WorldCityBattleStepSync>(u32{4});
    case 1:
      return reply.answer<Packet_S2C_WorldCityBattleResult>(u16{1}, u32{3}, u32{2}, reply.report({.enemy = loser.name}),
                                                            Str<30>(kOtherServer), winner.name, winner.server,
                                                            winner.generalId, u32{1}, loser.name, loser.server,
                                                            loser.generalId, u32{0}, u32{1200}, u32{4800});
    case 2:
      return reply.answer<Packet_S2C_WorldCityBattleAttackWall>(u32{0}, winner.name, winner.server, winner.generalId,
                                                                u16{50});
  }
  war.watchedCity = 0;
  war.applications.erase(cityId);
  if (cityId - 1 < war.cities.size()) war.cities[cityId - 1] = {u16(cityId), 300, u8(war.side())};
  constexpr u32 kAttackersWon = 1;
  reply.answer<Packet_S2C_WorldCityBattleOver>(kAttackersWon, cityId, 300u);
  reply.answer<Packet_S2C_WorldCityChangeMaster>(cityId, war.side(), u32{0}, u32{300}, u32{0});
}

// ---- Bases

SAMPLE(Packet_C2S_WorldCityBaseInfo) {
  Packet_S2C_WorldCityBaseInfo list;
  list.bases = reply.kept<War>().bases;
  reply(list);
}

SAMPLE(Packet_C2S_WorldCityEnter) {
  War& war = reply.kept<War>();
  Packet_S2C_WorldCityEnter map;
  map.cityId = request.cityId;
  map.zoneId = war.side();
  map.ownResId = war.base(request.cityId) ? war.base(request.cityId)->resId : 0;
  map.armyNum = 12;
  map.commonBaseNum = 20;
  map.resources = {{6, 600, 600, {}, {}, "云中鹤", kOtherServer}};
  if (map.ownResId > kBaseSite)
    map.resources.push_back({u16(map.ownResId), 0, 0, {}, {}, lordName(reply), ownServer()});
  reply(map);
}

SAMPLE(Packet_C2S_WorldCityBaseCreate) {
  War& war = reply.kept<War>();
  if (war.bases.size() < 5)
    war.bases.push_back({request.cityId, 20, 12, war.city(request.cityId).defence, 0, kBaseSite});
  reply(request, war.side(), request.cityId, kBaseSite, war.pay(200));
}

const Reclaimed kPlotsBack{reclaiming::kPlots, [](Reply& reply, int uses) {
                             u32& used = reply.kept<War>().standing.plotUseCount;
                             used -= std::min<u32>(used, uses);
                           }};

SAMPLE(Packet_C2S_WorldCityBaseOccupy) {
  War& war = reply.kept<War>();
  const u32 made = war.standing.occupyCount, price = citywar::occupationPrice(made);
  charge(reply, made < citywar::kFoodOccupations, price, price);
  if (made < citywar::kFoodOccupations) ++war.standing.occupyCount;  // the price in gold stays
  if (auto* base = war.base(request.cityId))
    reply.answer<Packet_S2C_WorldCityOccupyBaseNotify>(war.side(), request.cityId, request.resourcePointId, u32{600},
                                                       u32{0}, std::exchange(base->resId, request.resourcePointId),
                                                       u32{0}, lordName(reply), ownServer());
  reply.battle({.enemy = "守田乡勇"});
}

SAMPLE(Packet_C2S_WorldCityBaseDrop) {
  War& war = reply.kept<War>();
  const auto* base = war.base(request.cityId);
  reply(request, war.side(), request.cityId, base ? base->resId : kBaseSite, lordName(reply), ownServer());
  eraseEntry(war.bases, base);
  std::erase_if(war.plots,
                [&](const auto& plot) { return plot.kind == plots::kGuardBase && plot.target == request.cityId; });
  eraseEntry(war.disasters.scourges, findBy(war.disasters.scourges, &WorldCityScourgeInfo::cityId, request.cityId));
}

SAMPLE(Packet_C2S_WorldCityMsg) {
  reply.kept<War>().placeMessages[{request.cityId, request.resourcePointId}] = request.text;
}

SAMPLE(Packet_C2S_WorldCityMsgGet) {
  Packet_S2C_WorldCityMsg message;
  message.cityId = request.cityId;
  message.resId = request.resourcePointId;
  message.msgValue = request.resourcePointId == kBaseSite ? -1 : 36000;
  message.text = reply.kept<War>()
                     .placeMessages.try_emplace({request.cityId, request.resourcePointId}, "良田千顷，能者居之。")
                     .first->second;
  reply(message);
}

// ---- Armies and reserves

SAMPLE(Packet_C2S_WorldCityArmyInfo) {
  Packet_S2C_WorldCityArmyInfo list;
  auto& armies = reply.kept<War>().armies;
  std::erase_if(armies, [&](const auto& army) { return !presentNumber(reply.lord, army.armyId); });
  list.armies = armies;
  reply(list);
}

SAMPLE(Packet_C2S_WorldCityReserveArmyList) {
  Packet_S2C_WorldCityReserveArmyList list;
  list.reserves = reply.kept<War>().reserves;
  reply(list);
}

SAMPLE(Packet_C2S_WorldCityArmyCreate) {
  War& war = reply.kept<War>();
  if (war.armies.size() < 5) war.armies.push_back(newArmy(reply.lord, request.generalId, request.cityId));
  reply(request, u32{0}, u64{0}, request.cityId, request.generalId, war.pay(500), u32{1}, u32{0}, u32{0}, u32{0});
}

SAMPLE(Packet_C2S_WorldCityReserveArmyCreate) {
  War& war = reply.kept<War>();
  if (war.armies.size() < war.bases.size()) {
    war.armies.push_back(newReserve(reply.lord, request.generalId, request.cityId).asArmy());
  } else if (war.reserves.size() < 10) {
    war.reserves.push_back(newReserve(reply.lord, request.generalId, request.cityId));
  }
  reply(request, request.cityId, request.generalId, war.pay(500), u32{1}, u32{0}, u32{0}, u32{0});
}

SAMPLE(Packet_C2S_WorldCityArmyDismiss) {
  War& war = reply.kept<War>();
  const auto* army = war.army(request.generalId);
  war.standing.battleRes += foodSpentOn(army) / 2;
  const i32 wound = army ? i32(army->injured) : -1;
  const bool replaced = army && !war.reserves.empty();
  eraseEntry(war.armies, army);
  WorldCityReserveArmyInfo reserve;
  if (replaced) {
    reserve = war.reserves.front();
    war.reserves.erase(war.reserves.begin());
    war.armies.push_back(reserve.asArmy());
  }
  tellFood(reply);
  reply(request, u64{0}, generalName(request.generalId), wound, u8{replaced}, reserve);
}

SAMPLE(Packet_C2S_WorldCityReserveArmyDismiss) {
  War& war = reply.kept<War>();
  const auto* reserve = findBy(war.reserves, &WorldCityReserveArmyInfo::reserveId, request.generalId);
  war.standing.battleRes += foodSpentOn(reserve);
  eraseEntry(war.reserves, reserve);
  reply(request, request.generalId, war.standing.battleRes);
}

SAMPLE(Packet_C2S_WorldCityDispatchArmy) {
  War& war = reply.kept<War>();
  if (const auto* army = war.army(request.generalId)) war.cameFrom[army->armyId] = army->currentCity;
  march(reply, request.generalId, 1, request.pathCityIds[u8(request.pathCount - 1)]);
}
SAMPLE(Packet_C2S_WorldCityDispatchCancel) {
  War& war = reply.kept<War>();
  const u32 left = war.cameFrom[request.generalId], home = left ? left : war.capital();
  if (auto* army = war.army(request.generalId)) army->currentCity = home;  // it has not arrived yet
  march(reply, request.generalId, 2, home);
}
SAMPLE(Packet_C2S_WorldCityReserveArmyEdit) {
  if (auto* reserve = findBy(reply.kept<War>().reserves, &WorldCityReserveArmyInfo::reserveId, request.generalId))
    reserve->targetCity = request.targetCityId;
  reply.answer<Packet_S2C_WorldCityReserveArmyEdit>(request.generalId, request.fromCityId, request.targetCityId);
}

SAMPLE(Packet_C2S_WorldCityDispatchKillCD) {
  reply.pay(2, 1);
  reply(request, u64{0}, request.generalId);
}

void renumberArmy(Reply& reply, u32 from, u32 to) {
  War& war = reply.kept<War>();
  war.cameFrom[to] = war.cameFrom[from];
  if (auto* army = war.army(from)) army->armyId = to, army->generalName = generalName(to);
  if (auto* reserve = findBy(war.reserves, &WorldCityReserveArmyInfo::reserveId, from))
    reserve->reserveId = to, reserve->name = generalName(to);
}

SAMPLE(Packet_C2S_WorldCityCureGeneral) {
  reply.pay(2, 20);
  if (auto* army = reply.kept<War>().army(request.generalId)) army->injured = 0;
  if (SGeneralInfo* general = reply.lord.general(request.generalId)) general->woundValue = 0;
  reply(request, request.generalId);
}

SAMPLE(Packet_C2S_WorldCityBuyArmyStatus) {
  supply(reply, reply.kept<War>().army(request.generalId), request);
  reply(request, u32{0}, u64{0}, request.statusKind, u32{0}, request.generalId, request.amount);
}

SAMPLE(Packet_C2S_WorldCityBuyReserveArmyStatus) {
  supply(reply, findBy(reply.kept<War>().reserves, &WorldCityReserveArmyInfo::reserveId, request.generalId), request);
  reply(request, request.statusKind, u32{0}, request.generalId, request.amount);
}

SAMPLE(Packet_C2S_WorldCityBattleReportList) {
  Packet_S2C_WorldCityBattleReportList list;
  list.page = -1;
  const std::string link = reply.reportLink(reply.report({.enemy = "江东虎"}));
  list.reports = {{reply.now() - 600, 208, 2,
                   " 您的部队击败了江东虎 <font color='#00FF00'><a href='event:21," + link.substr(link.rfind('/') + 1) +
                       "," + kOtherServer + "'>[回放]</a></font>"}};
  reply(list);
}

// ---- Plots and disasters

SAMPLE(Packet_C2S_WorldCityPlotList) {
  Packet_S2C_WorldCityPlotList list;
  list.plots = reply.kept<War>().plots;
  reply(list);
}

SAMPLE(Packet_C2S_WorldCityUsePlot) {
  War& war = reply.kept<War>();
  u32& used = war.standing.plotUseCount;
  if (used >= plots::kFreeUses) reply.pay(2, plots::kExtraGold.at(used - plots::kFreeUses));
  const XmlRecord plot = plots::record(request.plotId);
  const WorldCityInfo city = war.city(request.targetCityId);
  const int hits = request.plotId == plots::kRepair ? city.defenceUpMarks
                   : request.plotId == plots::kFire ? city.defenceDownMarks
                                                    : 0;
  const u32 surcharge = hits > 10 ? 25 : 0;
  charge(reply, request.payWithFood, plots::price(request.plotId, true),
         plots::price(request.plotId, false) + surcharge);
  if (const int gain = plot.integer("gainContribution"); gain > 0) war.standing.contribution += gain + plotBonus(used);
  ++used;
  castPlot(war, plot, request.targetCityId, reply.now());
  for (SGeneralInfo& general : reply.lord.generals) {
    if (request.plotId == plots::kHealAll) general.woundValue = 0;
  }
  tellFood(reply);  // it may have won some
  reply.answer<Packet_S2C_WorldCityUsePlot>(u32{0}, u32{0}, request.plotId, u32{0}, request.targetCityId);
  if (request.targetCityId)
    reply.answer<Packet_S2C_WorldCityUsePlotSync>(u32{0}, request.plotId, u32{0}, request.targetCityId);
}

SAMPLE(Packet_C2S_WorldCitySearchScourge) {
  War& war = reply.kept<War>();
  auto& found = war.disasters;
  const bool free = found.freeSearchesUsed < citywar::kFreeSearches;
  if (!free) reply.pay(2, citywar::kSearchPrice.at(found.paidSearchesUsed));
  ++(free ? found.freeSearchesUsed : found.paidSearchesUsed);
  const auto* calm = findIf(
      war.bases, [&](const auto& base) { return !findBy(found.scourges, &WorldCityScourgeInfo::cityId, base.cityId); });
  if (calm && found.scourges.size() < 5) found.scourges.push_back({calm->cityId, 1});
  reply(request, found);
}

SAMPLE(Packet_C2S_WorldCityBattleScourge) {
  War& war = reply.kept<War>();
  const auto* disaster = findBy(war.disasters.scourges, &WorldCityScourgeInfo::cityId, request.cityId);
  if (!disaster) return reply.answer<Packet_S2C_WorldCityBattleScourge>(request.cityId, request.quickFight);
  if (request.quickFight) reply.pay(2, 20);
  war.orders -= std::min(war.orders, 20u);
  const XmlRecord event = WorldLookups::getScourgeEventInfoById(disaster->eventId);
  for (XmlRecord reward : (request.quickFight ? event.child("GoldReward") : event).children("Reward"))
    reply.lord.gain(reward.integer("costType"), i64(reward.number("value") * reply.lord.cityLevel()));
  eraseEntry(war.disasters.scourges, disaster);
  reply.answer<Packet_S2C_WorldCityBattleScourge>(request.cityId, request.quickFight);
  reply.answer<Packet_S2C_WorldCityScourgeInfo>(war.disasters);
  if (!request.quickFight) reply.battle({.enemy = "流寇"});
}

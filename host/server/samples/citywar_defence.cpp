// The city defence battle. The veteran fights for side 1 and wins every fight; the others take a step when he does.

#include "citywar/defence/battle_rules.h"
#include "config/lookups/city_defense_lookups.h"
#include "config/lookups/state_lookups.h"
#include "config/lookups/store_lookups.h"
#include "host/server/samples/daily_hub.h"
#include "host/server/samples/own_server.h"
#include "protocol/city_defense.h"
#include "protocol/requests/account.h"
#include "protocol/requests/city_defense.h"
#include "state/containers.h"
#include "state/data_utils.h"
#include "state/player.h"

namespace {

constexpr const char* kOthers[] = {"虎牢飞将", "江东小霸王", "常山赵子", "白衣渡江", "西凉铁骑",
                                   "卧龙岗主", "官渡老兵",   "汉寿亭侯", "锦帆游侠"};
constexpr char kOtherServer[] = "官渡之战";
constexpr u32 kBattleId = 7, kQueueSeconds = 10, kBattleSeconds = 900, kReward = 120;
constexpr u32 kGates = 12, kGateHealth = 500, kCampHealth = 1500, kGateBlow = 250, kCampBlow = 500;
constexpr u8 kDone = 0, kRefused = 1, kAttackerWon = 3, kAttacking = 1;

struct Defence {
  bool queued = false, running = false;
  u32 since = 0, pointsSince = 0;
  u8 battlesToday = 0;
  u32 creditWon = 0;               // in all
  u32 lentMen = 0;                 // they leave him when the battle ends
  u32 beaten = 0, gatesRazed = 0;  // in this battle
  u32 reward = 0;                  // of the last battle; gold multiplies it
  double multiplier = 1;
  std::vector<Player> fighters;  // he is the first
  Packet_S2C_CityDefenseBattleField field;
};

std::vector<Player> lineUp(const Lord& lord) {
  constexpr u8 kRoads[] = {7, 2, 13, 2, 13};
  std::vector<Player> fighters{{lord.character.charId, lord.name, 2, 7, kOwnServerName, 1, 1}};
  for (u8 i = 0; i < std::size(kOthers); ++i) {
    const bool enemy = i % 2 == 0;
    const u8 x = enemy ? 15 - i / 6 * 2 : 3 + i / 5;
    fighters.push_back({9001u + i, kOthers[i], x, kRoads[(i + 1) / 2], enemy ? kOtherServer : kOwnServerName,
                        u8(enemy ? 2 : 1), u8(1 + i % 3)});
  }
  return fighters;
}

void begin(Reply& reply) {
  Defence& battle = reply.kept<Defence>();
  battle = {.running = true,
            .since = reply.now(),
            .pointsSince = reply.now(),
            .battlesToday = battle.battlesToday,
            .creditWon = battle.creditWon,
            .lentMen = battle.lentMen};
  battle.fighters = lineUp(reply.lord);
  battle.field.coin = 300;
  // Automatic play fills the army up, and stops for good when that has taken all the food.
  u32& men = reply.lord.character.soldiers;
  const u32 enough = CCDataUitls::getMaxArmyCount(reply.lord.levels[player::kBarracks]) * 99 / 100;
  const u32 missing = enough - std::min(enough, men);
  men += missing;
  battle.lentMen += missing;
  battle.field.campHealth1 = battle.field.campHealth2 = kCampHealth;
  for (u8 gate = 1; gate <= kGates; ++gate) battle.field.healths.push_back({gate, kGateHealth});
  for (XmlRecord robber : CityDefenseLookups::getCityBattleRobbers())
    battle.field.robbers.push_back({u8(robber.ident()), 1});
}

// A request of the field finds him in a battle, also when a window was opened by its name.
Defence& battleOf(Reply& reply) {
  if (reply.kept<Defence>().fighters.empty()) begin(reply);
  return reply.kept<Defence>();
}

void tellFormation(Reply& reply) {
  reply.answer<Packet_S2C_CityDefenseBattleFormation>(u8{1}, kBattleId, list8(battleOf(reply).fighters));
}

void changePoints(Reply& reply, int by) {
  Defence& battle = battleOf(reply);
  const u32 grown = reply.now() - std::exchange(battle.pointsSince, reply.now());
  battle.field.coin = std::max<i64>(i64{battle.field.coin} + grown + by, 0);
  reply.answer<Packet_S2C_CityDefenseBattleCreditCoinUpdated>(battle.field.credit, battle.field.coin,
                                                              i16(std::max(by, 0)));
}

void earn(Reply& reply) {
  auto& field = battleOf(reply).field;
  field.credit += 5;
  changePoints(reply, 30);
  reply.answer<Packet_S2C_CityDefenseBattleAllianceCreditUpdated>(u8{1}, field.allianceCredit1 += 10);
}

void payCredit(Reply& reply, u32 amount) {
  reply.kept<Defence>().creditWon += amount;
  reply.lord.gain(cost_type::kCityBattleCredit, amount);
}

void put(Reply& reply, Player& fighter, u32 x, u32 y) {
  fighter.x = x;
  fighter.y = y;
  reply.answer<Packet_S2C_CityDefenseBattlePlayerMoved>(fighter.playerId, fighter.serverName, x, y);
}

// Only the day's first battle brings something.
u32 payReward(Reply& reply) {
  Defence& battle = reply.kept<Defence>();
  battle.reward = battle.battlesToday++ == 0 ? kReward : 0;
  battle.multiplier = 1;
  payCredit(reply, battle.reward);
  return battle.reward;
}

void finish(Reply& reply) {
  Defence& battle = battleOf(reply);
  if (!std::exchange(battle.running, false)) return;
  u32& men = reply.lord.character.soldiers;
  men -= std::min(std::exchange(battle.lentMen, 0), men);
  const u16 won = payReward(reply);
  reply.answer<Packet_S2C_CityDefenseBattleFinalResult>(
      battle.field.allianceCredit1, u32{20}, u8{0}, battle.field.credit, u8{1}, won, battle.beaten, battle.field.coin);
}

// Whether or not he has come.
void endInTime(Reply& reply) {
  const Defence& battle = reply.kept<Defence>();
  if (battle.running && reply.now() >= battle.since + kBattleSeconds) finish(reply);
}

int priceOf(int itemId) { return StoreLookups::getCityBattleItem(itemId).integer("cost"); }

template <class Ranks>
Ranks ranksFrom(Reply& reply, u32 credit) {
  Ranks ranks;
  for (u8 i = 0; i < std::size(kOthers); ++i)
    ranks.players.push_back({credit - credit / 12 * i, kOthers[i], u8(1 + i % 3)});
  ranks.ownCredit = credit / 10 + reply.kept<Defence>().creditWon;
  ranks.ownRank = 18;
  const auto behind = std::ranges::find_if(ranks.players, [&](auto& each) { return each.credit < ranks.ownCredit; });
  if (behind == ranks.players.end()) return ranks;
  ranks.ownRank = behind - ranks.players.begin() + 1;
  ranks.players.insert(behind, {ranks.ownCredit, reply.lord.name, u8(reply.lord.character.country)});
  return ranks;
}

}  // namespace

// ---- The entry

// The next battle brings its reward again.
const Reclaimed kBattleBack{reclaiming::kCityDefence,
                            [](Reply& reply, int) { countDown(reply.kept<Defence>().battlesToday); }};

SAMPLE(Packet_C2S_CityDefenseBattleLoadStatus) {
  reply.answer<Packet_S2C_CityDefenseBattleStatus>(u8{1}, u32{0}, u32{7200}, u32{0});
}
SAMPLE(Packet_C2S_CityDefenseBattleLoadChallengeNum) {
  reply.answer<Packet_S2C_CityDefenseBattleChallengeNum>(reply.kept<Defence>().battlesToday);
}
SAMPLE(Packet_C2S_CityDefenseBattleLoadWeekCreditRank) {
  reply.answer<Packet_S2C_CityDefenseBattleWeekCreditRank>(
      ranksFrom<Packet_S2C_CityDefenseBattleWeekCreditRank>(reply, 960));
}
SAMPLE(Packet_C2S_CityDefenseBattleLoadTotalCreditRank) {
  reply.answer<Packet_S2C_CityDefenseBattleTotalCreditRank>(
      ranksFrom<Packet_S2C_CityDefenseBattleTotalCreditRank>(reply, 24000));
}

// The entry asks for this all the time, so it also serves as the clock that starts the battle.
SAMPLE(Packet_C2S_CityDefenseBattleLoadSignupStatus) {
  const Defence& battle = reply.kept<Defence>();
  reply.answer<Packet_S2C_CityDefenseBattleSignupStatus>(u8{4}, u8{7}, u8(battle.queued ? 10 : 9));
  if (!battle.queued || reply.now() < battle.since + kQueueSeconds) return;
  begin(reply);
  tellFormation(reply);
}

SAMPLE(Packet_C2S_CityDefenseBattleAttend) {
  reply.kept<Defence>().queued = true;
  reply.kept<Defence>().since = reply.now();
  Packet_S2C_CityDefenseBattleWaitList queue;
  for (const Player& each : lineUp(reply.lord))
    queue.players.push_back({each.playerId, each.serverName, each.playerName});
  reply(Packet_S2C_CityDefenseBattlePlayerAttendResponse());
  reply(queue);
}

SAMPLE(Packet_C2S_CityDefenseBattleQuit) {
  reply.kept<Defence>().queued = false;
  reply.answer<Packet_S2C_CityDefenseBattlePlayerQuitResponse>();
}

SAMPLE(Packet_C2S_CityDefenseBattleDrawRewardOnce) {
  reply.pay(2, citywar::defence::oneKeyPrice(reply.lord.character.vipLevel, reply.lord.cityLevel()));
  reply(request, kBattleId, payReward(reply));
}

SAMPLE(Packet_C2S_CityDefenseBattleChangeReward) {
  reply.pay(2, request.changeType == 0 ? 40 : 200);
  Defence& battle = reply.kept<Defence>();
  const u32 before = battle.reward * battle.multiplier;
  battle.multiplier = request.changeType == 0 ? battle.multiplier + 0.5 : 5;
  const u32 total = battle.reward * battle.multiplier;
  payCredit(reply, total - before);
  reply(request, std::bit_cast<u64>(battle.multiplier), total);
}

SAMPLE(Packet_C2S_KeepActive) { endInTime(reply); }

// ---- The field

SAMPLE(Packet_C2S_CityDefenseBattleReEnter) {
  Defence& battle = battleOf(reply);
  changePoints(reply, 0);
  battle.field.secondsLeft = kBattleSeconds - std::min(reply.now() - battle.since, kBattleSeconds);
  reply.answer<Packet_S2C_CityDefenseBattleField>(battle.field);
  tellFormation(reply);
}

SAMPLE(Packet_C2S_CityDefenseBattleMove) {
  Defence& battle = battleOf(reply);
  reply(request, kDone);
  for (Player& other : std::span(battle.fighters).subspan(1)) {
    if (other.side == 2 && other.x == request.x && other.y == request.y) {
      reply.answer<Packet_S2C_CityDefenseBattleFightResult>(other.playerId, other.serverName, kAttackerWon, kAttacking,
                                                            reply.report({.enemy = other.playerName}));
      ++battle.beaten;
      earn(reply);
      put(reply, other, 27, 10);
    } else if (other.side == 1 && other.x < 11) {
      put(reply, other, other.x + 1, other.y);
    }
  }
  put(reply, battle.fighters[0], request.x, request.y);
  endInTime(reply);
}

SAMPLE(Packet_C2S_CityDefenseBattleMoveToGate) {
  Defence& battle = battleOf(reply);
  earn(reply);
  for (CityDefenseHealth& gate : battle.field.healths) {
    if (gate.gateId != request.gateId) continue;
    battle.gatesRazed += gate.health > 0 && gate.health <= kGateBlow;
    gate.health -= std::min(gate.health, kGateBlow);
    reply.answer<Packet_S2C_CityDefenseBattleGateUpdated>(u32{gate.gateId}, gate.health, battle.fighters[0].playerId,
                                                          battle.fighters[0].serverName);
  }
  reply(request, kDone);
}

SAMPLE(Packet_C2S_CityDefenseBattleMoveToEnemyCamp) {
  Defence& battle = battleOf(reply);
  u32& health = battle.field.campHealth2;
  health -= std::min(health, kCampBlow);
  earn(reply);
  reply.answer<Packet_S2C_CityDefenseBattleCampUpdated>(u8{2}, health, battle.fighters[0].playerId,
                                                        battle.fighters[0].serverName);
  reply.answer<Packet_S2C_CityDefenseBattleMoveToEnemyCampResponse>(kDone);
  if (health == 0) finish(reply);
}

SAMPLE(Packet_C2S_CityDefenseBattleMoveToRobber) {
  for (CityDefenseRobber& robber : battleOf(reply).field.robbers) robber.alive &= robber.robberId != request.robberId;
  earn(reply);
  reply.answer<Packet_S2C_CityDefenseBattleFightResult>(u64{0}, Str<48>(), kAttackerWon, kAttacking,
                                                        reply.report({.enemy = "山贼"}));
  reply.answer<Packet_S2C_CityDefenseBattleRobberStatus>(u32{request.robberId}, u8{0});
  reply(request, kDone);
}

SAMPLE(Packet_C2S_CityDefenseBattleReturnCamp) {
  changePoints(reply, -20);
  put(reply, battleOf(reply).fighters[0], 2, 7);
  reply(request, kDone);
}

SAMPLE(Packet_C2S_CityDefenseBattleDraftNotice) {}

SAMPLE(Packet_C2S_CityDefenseBattleLoadSituation) {
  const Defence& battle = battleOf(reply);
  Packet_S2C_CityDefenseBattleSituation all;
  for (const Player& each : battle.fighters) {
    const u8 n = each.playerId % 5;
    all.players.push_back({each.playerId,
                           each.serverName,
                           {u8(11 + n % 3), u8(21 + 10 * n)},
                           {15u * n, 120u + 40 * n},
                           {n, 1},
                           u8(n / 2)});
  }
  all.players[0].items = battle.field.items;
  all.players[0].totals = {battle.field.credit, battle.field.coin};
  all.players[0].counts = {i16(battle.beaten), 0};
  all.players[0].smallCount = battle.gatesRazed;
  reply(all);
}

// ---- What battle points buy

SAMPLE(Packet_C2S_CityDefenseBattleBuyEquip) {
  battleOf(reply).field.items.push_back(request.itemId);
  changePoints(reply, -priceOf(request.itemId));
  reply.answer<Packet_S2C_CityDefenseBattleEquipRes>(kDone, request.itemId);
}

SAMPLE(Packet_C2S_CityDefenseBattleUpgradeEquip) {
  auto& items = battleOf(reply).field.items;
  std::replace(items.begin(), items.end(), request.itemId, u8(request.itemId + 1));
  changePoints(reply, -priceOf(request.itemId + 1));
  reply.answer<Packet_S2C_CityDefenseBattleUpgradeEquipRes>(kDone, request.itemId);
}

SAMPLE(Packet_C2S_CityDefenseBattleSellEquip) {
  eraseFirst(battleOf(reply).field.items, request.itemId);
  changePoints(reply, citywar::defence::sellValue(request.itemId));
  reply.answer<Packet_S2C_CityDefenseBattleSellEquipRes>(kDone, request.itemId);
}

SAMPLE(Packet_C2S_CityDefenseBattleChangeShape) {
  Player& own = battleOf(reply).fighters[0];
  changePoints(reply, -CityDefenseLookups::getCityBattleSoldier(++own.shape).integer("cost"));
  reply.answer<Packet_S2C_CityDefenseBattleShapeChanged>(own.playerId, own.serverName, own.shape);
  reply(request, kDone);
}

SAMPLE(Packet_C2S_CityDefenseBattleInspire) {
  auto& field = battleOf(reply).field;
  if ((request.inspireType == 0 ? field.inspireByPoints : field.inspireByGold) >= citywar::defence::kTopInspiration)
    return reply(request, kRefused, field.inspireByPoints, field.inspireByGold);
  if (request.inspireType == 0) {
    ++field.inspireByPoints;
    changePoints(reply, -70);
  } else {
    reply.pay(2, 2);
    ++field.inspireByGold;
  }
  reply(request, kDone, field.inspireByPoints, field.inspireByGold);
}

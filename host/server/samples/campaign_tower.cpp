// The trials tower. The tables have four floors.

#include "host/server/samples/campaign_tower.h"

#include "config/lookups/tower_lookups.h"
#include "host/server/samples/odds.h"
#include "protocol/requests/city.h"
#include "protocol/requests/towers.h"
#include "protocol/trials_tower.h"
#include "state/assistant_settings.h"

namespace {

constexpr u32 kFloors = 4, kPrice = 3, kSoulOfAGuard = 15;
constexpr const char* kClimbers[] = {"卧龙岗", "江东小霸王", "虎豹骑", "锦官城主", "赤壁东风", "铜雀台"};

// On this floor.
struct Spirits {
  u8 inspired[2] = {};  // without and with gold
  int defeats = 0;
};

u32 meritOf(u32 floor) { return TowerLookups::getTowerGuardInfos(floor).sum("baseMerit"); }

}  // namespace

VETERAN { lord.kept<TowerClimb>().passed = 2; }

SAMPLE(Packet_C2S_LoadTrialsTowerInfo) {
  Packet_S2C_LoadTrialsTowerInfo info;
  info.towerLayer = std::min(reply.kept<TowerClimb>().passed, kFloors - 1);
  for (u32 i = 0; i < std::size(kClimbers); ++i) info.ranking.push_back({120 - 13 * i, kClimbers[i], u8(i % 3 + 1)});
  reply(info);
}

SAMPLE(Packet_C2S_EnterTrialsTower) {
  const bool there = request.floor <= kFloors;
  if (there) reply.pay(request.payWithOrders ? kOrders : kTowerPoints, kPrice);
  reply.kept<Spirits>() = {};
  reply(request, u8{!there}, request.floor);
}

SAMPLE(Packet_C2S_AttackTrialsTowerNpc) {
  const XmlRecords guards = TowerLookups::getTowerGuardInfos(request.floor);
  Spirits& spirits = reply.kept<Spirits>();
  practice::Battle battle{.enemy = guards.byIdent(request.guardId).text("name"),
                          .troop = TowerLookups::getTowerTroopInfo(request.floor)};
  settle(reply.lord, battle, spirits.inspired[0] + spirits.inspired[1]);
  Packet_S2C_AttackTrialsTowerNpc fight;
  fight.result = !battle.won;
  fight.reportId = reply.report(battle);
  fight.soul = battle.won ? kSoulOfAGuard : 0;
  reply.lord.character.generalSoul += fight.soul;
  reply(fight);
  if (!battle.won) return void(++spirits.defeats);
  ++reply.kept<Remnants>().left;
  if (request.guardId != u32(guards.last().ident())) return;

  Packet_S2C_PassTrialsTowerLayer passed;
  passed.layer = request.floor;
  passed.rewards = {{kSilver, 5000 * request.floor}, {kMerit, meritOf(request.floor)}};
  for (const auto& [type, amount] : passed.rewards) reply.lord.gain(type, amount);
  u32& highest = reply.kept<TowerClimb>().passed;
  highest = std::max(highest, request.floor);
  reply.answer<Packet_S2C_PassTrialsTowerLayer>(passed);
}

SAMPLE(Packet_C2S_LeaveTrialsTower) { reply.answer<Packet_S2C_LeaveTrialsTower>(); }

SAMPLE(Packet_C2S_ContinueRushTower) {
  constexpr int kFreeDefeats = 3;
  if (reply.kept<Spirits>().defeats > kFreeDefeats) reply.pay(kGold, 20);
  reply(request, u8{0});
}

SAMPLE(Packet_C2S_TowerInspire) {
  constexpr u8 kHighest = 5, kFailed = 1;
  auto& levels = reply.kept<Spirits>().inspired;
  u8& level = levels[request.kind != 0];
  if (level < kHighest) {
    if (request.kind) reply.pay(kGold, 1, Packet_S2C_TowerInspire::kId, kFailed, levels[0], levels[1]);
    ++level;
  }
  reply(request, u8{0}, levels[0], levels[1]);
}

// The second entrance's request has the same id and no count.
SAMPLE(Packet_C2S_AutoRushTowerExchange) {
  if (request.floorCount == 0) return;
  Packet_S2C_AutoRushTowerExchange gains;
  reply.pay(kTowerPoints, kPrice * request.floorCount, gains);
  if (reply.lord.character.vipLevel == 0) reply.pay(kGold, request.floorCount, gains);
  gains.rewards = {{kMerit, meritOf(request.floor) * request.floorCount}, {kItem, 101}, {kItem, 101}};
  reply.lord.gain(kMerit, gains.rewards[0].rewardValue);
  for (int piece = 0; piece < 2; ++piece) reply.give(101);
  reply(gains);
}

SAMPLE(Packet_C2S_SecretaryNew) {
  if (request.choreType == assistant::kTower && request.choreFields.size() > 1)
    reply.lord.gain(kTowerPoints, -i64{kPrice} * request.choreFields[1]);
}

SAMPLE(Packet_C2S_TowerNpcGuide) {
  Packet_S2C_TowerNpcGuide guide;
  for (u32 i = (request.country + 2) % 3; i < std::size(kClimbers); i += 3)
    guide.guides.push_back(
        {kClimbers[i], u16(60 + 4 * i), reply.report({.enemy = "守塔将军", .attacker = kClimbers[i]})});
  reply(guide);
}

#include "protocol/city_defense.h"

#include "config/lookups/city_defense_lookups.h"
#include "config/lookups/store_lookups.h"
#include "net/deferred_queues.h"
#include "net/handlers/rows.h"
#include "net/my_thread.h"
#include "platform/clock.h"
#include "platform/log.h"
#include "protocol/account.h"
#include "protocol/character.h"
#include "protocol/requests/city_defense.h"
#include "state/client_records.h"
#include "state/containers.h"
#include "state/find_marks.h"
#include "state/globel_value.h"
#include "state/own_player.h"
#include "state/player.h"

namespace Handlers {

namespace {

constexpr u32 kPlayerMoved = Packet_S2C_CityDefenseBattlePlayerMoved::kId;
constexpr u32 kFightResult = Packet_S2C_CityDefenseBattleFightResult::kId;
constexpr u32 kGateUpdated = Packet_S2C_CityDefenseBattleGateUpdated::kId;
constexpr u32 kCampUpdated = Packet_S2C_CityDefenseBattleCampUpdated::kId;
constexpr u32 kRobberStatus = Packet_S2C_CityDefenseBattleRobberStatus::kId;

enum Status : u8 { kFighting = 0, kIdle = 1 };

constexpr size_t kPlayersForBattle = 10;
constexpr i32 kQueueWait = 10;
constexpr u32 kWaitAfterQuitting = 60;
constexpr i32 kWaitAfterFight = 5;
constexpr size_t kItemRoom = 4;
constexpr size_t kFightsKept = 6;

// Seconds to wait, for shapes 1 to 5.
using WaitByShape = std::array<i32, 5>;
constexpr WaitByShape kWaitAfterMove = {2, 2, 2, 1, 1};
constexpr WaitByShape kWaitAfterAttack = {5, 5, 4, 3, 2};

i32 arrival() { return static_cast<i32>(clocks::arrival()); }

constexpr auto isOwnPlayer = [](const auto& entry) { return isMeByServerName(entry.playerName, entry.serverName); };

auto sameIdAs(const auto& player) {
  return [&player](const auto& entry) {
    return entry.playerId == player.playerId && entry.serverName == player.serverName;
  };
}

auto& waiting() { return GlobelValue::s_cityBattleWaitPlayerList.players; }
auto& lineUp() { return GlobelValue::s_cityBattleFormation.players; }

// The last seconds before a battle run only while two equal sides can be formed.
void setQueueWait() {
  const bool ready = waiting().size() >= kPlayersForBattle && waiting().size() % 2 == 0;
  GlobelValue::s_cityBattleMoveCDTimes.queueWait = ready ? kQueueWait : 0;
  GlobelValue::s_cityBattleMoveCDTimes.queueStamp = ready ? arrival() : 0;
}

void startMoveWait(const WaitByShape& waits) {
  const auto own = std::find_if(lineUp().rbegin(), lineUp().rend(), isOwnPlayer);
  const size_t shape = own == lineUp().rend() ? 0 : own->shape;
  if (shape >= 1 && shape <= waits.size()) GlobelValue::s_cityBattleMoveCDTimes.moveWait = waits[shape - 1];
  GlobelValue::s_cityBattleMoveCDTimes.moveStamp = arrival();
}

void setWaitAfterFight(const Packet_S2C_CityDefenseBattleFightResult& fight) {
  constexpr u8 kAttackerWon = 3;
  const bool defeatedByEnemy = fight.result == kAttackerWon && fight.kind == 0;
  const bool mustRest = fight.kind == 1 || defeatedByEnemy;
  if (mustRest) logDebug(defeatedByEnemy ? "defeated by enemy 5s" : "fight 5s");
  if (fight.kind <= 1) {
    GlobelValue::s_cityBattleFightNeedCoolDown5S = mustRest;
    GlobelValue::s_cityBattleMoveCDTimes.moveWait = mustRest ? kWaitAfterFight : 0;
  }
  GlobelValue::s_cityBattleMoveCDTimes.moveStamp = arrival();
}

void setRobberAlive(u32 robberId, u8 alive) {
  const XmlRecord robber = CityDefenseLookups::getCityBattleRobbersById(robberId);
  if (robber) GlobelValue::s_cityBattleIsRobberAlive[robber.content()] = alive == 1;
}

// The battle screen has yet to show the last event of this kind.
bool fieldIsBehind(u32 id) {
  return GlobelValue::s_cityBattleIsIn && Answers::isRaised(id) && !MyThread::s_ProcessFix.isFarBehind(id);
}

}  // namespace

// Signing up and the queue

ON(city_defense_battle_player_attend_response, Packet_S2C_CityDefenseBattlePlayerAttendResponse) {}
ON(city_defense_battle_error_message, Packet_S2C_CityDefenseBattleErrorMessage) {}
KEEP(city_defense_battle_signup_status, s_cityDefenseBattleSignupStatus)
KEEP(city_defense_battle_state, s_cityDefenseBattleState)

KEEP_THEN(city_defense_battle_status, s_cityDefenseBattleStatus) {
  if (m.status == kFighting) Packet_C2S_CityDefenseBattleReEnter().send();
}

ON_QUIET(city_defense_battle_challenge_num, Packet_S2C_CityDefenseBattleChallengeNum) {
  GlobelValue::s_cityBattleChallengeNum = m;
  markFound(Found::CityDefense);
}

KEEP_THEN(city_defense_battle_wait_list, s_cityBattleWaitPlayerList) {
  for (const auto& entry : m.players) logDebug("wait player names has %s", entry.playerName.c_str());
  if (!findIf(m.players, isOwnPlayer)) m.players.push_back({0, GlobelValue::localServerId.serverName, player::name()});
  setQueueWait();
}

ON(city_defense_battle_player_attend_notice, Packet_S2C_CityDefenseBattlePlayerAttendNotice) {
  const auto sameName = [&](const auto& it) { return it.playerName == m.playerName && it.serverName == m.serverName; };
  if (!findIf(waiting(), sameName)) waiting().push_back({m.playerId, m.serverName, m.playerName});
  setQueueWait();
}

ON(city_defense_battle_player_quit_notice, Packet_S2C_CityDefenseBattlePlayerQuitNotice) {
  eraseEntry(waiting(), findIf(waiting(), sameIdAs(m)));
  setQueueWait();
}

LAYOUT(Packet_S2C_CityDefenseBattlePlayerQuitResponse)
HANDLER(Packet_S2C_CityDefenseBattlePlayerQuitResponse::kId, city_defense_battle_player_quit_response) {
  GlobelValue::s_cityDefenseBattleStatus.signupWait.start(kWaitAfterQuitting);
  waiting().clear();
  setQueueWait();
  raiseFlag(cmd);
}

// Start and end of a battle

KEEP_THEN(city_defense_battle_formation, s_cityBattleFormation) {
  // A new line-up doesn't know whom he has fought before. The last of those fights may come after their battle's
  // result.
  if (GlobelValue::s_cityDefenseBattleStatus.status != kFighting) GlobelValue::s_cityBattleMyBattles.clear();
  GlobelValue::s_cityDefenseBattleStatus.status = kFighting;
  for (const Player& fighter : m.players) {
    logDebug("Battle Player Name = %s,server = %s", fighter.playerName.c_str(), fighter.serverName.c_str());
  }
  logDebug("Battle myName = %s,myServer = %s", player::name().c_str(), GlobelValue::localServerId.serverName.c_str());
  // The player may have been put into the queue without his id.
  const Player* own = findIf(m.players, isOwnPlayer);
  auto* queued = findIf(waiting(), isOwnPlayer);
  if (own && queued) queued->playerId = own->playerId;
  GlobelValue::s_cityBattleMoveCDTimes.moveWait = 0;
  GlobelValue::s_cityBattleMoveCDTimes.moveStamp = 0;
}

KEEP_THEN(city_defense_battle_field, s_cityBattleField) {
  GlobelValue::s_cityBattleIsRobberAlive.clear();
  GlobelValue::s_cityBattleHealth.clear();
  for (const auto& robber : m.robbers) setRobberAlive(robber.robberId, robber.alive);
  for (const auto& gate : m.healths) GlobelValue::s_cityBattleHealth[gate.gateId] = gate.health;
  GlobelValue::s_cityBattleMoveCDTimes.fieldStamp = arrival();
}

KEEP_THEN(city_defense_battle_final_result, s_cityBattleResult) {
  GlobelValue::s_cityDefenseBattleStatus.status = kIdle;
  ++GlobelValue::s_cityBattleChallengeNum.count;
  waiting().clear();
  GlobelValue::s_isFirstInGame = true;
  // He had chosen them for this battle, whether or not he has come.
  GlobelValue::s_isAutoStartCityBattleHangUp = GlobelValue::s_isAutoEnterCityBattle = false;
}

// The player's moves

KEEP_THEN(city_defense_battle_move_response, s_cityBattleMoveResponse) {
  GlobelValue::s_cityBattleFightNeedCoolDown5S = false;
  startMoveWait(kWaitAfterMove);
}

KEEP_THEN(city_defense_battle_move_to_gate_response, s_cityBattleMoveToGateRes) { startMoveWait(kWaitAfterAttack); }

KEEP_THEN(city_defense_battle_move_to_enemy_camp_response, s_cityBattleMoveCampRes) { startMoveWait(kWaitAfterAttack); }

KEEP_THEN(city_defense_battle_move_to_robber_response, s_cityBattleFightRobberRes) {
  if (m.result == 0) startMoveWait(kWaitAfterAttack);
}

KEEP(city_defense_battle_return_camp_res, s_cityBattleReturnCampRes)
KEEP(city_defense_battle_change_shape_res, s_cityBattleChangeShapeRes)

// Events of the field

DEFERRED(city_defense_battle_player_moved, Packet_S2C_CityDefenseBattlePlayerMoved) {
  if (fieldIsBehind(kPlayerMoved)) return 0;
  if (Player* fighter = findIf(lineUp(), sameIdAs(m))) {
    fighter->x = u8(m.x);
    fighter->y = u8(m.y);
  }
  raiseFlag(kPlayerMoved);
  return 1;
}

DEFERRED(city_defense_battle_fight_result, Packet_S2C_CityDefenseBattleFightResult) {
  if (fieldIsBehind(kFightResult)) return 0;
  setWaitAfterFight(m);
  GlobelValue::s_cityBattleFightRes = m;
  keepNewest(GlobelValue::s_cityBattleMyBattles, m, kFightsKept);
  raiseFlag(kFightResult);
  return 1;
}

DEFERRED(city_defense_battle_gate_updated, Packet_S2C_CityDefenseBattleGateUpdated) {
  if (fieldIsBehind(kGateUpdated)) return 0;
  for (auto& gate : GlobelValue::s_cityBattleField.healths) {
    if (gate.gateId == m.gateId) gate.health = m.health;
  }
  GlobelValue::s_cityBattleGateUpdate = m;
  GlobelValue::s_cityBattleHealth[m.gateId] = m.health;
  raiseFlag(kGateUpdated);
  return 1;
}

DEFERRED(city_defense_battle_camp_updated, Packet_S2C_CityDefenseBattleCampUpdated) {
  if (fieldIsBehind(kCampUpdated)) return 0;
  auto& field = GlobelValue::s_cityBattleField;
  (m.side == 1 ? field.campHealth1 : field.campHealth2) = m.health;
  raiseFlag(kCampUpdated);
  return 1;
}

DEFERRED(city_defense_battle_robber_status, Packet_S2C_CityDefenseBattleRobberStatus) {
  if (fieldIsBehind(kRobberStatus)) return 0;
  setRobberAlive(m.robberId, m.alive);
  GlobelValue::s_cityBattleRobberStatus = m;
  raiseFlag(kRobberStatus);
  return 1;
}

ON(city_defense_battle_shape_changed, Packet_S2C_CityDefenseBattleShapeChanged) {
  if (Player* fighter = findIf(lineUp(), sameIdAs(m))) fighter->shape = m.shape;
}

ON_QUIET(city_defense_battle_credit_coin_updated, Packet_S2C_CityDefenseBattleCreditCoinUpdated) {
  GlobelValue::s_cityCoinUpdated = m;
  GlobelValue::s_cityBattleField.credit = m.credit;
  GlobelValue::s_cityBattleField.coin = m.coin;
  GlobelValue::s_cityBattleMoveCDTimes.fieldStamp = arrival();
}

ON_QUIET(city_defense_battle_alliance_credit_updated, Packet_S2C_CityDefenseBattleAllianceCreditUpdated) {
  auto& field = GlobelValue::s_cityBattleField;
  (m.side == 1 ? field.allianceCredit1 : field.allianceCredit2) = m.credit;
}

KEEP(city_defense_battle_situation, s_cityBattleSituationInfo)
KEEP(city_defense_battle_winning_streak, s_winningStreak)
KEEP(city_defense_battle_end_winning_streak, s_endWinningStreak)
KEEP(city_defense_battle_name_change, s_cityDefenseBattleNameChange)

// Equipment and inspiration

ON(city_defense_battle_buy_equip_res, Packet_S2C_CityDefenseBattleEquipRes) {
  auto& owned = GlobelValue::s_cityBattleField.items;
  if (m.result == 0 && owned.size() < kItemRoom) owned.push_back(m.itemId);
}

ON(city_defense_battle_upgrade_queip_res, Packet_S2C_CityDefenseBattleUpgradeEquipRes) {
  if (m.result != 0) return;
  auto& owned = GlobelValue::s_cityBattleField.items;
  const auto item = std::find(owned.begin(), owned.end(), m.itemId);
  const XmlRecord row = StoreLookups::getCityBattleItem(m.itemId);
  if (row && item != owned.end()) *item = u8(row.integer("nextId"));
}

ON(city_defense_battle_sell_equip_res, Packet_S2C_CityDefenseBattleSellEquipRes) {
  if (m.result == 0) eraseFirst(GlobelValue::s_cityBattleField.items, m.itemId);
}

ON(city_defense_battle_inspire_response, Packet_S2C_CityDefenseBattleInspireResponse) {
  if (m.result != 0) return;
  GlobelValue::s_cityBattleField.inspireByPoints = m.inspireByPoints;
  GlobelValue::s_cityBattleField.inspireByGold = m.inspireByGold;
}

// Ranks and rewards

ON_QUIET(city_defense_battle_total_credit_rank, Packet_S2C_CityDefenseBattleTotalCreditRank) {
  GlobelValue::s_cityBattleTotalRank = std::move(m);
}

ON_QUIET(city_defense_battle_week_credit_rank, Packet_S2C_CityDefenseBattleWeekCreditRank) {
  GlobelValue::s_cityBattleWeekRank = std::move(m);
}

KEEP(city_defense_battle_show_credit, s_cityBattleShowCredit)
KEEP(city_defense_battle_exchange_resource_res, s_cityBattleResourceRes)
KEEP_THEN(city_defense_battle_take_reward_res, s_cityBattleTakeRewardRes) {
  if (m.result == 0) GlobelValue::charInfo.battleRewardFlag = 0;
}
KEEP(city_defense_battle_exchange_etched_res, s_cityBattleExEtchSuc)
KEEP(city_defense_battle_change_reward_res, s_cityBattleChangeRewardRes)
KEEP(city_defense_battle_draw_reward_once, s_cityDefenseBattleDrawRewardOnce)
EMPTY(3167, city_defense_battle_confirm_reward_res)

}  // namespace Handlers

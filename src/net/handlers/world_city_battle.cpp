#include "protocol/world_city_battle.h"

#include "config/lookups/store_lookups.h"
#include "config/lookups/world_lookups.h"
#include "config/plot_bonus.h"
#include "net/handlers/rows.h"
#include "net/handlers/world_city_news.h"
#include "platform/clock.h"
#include "platform/log.h"
#include "protocol/general.h"
#include "protocol/requests/world_city.h"
#include "protocol/world_city.h"
#include "state/containers.h"
#include "state/for_player.h"
#include "state/globel_value.h"
#include "state/own_player.h"

namespace Handlers {

namespace {

constexpr u32 kBattleOver = Packet_S2C_WorldCityBattleOver::kId;
constexpr u32 kIdle = 0;  // states of an army
constexpr u32 kInBattle = 3;

enum Plot : u32 { kRepairWalls = 2, kForcedMarch = 3, kHealAll = 4, kUndermine = 5, kRenewArmies = 18 };
// The second plot ends when the first is used.
constexpr std::pair<u32, int> kPlotsEnded[] = {{19, 14}, {20, 11}, {21, 11}, {21, 20}, {22, 17},
                                               {23, 22}, {23, 17}, {25, 15}, {26, 15}, {26, 25}};

// The last page of a list of reports has come. The next begins another, which was asked for before that.
ForPlayer<bool> reportsAreWhole;
// When the battles began that the chat has not been told of yet, by city.
ForPlayer<std::map<u32, u32>> cityBattleStartTimes;

u32 ownMaster() { return GlobelValue::s_worldCityPlayerInfo.masterId; }

WorldCityInfo* findCity(i64 cityId) {
  return findIf(GlobelValue::s_worldCityList.cities, [&](const auto& city) { return city.cityId == cityId; });
}

i64 maxDefend(const WorldCityInfo& city) {
  return StoreLookups::getWorldMapCityItem(city.cityId).integerOr("defend", 500);
}

void setDefence(WorldCityInfo& city, i64 defence) {
  city.defence = u16(std::max<i64>(0, std::min(defence, maxDefend(city))));
}

void switchArmiesIn(i64 cityId, u32 from, u32 to) {
  for (auto& army : GlobelValue::s_worldCityArmyInfo.armies) {
    if (army.currentCity == cityId && army.state == from) army.state = to;
  }
}

void endBattle(u32 cityId, u32 defence) {
  if (auto* city = findCity(cityId)) {
    Packet_C2S_WorldCityBattleApplyInfo::of(cityId).send();
    setDefence(*city, defence);
  }
  switchArmiesIn(cityId, kInBattle, kIdle);
}

void askForRewards() { Packet_C2S_WorldCityRewardRquest().send(); }

// A plot that is still in effect runs that much longer; else it begins.
void prolong(u32& endTime, XmlRecord plot) {
  if (plot) endTime = u32(std::max<i64>(endTime, clocks::arrival()) + plot.integer64("plotDuration") * 3600);
}

void gainFromPlot(XmlRecord plot) {
  auto& standing = GlobelValue::s_worldCityPlayerInfo;
  const i64 gain = plot.integer("gainContribution");
  // The server tells the multiplier only once there is one.
  const u32 multiplier = std::max(1u, GlobelValue::s_worldCityAssizesCritical.multiplier);
  if (gain > 0) standing.contribution += u32(gain + plotBonus(standing.plotUseCount)) * multiplier;
  ++standing.plotUseCount;
}

void applyOwnPlot(u32 kind, u32 target) {
  const XmlRecord plot = WorldLookups::getWorldMapPlotById(kind, false);
  auto& plots = GlobelValue::s_worldCityPlotlist.plots;
  auto* running = findIf(plots, [&](const auto& it) { return it.kind == kind && it.target == target; });
  if (plot) prolong((running ? *running : plots.emplace_back(WorldCityPlotInfo{kind, 0, target})).endTime, plot);
  gainFromPlot(plot);
  if (kind == kHealAll || kind == kRenewArmies) Packet_C2S_WorldCityArmyInfo().send();
  if (kind == kHealAll) {
    for (SGeneralInfo* general : GlobelValue::generalList) general->woundValue = 0;
    for (auto& reserve : GlobelValue::s_worldCityReserveArmyInfo.reserves) reserve.injured = 0;
  }
  if (kind == kForcedMarch) {
    for (auto& army : GlobelValue::s_worldCityArmyInfo.armies) {
      army.moveSecondsLeft = std::min(army.moveSecondsLeft, 1u);  // 0: it stands
    }
  }
}

}  // namespace

// Declaring battles

KEEP_THEN(world_city_battle_apply, s_worldBattleApplyRes) {
  constexpr u32 kPaid = 1;
  auto& standing = GlobelValue::s_worldCityPlayerInfo;
  if (m.applyType == kPaid) {
    standing.contribution += standing.paidApplyCount * 100 + 200;
    ++standing.paidApplyCount;
  } else {
    ++standing.freeApplyCount;
  }
  GlobelValue::s_worldCityBattleApplyInfo.applies.push_back({m.masterId, m.applyTime});
}

ON_QUIET(world_city_battle_apply_notify, Packet_S2C_WorldCityBattleApplyNotify) {
  if (auto* city = findCity(m.cityId)) city->battleState = 1;
  if (m.masterId != ownMaster()) return;
  news::battleDeclared(m.masterId, m.cityId, m.applyTime);
  defer(cmd, [cityId = m.cityId] { return news::world_city_battle_apply_notify_continue(cityId); });
}

KEEP_THEN(world_city_battle_apply_info, s_worldCityBattleApplyInfo) {
  WorldCityInfo* city = findCity(m.cityId);
  const auto started = cityBattleStartTimes.extract(m.cityId);
  if (!city) return;
  city->battleState = std::any_of(m.applies.begin(), m.applies.end(), [&](const auto& apply) {
    return clocks::now() - apply.applyTime < kBattleSeconds && apply.masterId != city->master;
  });
  if (!started) return;
  const auto* attack =
      findIf(m.applies, [&](const auto& apply) { return started.mapped() - apply.applyTime < kBattleSeconds; });
  if (attack && attack->masterId == ownMaster()) news::battleBegun(attack->masterId, city->master);
}

// Battles

ON(world_city_battle_start, Packet_S2C_WorldCityBattleStart) {
  for (auto& city : GlobelValue::s_worldCityList.cities) city.defenceDownMarks = city.defenceUpMarks = 0;
  for (const WorldCityDefense& entry : m.cities) {
    if (entry.state == 1) switchArmiesIn(entry.cityId, kIdle, kInBattle);
    auto* city = findCity(entry.cityId);
    if (!city) continue;
    if (entry.state == 1 && m.startType == 1) {
      cityBattleStartTimes[city->cityId] = m.startTime;
      Packet_C2S_WorldCityBattleApplyInfo::of(city->cityId).send();
    }
    setDefence(*city, city->defence + entry.defenceAdd);
    city->battleState = u8(entry.state);
  }
}

KEEP_THEN(world_city_battle_over, s_worldCityBattleOver) { endBattle(m.cityId, m.defence); }

ON(world_city_change_master, Packet_S2C_WorldCityChangeMaster) {
  logDebug("BEGIN CHANGED CITY MASRTER CITD ID = %d", m.cityId);
  const auto handOver = [&](WorldCityInfo& city) {
    city.defence = u16(m.defence);
    city.master = u8(m.newMaster);
    city.battleState = u8(m.battleState);
  };
  if (auto* city = findCity(m.cityId)) {
    logDebug("CHANGED CITY MASRTER CITD ID = %d", m.cityId);
    logDebug("CHANGED CITY PREMASTER %d TO MASTER %d", city->master, m.newMaster);
    handOver(*city);
  }
  if (GlobelValue::s_cityInfo.cityId == m.cityId) handOver(GlobelValue::s_cityInfo);
  auto& fields = GlobelValue::s_worldCityFightBattleFieldInfo.fields;
  eraseEntry(fields, findIf(fields, [&](const auto& field) {
               return field.cityId == m.cityId && field.fieldMaster == m.newMaster;
             }));
  auto& over = GlobelValue::s_worldCityBattleOver;
  over.result = 1;
  over.cityId = m.cityId;
  over.defence = m.defence;
  endBattle(m.cityId, m.defence);
  raiseFlag(kBattleOver);
  logDebug("END CHANGED CITY MASRTER CITD ID = %d", m.cityId);
}

ON_QUIET(world_city_battle_player, Packet_S2C_WorldCityBattlePlayer) {
  GlobelValue::s_worldCityBattlePlayer[m.side] = m;
  if (m.side == 1) raiseFlag(cmd);
}

KEEP_THEN(world_city_battle_attack_wall, s_worldCityBattleAttackWall) {
  auto& city = GlobelValue::s_cityInfo;
  if (city.cityId > 0) city.defence -= std::min(city.defence, m.damage);
}

ON(world_city_battle_step_sync, Packet_S2C_WorldCityBattleStepSync) { GlobelValue::s_worldBattlePlayerStep = m.step; }

KEEP(world_city_battle_field_info, s_worldCityFightBattleFieldInfo)
KEEP(world_city_battle_result, s_worldCityBattleResult)
KEEP(world_city_battle_player_alternate, s_worldCityBattlePlayerAlternate)
KEEP(world_city_battle_start_cur_time, s_worldCityBattleStartCurTime)
KEEP(world_city_battle_order_buy, s_worldCityBattleOrderBuy)
ON(world_city_battle_cell_save, Packet_S2C_WorldCityBattleCellSave) {}

ON(world_city_battle_report, Packet_S2C_WorldCityBattleReport) {
  GlobelValue::s_worldCityBattleReports.push_back(m);
  GlobelValue::s_isHasBattle = true;
}

ON_QUIET(world_city_battle_report_list, Packet_S2C_WorldCityBattleReportList) {
  auto& reports = GlobelValue::s_worldCityBattleReports;
  if (reportsAreWhole) reports.clear();
  reportsAreWhole = m.page == -1;
  std::move(m.reports.begin(), m.reports.end(), std::back_inserter(reports));
  if (m.page == -1) raiseFlag(cmd);
}

// Masters

KEEP(world_city_rank_list, s_wordCityRankList)
KEEP(world_city_msg, s_worldCityMsg)
KEEP_THEN(world_city_update_master_power, s_worldCityUpdateMasterPower) { GlobelValue::s_worldCityIsShowMsg = true; }

KEEP_THEN(world_city_master_lost, s_worldCityMasterLost) {
  if (m.lostSide == ownMaster()) {
    GlobelValue::s_worldCityBetrayalMaster.master = 0;
  } else {
    news::masterDefeated(m.lostSide, m.winnerSide);
  }
  if (m.winnerSide == ownMaster()) askForRewards();
  GlobelValue::s_isMasterLost = true;
}

ON_QUIET(world_city_betrayal_master, Packet_S2C_WorldCityBetrayalMaster) {
  GlobelValue::s_worldCityBetrayalMaster.master = 0;
  if (isMe(m.playerName, m.playerServer)) {
    GlobelValue::s_worldCityBetrayalMaster = m;
    GlobelValue::s_worldCityPrepare.masterId = 0;
  }
  news::masterBetrayed(m.master, m.playerName, m.playerServer);
}

ON_QUIET(world_city_leave_msg_info, Packet_S2C_WorldCityLeaveMsgInfo) {
  auto& board = GlobelValue::s_worldCityLeaveMsg[m.masterId];
  for (const WorldCityMsgInfo& message : m.messages) {
    auto* earlier = findIf(board, [&](const auto& it) {
      return it.senderName == message.senderName && it.senderServer == message.senderServer;
    });
    (earlier ? *earlier : board.emplace_back()) = message;
  }
  if (m.masterId == ownMaster()) raiseFlag(cmd);
}

// The phases of the war, and its rewards

ON_QUIET(world_city_prepare, Packet_S2C_WorldCityPrepare) { GlobelValue::s_worldCityPrepare = m; }

FLAG(Packet_S2C_WorldCityStart::kId, world_city_city_start)
KEEP(world_city_count_down, s_worldCityCountDown)
KEEP(world_city_errinfo, s_worldCityErrInfo)
ON(world_city_setting_info, Packet_S2C_WorldCitySettingInfo) {}

ON_QUIET(world_city_is_start, Packet_S2C_WorldCityIsStart) {
  GlobelValue::s_worldCityIsStart = m;
  askForRewards();
}

KEEP_THEN(world_city_over, s_worldCityOver) {
  news::warWon(m.winnerMaster);
  askForRewards();
}

KEEP_THEN(world_city_reward_gain, s_worldCityRewardGain) { askForRewards(); }

ON_QUIET(world_city_reward_index, Packet_S2C_WorldCityRewardIndex) {
  Packet_S2C_WorldCityRewardIndex* const byType[] = {
      &GlobelValue::s_worldCityLHReward, &GlobelValue::s_worldCityTYReward, &GlobelValue::s_worldCitySLReward};
  if (m.rewardType >= std::size(byType)) return;
  *byType[m.rewardType] = m;
  raiseFlag(cmd);
}

// Plots and disasters

KEEP(world_city_plot_list, s_worldCityPlotlist)
KEEP(world_city_assizes_critical, s_worldCityAssizesCritical)
KEEP(world_city_battle_scourge, s_worldCityBattleScourge)

KEEP_THEN(world_city_use_plot, s_worldCityUsePlot) {
  if (m.result != 0) return;
  applyOwnPlot(m.kind, m.target);
  for (const auto& [used, ended] : kPlotsEnded) {
    if (used == m.kind) GlobelValue::deletePlotById(ended);
  }
}

ON_QUIET(world_city_use_plot_sync, Packet_S2C_WorldCityUsePlotSync) {
  constexpr int kDefenceStep = 5;
  auto* city = findCity(m.cityId);
  if (!city) return;
  const auto plot = [&] { return WorldLookups::getWorldMapPlotById(m.kind, false); };
  switch (m.kind) {
    case kRepairWalls:
      setDefence(*city, city->defence + kDefenceStep);
      ++city->defenceUpMarks;
      break;
    case kUndermine:
      // A wall that was beaten down further stays where it is.
      city->defence = std::min(city->defence, u16(std::max<i64>(city->defence - kDefenceStep, maxDefend(*city) / 5)));
      ++city->defenceDownMarks;
      break;
    case 8: prolong(city->plot8EndTime, plot()); break;
    case 9: prolong(city->plot9EndTime, plot()); break;
    case 10: prolong(city->plot10EndTime, plot()); break;
  }
}

KEEP_THEN(world_city_scourge_info, s_worldCityScourgeInfo) {
  for (auto& scourge : m.scourges) {
    if (std::exchange(scourge.announce, 0)) news::scourgeStruck(scourge.cityId, scourge.eventId);
  }
}

}  // namespace Handlers

#include "protocol/arena.h"

#include "net/handlers/rows.h"
#include "platform/clock.h"
#include "platform/log.h"
#include "state/contest_status.h"
#include "state/data_utils.h"
#include "state/globel_value.h"

namespace Handlers {

namespace {

constexpr u8 kLocalArena = 1;
constexpr u32 kListedFirst = 2;
constexpr int kRewardHour = 21;
constexpr int kRewardMinute = 30;

bool achievementInfoComp(const AthleticsAchievementInfo& a, const AthleticsAchievementInfo& b) {
  return a.state == kListedFirst && b.state != kListedFirst;
}

}  // namespace

KEEP(enter_athletics, s_loadAthleticsInfo)
KEEP(load_athletic_rank, s_loadAthleticsRank)
KEEP(athletics_change_player, s_athleticsChangePlayer)
KEEP(athletics_challenge_player, s_athleticsChallengePlayer)
KEEP(athletics_buy_times, s_AthleticsBuyTimes)
KEEP_THEN(athletics_cool_down, s_athleticsCoolDown) { GlobelValue::s_loadAthleticsInfo.coolDownEnd = m.coolDownEnd; }
KEEP(athletics_battle_data, s_AthleticsBattleData)
KEEP(athletics_save, s_athleticsSave)
KEEP(athletics_draw_reward, s_drawReward)
KEEP(athletics_load_rank_player_info, s_loadAthleticsRankPlayerInfo)
KEEP(athletics_exchange_item, s_athleticsExchangeItem)
KEEP(athletics_view_reward, s_athleticsViewReward)
KEEP(athletics_self_rank, s_athleticsSelfRank)
KEEP(get_athletics_config, s_getAthleticsConfig)
KEEP(athletics_get_fight_general, s_getAthleticsFightGeneral)
KEEP(athletics_get_integral, s_athleticsGetIntegral)
KEEP(athletics_get_exchanged_general, s_athleticsGetExchangedGeneral)
KEEP(athletics_battle_save_list, s_athleticsBattleSaveList)

KEEP_THEN(athletics_get_server_time, s_athleticsGetServerTime) {
  GlobelValue::s_athleticsFixServerTimeDelta = static_cast<i32>(m.serverTime - clocks::arrival());
  std::tm day = clocks::local(m.serverTime);
  logDebug("athletics_get_server_time() %d-%d-%d %02d:%02d:%02d", day.tm_year + 1900, day.tm_mon + 1, day.tm_mday,
           day.tm_hour, day.tm_min, day.tm_sec);
  day.tm_hour = kRewardHour;
  day.tm_min = kRewardMinute;
  day.tm_sec = 0;
  day.tm_isdst = -1;  // the clocks may be changed before the evening
  GlobelValue::s_rewardEndTimestamp = static_cast<i32>(std::mktime(&day));
}

ON(athletics_status, Packet_S2C_AthleticsStatus) {
  auto& status = GlobelValue::s_athleticsStatus;
  (m.kind == kLocalArena ? status.local : status.master) = m;
}

KEEP_THEN(athletics_battle_result, s_athleticsBattleResult) { CCDataUitls::addAthleticsChatMsg(m); }

KEEP_THEN(athletics_load_achievement_info, s_loadAthleticsAchievementInfo) {
  std::stable_sort(m.achievements.begin(), m.achievements.end(), achievementInfoComp);
}

KEEP_THEN(athletics_reward_achievement, s_rewardAthleticsAchievement) {
  GlobelValue::s_loadAthleticsInfo.integral = m.integral;
}

}  // namespace Handlers

// How a battle has ended.

#include "protocol/battle.h"
#include "net/handlers/rows.h"
#include "net/my_thread.h"
#include "platform/log.h"
#include "state/cooldowns.h"
#include "state/data_utils.h"
#include "state/globel_value.h"

namespace Handlers {

namespace {

constexpr std::pair<u8, const char*> kFailureNames[] = {
    {0, "NOT_ENOUGH_SOLDIER"}, {1, "NO_GENARAL"},       {2, "BATTLE_START"},
    {3, "NUMS_OVER"},          {4, "IN_BATTLING"},      {5, "PLUNDER_RES_IN_BATTLING"},
    {6, "IN_PROTECTTIME"},     {9, "MAX_BATTLE_COUNT"},
};

void chooseReportServer(const std::string& serverId) {
  logDebug("BATTLE SERVERID=%s", serverId.c_str());
  const auto peer = GlobelValue::gameServerAddress.find(serverId);
  MyThread::REPORT_SEA_IP = !serverId.empty() && peer != GlobelValue::gameServerAddress.end() ? peer->second : "";
  logDebug("Battle Report Addr=%s", (serverId.empty() ? MyThread::REPORT_IP : MyThread::REPORT_SEA_IP).c_str());
}

}  // namespace

EMPTY(2250, battle_report)
EMPTY(2487, load_general_fight_info)
EMPTY(2488, takeup_fight_general)
EMPTY(2489, load_battle_report)

KEEP(muti_battle_apply_res, battleApplyRes)

ON_QUIET(battle_res, Packet_S2C_BattleRes) {
  if (m.reportKey != 0) GlobelValue::reportId = CCDataUitls::convertReportIdToStr(static_cast<i64>(m.reportKey));
  setCooldown(Slot::Fight, m.coolDownSeconds);
  chooseReportServer(m.serverId);
  GlobelValue::s_battleRes = m;
  if (m.result <= 1) raiseFlag(cmd);
}

KEEP_THEN(battle_failed, battleFailed) {
  for (auto [code, name] : kFailureNames) {
    if (code == m.failCode) logDebug("%s", name);
  }
}

ON(battle_droped_info, Packet_S2C_BattleDropedInfo) { GlobelValue::battleDropedInfo.push_back(m); }

}  // namespace Handlers

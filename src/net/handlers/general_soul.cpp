// The soul beasts.

#include "protocol/general_soul.h"
#include "config/fight_power.h"
#include "config/power_bonuses.h"
#include "net/handlers/rows.h"
#include "platform/log.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "state/wearer.h"

namespace Handlers {

KEEP_THEN(general_soul_info, generalSoulInfo) {
  addPower(FightPower::resetGeneralSoulValue(PowerBonuses::ofSoulBeasts(m)));
}

KEEP_THEN(general_soul_equip_info, generalSoulEquipInfo) {
  logDebug("dragon=%u,tiger=%u,basaltic=%u,suzaku=%u", m.dragonValue, m.tigerValue, m.basalticValue, m.suzakuValue);
}

KEEP_THEN(general_soul_battle, generalsoulBattle) {
  GlobelValue::reportId = CCDataUitls::convertReportIdToStr(static_cast<i64>(m.reportKey));
  logDebug("battle_report_id=%lld,iswin=%d,npc_name_len=%d,npc_name=%s", static_cast<long long>(m.reportKey), m.isWin,
           static_cast<int>(m.npcName.size()), m.npcName.c_str());
}

KEEP_THEN(general_tavern_attri, s_generaltavernAttriAdd) {
  GlobelValue::s_mapGeneralAttAdd = {{27, m.points27}, {28, m.points28}, {29, m.points29}, {7, m.points7}};
  for (auto& [kind, points] : GlobelValue::s_mapGeneralAttAdd) points = std::max(points, 0);
}

}  // namespace Handlers

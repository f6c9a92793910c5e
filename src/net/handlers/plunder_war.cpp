#include "protocol/plunder_war.h"

#include "config/lookups/type_lookups.h"
#include "config/texts.h"
#include "net/handlers/rows.h"
#include "platform/log.h"
#include "state/containers.h"
#include "state/cooldowns.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "state/player.h"

namespace Handlers {

namespace {

void announce(const Packet_S2C_PlunderWarStart& war) {
  const bool coming = war.temp.left() > 0;
  if (!coming && war.plunderLastTime.left() == 0) return;
  const auto country = [](u8 id) { return "[" + TypeLookups::getCountryType(id) + "]"; };
  CCDataUitls::addSystemChatMsg(country(war.sponsorCountryId) + TextTools::getGameString("dialog.plunder.text4") +
                                country(war.enemyCountryId) +
                                TextTools::getGameString(coming ? "dialog.plunder.text5" : "dialog.plunder.text6"));
}

}  // namespace

ON_QUIET(plunder_war_start, Packet_S2C_PlunderWarStart) {
  logDebug("sponsorCountryId=%u,enemyCountryId=%u,temp=%u,plunderLastTime=%u,dareTime=%u", m.sponsorCountryId,
           m.enemyCountryId, m.temp.seconds, m.plunderLastTime.seconds, m.dareTime.seconds);
  announce(m);
  upsert(GlobelValue::plunderWars, &Packet_S2C_PlunderWarStart::sponsorCountryId, m);
  if (m.sponsorCountryId != player::country()) return;
  GlobelValue::pluderwarStart = m;
  raiseFlag(cmd);
}

KEEP_THEN(plunder_war_battle, plunderWarBattle) {
  std::erase_if(GlobelValue::plunderBattleMap, [](const auto& battle) { return !battle.second; });  // shown already
  const std::string& winner = m.isAtkWin == 0 ? m.atkName : m.defName;
  const std::string& loser = m.isAtkWin == 0 ? m.defName : m.atkName;
  GlobelValue::plunderBattleMap[{winner, loser, CCDataUitls::convertReportIdToStr(m.reportId)}] = true;
  logDebug("channelIndex=%u,isAtkWin=%u,atkName=%s,defName=%s", m.channelIndex, m.isAtkWin, m.atkName.c_str(),
           m.defName.c_str());
}

KEEP_THEN(plunder_war_res, plunderWarRes) {
  GlobelValue::plunderResMap[m.playerName] = m.isAtk == 0;  // whether the war tells of him
  logDebug("channelIndex=%u,isAtk=%u,playerName=%s,plunderResVal=%u", m.channelIndex, m.isAtk, m.playerName.c_str(),
           m.plunderResVal);
}

ON(delete_war_player, Packet_S2C_DeleteWarPlayer) {
  setCooldown(Slot::Plunder, m.cdTime);
  logDebug("cdTime=%u", m.cdTime);
}

KEEP_THEN(load_plunder_war_info, plunderLoadPlunderWarInfo) {
  logDebug("sponsorCountryId=%u,enemyCountryId=%u", m.sponsorCountryId, m.enemyCountryId);
}
KEEP_THEN(plunder_war_result, plunderWarResult) {
  logDebug("sponsorCountryId=%u,isWin=%u,plunderResVal=%u,atkEnemyCount=%u,gainSoul=%u,gainFear=%u,gainRes=%u",
           m.sponsorCountryId, m.isWin, m.plunderResVal, m.atkEnemyCount, m.gainSoul, m.gainFear, m.gainRes);
}
KEEP_THEN(join_plunder_war, plunderJoinPlunderWar) {
  logDebug("sponsorCountryId=%u,ret=%u", m.sponsorCountryId, m.ret);
}
KEEP_THEN(open_war_window, plunderOpenWarWindow) {
  logDebug("sponsorCountryId=%u,ret=%u,isInWar=%u,sponsorIntegal=%u,enemyIntegal=%u,atkCount=%u,resourceVal=%u",
           m.sponsorCountryId, m.ret, m.isInWar, m.sponsorIntegal, m.enemyIntegal, m.atkCount, m.resourceVal);
}
// Each message tells one side's points. The war's record has both.
KEEP_THEN(update_plunder_war_integal, plunderUpdatePlunderWarIntrger) {
  auto& war = GlobelValue::plunderOpenWarWindow;
  if (m.sponsorCountryId == war.sponsorCountryId) {
    (m.countryId == m.sponsorCountryId ? war.sponsorIntegal : war.enemyIntegal) = m.integal;
    war.resourceVal = m.resourceVal;
  }
  logDebug("sponsorCountryId=%u,countryId=%u,integal=%u,resourceVal=%u", m.sponsorCountryId, m.countryId, m.integal,
           m.resourceVal);
}
KEEP_THEN(plunder_war_end, plunderWarEnd) { logDebug("sponsorCountryId=%u", m.sponsorCountryId); }
KEEP_THEN(plunder_war_start_ret, pluderWarStartRet) { logDebug("startRet=%u,seconds=%u", m.startRet, m.seconds); }

}  // namespace Handlers

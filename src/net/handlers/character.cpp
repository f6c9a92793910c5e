// The character record, its load after the login, and its cool-downs.

#include "protocol/character.h"
#include "config/fight_power.h"
#include "config/power_bonuses.h"
#include "config/texts.h"
#include "config/xml_config.h"
#include "net/handlers/open_campaigns.h"
#include "net/handlers/rows.h"
#include "net/my_thread.h"
#include "protocol/activity_centre.h"
#include "protocol/assistant.h"
#include "protocol/chat.h"
#include "protocol/city.h"
#include "protocol/city_defense.h"
#include "protocol/daily_rewards.h"
#include "protocol/levy.h"
#include "protocol/ranking.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/ancient_city.h"
#include "protocol/requests/campaign.h"
#include "protocol/requests/city.h"
#include "protocol/requests/city_defense.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/family.h"
#include "protocol/requests/formations.h"
#include "protocol/requests/generals.h"
#include "protocol/requests/mail.h"
#include "protocol/requests/mini_games.h"
#include "protocol/requests/tasks.h"
#include "protocol/sea_aggression.h"
#include "protocol/secretary.h"
#include "state/chat_lines.h"
#include "state/cooldowns.h"
#include "state/globel_value.h"

namespace Handlers {

namespace {

void askFresh(const Packet& request, u32 answerId) {
  Answers::clear(answerId);
  request.send();
}

void askForEliteLayers() {
  const u32 layers = config::table(XML_NAME::EliteCfg).children("Layer").count();
  Packet_C2S_EliteInstanceInfo request;
  for (request.layerId = 1; request.layerId <= layers; ++request.layerId) request.send();
}

void clearCooldown(int kind, size_t queue) {
  constexpr int kPirateKind = 25;
  if (kind == kBuildQueueKind) {
    if (queue < GlobelValue::buildTime.queues.size()) GlobelValue::buildTime.queues[queue] = {};
  } else if (kind == kOccupationKind) {
    GlobelValue::s_OccupPancyInfo.cooldown = {};
  } else if (kind == kPirateKind) {
    GlobelValue::seaMainInfo.battleCooldown = {};
  } else if (const auto slot = slotOfKind(kind)) {
    GlobelValue::charTimeInfo.slots[static_cast<size_t>(*slot)] = {};
  }
}

}  // namespace

EMPTY(2171, order_upper_limit)
EMPTY(2427, update_tutorial_step)
EMPTY(Packet_S2C_ExtraOrdersChange::kId, extra_orders_change)
LAYOUT(Packet_S2C_ExtraOrdersChange)

KEEP(month_Card_Info, s_monthCardInfo)
KEEP_THEN(month_Card_Draw_Reward, s_monthCardDrawReward) {
  auto& claimed = GlobelValue::s_monthCardInfo.claimed;
  if (m.result >= 1 && m.result <= claimed.size()) claimed[m.result - 1] = 1;
}

// Nothing else brings a new day's allowances. Only a real server can confirm that it sends this again at midnight.
ON_QUIET(char_info, Packet_S2C_CharInfo) {
  GlobelValue::charInfo = m;
  GlobelValue::tutorialMap.clear();
  GlobelValue::s_incomeFind.kind = m.incomeFindValue;
  GlobelValue::s_findInfoState[1] = GlobelValue::s_findInfoState[3] = 1;
}

ON_QUIET(char_timelist_info, Packet_S2C_CharTimeInfo) { GlobelValue::charTimeInfo = m; }
ON_QUIET(update_res_nums, Packet_S2C_UpdateResNums) { GlobelValue::updateResNums = m; }
ON_QUIET(update_gametime, Packet_S2C_GameTimeUpdate) { GlobelValue::gameTime = m; }

// The flag lets the loading screen build the city; meanwhile the answers to these requests fill in its features.
LAYOUT(Packet_S2C_CharLoadEnd)
HANDLER(Packet_S2C_CharLoadEnd::kId, char_load_end) {
  constexpr u8 kNoStatusYet = 255;
  orderOpenCampaigns(GlobelValue::charInfo.openInstanceIds);
  Packet_C2S_LoadAppointInfo().send();
  askFresh(Packet_C2S_DraftInfo(), Packet_S2C_DraftInfo::kId);
  raiseFlag(cmd);
  askFresh(Packet_C2S_LoadCollectionInfo(), Packet_S2C_LoadCollectionInfo::kId);
  Packet_C2S_MailInfo().send();
  askFresh(Packet_C2S_LoadVitality(), Packet_S2C_VitalityInfo::kId);
  Packet_C2S_TokenExchangeHistory_Req().send();
  chat::pushChat(chat::makeLine(chat::kSystem, chat::kPlainText,
                                TextTools::getGameString("sys.welcome.server") + MyThread::SERVER_NAME));
  Packet_C2S_GeneralSchoolChildrenInfo().send();
  Packet_C2S_BosomFriendInfo().send();
  Packet_C2S_PlayJarInfo().send();
  Packet_C2S_AncientCityEnter().send();
  Packet_C2S_CityDefenseBattleLoadChallengeNum().send();
  Packet_C2S_LoadPatrolInfo().send();
  askForEliteLayers();
  if (!GlobelValue::isLoadItems) Packet_C2S_EquipmentLoadAll().send();
  if (!GlobelValue::isloadFormationInfo) Packet_C2S_AllFormationInfo().send();
  askFresh(Packet_C2S_LoadPlayerActivityInfo(), Packet_S2C_LoadPlayerActivityInfo::kId);
  Packet_C2S_Show_jades_num().send();
  Packet_C2S_LoadRewardResourceInfo().send();
  GlobelValue::s_cityDefenseBattleStatus.status = kNoStatusYet;
  Packet_C2S_CityDefenseBattleLoadStatus().send();
  Packet_C2S_RedPacketsInfo().send();
}

KEEP_THEN(update_benefit, benefit) {
  auto& me = GlobelValue::charInfo;
  GlobelValue::prePrestige = me.prestige;
  const double before = PowerBonuses::resetForceOfficialRate();
  me.silver = m.silver;
  me.gold = m.gold;
  me.merit = m.merit;
  me.prestige = m.prestige;
  me.orders = m.orders;
  me.food = m.food;
  me.soldiers = m.soldiers;
  me.towerPoints = m.towerPoints;
  me.generalSoul = m.generalSoul;
  me.feats = m.feats;
  me.silverIngot = m.silverIngot;
  auto& power = GlobelValue::rankPowerAtriInfo;
  if (const double rise = PowerBonuses::resetForceOfficialRate() - before; rise != 0) {
    power.prestigeRate += rise;
    power.power = FightPower::resetFormationPower();
  }
}

KEEP_THEN(buy_milityorder_res, buyOrderRes) {
  if (m.result == 0) ++GlobelValue::charInfo.ordersBought;
}

ON_QUIET(get_cd_time, Packet_S2C_GetCdTime) { setCooldown(Slot::GuildApplication, m.cooldown); }

ON(delete_cd_time, Packet_S2C_DeleteCDTime) {
  if (m.result == 0) clearCooldown(m.kind, m.index);
}

// The newest counts; only a real server can confirm that they don't add up.
ON(red_point_tip, Packet_S2C_RedPointTip) {
  m.cmdId = cmd;
  GlobelValue::s_redpointtips[m.tipId] = m;
}

}  // namespace Handlers

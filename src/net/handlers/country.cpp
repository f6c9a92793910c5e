#include "protocol/country.h"

#include "config/texts.h"
#include "net/handlers/rows.h"
#include "platform/log.h"
#include "protocol/assistant.h"
#include "state/data_utils.h"
#include "state/globel_value.h"

namespace Handlers {

namespace {

constexpr i64 kFundOffset = 10000;  // the server counts every fund from here

i64 fundOf(double sent) {
  constexpr double kLimit = 9e18;  // what still fits an i64
  return std::isnan(sent) ? 0 : static_cast<i64>(std::clamp(sent - kFundOffset, -kLimit, kLimit));
}

}  // namespace

KEEP_THEN(load_main_info, loadmainInfo) { logDebug("ret=%u,officer=%u", m.ret, m.officer); }
ON(officer_issue_order, Packet_S2C_OfficerIssueOrder) { GlobelValue::officerIssueRet = m.officerIssueRet; }
ON_QUIET(king_cup_state, Packet_S2C_KingCupState) { GlobelValue::kingCupStatus = m.kingCupStatus; }

EMPTY(2856, king_info)
EMPTY(2857, issue_order_info)
EMPTY(2858, inject_funds_info)
EMPTY(2861, military_info)

// Affairs

ON(load_affairs, Packet_S2C_LoadAffairs) {
  GlobelValue::politicsDoubleId = m.doubleId;
  GlobelValue::politicsSecurity = fundOf(m.security);
  GlobelValue::politicsWater = fundOf(m.water);
  GlobelValue::politicsCast = fundOf(m.cast);
  GlobelValue::politicsFete = fundOf(m.fete);
  logDebug("doubleId=%u,security=%f,water=%f,cast=%f,fete=%f", m.doubleId, m.security, m.water, m.cast, m.fete);
}

ON(contribute_aafairs, Packet_S2C_ContributeAffairs) {
  GlobelValue::politicsDevoteRet = m.devoteRet;
  GlobelValue::politicsGainFeat = m.gainFeat;
  i64* const funds[] = {&GlobelValue::politicsSecurity, &GlobelValue::politicsWater, &GlobelValue::politicsCast,
                        &GlobelValue::politicsFete};
  if (m.affairType < std::size(funds)) *funds[m.affairType] = static_cast<i64>(u64(m.affairValue) - kFundOffset);
  logDebug("devoteRet=%u,affairType=%u,gainFeat=%u", m.devoteRet, m.affairType, m.gainFeat);
}

// Super members

KEEP_THEN(load_military_begin, loadMilitaryInfo) {
  GlobelValue::militaryCountry = u8(m.time >> 24);
  GlobelValue::militaryCountryStatus = u8(m.time >> 16);
  GlobelValue::militaryCountry1 = u8(m.time >> 8);
  GlobelValue::militaryCountry1Status = u8(m.time);
  GlobelValue::superMemberVec.clear();
  logDebug("countryId=%u,time=%u", m.countryId, m.time);
}

ON_QUIET(load_military, Packet_S2C_LoadMilitary) {
  auto& members = GlobelValue::superMemberVec;
  members.insert(members.end(), m.members.begin(), m.members.end());
  std::stable_sort(members.begin(), members.end(), GlobelValue::supmerMenberComp);
}

FLAG(Packet_S2C_LoadMilitaryEnd::kId, load_military_end)
ON(join_super_member, Packet_S2C_JoinSuperMember) { GlobelValue::joinSuperMenberRet = m.joinRet; }
KEEP_THEN(fire_super_member, fireSuperMember) {
  logDebug("fireRet=%u,fireKind=%u,seconds=%u", m.fireRet, m.fireKind, m.seconds);
}

KEEP_THEN(leave_super_member, leaveSuperMenber) {
  const int wait = static_cast<int>(m.left());
  logDebug("leavetime=%d,time=%s", wait, CCDataUitls::getTimeMiniteStr(wait).c_str());
}

// Officers

ON(load_king_officer_info_begin, Packet_S2C_LoadKingOfficerInfoBegin) {
  GlobelValue::politicsSelfFeat = m.politicsSelfFeat;
  GlobelValue::selfFeatRank = m.selfFeatRank;
  GlobelValue::isDrawSalary = m.isDrawSalary;
  GlobelValue::officerVec.clear();
  logDebug("politicsSelfFeat=%u,selfFeatRank=%u,isDrawSalary=%u", m.politicsSelfFeat, m.selfFeatRank, m.isDrawSalary);
}

ON_QUIET(load_king_officer_info, Packet_S2C_LoadKingOfficerInfo) {
  GlobelValue::officerVec.insert(GlobelValue::officerVec.end(), m.officers.begin(), m.officers.end());
}

FLAG(Packet_S2C_LoadKingOfficerInfoEnd::kId, load_king_officer_info_end)
ON(get_salary, Packet_S2C_GetSalary) {
  GlobelValue::getSalaryRet = m.getSalaryRet;
  if (m.getSalaryRet == 0) GlobelValue::assistantInfo.isOfficerSelectDay = 1;
}

// Treasury and largess

KEEP_THEN(load_treasury, loadTreasury) {
  logDebug(
      "isCanLargess=%u,autoLargess=%u,resourceVal=%u,treasuryRes1=%u,treasuryRes2=%u,treasuryRes3=%u,treasuryRes4=%u",
      m.isCanLargess, m.autoLargess, m.resourceVal, m.money, m.wealthGoal, m.food, m.soul);
}
KEEP_THEN(auto_largess, s_autoLargess) { GlobelValue::loadTreasury.autoLargess = m.autoLargess; }

ON(inject_funds, Packet_S2C_InjectFunds) {
  GlobelValue::politicsRet = m.ret;
  GlobelValue::politicsResourceVal = m.val;
  logDebug("ret=%u,val=%u", m.ret, m.val);
}

ON(largess_players, Packet_S2C_LargessPlayers) {
  GlobelValue::largerssRet = m.largerssRet;
  GlobelValue::resourceVal = m.resourceVal;
  logDebug("largerssRet=%u,resourceVal=%u", m.largerssRet, m.resourceVal);
}

ON_QUIET(king_largess, Packet_S2C_KingLargess) {
  GlobelValue::kingLargess = m;
  CCDataUitls::addSystemChatMsg(std::to_string(m.amount) +
                                TextTools::getGameString(strf("playerinfo.year.season%d", m.season)) +
                                TextTools::getGameString("politics.common.text1"));
}

KEEP_THEN(largess_benefit, largessBenifit) {
  const auto share = [](const char* name, u32 amount) { return TextTools::getGameString(name) + strf("*%d", amount); };
  CCDataUitls::addSystemChatMsg(TextTools::getGameString("politics.common.text2"));
  CCDataUitls::addSystemChatMsg(
      TextTools::getGameString("politics.common.text3") + share("politics.common.text4", m.benefit2) + "," +
      share("politics.common.text5", m.benefit1) + "," + share("politics.common.text6", m.benefit3) + "," +
      share("politics.common.text7", m.benefit4));
  GlobelValue::kingLargess.amount = 0;
}

}  // namespace Handlers

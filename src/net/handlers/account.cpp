// Logging in and the role list.

#include "protocol/account.h"
#include "config/texts.h"
#include "net/handlers/rows.h"
#include "net/login_trouble.h"
#include "net/role_entry.h"
#include "platform/log.h"
#include "protocol/character.h"
#include "protocol/requests/account.h"
#include "state/events.h"
#include "state/globel_value.h"

namespace Handlers {

namespace {

constexpr u8 kNoRoleYet = 0;
constexpr u8 kSeveralRoles = 2;
constexpr u8 kCorpsBattleHost = 3;

void logStep(const char* key) { logDebug("%s", TextTools::getDebugString(key).c_str()); }

}  // namespace

EMPTY(2112, gate_state)
EMPTY(2114, gameserver_offline)
EMPTY(2115, update_login_name)
EMPTY(2116, bind_mobile)
EMPTY(2117, unbind_mobile)
EMPTY(2118, bind_mobile_info)

KEEP(mpdity_account_name, s_modifyAccountName)
KEEP(modity_accname_cost, s_modifyAccountNameCost)
KEEP(account_createname, createNameResult)
KEEP(account_create, createResult)
KEEP(rand_name, randName)
KEEP(account_Multi_Info, multiInfo)
KEEP(account_change_Name_Result, changeNameInfo)
KEEP(enter_Game, enterGameInfo)
KEEP(update_Default_Account, updateAccount)
KEEP(global_Compensation_Info, s_globalCompensationInfo)
KEEP_THEN(global_Compensation_Draw, s_globalCompensationDraw) { GlobelValue::s_globalCompensationInfo.value = 0; }
KEEP(external_account_gift_pay, giftPay)

ON_QUIET(login_result, Packet_S2C_LoginResult) {
  if (m.failed) return;
  loginWorks();
  Packet_C2S_KeepActive().send();
  logStep("cmd.process.loginsuccess");
  if (m.accountState == kNoRoleYet) {
    logStep("cmd.process.new");
    raiseFlag(cmd);
  } else if (m.accountState == kSeveralRoles) {
    Packet_C2S_LoadMultiAccount().send();
  } else {
    logStep("cmd.process.notnew");
    roleEnters();
    Packet_C2S_LoadCharInfo().send();
  }
}

ON_QUIET(account_info, Packet_S2C_AccountInfo) {
  GlobelValue::accinfo = m;
  if (m.vipLevel > GlobelValue::charInfo.vipLevel) {
    GlobelValue::s_lastVipLvl = GlobelValue::charInfo.vipLevel;
    GlobelValue::s_isShowVipUPLvl = true;
  }
  GlobelValue::charInfo.vipLevel = m.vipLevel;
  logDebug("%s %s", TextTools::getDebugString("cmd.process.accinfo").c_str(), m.roleName.c_str());
}

KEEP_THEN(avoid_system_tip, m_avoidSysTip) { events::post(events::kRolePlayTime, m.playTime); }

ON_QUIET(peer_state, Packet_S2C_PeerState) {
  logDebug("peerState.serverId=%s", m.serverId.c_str());
  logDebug("peerState.serverName=%s", m.serverName.c_str());
  logDebug("peerState.report_address=%s", m.reportAddress.c_str());
  GlobelValue::gameServerNames[m.serverId] = m.serverName;
  GlobelValue::gameServerAddress[m.serverId] = m.reportAddress;
  if (m.kind == kCorpsBattleHost) GlobelValue::gameServerCorpsBattleAddress = m.reportAddress;
}

ON_QUIET(peer_local_serverid, Packet_S2C_PeerLocalServerId) { GlobelValue::localServerId = m; }

}  // namespace Handlers

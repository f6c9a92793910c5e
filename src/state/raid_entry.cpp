#include "state/raid_entry.h"

#include "config/xml_config.h"
#include "state/player.h"

CBMgr* CBMgr::getInstance() {
  static CBMgr instance;
  return &instance;
}

bool CBMgr::canEnter(int raidId, int& needLevel) const {
  needLevel = config::table(XML_NAME::RaidCfg).children().where("ident", raidId).last().integer("needLevel");
  return player::cityLevel() >= needLevel;
}

void RaidRequests::enterBattleReq(int raidId) { Protocol::Packet_C2S_CrossBattle_EnterBattle_Req::of(raidId).send(); }

void RaidRequests::inviteReq(int raidId, long long teamId) {
  Protocol::Packet_C2S_CrossBattle_Invite_Req::of(raidId, teamId).send();
}

void RaidRequests::sendPendingInvite() {
  if (const auto invite = std::exchange(m_pendingInvite, std::nullopt)) inviteReq(invite->raidId, invite->teamId);
}

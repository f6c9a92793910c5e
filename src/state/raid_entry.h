#pragma once

#include "protocol/requests/cross_raid.h"
#include "protocol/team_raid.h"

// What the world map and chat links need of the cross-server team raid.

// The client's view of the raid.
class CBMgr {
 public:
  static CBMgr* getInstance();

  bool canEnter(int raidId, int& needLevel) const;
  bool hasTeam() const { return !m_members.empty(); }

  std::vector<Protocol::CrossBattlePlayer> m_members;  // of the player's own team
};

// Of CBMsg, which inherits it.
struct RaidRequests {
  static void enterBattleReq(int raidId);
  static void inviteReq(int raidId, long long teamId);
  static void sendPendingInvite();

  // An invitation that was accepted elsewhere. The world map sends it when it has come on screen.
  static inline std::optional<Protocol::Packet_C2S_CrossBattle_Invite_Req> m_pendingInvite;
};

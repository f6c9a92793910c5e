#pragma once

#include "protocol/requests/cross_raid.h"
#include "protocol/team_raid.h"
#include "state/for_player.h"

// The cross-server team raid, as far as its screens share it with the world map and the chat's links.

// The client's view of the raid. CBMsg writes it, the screens read it.
class CBMgr {
 public:
  using Team = Protocol::CrossBattleTeam;
  using Member = Protocol::CrossBattlePlayer;
  using Drop = Protocol::Packet_S2C_CrossBattle_Drop_Ack;

  static constexpr int kNormalRaid = 1, kHardRaid = 2;
  static constexpr size_t kTeamSize = 5, kMostObjects = 32;  // a mask has a bit for each object

  static CBMgr* getInstance();
  static bool hasBit(u32 mask, size_t object) { return object < kMostObjects && (mask >> object & 1); }

  void reset();  // keeps the progress
  bool canEnter(int raidId, int& needLevel) const;

  // ---- The open teams. One may be known by its id alone; then it is null.
  int teamSize() const { return m_teams.size(); }
  const Team* getTeam(int index, long long& id) const;  // the largest id comes first
  const Team* getTeam(long long id) const;
  void addTeam(long long id) { m_teams.try_emplace(id); }
  void addTeam(const Team& team) { m_teams[team.teamId] = team; }
  void removeTeam(long long id) { m_teams.erase(id); }
  void onTeamStatus(const Protocol::CrossBattleTeamStatus& status);

  // ---- The player's progress.
  u32 getProgress(int raidId) const;
  void updateProgress(int raidId, u32 mask, int reset);
  bool isPass(int raidId) const;
  bool isReset(int raidId) const;
  bool canCreateTeam(int raidId) const;
  int getNpcAttackNum(int raidId, int npcIdent) const;
  void updateNpcAttackNum(int raidId, const Protocol::CrossBattleAttackNum& entry);

  // ---- His own team. Every notice may reshuffle the members: keep no pointer to one.
  bool hasTeam() const { return !m_members.empty(); }
  bool isTeamPass() const;
  bool isLeader(const Member& member) const;
  const Member* getTeamLeader() const;
  bool isSelf(long long id, const std::string& server) const;
  const Member* getSelfPlayer() const;
  bool isTeamLeader() const { return hasTeam() && isSelf(m_team.leaderId, m_team.leaderServer); }

  void addDrop(const Drop& drop);  // the first of an object stays
  const Drop* findDrop(u32 objectIndex) const;

  int m_raidId = -1;
  std::vector<Drop> m_drops;
  Team m_team;
  std::vector<Member> m_members;
  Protocol::Packet_S2C_CrossBattle_Progress_Ntf m_progress;
  int m_formationIdent = 0;

 private:
  const Protocol::CrossBattleProgress* progressOf(int raidId) const;

  std::map<long long, std::optional<Team>> m_teams;
};

// Of CBMsg, which inherits it.
struct RaidRequests {
  static void enterBattleReq(int raidId);
  static void inviteReq(int raidId, long long teamId);
  static void sendPendingInvite();

  // The pages of a team list so far. Each entry or invitation brings a new list; the link may have died within the
  // last.
  static inline ForPlayer<std::vector<i64>> listedIds_;
  static inline ForPlayer<std::vector<CBMgr::Team>> listedTeams_;
  // An invitation that was accepted elsewhere. The world map sends it when it has come on screen.
  static inline ForPlayer<std::optional<Protocol::Packet_C2S_CrossBattle_Invite_Req>> m_pendingInvite;
};

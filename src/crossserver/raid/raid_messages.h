#pragma once

#include "config/raid_config.h"
#include "engine/object.h"
#include "state/raid_entry.h"

namespace crossserver {

inline CBMgr& raidState() { return *CBMgr::getInstance(); }
inline const CfgType::RaidMap& raidMap(int raidId = raidState().m_raidId) {
  return RaidCfg::getInstance()->getRaidMapByID(raidId);
}
inline CfgType::RaidLayer raidLayer(int raidId = raidState().m_raidId) {
  return RaidCfg::getInstance()->getRaidLayerByID(raidId);
}

// Where the team raid meets the server: sends its requests, keeps CBMgr up to date and has its screens redrawn.
class CBMsg : public Object, public RaidRequests {
 public:
  static constexpr u32 kTimesBought = Protocol::Packet_S2C_CrossBattle_Buy_Ack::kId;

  static CBMsg* getInstance();
  void registMsgHandle();

  static void creatTeamReq(int limit) { Protocol::Packet_C2S_CrossBattle_CreateTeam_Req::of(limit).send(); }
  static void joinTeamReq(long long teamId) { Protocol::Packet_C2S_CrossBattle_JoinTeam_Req::of(teamId).send(); }
  static void leaveTeamReq() { Protocol::Packet_C2S_CrossBattle_LeaveTeam_Req().send(); }
  static void leaveBattleReq() { Protocol::Packet_C2S_CrossBattle_LeaveBattle_Req().send(); }
  static void kickMemberReq(long long playerId, const std::string& server) {
    Protocol::Packet_C2S_CrossBattle_KickMember_Req::of(playerId, server).send();
  }
  static void readyReq(int ready) { Protocol::Packet_C2S_CrossBattle_Ready_Req::of(ready).send(); }
  static void fightUIReq() { Protocol::Packet_C2S_CrossBattle_Fight_UI_Req().send(); }
  static void markReq(int objectIndex) { Protocol::Packet_C2S_CrossBattle_Mark_Req::of(objectIndex).send(); }
  static void reconnectReq() { Protocol::Packet_C2S_CrossBattle_Reconnect_Req().send(); }
  static void dropReq(int objectIndex) { Protocol::Packet_C2S_CrossBattle_Drop_Req::of(objectIndex).send(); }
  static void buyTimesReq() { Protocol::Packet_C2S_CrossBattle_Buy_Req().send(); }
  static void selectGeneralReq(int choice) { Protocol::Packet_C2S_CrossBattle_SelectGeneral_Req::of(choice).send(); }
  static void openFormationReq() { Protocol::Packet_C2S_CrossBattle_OpenFormation_Req().send(); }
  static void moveGeneralReq(u32 slot, int cell) {
    Protocol::Packet_C2S_CrossBattle_MoveGeneral_Req::of(slot, cell).send();
  }
  static void inspireGeneralReq() { Protocol::Packet_C2S_CrossBattle_Inspire_Req().send(); }
  static void startFightReq() { Protocol::Packet_C2S_CrossBattle_StartFight_Req().send(); }
  static void askMemberReadyReq() { Protocol::Packet_C2S_CrossBattle_AskMemberReady_Req().send(); }
  static void quickOnFormationReq() { Protocol::Packet_C2S_CrossBattle_QuickOnFormation_Req().send(); }
  void teamInfoReq(long long teamId);

  static void sendInvite();
  static void returnToWorld();
  void startDownRes();
  void resCheck(bool ok, int code);
  void tryBattle();
  void showReward();

  ForPlayer<int> m_pendingDropObject{-1};  // asked for when the map is back from the replay
  ForPlayer<bool> m_dropFromResult;

 private:
  using Result = Protocol::Packet_S2C_CrossBattle_BattleResult_Ntf;

  template <class Message>
  void on(u32 id, void (CBMsg::*observer)(const Message&));
  template <class Message>
  void on(u32 id, void (*observer)(const Message&));

  void teamInfoAck(const Protocol::Packet_S2C_CrossBattle_TeamInfo_Ack& m);
  void inviteAck(const Protocol::Packet_S2C_CrossBattle_Invite_Ack& m);
  void reconnectAck(const Protocol::Packet_S2C_CrossBattle_Reconnect_Ack& m);
  void dropAck(const CBMgr::Drop& m);
  void teamListNtf(const Protocol::Packet_S2C_CrossBattle_TeamList_Ntf& m);
  void fightNtf(const Protocol::Packet_S2C_CrossBattle_Fight_Ntf& m);
  void battleResultNtf(const Result& m);
  void noteVictory(const Result& m);
  void forgetLastFight();

  bool m_reconnectPending = true, m_allDropsShown = false;
  std::vector<Protocol::CrossBattleRewardItem> m_rewards;
  std::optional<Result> m_storedResult;
  std::deque<long long> askedTeams_;
};

inline CBMsg& raidHub() { return *CBMsg::getInstance(); }

}  // namespace crossserver

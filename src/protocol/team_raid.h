#pragma once

// Answers and notices of the team raid across servers. A result of 0 is success; nothing follows any other.

#include "protocol/battle_flag_effect.h"
#include "protocol/wire.h"

namespace Protocol {

// A team of up to five players.
struct CrossBattleTeam : Record<CrossBattleTeam> {
  i64 teamId{};
  u32 state{};         // 1 once it fights
  u32 markIndex{};     // the map object that the leader has marked
  u32 countryLimit{};  // not 0: for this country only
  u32 corpsLimit{};    // not 0: for the leader's guild only
  u32 memberCount{};
  u32 extra{};
  Str<36> leaderName;
  Str<48> leaderServer;
  i64 leaderId{};
  u32 passMask{};  // a bit for each map object defeated
  u8 firstClearFlag{};
  void wire(auto& io) {
    io(teamId, state, markIndex, countryLimit, corpsLimit, memberCount, extra, leaderName, leaderServer, leaderId,
       passMask, firstClearFlag);
  }
};

// The general that a member fights with.
struct CrossBattleGeneral : Record<CrossBattleGeneral> {
  i64 ownerId{};
  u32 level{};
  Str<48> ownerServer;
  u32 generalIdent{};
  u32 soldierIdent{};
  u32 position{};
  f64 wide1{};
  f64 wide2{};
  f64 wide3{};
  u32 stat1{};
  u32 stat2{};
  u32 stat3{};
  u32 stat4{};  // the skill
  u32 stat5{};
  u32 stat6{};
  u32 stat7{};
  Str<36> name;
  void wire(auto& io) {
    io(ownerId, level, ownerServer, generalIdent, soldierIdent, position, wide1, wide2, wide3, stat1, stat2, stat3,
       stat4, stat5, stat6, stat7, name);
  }
};

// Attacks left on one map object.
struct CrossBattleAttackNum : Record<CrossBattleAttackNum> {
  i16 npcIdent{};
  i16 count{};
  void wire(auto& io) { io(npcIdent, count); }
};

// A member of a team, known by playerId and server together.
struct CrossBattlePlayer : Record<CrossBattlePlayer> {
  i64 playerId{};
  u32 extra1{};
  u32 level{};
  u32 extra2{};
  u32 extra3{};
  u32 ready{};
  u32 status{};          // not 0: shown greyed
  u32 slot{};            // by which status changes name him
  u32 firstClearMask{};  // a bit for each map object he has ever defeated
  Str<36> name;
  Str<48> server;
  CrossBattleGeneral general;
  std::vector<CrossBattleAttackNum> attackCounts;
  void wire(auto& io) {
    io(playerId, extra1, level, extra2, extra3, ready, status, slot, firstClearMask, name, server, general,
       list16(attackCounts));
  }
};

// How far the player is in one raid.
struct CrossBattleProgress : Record<CrossBattleProgress> {
  u32 raidId{};  // 1 normal, 2 hard
  u32 passMask{};
  u32 resetFlag{};
  std::vector<CrossBattleAttackNum> attackCounts;
  void wire(auto& io) { io(raidId, passMask, resetFlag, list16(attackCounts)); }
};

// A dropped item and the member who got it.
struct CrossBattleFlagDroped : Record<CrossBattleFlagDroped> {
  u32 itemIdent{};
  u32 extra{};
  Str<36> ownerName;
  Str<48> ownerServer;
  std::vector<BattleFlagEffect> effects;
  void wire(auto& io) { io(itemIdent, extra, ownerName, ownerServer, list16(effects)); }
};

struct CrossBattleTeamStatus : Record<CrossBattleTeamStatus> {
  i64 teamId{};
  u8 gone{};  // not 0: the team leaves the list
  u8 memberCount{};
  void wire(auto& io) { io(teamId, gone, memberCount); }
};

struct CrossBattlePlayerStatus : Record<CrossBattlePlayerStatus> {
  u32 slot{};
  u32 type{};  // what has changed, 1 to 6
  u32 value{};
  void wire(auto& io) { io(slot, type, value); }
};

struct CrossBattleRewardItem : Record<CrossBattleRewardItem> {
  u32 rewardType{};
  u32 rewardIdent{};
  u32 extra1{};
  u32 extra2{};
  void wire(auto& io) { io(rewardType, rewardIdent, extra1, extra2); }
};

// 4067
struct Packet_S2C_CrossBattle_EnterBattle_Ack : Answer<Packet_S2C_CrossBattle_EnterBattle_Ack> {
  u32 result{};
  u32 value{};
  void wire(auto& io) {
    io(result);
    if (result == 0) io(value);
  }
};

// 4068
struct Packet_S2C_CrossBattle_CreateTeam_Ack : Answer<Packet_S2C_CrossBattle_CreateTeam_Ack> {
  u32 result{};
  u32 raidId{};
  CrossBattleTeam team;
  std::vector<CrossBattlePlayer> players;
  void wire(auto& io) {
    io(result);
    if (result == 0) io(raidId, team, list16(players));
  }
};

// 4069
struct Packet_S2C_CrossBattle_TeamInfo_Ack : Answer<Packet_S2C_CrossBattle_TeamInfo_Ack> {
  u32 result{};
  u32 value{};
  i64 teamId{};
  std::vector<CrossBattleTeam> teams;
  void wire(auto& io) {
    io(result);
    if (result == 0) io(value, teamId, list16(teams));
  }
};

// 4070
struct Packet_S2C_CrossBattle_JoinTeam_Ack : Answer<Packet_S2C_CrossBattle_JoinTeam_Ack> {
  u32 result{};
  u32 raidId{};
  CrossBattleTeam team;
  std::vector<CrossBattlePlayer> players;
  void wire(auto& io) {
    io(result);
    if (result == 0) io(raidId, team, list16(players));
  }
};

// 4071
struct Packet_S2C_CrossBattle_LeaveTeam_Ack : Answer<Packet_S2C_CrossBattle_LeaveTeam_Ack> {
  u32 result{};
  i64 teamId{};
  u32 value{};
  void wire(auto& io) {
    io(result);
    if (result == 0) io(teamId, value);
  }
};

// 4072
struct Packet_S2C_CrossBattle_LeaveBattle_Ack : Answer<Packet_S2C_CrossBattle_LeaveBattle_Ack> {
  u32 result{};
  u32 value{};
  void wire(auto& io) {
    io(result);
    if (result == 0) io(value);
  }
};

// 4073
struct Packet_S2C_CrossBattle_Invite_Ack : Answer<Packet_S2C_CrossBattle_Invite_Ack> {
  u32 result{};
  u32 raidId{};
  CrossBattleTeam team;
  std::vector<CrossBattlePlayer> players;
  void wire(auto& io) {
    io(result);
    if (result == 0) io(raidId, team, list16(players));
  }
};

// Also the answer to dismissing a member. (4074, 4075)
struct Packet_S2C_CrossBattle_Ready_Ack : Answer<Packet_S2C_CrossBattle_Ready_Ack> {
  u32 result{};
  void wire(auto& io) { io(result); }
};

// 4076
struct Packet_S2C_CrossBattle_FightUI_Ack : Answer<Packet_S2C_CrossBattle_FightUI_Ack> {
  u32 result{};
  void wire(auto& io) { io(result); }
};

// 4077
struct Packet_S2C_CrossBattle_Mark_Ack : Answer<Packet_S2C_CrossBattle_Mark_Ack> {
  u32 result{};
  void wire(auto& io) { io(result); }
};

// 4078
struct Packet_S2C_CrossBattle_Reconnect_Ack : Answer<Packet_S2C_CrossBattle_Reconnect_Ack> {
  u32 result{};
  u32 raidId{};
  void wire(auto& io) {
    io(result);
    if (result == 0) io(raidId);
  }
};

// 4079
struct Packet_S2C_CrossBattle_Drop_Ack : Answer<Packet_S2C_CrossBattle_Drop_Ack> {
  u32 result{};
  u32 objectIndex{};
  std::vector<CrossBattleFlagDroped> drops;
  void wire(auto& io) {
    io(result);
    if (result == 0) io(objectIndex, list16(drops));
  }
};

// 4080
struct Packet_S2C_CrossBattle_Buy_Ack : Answer<Packet_S2C_CrossBattle_Buy_Ack> {
  u32 result{};
  u32 raidId{};
  std::vector<CrossBattleAttackNum> attackCounts;
  void wire(auto& io) {
    io(result);
    if (result == 0) io(raidId, list16(attackCounts));
  }
};

// 4081
struct Packet_S2C_CrossBattle_SelectGeneral_Ack : Answer<Packet_S2C_CrossBattle_SelectGeneral_Ack> {
  u32 result{};
  void wire(auto& io) { io(result); }
};

// Also the notice of a changed formation. (4082, 4114)
struct Packet_S2C_CrossBattle_OpenFormation_Ack : Answer<Packet_S2C_CrossBattle_OpenFormation_Ack> {
  u32 result{};
  u32 value{};
  u32 formationIdent{};
  std::vector<u32> values;
  void wire(auto& io) {
    io(result);
    if (result == 0) io(value, formationIdent, list16(values));
  }
};

// 4083
struct Packet_S2C_CrossBattle_MoveGeneral_Ack : Answer<Packet_S2C_CrossBattle_MoveGeneral_Ack> {
  u32 result{};
  void wire(auto& io) { io(result); }
};

// 4084
struct Packet_S2C_CrossBattle_Inspire_Ack : Answer<Packet_S2C_CrossBattle_Inspire_Ack> {
  u32 result{};
  void wire(auto& io) { io(result); }
};

// 4085
struct Packet_S2C_CrossBattle_StartFight_Ack : Answer<Packet_S2C_CrossBattle_StartFight_Ack> {
  u32 result{};
  void wire(auto& io) { io(result); }
};

// 4086
struct Packet_S2C_CrossBattle_ChangeLeader_Ack : Answer<Packet_S2C_CrossBattle_ChangeLeader_Ack> {
  u32 result{};
  void wire(auto& io) { io(result); }
};

// 4087
struct Packet_S2C_CrossBattle_AskMemberReady_Ack : Answer<Packet_S2C_CrossBattle_AskMemberReady_Ack> {
  u32 result{};
  void wire(auto& io) { io(result); }
};

// 4088
struct Packet_S2C_CrossBattle_QuickOnFormation_Ack : Answer<Packet_S2C_CrossBattle_QuickOnFormation_Ack> {
  u32 result{};
  void wire(auto& io) { io(result); }
};

// 4097
struct Packet_S2C_CrossBattle_BattleStatus_Ntf : Answer<Packet_S2C_CrossBattle_BattleStatus_Ntf> {
  u32 status{};
  void wire(auto& io) { io(status); }
};

// 4098
struct Packet_S2C_CrossBattle_NewTeam_Ntf : Answer<Packet_S2C_CrossBattle_NewTeam_Ntf> {
  u32 value{};
  std::vector<CrossBattleTeam> teams;
  void wire(auto& io) { io(value, list16(teams)); }
};

// 4099
struct Packet_S2C_CrossBattle_TeamStatus_Ntf : Answer<Packet_S2C_CrossBattle_TeamStatus_Ntf> {
  u32 raidId{};
  std::vector<CrossBattleTeamStatus> statuses;
  void wire(auto& io) { io(raidId, list16(statuses)); }
};

// 4102
struct Packet_S2C_CrossBattle_TeamList_Ntf : Answer<Packet_S2C_CrossBattle_TeamList_Ntf> {
  u32 raidId{};
  u32 more{};  // not 0: further pages follow
  std::vector<i64> teamIds;
  std::vector<CrossBattleTeam> teams;
  void wire(auto& io) { io(raidId, more, list16(teamIds), list16(teams)); }
};

// 4103
struct Packet_S2C_CrossBattle_LeaveTeam_Ntf : Answer<Packet_S2C_CrossBattle_LeaveTeam_Ntf> {
  i64 teamId{};
  u32 value{};
  void wire(auto& io) { io(teamId, value); }
};

// 4104
struct Packet_S2C_CrossBattle_TeamInfo_Ntf : Answer<Packet_S2C_CrossBattle_TeamInfo_Ntf> {
  CrossBattleTeam team;
  std::vector<CrossBattlePlayer> players;
  void wire(auto& io) { io(team, list16(players)); }
};

// 4105
struct Packet_S2C_CrossBattle_Progress_Ntf : Answer<Packet_S2C_CrossBattle_Progress_Ntf> {
  u32 repeatCount{};  // of 4
  std::vector<CrossBattleProgress> raids;
  void wire(auto& io) { io(repeatCount, list16(raids)); }
};

// 4107
struct Packet_S2C_CrossBattle_NewMember_Ntf : Answer<Packet_S2C_CrossBattle_NewMember_Ntf> {
  i64 teamId{};
  std::vector<CrossBattlePlayer> players;
  void wire(auto& io) { io(teamId, list16(players)); }
};

// 4108
struct Packet_S2C_CrossBattle_MemberStatusChagne_Ntf : Answer<Packet_S2C_CrossBattle_MemberStatusChagne_Ntf> {
  i64 teamId{};
  std::vector<CrossBattlePlayerStatus> changes;
  void wire(auto& io) { io(teamId, list16(changes)); }
};

// 4109
struct Packet_S2C_CrossBattle_Dismiss_Ntf : Answer<Packet_S2C_CrossBattle_Dismiss_Ntf> {
  i64 teamId{};
  u32 value{};
  void wire(auto& io) { io(teamId, value); }
};

// 4110
struct Packet_S2C_CrossBattle_Fight_Ntf : Answer<Packet_S2C_CrossBattle_Fight_Ntf> {
  i64 teamId{};
  void wire(auto& io) { io(teamId); }
};

// 4111
struct Packet_S2C_CrossBattle_Mark_Ntf : Answer<Packet_S2C_CrossBattle_Mark_Ntf> {
  i64 teamId{};
  u32 objectIndex{};
  void wire(auto& io) { io(teamId, objectIndex); }
};

// 4112
struct Packet_S2C_CrossBattle_AttackNum_Ntf : Answer<Packet_S2C_CrossBattle_AttackNum_Ntf> {
  std::vector<CrossBattleAttackNum> attackCounts;
  void wire(auto& io) { io(list16(attackCounts)); }
};

// 4113
struct Packet_S2C_CrossBattle_General_Ntf : Answer<Packet_S2C_CrossBattle_General_Ntf> {
  u32 value{};
  i64 teamId{};
  u32 formationIdent{};
  std::vector<CrossBattleGeneral> generals;
  void wire(auto& io) { io(value, teamId, formationIdent, list16(generals)); }
};

// 4115
struct Packet_S2C_CrossBattle_BattleResult_Ntf : Answer<Packet_S2C_CrossBattle_BattleResult_Ntf> {
  i64 reportId{};
  u32 won{};
  u32 objectIndex{};
  u32 nextMarkIndex{};
  u32 value{};
  Str<60> reportServer;
  std::vector<CrossBattleRewardItem> rewards;
  void wire(auto& io) { io(reportId, won, objectIndex, nextMarkIndex, value, reportServer, list16(rewards)); }
};

// 4116
struct Packet_S2C_CrossBattle_Insprire_Ntf : Answer<Packet_S2C_CrossBattle_Insprire_Ntf> {
  u32 value{};
  std::vector<u32> values;
  void wire(auto& io) { io(value, list16(values)); }
};

// The leader asks whether the player is ready. (4117)
struct Packet_S2C_CrossBattle_AskMemberReady_Ntf : Answer<Packet_S2C_CrossBattle_AskMemberReady_Ntf> {};

}  // namespace Protocol

/*
 * Messages that build up a picture of raid teams and then keep it current. The records describe a
 * team, its members and their generals, and the packets nest them, so one wire function calls on
 * the next. Creating, joining or accepting an invitation brings a team with its whole member list;
 * later notices change that picture by teamId, and single members by slot. The public team list
 * has its own path: pages fill it, then new teams and status entries amend it. The order in which
 * a wire function names its fields is the order they travel in, so both ends must change together.
 */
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
  // This limit and the next are separate numbers, so a team may carry both; with both at 0,
  // neither country nor guild restricts who may join.
  u32 countryLimit{};  // not 0: for this country only
  u32 corpsLimit{};    // not 0: for the leader's guild only
  u32 memberCount{};
  u32 extra{};
  Str<36> leaderName;
  Str<48> leaderServer;
  i64 leaderId{};
  // A value of 5, binary 101, has two bits set and so means two objects defeated. The 32 bits
  // bound how many objects can be told apart.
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
  // This is the member's own lifetime record, unlike the team's passMask, which tells what this
  // team has defeated. An object can be set here and still be open for the team.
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

// One amendment to the team list. When gone is not 0 the entry with this teamId is to be dropped,
// otherwise its member count is replaced. The count is a single byte here but four bytes in
// CrossBattleTeam, so the two records cannot share a layout.
struct CrossBattleTeamStatus : Record<CrossBattleTeamStatus> {
  i64 teamId{};
  u8 gone{};  // not 0: the team leaves the list
  u8 memberCount{};
  void wire(auto& io) { io(teamId, gone, memberCount); }
};

// One change to one member, who is found by slot instead of the playerId and server pair. The slot
// has meaning only within a team, which the enclosing notice names. How value is to be read
// depends on type.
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

struct Packet_S2C_CrossBattle_EnterBattle_Ack : Answer<Packet_S2C_CrossBattle_EnterBattle_Ack, 4067> {
  u32 result{};
  u32 value{};
  void wire(auto& io) {
    // The result has to pass through io in a call of its own. When reading, the test below then
    // sees the number received; in a joint call the rest would be read before it could be tested,
    // and a refusal, which carries no more, would be read past its end.
    io(result);
    if (result == 0) io(value);
  }
};

// On success this holds all that is needed to show the team: which raid, the team itself and every
// member with general and attacks left. On failure those fields keep the values they had before,
// which are zeros and empty lists in a fresh object, so test result before using them.
struct Packet_S2C_CrossBattle_CreateTeam_Ack : Answer<Packet_S2C_CrossBattle_CreateTeam_Ack, 4068> {
  u32 result{};
  u32 raidId{};
  CrossBattleTeam team;
  std::vector<CrossBattlePlayer> players;
  void wire(auto& io) {
    io(result);
    if (result == 0) io(raidId, team, list16(players));
  }
};

// Brings several teams without their members, and one teamId beside them. The notice 4104 is the
// counterpart, with a single team and its member list.
struct Packet_S2C_CrossBattle_TeamInfo_Ack : Answer<Packet_S2C_CrossBattle_TeamInfo_Ack, 4069> {
  u32 result{};
  u32 value{};
  i64 teamId{};
  std::vector<CrossBattleTeam> teams;
  void wire(auto& io) {
    io(result);
    if (result == 0) io(value, teamId, list16(teams));
  }
};

// Body and result test are inherited, so any field added to the create answer also appears here.
// Redeclaring kId hides the inherited number: 4070 is found through this type, but 4068 through
// the base. Code that picks by number must therefore name the derived type.
struct Packet_S2C_CrossBattle_JoinTeam_Ack : Packet_S2C_CrossBattle_CreateTeam_Ack {
  static constexpr u32 kId = 4070;
};

struct Packet_S2C_CrossBattle_LeaveTeam_Ack : Answer<Packet_S2C_CrossBattle_LeaveTeam_Ack, 4071> {
  u32 result{};
  i64 teamId{};
  u32 value{};
  void wire(auto& io) {
    io(result);
    if (result == 0) io(teamId, value);
  }
};

// Same body as the enter answer, value included; the number alone tells them apart.
struct Packet_S2C_CrossBattle_LeaveBattle_Ack : Packet_S2C_CrossBattle_EnterBattle_Ack {
  static constexpr u32 kId = 4072;
};

struct Packet_S2C_CrossBattle_Invite_Ack : Packet_S2C_CrossBattle_CreateTeam_Ack {
  static constexpr u32 kId = 4073;
};

// Also the answer to dismissing a member. (4074, 4075)
struct Packet_S2C_CrossBattle_Ready_Ack : Answer<Packet_S2C_CrossBattle_Ready_Ack, 4075> {
  u32 result{};
  void wire(auto& io) { io(result); }
};
struct Packet_S2C_CrossBattle_KickMember_Ack : Packet_S2C_CrossBattle_Ready_Ack {
  static constexpr u32 kId = 4074;
};

struct Packet_S2C_CrossBattle_FightUI_Ack : Answer<Packet_S2C_CrossBattle_FightUI_Ack, 4076> {
  u32 result{};
  void wire(auto& io) { io(result); }
};

// Says whether marking worked, but not what was marked. The team and the object are in the notice
// 4111.
struct Packet_S2C_CrossBattle_Mark_Ack : Answer<Packet_S2C_CrossBattle_Mark_Ack, 4077> {
  u32 result{};
  void wire(auto& io) { io(result); }
};

// Success names the raid alone. The team and its members are not part of this answer.
struct Packet_S2C_CrossBattle_Reconnect_Ack : Answer<Packet_S2C_CrossBattle_Reconnect_Ack, 4078> {
  u32 result{};
  u32 raidId{};
  void wire(auto& io) {
    io(result);
    if (result == 0) io(raidId);
  }
};

// Each drop names its owner by name and server, without a playerId, so matching it to a member
// means comparing both strings.
struct Packet_S2C_CrossBattle_Drop_Ack : Answer<Packet_S2C_CrossBattle_Drop_Ack, 4079> {
  u32 result{};
  u32 objectIndex{};
  std::vector<CrossBattleFlagDroped> drops;
  void wire(auto& io) {
    io(result);
    if (result == 0) io(objectIndex, list16(drops));
  }
};

// Holds the attacks left in the raid named by raidId, in the same entries that CrossBattleProgress
// uses.
struct Packet_S2C_CrossBattle_Buy_Ack : Answer<Packet_S2C_CrossBattle_Buy_Ack, 4080> {
  u32 result{};
  u32 raidId{};
  std::vector<CrossBattleAttackNum> attackCounts;
  void wire(auto& io) {
    io(result);
    if (result == 0) io(raidId, list16(attackCounts));
  }
};

struct Packet_S2C_CrossBattle_SelectGeneral_Ack : Answer<Packet_S2C_CrossBattle_SelectGeneral_Ack, 4081> {
  u32 result{};
  void wire(auto& io) { io(result); }
};

// Also the notice of a changed formation. (4082, 4114)
struct Packet_S2C_CrossBattle_OpenFormation_Ack : Answer<Packet_S2C_CrossBattle_OpenFormation_Ack, 4082> {
  u32 result{};
  u32 value{};
  u32 formationIdent{};
  std::vector<u32> values;
  void wire(auto& io) {
    io(result);
    if (result == 0) io(value, formationIdent, list16(values));
  }
};
// Unlike the other notices here, this one starts with a result, inherited from the answer, and its
// formation is filled only when that is 0.
struct Packet_S2C_CrossBattle_OpenFormation_Ntf : Packet_S2C_CrossBattle_OpenFormation_Ack {
  static constexpr u32 kId = 4114;
};

struct Packet_S2C_CrossBattle_MoveGeneral_Ack : Answer<Packet_S2C_CrossBattle_MoveGeneral_Ack, 4083> {
  u32 result{};
  void wire(auto& io) { io(result); }
};

struct Packet_S2C_CrossBattle_Inspire_Ack : Answer<Packet_S2C_CrossBattle_Inspire_Ack, 4084> {
  u32 result{};
  void wire(auto& io) { io(result); }
};

struct Packet_S2C_CrossBattle_StartFight_Ack : Answer<Packet_S2C_CrossBattle_StartFight_Ack, 4085> {
  u32 result{};
  void wire(auto& io) { io(result); }
};

// The new leader is not named here; leaderId, leaderName and leaderServer travel in
// CrossBattleTeam.
struct Packet_S2C_CrossBattle_ChangeLeader_Ack : Answer<Packet_S2C_CrossBattle_ChangeLeader_Ack, 4086> {
  u32 result{};
  void wire(auto& io) { io(result); }
};

struct Packet_S2C_CrossBattle_AskMemberReady_Ack : Answer<Packet_S2C_CrossBattle_AskMemberReady_Ack, 4087> {
  u32 result{};
  void wire(auto& io) { io(result); }
};

struct Packet_S2C_CrossBattle_QuickOnFormation_Ack : Answer<Packet_S2C_CrossBattle_QuickOnFormation_Ack, 4088> {
  u32 result{};
  void wire(auto& io) { io(result); }
};

struct Packet_S2C_CrossBattle_BattleStatus_Ntf : Answer<Packet_S2C_CrossBattle_BattleStatus_Ntf, 4097> {
  u32 status{};
  void wire(auto& io) { io(status); }
};

struct Packet_S2C_CrossBattle_NewTeam_Ntf : Answer<Packet_S2C_CrossBattle_NewTeam_Ntf, 4098> {
  u32 value{};
  std::vector<CrossBattleTeam> teams;
  void wire(auto& io) { io(value, list16(teams)); }
};

struct Packet_S2C_CrossBattle_TeamStatus_Ntf : Answer<Packet_S2C_CrossBattle_TeamStatus_Ntf, 4099> {
  u32 raidId{};
  std::vector<CrossBattleTeamStatus> statuses;
  void wire(auto& io) { io(raidId, list16(statuses)); }
};

// One page of the team list. While more is not 0 the list is incomplete, so a reader has to keep
// adding pages until one arrives with 0. The ids and the teams are two separate lists, and nothing
// here ties their lengths together.
struct Packet_S2C_CrossBattle_TeamList_Ntf : Answer<Packet_S2C_CrossBattle_TeamList_Ntf, 4102> {
  u32 raidId{};
  u32 more{};  // not 0: further pages follow
  std::vector<i64> teamIds;
  std::vector<CrossBattleTeam> teams;
  void wire(auto& io) { io(raidId, more, list16(teamIds), list16(teams)); }
};

struct Packet_S2C_CrossBattle_LeaveTeam_Ntf : Answer<Packet_S2C_CrossBattle_LeaveTeam_Ntf, 4103> {
  i64 teamId{};
  u32 value{};
  void wire(auto& io) { io(teamId, value); }
};

// The team and its members as in the create answer, but without the raidId, which the receiver
// must already know.
struct Packet_S2C_CrossBattle_TeamInfo_Ntf : Answer<Packet_S2C_CrossBattle_TeamInfo_Ntf, 4104> {
  CrossBattleTeam team;
  std::vector<CrossBattlePlayer> players;
  void wire(auto& io) { io(team, list16(players)); }
};

struct Packet_S2C_CrossBattle_Progress_Ntf : Answer<Packet_S2C_CrossBattle_Progress_Ntf, 4105> {
  u32 repeatCount{};  // of 4
  std::vector<CrossBattleProgress> raids;
  void wire(auto& io) { io(repeatCount, list16(raids)); }
};

// Newcomers arrive as full records, general and attack counts included, so they can be added to
// the team as they are.
struct Packet_S2C_CrossBattle_NewMember_Ntf : Answer<Packet_S2C_CrossBattle_NewMember_Ntf, 4107> {
  i64 teamId{};
  std::vector<CrossBattlePlayer> players;
  void wire(auto& io) { io(teamId, list16(players)); }
};

// The teamId comes first because the slots in the list count only within that team. Several
// changes can arrive at once, even for the same member.
struct Packet_S2C_CrossBattle_MemberStatusChagne_Ntf : Answer<Packet_S2C_CrossBattle_MemberStatusChagne_Ntf, 4108> {
  i64 teamId{};
  std::vector<CrossBattlePlayerStatus> changes;
  void wire(auto& io) { io(teamId, list16(changes)); }
};

struct Packet_S2C_CrossBattle_Dismiss_Ntf : Answer<Packet_S2C_CrossBattle_Dismiss_Ntf, 4109> {
  i64 teamId{};
  u32 value{};
  void wire(auto& io) { io(teamId, value); }
};

struct Packet_S2C_CrossBattle_Fight_Ntf : Answer<Packet_S2C_CrossBattle_Fight_Ntf, 4110> {
  i64 teamId{};
  void wire(auto& io) { io(teamId); }
};

struct Packet_S2C_CrossBattle_Mark_Ntf : Answer<Packet_S2C_CrossBattle_Mark_Ntf, 4111> {
  i64 teamId{};
  u32 objectIndex{};
  void wire(auto& io) { io(teamId, objectIndex); }
};

// No raidId is given, unlike in the answer 4080, so the receiver must know which raid the counts
// belong to.
struct Packet_S2C_CrossBattle_AttackNum_Ntf : Answer<Packet_S2C_CrossBattle_AttackNum_Ntf, 4112> {
  std::vector<CrossBattleAttackNum> attackCounts;
  void wire(auto& io) { io(list16(attackCounts)); }
};

// Each general carries ownerId and ownerServer, and it takes both to find the member he belongs
// to.
struct Packet_S2C_CrossBattle_General_Ntf : Answer<Packet_S2C_CrossBattle_General_Ntf, 4113> {
  u32 value{};
  i64 teamId{};
  u32 formationIdent{};
  std::vector<CrossBattleGeneral> generals;
  void wire(auto& io) { io(value, teamId, formationIdent, list16(generals)); }
};

// The report is given as an id together with its server, since the fight may be recorded on
// another server than the player's own.
struct Packet_S2C_CrossBattle_BattleResult_Ntf : Answer<Packet_S2C_CrossBattle_BattleResult_Ntf, 4115> {
  i64 reportId{};
  u32 won{};
  u32 objectIndex{};
  u32 nextMarkIndex{};
  u32 value{};
  Str<60> reportServer;
  std::vector<CrossBattleRewardItem> rewards;
  void wire(auto& io) { io(reportId, won, objectIndex, nextMarkIndex, value, reportServer, list16(rewards)); }
};

struct Packet_S2C_CrossBattle_Insprire_Ntf : Answer<Packet_S2C_CrossBattle_Insprire_Ntf, 4116> {
  u32 value{};
  std::vector<u32> values;
  void wire(auto& io) { io(value, list16(values)); }
};

// The leader asks whether the player is ready.
struct Packet_S2C_CrossBattle_AskMemberReady_Ntf : Answer<Packet_S2C_CrossBattle_AskMemberReady_Ntf, 4117> {};

}  // namespace Protocol

#pragma once

// The plunder war between servers. pageFlag is 1 on a page that starts a list and 255 on its last.

#include "protocol/wire.h"

namespace Protocol {

// Names a player of the war.
struct PlunderWarPlayerId {
  u64 playerId{};
  Str<48> serverName;
  void wire(auto& io) { io(playerId, serverName); }
};

// A player who takes part.
struct PlunderWarPlayer {
  u8 camp{};
  u16 valueB{};
  u64 playerId{};
  u16 valueC{};
  Str<36> playerName;
  Str<48> serverName;
  void wire(auto& io) { io(camp, valueB, playerId, valueC, playerName, serverName); }
};

// A player who waits on the field.
struct PlunderWarWaitPlayer {
  u8 camp{};
  u8 channel{};
  u8 isRobot{};
  u64 playerId{};
  Str<48> serverName;
  void wire(auto& io) { io(camp, channel, isRobot, playerId, serverName); }
};

// A player on his way.
struct PlunderWarMovePlayer {
  u8 slot{};
  u8 camp{};
  u8 isRobot{};
  u8 channel{};
  u8 stunSeconds{};
  u32 skillState{};
  u64 playerId{};
  Str<48> serverName;
  void wire(auto& io) { io(slot, camp, isRobot, channel, stunSeconds, skillState, playerId, serverName); }
};

// A row of the battle's rank.
struct PlunderWarBattleRankInfo {
  i32 score{};
  i32 tieBreak{};
  u64 playerId{};
  Str<48> serverName;
  void wire(auto& io) { io(score, tieBreak, playerId, serverName); }
};

// An entry of the history's first list.
struct PlunderWarEventHistory {
  u8 value1{};
  u8 value2{};
  u8 value3{};
  void wire(auto& io) { io(value1, value2, value3); }
};

// A past plundering.
struct PlunderWarPlunderHistory {
  u8 value1{};
  u8 value2{};
  u8 value3{};
  u8 value4{};
  PlunderWarPlayerId player;
  void wire(auto& io) { io(value1, value2, value3, value4, player); }
};

// A past fight.
struct PlunderWarBattleHistory {
  u8 order{};
  u8 value2{};
  u8 value3{};
  PlunderWarPlayerId winner;
  PlunderWarPlayerId loser;
  u64 reportId{};
  void wire(auto& io) { io(order, value2, value3, winner, loser, reportId); }
};

// A row of the week's rank.
struct PlunderWarRank {
  u8 rank{};
  u8 country{};
  u32 credit{};
  Str<36> playerName;
  void wire(auto& io) { io(rank, country, credit, playerName); }
};

// A player who has reached the end.
struct PlunderWarEndPlayer {
  u8 channel{};
  u8 camp{};
  u8 isRobot{};
  u64 playerId{};
  Str<48> serverName;
  void wire(auto& io) { io(channel, camp, isRobot, playerId, serverName); }
};

// A player held by a skill.
struct PlunderWarFrozenPlayer {
  u8 valueA{};
  u8 valueB{};
  u64 playerId{};
  Str<48> serverName;
  void wire(auto& io) { io(valueA, valueB, playerId, serverName); }
};

// A fight of this round.
struct PlunderWarBattleEntry {
  u8 winningCamp{};
  u8 channel{};
  u64 reportId{};
  PlunderWarPlayerId winner;
  PlunderWarPlayerId loser;
  void wire(auto& io) { io(winningCamp, channel, reportId, winner, loser); }
};

// A plundering of this round.
struct PlunderWarPlunderEntry {
  u8 amount{};
  u8 camp{};
  u8 point{};
  PlunderWarPlayerId player;
  void wire(auto& io) { io(amount, camp, point, player); }
};

// The sign-up was answered.
struct Packet_S2C_CrossServerPlunderWarApplyRes : Answer<Packet_S2C_CrossServerPlunderWarApplyRes, 3748> {
  u32 valueA{};
  u8 valueB{};
  u8 result{};
  u8 valueD{};
  void wire(auto& io) { io(valueA, valueB, result, valueD); }
};

// A page of all players.
struct Packet_S2C_CrossServerPlunderWarSendAllPlayer : Answer<Packet_S2C_CrossServerPlunderWarSendAllPlayer, 3749> {
  u8 pageFlag{};
  u32 battleId{};
  std::vector<PlunderWarPlayer> entries;
  void wire(auto& io) { io(pageFlag, battleId, list16(entries)); }
};

// A page of waiting players.
struct Packet_S2C_CrossServerPlunderWarSendWaitList : Answer<Packet_S2C_CrossServerPlunderWarSendWaitList, 3750> {
  u8 pageFlag{};
  std::vector<PlunderWarWaitPlayer> entries;
  void wire(auto& io) { io(pageFlag, list16(entries)); }
};

// A page of moving players.
struct Packet_S2C_CrossServerPlunderWarSendMoveList : Answer<Packet_S2C_CrossServerPlunderWarSendMoveList, 3751> {
  u8 pageFlag{};
  std::vector<PlunderWarMovePlayer> entries;
  void wire(auto& io) { io(pageFlag, list16(entries)); }
};

// The fights of a round.
struct Packet_S2C_CrossServerPlunderWarBattleRes : Answer<Packet_S2C_CrossServerPlunderWarBattleRes, 3752> {
  u8 value{};
  std::vector<PlunderWarBattleEntry> entries;
  void wire(auto& io) { io(value, list16(entries)); }
};

// A page of a round's plunderings.
struct Packet_S2C_CrossServerPlunderWarPlunderRes : Answer<Packet_S2C_CrossServerPlunderWarPlunderRes, 3753> {
  u8 pageFlag{};
  std::vector<PlunderWarPlunderEntry> entries;
  void wire(auto& io) { io(pageFlag, list16(entries)); }
};

// A resource calls for attention.
struct Packet_S2C_CrossServerPlunderWarResourceAttention
    : Answer<Packet_S2C_CrossServerPlunderWarResourceAttention, 3754> {
  u8 valueA{};
  u8 valueB{};
  void wire(auto& io) { io(valueA, valueB); }
};

// The state of the war.
struct Packet_S2C_CrossServerPlunderWarStatus : Answer<Packet_S2C_CrossServerPlunderWarStatus, 3755> {
  i8 status{};  // -1 in the store until the server has told
  Countdown signUpSeconds;
  u32 untilNextSignUp{};
  void wire(auto& io) { io(status, signUpSeconds, untilNextSignUp); }
};

// The wish to fight was answered.
struct Packet_S2C_CrossServerPlunderWarJoinBattle : Answer<Packet_S2C_CrossServerPlunderWarJoinBattle, 3756> {
  u8 result{};
  void wire(auto& io) { io(result); }
};

// The use of a skill was answered.
struct Packet_S2C_CrossServerPlunderWarReleaseSkill : Answer<Packet_S2C_CrossServerPlunderWarReleaseSkill, 3757> {
  u8 result{};
  u32 skillId{};
  u8 valueC{};
  u8 valueD{};
  u32 furyLeft{};
  void wire(auto& io) { io(result, skillId, valueC, valueD, furyLeft); }
};

// A page of the battle's rank.
struct Packet_S2C_CrossServerPlunderWarLoadBattleRank : Answer<Packet_S2C_CrossServerPlunderWarLoadBattleRank, 3758> {
  u8 pageFlag{};
  u8 rankingType{};
  std::vector<PlunderWarBattleRankInfo> entries;
  void wire(auto& io) { io(pageFlag, rankingType, list16(entries)); }
};

// The end of a battle.
struct Packet_S2C_CrossServerPlunderWarFightResult : Answer<Packet_S2C_CrossServerPlunderWarFightResult, 3759> {
  u8 alliance{};
  u8 winningCamp{};
  u32 credit{};
  u32 integral{};
  u32 integralRank{};
  u32 insignia{};
  u32 insigniaRank{};
  u32 soul{};
  void wire(auto& io) { io(alliance, winningCamp, credit, integral, integralRank, insignia, insigniaRank, soul); }
};

// The reward on offer was changed.
struct Packet_S2C_CrossServerPlunderWarChangeReward : Answer<Packet_S2C_CrossServerPlunderWarChangeReward, 3760> {
  double rate{};
  u32 credit{};
  u32 integral{};
  u32 soul{};
  void wire(auto& io) { io(rate, credit, integral, soul); }
};

// How many have signed up in the two brackets.
struct Packet_S2C_CrossServerPlunderWarLoadChallengeNum
    : Answer<Packet_S2C_CrossServerPlunderWarLoadChallengeNum, 3761> {
  i16 seniorCount{};
  i16 principalCount{};
  void wire(auto& io) { io(seniorCount, principalCount); }
};

// What has happened so far.
struct Packet_S2C_CrossServerPlunderWarLoadWarHistory : Answer<Packet_S2C_CrossServerPlunderWarLoadWarHistory, 3762> {
  std::vector<PlunderWarEventHistory> events;
  std::vector<PlunderWarPlunderHistory> plunders;
  std::vector<PlunderWarBattleHistory> battles;
  void wire(auto& io) { io(list16(events, 15), list16(plunders, 15), list16(battles, 15)); }
};

// The sign-up was withdrawn.
struct Packet_S2C_CrossServerPlunderWarCancelApply : Answer<Packet_S2C_CrossServerPlunderWarCancelApply, 3763> {
  u32 valueA{};
  u8 result{};
  void wire(auto& io) { io(valueA, result); }
};

// More rows of the week's rank.
struct Packet_S2C_CrossServerPlunderWarLoadWeekCreditRank
    : Answer<Packet_S2C_CrossServerPlunderWarLoadWeekCreditRank, 3764> {
  u32 ownRank{};
  u32 ownCredit{};
  std::vector<PlunderWarRank> entries;
  void wire(auto& io) { io(ownRank, ownCredit, list16(entries)); }
};

// The week's reward.
struct Packet_S2C_CrossServerPlunderWarSendWeekReward : Answer<Packet_S2C_CrossServerPlunderWarSendWeekReward, 3765> {
  u32 value{};
  void wire(auto& io) { io(value); }
};

// The event's state and its server.
struct Packet_S2C_CrossServerPlunderWarState : Answer<Packet_S2C_CrossServerPlunderWarState, 3766> {
  u8 state{};
  Str<60> text;
  void wire(auto& io) { io(state, text); }
};

// A player came onto the field.
struct Packet_S2C_CrossServerPlunderWarNewJoinPlayer : Answer<Packet_S2C_CrossServerPlunderWarNewJoinPlayer, 3767> {
  u8 isRobot{};
  u8 camp{};
  u8 channel{};
  u64 playerId{};
  Str<48> serverName;
  void wire(auto& io) { io(isRobot, camp, channel, playerId, serverName); }
};

// The player's plunderings.
struct Packet_S2C_CrossServerPlunderWarLoadPlunderTimes
    : Answer<Packet_S2C_CrossServerPlunderWarLoadPlunderTimes, 3768> {
  u32 value{};
  void wire(auto& io) { io(value); }
};

// The reward was taken.
struct Packet_S2C_CrossServerPlunderWarTakeReward : Answer<Packet_S2C_CrossServerPlunderWarTakeReward, 3769> {};

// The credits.
struct Packet_S2C_CrossServerPlunderWarSynCredit : Answer<Packet_S2C_CrossServerPlunderWarSynCredit, 3770> {
  u32 hanRes{};
  u32 hanStreak{};
  u32 panRes{};
  u32 panStreak{};
  u32 streak{};
  u32 integral{};
  u32 coolDownEnd{};
  u32 fury{};
  void wire(auto& io) { io(hanRes, hanStreak, panRes, panStreak, streak, integral, coolDownEnd, fury); }
};

// The war's clock.
struct Packet_S2C_CrossServerPlunderWarGetServerTimer : Answer<Packet_S2C_CrossServerPlunderWarGetServerTimer, 3771> {
  u32 serverTime{};
  u32 battleEnd{};
  void wire(auto& io) { io(serverTime, battleEnd); }
};

// Players who have reached the end.
struct Packet_S2C_CrossServerPlunderWarReachEndPlayers : Answer<Packet_S2C_CrossServerPlunderWarReachEndPlayers, 3772> {
  std::vector<PlunderWarEndPlayer> entries;
  void wire(auto& io) { io(list16(entries)); }
};

// The battle begins.
struct Packet_S2C_CrossServerPlunderWarBattleStart : Answer<Packet_S2C_CrossServerPlunderWarBattleStart, 3773> {};

// Who used a skill.
struct Packet_S2C_CrossServerPlunderWarSendSkillPlayer : Answer<Packet_S2C_CrossServerPlunderWarSendSkillPlayer, 3774> {
  u8 camp{};
  u8 channel{};
  u32 skillId{};
  u64 playerId{};
  Str<48> serverName;
  void wire(auto& io) { io(camp, channel, skillId, playerId, serverName); }
};

// A player was renamed.
struct Packet_S2C_CrossServerPlunderWarUpdateName : Answer<Packet_S2C_CrossServerPlunderWarUpdateName, 3775> {
  u64 playerId{};
  Str<36> playerName;
  Str<48> serverName;
  void wire(auto& io) { io(playerId, playerName, serverName); }
};

// Resource points have come back, a bit for each.
struct Packet_S2C_CrossServerPlunderWarResUpdate : Answer<Packet_S2C_CrossServerPlunderWarResUpdate, 3776> {
  u32 campOneMask{};
  u32 campTwoMask{};
  void wire(auto& io) { io(campOneMask, campTwoMask); }
};

// Four figures for each of the five resources, sent resource by resource.
struct Packet_S2C_CrossServerPlunderWarResState : Answer<Packet_S2C_CrossServerPlunderWarResState, 3777> {
  std::array<u32, 5> campOneAvailable{};
  std::array<u32, 5> campOneRespawn{};
  std::array<u32, 5> campTwoAvailable{};
  std::array<u32, 5> campTwoRespawn{};
  void wire(auto& io) {
    for (size_t i = 0; i < campOneAvailable.size(); ++i)
      io(campOneAvailable[i], campOneRespawn[i], campTwoAvailable[i], campTwoRespawn[i]);
  }
};

// The players held by a skill.
struct Packet_S2C_CrossServerPlunderWarFrozenPlayer : Answer<Packet_S2C_CrossServerPlunderWarFrozenPlayer, 3778> {
  u8 value1{};
  u8 value2{};
  u8 value3{};
  u8 value4{};
  u8 value5{};
  std::vector<PlunderWarFrozenPlayer> entries;
  void wire(auto& io) { io(value1, value2, value3, value4, value5, list16(entries)); }
};

}  // namespace Protocol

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

// 3748: The sign-up was answered.
struct Packet_S2C_CrossServerPlunderWarApplyRes : Answer<Packet_S2C_CrossServerPlunderWarApplyRes> {
  u32 valueA{};
  u8 valueB{};
  u8 result{};
  u8 valueD{};
  void wire(auto& io) { io(valueA, valueB, result, valueD); }
};

// 3749: A page of all players.
struct Packet_S2C_CrossServerPlunderWarSendAllPlayer : Answer<Packet_S2C_CrossServerPlunderWarSendAllPlayer> {
  u8 pageFlag{};
  u32 battleId{};
  std::vector<PlunderWarPlayer> entries;
  void wire(auto& io) { io(pageFlag, battleId, list16(entries)); }
};

// 3750: A page of waiting players.
struct Packet_S2C_CrossServerPlunderWarSendWaitList : Answer<Packet_S2C_CrossServerPlunderWarSendWaitList> {
  u8 pageFlag{};
  std::vector<PlunderWarWaitPlayer> entries;
  void wire(auto& io) { io(pageFlag, list16(entries)); }
};

// 3751: A page of moving players.
struct Packet_S2C_CrossServerPlunderWarSendMoveList : Answer<Packet_S2C_CrossServerPlunderWarSendMoveList> {
  u8 pageFlag{};
  std::vector<PlunderWarMovePlayer> entries;
  void wire(auto& io) { io(pageFlag, list16(entries)); }
};

// 3752: The fights of a round.
struct Packet_S2C_CrossServerPlunderWarBattleRes : Answer<Packet_S2C_CrossServerPlunderWarBattleRes> {
  u8 value{};
  std::vector<PlunderWarBattleEntry> entries;
  void wire(auto& io) { io(value, list16(entries)); }
};

// 3753: A page of a round's plunderings.
struct Packet_S2C_CrossServerPlunderWarPlunderRes : Answer<Packet_S2C_CrossServerPlunderWarPlunderRes> {
  u8 pageFlag{};
  std::vector<PlunderWarPlunderEntry> entries;
  void wire(auto& io) { io(pageFlag, list16(entries)); }
};

// 3754: A resource calls for attention.
struct Packet_S2C_CrossServerPlunderWarResourceAttention : Answer<Packet_S2C_CrossServerPlunderWarResourceAttention> {
  u8 valueA{};
  u8 valueB{};
  void wire(auto& io) { io(valueA, valueB); }
};

// 3755: The state of the war.
struct Packet_S2C_CrossServerPlunderWarStatus : Answer<Packet_S2C_CrossServerPlunderWarStatus> {
  i8 status{};  // -1 in the store until the server has told
  Countdown signUpSeconds;
  u32 untilNextSignUp{};
  void wire(auto& io) { io(status, signUpSeconds, untilNextSignUp); }
};

// 3756: The wish to fight was answered.
struct Packet_S2C_CrossServerPlunderWarJoinBattle : Answer<Packet_S2C_CrossServerPlunderWarJoinBattle> {
  u8 result{};
  void wire(auto& io) { io(result); }
};

// 3757: The use of a skill was answered.
struct Packet_S2C_CrossServerPlunderWarReleaseSkill : Answer<Packet_S2C_CrossServerPlunderWarReleaseSkill> {
  u8 result{};
  u32 skillId{};
  u8 valueC{};
  u8 valueD{};
  u32 furyLeft{};
  void wire(auto& io) { io(result, skillId, valueC, valueD, furyLeft); }
};

// 3758: A page of the battle's rank.
struct Packet_S2C_CrossServerPlunderWarLoadBattleRank : Answer<Packet_S2C_CrossServerPlunderWarLoadBattleRank> {
  u8 pageFlag{};
  u8 rankingType{};
  std::vector<PlunderWarBattleRankInfo> entries;
  void wire(auto& io) { io(pageFlag, rankingType, list16(entries)); }
};

// 3759: The end of a battle.
struct Packet_S2C_CrossServerPlunderWarFightResult : Answer<Packet_S2C_CrossServerPlunderWarFightResult> {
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

// 3760: The reward on offer was changed.
struct Packet_S2C_CrossServerPlunderWarChangeReward : Answer<Packet_S2C_CrossServerPlunderWarChangeReward> {
  double rate{};
  u32 credit{};
  u32 integral{};
  u32 soul{};
  void wire(auto& io) { io(rate, credit, integral, soul); }
};

// 3761: How many have signed up in the two brackets.
struct Packet_S2C_CrossServerPlunderWarLoadChallengeNum : Answer<Packet_S2C_CrossServerPlunderWarLoadChallengeNum> {
  i16 seniorCount{};
  i16 principalCount{};
  void wire(auto& io) { io(seniorCount, principalCount); }
};

// 3762: What has happened so far.
struct Packet_S2C_CrossServerPlunderWarLoadWarHistory : Answer<Packet_S2C_CrossServerPlunderWarLoadWarHistory> {
  std::vector<PlunderWarEventHistory> events;
  std::vector<PlunderWarPlunderHistory> plunders;
  std::vector<PlunderWarBattleHistory> battles;
  void wire(auto& io) { io(list16(events, 15), list16(plunders, 15), list16(battles, 15)); }
};

// 3763: The sign-up was withdrawn.
struct Packet_S2C_CrossServerPlunderWarCancelApply : Answer<Packet_S2C_CrossServerPlunderWarCancelApply> {
  u32 valueA{};
  u8 result{};
  void wire(auto& io) { io(valueA, result); }
};

// 3764: More rows of the week's rank.
struct Packet_S2C_CrossServerPlunderWarLoadWeekCreditRank : Answer<Packet_S2C_CrossServerPlunderWarLoadWeekCreditRank> {
  u32 ownRank{};
  u32 ownCredit{};
  std::vector<PlunderWarRank> entries;
  void wire(auto& io) { io(ownRank, ownCredit, list16(entries)); }
};

// 3765: The week's reward.
struct Packet_S2C_CrossServerPlunderWarSendWeekReward : Answer<Packet_S2C_CrossServerPlunderWarSendWeekReward> {
  u32 value{};
  void wire(auto& io) { io(value); }
};

// 3766: The event's state and its server.
struct Packet_S2C_CrossServerPlunderWarState : Answer<Packet_S2C_CrossServerPlunderWarState> {
  u8 state{};
  Str<60> text;
  void wire(auto& io) { io(state, text); }
};

// 3767: A player came onto the field.
struct Packet_S2C_CrossServerPlunderWarNewJoinPlayer : Answer<Packet_S2C_CrossServerPlunderWarNewJoinPlayer> {
  u8 isRobot{};
  u8 camp{};
  u8 channel{};
  u64 playerId{};
  Str<48> serverName;
  void wire(auto& io) { io(isRobot, camp, channel, playerId, serverName); }
};

// 3768: The player's plunderings.
struct Packet_S2C_CrossServerPlunderWarLoadPlunderTimes : Answer<Packet_S2C_CrossServerPlunderWarLoadPlunderTimes> {
  u32 value{};
  void wire(auto& io) { io(value); }
};

// 3769: The reward was taken.
struct Packet_S2C_CrossServerPlunderWarTakeReward : Answer<Packet_S2C_CrossServerPlunderWarTakeReward> {};

// 3770: The credits.
struct Packet_S2C_CrossServerPlunderWarSynCredit : Answer<Packet_S2C_CrossServerPlunderWarSynCredit> {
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

// 3771: The war's clock.
struct Packet_S2C_CrossServerPlunderWarGetServerTimer : Answer<Packet_S2C_CrossServerPlunderWarGetServerTimer> {
  u32 serverTime{};
  u32 battleEnd{};
  void wire(auto& io) { io(serverTime, battleEnd); }
};

// 3772: Players who have reached the end.
struct Packet_S2C_CrossServerPlunderWarReachEndPlayers : Answer<Packet_S2C_CrossServerPlunderWarReachEndPlayers> {
  std::vector<PlunderWarEndPlayer> entries;
  void wire(auto& io) { io(list16(entries)); }
};

// 3773: The battle begins.
struct Packet_S2C_CrossServerPlunderWarBattleStart : Answer<Packet_S2C_CrossServerPlunderWarBattleStart> {};

// 3774: Who used a skill.
struct Packet_S2C_CrossServerPlunderWarSendSkillPlayer : Answer<Packet_S2C_CrossServerPlunderWarSendSkillPlayer> {
  u8 camp{};
  u8 channel{};
  u32 skillId{};
  u64 playerId{};
  Str<48> serverName;
  void wire(auto& io) { io(camp, channel, skillId, playerId, serverName); }
};

// 3775: A player was renamed.
struct Packet_S2C_CrossServerPlunderWarUpdateName : Answer<Packet_S2C_CrossServerPlunderWarUpdateName> {
  u64 playerId{};
  Str<36> playerName;
  Str<48> serverName;
  void wire(auto& io) { io(playerId, playerName, serverName); }
};

// 3776: Resource points have come back, a bit for each.
struct Packet_S2C_CrossServerPlunderWarResUpdate : Answer<Packet_S2C_CrossServerPlunderWarResUpdate> {
  u32 campOneMask{};
  u32 campTwoMask{};
  void wire(auto& io) { io(campOneMask, campTwoMask); }
};

// 3777: Four figures for each of the five resources, sent resource by resource.
struct Packet_S2C_CrossServerPlunderWarResState : Answer<Packet_S2C_CrossServerPlunderWarResState> {
  std::array<u32, 5> campOneAvailable{};
  std::array<u32, 5> campOneRespawn{};
  std::array<u32, 5> campTwoAvailable{};
  std::array<u32, 5> campTwoRespawn{};
  void wire(auto& io) {
    for (size_t i = 0; i < campOneAvailable.size(); ++i)
      io(campOneAvailable[i], campOneRespawn[i], campTwoAvailable[i], campTwoRespawn[i]);
  }
};

// 3778: The players held by a skill.
struct Packet_S2C_CrossServerPlunderWarFrozenPlayer : Answer<Packet_S2C_CrossServerPlunderWarFrozenPlayer> {
  u8 value1{};
  u8 value2{};
  u8 value3{};
  u8 value4{};
  u8 value5{};
  std::vector<PlunderWarFrozenPlayer> entries;
  void wire(auto& io) { io(value1, value2, value3, value4, value5, list16(entries)); }
};

}  // namespace Protocol

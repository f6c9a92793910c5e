#pragma once

// The world city war: battles, plots, scourges, phases, ranks and rewards.

#include "protocol/wire.h"

namespace Protocol {

// A master's declaration of battle.
struct WorldCityBattleApplyInfo {
  u32 masterId{};
  u32 applyTime{};
  void wire(auto& io) { io(masterId, applyTime); }
};

// A city's defence as the battles start.
struct WorldCityDefense {
  i16 cityId{};
  i16 defenceAdd{};
  i16 state{};
  void wire(auto& io) { io(cityId, defenceAdd, state); }
};

// A running battle.
struct WorldCityBattleFieldInfo {
  u16 cityId{};
  u16 fieldMaster{};
  u16 battleFigure{};
  u32 fieldD{};
  void wire(auto& io) { io(cityId, fieldMaster, battleFigure, fieldD); }
};

// A plot in effect.
struct WorldCityPlotInfo {
  u32 kind{};  // the plot's id
  u32 endTime{};
  u32 target{};  // a city
  void wire(auto& io) { io(kind, endTime, target); }
};

// A master's power.
struct WorldCityPowerInfo {
  double deviation{};  // from the average: a strong side is held back, a weak one helped
  u32 powerB{};
  u32 playerCount{};
  void wire(auto& io) { io(deviation, powerB, playerCount); }
};

// A disaster in a city.
struct WorldCityScourgeInfo {
  u32 cityId{};
  u32 eventId{};
  u32 announce{};  // not 0 until it was told in the chat
  void wire(auto& io) { io(cityId, eventId, announce); }
};

// A player waiting on a battlefield.
struct WorldCityPlayer {
  Str<36> name;
  Str<30> server;
  u32 value{};
  u8 flagA{};
  u8 flagB{};
  void wire(auto& io) { io(name, server, value, flagA, flagB); }
};

// A player fighting on a battlefield.
struct WorldCityBattlePlayer {
  Str<36> name;
  Str<30> server;
  Str<36> generalName;
  u32 generalId{};
  u32 power{};
  u32 formationId{};
  u8 step{};
  u8 bonusA{};
  u8 bonusB{};
  u8 battleNum{};
  void wire(auto& io) { io(name, server, generalName, generalId, power, formationId, step, bonusA, bonusB, battleNum); }
};

// A row of the rank.
struct WorldCityRank {
  Str<36> name;
  Str<30> server;
  u32 side{};
  u32 score{};
  void wire(auto& io) { io(name, server, side, score); }
};

// A message left for a master's followers.
struct WorldCityMsgInfo {
  u32 cityId{};
  u32 msgB{};
  Str<36> senderName;
  Str<30> senderServer;
  Str<135> text;
  void wire(auto& io) { io(cityId, msgB, senderName, senderServer, text); }
};

// A line of the war's reports.
struct WorldCityBattleReport {
  u32 time{};
  u16 year{};
  u16 season{};
  std::string reportText;
  void wire(auto& io) { io(time, year, season, text(reportText, 362)); }
};

// One more report.
struct Packet_S2C_WorldCityBattleReport : Answer<Packet_S2C_WorldCityBattleReport, 3296>, WorldCityBattleReport {
  using WorldCityBattleReport::wire;
};

// The player declared a battle.
struct Packet_S2C_WorldCityBattleApply : Answer<Packet_S2C_WorldCityBattleApply, 3298> {
  u32 masterId{};
  u32 cityId{};
  u32 applyType{};  // 1 when it was paid for
  u32 applyTime{};
  void wire(auto& io) { io(masterId, cityId, applyType, applyTime); }
};

// Somebody declared a battle.
struct Packet_S2C_WorldCityBattleApplyNotify : Answer<Packet_S2C_WorldCityBattleApplyNotify, 3299> {
  u32 masterId{};
  u32 cityId{};
  u32 applyTime{};
  void wire(auto& io) { io(masterId, cityId, applyTime); }
};

// The running battles.
struct Packet_S2C_WorldCityBattleFieldInfo : Answer<Packet_S2C_WorldCityBattleFieldInfo, 3303> {
  std::vector<WorldCityBattleFieldInfo> fields;
  void wire(auto& io) { io(list16(fields)); }
};

// The declarations against one city.
struct Packet_S2C_WorldCityBattleApplyInfo : Answer<Packet_S2C_WorldCityBattleApplyInfo, 3308> {
  u32 cityId{};
  std::vector<WorldCityBattleApplyInfo> applies;
  void wire(auto& io) { io(cityId, list16(applies)); }
};

// A page of reports.
struct Packet_S2C_WorldCityBattleReportList : Answer<Packet_S2C_WorldCityBattleReportList, 3314> {
  i32 page{};  // -1 on the last
  std::vector<WorldCityBattleReport> reports;
  void wire(auto& io) { io(page, list16(reports)); }
};

// One side of a battlefield.
struct Packet_S2C_WorldCityBattlePlayer : Answer<Packet_S2C_WorldCityBattlePlayer, 3315> {
  u32 battleKey{};
  u8 side{};
  u32 masterId{};
  u32 playersLeft{};
  u32 playersInAll{};
  std::vector<WorldCityPlayer> players;
  std::vector<WorldCityBattlePlayer> fighters;
  void wire(auto& io) {
    io(battleKey, side, masterId, playersLeft, playersInAll, list16(players, 9), list16(fighters, 10));
  }
};

// A battle has ended.
struct Packet_S2C_WorldCityBattleOver : Answer<Packet_S2C_WorldCityBattleOver, 3316> {
  u32 result{};
  u32 cityId{};
  u32 defence{};
  void wire(auto& io) { io(result, cityId, defence); }
};

// A city has fallen.
struct Packet_S2C_WorldCityChangeMaster : Answer<Packet_S2C_WorldCityChangeMaster, 3317> {
  u32 cityId{};
  u32 newMaster{};
  u32 changeExtra{};
  u32 defence{};
  u32 battleState{};
  void wire(auto& io) { io(cityId, newMaster, changeExtra, defence, battleState); }
};

// One fight of a battle.
struct Packet_S2C_WorldCityBattleResult : Answer<Packet_S2C_WorldCityBattleResult, 3318> {
  u16 attackerWon{};
  u32 attackersLeft{};
  u32 defendersLeft{};
  u64 reportId{};
  Str<30> reportServer;
  Str<36> attackerName;
  Str<30> attackerServer;
  u32 attackerGeneral{};
  u32 attackerFights{};
  Str<36> defenderName;
  Str<30> defenderServer;
  u32 defenderGeneral{};
  u32 defenderFights{};
  u32 attackerDamage{};
  u32 defenderDamage{};
  void wire(auto& io) {
    io(attackerWon, attackersLeft, defendersLeft, reportId, reportServer, attackerName, attackerServer, attackerGeneral,
       attackerFights, defenderName, defenderServer, defenderGeneral, defenderFights, attackerDamage, defenderDamage);
  }
};

// Players step up on a battlefield.
struct Packet_S2C_WorldCityBattlePlayerAlternate : Answer<Packet_S2C_WorldCityBattlePlayerAlternate, 3319> {
  u8 fighterMask{};
  u8 playerMask{};
  std::array<WorldCityBattlePlayer, 2> fighters{};  // one for each of the mask's two low bits, filled from the first
  std::array<WorldCityPlayer, 2> players{};
  void wire(auto& io) {
    io(fighterMask, playerMask);
    for (int i = 0; i < (fighterMask & 1) + (fighterMask >> 1 & 1); ++i) io(fighters[i]);
    for (int i = 0; i < (playerMask & 1) + (playerMask >> 1 & 1); ++i) io(players[i]);
  }
};

// The declared battles begin.
struct Packet_S2C_WorldCityBattleStart : Answer<Packet_S2C_WorldCityBattleStart, 3321> {
  u8 startType{};
  u32 startTime{};
  std::vector<WorldCityDefense> cities;
  void wire(auto& io) { io(startType, startTime, list16(cities)); }
};

// A master is out of the war.
struct Packet_S2C_WorldCityMasterLost : Answer<Packet_S2C_WorldCityMasterLost, 3322> {
  u32 winnerSide{};
  u32 lostSide{};
  void wire(auto& io) { io(winnerSide, lostSide); }
};

// The rank.
struct Packet_S2C_WorldCityRankList : Answer<Packet_S2C_WorldCityRankList, 3323> {
  u32 rankHeadA{};
  u32 page{};
  u32 pageCount{};
  u32 ownRank{};
  WorldCityRank own;
  std::vector<WorldCityRank> ranks;
  void wire(auto& io) { io(rankHeadA, page, pageCount, ownRank, own, list16(ranks, 10)); }
};

// A message of the war.
struct Packet_S2C_WorldCityMsg : Answer<Packet_S2C_WorldCityMsg, 3324> {
  u32 cityId{};
  i32 msgValue{};  // -1 for none
  u32 resId{};
  std::string text;
  void wire(auto& io) { io(cityId, msgValue, resId, Protocol::text(text, 90)); }
};

// The war is being prepared.
struct Packet_S2C_WorldCityPrepare : Answer<Packet_S2C_WorldCityPrepare, 3326> {
  u32 seconds{};
  Stamp receivedAt;
  u32 masterId{};
  void wire(auto& io) { io(seconds, receivedAt, masterId); }
  // Seconds left to prepare, at least 0.
  i64 getDelTime() const { return Countdown{seconds, receivedAt}.left(); }
};

// The clock of a battle.
struct Packet_S2C_WorldCityBattleStartCurTime : Answer<Packet_S2C_WorldCityBattleStartCurTime, 3327> {
  u32 cityId{};
  u32 secondsLeft{};
  Stamp receivedAt;
  u32 phase{};
  u32 started{};
  void wire(auto& io) { io(cityId, secondsLeft, receivedAt, phase, started); }
};

// The war is over.
struct Packet_S2C_WorldCityOver : Answer<Packet_S2C_WorldCityOver, 3328> {
  u32 winnerMaster{};
  u32 overB{};
  u32 overC{};
  u32 overValue{};
  void wire(auto& io) { io(winnerMaster, overB, overC, overValue); }
};

// The war is about to end.
struct Packet_S2C_WorldCityCountDown : Answer<Packet_S2C_WorldCityCountDown, 3329> {
  u32 seconds{};
  Stamp receivedAt;
  void wire(auto& io) { io(seconds, receivedAt); }
  i64 left() const { return Countdown{seconds, receivedAt}.left(); }
};

// A reward was drawn.
struct Packet_S2C_WorldCityRewardGain : Answer<Packet_S2C_WorldCityRewardGain, 3331> {
  u32 value1{};
  u32 value2{};
  u32 value3{};
  u32 value4{};
  void wire(auto& io) { io(value1, value2, value3, value4); }
};

// Messages left for a master's followers.
struct Packet_S2C_WorldCityLeaveMsgInfo : Answer<Packet_S2C_WorldCityLeaveMsgInfo, 3334> {
  u32 masterId{};
  std::vector<WorldCityMsgInfo> messages;
  void wire(auto& io) { io(masterId, list16(messages, 3)); }
};

// A reward is on offer.
struct Packet_S2C_WorldCityRewardIndex : Answer<Packet_S2C_WorldCityRewardIndex, 3335> {
  u32 rewardType{};  // 0 LH, 1 TY, 2 SL
  u32 rank{};
  u32 warType{};
  u32 contribution{};
  void wire(auto& io) { io(rewardType, rank, warType, contribution); }
};

// When the war starts.
struct Packet_S2C_WorldCityIsStart : Answer<Packet_S2C_WorldCityIsStart, 3337> {
  u32 seconds{};
  Stamp receivedAt;
  void wire(auto& io) { io(seconds, receivedAt); }
  // Seconds until it does, at least 0.
  i64 getStartTime() const { return Countdown{seconds, receivedAt}.left(); }
};

// The player's plot was answered.
struct Packet_S2C_WorldCityUsePlot : Answer<Packet_S2C_WorldCityUsePlot, 3338> {
  u32 result{};
  u32 plotA{};
  u32 kind{};
  u32 plotB{};
  u32 target{};
  void wire(auto& io) { io(result, plotA, kind, plotB, target); }
};

// A plot hit a city.
struct Packet_S2C_WorldCityUsePlotSync : Answer<Packet_S2C_WorldCityUsePlotSync, 3339> {
  u32 user{};
  u32 kind{};
  u32 syncExtra{};
  u32 cityId{};
  void wire(auto& io) { io(user, kind, syncExtra, cityId); }
};

// The player's plots in effect.
struct Packet_S2C_WorldCityPlotList : Answer<Packet_S2C_WorldCityPlotList, 3340> {
  std::vector<WorldCityPlotInfo> plots;
  void wire(auto& io) { io(list16(plots)); }
};

// A player betrayed his master.
struct Packet_S2C_WorldCityBetrayalMaster : Answer<Packet_S2C_WorldCityBetrayalMaster, 3342> {
  u32 betrayA{};
  u32 master{};
  Str<36> playerName;
  Str<30> playerServer;
  void wire(auto& io) { io(betrayA, master, playerName, playerServer); }
};

// A wall was hit.
struct Packet_S2C_WorldCityBattleAttackWall : Answer<Packet_S2C_WorldCityBattleAttackWall, 3344> {
  u32 wallA{};
  Str<36> attackerName;
  Str<30> attackerServer;
  u32 generalId{};
  u16 damage{};
  void wire(auto& io) { io(wallA, attackerName, attackerServer, generalId, damage); }
};

// The step a battle has reached.
struct Packet_S2C_WorldCityBattleStepSync : Answer<Packet_S2C_WorldCityBattleStepSync, 3345> {
  u32 step{};
  void wire(auto& io) { io(step); }
};

// The masters' powers.
struct Packet_S2C_WorldCityUpdateMasterPower : Answer<Packet_S2C_WorldCityUpdateMasterPower, 3346> {
  std::vector<WorldCityPowerInfo> powers;
  void wire(auto& io) { io(list16(powers, 6)); }
};

// Battle orders were bought.
struct Packet_S2C_WorldCityBattleOrderBuy : Answer<Packet_S2C_WorldCityBattleOrderBuy, 3347> {
  u32 orders{};
  u32 orderBuyCount{};
  void wire(auto& io) { io(orders, orderBuyCount); }
};

// A request was refused.
struct Packet_S2C_WorldCityErrInfo : Answer<Packet_S2C_WorldCityErrInfo, 3348> {
  u32 errorCode{};
  void wire(auto& io) { io(errorCode); }
};

// What a plot's contribution is multiplied by.
struct Packet_S2C_WorldCityAssizesCritical : Answer<Packet_S2C_WorldCityAssizesCritical, 3349> {
  u32 multiplier{};
  void wire(auto& io) { io(multiplier); }
};

// The war's settings.
struct Packet_S2C_WorldCitySettingInfo : Answer<Packet_S2C_WorldCitySettingInfo, 3350> {
  u32 settingA{};
  u32 settingB{};
  u32 settingC{};
  Str<1800> text;
  void wire(auto& io) { io(settingA, settingB, settingC, text); }
};

// The disasters.
struct Packet_S2C_WorldCityScourgeInfo : Answer<Packet_S2C_WorldCityScourgeInfo, 3351> {
  u32 freeSearchesUsed{};
  u32 paidSearchesUsed{};
  std::vector<WorldCityScourgeInfo> scourges;
  void wire(auto& io) { io(freeSearchesUsed, paidSearchesUsed, list16(scourges, 5)); }
};

// A disaster was fought.
struct Packet_S2C_WorldCityBattleScourge : Answer<Packet_S2C_WorldCityBattleScourge, 3352> {
  u32 cityId{};
  u32 quick{};
  void wire(auto& io) { io(cityId, quick); }
};

struct Packet_S2C_WorldCityStart : Answer<Packet_S2C_WorldCityStart, 3336> {};

struct Packet_S2C_WorldCityBattleCellSave : Answer<Packet_S2C_WorldCityBattleCellSave, 3358> {};

}  // namespace Protocol

#pragma once

// Countries of several servers fight over eight maps of 12 by 12 cells.

#include "protocol/wire.h"

namespace Protocol {

// A cell of a map.
struct Cell {
  u8 mapId{};
  u8 row{};
  u8 column{};
  u8 countryId{};
  u16 armies{};
  u8 value3{};
  void wire(auto& io) { io(mapId, row, column, countryId, armies, value3); }
};

// A row of the credit or the beat rank.
struct RankItem {
  u32 value{};
  Str<36> accountName;
  u8 countryId{};
  void wire(auto& io) { io(value, accountName, countryId); }
};

// Who holds a map, and its defence.
struct CrossServerBattleMap {
  u8 mapId{};
  u8 countryId{};
  u32 defenseVolumn{};
  void wire(auto& io) { io(mapId, countryId, defenseVolumn); }
};

// How a country fared.
struct CrossServerBattleCountryResult {
  u8 countryId{};
  u8 result{};
  void wire(auto& io) { io(countryId, result); }
};

struct CrossServerBattleTask {
  u8 taskId{};
  u8 percent{};
  u8 rewardTaken{};
  void wire(auto& io) { io(taskId, percent, rewardTaken); }
};

// What a battle brought the player.
struct CrossServerBattleGains {
  u32 countryCredit{};
  u32 playerCredit{};
  u32 creditRank{};
  u32 winningNumber{};
  u32 beatRank{};
  u32 soul{};
  u32 politicalAchievement{};
  u32 bonus{};
  void wire(auto& io) {
    io(countryCredit, playerCredit, creditRank, winningNumber, beatRank, soul, politicalAchievement, bonus);
  }
};

// Where the player starts and what he has.
struct Packet_S2C_CrossServerBattleAttendResponse : Answer<Packet_S2C_CrossServerBattleAttendResponse, 2697> {
  u8 ret{};
  u8 mapId{};
  u8 x{};
  u8 y{};
  u32 credit{};
  u32 countryCredit{};
  u32 coolTime{};
  u8 attackLevel{};
  u8 defenseLevel{};
  u8 buffLevel{};
  std::vector<u8> skillIds;
  void wire(auto& io) {
    io(ret, mapId, x, y, credit, countryCredit, coolTime, attackLevel, defenseLevel, buffLevel, list8(skillIds));
  }
};

// A player went from one cell to another.
struct Packet_S2C_CrossServerBattleUpdatePlayerResponse
    : Answer<Packet_S2C_CrossServerBattleUpdatePlayerResponse, 2698> {
  u8 fromMapId{};
  u8 fromX{};
  u8 fromY{};
  u32 fromSize{};
  u8 toMapId{};
  u8 toX{};
  u8 toY{};
  u32 toSize{};
  u8 countryId{};
  u8 isSelf{};
  void wire(auto& io) { io(fromMapId, fromX, fromY, fromSize, toMapId, toX, toY, toSize, countryId, isSelf); }
};

// The player's move was answered.
struct Packet_S2C_CrossServerBattleMoveResponse : Answer<Packet_S2C_CrossServerBattleMoveResponse, 2699> {
  u8 ret{};
  u8 fightStatus{};
  u8 fightResult{};
  Str<36> name;
  void wire(auto& io) { io(ret, fightStatus, fightResult, name); }
};

// Two players fought.
struct Packet_S2C_CrossServerBattleFightNotice : Answer<Packet_S2C_CrossServerBattleFightNotice, 2700> {
  Str<30> attackerServerID;
  Str<36> attackerName;
  Str<30> defenserServerId;
  Str<36> defenserName;
  u8 fightResult{};
  u64 reportId{};
  void wire(auto& io) { io(attackerServerID, attackerName, defenserServerId, defenserName, fightResult, reportId); }
};

// A map's city was hit or taken.
struct Packet_S2C_CrossServerBattleUpdateCity : Answer<Packet_S2C_CrossServerBattleUpdateCity, 2701> {
  u8 mapId{};
  u32 defenseVolumn{};
  u8 costSoldier{};
  Str<36> updaterName;
  u8 updaterCountryId{};
  void wire(auto& io) { io(mapId, defenseVolumn, costSoldier, updaterName, updaterCountryId); }
};

// A player keeps winning.
struct Packet_S2C_CrossServerBattleContinuousBeat : Answer<Packet_S2C_CrossServerBattleContinuousBeat, 2702> {
  u16 number{};
  Str<36> accountName;
  void wire(auto& io) { io(number, accountName); }
};

// A winning streak was ended.
struct Packet_S2C_CrossServerBattleTerminateContinuousBeat
    : Answer<Packet_S2C_CrossServerBattleTerminateContinuousBeat, 2703> {
  u16 number{};
  Str<36> terminatorName;
  Str<36> terminateeName;
  void wire(auto& io) { io(number, terminatorName, terminateeName); }
};

// The battle is over.
struct Packet_S2C_CrossServerBattleResult : Answer<Packet_S2C_CrossServerBattleResult, 2705> {
  u8 isFinal{};
  std::vector<CrossServerBattleCountryResult> results;
  void wire(auto& io) { io(isFinal, list8(results)); }
};

// A map changed hands.
struct Packet_S2C_CrossServerBattleMasterChange : Answer<Packet_S2C_CrossServerBattleMasterChange, 2706> {
  u32 value{};
  void wire(auto& io) { io(value); }
};

// A player left.
struct Packet_S2C_CrossServerBattlePlayerLeave : Answer<Packet_S2C_CrossServerBattlePlayerLeave, 2707> {
  Str<36> accountName;
  void wire(auto& io) { io(accountName); }
};

// The purchase of a skill was answered.
struct Packet_S2C_CrossServerBattlePurchaseSkillResponse
    : Answer<Packet_S2C_CrossServerBattlePurchaseSkillResponse, 2708> {
  u8 ret{};
  u8 skillId{};
  void wire(auto& io) { io(ret, skillId); }
};

// The use of a skill was answered.
struct Packet_S2C_CrossServerBattleUseSkillResponse : Answer<Packet_S2C_CrossServerBattleUseSkillResponse, 2709> {
  u8 ret{};
  u8 skillId{};
  Str<20> text;
  void wire(auto& io) { io(ret, skillId, text); }
};

// The reward of one battle.
struct Packet_S2C_CrossServerBattleReward : Answer<Packet_S2C_CrossServerBattleReward, 2710>, CrossServerBattleGains {
  using CrossServerBattleGains::wire;
};

// Inspiration was answered.
struct Packet_S2C_CrossServerBattleInspireResponse : Answer<Packet_S2C_CrossServerBattleInspireResponse, 2712> {
  u8 res{};
  u8 attackLevel{};
  u8 defenseLevel{};
  void wire(auto& io) { io(res, attackLevel, defenseLevel); }
};

// A skill was won.
struct Packet_S2C_CrossServerBattleSkillReward : Answer<Packet_S2C_CrossServerBattleSkillReward, 2713> {
  u8 skillId{};
  void wire(auto& io) { io(skillId); }
};

// A country's credit.
struct Packet_S2C_CrossServerBattleCountryCredit : Answer<Packet_S2C_CrossServerBattleCountryCredit, 2714> {
  u8 countryId{};
  u32 credit{};
  void wire(auto& io) { io(countryId, credit); }
};

// The player's soldiers.
struct Packet_S2C_CrossServerBattleSoldierNumber : Answer<Packet_S2C_CrossServerBattleSoldierNumber, 2715> {
  u32 number{};
  void wire(auto& io) { io(number); }
};

// Opens the field, whose cells follow.
struct Packet_S2C_CrossServerBattleFieldBegin : Answer<Packet_S2C_CrossServerBattleFieldBegin, 2716> {
  u32 battleLeftTime{};
  Stamp receivedAt;
  std::array<CrossServerBattleMap, 7> maps{};
  void wire(auto& io) { io(battleLeftTime, receivedAt, maps); }
  i64 left() const { return Countdown{battleLeftTime, receivedAt}.left(); }
};

// A page of cells.
struct Packet_S2C_CrossServerBattleFieldCell : Answer<Packet_S2C_CrossServerBattleFieldCell, 2717> {
  std::vector<Cell> cells;
  void wire(auto& io) { io(list16(cells)); }
};

// Whether there is a battle today.
struct Packet_S2C_CrossServerBattleInquireResponse : Answer<Packet_S2C_CrossServerBattleInquireResponse, 2719> {
  u8 isWarOpenToday{};
  void wire(auto& io) { io(isWarOpenToday); }
};

// Both ranks and the player's places.
struct Packet_S2C_CrossServerBattleRankResponse : Answer<Packet_S2C_CrossServerBattleRankResponse, 2720> {
  std::vector<RankItem> creditRank;
  std::vector<RankItem> beatRank;
  u32 credit{};
  u32 myCreditRank{};
  u32 beatNumber{};
  u32 myBeatRank{};
  void wire(auto& io) {
    for (auto* rows : {&creditRank, &beatRank}) {
      // A rank of fewer than ten rows is filled up with records that mean nothing.
      auto count = static_cast<u8>(rows->size());
      io(count, items(*rows, count, 10));
      RankItem filler;
      for (size_t i = count; i < 10; ++i) io(filler);
    }
    io(credit, myCreditRank, beatNumber, myBeatRank);
  }
};

// A request was refused.
struct Packet_S2C_CrossServerBattleErrorMessage : Answer<Packet_S2C_CrossServerBattleErrorMessage, 2721> {
  u8 errorCode{};
  void wire(auto& io) { io(errorCode); }
};

// A player laid fire.
struct Packet_S2C_CrossServerBattleBurnNotice : Answer<Packet_S2C_CrossServerBattleBurnNotice, 2722> {
  Str<36> accountName;
  void wire(auto& io) { io(accountName); }
};

// The reward of the last battle.
struct Packet_S2C_CrossServerBattleFinalReward : Answer<Packet_S2C_CrossServerBattleFinalReward, 2723>,
                                                 CrossServerBattleGains {
  using CrossServerBattleGains::wire;
};

// The player's tasks.
struct Packet_S2C_CrossServerBattleTasks : Answer<Packet_S2C_CrossServerBattleTasks, 2724> {
  std::vector<CrossServerBattleTask> tasks;
  void wire(auto& io) { io(list16(tasks)); }
};

// A task was rewarded.
struct Packet_S2C_CrossServerBattleTakeTaskRewardResponse
    : Answer<Packet_S2C_CrossServerBattleTakeTaskRewardResponse, 2725> {
  u8 taskId{};
  u8 ret{};
  void wire(auto& io) { io(taskId, ret); }
};

}  // namespace Protocol

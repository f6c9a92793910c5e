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

// 2697: Where the player starts and what he has.
struct Packet_S2C_CrossServerBattleAttendResponse : Answer<Packet_S2C_CrossServerBattleAttendResponse> {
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

// 2698: A player went from one cell to another.
struct Packet_S2C_CrossServerBattleUpdatePlayerResponse : Answer<Packet_S2C_CrossServerBattleUpdatePlayerResponse> {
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

// 2699: The player's move was answered.
struct Packet_S2C_CrossServerBattleMoveResponse : Answer<Packet_S2C_CrossServerBattleMoveResponse> {
  u8 ret{};
  u8 fightStatus{};
  u8 fightResult{};
  Str<36> name;
  void wire(auto& io) { io(ret, fightStatus, fightResult, name); }
};

// 2700: Two players fought.
struct Packet_S2C_CrossServerBattleFightNotice : Answer<Packet_S2C_CrossServerBattleFightNotice> {
  Str<30> attackerServerID;
  Str<36> attackerName;
  Str<30> defenserServerId;
  Str<36> defenserName;
  u8 fightResult{};
  u64 reportId{};
  void wire(auto& io) { io(attackerServerID, attackerName, defenserServerId, defenserName, fightResult, reportId); }
};

// 2701: A map's city was hit or taken.
struct Packet_S2C_CrossServerBattleUpdateCity : Answer<Packet_S2C_CrossServerBattleUpdateCity> {
  u8 mapId{};
  u32 defenseVolumn{};
  u8 costSoldier{};
  Str<36> updaterName;
  u8 updaterCountryId{};
  void wire(auto& io) { io(mapId, defenseVolumn, costSoldier, updaterName, updaterCountryId); }
};

// 2702: A player keeps winning.
struct Packet_S2C_CrossServerBattleContinuousBeat : Answer<Packet_S2C_CrossServerBattleContinuousBeat> {
  u16 number{};
  Str<36> accountName;
  void wire(auto& io) { io(number, accountName); }
};

// 2703: A winning streak was ended.
struct Packet_S2C_CrossServerBattleTerminateContinuousBeat
    : Answer<Packet_S2C_CrossServerBattleTerminateContinuousBeat> {
  u16 number{};
  Str<36> terminatorName;
  Str<36> terminateeName;
  void wire(auto& io) { io(number, terminatorName, terminateeName); }
};

// 2705: The battle is over.
struct Packet_S2C_CrossServerBattleResult : Answer<Packet_S2C_CrossServerBattleResult> {
  u8 isFinal{};
  std::vector<CrossServerBattleCountryResult> results;
  void wire(auto& io) { io(isFinal, list8(results)); }
};

// 2706: A map changed hands.
struct Packet_S2C_CrossServerBattleMasterChange : Answer<Packet_S2C_CrossServerBattleMasterChange> {
  u32 value{};
  void wire(auto& io) { io(value); }
};

// 2707: A player left.
struct Packet_S2C_CrossServerBattlePlayerLeave : Answer<Packet_S2C_CrossServerBattlePlayerLeave> {
  Str<36> accountName;
  void wire(auto& io) { io(accountName); }
};

// 2708: The purchase of a skill was answered.
struct Packet_S2C_CrossServerBattlePurchaseSkillResponse : Answer<Packet_S2C_CrossServerBattlePurchaseSkillResponse> {
  u8 ret{};
  u8 skillId{};
  void wire(auto& io) { io(ret, skillId); }
};

// 2709: The use of a skill was answered.
struct Packet_S2C_CrossServerBattleUseSkillResponse : Answer<Packet_S2C_CrossServerBattleUseSkillResponse> {
  u8 ret{};
  u8 skillId{};
  Str<20> text;
  void wire(auto& io) { io(ret, skillId, text); }
};

// 2710: The reward of one battle.
struct Packet_S2C_CrossServerBattleReward : Answer<Packet_S2C_CrossServerBattleReward>, CrossServerBattleGains {
  using CrossServerBattleGains::wire;
};

// 2712: Inspiration was answered.
struct Packet_S2C_CrossServerBattleInspireResponse : Answer<Packet_S2C_CrossServerBattleInspireResponse> {
  u8 res{};
  u8 attackLevel{};
  u8 defenseLevel{};
  void wire(auto& io) { io(res, attackLevel, defenseLevel); }
};

// 2713: A skill was won.
struct Packet_S2C_CrossServerBattleSkillReward : Answer<Packet_S2C_CrossServerBattleSkillReward> {
  u8 skillId{};
  void wire(auto& io) { io(skillId); }
};

// 2714: A country's credit.
struct Packet_S2C_CrossServerBattleCountryCredit : Answer<Packet_S2C_CrossServerBattleCountryCredit> {
  u8 countryId{};
  u32 credit{};
  void wire(auto& io) { io(countryId, credit); }
};

// 2715: The player's soldiers.
struct Packet_S2C_CrossServerBattleSoldierNumber : Answer<Packet_S2C_CrossServerBattleSoldierNumber> {
  u32 number{};
  void wire(auto& io) { io(number); }
};

// 2716: Opens the field, whose cells follow.
struct Packet_S2C_CrossServerBattleFieldBegin : Answer<Packet_S2C_CrossServerBattleFieldBegin> {
  u32 battleLeftTime{};
  Stamp receivedAt;
  std::array<CrossServerBattleMap, 7> maps{};
  void wire(auto& io) { io(battleLeftTime, receivedAt, maps); }
  i64 left() const { return Countdown{battleLeftTime, receivedAt}.left(); }
};

// 2717: A page of cells.
struct Packet_S2C_CrossServerBattleFieldCell : Answer<Packet_S2C_CrossServerBattleFieldCell> {
  std::vector<Cell> cells;
  void wire(auto& io) { io(list16(cells)); }
};

// 2719: Whether there is a battle today.
struct Packet_S2C_CrossServerBattleInquireResponse : Answer<Packet_S2C_CrossServerBattleInquireResponse> {
  u8 isWarOpenToday{};
  void wire(auto& io) { io(isWarOpenToday); }
};

// 2720: Both ranks and the player's places.
struct Packet_S2C_CrossServerBattleRankResponse : Answer<Packet_S2C_CrossServerBattleRankResponse> {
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

// 2721: A request was refused.
struct Packet_S2C_CrossServerBattleErrorMessage : Answer<Packet_S2C_CrossServerBattleErrorMessage> {
  u8 errorCode{};
  void wire(auto& io) { io(errorCode); }
};

// 2722: A player laid fire.
struct Packet_S2C_CrossServerBattleBurnNotice : Answer<Packet_S2C_CrossServerBattleBurnNotice> {
  Str<36> accountName;
  void wire(auto& io) { io(accountName); }
};

// 2723: The reward of the last battle.
struct Packet_S2C_CrossServerBattleFinalReward : Answer<Packet_S2C_CrossServerBattleFinalReward>,
                                                 CrossServerBattleGains {
  using CrossServerBattleGains::wire;
};

// 2724: The player's tasks.
struct Packet_S2C_CrossServerBattleTasks : Answer<Packet_S2C_CrossServerBattleTasks> {
  std::vector<CrossServerBattleTask> tasks;
  void wire(auto& io) { io(list16(tasks)); }
};

// 2725: A task was rewarded.
struct Packet_S2C_CrossServerBattleTakeTaskRewardResponse : Answer<Packet_S2C_CrossServerBattleTakeTaskRewardResponse> {
  u8 taskId{};
  u8 ret{};
  void wire(auto& io) { io(taskId, ret); }
};

}  // namespace Protocol

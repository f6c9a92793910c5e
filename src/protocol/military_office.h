#pragma once

// Answers of the military office, where elite forces are trained and sent on tasks.

#include "protocol/wire.h"

namespace Protocol {

struct EliteForceSkill : Record<EliteForceSkill> {
  u32 skillId{};
  u32 position{};  // 0 to 2
  u32 level{};
  void wire(auto& io) { io(skillId, position, level); }
};

struct EliteForceSoldier : Record<EliteForceSoldier> {
  u32 id{};
  u32 commander{};  // a general, 0 = none
  std::array<u32, 5> elementLevels{};
  i32 skillPoints{};
  i32 state{};    // -1 being unlocked, 0 ready, 1 levelling up
  u32 elapsed{};  // seconds of the running count-down at receivedAt
  Stamp receivedAt;
  f64 leaderAtkRate{};
  f64 leaderDefRate{};
  f64 strengthAtkRate{};
  f64 strengthDefRate{};
  f64 intellectAtkRate{};
  f64 intellectDefRate{};
  u32 resetTime{};  // server time from which the skills may be reset
  u32 level{};
  i32 freeResets{};
  u8 isNew{};
  std::array<EliteForceSkill, 3> skills{};
  void wire(auto& io) {
    io(id, commander, elementLevels, skillPoints, state, elapsed, receivedAt, leaderAtkRate, leaderDefRate,
       strengthAtkRate, strengthDefRate, intellectAtkRate, intellectDefRate, resetTime, level, freeResets, isNew,
       skills);
  }
};

struct EliteForcePos : Record<EliteForcePos> {
  u32 pos{};
  u32 soldierId{};  // 0 = empty
  i32 state{};      // -1 blocks levelling up
  u32 value{};
  void wire(auto& io) { io(pos, soldierId, state, value); }
};

// One general that a task asks for.
struct DispatchSlot : Record<DispatchSlot> {
  u32 soldierType{};  // 0 = none needed
  u32 generalId{};
  u8 fulfilled{};
  void wire(auto& io) { io(soldierType, generalId, fulfilled); }
};

struct SingleDispatchTask : Record<SingleDispatchTask> {
  u32 taskId{};
  u32 quality{};  // 1 to 4
  u32 kind{};     // its record in the task table
  i32 state{};    // 0 waiting, 1 running, 2 finished, 3 reward taken
  u32 fulfilled{};
  u32 endTime{};  // server time, 0 = none
  std::array<DispatchSlot, 4> slots{};
  void wire(auto& io) { io(taskId, quality, kind, state, fulfilled, endTime, slots); }
};

// An amount of a material.
struct DispatchRewardItem : Record<DispatchRewardItem> {
  u32 itemId{};
  u32 count{};
  void wire(auto& io) { io(itemId, count); }
};

struct DispatchGeneral : Record<DispatchGeneral> {
  u32 value1{};
  u32 value2{};
  void wire(auto& io) { io(value1, value2); }
};

// 4034
struct Packet_S2C_ExtraEliteForceSoldierList : Answer<Packet_S2C_ExtraEliteForceSoldierList> {
  u32 value1{};
  u32 value2{};
  u32 unlockCount{};  // soldiers unlocked of the camps 1 to 3
  u32 camp4UnlockCount{};
  u32 resetCdEnd{};  // server time
  std::vector<EliteForceSoldier> soldiers;
  void wire(auto& io) { io(value1, value2, unlockCount, camp4UnlockCount, resetCdEnd, list16(soldiers)); }
};

// 4035
struct Packet_S2C_ExtraEliteForcePosList : Answer<Packet_S2C_ExtraEliteForcePosList> {
  std::vector<EliteForcePos> positions;
  void wire(auto& io) { io(list16(positions)); }
};

// 4036
struct Packet_S2C_ExtraMilitaryMansionGeneral : Answer<Packet_S2C_ExtraMilitaryMansionGeneral> {
  u32 soldierId{};
  u32 generalId{};
  void wire(auto& io) { io(soldierId, generalId); }
};

// 4038
struct Packet_S2C_ExtraUnlockEnemyCountry : Answer<Packet_S2C_ExtraUnlockEnemyCountry> {
  u32 value1{};
  u32 value2{};
  void wire(auto& io) { io(value1, value2); }
};

// 4039
struct Packet_S2C_ExtraTrainMilitaryMasion : Answer<Packet_S2C_ExtraTrainMilitaryMasion> {
  u32 value1{};
  u32 value2{};
  void wire(auto& io) { io(value1, value2); }
};

// 4040
struct Packet_S2C_ExtraTrainMilitaryMasionCd : Answer<Packet_S2C_ExtraTrainMilitaryMasionCd> {
  u32 value1{};
  u32 value2{};
  void wire(auto& io) { io(value1, value2); }
};

// 4041
struct Packet_S2C_ExtraMilitaryMasionSkillLevelUp : Answer<Packet_S2C_ExtraMilitaryMasionSkillLevelUp> {
  u32 soldierId{};
  u32 position{};
  u32 level{};
  void wire(auto& io) { io(soldierId, position, level); }
};

// 4042
struct Packet_S2C_ExtraMilitaryMasionLevelUpSoldierAttr : Answer<Packet_S2C_ExtraMilitaryMasionLevelUpSoldierAttr> {
  u32 soldierId{};
  u32 element{};
  u32 points{};
  void wire(auto& io) { io(soldierId, element, points); }
};

// 4043
struct Packet_S2C_ExtraMilitaryMasionResetSkill : Answer<Packet_S2C_ExtraMilitaryMasionResetSkill> {
  u32 soldierId{};
  u32 skillPoints{};
  u32 resetTime{};
  void wire(auto& io) { io(soldierId, skillPoints, resetTime); }
};

// 4046
struct Packet_S2C_ExtraMilitaryMasionDispatchList : Answer<Packet_S2C_ExtraMilitaryMasionDispatchList> {
  u32 value{};
  u32 wishedItem{};
  std::vector<SingleDispatchTask> tasks;
  void wire(auto& io) { io(value, wishedItem, list16(tasks)); }
};

// 4047
struct Packet_S2C_ExtraMilitaryMasionDispatch : Answer<Packet_S2C_ExtraMilitaryMasionDispatch> {
  u32 value1{};
  u32 value2{};
  void wire(auto& io) { io(value1, value2); }
};

// 4048
struct Packet_S2C_ExtraMilitaryMasionCallbackDispatch : Answer<Packet_S2C_ExtraMilitaryMasionCallbackDispatch> {
  u32 taskId{};
  void wire(auto& io) { io(taskId); }
};

// 4049
struct Packet_S2C_ExtraMilitaryMasionRewardDispatch : Answer<Packet_S2C_ExtraMilitaryMasionRewardDispatch> {
  u32 taskId{};
  u32 value{};
  std::vector<DispatchRewardItem> rewards;
  void wire(auto& io) { io(taskId, value, list16(rewards)); }
};

// 4050
struct Packet_S2C_ExtraMilitaryMasionGeneralDown : Answer<Packet_S2C_ExtraMilitaryMasionGeneralDown> {
  u32 generalId{};
  void wire(auto& io) { io(generalId); }
};

// 4051
struct Packet_S2C_ExtraMilitaryMasionRewardDiapatchOneKey : Answer<Packet_S2C_ExtraMilitaryMasionRewardDiapatchOneKey> {
  u32 value{};
  std::vector<DispatchRewardItem> rewards;
  void wire(auto& io) { io(value, list16(rewards)); }
};

// 4052
struct Packet_S2C_ExtraTrainMilitaryMasionUnlockCd : Answer<Packet_S2C_ExtraTrainMilitaryMasionUnlockCd> {
  u32 value{};
  void wire(auto& io) { io(value); }
};

// 4053
struct Packet_S2C_ExtraTrainMilitaryMasionDiapatchGeneralList
    : Answer<Packet_S2C_ExtraTrainMilitaryMasionDiapatchGeneralList> {
  std::vector<DispatchGeneral> generals;
  void wire(auto& io) { io(list16(generals)); }
};

// 4054
struct Packet_S2C_ExtraMilitaryMasionRewardWish : Answer<Packet_S2C_ExtraMilitaryMasionRewardWish> {
  u32 value{};
  u32 wishedItem{};
  void wire(auto& io) { io(value, wishedItem); }
};

// 4056
struct Packet_S2C_ExtraMilitaryMasionMaterialList : Answer<Packet_S2C_ExtraMilitaryMasionMaterialList> {
  std::vector<DispatchRewardItem> materials;
  void wire(auto& io) { io(list16(materials)); }
};

// 4062
struct Packet_S2C_ExtraMilitaryMasionMaterialReset : Answer<Packet_S2C_ExtraMilitaryMasionMaterialReset> {
  u32 value{};
  std::vector<DispatchRewardItem> materials;
  void wire(auto& io) { io(value, list16(materials)); }
};

}  // namespace Protocol

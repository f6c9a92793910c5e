/*
 * Lays out the messages about elite soldiers, the positions they fill, their skills and the tasks
 * that generals are sent on. A message type carries its number as a template argument and hands
 * its fields to io in wire(), so the order there is the layout that both ends must share. The
 * Record types are the building blocks: a soldier holds its skills, a task holds its slots, and
 * messages carry them in lists. Nothing here checks a value or links two messages; the receiver
 * matches them by ids such as soldierId and taskId.
 */
#pragma once

// Answers of the military office, where elite forces are trained and sent on tasks.

#include "protocol/wire.h"

namespace Protocol {

// One of a soldier's three skills. It states its own position, and a later skill message picks it
// by soldier and position, not by skillId.
struct EliteForceSkill : Record<EliteForceSkill> {
  u32 skillId{};
  u32 position{};  // 0 to 2
  u32 level{};
  void wire(auto& io) { io(skillId, position, level); }
};

// Here elapsed and receivedAt form a pair: the seconds are a snapshot that means nothing without
// the moment it was taken, so code that updates one must update the other.
struct EliteForceSoldier : Record<EliteForceSoldier> {
  u32 id{};
  u32 commander{};  // a general, 0 = none
  std::array<u32, 5> elementLevels{};
  // Signed here, while the message that resets the skills holds its skillPoints unsigned, so
  // copying one to the other converts.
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
  // A point in time, unlike elapsed, so it is compared with the server's clock and needs no
  // receivedAt.
  u32 resetTime{};  // server time from which the skills may be reset
  u32 level{};
  i32 freeResets{};
  u8 isNew{};
  std::array<EliteForceSkill, 3> skills{};
  void wire(auto& io) {
    // Follows the order of the declarations. A field left out here would keep its default after
    // reading, and one put in the wrong place would shift all that follow.
    io(id, commander, elementLevels, skillPoints, state, elapsed, receivedAt, leaderAtkRate, leaderDefRate,
       strengthAtkRate, strengthDefRate, intellectAtkRate, intellectDefRate, resetTime, level, freeResets, isNew,
       skills);
  }
};

// Ties a position to a soldier by EliteForceSoldier::id. An empty position is still a full record,
// so test soldierId for 0 before looking the soldier up.
struct EliteForcePos : Record<EliteForcePos> {
  u32 pos{};
  u32 soldierId{};  // 0 = empty
  i32 state{};      // -1 blocks levelling up
  u32 value{};
  void wire(auto& io) { io(pos, soldierId, state, value); }
};

// One general that a task asks for.
struct DispatchSlot : Record<DispatchSlot> {
  // A task has four slots however few generals it needs, so a slot with 0 here must be skipped
  // when checking what is still missing.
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
  // Test for 0 before subtracting the clock, or a task without an end would look long overdue.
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

struct Packet_S2C_ExtraEliteForceSoldierList : Answer<Packet_S2C_ExtraEliteForceSoldierList, 4034> {
  u32 value1{};
  u32 value2{};
  // Leaves out camp 4, which has its own counter: 5 here and 2 there make 7 unlocked soldiers.
  u32 unlockCount{};  // soldiers unlocked of the camps 1 to 3
  u32 camp4UnlockCount{};
  u32 resetCdEnd{};  // server time
  std::vector<EliteForceSoldier> soldiers;
  void wire(auto& io) { io(value1, value2, unlockCount, camp4UnlockCount, resetCdEnd, list16(soldiers)); }
};

struct Packet_S2C_ExtraEliteForcePosList : Answer<Packet_S2C_ExtraEliteForcePosList, 4035> {
  std::vector<EliteForcePos> positions;
  void wire(auto& io) { io(list16(positions)); }
};

struct Packet_S2C_ExtraMilitaryMansionGeneral : Answer<Packet_S2C_ExtraMilitaryMansionGeneral, 4036> {
  u32 soldierId{};
  u32 generalId{};
  void wire(auto& io) { io(soldierId, generalId); }
};

struct Packet_S2C_ExtraUnlockEnemyCountry : Answer<Packet_S2C_ExtraUnlockEnemyCountry, 4038> {
  u32 value1{};
  u32 value2{};
  void wire(auto& io) { io(value1, value2); }
};

struct Packet_S2C_ExtraTrainMilitaryMasion : Answer<Packet_S2C_ExtraTrainMilitaryMasion, 4039> {
  u32 value1{};
  u32 value2{};
  void wire(auto& io) { io(value1, value2); }
};

struct Packet_S2C_ExtraTrainMilitaryMasionCd : Answer<Packet_S2C_ExtraTrainMilitaryMasionCd, 4040> {
  u32 value1{};
  u32 value2{};
  void wire(auto& io) { io(value1, value2); }
};

// Sends no skillId, so the receiver needs the soldier from an earlier list to know which skill
// changed.
struct Packet_S2C_ExtraMilitaryMasionSkillLevelUp : Answer<Packet_S2C_ExtraMilitaryMasionSkillLevelUp, 4041> {
  u32 soldierId{};
  u32 position{};
  u32 level{};
  void wire(auto& io) { io(soldierId, position, level); }
};

struct Packet_S2C_ExtraMilitaryMasionLevelUpSoldierAttr
    : Answer<Packet_S2C_ExtraMilitaryMasionLevelUpSoldierAttr, 4042> {
  u32 soldierId{};
  u32 element{};
  u32 points{};
  void wire(auto& io) { io(soldierId, element, points); }
};

struct Packet_S2C_ExtraMilitaryMasionResetSkill : Answer<Packet_S2C_ExtraMilitaryMasionResetSkill, 4043> {
  u32 soldierId{};
  u32 skillPoints{};
  u32 resetTime{};
  void wire(auto& io) { io(soldierId, skillPoints, resetTime); }
};

// Each task brings its four slots, used or not, so 3 tasks carry 12 slots.
struct Packet_S2C_ExtraMilitaryMasionDispatchList : Answer<Packet_S2C_ExtraMilitaryMasionDispatchList, 4046> {
  u32 value{};
  u32 wishedItem{};
  std::vector<SingleDispatchTask> tasks;
  void wire(auto& io) { io(value, wishedItem, list16(tasks)); }
};

struct Packet_S2C_ExtraMilitaryMasionDispatch : Answer<Packet_S2C_ExtraMilitaryMasionDispatch, 4047> {
  u32 value1{};
  u32 value2{};
  void wire(auto& io) { io(value1, value2); }
};

// Only the id is sent; everything else about the task has to come from the list received before.
struct Packet_S2C_ExtraMilitaryMasionCallbackDispatch : Answer<Packet_S2C_ExtraMilitaryMasionCallbackDispatch, 4048> {
  u32 taskId{};
  void wire(auto& io) { io(taskId); }
};

struct Packet_S2C_ExtraMilitaryMasionRewardDispatch : Answer<Packet_S2C_ExtraMilitaryMasionRewardDispatch, 4049> {
  u32 taskId{};
  u32 value{};
  std::vector<DispatchRewardItem> rewards;
  void wire(auto& io) { io(taskId, value, list16(rewards)); }
};

struct Packet_S2C_ExtraMilitaryMasionGeneralDown : Answer<Packet_S2C_ExtraMilitaryMasionGeneralDown, 4050> {
  u32 generalId{};
  void wire(auto& io) { io(generalId); }
};

// Has no taskId, unlike the reward message for one task, so these rewards cannot be split up by
// task.
struct Packet_S2C_ExtraMilitaryMasionRewardDiapatchOneKey
    : Answer<Packet_S2C_ExtraMilitaryMasionRewardDiapatchOneKey, 4051> {
  u32 value{};
  std::vector<DispatchRewardItem> rewards;
  void wire(auto& io) { io(value, list16(rewards)); }
};

struct Packet_S2C_ExtraTrainMilitaryMasionUnlockCd : Answer<Packet_S2C_ExtraTrainMilitaryMasionUnlockCd, 4052> {
  u32 value{};
  void wire(auto& io) { io(value); }
};

struct Packet_S2C_ExtraTrainMilitaryMasionDiapatchGeneralList
    : Answer<Packet_S2C_ExtraTrainMilitaryMasionDiapatchGeneralList, 4053> {
  std::vector<DispatchGeneral> generals;
  void wire(auto& io) { io(list16(generals)); }
};

// Repeats the wishedItem of the task list, so a stored copy has two sources to follow.
struct Packet_S2C_ExtraMilitaryMasionRewardWish : Answer<Packet_S2C_ExtraMilitaryMasionRewardWish, 4054> {
  u32 value{};
  u32 wishedItem{};
  void wire(auto& io) { io(value, wishedItem); }
};

struct Packet_S2C_ExtraMilitaryMasionMaterialList : Answer<Packet_S2C_ExtraMilitaryMasionMaterialList, 4056> {
  std::vector<DispatchRewardItem> materials;
  void wire(auto& io) { io(list16(materials)); }
};

// Puts a value before the same kind of list that the plain material message holds, so the two
// layouts are not interchangeable.
struct Packet_S2C_ExtraMilitaryMasionMaterialReset : Answer<Packet_S2C_ExtraMilitaryMasionMaterialReset, 4062> {
  u32 value{};
  std::vector<DispatchRewardItem> materials;
  void wire(auto& io) { io(value, list16(materials)); }
};

}  // namespace Protocol

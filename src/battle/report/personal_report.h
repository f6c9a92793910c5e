#pragma once

#include "protocol/wire.h"

namespace battle {

// A personal battle as the report service stores it: two sides of up to nine generals, and what they did in turn.
// Each `wire` serves reading (`report << buffer`) and writing alike.

// Of the attacking side; the `result` of every report.
enum BattleOutcome : u8 { kBattleWon = 3, kBattleLost = 4, kBattleDrawn = 5 };

inline constexpr int kPlacesOfASide = 9;  // a 3 x 3 grid, numbered from 1
inline constexpr size_t kLongestReportName = 100;

constexpr bool isBattlePosition(int position) { return position >= 1 && position <= kPlacesOfASide; }

// One general with his troop.
struct GeneralInfo : Protocol::Record<GeneralInfo> {
  u32 version = 0;  // of the report; set before reading
  u8 position = 0;
  u16 skillId = 0;
  u32 generalId = 0;  // the oldest format has the skill in the upper half
  i16 itemId = 0;
  u16 level = 0;
  u16 skinId = 0;
  std::string name;  // empty: the configured one
  i16 soldierType = 0;
  i16 skillLevel = 0;
  u32 maxSoldiers = 0;
  u32 soldiers = 0;

  int configId() const { return generalId & 0xffff; }
  int reportedSkill() const;
  void wire(Protocol::Wire& io);
};

// The soldiers that a general has left at the end.
struct generalLost {
  u8 position = 0;
  u32 soldiers = 0;
  void wire(Protocol::Wire& io) { io(position, soldiers); }
};

// One reward. Only the types that are things carry an id.
struct ResourceInfo : Protocol::Record<ResourceInfo> {
  u8 type = 0;
  u16 itemId = 0;
  u32 amount = 0;

  void wire(Protocol::Wire& io);
  void wireAfterType(Protocol::Wire& io);
};

// The buff that a buff record puts on or takes off.
struct ActionBuffNew {
  u32 version = 0;
  i16 buffId = 0;
  u8 isAdd = 0;  // 0 ends the buff; else the number shown on its icon
  u8 buffLevel = 0;
};

// One step of the battle. Which fields count depends on `actionType`. Positions are as the file has them: check them.
struct BattleSingleRound : Protocol::Record<BattleSingleRound> {
  enum Start : u8 { kLeftSide = 1, kRightSide = 2, kRoundMark = 5 };
  enum Type : u8 { kLaunch = 1, kHit, kBuff, kMorale, kRevive, kUnplayed6, kUnplayed7, kLevelledBuff };
  static constexpr int kMostTargets = 5;

  u8 isEndRound = 0;   // a separator, with no other field
  u8 actionStart = 0;  // the side that launches, or that is affected
  u8 actionType = 0;   // in a round mark: the round's number less one
  u8 position = 0;
  u32 skillId = 0;
  u8 launchFlag = 0;
  u8 param = 0;
  u8 targetCount = 0;  // may claim more than there are: loop to `targets()`
  std::array<u8, kMostTargets> targetPos{};
  std::array<i32, kMostTargets> loss{};    // negative heals
  std::array<i16, kMostTargets> morale{};  // the change
  i16 buffId = 0;
  u8 isAdd = 0;
  u8 buffLevel = 0;
  i32 soldierChange = 0;  // like a loss, so negative in a revival
  u8 isValid = 0;
  u32 version = 0;

  int targets() const { return std::min<int>(targetCount, kMostTargets); }
  bool isLeft() const { return actionStart == kLeftSide; }
  bool isAction() const { return !isEndRound && (actionStart == kLeftSide || actionStart == kRightSide); }
  bool isBuff() const { return isAction() && (actionType == kBuff || actionType == kLevelledBuff); }
  ActionBuffNew buff() const { return {version, buffId, isAdd, buffLevel}; }

  void wire(Protocol::Wire& io);
  void wireAfterStart(Protocol::Wire& io);
};

struct PersonalBattleData : Protocol::Record<PersonalBattleData> {
  using materialsStr = ResourceInfo;

  // What each version of the format added. Version 0 is the oldest, which has no version byte.
  enum Version : u32 {
    kFirstVersion = 100,
    kWithMasterSkill = 101,
    kWithSoldiersLeft = 102,
    kWithBlessing = 103,
    kWithSkillAndItem = 105,
    kWithSkin = 107,
    kLatestVersion = 107,
  };

  std::string reportId;  // that it was fetched under
  u32 version = 0;
  u8 type = 0;  // the kind of battle
  u32 stageId = 0;
  u32 npcId = 0;
  u16 areaId = 0;
  u16 hasRoundMarks = 0;

  std::string attackerName;  // the left side
  u16 attackerLevel = 0, attackerBless = 0, attackerMasterSkill = 0;
  u8 attackerFormation = 0, attackerCount = 0;
  std::vector<GeneralInfo> attackerGenerals;

  std::string defenderName;  // the right side
  u16 defenderLevel = 0, defenderBless = 0, defenderMasterSkill = 0;
  u8 defenderFormation = 0, defenderCount = 0;
  std::vector<GeneralInfo> defenderGenerals;

  int roundCount = 0;
  std::vector<BattleSingleRound> rounds;

  u8 result = 0;
  u32 attackerLoss = 0, defenderLoss = 0;  // before kWithSoldiersLeft; then the two lists
  u8 attackerLeftCount = 0, defenderLeftCount = 0;
  std::vector<generalLost> attackerLeft, defenderLeft;
  u8 grade = 0;
  u8 rewardType = 0;  // of the first reward
  u32 rewardAmount = 0;
  std::vector<materialsStr> materials;
  u8 shareFlag = 0;  // 1: may be posted to the forum
  u32 oldTail = 0;
  u8 subKind = 0;  // of a stage battle: 1 has the troop's background, 2 and 3 the area's

  // Whether a file begins like a personal report of a known version and kind.
  static bool accepts(std::string_view file);
  const std::vector<GeneralInfo>& generals(bool left) const { return left ? attackerGenerals : defenderGenerals; }
  void wire(Protocol::Wire& io);

 private:
  bool isResult(u8 byte) const;
  void readRounds(Protocol::Wire& io);
  void writeRounds(Protocol::Wire& io);
  void wireMaterials(Protocol::Wire& io);
};

}  // namespace battle

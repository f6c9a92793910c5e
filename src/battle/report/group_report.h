#pragma once

#include "battle/report/personal_report.h"

namespace battle {

// A contest of two lists of teams, fought as duels. Each duel is a personal report in a file of its own.

struct TeamInfo : Protocol::Record<TeamInfo> {
  u16 nameLen = 0;
  std::string name;         // items between commas; the first is the player's name
  u8 allowance = 0;         // of duels
  u8 mark1 = 0, mark2 = 0;  // the two encouragements, in the newer form

  void wire(Protocol::Wire& io);
};

struct TeamInfoNew : TeamInfo {
  u8 slot = 0;  // its place on its side

  void wire(Protocol::Wire& io);
  void operator<<(Dedude::Buffer& buffer) { Protocol::read(buffer, *this); }
};

// One duel.
struct BattleReport : Protocol::Record<BattleReport> {
  u8 attackTeam = 0, defenseTeam = 0;  // indexes of teams; in the newer form their slots
  i64 battleId = 0;
  std::string reportIdStr;

  void wire(Protocol::Wire& io);
};

struct BattleReportNew : BattleReport {
  u8 duelMark = 0;  // not 0: the attacking team is the defender of the duel's own report

  void wire(Protocol::Wire& io);
  void operator<<(Dedude::Buffer& buffer) { Protocol::read(buffer, *this); }
};

// What one team gets.
struct BattleReward : Protocol::Record<BattleReward> {
  struct Item {
    u8 kind = 0;
    u32 amount = 0;
    void wire(Protocol::Wire& io) { io(kind, amount); }
  };

  bool counted = false;  // set before reading: the file has a count, not exactly one item
  u8 tag = 0;
  u8 count = 0;
  std::vector<Item> items;
  u16 equipId = 0;
  u16 order = 0;

  void wire(Protocol::Wire& io);
};

// What one team gets in a report of kind 6.
struct BattleReward_6 : Protocol::Record<BattleReward_6> {
  u8 team = 0;
  u8 count = 0;
  std::vector<ResourceInfo> items;

  void wire(Protocol::Wire& io) { io(team, Protocol::listOf(count, items)); }
};

struct GroupBattleData : Protocol::Record<GroupBattleData> {
  static constexpr u8 kSecondPictureSet = 4, kWithRewardLists = 6;  // kinds

  std::string reportId;
  u8 duelCount = 0;
  u8 kind = 0;
  std::string attackTeamName;
  u8 attackTeamCount = 0;
  std::vector<TeamInfo> attackTeams;
  std::string defenseTeamName;
  u8 defenseTeamCount = 0;
  std::vector<TeamInfo> defenseTeams;
  std::vector<BattleReport> reports;  // always `duelCount`
  u8 result = 0;
  int rewardCount = 0;
  std::vector<BattleReward> rewards;  // attacking teams first; there may be more than teams
  std::vector<BattleReward_6> rewards6;

  static bool accepts(std::string_view file);
  bool hasEveryTeam() const;  // that a duel names; the download refuses a report that hasn't
  void wire(Protocol::Wire& io);
};

// "蜀军,一服" is shown as "蜀军[一服]".
std::string titleOfSide(const std::string& name);

struct GroupBattleDataNew : Protocol::Record<GroupBattleDataNew> {
  static constexpr u8 kKind = 5;

  std::string reportId;
  u8 duelCount = 0;
  u8 kind = 0;
  u8 attackCountry = 0;  // 1 Shu, 2 Wu, 3 Wei
  std::string attackTeamName;
  u8 attackTeamCount = 0;                  // also counts those that were dropped for a slot already taken
  std::map<int, TeamInfoNew> attackTeams;  // by slot
  u8 defenseCountry = 0;
  std::string defenseTeamName;
  u8 defenseTeamCount = 0;
  std::map<int, TeamInfoNew> defenseTeams;
  std::vector<BattleReportNew> reports;
  u8 result = 0;
  int rewardCount = 0;
  std::vector<BattleReward> rewards;

  static bool accepts(std::string_view file);
  bool hasEveryTeam() const;
  void wire(Protocol::Wire& io);
};

}  // namespace battle

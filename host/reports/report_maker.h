#pragma once

#include "battle/report/challenge_report.h"
#include "battle/report/group_report.h"

// Makes battle reports, for tests and the practice server. Results are plain records: change what you like, then
// turn them into files.
//
//   auto scripted = Script().attacker(5).defender(1, 300).launch(kAttacker, 5, 101).hit(kDefender, {{1, 300}}).end();
//   auto fought = fight({.attackers = army(9), .defenders = army(9, 11), .seed = 7});
//   web.answer(path("262b607700057"), {gzip(bytes(fought))});
namespace reports {

using namespace battle;

enum Side : u8 { kAttacker = BattleSingleRound::kLeftSide, kDefender = BattleSingleRound::kRightSide };

// ---- Files.

template <class Report>
std::string bytes(const Report& report) {
  Dedude::Buffer buffer;
  Protocol::write(buffer, report);
  return std::string(buffer.bytes());
}
std::string gzip(std::string_view bytes);
std::string path(const std::string& reportId);  // on the report service

// ---- Personal battles.

// At full strength. General, soldiers and skill are those of the sample world.
GeneralInfo general(int position, int generalId = 1, u32 soldiers = 900, u16 level = 30);
// The places in the order in which a player would fill them, the generals counted up from `firstId`.
std::vector<GeneralInfo> army(int generals, int firstId = 1, u32 soldiers = 900, u16 level = 30);

// A battle told record by record. It keeps count of the soldiers, so that the end of the report adds up.
class Script {
 public:
  using Amounts = std::vector<std::pair<int, int>>;  // position and amount; the first five count

  explicit Script(u32 version = PersonalBattleData::kLatestVersion);

  Script& add(Side side, GeneralInfo general);
  Script& attacker(int position, u32 soldiers = 900) { return add(kAttacker, general(position, position, soldiers)); }
  Script& defender(int position, u32 soldiers = 900) {
    return add(kDefender, general(position, position + 20, soldiers));
  }

  Script& mark(int round);  // "round 3" begins
  Script& launch(Side side, int position, int skillId, int launchFlag = 0);
  Script& hit(Side side, const Amounts& losses);
  Script& morale(Side side, const Amounts& changes);
  // `rounds` 0 takes it off; a `level` makes it a record of the second kind.
  Script& buff(Side side, int buffId, const std::vector<int>& positions, int rounds = 1, int level = 0);
  Script& revive(Side side, int position, int soldiers);
  Script& separator();

  i64 soldiers(Side side, int position) const;
  std::vector<int> standing(Side side) const;
  // Without a result the side that alone still stands has won; else it is a draw.
  PersonalBattleData end(u8 result = 0) const;

  PersonalBattleData report;  // so far

 private:
  BattleSingleRound& record(u8 start, u8 type);

  std::map<std::pair<Side, int>, i64> soldiers_;
};

// A battle that is fought by chance; the same seed gives the same battle.
struct Fight {
  std::vector<GeneralInfo> attackers = army(3), defenders = army(3, 21);
  std::string attackerName = "刘备", defenderName = "曹操";
  unsigned seed = 1;
  u8 result = 0;              // kBattleWon, kBattleLost or kBattleDrawn to settle it beforehand
  std::vector<int> skills{};  // launched in turn; by default soldiers attack, and generals once their morale is full
  std::vector<int> buffs{};   // one after each launch, in turn; each ends with the next round
  int mostRounds = 12;
  u32 version = PersonalBattleData::kLatestVersion;
  u16 attackerLevel = 30, defenderLevel = 30;  // of the lords
};
PersonalBattleData fight(const Fight& fight = {});

// ---- Group battles. A winner stays on the field until his allowance is spent.

struct Contest {
  std::vector<std::string> attackers{"刘备", "关羽", "张飞"}, defenders{"曹操", "夏侯惇", "张辽"};  // a team each
  u8 kind = 1;                                                                                      // of the older form
  u8 allowance = 5;
  int generalsOfATeam = 3;
  u16 lordLevel = 30, generalLevel = 30;
  u32 soldiers = 900;  // of each general
  unsigned seed = 1;
  u8 result = 0;  // of every duel, seen from the attacking team; by default by chance
  i64 firstBattleId = 0x1a0c1a0b00000001;
};

template <class Report>
struct Group {
  Report report;
  std::vector<PersonalBattleData> duels;  // each with its `reportId`
};
Group<GroupBattleData> group(const Contest& contest = {});
Group<GroupBattleDataNew> groupNew(const Contest& contest = {});

// ---- Challenges: the two strike in turn until one falls.

ChallengeBattle challenge(unsigned seed = 1, u32 healthA = 1000, u32 healthB = 1000);

}  // namespace reports

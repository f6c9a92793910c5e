/*
 * Plays out battles with seeded dice and records them as reports. fight() runs one personal
 * battle: Battle passes launches, losses and morale to a Script, whose soldier counts in turn
 * decide who may act and when it is over. fightDuels() strings such battles into a contest, where
 * a Queue for each side picks the next team, and group() and groupNew() add what their own form
 * needs. challenge() is simpler and uses the dice alone. The order of the draws is part of the
 * result: an extra draw shifts the ones after it, so the same seed would then tell another battle.
 */
#include <random>

#include "host/reports/report_maker.h"
#include "state/data_utils.h"

namespace reports {
namespace {

constexpr u8 kSilver = 1;

class Dice {
 public:
  explicit Dice(unsigned seed) : engine_(seed) {}
  // Both ends are included: between(20, 40) adds a remainder of 0 to 20. The standard fixes the
  // numbers of mt19937 but not those of its distributions, so the plain remainder keeps a seed's
  // battle the same with another library.
  int between(int least, int most) { return least + engine_() % (most - least + 1); }
  bool oneIn(int n) { return between(1, n) == 1; }

 private:
  std::mt19937 engine_;
};

class Battle {
 public:
  explicit Battle(const Fight& plan) : plan_(plan), script_(plan.version), dice_(plan.seed) {
    script_.report.attackerName = plan.attackerName;
    script_.report.defenderName = plan.defenderName;
    script_.report.attackerLevel = plan.attackerLevel;
    script_.report.defenderLevel = plan.defenderLevel;
    for (const GeneralInfo& general : plan.attackers) script_.add(kAttacker, general);
    for (const GeneralInfo& general : plan.defenders) script_.add(kDefender, general);
  }

  // If a side is empty from the start, no round is played and end() settles the result from who
  // stands.
  PersonalBattleData fought() {
    // The first record tells the field that everybody starts at this morale.
    if (!over()) script_.morale(kAttacker, {{script_.standing(kAttacker).front(), kStartingMorale}}).separator();
    for (round_ = 1; round_ <= plan_.mostRounds && !over(); ++round_) {
      if (plan_.version) script_.mark(round_);
      // std::exchange() empties the list while its old content is walked, so a buff put on in one
      // round is taken off once, at the start of the next. Those of the last round stay on.
      for (auto [side, buff, position] : std::exchange(buffsOn_, {})) script_.buff(side, buff, {position}, 0);
      // The sides alternate by place in the list, not by position on the field: first attacker,
      // first defender, second attacker and so on.
      for (size_t i = 0; i < kPlacesOfASide; ++i) {
        if (i < plan_.attackers.size()) act(kAttacker, plan_.attackers[i]);
        if (i < plan_.defenders.size()) act(kDefender, plan_.defenders[i]);
      }
    }
    // Each action closes with a separator; the last one has nothing after it to separate and is
    // dropped.
    if (!script_.report.rounds.empty() && script_.report.rounds.back().isEndRound) script_.report.rounds.pop_back();
    return withSpoils(script_.end(plan_.result));
  }

 private:
  static constexpr int kStartingMorale = 75, kMoraleOfAnAttack = 25, kFullMorale = 100;
  static constexpr int kSoldiersAttack = 101;

  bool over() const { return script_.standing(kAttacker).empty() || script_.standing(kDefender).empty(); }
  // Whether the settled result needs this side to survive: a win the attackers, a loss the
  // defenders, a draw both. When chance decides, neither side is protected.
  bool mustStand(Side side) const {
    return plan_.result == kBattleDrawn || plan_.result == (side == kAttacker ? kBattleWon : kBattleLost);
  }

  void act(Side side, const GeneralInfo& general) {
    // Somebody struck down earlier in the same round loses his action. As neither side is empty
    // past this line, `targets` below has at least one entry and front() is valid.
    if (over() || script_.soldiers(side, general.position) == 0) return;
    const Side enemy = side == kAttacker ? kDefender : kAttacker;
    // try_emplace() sets the starting morale on the first action only and later finds the value
    // left by the one before. The key is side and position, so two generals of a side must not
    // share a place.
    int& morale = morale_.try_emplace({side, general.position}, kStartingMorale).first->second;
    const bool special = morale >= kFullMorale && general.skillId > 0;
    const int usual = special ? general.skillId : kSoldiersAttack;
    const bool critical = dice_.oneIn(6);
    // A planned skill replaces just the recorded id. Morale still decides how many are hit and
    // what the launch costs. `turn_` counts the actions of both sides together.
    script_.launch(side, general.position, plan_.skills.empty() ? usual : plan_.skills[turn_ % plan_.skills.size()],
                   critical);

    std::vector<int> targets = script_.standing(enemy);
    targets.resize(std::min<size_t>(targets.size(), special ? 3 : 1));
    Script::Amounts losses;
    for (int position : targets) losses.emplace_back(position, harm(general, enemy, position, critical));
    script_.hit(enemy, losses);
    if (!plan_.buffs.empty()) {
      const int buff = plan_.buffs[turn_ % plan_.buffs.size()];
      script_.buff(enemy, buff, {targets.front()});
      buffsOn_.emplace_back(enemy, buff, targets.front());
    }

    // With a skill, morale goes 75, 100, then 0 after the special launch, then 25, 50, 75, 100
    // again. Without one it stays at 100, where the change is 0.
    const int change = special ? -morale : std::min(kMoraleOfAnAttack, kFullMorale - morale);
    morale += change;
    script_.morale(side, {{general.position, change}}).separator();
    ++turn_;
  }

  int harm(const GeneralInfo& by, Side side, int position, bool critical) {
    const i64 soldiers = script_.soldiers(side, position);
    const auto& targets = script_.report.generals(side == kAttacker);
    // Always found, because act() takes its positions from standing(), which walks this same list.
    const auto target = std::find_if(targets.begin(), targets.end(), [&](auto& g) { return g.position == position; });
    const i64 reach = std::min(by.maxSoldiers, target->maxSoldiers);  // else the stronger would end it with one blow
    // With 900 soldiers on both sides and a roll of 30 this is 271, or 541 if critical. The
    // leading 1 makes a blow count even when the share rounds down to nothing.
    i64 harm = 1 + reach * dice_.between(20, 40) * (critical ? 2 : 1) / 100;
    // A third at most, rounded down, can't bring a protected general to zero: one with 2 soldiers
    // left loses none.
    if (mustStand(side)) return std::min(harm / 2, soldiers / 3);
    // Only the side that is meant to lose gets here with a settled result. From half of the rounds
    // on, the sixth of twelve, each hit fells its target, so that the fight tends to end as
    // planned in time.
    if (plan_.result && round_ >= plan_.mostRounds / 2) harm = soldiers;
    return std::min(harm, soldiers);
  }

  PersonalBattleData withSpoils(PersonalBattleData report) {
    if (report.result != kBattleWon) return report;
    report.grade = dice_.between(1, 5);
    report.rewardType = kSilver;
    // 500 to 3000 in steps of 100. These draws come after the fight and so don't influence it.
    report.rewardAmount = 100 * dice_.between(5, 30);
    if (report.version) report.materials.push_back({.type = report.rewardType, .amount = report.rewardAmount});
    return report;
  }

  const Fight& plan_;
  Script script_;
  Dice dice_;
  int round_ = 0;
  size_t turn_ = 0;
  std::map<std::pair<Side, int>, int> morale_;
  std::vector<std::tuple<Side, int, int>> buffsOn_;
};

// The teams of one side, in the order in which they take the field.
struct Queue {
  const std::vector<std::string>& names;
  size_t current = 0;
  int wins = 0;

  bool spent() const { return current == names.size(); }
  // With an allowance of 5 a team leaves after its fifth win in a row or its first duel not won. A
  // draw is a win for neither, so both teams leave.
  void after(bool won, int allowance) {
    if (won && ++wins < allowance) return;
    ++current;
    wins = 0;
  }
};

// Fills in what both forms have alike.
template <class Report>
Group<Report> fightDuels(const Contest& contest) {
  constexpr size_t kMostDuels = 255;
  Group<Report> made;
  Report& report = made.report;
  Queue attackers{contest.attackers}, defenders{contest.defenders};
  while (!attackers.spent() && !defenders.spent() && made.duels.size() < kMostDuels) {
    const unsigned number = made.duels.size();
    auto& duel = report.reports.emplace_back();
    duel.attackTeam = attackers.current;
    duel.defenseTeam = defenders.current;
    duel.battleId = contest.firstBattleId + number;
    duel.reportIdStr = CCDataUitls::convertReportIdToStr(duel.battleId);
    const auto generals = [&](int firstId) {
      return army(contest.generalsOfATeam, firstId, contest.soldiers, contest.generalLevel);
    };
    // Seed 1 gives its duels the seeds 1000 to 1254 at most, and seed 2 begins at 2000, so
    // neighbouring contests share no dice. army() makes the generals anew, so a winner enters the
    // next duel at full strength.
    auto& fought = made.duels.emplace_back(fight({.attackers = generals(1),
                                                  .defenders = generals(21),
                                                  .attackerName = contest.attackers[duel.attackTeam],
                                                  .defenderName = contest.defenders[duel.defenseTeam],
                                                  .seed = contest.seed * 1000 + number,
                                                  .result = contest.result,
                                                  .attackerLevel = contest.lordLevel,
                                                  .defenderLevel = contest.lordLevel}));
    fought.reportId = duel.reportIdStr;
    attackers.after(fought.result == kBattleWon, contest.allowance);
    defenders.after(fought.result == kBattleLost, contest.allowance);
  }
  report.duelCount = report.reports.size();
  // Equal means that the last two teams left together, or that the limit of duels was reached with
  // teams left on both sides. Both count as a draw.
  report.result = attackers.spent() == defenders.spent() ? kBattleDrawn : defenders.spent() ? kBattleWon : kBattleLost;
  report.attackTeamName = "蜀军";
  report.defenseTeamName = "魏军";
  report.attackTeamCount = contest.attackers.size();
  report.defenseTeamCount = contest.defenders.size();
  return made;
}

TeamInfo team(const std::string& name, const Contest& contest) {
  // The length is in bytes, not characters: a name of two Chinese characters has 6 in UTF-8.
  return {.nameLen = u16(name.size()), .name = name, .allowance = contest.allowance};
}

u32 spoilsOf(int team) { return 1000 + 100 * team; }

std::vector<BattleReward> rewardsOf(int teams) {
  std::vector<BattleReward> rewards;
  for (int i = 0; i < teams; ++i) {
    rewards.push_back({.tag = u8(i), .count = 1, .items = {{kSilver, spoilsOf(i)}}, .order = u16(i + 1)});
  }
  return rewards;
}

}  // namespace

PersonalBattleData fight(const Fight& fight) { return Battle(fight).fought(); }

Group<GroupBattleData> group(const Contest& contest) {
  auto made = fightDuels<GroupBattleData>(contest);
  GroupBattleData& report = made.report;
  report.kind = contest.kind;
  for (const std::string& name : contest.attackers) report.attackTeams.push_back(team(name, contest));
  for (const std::string& name : contest.defenders) report.defenseTeams.push_back(team(name, contest));
  if (contest.kind == GroupBattleData::kWithRewardLists) {
    for (u8 i = 0; i < report.attackTeamCount; ++i) {
      report.rewards6.push_back({.team = i, .count = 1, .items = {{.type = kSilver, .amount = spoilsOf(i)}}});
    }
  } else {
    // Attackers are numbered first and defenders after them: with three teams each, tag 3 is the
    // first defender.
    report.rewards = rewardsOf(report.attackTeamCount + report.defenseTeamCount);
  }
  report.rewardCount = report.rewards.size();
  return made;
}

Group<GroupBattleDataNew> groupNew(const Contest& contest) {
  constexpr u8 kShu = 1, kWei = 3;
  auto made = fightDuels<GroupBattleDataNew>(contest);
  GroupBattleDataNew& report = made.report;
  report.kind = GroupBattleDataNew::kKind;
  report.attackCountry = kShu;
  report.defenseCountry = kWei;
  auto enlist = [&](const std::vector<std::string>& names, std::map<int, TeamInfoNew>& teams) {
    for (size_t slot = 0; slot < names.size(); ++slot) teams[slot] = {team(names[slot], contest), u8(slot)};
  };
  enlist(contest.attackers, report.attackTeams);
  enlist(contest.defenders, report.defenseTeams);
  report.rewards = rewardsOf(report.attackTeamCount);
  report.rewardCount = report.rewards.size();
  return made;
}

ChallengeBattle challenge(unsigned seed, u32 healthA, u32 healthB) {
  ChallengeBattle made{.nameA = "刘备",
                       .valueA1 = 30,
                       .valueA2 = 2,
                       .infoA = 30,
                       .valueA3 = 97,
                       .valueA4 = healthA,
                       .nameB = "曹操",
                       .valueB1 = 32,
                       .valueB2 = 22,
                       .infoB = 31,
                       .valueB3 = 90,
                       .valueB4 = healthB};
  Dice dice(seed);
  // `turn` 0 is A striking B, so health[1] is A's own.
  u32 health[] = {healthB, healthA};  // of whom each side strikes
  for (int turn = 0; health[0] && health[1]; turn = 1 - turn) {
    // With 1000 each, a blow takes 121 to 301, so one side falls after 4 to 9 of them. The cap at
    // what is left keeps the unsigned health from wrapping around, and 64 bits hold the product.
    const u32 harm = std::min<u64>(health[turn], 1 + u64{std::max(healthA, healthB)} * dice.between(12, 30) / 100);
    health[turn] -= harm;
    made.actions.push_back({u8(dice.between(2, 5)), harm});
  }
  made.result = health[1] ? kBattleWon : kBattleLost;
  return made;
}

}  // namespace reports

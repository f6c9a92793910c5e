/*
 * Base for the group battle tests. open() hands a made group report to the local report service,
 * plays it by its id and waits for the skip button, which shows that the battle is ready. From
 * there a test either skips or lets the battle run to its exit button. pairUp() has to come before
 * open(), as it rewrites the records and duels that the service will hand out.
 */
#pragma once

#include "battle/group/duel.h"
#include "battle/group/group_scene.h"
#include "protocol/account.h"
#include "state/globel_value.h"
#include "support/report_service.h"
#include "support/robot.h"
#include "ui/kit/kit.h"
#include "ui/kit/replay.h"

using namespace battle;

inline constexpr char kSkip[] = "battle.group.text4", kDuelList[] = "battle.group.text5",
                      kReplay[] = "battle.group.text10", kExit[] = "battle.group.text11";

// For example, teams("A", 3) gives A0, A1 and A2.
inline std::vector<std::string> teams(const char* prefix, int count) {
  std::vector<std::string> names;
  for (int i = 0; i < count; ++i) names.push_back(strf("%s%d", prefix, i));
  return names;
}

struct GroupScreen : testing::Test {
  template <class Report>
  void open(const reports::Group<Report>& group) {
    // The report's type decides the kind, so both formats share one way in.
    const auto kind = std::is_same_v<Report, GroupBattleData> ? Replay::Group : Replay::GroupNew;
    scene = static_cast<CCGroupBattleSence*>(playReport({.id = service.put(group), .kind = kind}));
    // A failed assertion only leaves this function; the test that called it goes on.
    ASSERT_TRUE(r.untilSees(kSkip));
  }
  void skip() { r.run(1.6).tap(kSkip).run(0.6); }
  bool playsToItsEnd() {
    // Gives up after 3000 seconds of play, so a battle that never ends fails instead of hanging.
    for (int seconds = 0; seconds < 3000 && !r.sees(kExit); seconds += 5) r.run(5, 0.1);
    return r.sees(kExit);
  }
  bool showsVerdict(const std::string& effect) { return r.sees(effect + "_09.png") || r.sees(effect + "_10.png"); }

  // Makes the duels of `group` those of the given pairs of teams: one blow each, which the attacker wins.
  template <class Report>
  static void pairUp(reports::Group<Report>& group, std::vector<std::pair<int, int>> pairs) {
    group.report.reports.resize(pairs.size());
    group.report.duelCount = pairs.size();
    group.duels.clear();
    for (auto [attacker, defender] : pairs) {
      // The duels already made serve as the index, so this must come before emplace_back adds the
      // next.
      auto& record = group.report.reports[group.duels.size()] = {};
      record.attackTeam = attacker;
      record.defenseTeam = defender;
      record.battleId = 0x1b0c1a0b00000001 + group.duels.size();
      auto& duel =
          group.duels.emplace_back(reports::Script().attacker(5).defender(5).hit(reports::kDefender, {{5, 900}}).end());
      // The service finds a duel by this id, so it has to be derived from the id in the record.
      duel.reportId = reportId(record.battleId);
      duel.attackerName = strf("A%d", attacker);
      duel.defenderName = strf("D%d", defender);
    }
  }

  Robot r;
  ReportService service;
  // Becomes null when the scene is gone, which is how tests check that it was freed.
  Weak<CCGroupBattleSence> scene;
  const reports::Contest eightASide{.attackers = teams("A", 8), .defenders = teams("D", 8)};
};

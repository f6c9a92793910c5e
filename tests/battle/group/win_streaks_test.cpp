#include "battle/group/win_streaks.h"

#include "tests/battle/group/fixture.h"

using namespace battle;

namespace {

struct WinStreaks : GroupScreen {
  std::string listed() {
    std::string text;
    for (const CCWinnerInfo& winner : r.find<BattleWinNumLayer>()->winners())
      text += strf("%s:%d ", winner.name.c_str(), winner.wins);
    return text;
  }
};

TEST_F(WinStreaks, KeepsTheBestFiveWithTheLatestFirstAmongEquals) {
  auto* panel = make<BattleWinNumLayer>();
  r.show(panel);
  for (int slot = 0; slot < 5; ++slot) panel->resetItemInfo({slot, strf("A%d", slot), 2, 1, true});
  panel->resetItemInfo({9, "few", 1, 9, true});
  panel->resetItemInfo({1, "A1", 3, 1, true});
  EXPECT_EQ(listed(), "A1:3 A4:2 A3:2 A2:2 A0:2 ");
  panel->resetItemInfo({1, "D1", 3, 2, false});
  EXPECT_EQ(listed(), "D1:3 A1:3 A4:2 A3:2 A2:2 ");
}

TEST_F(WinStreaks, WatchingAndSkippingCountTheSameWins) {
  auto group = reports::groupNew(eightASide);
  pairUp(group, {{2, 0}, {2, 1}, {2, 2}, {7, 3}});
  group.report.reports[3].duelMark = 1;
  std::swap(group.duels[3].attackerName, group.duels[3].defenderName);
  group.report.attackTeams[2].mark1 = 20;
  open(group);
  EXPECT_EQ(scene->duelsOfLane(2), (std::vector{0, 1, 2, 3}));
  r.tap("c316_2.png");
  skip();
  EXPECT_EQ(listed(), "A2:3 D3:1 ");

  r.tap(kReplay);
  EXPECT_EQ(listed(), "");
  ASSERT_TRUE(playsToItsEnd());
  EXPECT_EQ(listed(), "A2:3 D3:1 ");
  const Label* name = scene->duels[2].fight->army(true)->nameLabel();
  EXPECT_EQ(name->child<Label>(CCGroupBattleFightNew::kFirstMarkTag)->text(), "5");

  EXPECT_TRUE(r.sees("battle.label.liansheng"));
  r.tap(kDuelList).run(1.1).snapshot("new_list").tap("c316_2.png");
  EXPECT_FALSE(r.sees("battle.label.liansheng"));
}

TEST_F(WinStreaks, ASingleDuelPlaysOnWhateverLaneItsSlotGives) {
  auto group = reports::groupNew(eightASide);
  pairUp(group, {{4, 0}});
  group.report.rewards = {{{}, false, 77, 1, {{1, 111}}, 0, 0}, {{}, false, 4, 1, {{1, 222}}, 0, 0}};
  GlobelValue::accinfo.roleName = "A4";
  open(group);
  EXPECT_TRUE(playsToItsEnd());
  EXPECT_TRUE(r.sees("*222"));
}

TEST_F(WinStreaks, TitlesNameGuildAndServer) {
  auto group =
      reports::groupNew({.attackers = teams("蜀将", 20), .defenders = teams("魏将", 20), .generalsOfATeam = 5});
  group.report.attackTeamName = "桃园,一服";
  group.report.defenseTeamName = "一二三四五六七八九十百千";
  for (auto& [slot, team] : group.report.attackTeams) team.mark1 = 10, team.mark2 = 20;
  open(group);
  EXPECT_TRUE(r.sees("桃园[一服] 20/30") && r.sees("20/30 一二三四五六七八九十..."));
  r.snapshot("new1").run(7).snapshot("new2").run(40, 0.1).tap("c316_2.png").snapshot("new3");
  EXPECT_TRUE(r.sees("battle.label.liansheng"));
  EXPECT_FALSE(r.tap("c09_2.png").sees("battle.label.liansheng"));
  EXPECT_TRUE(r.sees("c316_2.png"));
}

}  // namespace

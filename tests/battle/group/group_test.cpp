/*
 * Watches whole group battles and compares what the scene shows with the report it was made from.
 * Some tests run generated contests of both formats to the end; others use pairUp() to lay down
 * exactly who meets whom, and then check lanes, allowances, losses, skipping and replaying. The
 * rest covers the duel list, rewards and downloads, including reports that are damaged or never
 * arrive. Time passes only as the robot runs it, so the seconds in a test are part of what it
 * checks.
 */
#include "battle/group/duel_list.h"
#include "battle/group/field.h"
#include "battle/personal/battle_scene.h"
#include "battle/verdict.h"
#include "config/lookups/store_lookups.h"
#include "config/lookups/type_lookups.h"
#include "engine/audio.h"
#include "net/my_thread.h"
#include "protocol/requests/chat.h"
#include "support/window_tour.h"
#include "tests/battle/group/fixture.h"

using namespace battle;

TOUR_WINDOWS("src/battle/group");

namespace {

using Duels = std::vector<int>;

// Adds a check that the end of a battle agrees with its report: the verdict, the names, and the
// soldiers left at each recorded position of every duel.
struct GroupBattle : GroupScreen {
  template <class Report>
  void watchAndCompare(const reports::Group<Report>& group) {
    open(group);
    ASSERT_TRUE(playsToItsEnd());
    EXPECT_TRUE(showsVerdict(group.report.result == kBattleWon ? kVictoryEffect : kDefeatEffect));
    ASSERT_EQ(scene->duels.size(), group.duels.size());
    for (const GroupDuel& duel : scene->duels) {
      for (bool left : {true, false}) {
        EXPECT_EQ(duel.fight->army(left)->nameLabel()->text(), duel.team(left).name);
        // In a swapped duel the team on the left is the defender of the duel's own report. So for
        // left and swapped both true the comparison is false, and defenderLeft is used.
        for (auto [position, soldiers] : left != duel.swapped ? duel.report->attackerLeft : duel.report->defenderLeft)
          EXPECT_EQ(duel.fight->army(left)->soldiers(position), soldiers);
      }
    }
    r.tap(kExit).settle().frame();
    EXPECT_FALSE(scene);
  }
  // Spreads the seed over the sizes and kinds. Seed 7 gives 3 attackers, 4 defenders, kind 3, an
  // allowance of 2 and 4 generals to a team.
  static reports::Contest contest(unsigned seed) {
    return {.attackers = teams("A", 1 + seed % 5),
            .defenders = teams("D", 1 + seed % 4),
            .kind = std::array<u8, 5>{1, 2, 3, 4, 6}[seed % 5],
            .allowance = u8(1 + seed % 3),
            .generalsOfATeam = int(1 + seed % 4),
            .seed = seed};
  }
};

TEST_F(GroupBattle, MadeReportsOfTheOlderFormEndAndAddUp) {
  for (unsigned seed = 1; seed <= 20; ++seed) watchAndCompare(reports::group(contest(seed)));
}

TEST_F(GroupBattle, MadeReportsOfTheNewerFormEndAndAddUp) {
  for (unsigned seed = 1; seed <= 20; ++seed) watchAndCompare(reports::groupNew(contest(seed)));
}

TEST_F(GroupBattle, TitlesAndFormationsCountTheTeamsThatStillWait) {
  auto group =
      reports::group({.attackers = teams("攻方勇士", 20), .defenders = teams("守将", 6), .generalsOfATeam = 6});
  group.report.attackTeamName = "蜀军";
  group.report.defenseTeamName = "魏军";
  open(group);
  r.snapshot("group1");
  // A long team name is cut to three characters and dots.
  EXPECT_TRUE(r.sees("蜀军20/20") && r.sees("魏军6/6") && r.sees("攻方勇..."));
  // Twenty teams wait, but the formation draws no more than 15 of them.
  EXPECT_EQ(scene->attackLayer->children().size(), 15u);
  r.run(3).snapshot("group2").run(4).snapshot("group3");
  EXPECT_LT(scene->side(false).waiting(), 6);
  // Below that limit there is one child for each waiting team, so the formation shrinks along with
  // the title.
  EXPECT_EQ(int(scene->defenseLayer->children().size()), scene->side(false).waiting());
  EXPECT_TRUE(r.sees(strf("魏军%d/6", scene->side(false).waiting())));
}

TEST_F(GroupBattle, ChainsTakeTheThreeLanesInTurn) {
  auto group = reports::group(eightASide);
  // A duel that shares a team with an earlier one joins its chain, and new chains take lanes 0, 1
  // and 2 in turn. Duel 3 follows duel 0 through A0, and duel 5 follows duel 3 through D3. Duel 4
  // starts a fourth chain and returns to lane 0, where it waits behind the whole first chain;
  // hence the order 0, 3, 5, 4.
  pairUp(group, {{0, 0}, {1, 1}, {2, 2}, {0, 3}, {3, 4}, {4, 3}, {5, 1}});
  open(group);
  EXPECT_EQ(scene->duelsOfLane(0), (Duels{0, 3, 5, 4}));
  EXPECT_EQ(scene->duelsOfLane(1), (Duels{1, 6}));
  EXPECT_EQ(scene->duelsOfLane(2), (Duels{2}));
}

TEST_F(GroupBattle, AWinnerStaysUntilHisAllowanceIsSpent) {
  auto group = reports::group(eightASide);
  // Enough for exactly the two duels below, so A0 has to stay after the first and leave after the
  // second.
  group.report.attackTeams[0].allowance = 2;
  pairUp(group, {{0, 0}, {0, 1}});
  open(group);
  // The second pass follows a replay, which must restore the names, the fights and the allowance.
  for (int run = 0; run < 2; ++run) {
    ASSERT_TRUE(r.untilSees("A0 " + gameText("battle.group.text1")));
    EXPECT_FALSE(scene->duels[0].fight->army(false)->nameLabel()->visible());
    ASSERT_TRUE(r.untilSees("D1 " + gameText("battle.group.text2")));
    EXPECT_FALSE(r.sees("A0 " + gameText("battle.group.text2")) || scene->duels[0].fight->visible());
    ASSERT_TRUE(r.untilSees("A0 " + gameText("battle.group.text3")));
    ASSERT_TRUE(r.untilSees(kExit));
    r.tap(kReplay);
  }
}

TEST_F(GroupBattle, EachTargetShowsItsOwnLossOnItsTeamsSide) {
  auto group = reports::group(eightASide);
  pairUp(group, {{0, 0}});
  PersonalBattleData& duel = group.duels[0];
  reports::Script script;
  // A negative loss is healing and shows as +50.
  script.attacker(1).attacker(2).defender(5).hit(reports::kAttacker, {{1, 899}, {2, -50}});
  script.hit(reports::kDefender, {{5, 900}}).revive(reports::kDefender, 5, 250).hit(reports::kDefender, {{5, 1}});
  // Nobody stands at position 77, so the last blow must hurt no one and leave the revived 250
  // soldiers as they are.
  script.report.rounds.back().targetPos[0] = 77;
  script.report.reportId = duel.reportId;
  duel = script.end(kBattleDrawn);
  duel.attackerName = "D0";  // the defending team is the first side of its duel
  duel.defenderName = "A0";
  open(group);

  ASSERT_TRUE(r.untilSees("-899"));
  EXPECT_TRUE(r.sees("+50"));
  ASSERT_TRUE(r.untilSees("A0 " + gameText("battle.group.text9")));
  auto figures = [&](bool left, int unit) {
    const auto& all = scene->duels[0].fight->army(left)->children()[unit]->children();
    return std::count_if(all.begin(), all.end(), [](Node* figure) { return figure->visible(); });
  };
  // A figure stands for each hundred soldiers begun: the 1 left of 900 keeps one figure, and 250
  // keep three. The healed unit shows nine.
  EXPECT_EQ(figures(false, 0), 1);
  EXPECT_EQ(figures(false, 1), 9);
  EXPECT_EQ(figures(true, 0), 3);
  EXPECT_TRUE(playsToItsEnd());
}

TEST_F(GroupBattle, SkipAndReplayWorkAtAnyMoment) {
  auto group = reports::group(eightASide);
  group.report.attackTeams[0].allowance = 2;
  pairUp(group, {{0, 0}, {0, 1}, {1, 2}});
  open(group);
  r.run(0.9);
  // Each wait ends at a different point of the battle, so skipping has to cope with whatever is
  // going on just then.
  for (double moment : {0.7, 3.0, 4.8, 5.5, 10.8, 12.0}) {
    r.run(moment).tap(kSkip).run(0.6).tap(kReplay);
    EXPECT_FALSE(r.sees(kExit));
  }
  // Timers left over from one of the skipped runs would bring the exit button too early here.
  EXPECT_FALSE(r.run(14).sees(kExit)) << "nothing of an earlier run has hurried this one";
  ASSERT_TRUE(playsToItsEnd());
  // Both duels of the first team are charged once, although the battle was started many times.
  EXPECT_EQ(scene->side(true).teams.at(0).remaining, 0);
  EXPECT_EQ(scene->duels[1].fight->army(false)->soldiers(5), 0);
}

TEST_F(GroupBattle, EndsWithMissingDuelsUnknownResultsAndLongChains) {
  auto group = reports::group(eightASide);
  // All 120 duels are between the same two teams and so form a single chain.
  pairUp(group, std::vector<std::pair<int, int>>(120, {0, 0}));
  group.report.result = 9;
  // Set before the erasures below, which shift the indices.
  group.duels[3].result = 0;
  // Only the files go, while the records still name all 120 duels, so the scene asks for reports
  // that the service does not have.
  group.duels.erase(group.duels.begin() + 30, group.duels.end());
  group.duels.erase(group.duels.begin());
  open(group);
  EXPECT_TRUE(playsToItsEnd());
  r.tap(kDuelList).run(1.1).tap(kExit).settle();

  // Without a single duel the battle must still come to its end.
  pairUp(group, {});
  open(group);
  EXPECT_TRUE(playsToItsEnd());
}

TEST_F(GroupBattle, TheListPlaysADuelAndScrollsWhenItIsLong) {
  auto group = reports::group({.attackers = teams("A", 30), .defenders = teams("D", 30), .generalsOfATeam = 1});
  std::vector<std::pair<int, int>> pairs;
  for (int team = 0; team < 30; ++team) pairs.push_back({team, team});
  pairUp(group, pairs);
  open(group);
  skip();
  const std::string last = "[A29]" + gameText("battle.group.text6") + "[D29]" + gameText("battle.group.text8");
  r.tap(kDuelList).run(1.1).snapshot("group_list");
  // The last of the thirty rows can be seen only after scrolling.
  EXPECT_FALSE(r.sees(last));
  r.drag({350, 100}, {350, 400}).run(2).tap(last).settle();
  ASSERT_TRUE(r.find<CCPersonerBattleScene>());
  EXPECT_EQ(r.find<CCPersonerBattleScene>()->battleData->attackerName, "A29");

  goBack();
  r.settle().tap(kReplay).run(0.55);
  // A replay has to close the list that was left open when the duel was played.
  EXPECT_FALSE(scene->reportLayer->visible());
  skip();
  r.tap(kDuelList).run(1.1).tap(last).settle();
  // Leaves from inside a duel without going back through the group scene; the flag and the music
  // must be cleared all the same.
  director().replaceAllScenes(make<Scene>());
  r.settle().frame();
  EXPECT_FALSE(MyThread::isInGroupBattle);
  EXPECT_EQ(audio::currentMusic(), "");
}

TEST_F(GroupBattle, TheListAndTheChannelsAreNotInEachOthersWay) {
  open(reports::group(eightASide));
  skip();
  // The channel panel lies over the open list, so a tap on it must send one message and not also
  // play a duel.
  r.tap(kDuelList).run(1.1).tap("chat.showreportitem").run(0.6).tap("chat.area").settle();
  EXPECT_EQ(r.timesSent<Protocol::Packet_C2S_ChatMsg>(), 1);
  EXPECT_FALSE(r.find<CCPersonerBattleScene>());
  // The other way round, opening the list closes the channels.
  r.tap("chat.showreportitem").tap(kDuelList).run(1.1);
  EXPECT_FALSE(r.sees("chat.area"));
}

TEST_F(GroupBattle, ShowsOnlyThePlayersOwnReward) {
  const std::string silver = TypeLookups::getRewardInfo(1).text("name");
  auto itemName = [](int id) { return "[" + StoreLookups::getItemInfo(id).text("name") + "]"; };
  auto group = reports::group({.attackers = {"A0", "A1"}, .defenders = {"D0"}});
  // The player is called just D0, so only the part of a team's name before the comma may be
  // compared.
  group.report.defenseTeams[0].name = "D0,guild";
  group.report.rewards.assign(5, {{}, false, 0, 1, {{1, 111}}, 0, 0});
  // Rewards follow the teams, attackers first: A0, A1 and then D0 at index 2. The amounts differ
  // so that a wrong index would show.
  group.report.rewards[2] = {{}, false, 0, 1, {{1, 333}}, 101, 2};
  for (const char* player : {"nobody", "D0"}) {
    GlobelValue::accinfo.roleName = player;
    open(group);
    skip();
    EXPECT_EQ(r.sees("battle.group.text12"), player == std::string("D0"));
  }
  r.snapshot("group_end");
  EXPECT_TRUE(r.sees(silver + "*333") && r.sees(gameText("battle.group.text14") + "*2") && r.sees(itemName(101)));

  GlobelValue::accinfo.roleName = "A1";
  // For this kind the reward comes from the lists in rewards6, where one team can get several
  // items.
  group.report.kind = GroupBattleData::kWithRewardLists;
  group.report.rewards6 = {{{}, 9, 0, {}}, {{}, 1, 3, {{{}, 1, 0, 444}, {{}, 6, 102, 1}, {{}, 6, 201, 1}}}};
  open(group);
  skip();
  EXPECT_TRUE(r.sees(silver + "*444") && r.sees(itemName(102)) && r.sees(itemName(201)));
}

TEST_F(GroupBattle, TheRewardBoxNamesTheArmyAndTheReward) {
  GroupBattleData report = reports::group({.attackers = {"A0"}, .defenders = {"D0"}}).report;
  report.rewards.assign(3, {{}, false, 0, 1, {{1, 555}}, 0, 0});
  // The box reads the report through this global pointer, so it is reset before the local report
  // goes out of scope.
  GlobelValue::groupBattleData = &report;
  GlobelValue::army = CCXMLData::create("Army");
  GlobelValue::army->setAttribute("name", "黄巾军");
  for (const char* player : {"nobody", "D0"}) {
    GlobelValue::accinfo.roleName = player;
    auto* box = make<CCComfirmDialog>();
    box->showGroupBattleReward();
    r.show(box).frame().snapshot("group_reward");
    EXPECT_EQ(r.sees("黄巾军") && r.sees("*555"), player == std::string("D0"));
    // The reward holds no items, so their captions must not appear either.
    EXPECT_FALSE(r.sees("battle.group.text13") || r.sees("battle.group.text14"));
    r.tap("comfirm");
  }
  GlobelValue::groupBattleData = nullptr;
}

TEST_F(GroupBattle, PlaysAReportThatTheCallerHasDownloaded) {
  GlobelValue::reportId = service.put(reports::group());
  ReportDownload download(ReportKind::Group);
  download.start();
  ASSERT_TRUE(r.until([&] { return download.ended(); }));
  // Forgets the requests of the caller's own download, so that any request seen later comes from
  // the replay.
  service.forgetRequests();
  playReport({.id = GlobelValue::reportId, .kind = Replay::Group, .downloaded = true});
  EXPECT_TRUE(r.untilSees(kSkip));
  EXPECT_TRUE(service.requests().empty());
}

TEST_F(GroupBattle, ABadReportOrAStalledServerLetsThePlayerOut) {
  auto group = reports::group();
  // No such team is in the report, so the file can be read but must not be played.
  group.report.reports[0].defenseTeam = 200;
  for (const std::string& id : {service.put(group), service.putBytes("rubbish")}) {
    playReport({.id = id, .kind = Replay::Group});
    ASSERT_TRUE(r.untilSees("battle.download.error"));
    r.tap("battle.menuitem.exit").settle();
    EXPECT_EQ(director().sceneCount(), 1);
  }
  service.hold();
  playReport({.id = service.put(reports::group()), .kind = Replay::Group});
  // Goes back while the download is still waiting for its answer.
  r.run(0.3).back().settle();
  // The late answer arrives after the scene has gone and must not bring it back.
  service.release();
  EXPECT_EQ(director().sceneCount(), 1);
}

}  // namespace

#include "config/lookups/state_lookups.h"
#include "engine/text_field.h"
#include "host/server/sample.h"
#include "net/my_thread.h"
#include "protocol/account.h"
#include "protocol/activity_schedule.h"
#include "protocol/cross_server_corps.h"
#include "protocol/ranking.h"
#include "protocol/requests/cross_server.h"
#include "state/globel_value.h"
#include "state/open_requests.h"
#include "state/player.h"
#include "support/robot.h"
#include "support/window_tour.h"
#include "teambattle/common.h"
#include "ui/kit/catalogue.h"

namespace {

constexpr char kHall[] = "CCMultiBattleDialog", kTeam[] = "CCMultiBattleTeamInfoDialog",
               kFormation[] = "CCMultiBattleFormationDialog", kField[] = "CCMultiBattleAreaDialog";

// An answer may lead to a reload, and that to another answer.
Robot& calm(Robot& r) { return r.answered().run(0.25, 0.05).answered().run(0.25, 0.05); }
Robot& hallFromCity(Robot& r) { return calm(r.enterCity().run(1.5, 0.25).tap("f215_1.png").run(0.2)); }
Robot& found(Robot& r) { return calm(r.tap("multibattle.text20").tap("multibattle.createteam.text6")); }
Robot& openTeam(Robot& r) { return calm(r.tap("multibattle.text10")); }
Robot& confirm(Robot& r, const char* action) { return calm(r.tap(action).tap("comfirm")); }

Vec place(int pos) {
  const int col = pos % 5, row = 5 - pos / 5;
  return {90 + 73 * col + 51.1 * row, 225 - 45.19 * col + 31.63 * row};
}

Packet_S2C_CrossServerAllCorpsInfo teamPage(i32 marker, u32 teamId, const char* leader) {
  Packet_S2C_CrossServerAllCorpsInfo page;
  page.marker = marker;
  page.corps.push_back({.teamId = teamId, .teamLeader = leader});
  return page;
}

}  // namespace

TOUR_WINDOWS(
    "src/teambattle", .serve = [](Robot& r, const std::string&) { r.run(0.15); });

TEST(TeamBattle, PagesFiltersSearchesAndReadsTheRules) {
  Robot r;
  hallFromCity(r).snapshot("hall");
  EXPECT_TRUE(r.sees("1/2") && r.sees("常山赵子龙"));
  EXPECT_TRUE(calm(r.tap("d725.png")).sees("2/2") && r.sees("凤雏士元"));
  EXPECT_FALSE(r.sees("[赤壁]")) << "only his own server's are wanted";
  EXPECT_EQ(r.sent<Packet_C2S_CrossServerCorpsOther>().offset, 10);
  calm(r.tapAt({625, 153}));
  EXPECT_TRUE(calm(r.tap("d725.png")).sees("[赤壁]") && r.sees("江东小霸王"));
  calm(r.tapAt({625, 153}));
  EXPECT_TRUE(calm(r.tapAt({300, 153})).sees("1/1") && r.sees("卧龙先生"));
  EXPECT_FALSE(r.sees("江东小霸王"));
  r.withhold<Packet_C2S_CrossServerCorpsPlayerJion>().tapAt({683, 237});
  EXPECT_EQ(r.sent<Packet_C2S_CrossServerCorpsPlayerJion>().teamId, 4u) << "the second of those that are shown";

  r.run(6);  // that answer is lost
  calm(r.tapAt({446, 113}).type("黄忠\n").tap("multibattle.text19"));
  EXPECT_TRUE(r.sees("老将黄忠"));
  EXPECT_FALSE(r.sees("卧龙先生"));

  r.tap("multibattle.text1").snapshot("rules");
  EXPECT_TRUE(r.sees("第1名：城战积分3000，功勋1500\n第2至3名：城战积分2000，功勋1000\n第4至10名"));
  r.tap("c272_1.png").run(0.1).tapAt({683, 330});
  ASSERT_TRUE(OpenRequests::shared().holdButtons());
  r.answer<Packet_S2C_CrossServerCorpsCdInfo>(1, 3725, 0).run(0.2);
  EXPECT_TRUE(r.toasted("62分5秒后才能再加入队伍"));
  EXPECT_FALSE(OpenRequests::shared().holdButtons());
  EXPECT_EQ(r.timesSent<Packet_C2S_CrossServerAllCorpsInfo>(), 1);

  // News of a team must not bring the hall's buttons through the window that lies over it.
  calm(r.tap("c286_1.png")).answer<Packet_S2C_CrossServerCorpsDiss>(1).run(0.3).tapAt({657, 47});
  EXPECT_EQ(r.timesSent<Packet_C2S_CrossServerCorpsRecord>(), 0);
}

TEST(TeamBattle, AsksEachSecondWhileThePhaseIsOverAndNoneHasBegun) {
  Robot r;
  hallFromCity(r).forgetSent();
  for (int answer = 0; answer < 20; ++answer) r.answer<Packet_S2C_CrossServerCorpsBattleDownTime>(1, 0).run(0.1, 0.05);
  EXPECT_GE(r.timesSent<Packet_C2S_CrossServerAllCorpsInfo>(), 1);
  EXPECT_LE(r.timesSent<Packet_C2S_CrossServerAllCorpsInfo>(), 3);
}

TEST(TeamBattle, PlaysAMatchDayAndCollectsTheReward) {
  Robot r;
  calm(found(hallFromCity(r)).tap("c290_1.png")).run(1.1, 0.1).snapshot("schedule");
  EXPECT_TRUE(r.toasted("multibattle.text31") && r.sees("d945_4.png") && r.sees("multibattle.text36"));

  const Scene* city = r.scene();
  EXPECT_NE(r.tap("multibattle.text22").settle().scene(), city);
  EXPECT_EQ(MyThread::REPORT_SEA_IP, GlobelValue::gameServerCorpsBattleAddress);
  director().popScene();

  calm(r.settle().tap("multibattle.text23")).snapshot("battlefield");
  EXPECT_TRUE(r.sees("许都曹孟德") && r.sees("战力 2700") && r.sees("还有 3 轮挑战"));
  EXPECT_TRUE(r.answer<Packet_S2C_CrossServerCorpsCdInfo>(3, 0, 0).run(0.2).toasted("multibattle.area.text7"));
  calm(r.tap("multibattle.area.text5"));
  EXPECT_EQ(r.sent<Packet_C2S_CrossServerCorpsBattleFight>().matchIndex, 3u);
  EXPECT_TRUE(catalogue::isOpen("CChallengeBattleSence"));
  EXPECT_EQ(r.tapAt({400, 230}).timesSent<Packet_C2S_CrossServerCorpsBattleFight>(), 1)
      << "the replay covers the button";
  r.run(60, 1).tapAt({718, 52}).run(0.1);
  ASSERT_FALSE(catalogue::isOpen("CChallengeBattleSence"));
  EXPECT_TRUE(calm(r).sees("卧龙先生") && r.sees("战力 2600")) << "the next one challenges";

  EXPECT_TRUE(calm(r.run(1760, 20)).sees("还有 2 轮挑战"));
  EXPECT_EQ(r.timesSent<Packet_C2S_CrossServerCorpsBattleEnter>(), 2);
  EXPECT_TRUE(calm(r.run(400, 20)).sees("multibattle.area.text8"));
  EXPECT_FALSE(r.sees("multibattle.area.text5"));
  calm(r.run(200, 4));
  EXPECT_FALSE(catalogue::isOpen(kField));
  EXPECT_TRUE(r.sees("d945_5.png"));
  EXPECT_FALSE(r.sees("multibattle.text23")) << "the match is over";

  r.tap("multibattle.text27").press({400, 352}).snapshot("ranking");
  EXPECT_TRUE(r.sees("34000") && r.sees("3." + r.lord().name));
  EXPECT_FALSE(r.lift().sees("900000"));

  const i64 credit = r.lord().owns(cost_type::kCityBattleCredit), feats = r.lord().owns(cost_type::kFeats);
  r.tap("c272_1.png").run(0.1).tap("multibattle.text2").run(1.5, 0.25).tap("f219.png");
  EXPECT_TRUE(r.sees("城战积分2000，功勋1000\n队长另得：城战积分300，功勋200"));
  calm(r);
  EXPECT_EQ(r.lord().owns(cost_type::kCityBattleCredit) - credit, 2300);
  EXPECT_EQ(r.lord().owns(cost_type::kFeats) - feats, 1200);
  r.tap("multibattle.reward3")
      .run(0.1)
      .answer<Packet_S2C_CrossServerCorpsBattleReward>(0, 4, 90, 0)
      .run(1.5, 0.25)
      .tap("f219.png");
  EXPECT_TRUE(r.sees("城战积分1000，功勋500"));
  EXPECT_FALSE(r.sees("队长另得"));
}

TEST(TeamBattle, ALeaderFoundsRunsAndDissolvesHisTeam) {
  Robot r;
  openTeam(found(hallFromCity(r))).snapshot("team");
  r.tap("multibattle.teaminfo.text12").tapAt({297, 297}).type("99999999999\n").tapAt({538, 297}).type("5000\n");
  calm(r.tap("multibattle.createteam.text8"));
  const auto edit = r.sent<Packet_C2S_CrossServerCorpsEdit>();
  EXPECT_EQ(std::tuple(edit.teamId, edit.requiredLevel, edit.requiredPower), std::tuple(99u, 203u, 5000u));
  EXPECT_TRUE(r.sees("203"));

  EXPECT_TRUE(confirm(r.tap("云长"), "multibattle.teaminfo.text11").toasted("multibattle.teaminfo.text20"));
  EXPECT_TRUE(r.sees("multibattle.teaminfo.text16")) << "he stays selected";
  confirm(r.tap("翼德"), "multibattle.teaminfo.text11");
  EXPECT_TRUE(r.tap("文长").tap("multibattle.teaminfo.text11").toasted("multibattle.teaminfo.text19"));

  // The list is reloaded without him while the box asks about him.
  r.tap("multibattle.teaminfo.text13");
  Packet_C2S_CrossServerCorpsPlayerKick::of(102, 99, "1").send();
  EXPECT_FALSE(calm(r).sees("文长"));
  calm(r.forgetSent().tap("comfirm"));
  EXPECT_EQ(r.sent<Packet_C2S_CrossServerCorpsPlayerKick>().accountId, 102u);
  EXPECT_FALSE(confirm(r.tap("伯约"), "multibattle.teaminfo.text13").sees("伯约"));

  confirm(r, "multibattle.teaminfo.text15");
  EXPECT_EQ(r.sent<Packet_C2S_CrossServerCorpsDiss>().teamId, 99u) << "though nobody is chosen";
  EXPECT_FALSE(catalogue::isOpen(kTeam));
  EXPECT_TRUE(r.sees("multibattle.text28"));
}

TEST(TeamBattle, TheLeaderDragsHisMembers) {
  Robot r;
  openTeam(found(calm(r.logIn().open(kHall)))).tapAt({653, 180}).snapshot("formation");
  const auto asked = [&] {
    const auto request = r.sent<Packet_C2S_CrossServerCorpsPlayerPos>();
    return std::pair(int(request.accountId), request.formationPosition);
  };
  r.drag(place(0), place(0) + Vec{15, 0}).drag(place(0), place(12)).tap("cancel");
  EXPECT_TRUE(r.sees("云"));
  EXPECT_EQ(r.timesSent<Packet_C2S_CrossServerCorpsPlayerPos>(), 0);

  calm(r.drag(place(0), place(12)).tap("c206_1.png").tap("comfirm"));
  EXPECT_EQ(asked(), std::pair(100, 12));
  EXPECT_TRUE(r.toasted("multibattle.formation.text9"));
  calm(r.drag(place(1), {60, 60}));
  EXPECT_EQ(asked(), std::pair(101, -1));

  r.tap("multibattle.formation.text3").forgetSent().drag({255, 307}, {258, 308});
  EXPECT_FALSE(r.asked() || r.timesSent<Packet_C2S_CrossServerCorpsPlayerPos>()) << "that was a tap";
  r.tap("d725.png").tap("d725.png").snapshot("picker");
  calm(r.drag({200, 307}, place(29)));
  EXPECT_EQ(asked(), std::pair(108, 29));
  EXPECT_TRUE(r.sees("右翼-六排"));
  EXPECT_FALSE(r.tapAt(place(17)).asked()) << "the picker covers that cell";

  Packet_C2S_CrossServerCorpsPlayerKick::of(102, 99, "1").send();
  calm(calm(r).drag({200, 307}, place(2)));
  EXPECT_EQ(asked(), std::pair(109, 2)) << "whoever leaves the team leaves his place";

  calm(r.answer<Packet_S2C_CrossServerCorpsDiss>(99));
  EXPECT_FALSE(catalogue::isOpen(kFormation) || catalogue::isOpen(kTeam) || r.sees("右翼-六排"));
  EXPECT_TRUE(r.toasted("multibattle.text37"));
}

TEST(TeamBattle, APlayerJoinsPlacesHimselfLeavesAndIsKicked) {
  Robot r;
  EXPECT_TRUE(calm(hallFromCity(r).tapAt({683, 330})).toasted("multibattle.text34"));
  EXPECT_FALSE(r.sees("multibattle.text20"));
  EXPECT_FALSE(openTeam(r).tap("翼德").tapAt({600, 80}).asked()) << "a plain member kicks nobody";

  r.tapAt({653, 180}).drag(place(0), place(12));
  EXPECT_FALSE(r.asked() || r.tapAt(place(0)).asked());
  EXPECT_TRUE(r.tapAt(place(12)).sees("要站到中军-三排吗？"));
  EXPECT_TRUE(calm(r.tap("comfirm")).sees("multibattle.formation.text4"));
  EXPECT_EQ(r.timesSent<Packet_C2S_CrossServerCorpsPlayerPos>(), 1);

  calm(r.tapAt({740, 25}));
  EXPECT_TRUE(confirm(r, "multibattle.teaminfo.text14").toasted("multibattle.text39"));
  EXPECT_TRUE(r.sees("multibattle.text28"));

  openTeam(calm(r.tapAt({683, 330}))).tapAt({653, 180});
  ASSERT_TRUE(catalogue::isOpen(kFormation));
  calm(r.answer<Packet_S2C_CrossServerCorpsPlayerLeave>(1, u64{1}, Str<30>("1")));
  EXPECT_FALSE(catalogue::isOpen(kFormation) || catalogue::isOpen(kTeam));
}

TEST(TeamBattle, TheHallWaitsForSlowListsAndGivesUpOnNone) {
  Robot r;
  r.logIn().withhold<Packet_C2S_CrossServerAllCorpsInfo>().open(kHall);
  for (int second = 0; second < 29; ++second) r.answer(Packet_S2C_PeerState()).run(1, 0.5);  // of other things
  EXPECT_TRUE(r.waiting());
  EXPECT_FALSE(r.run(3, 0.5).waiting() || catalogue::isOpen(kHall));

  // His team is named before it is listed, and every page rebuilds the screen.
  r.forgetSent()
      .open(kHall)
      .answer(teamPage(0, 1, "甲"))
      .run(0.3)
      .answer<Packet_S2C_CrossServerCorpsPlayerState>(7, 1)
      .run(0.3);
  r.answer(teamPage(1, 2, "乙")).run(0.3).answer(teamPage(-1, 7, "丙")).run(0.4);
  EXPECT_TRUE(r.sees("甲") && r.sees("multibattle.text21"));
  EXPECT_FALSE(r.waiting());
  EXPECT_EQ(r.timesSent<Packet_C2S_CrossServerAllCorpsInfo>(), 1);

  Packet_S2C_CrossServerCorpsMatchList matches;
  matches.marker = -1;
  matches.matches.push_back({.teamIdA = 2, .teamIdB = 7, .leaderNameA = "乙"});
  r.answer<Packet_S2C_CrossServerCorpsBattleDownTime>(3, 3000).answer(matches).run(0.3);
  EXPECT_TRUE(r.sees("00:09:5") || r.sees("00:10:00"));
  EXPECT_TRUE(r.tap("multibattle.text23").toasted("multibattle.text38"));
  EXPECT_TRUE(r.run(620, 10).sees("d945_4.png"));

  EXPECT_TRUE(r.answer<Packet_S2C_BattleFaield>(u8{7}).run(0.3).sees("multibattle.text43"));
  r.tap("comfirm").run(0.1);
  EXPECT_FALSE(catalogue::isOpen(kHall));
}

TEST(TeamBattle, AMatchLeavesThreeChallenges) {
  for (auto [since, left] : {std::pair{0, 3}, {1799, 3}, {1800, 2}, {1979, 2}, {1980, 1}, {2159, 1}, {2160, 0}})
    EXPECT_EQ(teambattle::challengesLeft(since), left) << since;
}

TEST(TeamBattle, AnEventPaysOnceAndLeavesTheLastOnesReward) {
  Robot r;
  r.logIn();
  const i64 credit = r.lord().owns(cost_type::kCityBattleCredit);
  Packet_C2S_CrossServerCorpsCreate::of(0, 0).send();
  for (int fight = 0; fight < 3; ++fight) {
    Packet_C2S_CrossServerCorpsBattleFight::of(3).send();
    Packet_C2S_CrossServerCorpsBattleReward::of(1).send();
  }
  r.answered();
  EXPECT_EQ(r.lord().owns(cost_type::kCityBattleCredit) - credit, 2300 + 2000);
}

TEST(TeamBattle, ABrokenRewardTableEarnsNothing) {
  for (const char* table : {"", "[1]", R"({"x": [{"33": 1}, {"33": 2}]})", R"({"5": 7})", R"({"2147483647": []})"}) {
    GlobelValue::s_crossServerCorpsInfoStu.content = table;
    EXPECT_EQ(teambattle::rewardOfRank(1).ribbons, 0) << table;
  }
}

TEST(TeamBattle, NewsOfOtherTeamsLeaveHimOnHisPage) {
  Robot r;
  hallFromCity(r);
  Packet_S2C_CrossServerAllCorpsInfo teams;
  teams.marker = -1;
  for (u32 id = 201; id <= 225; ++id) {
    auto& team = teams.corps.emplace_back();
    team.teamId = id;
    team.country = player::country();
    team.teamLeader = "L" + std::to_string(id);
    team.teamNumber = 3;
  }
  calm(r.answer(teams).run(0.3));
  calm(r.tap("d725.png"));
  calm(r.tap("d725.png")).withhold<Packet_C2S_CrossServerCorpsPlayerJion>();
  EXPECT_TRUE(r.sees("3/4"));
  Packet_S2C_CrossServerCorpsInfo news;
  static_cast<CorpsInfo&>(news) = teams.corps[4];
  r.answer(news).run(0.3).tapAt({683, 330});
  EXPECT_TRUE(r.sees("3/4"));
  EXPECT_EQ(r.sent<Packet_C2S_CrossServerCorpsPlayerJion>().teamId, 210u);
  EXPECT_EQ(r.tapAt({683, 330}).timesSent<Packet_C2S_CrossServerCorpsPlayerJion>(), 1);

  // Those of other servers are listed behind them, and counted.
  Packet_S2C_CrossServerCorpsOther others;
  others.total = 10;
  for (u32 id = 101; id <= 110; ++id) others.corps.push_back({.teamId = id, .teamLeader = "F" + std::to_string(id)});
  calm(r.run(6).answer(others).run(0.3).tapAt({625, 153}));
  EXPECT_TRUE(r.sees("1/5"));
  EXPECT_TRUE(r.answer(news).run(0.3).sees("1/5"));
  for (int page = 2; page <= 5; ++page) calm(r.tap("d725.png"));
  EXPECT_TRUE(r.sees("F105"));
  EXPECT_FALSE(calm(r.answer<Packet_S2C_CrossServerCorpsPlayerInfo>(u64{1}, 105u)).sees("multibattle.text28"))
      << "he has joined one of them";
}

TEST(TeamBattle, WhoComesBackStrongerMayJoinMoreTeams) {
  Robot r;
  hallFromCity(r);
  auto team = teamPage(-1, 201, "甲");
  team.corps[0].country = player::country();
  team.corps[0].teamJoinEfficiency = player::power() + 1;
  GlobelValue::s_crossServerAllCorpsInfo.clear();
  calm(r.answer(team).run(0.3).tapAt({683, 330}));
  r.tap("c287_1.png").run(1);
  ++GlobelValue::rankPowerAtriInfo.power;
  r.tapAt({769, 449}).run(1, 0.05).tapAt({683, 330});
  EXPECT_EQ(r.timesSent<Packet_C2S_CrossServerCorpsPlayerJion>(), 1);
}

TEST(TeamBattle, OfNewsThatComeCloseTogetherNoneIsLost) {
  Robot r;
  openTeam(found(hallFromCity(r)));
  Packet_S2C_CrossServerCorpsInfo own, other;
  own.teamId = 99, own.teamLeader = "甲", own.teamCombatEfficiency = 777777;
  other.teamId = 500, other.teamLeader = "乙";
  EXPECT_TRUE(calm(r.answer(own).answer(other)).sees("777777"));
  r.tap("c272_1.png").run(0.5);
  other.teamId = 501, other.teamLeader = "丙";
  own.teamCombatEfficiency = 888888;
  EXPECT_TRUE(calm(r.answer(own).answer(other)).sees("888888"));
}

TEST(TeamBattle, AfterASearchWithoutAHitHeSearchesAgain) {
  Robot r;
  hallFromCity(r);
  for (const char* name : {"某某", "黄忠"}) {
    calm(r.tapAt({446, 113}).type(std::string("\b\b") + name + "\n").tap("multibattle.text19"));
    const auto tells = [&](TextField* field) { return field->text() == name; };
    EXPECT_TRUE(std::ranges::any_of(r.all<TextField>(), tells)) << "whom the list is about";
  }
  EXPECT_TRUE(r.sees("老将黄忠"));
}

TEST(TeamBattle, ARefusedAppointmentIsNotToldAsDone) {
  Robot r;
  openTeam(found(hallFromCity(r))).withhold<Packet_C2S_CrossServerCorpsPlayerOffice>();
  r.tap("云长").tap("multibattle.teaminfo.text11").tap("comfirm");
  EXPECT_FALSE(r.tap("multibattle.teaminfo.text11").asked()) << "a second one would take the office away again";
  r.run(6);
  Packet_S2C_CrossServerCorpsPlayerInfo moved;
  static_cast<CorpsPlayerInfo&>(moved) = GlobelValue::s_crossServerAllCorpsPlayerInfo[0].players[2];
  EXPECT_FALSE(calm(r.answer(moved)).toasted("multibattle.teaminfo.text20"));
}

TEST(TeamBattle, TheLeaderKicksWhomHeHasTappedThoughAnotherHasJoined) {
  Robot r;
  openTeam(found(hallFromCity(r)));
  auto& pages = GlobelValue::s_crossServerAllCorpsPlayerInfo;
  Packet_S2C_CrossServerAllCorpsPlayerInfo all = pages[0];
  const auto place = [&](const char* name) {
    for (Node* node : r.nodes()) {
      const auto* text = dynamic_cast<TextNode*>(node);
      if (text && text->text() == name) return r.placeOf(node);
    }
    return Vec{};
  };
  const Vec row = place("翼德");
  CorpsPlayerInfo joiner = all.players.back();
  joiner.accid = 999, joiner.username = "新人";
  all.players.push_back(joiner);
  r.withhold<Packet_C2S_CrossServerCorpsPlayerInfo>().answer<Packet_S2C_CrossServerCorpsPlayerInfo>(joiner).run(0.3);
  r.answer(all).run(1).tapAt(row).tap("multibattle.teaminfo.text13").tap("comfirm");
  const auto wanted =
      std::ranges::find(all.players, std::string("翼德"), [](const auto& m) { return std::string(m.username); });
  EXPECT_EQ(r.sent<Packet_C2S_CrossServerCorpsPlayerKick>().accountId, wanted->accid);
}

TEST(TeamBattle, WhoJoinsATeamOfAnotherServerBelongsToIt) {
  Robot r;
  hallFromCity(r);
  Packet_S2C_CrossServerCorpsOther others;
  auto& team = others.corps.emplace_back();
  team.teamId = 6, team.teamLeader = "鬼才奉孝", team.serverId = "2", team.country = player::country();
  calm(r.answer(others).run(0.3).tapAt({625, 153}));
  calm(calm(r.tap("d725.png")).tapAt({683, 237}));
  EXPECT_EQ(r.sent<Packet_C2S_CrossServerCorpsPlayerJion>().teamId, 6u);
  EXPECT_TRUE(r.sees("multibattle.text21") && !r.sees("multibattle.text28"));
}

TEST(TeamBattle, TheFormationTellsOnlyWhatHeHasOrdered) {
  constexpr char kPlaced[] = "multibattle.formation.text8";
  Robot r;
  openTeam(found(calm(r.logIn().open(kHall)))).tapAt({653, 180});
  const auto anotherMoves = [&](int to) { Packet_C2S_CrossServerCorpsPlayerPos::of(100, 99, to, "1").send(), calm(r); };
  r.tapAt(place(12)).tap("cancel"), anotherMoves(13);
  EXPECT_FALSE(r.toasted(kPlaced));
  calm(r.tapAt(place(12)).tap("comfirm"));
  EXPECT_TRUE(r.toasted(kPlaced));
  r.run(10), anotherMoves(14);
  EXPECT_FALSE(r.toasted(kPlaced)) << "that was told long ago";
}

TEST(TeamBattle, WhoJoinsWhileTheLeaderArrangesHisTeamStandsInIt) {
  Robot r;
  openTeam(found(hallFromCity(r))).tapAt({653, 180}).tap("multibattle.formation.text3");
  Packet_S2C_CrossServerCorpsPlayerInfo joiner;
  static_cast<CorpsPlayerInfo&>(joiner) = {999, 99, 190, "新人", "桃园结义", "1", 2500, 20, 0};
  EXPECT_TRUE(calm(r.answer(joiner)).sees("新")) << "on his place";
  EXPECT_TRUE(calm(r.tap("d725.png")).sees("新人")) << "in the list of members";
}

TEST(TeamBattle, WhoChangesOneRequirementKeepsTheOther) {
  Robot r;
  openTeam(found(hallFromCity(r)));
  const auto edit = [&](Vec field, const char* figure) {
    calm(r.tap("multibattle.teaminfo.text12").tapAt(field).type(figure).tap("multibattle.createteam.text8"));
    const auto sent = r.sent<Packet_C2S_CrossServerCorpsEdit>();
    return std::pair(sent.requiredLevel, sent.requiredPower);
  };
  EXPECT_EQ(edit({538, 297}, "5000\n"), std::pair(0u, 5000u));
  EXPECT_EQ(edit({297, 297}, "140\n"), std::pair(140u, 5000u));
}

TEST(TeamBattle, HisTeamCountsHimAsSoonAsHeHasJoined) {
  Robot r;
  calm(hallFromCity(r).tapAt({683, 330}));
  EXPECT_TRUE(r.sees("11/30"));
}

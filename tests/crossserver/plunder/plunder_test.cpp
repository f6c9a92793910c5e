#include "config/lookups/state_lookups.h"
#include "crossserver/plunder/battlefield.h"
#include "host/server/sample.h"
#include "protocol/account.h"
#include "protocol/requests/account.h"
#include "protocol/requests/cross_server.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/window_tour.h"
#include "ui/kit/kit.h"
#include "ui/kit/replay.h"

TOUR_WINDOWS("src/crossserver/plunder");

namespace {

constexpr Vec kThirdLane{275, 160}, kScarecrow{650, 55}, kRally{710, 55};
constexpr char kElsewhere[] = "赤壁烽火";

Robot& enterField(Robot& r) { return r.logIn().open("CCCrossPlunderBattlefieldDialog").answered().run(0.1); }

// He has signed up, and the battle begins.
Robot& awaitBattle(Robot& r, std::string_view meanwhile = {}) {
  r.enterCity().answered().run(1.1).tap("f222.png").answered().run(0.3).tap("crossplunder.text5").answered().run(0.3);
  if (!meanwhile.empty()) r.tap(meanwhile).run(0.3);
  EXPECT_TRUE(r.untilSees("crossplunder.warn1"));
  return r;
}

void walk(Robot& r, std::vector<PlunderWarMovePlayer> players) {
  r.answer<Packet_S2C_CrossServerPlunderWarSendMoveList>(u8{255}, list16(players))
      .answer<Packet_S2C_CrossServerPlunderWarGetServerTimer>(u32(player::serverNow()), u32(player::serverNow() + 500));
  r.run(0.7);
}

TEST(CrossPlunder, FromTheSignUpToTheResult) {
  Robot r;
  r.enterCity().answered().run(1.1).tap("f222.png").answered();
  r.tap("crossplunder.text7").tap("c272_1.png").run(0.1).tap("crossplunder.rank1").snapshot("week_ranking");
  EXPECT_TRUE(r.sees("常山子龙") && r.sees("620"));
  r.tap("d358.png").run(0.1).tap("crossplunder.text5").answered();
  EXPECT_EQ(r.sent<Packet_C2S_CrossServerPlunderWarApplyBattle>().battleType, 2);
  EXPECT_TRUE(r.sees("已报名 32 人"));
  ASSERT_TRUE(r.untilSees("crossplunder.warn1"));
  r.tap("comfirm").run(0.1).answered().run(0.1);

  r.tapAt({600, 350}).tapAt(kThirdLane).answered().tapAt(kThirdLane);
  EXPECT_EQ(r.timesSent<Packet_C2S_CrossServerPlunderWarJoinBattle>(), 1);
  r.run(7, 0.1).press(kRally).run(0.8).snapshot("battlefield");
  EXPECT_TRUE(r.sees("怒气20"));
  r.lift();
  EXPECT_EQ(r.timesSent<Packet_C2S_CrossServerPlunderWarReleaseSkill>(), 0);
  r.run(8, 0.1);
  ASSERT_TRUE(r.sees(player::name() + "击败了虎痴仲康"));
  r.tapAt({770, 415}).settle();
  EXPECT_EQ(GlobelValue::reportId, reportId(GlobelValue::s_crossServerPlunderWarBattleRes.entries[0].reportId));
  goBack();
  r.frame().settle().tap("crossplunder.battlefield1").answered().tap("d725.png").frame();
  EXPECT_TRUE(r.sees("2/2"));
  r.tap("c52_1.png").run(0.1).tapAt(kRally).answered();
  EXPECT_EQ(r.sent<Packet_C2S_CrossServerPlunderWarReleaseSkill>().skill2Lane, 2);
  const auto owned = [&] {
    return std::pair(r.lord().owns(cost_type::kCityBattleCredit), r.lord().owns(cost_type::kGeneralSoul));
  };
  const auto [credit, souls] = owned();
  r.tapAt(kScarecrow).tapAt({150, 255}).answered();
  EXPECT_EQ(r.sent<Packet_C2S_CrossServerPlunderWarReleaseSkill>().skill1Lane, 0);
  EXPECT_EQ(owned(), std::pair(credit, souls)) << "it goes on without fury";
  r.run(600, 5);
  Packet_C2S_KeepActive().send();
  r.answered().run(0.6);
  EXPECT_TRUE(r.sees("240") && r.sees("60"));
  EXPECT_EQ(owned(), std::pair(credit + 240, souls + 60));

  r.tap("d874.png").tap("comfirm").answered().snapshot("cross_result");
  EXPECT_EQ(r.sent<Packet_C2S_CrossServerPlunderWarChangeReward>().battleId, 30u);
  EXPECT_TRUE(r.sees("360") && r.sees("15") && r.sees("d871_05.png"));
  EXPECT_EQ(owned(), std::pair(credit + 360, souls + 90));
  r.tap("crossplunder.result1").answered().run(0.1);
  EXPECT_TRUE(r.all<DialogCore>().empty());
}

TEST(CrossPlunder, HeIsAskedOnceForEachBattleWhetherHeJoins) {
  Robot r;
  awaitBattle(r).tap("cancel").run(1);
  EXPECT_FALSE(r.asked()) << "by the city, too";
  r.answer<Packet_S2C_CrossServerPlunderWarBattleStart>().run(1);
  EXPECT_TRUE(r.asked());
}

TEST(CrossPlunder, WhoReadsTheRulesGetsIntoTheBattleWithOk) {
  Robot r;
  awaitBattle(r, "crossplunder.text7").tap("comfirm").answered().run(0.3).answered().run(0.3);
  EXPECT_TRUE(r.sees("crossplunder.battlefield2") && !r.sees("crossplunder.instruction1"));
}

TEST(CrossPlunder, WhoHasSignedUpAndGoneHomeIsCalledToTheBattle) {
  Robot r;
  r.enterCity().answered().run(1.1).tap("f222.png").answered().run(0.3).tap("crossplunder.text5").answered();
  r.tap("crossplunder.text8").run(0.3);
  Packet_C2S_KeepActive().send();
  EXPECT_TRUE(r.answered().run(1).asked());
}

TEST(CrossPlunder, TheRankingOfABattleStaysThereWhenHeGoesHome) {
  Robot r;
  enterField(r).tap("crossplunder.battlefield1").answered();
  r.answer(Packet_S2C_CrossServerPlunderWarFightResult()).run(0.6).tap("crossplunder.result1").answered().run(0.1);
  EXPECT_TRUE(r.all<DialogCore>().empty());
}

TEST(CrossPlunder, LastWeeksPlayersLeaveTheRanking) {
  Robot r;
  r.logIn().open("CCCrossPlunderDialog").answered().tap("crossplunder.text8").run(0.1);
  r.withhold<Packet_C2S_CrossServerPlunderWarWeekCreditRank>().open("CCCrossPlunderDialog").answered();
  std::vector<PlunderWarRank> top{{1, 1, 20, "甲"}};
  r.answer<Packet_S2C_CrossServerPlunderWarLoadWeekCreditRank>(5u, 10u, list16(top)).run(0.1);
  EXPECT_EQ(GlobelValue::s_crossServerPlunderWarWeekCreditRank.entries.size(), 1u);
}

TEST(CrossPlunder, WhoHasReachedTheFarBankGoesOutAgain) {
  Robot r;
  enterField(r).run(1).tapAt(kThirdLane).answered().run(24, 0.1);
  Packet_C2S_KeepActive().send();
  r.answered().run(0.1);
  EXPECT_TRUE(r.sees("汉军" + player::name() + "掠得5点资源") && r.sees("40/100"));
  r.tapAt(kThirdLane);
  EXPECT_EQ(r.timesSent<Packet_C2S_CrossServerPlunderWarJoinBattle>(), 2);
  r.open("CCCrossPlunderRankDialog").answered();
  const auto& ranks = GlobelValue::s_crossServerPlunderWarLoadBattleRank.entries;
  EXPECT_TRUE(findBy(ranks, &PlunderWarBattleRankInfo::playerId, player::myId())) << "the ranking lists him";
}

TEST(CrossPlunder, TheResultNamesWhatHeHasWon) {
  Robot r;
  enterField(r).run(1).tapAt(kThirdLane).answered().run(3600, 30);
  Packet_C2S_KeepActive().send();
  r.answered();
  EXPECT_EQ(GlobelValue::s_crossServerPlunderWarFightResult.integral, 10u);
  EXPECT_EQ(GlobelValue::s_crossServerPlunderWarFightResult.insignia, 1u);
}

TEST(CrossPlunder, ASkillTakesTheFuryOnce) {
  Robot r;
  enterField(r).tapAt(kThirdLane).answered().run(0.1).withhold<Packet_C2S_CrossServerPlunderWarReleaseSkill>();
  r.tapAt(kRally).tapAt(kRally);
  EXPECT_EQ(r.timesSent<Packet_C2S_CrossServerPlunderWarReleaseSkill>(), 1);
}

TEST(CrossPlunder, ARallyInTheQueueMarksHisFighterAndIsSpentWhenHeComesBack) {
  Robot r;
  enterField(r).run(1).tapAt(kThirdLane).answered().tapAt(kRally).answered().run(3);
  EXPECT_TRUE(std::ranges::any_of(r.all<Sprite>(), [](Sprite* s) { return s->pictureName().starts_with("LD_FTXD_"); }));
  r.tap("crossplunder.battlefield2").run(1).open("CCCrossPlunderBattlefieldDialog").answered().run(1);
  EXPECT_TRUE(r.sees("10/100")) << "the same battle goes on";
}

TEST(CrossPlunder, ASkillThatWaitsForALaneStaysMarkedWhenAnotherIsRefused) {
  Robot r;
  enterField(r).run(1).tapAt(kScarecrow).tapAt(kRally).run(0.1);
  EXPECT_TRUE(r.toasted("crossplunder.battlefield19") && r.sees("c51.png"));
  r.tapAt(kScarecrow).run(0.1);
  EXPECT_FALSE(r.sees("c51.png"));
  r.tapAt(kThirdLane);
  EXPECT_EQ(r.timesSent<Packet_C2S_CrossServerPlunderWarJoinBattle>(), 1);
}

TEST(CrossPlunder, ARaisedRewardStaysRaisedUntilTheNextBattle) {
  Robot r;
  r.logIn().open("CCCrossPlunderDialog").answered();
  const auto signedUp = [&]() -> Robot& {
    return r.answer<Packet_S2C_CrossServerPlunderWarStatus>(u8{2}, 1800u, 86400u).run(0.3);
  };
  const auto fought = [&] {
    r.answer<Packet_S2C_CrossServerPlunderWarFightResult>(u8{1}, u8{1}, 240u, 86u, 2u, 4u, 3u, 60u);
  };
  signedUp().tap("crossplunder.text9").run(0.1);
  EXPECT_FALSE(r.sees("crossplunder.result1")) << "he has fought no battle";
  fought();
  signedUp().tap("crossplunder.text9").run(0.1).withhold<Packet_C2S_CrossServerPlunderWarChangeReward>();
  r.tap("d874.png").tap("comfirm").run(3.5, 0.1).tap("d874.png");
  EXPECT_FALSE(r.asked()) << "the answer is still out";
  r.answer<Packet_S2C_CrossServerPlunderWarChangeReward>(5.0, 960u, 344u, 240u).run(0.3);
  r.tap("crossplunder.result1").answered().run(0.3).open("CCCrossPlunderDialog").answered();
  signedUp().tap("crossplunder.text9").run(0.3);
  EXPECT_TRUE(r.sees("430") && r.sees("d871_05.png"));
  EXPECT_FALSE(r.sees("d874.png")) << "it is for sale again";
  r.tap("crossplunder.result1").answered().run(0.3).open("CCCrossPlunderDialog").answered();
  fought();
  EXPECT_TRUE(signedUp().tap("crossplunder.text9").run(0.3).tap("d874.png").asked());
}

TEST(CrossPlunder, TheTopRateIsNotPaidForAgainOnceItHasComeUnderTheQuestion) {
  using Change = Packet_C2S_CrossServerPlunderWarChangeReward;
  Robot r;
  r.logIn().withhold<Change>().open("CCCrossPlunderResultDialog").tap("d874.png").tap("comfirm").run(7.5, 0.1);
  EXPECT_TRUE(r.tap("d874.png").run(0.6).asked());
  r.answer<Packet_S2C_CrossServerPlunderWarChangeReward>(5.0, 960u, 344u, 240u).run(0.3).tap("comfirm");
  EXPECT_EQ(r.timesSent<Change>(), 1);
}

TEST(CrossPlunder, TheQueueOfTheLastBattleDoesNotKeepHimOutOfTheNext) {
  Robot r;
  enterField(r).tapAt(kThirdLane).answered();
  walk(r, {{3, 1, 0, 2, 0, 0, player::myId(), GlobelValue::localServerId.serverName}});
  r.tap("crossplunder.battlefield2").run(0.2).withhold<Packet_C2S_CrossServerPlunderWarReEnter>().forgetSent();
  r.open("CCCrossPlunderBattlefieldDialog").answered().run(0.2).tapAt({340, 120});
  EXPECT_EQ(r.timesSent<Packet_C2S_CrossServerPlunderWarJoinBattle>(), 1);
}

TEST(CrossPlunder, OnlyTheOwnJoinCountsAndARejectedOneCanBeTriedAgain) {
  Robot r;
  enterField(r).withhold<Packet_C2S_CrossServerPlunderWarJoinBattle>().tapAt(kThirdLane);
  r.answer<Packet_S2C_CrossServerPlunderWarNewJoinPlayer>(u8{0}, u8{2}, u8{0}, PlunderWarPlayerId{9003, kElsewhere})
      .run(6)
      .tapAt(kThirdLane);
  EXPECT_TRUE(r.toasted("plunder.alreadyinqueue"));
  r.answer<Packet_S2C_CrossServerPlunderWarJoinBattle>(u8{0}).run(0.1).tapAt(kThirdLane);
  EXPECT_EQ(r.timesSent<Packet_C2S_CrossServerPlunderWarJoinBattle>(), 2);
  r.run(31, 0.1).answer<Packet_S2C_CrossServerPlunderWarResUpdate>(0u, 0u).tapAt(kThirdLane);
  EXPECT_EQ(r.timesSent<Packet_C2S_CrossServerPlunderWarJoinBattle>(), 3) << "the answer was lost";
}

TEST(CrossPlunder, ASecondQuickTapPaysForNoOfferUnseen) {
  constexpr int kSecondOffer = 3;
  Robot r;
  r.logIn().open("CCCrossPlunderResultDialog").run(1);
  setDontAskAgain(97);
  const std::vector<MenuItem*> buttons = r.buttons();
  const Vec at = r.placeOf(*std::ranges::find(buttons, kSecondOffer, [](MenuItem* item) { return item->tag(); }));
  for (int tap = 0; tap < 2; ++tap) r.press(at).lift().run(0.15);
  EXPECT_EQ(r.timesSent<Packet_C2S_CrossServerPlunderWarChangeReward>(), 1);
}

TEST(CrossPlunder, NoFighterStaysStuck) {
  Robot r;
  enterField(r);
  // Two pairs meet in the middle, one man of the second stunned; 77 is not in the list of players.
  walk(r, {{4, 1, 0, 0, 0, 0, 9000, kElsewhere},
           {5, 2, 0, 0, 0, 0, 9001, kElsewhere},
           {4, 1, 0, 1, 2, 0, 9004, kElsewhere},
           {5, 2, 0, 1, 0, 0, 9007, kElsewhere},
           {1, 1, 0, 3, 0, 0, 77, kElsewhere}});
  EXPECT_FALSE(r.sees("江东猛虎") || r.sees("白衣渡江"));
  r.answer<Packet_S2C_CrossServerPlunderWarReachEndPlayers>(u16{1}, PlunderWarEndPlayer{0, 1, 0, 9000, kElsewhere});
  EXPECT_TRUE(r.sees("江东猛虎"));
  r.run(3).answer<Packet_S2C_CrossServerPlunderWarBattleRes>(
      u8{255}, u16{1}, PlunderWarBattleEntry{1, 1, 5, {9004, kElsewhere}, {9007, kElsewhere}});
  r.run(0.6);
  EXPECT_TRUE(r.sees("白衣渡江击败了锦帆游侠"));
  const auto labels = r.all<Label>();
  const auto winner =
      std::find_if(labels.begin(), labels.end(), [](Label* each) { return each->text() == "白衣渡江"; });
  ASSERT_NE(winner, labels.end());
  const float x = r.placeOf(*winner).x;
  EXPECT_GT(r.run(1).placeOf(*winner).x, x + 10);

  // The winner is at the lane's end before the two have met here.
  walk(r, {{0, 1, 0, 0, 0, 0, 9000, kElsewhere}, {9, 2, 0, 0, 0, 0, 9001, kElsewhere}});
  r.answer<Packet_S2C_CrossServerPlunderWarBattleRes>(
      u8{255}, u16{1}, PlunderWarBattleEntry{1, 0, 6, {9000, kElsewhere}, {9001, kElsewhere}});
  r.answer<Packet_S2C_CrossServerPlunderWarReachEndPlayers>(u16{1}, PlunderWarEndPlayer{0, 1, 0, 9000, kElsewhere})
      .run(0.1);
  EXPECT_TRUE(r.sees("常山子龙击败了江东猛虎"));
  EXPECT_EQ(std::ranges::count(r.all<Label>(), "江东猛虎", &Label::text), 0);
}

TEST(CrossPlunder, AStunnedFighterStandsForTheSecondsTold) {
  Robot r;
  enterField(r);
  const auto& rival = *std::ranges::find_if(GlobelValue::s_crossServerPlunderWarSendAllPlayer.entries,
                                            [](const auto& each) { return each.playerId != player::myId(); });
  const auto place = [&] {
    for (Label* each : r.all<Label>()) {
      if (each->text() == rival.playerName) return r.placeOf(each);
    }
    return Vec{};
  };
  walk(r, {{3, 2, 0, 1, 15, 0, rival.playerId, rival.serverName}});
  const Vec stunned = place();
  EXPECT_NE(stunned, Vec{});
  r.run(13.5);
  EXPECT_EQ(place(), stunned);
  r.run(2.5);
  EXPECT_NE(place(), stunned);
}

TEST(CrossPlunder, TheRankingGoesByTheScoreThenByTheKey) {
  Robot r;
  r.logIn().withhold<Packet_C2S_CrossServerPlunderWarLoadBattleRank>().open("CCCrossPlunderRankDialog").answered();
  Protocol::Packet_S2C_CrossServerPlunderWarLoadBattleRank answer;
  for (const auto& [score, key, server] : {std::tuple{10, 5, "third"}, {30, 9, "first"}, {10, -1, "second"}}) {
    auto& entry = answer.entries.emplace_back();
    entry.score = score, entry.tieBreak = key, entry.serverName = server;
  }
  r.answer(answer).run(0.3);
  std::map<float, std::string, std::greater<>> rows;
  for (Label* each : r.all<Label>()) {
    if (among(each->text(), {"first", "second", "third"})) rows[r.placeOf(each).y] = each->text();
  }
  EXPECT_EQ(rows.size(), 3u);
  EXPECT_TRUE(std::ranges::is_sorted(rows, {}, &decltype(rows)::value_type::second));
}

TEST(CrossPlunder, NewsBeforeTheFieldStandsOrDuringAReplayIsNotLost) {
  Robot r;
  r.logIn().withhold<Packet_C2S_CrossServerPlunderWarGetServerTimer>();
  r.open("CCCrossPlunderBattlefieldDialog").answered();
  r.answer<Packet_S2C_CrossServerPlunderWarNewJoinPlayer>(u8{0}, u8{1}, u8{3},
                                                          PlunderWarPlayerId{player::myId(), "桃园结义"});
  walk(r, {});
  r.tapAt(kRally);
  EXPECT_EQ(r.sent<Packet_C2S_CrossServerPlunderWarReleaseSkill>().skill2Lane, 3);

  r.answered().run(0.1).tapAt({770, 455}).settle();
  r.answer<Packet_S2C_CrossServerPlunderWarFightResult>(u8{1}, u8{1}, 240u, 86u, 2u, 4u, 3u, 60u).run(0.2);
  EXPECT_FALSE(r.sees("crossplunder.result1"));
  goBack();
  r.frame().settle().run(0.2);
  EXPECT_TRUE(r.sees("crossplunder.result1"));
}

TEST(CrossPlunder, WhoHasArrivedDuringAReplayDoesNotSetOutAfterIt) {
  Robot r;
  enterField(r).run(1).tapAt({770, 455}).settle();
  ASSERT_TRUE(runningSceneIs("CCPersonerBattleScene"));
  r.answer<Packet_S2C_CrossServerPlunderWarNewJoinPlayer>(u8{0}, u8{2}, u8{3}, PlunderWarPlayerId{9007, kElsewhere});
  r.answer<Packet_S2C_CrossServerPlunderWarReachEndPlayers>(u16{1}, PlunderWarEndPlayer{3, 2, 0, 9007, kElsewhere})
      .run(0.2);
  goBack();
  r.frame().settle().run(3);
  EXPECT_FALSE(r.sees("锦帆游侠"));
}

}  // namespace

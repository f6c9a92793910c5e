#include "protocol/requests/competition.h"
#include "protocol/requests/account.h"

#include "host/server/sample.h"
#include "pvp/competition/brackets.h"
#include "pvp/competition/competition_window.h"
#include "pvp/competition/duel_view.h"
#include "state/player.h"
#include "support/late_answers.h"
#include "support/robot.h"
#include "ui/kit/countdown.h"
#include "ui/kit/list.h"

using namespace pvp;

namespace {

Packet_S2C_CompetitionStatus statusOf(int stage, i64 startsIn, bool local = true) {
  Packet_S2C_CompetitionStatus status;
  status.isLocal = local;
  status.stage = stage;
  status.openTime = now(Clock::KeepAlive);
  status.scheduleTime = status.openTime + startsIn;
  status.closeTime = status.openTime + 500'000;
  return status;
}

void seat(u32 position, int outStage) {
  SimplePlayerData player;
  player.position = position, player.playerId = 100 + position, player.outStage = outStage;
  player.name = strf("p%u", position);
  competition().addSimplePlayer(player);
}

Robot& enterCompetition(Robot& r) { return r.open("CCompetitionDlg").answered(); }

TEST(Competition, ReadTheCheersThenCheerAndReplayARound) {
  Robot r;
  r.enterCity().run(1.1).tap("f216.png").answered();
  ASSERT_TRUE(r.untilSees("第一组"));
  r.answered().tapAt({400, 95}).answered().snapshot("duel");
  r.tapAt({625, 350}).answered();
  EXPECT_TRUE(r.sees("获得300本服积分"));
  r.tapAt({400, 31}).tapAt({180, 58}).snapshot("cheer").tap("comfirm").answered();
  EXPECT_EQ(r.sent<Packet_C2S_CompetitionCheer>().playerId, 5005u);
  EXPECT_TRUE(r.toasted("dialog.challenge.text14"));
  EXPECT_FALSE(CompetitionStanding::canCheer());
  r.tapAt({180, 58});
  EXPECT_TRUE(r.toasted(competitionText(144)));

  const Scene* city = r.scene();
  r.tapAt({155, 117}).settle();
  EXPECT_NE(r.scene(), city);
}

Robot& cheerForTheLeft(Robot& r) { return r.tapAt({180, 58}).tap("comfirm").answered(); }

TEST(Competition, TheIconGlowsUntilHeHasCheeredInTheRoundThatRuns) {
  Robot r;
  r.enterCity().run(1.1).tap("f216.png").answered().run(0.3).answered().tapAt({400, 95}).answered();
  cheerForTheLeft(r).tap("c52_1.png");
  competition().cheerRecords.clear();
  r.answer(statusOf(4, -1230)).answered();  // the game is started anew
  EXPECT_FALSE(CompetitionStanding::canCheer());
  r.run(1200, 5);
  EXPECT_TRUE(CompetitionStanding::canCheer()) << "the third round";
  r.tap("f216.png").answered().run(0.3).answered().tapAt({400, 95}).answered();
  EXPECT_TRUE(cheerForTheLeft(r).toasted("dialog.challenge.text14"));
  r.tap("c52_1.png").run(1200, 5).answered();
  EXPECT_TRUE(CompetitionStanding::canCheer()) << "the stage is played anew";
}

TEST(Competition, ACheerForTheWinnerPaysWhatItsQuestionNames) {
  Robot r;
  r.enterCity().run(1.1).tap("f216.png").answered().run(0.3).answered().tapAt({400, 95}).answered();
  cheerForTheLeft(r);
  const u32 points = competition().points;
  r.run(2400, 5);
  Packet_C2S_KeepActive().send();
  r.answered().tapAt({625, 350}).answered();
  EXPECT_TRUE(r.sees("获得150本服积分"));
  Packet_C2S_CompetitionPointsInfo().send();
  r.answered();
  EXPECT_EQ(competition().points, points + 150);
}

TEST(Competition, HeMayCheerForHimself) {
  Robot r;
  enterCompetition(r.logIn().answered());
  hub().sendMsg_1223(player::myId(), {});
  r.answered();
  ASSERT_FALSE(competition().cheerRecords.empty());
  EXPECT_EQ(std::string(competition().cheerRecords.back().name), player::name());
}

TEST(Competition, SignUpAndSeeTheWindowFollowTheStages) {
  Robot r;
  r.logIn();
  competition().signedUp = false;
  enterCompetition(r.answer(statusOf(kSignUp, 30))).snapshot("sign_up").tap("c48_1.png").answered();
  EXPECT_TRUE(r.sees("42"));
  EXPECT_TRUE(r.sees("d1216.png"));
  r.run(32, 0.5).answered();
  EXPECT_TRUE(catalogue::isOpen("CCompetitionRecordDlg"));

  r.tapAt({400, 31}).tap("dialog.competition.text105").snapshot("schedule");
  EXPECT_TRUE(r.sees("06月15日"));
  r.answer(statusOf(kSemiFinal, -10)).answered().snapshot("last_four");
  EXPECT_FALSE(r.sees("06月15日"));
  EXPECT_TRUE(r.sees("UI/a/a1075.png"));
}

TEST(Competition, BeforeAStageOnlyOneClockCounts) {
  Robot r;
  enterCompetition(r.logIn().answer(statusOf(4, 3000)).answered()).tapAt({400, 95}).answered().run(0.1);
  EXPECT_TRUE(r.sees(competitionText(113)));
  const auto texts = r.texts();
  EXPECT_EQ(std::count(texts.begin(), texts.end(), "00:00"), 0);
}

TEST(Competition, HalfAConfigurationIsAskedForAgainAndTheWindowCanBeLeft) {
  Robot r;
  r.logIn().withhold<Packet_C2S_CompetitionGetConfig>();
  enterCompetition(r)
      .answer<Packet_S2C_CompetitionConfigJson>(i32{0}, std::string(R"({"sche)"))
      .answer<Packet_S2C_CompetitionFightPlayersEnd>()
      .tap("c52_1.png");
  EXPECT_FALSE(catalogue::isOpen("CCompetitionDlg"));
  enterCompetition(r.withhold<Packet_C2S_CompetitionGetConfig>(false)).tap("dialog.competition.text105");
  EXPECT_TRUE(r.sees("06月15日"));
}

TEST(Competition, RoundsAndPhasesFollowTheClock) {
  constexpr struct {
    bool local;
    int stage, since, round, phase, countdown, phaseLeft, cheerLeft;
  } kCases[] = {
      {true, 3, 130, 1, kPreparing, 1070, 470, 770}, {true, 3, 1200, 2, kRobbing, 1200, 120, 900},
      {true, 3, 900, 1, kFighting, 300, 300, 300},   {true, 3, 3601, 1, kBeforeStage, 0, 0, 0},
      {false, 1, 1300, 1, kCheering, 500, 200, 200}, {true, 7, 20000, 9, kCheering, 400, 100, 0},
      {true, 8, 700, 2, kBeforeStage, 500, 0, 0},    {true, 8, -100000, 1, kBeforeStage, 86400, 0, 0},
      {true, 0, -50, 1, kBeforeStage, 50, 0, 0},
  };
  Robot r;
  r.logIn();
  CompetitionMgr& c = competition();
  for (const auto& each : kCases) {
    c.init(statusOf(each.stage, -each.since, each.local));
    EXPECT_EQ((std::vector<i64>{c.round, c.phase, c.countdown, c.phaseCountdown, c.cheerCountdown}),
              (std::vector<i64>{each.round, each.phase, each.countdown, each.phaseLeft, each.cheerLeft}))
        << each.stage << " at " << each.since;
  }
}

TEST(Competition, CheersRobberiesAndZones) {
  CompetitionMgr c;
  for (auto [local, price, gain] : {std::tuple{1, 75u, 300u}, {0, 150u, 600u}}) {
    c.isLocal = local;
    EXPECT_EQ(std::pair(c.cheerPrice(), c.cheerGain(2)), std::pair(price, gain));
  }
  for (auto [robbed, percent] : {std::pair{0, 0}, {1, 5}, {4, 5}, {5, 10}, {6, 15}, {12, 25}})
    EXPECT_EQ(CCompetitionPK::robPercent(robbed), percent) << robbed;
  for (auto [level, zone] : {std::pair{80, kNoZone},
                             {81, kLowZone},
                             {180, kLowZone},
                             {181, kMiddleZone},
                             {250, kMiddleZone},
                             {251, kHighZone}})
    EXPECT_EQ(c.getPlayerType(level), zone) << level;
}

TEST(Competition, ByesAdvanceAndTheFinalIsDecidedOnlyAfterwards) {
  CompetitionMgr& c = competition();
  seat(1, 0), seat(2, 5), seat(32, 1);
  c.stage = kFinal;
  EXPECT_EQ(c.getPlayerInTree(3), c.getPlayer(32));
  EXPECT_EQ(c.getPlayerInTree(5), nullptr);
  EXPECT_EQ(c.getPlayerInTree(1), nullptr);
  c.stage = kOver;
  EXPECT_EQ(c.getPlayerInTree(1), c.getPlayer(1));
}

TEST(Competition, EachQuarterOffersItsOwnMatches) {
  Robot r({.window = kDesignSize});
  r.logIn();
  competition().init(statusOf(4, -10));
  competition().init32Player();
  for (u32 position = 1; position <= 32; ++position) seat(position, position % 2 ? 0 : kLast32);
  int asked = 0;
  int quarter = 1;
  r.show(makeBracket({r.scene(), [&](int node) { asked = node; }}, &quarter));
  r.tapAt({520, 310}).tapAt({609, 142});
  EXPECT_EQ(asked, 23) << "the last match of the second quarter's first round";
  r.tapAt({526, 192});
  EXPECT_EQ(asked, 11) << "and its second semifinal";
  r.tapAt({520, 310}).tapAt({520, 310}).tapAt({520, 310});
  EXPECT_TRUE(r.sees("p25") && r.sees("p32") && !r.sees("p24"));
}

TEST(Competition, ADecidedMatchIsAskedForByItsLoser) {
  using Ask = Packet_C2S_CompetitionChangeFightPair;
  Robot r;
  r.logIn().withhold<Packet_C2S_CompetitionGet32FightPair>().answer(statusOf(kSemiFinal, -10));
  enterCompetition(r).forgetSent();
  competition().init32Player();
  seat(1, 0);
  mainWindow()->pkReq(4);
  EXPECT_TRUE(r.sentIds().empty()) << "a bye has no duel";
  seat(5, 3);
  mainWindow()->pkReq(4);
  EXPECT_EQ(r.sent<Ask>().playerId, 105u);
}

TEST(Competition, TheShopSellsOnceATapAndKnowsTheRank) {
  Robot r;
  enterCompetition(r.logIn().answered()).tap("f71.png").snapshot("tools").tap("superbusiness.exchange");
  r.answered().tapAt({364, 341}).tap("cities.battle.text85");
  EXPECT_TRUE(r.toasted(competitionText(168)));
  r.tapAt({59, 341}).tapAt({700, 30}).tapAt({700, 30}).answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_CompetitionPointExchange>(), 1);
  EXPECT_TRUE(r.sees("2200"));
  r.tapAt({160, 341}).tapAt({700, 30}).answered();
  EXPECT_TRUE(r.toasted("获得银币宝箱*2"));
  r.tapAt({465, 341}).snapshot("goods").tap("c242_1.png");
  EXPECT_TRUE(catalogue::isOpen("CCSpecialGeneralDevelop"));
}

TEST(Competition, AGoodIsPaidOnceThoughTheShopOpensLate) {
  using Buy = Packet_C2S_CompetitionPointExchange;
  Robot r;
  enterCompetition(r.logIn().answered()).withhold<Packet_C2S_CompetitionExchangeInfo>().withhold<Buy>();
  r.tap("f71.png").tap("superbusiness.exchange").answered().tapAt({59, 341}).tapAt({700, 30});
  answersCome<Packet_C2S_CompetitionExchangeInfo>(r).tapAt({700, 30}).run(0.1);
  EXPECT_EQ(r.timesSent<Buy>(), 1);
  EXPECT_TRUE(answersCome<Buy>(r).answered().run(0.5).sees("2200"));
}

TEST(Competition, EveryLikeWithGoldIsDearer) {
  Robot r;
  r.logIn();
  for (u64 hero = 5001; int price : {20, 40, 60}) {
    const i64 gold = player::gold();
    Packet_C2S_CompetitionLike16Fight::of(hero++, 1).send();
    r.answered();
    EXPECT_EQ(player::gold(), gold - price);
  }
}

TEST(Competition, LikeAHeroPickAnotherAndBeatHim) {
  Robot r;
  r.logIn().answer(statusOf(kOver, -10, false));
  enterCompetition(r).tap("dialog.heroStory.text1").answered().tap("c423_1.png");
  r.tapAt({165, 110}).tapAt({165, 110}).answered();
  EXPECT_TRUE(r.sees("1" + gameText("Dialog.draft.freedraft2"))) << "the open hint counts it, too";
  EXPECT_EQ(r.timesSent<Packet_C2S_CrossServerCompetitionLike16Fight>(), 1);
  EXPECT_GT(r.timesSent<Packet_C2S_CrossServerCompetitionGet32FightPair>(), 0);
  EXPECT_TRUE(r.sees("2/3"));
  r.tapAt({165, 110});
  EXPECT_TRUE(r.toasted("dialog.heroStory.text15"));
  r.tap("dialog.heroStory.text2").tapAt({525, 395}).snapshot("heroes").tap("milleniumprison.ok").answered();
  EXPECT_TRUE(r.sees("d1227_2.png"));
  const Scene* before = r.scene();
  r.tapAt({580, 30}).answered().settle();
  EXPECT_EQ(r.sent<Packet_C2S_CompetitionChallenge16Fight>().playerId, 5005u);
  EXPECT_NE(r.scene(), before);
}

// Opened `days` from now, with its stage under way.
Packet_S2C_CompetitionStatus competitionIn(int days, int stage, bool signedUp) {
  Packet_S2C_CompetitionStatus status = statusOf(stage, stage == kSignUp ? days * 86400 + 3000 : -10);
  status.openTime = now(Clock::KeepAlive) + days * 86400;
  status.signedUp = signedUp;
  return status;
}

TEST(Competition, TheNextOneIsSignedUpForAnew) {
  Robot r;
  r.logIn().answer(competitionIn(0, kLast32, true));
  enterCompetition(r).run(0.2).tap("c52_1.png").run(0.2).forgetSent();
  enterCompetition(r.answer(competitionIn(10, kSignUp, false))).run(0.2);
  EXPECT_EQ(r.timesSent<Packet_C2S_CompetitionGetConfig>(), 1) << "the last one's dates";
  EXPECT_FALSE(r.sees("d1216.png"));
  r.withhold<Packet_C2S_CompetitionGetSignupNum>().tap("c48_1.png").answered().run(0.5);
  EXPECT_EQ(r.timesSent<Packet_C2S_CompetitionSignup>(), 1);
  EXPECT_TRUE(r.sees("d1216.png") && !r.sees("c48_1.png"));
}

TEST(Competition, WhetherHeSignsUpByHimselfIsAskedFor) {
  Robot r;
  r.logIn().answer(competitionIn(0, kSignUp, true));
  Packet_C2S_CompetitionAutoSignUpReq().send();
  r.answered();
  competition().autoSignUp = false;  // the game has been started anew
  enterCompetition(r).answered();
  EXPECT_TRUE(r.sees("d603.png"));
}

TEST(Competition, WhoIsKnockedOutSeesTheDates) {
  Robot r;
  r.logIn().answer(competitionIn(0, 7, true));
  enterCompetition(r).run(0.3);
  auto pair = competition().fightPair;
  r.withhold<Packet_C2S_CompetitionGetFightPair>().forgetSent().answer(competitionIn(0, 6, true)).run(0.2);
  (competition().isSelf(pair.first) ? pair.first : pair.second).resultStage = 7;
  for (int i = r.timesSent<Packet_C2S_CompetitionGetFightPair>(); i > 0; --i) r.answer(pair).run(0.1);
  EXPECT_TRUE(r.sees("06月15日"));
}

Packet_S2C_CompetitionFightPlayers bracketOf(const char* name, u32 count) {
  Packet_S2C_CompetitionFightPlayers bracket;
  for (u32 position = 1; position <= count; ++position) {
    SimplePlayerData& player = bracket.players.emplace_back();
    player.name = strf("%s%u", name, position);
    player.playerId = player.position = position;
  }
  return bracket;
}

TEST(Competition, OfTwoZonesTheLastTappedOneStandsInTheBracket) {
  using End = Packet_S2C_CompetitionFightPlayersEnd;
  Robot r;
  enterCompetition(r.logIn()).run(0.2).withhold<Packet_C2S_CompetitionGet32FightPair>().forgetSent();
  for (u32 inLastZone : {5u, 0u}) {
    r.tapAt({210, 395}).tapAt({590, 395});
    EXPECT_EQ(r.timesSent<Packet_C2S_CompetitionGet32FightPair>(), 2);
    r.answer(bracketOf("low", 32)).answer<End>().run(0.1);
    if (inLastZone) r.answer(bracketOf("high", inLastZone));
    r.answer<End>().run(0.2).forgetSent();
    EXPECT_EQ(r.sees("high1"), inLastZone > 0);
    EXPECT_FALSE(r.sees("low"));
  }
}

TEST(Competition, AnotherZoneShowsItsBracketThoughADuelWasOpen) {
  Robot r;
  enterCompetition(r.logIn().answered()).run(0.3).tapAt({400, 95}).answered().run(0.3);
  ASSERT_TRUE(r.find<CCompetitionPK>());
  r.tapAt({590, 395}).answered().answered().run(0.3);
  EXPECT_FALSE(r.find<CCompetitionPK>());
}

TEST(Competition, TheScheduleComesBackOverADuelThatHasChanged) {
  Robot r;
  r.logIn().answer(competitionIn(0, 7, true));
  enterCompetition(r).answered().run(0.3).tapAt({260, 350});
  ASSERT_TRUE(r.sees("06月15日"));
  r.answer(Packet_S2C_CompetitionRobAttackSideNotice()).answered().run(0.3);
  EXPECT_TRUE(r.tapAt({260, 350}).sees("06月15日"));
  EXPECT_FALSE(r.tapAt({260, 350}).sees("06月15日"));
}

TEST(Competition, TheBattlesStandThereOnceAndOutliveTheirStage) {
  constexpr int kFirstPage = 8;
  const char* link = "[战报]";
  Robot r;
  r.logIn().answer(competitionIn(0, kLast32, true));
  enterCompetition(r).run(0.2).withhold<Packet_C2S_CompetitionGetBattleRecord>();
  r.tap("dialog.competition.text106").tapAt({5, 240}).tap("dialog.competition.text106");
  answersCome<Packet_C2S_CompetitionGetBattleRecord>(r);
  EXPECT_TRUE(r.sees("1/2")) << "sixteen battles";
  r.answer(competitionIn(0, 4, true)).answered().run(0.3).tap("dialog.competition.text75").run(0.2);
  const auto texts = r.texts();
  EXPECT_EQ(std::count(texts.begin(), texts.end(), link), kFirstPage);
}

TEST(Competition, AGoodStaysChosenWhenTheShopHearsOfHisRank) {
  Robot r;
  enterCompetition(r.logIn().answered()).withhold<Packet_C2S_CompetitionExchangeInfo>();
  r.tap("f71.png").tap("superbusiness.exchange").answered().tapAt({59, 341});
  answersCome<Packet_C2S_CompetitionExchangeInfo>(r).tapAt({700, 30});
  EXPECT_EQ(r.timesSent<Packet_C2S_CompetitionPointExchange>(), 1);
}

TEST(Competition, AShopKeepsItsOwnCounts) {
  using Exchange = Packet_C2S_CompetitionPointExchange;
  Robot r;
  enterCompetition(r.logIn().answered()).tap("f71.png").tap("superbusiness.exchange").answered();
  for (int i = 0; i < 3; ++i) r.answered().tapAt({59, 341}).tapAt({700, 30});
  r.answered().withhold<Exchange>().tapAt({364, 341});
  // He has bought here, and turns to the other shop before the server has said so.
  r.tapAt({59, 341}).tapTag(79).answered();
  r.answer<Packet_S2C_CompetitionExchange>(70u, 80u, 0u, 0u).answered().tapAt({59, 341}).tapAt({700, 30});
  EXPECT_EQ(r.timesSent<Packet_C2S_CompetitionIntergralExchange>(), 1);
}

TEST(Competition, ACheerAndTheFirstMoveArePaidOnce) {
  using Cheer = Packet_C2S_CompetitionCheer;
  using Rob = Packet_C2S_CompetitionRobAttackSide;
  Robot r;
  r.enterCity().run(1.1).tap("f216.png").answered().run(0.5).answered().tapAt({400, 95}).answered().run(0.3).answered();
  r.withhold<Packet_C2S_CompetitionGetCheerHistory>().withhold<Packet_C2S_CompetitionGetCheerPair>();
  for (int taps = 0; taps < 2; ++taps) {
    r.tapAt({180, 58}).run(0.6);
    if (r.asked()) r.tap("comfirm").answered().run(0.5);
  }
  EXPECT_EQ(r.timesSent<Cheer>(), 1);
  EXPECT_EQ(r.timesSent<Rob>(), 0);
}

TEST(Competition, HisCheersCanBeReadWhileNewsCome) {
  Robot r;
  enterCompetition(r.logIn()).run(0.2).withhold<Packet_C2S_CompetitionGetCheerHistory>();
  r.tapAt({625, 350});
  Packet_S2C_CompetitionCheerHistory cheers;
  for (u8 stage = 1; stage <= 8; ++stage) cheers.records.emplace_back().stage = stage;
  r.answer(cheers).run(0.1).drag({400, 150}, {400, 340}).run(1);
  auto* rows = r.find<ListView>();
  const float place = scrolled(*rows);
  EXPECT_GT(place, 0);
  r.answer(cheers).run(0.1);
  EXPECT_EQ(scrolled(*r.find<ListView>()), place);
}

TEST(Competition, PraiseThatHasComeUnderTheQuestionIsNotPaidForAgain) {
  using Like = Packet_C2S_CrossServerCompetitionLike16Fight;
  Robot r;
  r.logIn().answer(statusOf(kOver, -10, false));
  enterCompetition(r).tap("dialog.heroStory.text1").answered().withhold<Like>();
  r.tapAt({275, 110}).run(0.6).tap("comfirm").run(31, 0.5).tapAt({275, 110}).run(0.6);
  EXPECT_TRUE(r.asked());
  answersCome<Like>(r);
  for (int box = 0; box < 2 && r.asked(); ++box) r.tap("comfirm").run(0.6);  // the next praise has another price
  EXPECT_EQ(r.timesSent<Like>(), 1);
}

TEST(Competition, PraiseInAStallIsPaidOnceAndGoesToItsHero) {
  using Like = Packet_C2S_CrossServerCompetitionLike16Fight;
  Robot r;
  r.logIn().answer(statusOf(kOver, -10, false));
  enterCompetition(r).tap("dialog.heroStory.text1").answered().withhold<Like>().withhold<Packet_C2S_KeepActive>();
  for (int i = 0; i < 2; ++i) r.tapAt({275, 110}).run(0.6).tap("comfirm").run(31, 0.5);
  EXPECT_EQ(r.timesSent<Like>(), 1);
  const Like praise = r.sent<Like>();
  r.withhold<Like>(false).tap("dialog.heroStory.text2").tapAt({525, 395}).tap("milleniumprison.ok").answered();
  r.answer<Packet_S2C_CompetitionLike>(1u, 1u, 1u, 5000u, 0u, praise.playerId, praise.server).run(0.2);
  r.tapAt({275, 110}).run(0.6);
  EXPECT_TRUE(r.asked()) << "this one has not been praised yet";
}

TEST(Competition, WhomHeHasCheeredForStaysInSight) {
  Robot r;
  enterCompetition(r.logIn().answered()).run(0.3).tapAt({520, 305}).tapAt({274, 192}).answered().run(0.3);
  ASSERT_TRUE(r.sees("[桃园结义]钱都督"));
  cheerForTheLeft(r).run(0.3);
  EXPECT_EQ(r.timesSent<Packet_C2S_CompetitionCheer>(), 1);
  EXPECT_TRUE(r.sees("[桃园结义]钱都督"));
}

}  // namespace

#include "protocol/requests/competition.h"

#include "host/server/sample.h"
#include "pvp/competition/brackets.h"
#include "pvp/competition/competition_window.h"
#include "pvp/competition/duel_view.h"
#include "state/player.h"
#include "support/robot.h"
#include "ui/kit/countdown.h"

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
  r.tapAt({465, 341}).snapshot("goods").tap("c242_1.png");
  EXPECT_TRUE(catalogue::isOpen("CCSpecialGeneralDevelop"));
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
  enterCompetition(r).tap("dialog.heroStory.text1").answered().tapAt({165, 110}).tapAt({165, 110}).answered();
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

}  // namespace

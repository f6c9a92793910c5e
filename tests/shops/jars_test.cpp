#include "host/server/sample.h"
#include "protocol/requests/mini_games.h"
#include "shops/jars/jar_rules.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/late_answers.h"
#include "support/own_city.h"
#include "support/robot.h"
#include "support/tables.h"

namespace {

constexpr Vec kLever{755, 410};

Robot& hit(Robot& r, int jar) { return r.tapAt({320 + 83 * (jar % 4), 300 - 83 * (jar / 4)}).run(0.5).answered(); }

}  // namespace

TEST(Jars, FreeHitsAPaidOneTheBombAndTheNextPage) {
  Robot r;
  r.logIn().open("CCPlayJarDialog").run(0.3).answered();
  const i64 gold = player::gold();
  for (int jar : {0, 0, 1, 2}) hit(r, jar);
  EXPECT_EQ(r.timesSent<Packet_C2S_PlayJarHit>(), 3);
  EXPECT_TRUE(hit(r, 5).asked());
  r.tap("c206_1.png").tap("comfirm").answered().run(2).snapshot("jars_hit");
  EXPECT_EQ(gold - player::gold(), 10);
  EXPECT_TRUE(r.sees("花费15黄金") && r.sees("花费391黄金"));

  GlobelValue::charInfo.vipLevel = 5;
  EXPECT_FALSE(r.tap("c241_1.png").asked()) << "the bomb is for VIP 6";
  GlobelValue::charInfo.vipLevel = 6;
  r.tap("c241_1.png").tap("comfirm").answered().run(5).answered();  // the hit's tick doesn't spare this question
  EXPECT_EQ(gold - player::gold(), 10 + 391);
  EXPECT_EQ(r.timesSent<Packet_C2S_PlayJarReset>(), 1);
  EXPECT_FALSE(r.waiting() || r.sees("zbtx_5_1_06.png"));
  EXPECT_TRUE(r.sees("花费680黄金"));

  r.tapAt({190, 420}).run(0.3).answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_PlayJarLeave>(), 1);
  hit(r, 0);
  EXPECT_EQ(r.sent<Packet_C2S_PlayJarHit>().jarType, 1u);
}

TEST(Jars, HoldTheFoodsForWhichTheEpiphanySendsHimThere) {
  Robot r;
  r.logIn();
  const auto former = r.lord().stocks;
  for (u32 type : {0, 1, 2}) {
    Packet_C2S_PlayJarbomb::of(type).send();
    r.answered();
  }
  for (int food : {26, 27, 28, 55, 56, 57, 67, 68, 69})
    EXPECT_GT(r.lord().stocks.at({food, 0}), former.at({food, 0})) << food;
}

TEST(Jars, ANewcomerPaysWhatTheQuestionSaysAlsoAtHisNextVisit) {
  Robot r;
  r.logIn([](Lord& lord) { lord.isVeteran = false; }).open("CCPlayJarDialog").run(0.3).answered();
  for (int jar = 0; jar < 4; ++jar) hit(r, jar);
  r.tap("comfirm").answered().run(1).tap("d667.png").run(0.1).open("CCPlayJarDialog").run(0.3).answered();
  const i64 gold = player::gold();
  hit(r, 5);
  EXPECT_TRUE(r.sees("15黄金"));
  r.tap("comfirm").answered();
  EXPECT_EQ(gold - player::gold(), 15);
}

TEST(Jars, NewOnesStandWhereHeLeftBeforeTheBombWasOver) {
  Robot r;
  r.logIn().open("CCPlayHighJarDialog").run(0.3).answered().tap("c241_1.png").tap("comfirm").answered();
  r.tap("d667.png").run(0.1).open("CCPlayHighJarDialog").run(0.3).answered().run(1);
  EXPECT_FALSE(r.sees("zbtx_8_1_06.png"));
  EXPECT_EQ(r.timesSent<Packet_C2S_PlayJarReset>(), 1);
}

TEST(Jars, NeitherAWrongJarNorAnIdleBombBlocksThem) {
  Robot r;
  Packet_S2C_PlayJarInfo info;
  info.freeHits = 2;
  info.normalWon = 0xffff;
  r.logIn().withhold<Packet_C2S_PlayJarInfo>().withhold<Packet_C2S_PlayJarHit>();
  r.open("CCPlayJarDialog").run(0.3).answer(info).run(0.1);
  hit(r, 0).answer<Packet_S2C_PlayJarHit>(u32{16}, u32{16}, u32{0}).run(0.1);
  hit(r, 1);
  EXPECT_EQ(r.timesSent<Packet_C2S_PlayJarHit>(), 2);

  r.tap("c241_1.png").tap("comfirm").answered().run(3);
  EXPECT_EQ(r.timesSent<Packet_C2S_PlayJarReset>(), 1);
  EXPECT_FALSE(r.waiting());
}

TEST(Jars, AWinGrowsWithTheCityWhereItsRecordSaysSo) {
  setBuildingLevel(0, 20);
  const XmlRecord wins = tables::put(XML_NAME::Types, R"(<T><W value="30" multiplyLv="1"/><W value="30"/></T>)");
  EXPECT_EQ(shops::jars::winOf(wins.children()[0]).value, 600u);
  EXPECT_EQ(shops::jars::winOf(wins.children()[1]).value, 30u);
}

TEST(Jars, Prices) {
  const struct {
    u32 freeHits, paidHits, percent;
    int standing, hit, bomb;
  } cases[] = {{0, 0, 0, 16, 10, 527},
               {0, 8, 100, 16, 50, 680},
               {2, 0, 0, 3, 10, 8},
               {5, 2, 80, 3, 16, 0},
               {2, 3, 50, 10, 12, 138}};
  for (const auto& each : cases) {
    GlobelValue::jarInfo.freeHits = each.freeHits;
    GlobelValue::jarInfo.paidHits = each.paidHits;
    GlobelValue::jarInfo.pricePercent = each.percent;
    EXPECT_EQ(shops::jars::hitPrice(), each.hit);
    EXPECT_EQ(shops::jars::bombPrice(each.standing), each.bomb);
  }
}

TEST(Jars, ABombThatIsRefusedLeavesTheScreenFree) {
  Robot r;
  r.logIn().open("CCPlayJarDialog").run(0.3).answered();
  r.withhold<Packet_C2S_PlayJarbomb>().tap("c241_1.png").tap("comfirm").run(1);
  EXPECT_TRUE(r.waiting());
  EXPECT_FALSE(r.run(7.2).waiting());
  r.tap("c241_1.png").tap("comfirm");
  EXPECT_EQ(r.timesSent<Packet_C2S_PlayJarbomb>(), 2);
}

TEST(Jars, NewJarsThatAreRefusedLeaveTheOldOnes) {
  Robot r;
  r.logIn().open("CCPlayJarDialog").run(0.3).answered().withhold<Packet_C2S_PlayJarReset>();
  hit(r.tapAt(kLever).run(7.5, 0.1), 0);
  EXPECT_EQ(r.timesSent<Packet_C2S_PlayJarHit>(), 1);
}

TEST(Jars, EachOfTwoLateHitsBreaksItsJar) {
  Robot r;
  r.logIn().open("CCPlayJarDialog").run(0.3).answered().withhold<Packet_C2S_PlayJarHit>();
  for (int jar : {0, 1}) hit(hit(r, jar), 2).run(31, 0.1);
  EXPECT_EQ(r.timesSent<Packet_C2S_PlayJarHit>(), 2) << "one at a time";
  hit(answersCome<Packet_C2S_PlayJarHit>(r), 1);
  EXPECT_EQ(r.timesSent<Packet_C2S_PlayJarHit>(), 2);
}

TEST(Jars, AHitWhoseAnswerCameAfterHeHadLeftBreaksNoJarOfTheNextPage) {
  Robot r;
  r.logIn().open("CCPlayJarDialog").run(0.3).answered().withhold<Packet_C2S_PlayJarHit>();
  hit(r, 0).tapAt({150, 40});
  answersCome<Packet_C2S_PlayJarHit>(r).open("CCPlayHighJarDialog").run(0.3).answered();
  EXPECT_EQ(hit(r, 0).timesSent<Packet_C2S_PlayJarHit>(), 2);
}

TEST(Jars, AJarThatALateHitHasBrokenUnderTheQuestionIsNotPaidForAgain) {
  Robot r;
  Packet_S2C_PlayJarInfo info;
  info.paidHits = 20;  // from here on each costs the same
  r.logIn().withhold<Packet_C2S_PlayJarInfo>().withhold<Packet_C2S_PlayJarHit>();
  r.open("CCPlayJarDialog").run(0.3).answer(info).run(0.1);
  hit(hit(r, 5).tap("comfirm").run(7.5, 0.1), 5);
  r.answer<Packet_S2C_PlayJarHit>(3u, 5u, 0u).run(0.3).tap("comfirm");
  EXPECT_EQ(r.timesSent<Packet_C2S_PlayJarHit>(), 1);
}

TEST(Jars, TheBombCostsWhatItsBoxSays) {
  Robot r;
  Packet_S2C_PlayJarInfo info;
  info.freeHits = 1, info.normalBroken = 0x7fff;
  r.logIn().withhold<Packet_C2S_PlayJarInfo>().withhold<Packet_C2S_PlayJarHit>();
  r.open("CCPlayJarDialog").run(0.3).answer(info).run(0.1).tapAt({569, 51}).run(5.6, 0.1).tap("c241_1.png");
  r.answer<Packet_S2C_PlayJarHit>(3u, 15u, 0u).run(0.2).answered().run(3).tap("comfirm").answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_PlayJarbomb>(), 0);
}

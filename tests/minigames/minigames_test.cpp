#include "engine/sprite.h"
#include "host/server/sample.h"
#include "minigames/hunting/hunts.h"
#include "protocol/activity_schedule.h"
#include "protocol/general.h"
#include "protocol/hunting.h"
#include "protocol/keep_alive.h"
#include "protocol/pay_activities.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/generals.h"
#include "protocol/requests/mini_games.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/late_answers.h"
#include "support/own_city.h"
#include "support/tables.h"
#include "support/window_tour.h"
#include "ui/kit/catalogue.h"

using G = GlobelValue;

static void askFirst(Robot& r, const std::string& window) {
  if (window == "CRiderLayer") Packet_C2S_LOAD_ACTIVITY_SHAKE_INFO().send();
  if (window == "CTravelScene") Packet_C2S_EnterTravelWorld().send();
  r.answered();
}

TOUR_WINDOWS("src/minigames", .prepare = askFirst);

TEST(Hunting, ShootsADeerAndThenHuntsAtOnce) {
  Robot r;
  r.enterCity().tapBuilding(20).answered();
  const u32 hunter = G::generalList.front()->generalId;
  r.tap("c295_1.png").tapTag(hunter).tap("athletics.choose.text4").answered();
  EXPECT_EQ(r.sent<Packet_C2S_HuntingSelectHunter>().generalId, hunter);
  EXPECT_TRUE(r.sees("上限") && !r.sees("dialog.hunting.text31"));

  r.tap("dialog.hunting.text7").answered().run(2);
  for (int hit = 0; hit < 3; ++hit) {
    const auto nodes = r.nodes();
    auto deer = std::find_if(nodes.begin(), nodes.end(), [](Node* node) {
      auto* sprite = dynamic_cast<Sprite*>(node);
      return sprite && sprite->pictureName().starts_with("DL_deer");
    });
    ASSERT_NE(deer, nodes.end());
    r.tapAt(r.placeOf(*deer)).tapAt({400, 110}).run(0.25);
  }
  EXPECT_EQ(r.sent<Packet_C2S_HuntingAnimalKill>().animalId, 3u);
  EXPECT_TRUE(r.snapshot("hunt").sees("67") && r.toasted(strf("%d银币", 10 * r.lord().cityLevel())));
  EXPECT_TRUE(r.answered().run(0.3).toasted("获得100经验"));
  EXPECT_TRUE(r.tapAt({764, 444}).sees("dialog.hunting.text9"));
  r.tap("cancel").run(50, 0.1);
  EXPECT_GT(r.timesSent<Packet_C2S_HuntingAnimalGetAway>(), 10);
  EXPECT_FALSE(r.waiting());

  EXPECT_TRUE(r.tap("dialog.hunting.text17").tap("comfirm").answered().toasted("猎得6000银币"));
  r.tell([](Reply& reply) { reply.lord.character.gold = 59; }).run(2.1);
  EXPECT_TRUE(r.tap("dialog.hunting.text27").tap("comfirm").sees("dialog.hunting.text24"));
  EXPECT_TRUE(r.tap("comfirm").tap("dialog.hunting.text16").tap("comfirm").run(2.5).sees("dialog.hunting.text8"));
}

TEST(Hunting, WhatAnInstantHuntCosts) {
  using namespace minigames;
  for (const auto& [vip, level, dearest, fast] : {std::array{0, 109, int{kFast}, 10},
                                                  {1, 109, kDouble, 10},
                                                  {2, 109, kDouble, 0},
                                                  {0, 110, kFast, 0},
                                                  {2, 140, kDouble, 0},
                                                  {3, 139, kDouble, 0},
                                                  {3, 140, kTriple, 0}}) {
    G::charInfo.vipLevel = vip;
    setBuildingLevel(0, level);
    EXPECT_EQ(dearestHunt(), dearest) << vip << ", " << level;
    EXPECT_EQ(huntPrice(kFast), fast) << vip << ", " << level;
  }
  EXPECT_EQ(std::pair(huntPrice(kDouble), huntPrice(kTriple)), std::pair(i64{30}, i64{60}));
}

TEST(Hunting, AFastHuntTakesALowLordsGold) {
  Robot r;
  r.logIn([](Lord& lord) {
    lord.levels[0] = 109;
    lord.character.vipLevel = 1;
  });
  const i64 gold = player::gold();
  r.open("CCHuntingDialog").answered().tap("dialog.hunting.text16").tap("comfirm").answered();
  EXPECT_EQ(player::gold(), gold - 10);
}

TEST(Hunting, AHunterAtHisHighestLevelLearnsNothing) {
  Robot r;
  r.logIn([](Lord& lord) {
    for (auto& general : lord.generals) general.level = general.rebirthLevel;
  });
  r.open("CCHuntingDialog").answered().tap("c295_1.png").tapTag(G::generalList.front()->generalId);
  r.tap("athletics.choose.text4").answered().tap("dialog.hunting.text16").tap("comfirm").answered().run(0.5);
  EXPECT_TRUE(r.toasted("已达等级上限"));
}

TEST(Hunting, AHunterWhoRisesInAHuntWithTheBowShowsIt) {
  Robot r;
  r.logIn().open("CCHuntingDialog").answered().tap("c295_1.png");
  const u32 hunter = G::generalList.front()->generalId;
  r.tapTag(hunter).tap("athletics.choose.text4").answered().tap("dialog.hunting.text7").answered().run(1);
  r.tell([=](Reply& reply) {
    reply.lord.general(hunter)->level = 33;
    reply.general(hunter);
    reply.answer<Packet_S2C_HuntingExp>(hunter, 100u);
  });
  EXPECT_TRUE(r.run(0.5).toasted("获得100经验") && r.sees("等级 33"));
}

TEST(Hunting, AnEnlightenedHunterHuntsOn) {
  constexpr u32 kZhaoYun = 4, kRisen = 602;
  Robot r;
  r.logIn();
  Packet_C2S_HuntingSelectHunter::of(kZhaoYun).send();
  Packet_C2S_GeneralEpiphany::of(kZhaoYun).send();
  r.answered().open("CCHuntingDialog").answered();
  EXPECT_EQ(G::huntingCountInfo.hunterId, kRisen);
}

TEST(Hunting, AnAnimalWithoutAWayIsSkippedAndALongWayIsRun) {
  Robot r;
  tables::put(XML_NAME::Hunting, R"(<Hunting>
    <Layers><Path ident="1">0,0|1,1|2,2|3,3|4,4|5,5|6,6|7,7|8,8|9,9|10,10|11,11</Path></Layers><Animals>
    <Animal ident="1" hp="1" aliveTime="1" pathIds=""/><Animal ident="2" hp="1" aliveTime="1" pathIds="9"/>
    <Animal ident="3" hp="1" aliveTime="0" pathIds="1"/><Animal ident="4" iconClass="DL_deer" hp="5" aliveTime="1" pathIds="1"/>
    </Animals></Hunting>)");
  r.logIn().withhold<Packet_C2S_HuntingStart>().open("CCHuntingDialog").answered().tap("dialog.hunting.text7");
  r.answer<Packet_S2C_HuntingStart>(u16{5}, 1u, 2u, 3u, 99u, 4u).run(8, 0.1);
  EXPECT_EQ(r.timesSent<Packet_C2S_HuntingAnimalGetAway>(), 1);
  EXPECT_TRUE(r.sees("65"));
}

TEST(Hunting, AnAnimalHitAtTheEndOfItsWayIsAKill) {
  Robot r;
  tables::put(XML_NAME::Hunting, R"(<Hunting><Layers><Path ident="1">400,200|401,200</Path></Layers><Animals>
    <Animal ident="1" iconClass="DL_deer" hp="1" aliveTime="1" pathIds="1"/></Animals></Hunting>)");
  r.logIn().withhold<Packet_C2S_HuntingStart>().open("CCHuntingDialog").answered().tap("dialog.hunting.text7");
  r.answer<Packet_S2C_HuntingStart>(u16{1}, 1u).run(1.4, 0.02).press({400, 200}).lift().run(0.5, 0.02);
  EXPECT_EQ(r.timesSent<Packet_C2S_HuntingAnimalKill>(), 1);
  EXPECT_EQ(r.timesSent<Packet_C2S_HuntingAnimalGetAway>(), 0);
}

TEST(Hunting, AHuntWhoseAnswerIsLateIsNotLost) {
  Robot r;
  r.logIn().withhold<Packet_C2S_HuntingStart>().withhold<Packet_C2S_HuntingCountInfo>().open("CCHuntingDialog");
  EXPECT_TRUE(r.run(10.5, 0.1).toasted("notice.socket.error3"));
  r.answer<Packet_S2C_HuntingCountInfo>(3u, 0u).run(0.6, 0.1).tap("dialog.hunting.text7");
  EXPECT_TRUE(r.run(10.5, 0.1).toasted("notice.socket.error3") && r.sees("dialog.hunting.text7"));
  r.answer<Packet_S2C_HuntingStart>(u16{1}, 3u).run(0.2);
  EXPECT_TRUE(r.sees("dialog.hunting.text2") && !r.sees("dialog.hunting.text7"));
}

TEST(Hunting, NoListHidesAHuntThatBegins) {
  Robot r;
  r.logIn().withhold<Packet_C2S_HuntingStart>().open("CCHuntingDialog").answered().run(0.6);
  r.tap("dialog.hunting.text7").run(0.5).tapAt({55, 40}).run(0.5);
  EXPECT_FALSE(r.sees("athletics.choose.text4"));
}

TEST(Hunting, AHuntThatStallsIsCountedOnce) {
  Robot r;
  r.logIn().open("CCHuntingDialog").answered().run(0.6);
  const u32 hunts = G::huntingCountInfo.huntsLeft;
  r.serveByHand();
  for (int tap = 0; tap < 2; ++tap) r.tap("dialog.hunting.text7").run(11, 0.1);
  EXPECT_EQ(r.timesSent<Packet_C2S_HuntingStart>(), 1);
  EXPECT_EQ(G::huntingCountInfo.huntsLeft, hunts - 1);
}

TEST(Shake, ShakesOnceAndLeavesARunToTheCity) {
  Robot r;
  r.enterCity()
      .run(2)
      .tap("f182.png")
      .answered()
      .tap("rider.label.riderOnce")
      .answered()
      .tap("rider.label.riderOnce")
      .run(3.3, 0.1);
  EXPECT_TRUE(r.snapshot("shake").toasted("银币*10000") && r.sees("2/3"));
  r.tap("rider.label.riderAll").tap("+").tap("+");
  EXPECT_TRUE(r.snapshot("shake_count").sees("自动摇奖4次，花费50黄金"));
  r.tap("seatrade.sure").run(3.4, 0.1).tap("c52_1.png").run(20, 0.1);
  EXPECT_EQ(r.timesSent<Packet_C2S_ACTIVITY_SHAKE>(), 1 + 4);
}

TEST(Shake, WhoLeavesWhileTheLeverMovesIsToldWhatHeHasWon) {
  Robot r;
  r.enterCity().run(2).tap("f182.png").answered().tap("rider.label.riderOnce").answered().run(1, 0.1);
  EXPECT_TRUE(r.tap("c52_1.png").run(0.2).toasted("银币*10000"));
}

TEST(Shake, ARunWhoseAnswerWasLostPaysForNoMoreThanWasOrdered) {
  Robot r;
  r.enterCity();
  Packet_C2S_LOAD_ACTIVITY_SHAKE_INFO().send();
  r.answered().withhold<Packet_C2S_ACTIVITY_SHAKE>().open("CRiderLayer").tap("rider.label.riderAll");
  r.tap("seatrade.sure").run(31, 0.5).answer(Packet_S2C_KeepActive()).withhold<Packet_C2S_ACTIVITY_SHAKE>(false);
  r.tap("c52_1.png").run(20, 0.1);
  EXPECT_EQ(r.timesSent<Packet_C2S_ACTIVITY_SHAKE>(), 3);
}

TEST(Shake, OneThatTheCityHasMadeCountsInTheWindow) {
  Robot r;
  r.enterCity().withhold<Packet_C2S_ACTIVITY_SHAKE>();
  Packet_C2S_LOAD_ACTIVITY_SHAKE_INFO().send();
  r.answered();
  G::s_isAutoRider = true, G::s_autoRiderTimes = 1;
  r.run(0.1).open("CRiderLayer");
  EXPECT_TRUE(answersCome<Packet_C2S_ACTIVITY_SHAKE>(r).run(4, 0.1).sees("2/3"));
}

TEST(Shake, WhatTheCityHasShakenIsToldBesideTheWindowsOwn) {
  Robot r;
  r.enterCity().withhold<Packet_C2S_ACTIVITY_SHAKE>();
  G::s_isAutoRider = true, G::s_autoRiderTimes = 2;
  r.run(0.1).open("CRiderLayer").run(0.1);
  ASSERT_EQ(r.timesSent<Packet_C2S_ACTIVITY_SHAKE>(), 2);
  const auto comes = [&r](u32 silver) {
    r.answer<Packet_S2C_ActivityShake>(ShakeResult{{{{1, silver}, {1, silver}}}, 1}).run(0.1);
  };
  comes(111), comes(222);
  EXPECT_TRUE(r.toasted("银币*111"));
  EXPECT_TRUE(r.run(4, 0.1).toasted("银币*222"));
}

TEST(Shake, ARefusalEndsTheRun) {
  Robot r;
  r.logIn().withhold<Packet_C2S_ACTIVITY_SHAKE>().open("CRiderLayer").tap("rider.label.riderAll").tap("+");
  r.tap("seatrade.sure").answer(Packet_S2C_ShakeFailed::kId).run(0.1);
  EXPECT_TRUE(r.sees("rider.label.riderAll"));
  r.tap("c52_1.png");
  EXPECT_FALSE(G::s_isAutoRider || G::s_autoRiderTimes) << "the city would go on";
}

TEST(Shake, TheCountHasALimitWithoutAPriceAndClosesWithTheEvent) {
  Robot r;
  r.logIn().open("CRiderLayer").tap("rider.label.riderAll").tap("seatrade.max");
  EXPECT_TRUE(r.sees("9999次"));
  G::s_RiderState = false;
  EXPECT_FALSE(r.run(1.2).sees("seatrade.sure"));
}

TEST(RedEnvelopes, WaitsForAWaveAndGrabs) {
  Robot r;
  EXPECT_TRUE(r.enterCity().run(2).tap("f227.png").answered().run(0.3).sees("5000黄金，共100个"));
  const i64 gold = player::gold();
  r.run(902, 1).snapshot("envelope_open").tap("c328_4.png").answered().run(0.3);
  EXPECT_EQ(r.sent<Packet_C2S_RedPacketsGrab>().waveIndex, 2u);
  EXPECT_EQ(player::gold(), gold + 88);
  EXPECT_TRUE(r.tapAt({400, 300}).sees("黄金红包"));
  EXPECT_TRUE(r.tapAt({50, 240}).run(1).snapshot("envelope_grabbed").sees("88黄金") && !r.sees("黄金红包"));
  EXPECT_TRUE(r.tap("redEnvelope.lookmore").sees("10:00") && r.tapTag(523).toasted("redEnvelopeList:text14"));
  G::s_activityRedEnvelopeInfo.endTime = 0;
  EXPECT_FALSE(r.run(1.2).sees("redEnvelope.title"));
}

TEST(RedEnvelopes, NoneIsGoneBeforeTheRoundHasBegun) {
  Robot r;
  r.logIn().open("RedEnvelope").answered().run(0.3).tap("redEnvelope.fresh").answered().run(0.1);
  EXPECT_FALSE(r.toasted("redEnvelopeList:text12"));
}

TEST(RedEnvelopes, ALostGrabLeavesNothingBehindAndALongWaitShows99Hours) {
  Robot r;
  r.logIn().withhold<Packet_C2S_RedPacketsGrab>().open("RedEnvelopeLayer").run(31, 0.5);
  EXPECT_FALSE(catalogue::isOpen("RedEnvelopeLayer") || r.waiting());
  EXPECT_EQ(r.timesSent<Packet_C2S_RedPacketsInfo>(), 1) << "whether he has got it all the same";
  G::s_redPacketsConfigInfo = {{player::serverNow() + 111 * 3600 + 30, {2, 1, 1}}};
  EXPECT_TRUE(r.open("RedEnvelope").answered().run(0.3).sees("d871_09.png") && !r.sees("d871_01.png"));
}

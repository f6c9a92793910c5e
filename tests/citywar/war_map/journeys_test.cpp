#include "citywar/battlefield/field_army.h"
#include "citywar/cities/schedule_panel.h"
#include "config/lookups/store_lookups.h"
#include "platform/settings.h"
#include "platform/threads.h"
#include "protocol/general.h"
#include "protocol/requests/city.h"
#include "protocol/requests/generals.h"
#include "state/generals.h"
#include "state/reclaiming.h"
#include "support/late_answers.h"
#include "tests/citywar/war_map/world_war.h"
#include "ui/flows/scripted_guide.h"

TEST_F(WorldWar, HeChoosesASideFoundsABaseAndMarchesANewArmy) {
  threads::refuseToStart(true);  // the tables are then indexed on the main thread
  r.enterCity();
  skipWalkthroughs();
  r.tap("f101_1.png")
      .tap("maincity.checkin.text3")
      .answered()
      .tap("争夺战召集")
      .answered()
      .run(2)
      .tap("comfirm")
      .run(0.1);
  join();
  threads::refuseToStart(false);
  EXPECT_EQ(ownSide(), 1u);
  r.snapshot("war_map").tap("d865_1.png").answered().snapshot("war_ranks");
  EXPECT_TRUE(r.sees("1/2") && r.sees("江东虎"));
  r.tap("d865_2.png")
      .press(r.placeOf(map().cityItem(2)))
      .moveTo(r.placeOf(map().cityItem(2)) + Vec{15, 0})
      .snapshot("war_tooltip");
  EXPECT_TRUE(r.sees("1000/1000"));
  EXPECT_FALSE(r.lift().sees("1000/1000"));

  tapCity(1).answer<Packet_S2C_WorldCityArmyNumNotify>(1u, 1u, 77u).run(0.6);
  EXPECT_TRUE(r.sees("77"));
  r.tap("worldfight.label.text26").settle().answered().tap("worldfight.label.text241");
  yes();
  EXPECT_TRUE(r.toasted("worldfight.label.text248") && baseIn(1));
  r.run(1).snapshot("war_resources");

  // The page follows him from the resource map to the war map.
  r.tap("f187_1.png")
      .answered()
      .tap("worldfight.label.text89")
      .run(0.1)
      .tap(StoreLookups::getGeneralInfo(3).text("name"))
      .tap("worldfight.label.text97")
      .answered();
  ASSERT_TRUE(armyOf(3));
  EXPECT_EQ(warFood(), 20000 - 200 - 500);
  r.tap("worldfight.label.text80").tap("worldfight.label.text189").tap("d388.png").tap("dialog.cg.text4").answered();
  const u32 general = r.sent<Packet_C2S_WorldCityBuyArmyStatus>().generalId;
  EXPECT_EQ(armyOf(general)->stock1, 2u);
  EXPECT_EQ(u32(r.find<WarRowList>()->chosen()), general);
  closePage().tap("worldfight.label.text78").settle();
  tapCity(3);
  yes();
  const auto order = r.sent<Packet_C2S_WorldCityDispatchArmy>();
  EXPECT_EQ(std::vector(order.pathCityIds.begin(), order.pathCityIds.begin() + order.pathCount),
            (std::vector<u16>{2, 3}));
  EXPECT_TRUE(r.sees("worldfight.label.text79"));
  EXPECT_FALSE(r.run(31, 0.5).sees("worldfight.label.text79"));
  EXPECT_EQ(armyOf(order.generalId)->currentCity, 3u);

  r.tap("worldfight.label.text100").run(0.2).snapshot("war_reports").tap("[回放]").settle();
  leaveReplay();
}

TEST_F(WorldWar, TheLetterThatHasCalledHimLeadsBack) {
  r.enterCity();
  skipWalkthroughs();
  for (bool first : {true, false}) {
    r.tap("f101_1.png").tap("maincity.checkin.text3").answered().tap("争夺战召集").answered().run(2);
    r.tap("comfirm").run(0.1).settle().answered();
    ASSERT_TRUE(runningSceneIs("WarFightScene")) << first;
    if (first) join();
    r.tap("worldfight.label.text1").settle().answered();
  }
}

TEST_F(WorldWar, HeAppliesForABattleWatchesItAndFindsTheCityTaken) {
  enter();
  tapCity(4).tap("worldfight.label.text373").tap("c206_1.png").tap("worldfight.label.text86");
  yes();
  EXPECT_TRUE(r.toasted("worldfight.label.text178"));
  r.tap("worldfight.label.text87").answered();
  EXPECT_EQ(r.sent<Packet_C2S_WorldCityBattleApply>().paid, 0u);
  EXPECT_TRUE(r.toasted("12:00 12:30 13:00 13:30"));
  r.tap("worldfight.label.text86");
  yes().tap("worldfight.label.text29").snapshot("war_schedule");
  EXPECT_EQ(r.sent<Packet_C2S_WorldCityDispatchArmy>().pathCount, 3);
  EXPECT_FALSE(r.tapAt({700, 205}).find<WarFightCityBattleTimeInfoPanel>());

  r.tap("worldfight.label.text28").settle().answered().run(2);
  EXPECT_EQ(r.all<WarFightBattleFieldArmy>().size(), 6u);
  for (int step = 0; step < 4; ++step) keepAlive().run(1, 0.1);
  r.snapshot("war_battle");
  EXPECT_EQ(r.all<WarFightBattleFieldArmy>().size(), 4u);  // a duel and the wall have cost two of six
  EXPECT_EQ(GlobelValue::s_worldCityBattleOver.cityId, 4u) << "the field shows who has won";
  EXPECT_GT(CCNoticeLayer::sharedNoticeLayer()->z(), 100) << "toasts lie over the chat";
  r.tap("[二区]云中鹤对阵江东虎，获胜[回放]").settle();
  leaveReplay();
  r.tap("battle.group.text11").settle().run(1.1);
  EXPECT_EQ(r.sent<Packet_C2S_WorldCityBattleExit>().cityId, 4u);
  EXPECT_EQ(listedCity(4)->defence, 300);
  EXPECT_TRUE(tapCity(4).sees("worldfight.label.text26"));
}

TEST_F(WorldWar, WhatHeHasDeclaredAndWrittenIsThereWhenHeComesBack) {
  enter();
  Packet_C2S_WorldCityBattleApply::of(4, true).send();
  Packet_C2S_WorldCityLeaveMsgAdd::of(4, "攻下此城").send();
  const u32 contribution = (r.answered(), standing().contribution);
  r.open("WarFightScene").answered().run(1.1).answered();
  EXPECT_EQ(standing().contribution, contribution);
  EXPECT_EQ(listedCity(4)->battleState, 1);
  EXPECT_EQ(sideMessages().size(), 2u);
  Packet_C2S_ModifyAccountName::of("子龙").send();
  r.answered().open("WarFightScene").answered().run(1.1).answered();
  EXPECT_TRUE(findBy(sideMessages(), &WorldCityMsgInfo::senderName, "子龙"));
}

TEST_F(WorldWar, OnTheFieldOfHisOwnCityHeSeesWhoAttacks) {
  enter();
  r.open("WarFightBattleFieldScene", {.p = jsonOf({{"cityId", 2}})}).answered().run(0.5);
  EXPECT_EQ(r.all<WarFightBattleFieldArmy>().size(), 6u);
}

TEST_F(WorldWar, LeavingABattlefieldKeepsNewerNewsOfItsCity) {
  enter();
  r.withhold<Packet_C2S_WorldCityBattleEnter>();
  for (bool ended : {false, true}) {
    const int before = listedCity(6)->defence;
    tapCity(6)
        .tap("worldfight.label.text28")
        .settle()
        .answer<Packet_S2C_WorldCityBattleAttackWall>(0u, Str<36>(), Str<30>(), 0u, u16{40});
    r.answer<Packet_S2C_WorldCityUsePlotSync>(0u, 5u, 0u, 6u);
    if (ended) r.answer<Packet_S2C_WorldCityBattleOver>(2u, 6u, 777u);
    r.answered().tap("battle.group.text11").settle().run(0.1);
    EXPECT_EQ(listedCity(6)->defence, ended ? 777 : before - 45);
    EXPECT_EQ(listedCity(6)->defenceDownMarks, ended ? 2 : 1);
  }
}

TEST_F(WorldWar, HeCastsAPlotFightsADisasterAndReadsHisReward) {
  enter();
  r.answer<Packet_S2C_WorldCityErrInfo>(1u);  // of some earlier request
  r.tap("f189_1.png").answered().tap("worldfight.label.text122");
  tapCity(3).tap("c206_1.png");
  yes();
  yes();
  EXPECT_TRUE(baseIsGuarded(3));
  EXPECT_FALSE(r.toasted("worldfight.label.text358") || r.sees("worldfight.label.text148"));

  r.tap("f187_1.png").answered().tapTag(kDisastersTab).tap("worldfight.label.text286").answered();
  EXPECT_TRUE(r.sees("2/3"));
  r.tap("c303_1.png").tap("worldfight.label.text293");
  yes().settle();
  leaveReplay();
  r.tap("worldfight.label.text287");
  yes().run(0.2);
  EXPECT_EQ(r.timesSent<Packet_C2S_WorldCityBattleScourge>(), 2);
  EXPECT_EQ(warOrders(), 160);
  closePage();

  // The war ends while he is on a resource map: one reward, then the city.
  tapCity(2)
      .tap("worldfight.label.text26")
      .settle()
      .answered()
      .answer<Packet_S2C_WorldCityOver>(1u, 0u, 0u, 4321u)
      .run(0.6);
  EXPECT_TRUE(r.sees("4321"));
  r.tap("worldfight.label.text323").settle().run(0.6).settle();
  EXPECT_TRUE(runningSceneIs(kCityScene));
  EXPECT_FALSE(r.run(2).sees("4321"));
  EXPECT_EQ(r.timesSent<Packet_C2S_WorldCityMapExit>(), 1);
}

TEST_F(WorldWar, APlotThatReplacesAnotherAsksEveryTimeAndKeepsTheTick) {
  enter();
  r.withhold<Packet_C2S_WorldCityUsePlot>().tap("f189_1.png").tap("d658_1.png");
  r.find<WarRowList>()->choose(20);
  r.tap("worldfight.label.text122")
      .tap("c206_1.png")
      .tap("comfirm")
      .tap("comfirm")
      .answer<Packet_S2C_WorldCityErrInfo>(1u)
      .run(0.1);
  EXPECT_TRUE(r.toasted("worldfight.label.text358") && dontAskAgain(46));
  EXPECT_TRUE(r.tap("worldfight.label.text122").sees(gameText("worldfight.label.text382", "鼓舞", "死战")));
  EXPECT_EQ(r.timesSent<Packet_C2S_WorldCityUsePlot>(), 1);

  r.tap("cancel").withhold<Packet_C2S_WorldCityUsePlot>(false).find<WarRowList>()->choose(16);
  r.tap("worldfight.label.text123").tap("d388.png").tap("d388.png").tap("dialog.cg.text4").answered();
  EXPECT_EQ(plots::usedToday(), 2);

  const i64 gold = player::gold(), price = plots::extraGold(3) + 3 * plots::price(16, false);
  r.tap("worldfight.label.text123").tap("d388.png").tap("d388.png").tap("d388.png").tap("dialog.cg.text4").answered();
  EXPECT_EQ(player::gold(), gold - price);
}

TEST_F(WorldWar, APlotsGoldIsToldInItsQuestionsOrInAToast) {
  constexpr int kExtraGoldQuestion = 45, kPriceQuestion = 46, kPlot = 16;
  enter();
  r.tap("f189_1.png").tap("d658_1.png").find<WarRowList>()->choose(kPlot);
  const i64 price = plots::price(kPlot, false);
  for (const auto& [extraTicked, priceTicked] :
       {std::pair{true, false}, {true, true}, {false, true}, {false, false}, {true, false}, {false, true}}) {
    setDontAskAgain(kExtraGoldQuestion, extraTicked);
    setDontAskAgain(kPriceQuestion, priceTicked);
    const i64 used = plots::usedToday(), unasked = extraTicked * plots::extraGold(1) + priceTicked * price;
    r.run(4).tap("worldfight.label.text122");
    while (r.asked()) r.tap("c206_1.png").tap("comfirm");
    EXPECT_TRUE(unasked ? r.toasted(strf("-%d黄金", int(unasked))) : !r.toasted("黄金")) << "after " << used;
    r.answered();
    EXPECT_EQ(plots::usedToday(), used + 1);
  }
}

TEST_F(WorldWar, PlotsDoWhatTheySayAndRunOnWhileHeIsAway) {
  enter();
  const auto use = [&](u32 plot) {
    Packet_C2S_WorldCityUsePlot::of(plot, 1, 0).send();
    r.answered();
  };
  ASSERT_NE(armyOf(1)->injured, 0u);
  GlobelValue::s_worldCityReserveArmyInfo.reserves.at(0).injured = 1;
  use(plots::kHealAll);
  EXPECT_EQ(armyOf(1)->injured, 0u);
  EXPECT_EQ(ownReserves().at(0).injured, 0u);
  const i64 food = warFood();
  use(plots::kPlunder);
  EXPECT_EQ(warFood(), food - plots::price(plots::kPlunder, true) + plots::record(plots::kPlunder).integer("value1"));
  for (int plot : {13, 16}) use(plot);
  const u32 contribution = standing().contribution;
  r.tap("worldfight.label.text1").settle().answered().open("WarFightScene").settle().answered().run(1);
  EXPECT_TRUE(plots::checkdPlotList(13));
  EXPECT_EQ(standing().contribution, contribution);
}

TEST_F(WorldWar, APlotRefusedWithAnErrorEndsTheChoiceOfACity) {
  enter();
  r.withhold<Packet_C2S_WorldCityUsePlot>().tap("f189_1.png").tap("worldfight.label.text122");
  tapCity(3).tap("comfirm").tap("comfirm");
  r.tell([](Reply& reply) {
    reply.answer<Packet_S2C_WorldCityErrInfo>(1u);
    reply.answer<Packet_S2C_WorldCityUsePlot>(1u, 0u, u32{plots::kGuardBase}, 0u, 3u);
  });
  EXPECT_TRUE(r.run(0.1).toasted("worldfight.label.text358"));
  EXPECT_FALSE(r.sees("worldfight.label.text148") || r.waiting());
}

TEST_F(WorldWar, ARefusedPurchaseIsNotShownAsMade) {
  enter();
  r.withhold<Packet_C2S_WorldCityBuyArmyStatus>().tap("f187_1.png").answered();
  for (u32 result : {1u, 0u}) {
    r.forgetSent()
        .tap("worldfight.label.text102")
        .tap("comfirm")
        .answer<Packet_S2C_WorldCityBuyArmyStatus>(result)
        .run(0.1)
        .answer<Packet_S2C_WorldCityBuyArmyStatus>(0u)
        .run(0.1);
    EXPECT_EQ(r.timesSent<Packet_C2S_WorldCityBuyArmyStatus>(), 2);
    EXPECT_EQ(r.toasted("worldfight.label.text219"), result == 0);
  }
}

TEST_F(WorldWar, HeLeavesHisSideAndTheNextOneFalls) {
  enter();
  r.tap("c290_1.png").tap("cancel").back().back().tap("cancel");
  EXPECT_FALSE(r.asked() || r.timesSent<Packet_C2S_WorldCityBattleCellSave>());

  ownArmies().clear();
  ownReserves().clear();
  r.tapAt({30, 470}).tap("worldfight.label.text15").answered().tap("worldfight.label.text301");
  yes().tap("worldfight.label.text3");
  yes().run(0.6);
  EXPECT_EQ(ownSide(), 2u);
  EXPECT_TRUE(
      r.sees(gameText("worldfight.label.text240", "马腾", gameText("worldfight.label.text237"), "+10%", "+6%")));
  yes().answer<Packet_S2C_WorldCityMasterLost>(1u, 2u).run(0.6);
  EXPECT_TRUE(r.sees("worldfight.label.text340"));
  yes().settle();
  EXPECT_TRUE(runningSceneIs(kCityScene));
}

TEST_F(WorldWar, HisChoiceStandsWhenAnotherSideFalls) {
  r.logIn();
  skipWalkthroughs();
  r.open("WarFightScene").settle();
  ASSERT_TRUE(r.untilSees("worldfight.label.text2"));
  Packet_S2C_WorldCityAliveMaster left;
  left.masters = {1, 3, 4, 5, 6};
  r.tapTag(3).answer(left).run(0.6).tap("worldfight.label.text3");
  yes();
  EXPECT_EQ(ownSide(), 3u);
}

TEST_F(WorldWar, FactorsAndPrices) {
  GlobelValue::s_worldCityUpdateMasterPower.powers = {{-1.0}, {0.2}, {1.5}};
  for (const auto& [side, food, troops] :
       {std::tuple{0, "0%", "0%"}, {1, "+50%", "+30%"}, {2, "-19%", "-19%"}, {3, "-100%", "-100%"}, {4, "0%", "0%"}}) {
    EXPECT_EQ(percentText(SideStrength(side).foodFactor()), food) << side;
    EXPECT_EQ(percentText(SideStrength(side).troopFactor()), troops) << side;
  }

  r.logIn([](Lord& lord) { lord.character.gold = 100; });
  standing().battleRes = 1000;
  const ArmyStatuses army{1, {3, 2, 1}};
  EXPECT_EQ(army.maxAffordable(ArmyStatuses::kLevel, false), 1);
  EXPECT_EQ(army.maxAffordable(ArmyStatuses::kStock1, true), 8);
  EXPECT_EQ(army.foodSpent(), 1250);

  plots::record(16).set("costFood", "0");
  EXPECT_EQ(plots::getMaxPlotNum(16, true), 7);  // 10, 20, 30 and 40 gold after the three free ones
  standing().plotUseCount = 5;
  EXPECT_EQ(plots::extraGold(4), 30 + 40 + 50 + 50);
  plots::record(16).set("gainContribution", "20");
  for (u32 used : {3, 4, 11}) {
    standing().plotUseCount = used;
    const u32 before = standing().contribution;
    r.answer<Packet_S2C_WorldCityUsePlot>(0u, 0u, 16u, 0u, 0u);
    EXPECT_EQ(plots::successText(16), gameText("worldfight.label.text176", standing().contribution - before)) << used;
  }
}

TEST_F(WorldWar, EachLevelOfAnArmyIsDearerAndItsDismissalGivesHalfBack) {
  enter();
  const i64 food = warFood(), gold = player::gold();
  const auto buyLevels = [&](bool withFood, u32 levels) {
    Packet_C2S_WorldCityBuyArmyStatus::of(ArmyStatuses::kLevel, withFood, 1, levels).send();
    r.answered();
  };
  buyLevels(true, 3);
  EXPECT_EQ(warFood(), food - 150 - 300 - 450);
  buyLevels(false, 1);
  EXPECT_EQ(player::gold(), gold - 12);
  Packet_C2S_WorldCityArmyDismiss::of(1).send();
  r.answered();
  EXPECT_EQ(warFood(), food - 900 + (500 + 150 + 300 + 450 + 600) / 2);
}

TEST_F(WorldWar, AnEnlightenedGeneralKeepsHisArmy) {
  enter();
  const u32 next = StoreLookups::getGeneralInfo(1).integer("nextId");
  ASSERT_TRUE(armyOf(1) && next);
  Packet_C2S_GeneralEpiphany::of(1).send();
  for (bool toldAnew : {false, true}) {
    const auto* army = (r.answered(), armyOf(next));
    ASSERT_TRUE(army) << toldAnew;
    EXPECT_EQ(army->generalName, StoreLookups::getGeneralInfo(next).text("name")) << toldAnew;
    Packet_C2S_WorldCityArmyInfo().send();
  }
  r.answered().tap("f187_1.png").answered().run(0.1).tap("worldfight.label.text99");
  yes();
  EXPECT_FALSE(armyOf(next));
}

TEST_F(WorldWar, AnArmyStaysAsGoodAsItsGeneral) {
  enter();
  r.tap("f187_1.png").answered().tap("worldfight.label.text89").run(0.1);
  r.tap(StoreLookups::getGeneralInfo(3).text("name")).tap("worldfight.label.text97").answered();
  const auto arts = [] {
    const WorldCityArmyInfo army = armyOf(3) ? *armyOf(3) : WorldCityArmyInfo();
    return std::tuple(army.generalLevel, army.leader, army.strength, army.intellect);
  };
  const auto formed = arts();
  Packet_C2S_WorldCityArmyInfo().send();
  r.answered();
  EXPECT_EQ(arts(), formed);
}

TEST_F(WorldWar, TheStrengthOfHisSideIsToldOnceWhenHeHasJoined) {
  r.logIn();
  skipWalkthroughs();
  r.open("WarFightScene").settle();
  ASSERT_TRUE(r.untilSees("worldfight.label.text2"));
  r.tapTag(2).run(0.2).tap("worldfight.label.text3");
  yes().run(1);
  const std::string box =
      gameText("worldfight.label.text240", "马腾", gameText("worldfight.label.text237"), "+10%", "+6%");
  EXPECT_TRUE(r.sees(box));
  yes().run(1).tap("f186_02_1.png").run(0.3).tap("worldfight.label.text406").answered().run(1);
  EXPECT_FALSE(r.sees(box)) << "he only looks at the sides";
}

TEST_F(WorldWar, WhoHasLeftHisServiceLeadsNoArmy) {
  enter();
  Packet_C2S_DismissGeneral::of(1).send();
  Packet_C2S_WorldCityArmyInfo().send();
  r.answered();
  EXPECT_FALSE(armyOf(1));
}

TEST_F(WorldWar, WhoIsWoundedWhileHisArmysWindowIsOpenCanBeCuredThere) {
  enter();
  const u32 wound = std::exchange(ownArmies().at(0).injured, 0);
  EXPECT_TRUE(r.open("WarFightOperationDialog").sees("健康"));
  ownArmies().at(0).injured = wound;
  EXPECT_TRUE(r.run(0.1).sees("轻伤"));
  EXPECT_TRUE(r.tap("worldfight.label.text198").asked());
  GlobelValue::charInfo.gold = 5;
  EXPECT_TRUE(yes().sees("dialog.workshop.error1"));
}

TEST_F(WorldWar, ADismissalHealsNobody) {
  enter();
  const u32 wound = armyOf(1)->injured;
  Packet_C2S_WorldCityArmyDismiss::of(1).send();
  r.answered();
  EXPECT_EQ(roster::findGeneral(1)->woundValue, wound);
  Packet_C2S_WorldCityArmyCreate::of(2, 1).send();
  Packet_C2S_WorldCityArmyInfo().send();
  r.answered();
  EXPECT_EQ(armyOf(1)->injured, wound);
}

TEST_F(WorldWar, ADisasterIsOverWithTheBaseThatItBeset) {
  enter();
  Packet_C2S_WorldCityBaseDrop::of(3).send();
  Packet_C2S_WorldCitySearchScourge().send();
  r.answered();
  for (const auto& disaster : GlobelValue::s_worldCityScourgeInfo.scourges)
    EXPECT_TRUE(baseIn(disaster.cityId)) << disaster.cityId;
}

TEST_F(WorldWar, WhatHeWritesOnAFieldStandsInThatCityAlone) {
  enter();
  Packet_C2S_WorldCityMsg::of(1, 3, "三号").send();
  for (int city : {1, 2}) {
    r.answered().open("WarFightResItemInfo", {.p = jsonOf({{"cityId", city}, {"resId", 3}})}).answered().run(0.3);
    EXPECT_EQ(r.sees("三号"), city == 1);
    r.find<ModalLayer>()->removeFromParent();
  }
}

TEST_F(WorldWar, APlotEndsWithTheBaseThatItGuards) {
  constexpr u32 kGuarded = 2;
  enter();
  ASSERT_TRUE(baseIsGuarded(kGuarded));
  Packet_C2S_WorldCityBaseDrop::of(kGuarded).send();
  Packet_C2S_WorldCityPlotList().send();
  r.answered();
  EXPECT_FALSE(baseIsGuarded(kGuarded));
}

TEST_F(WorldWar, ADismissedArmyMakesRoomForAReserve) {
  enter();
  Packet_C2S_WorldCityArmyDismiss::of(1).send();
  for (bool toldAnew : {false, true}) {
    EXPECT_TRUE((r.answered(), armyOf(2)) && ownReserves().empty()) << toldAnew;
    Packet_C2S_WorldCityArmyInfo().send();
    Packet_C2S_WorldCityReserveArmyList().send();
  }
}

TEST_F(WorldWar, ARecalledArmyGoesBackWhereItCameFrom) {
  enter();
  const auto march = [&](u16 to) {
    Packet_C2S_WorldCityDispatchArmy order = *citywar::marchOrder(*armyOf(1), to);
    order.send();
    r.answered();
  };
  march(3);
  r.run(31, 0.5);
  ASSERT_EQ(armyOf(1)->currentCity, 3u);
  march(2);
  Packet_C2S_WorldCityDispatchCancel::of(0, 1).send();
  r.answered().run(31, 0.5);
  EXPECT_EQ(armyOf(1)->currentCity, 3u);
}

TEST_F(WorldWar, APlotHalvesTheMarchesWhileItLasts) {
  enter();
  const auto secondsTo = [&](int city) {
    Packet_C2S_WorldCityDispatchArmy order = *citywar::marchOrder(*armyOf(1), city);
    order.send();
    return (r.answered(), armyOf(1)->moveSecondsLeft);
  };
  Packet_C2S_WorldCityUsePlot::of(13, 1, 0).send();
  EXPECT_EQ(secondsTo(3), 15u);
  r.run(2 * 3600, 10);
  EXPECT_EQ(secondsTo(2), 30u);
}

TEST_F(WorldWar, HisBasesBringWhatTheirWindowShowsByTheHour) {
  enter();
  const i64 food = warFood();
  r.tap("f187_1.png").answered().open("WarFightBaseInfo").run(0.3);
  EXPECT_TRUE(r.sees("1200(+1200)") && r.sees("800"));
  r.run(900, 10);
  keepAlive();
  EXPECT_EQ(warFood(), food + (1200 + 1200 + 800) / 4);
}

TEST_F(WorldWar, HisBasesBringFoodThoughTheGameHasNotOpenedTheirMap) {
  r.logIn();
  Packet_C2S_WorldCityMasterChoose::of(1).send();
  r.answered().run(900, 10);
  keepAlive();
  EXPECT_EQ(warFood(), 20000 + (1200 + 1200 + 800) / 4);
}

TEST_F(WorldWar, HisRankFollowsWhatHeContributes) {
  enter();
  const auto& list = GlobelValue::s_wordCityRankList;
  const auto ask = [&](u32 page) { Packet_C2S_WorldCityRankList::of(0, page).send(), r.answered(); };
  ask(2);
  EXPECT_EQ(list.ownRank, 21u);
  for (int use = 0; use < 10; ++use) Packet_C2S_WorldCityUsePlot::of(16, 1, 0).send(), r.answered();
  ask(2);
  ASSERT_TRUE(list.ownRank > 10 && list.ownRank <= 20) << list.ownRank;
  const WorldCityRank& listed = list.ranks[list.ownRank - 11];
  EXPECT_EQ(std::tuple(std::string(listed.name), listed.score), std::tuple(player::name(), standing().contribution));
  EXPECT_GE(list.ranks[list.ownRank - 12].score, listed.score);
}

TEST_F(WorldWar, HeTakesAlongToAnotherSideWhatHeHasBoughtAndEarned) {
  enter();
  Packet_C2S_WorldCityBattleOrderBuy().send();
  Packet_C2S_WorldCityUsePlot::of(16, 1, 0).send();
  r.answered();
  const auto held = [] { return std::tuple(warOrders(), warFood(), standing().contribution, plots::usedToday()); };
  const auto before = held();
  Packet_C2S_WorldCityBetrayalMaster().send();
  Packet_C2S_WorldCityMasterChoose::of(3).send();
  r.answered();
  EXPECT_EQ(ownSide(), 3u);
  EXPECT_EQ(held(), before);
}

TEST_F(WorldWar, ThePlaceThatWasTappedIsOccupied) {
  enter();
  tapCity(1).run(0.6).tap("worldfight.label.text26").settle().answered().tap("worldfight.label.text241");
  yes();
  GlobelValue::s_worldCityEnter.ownResId = 1;
  r.withhold<Packet_C2S_WorldCityMsgGet>().withhold<Packet_C2S_WorldCityBaseOccupy>();
  const auto look = [&](int place) { r.open("WarFightResItemInfo", {.p = jsonOf({{"cityId", 1}, {"resId", place}})}); };
  look(2), r.tap("worldfight.label.text38"), look(3);
  answersCome<Packet_C2S_WorldCityMsgGet>(r).tap("worldfight.label.text34").tap("comfirm");
  EXPECT_EQ(r.sent<Packet_C2S_WorldCityBaseOccupy>().resourcePointId, 3u);
}

TEST_F(WorldWar, PlotsThatHeHasReclaimedAreFreeAgain) {
  enter();
  const auto plot = [&] { Packet_C2S_WorldCityUsePlot::of(plots::kRepair, 1, 1).send(), r.answered(); };
  for (int use = 0; use < 3; ++use) plot();
  Packet_C2S_IncomeFind::of(reclaiming::kPlots, reclaiming::kForGold).send();
  r.answered();
  const i64 gold = player::gold();
  plot();
  EXPECT_EQ(player::gold(), gold);
}

TEST_F(WorldWar, PlacesForGoldCostWhatTheirWindowNames) {
  enter();
  const auto occupy = [&](int times) {
    for (int time = 0; time < times; ++time) Packet_C2S_WorldCityBaseOccupy::of(1, 2).send(), r.answered();
  };
  occupy(5);  // for food
  const i64 gold = player::gold();
  occupy(2);
  EXPECT_EQ(player::gold(), gold - 2 * 10);
}

TEST(WorldWarFiles, ASceneThatLacksItsSheetsFetchesThemItself) {
  Robot r({.standIns = false});
  for (const char* mirror : {"resources.first_mirror", "resources.second_mirror"})
    settings::set(mirror, "http://127.0.0.1:1/");
  for (const char* scene : {"WarFightResScene", "WarFightBattleFieldScene"}) {
    push(scene, 0, {.p = jsonOf({{"cityId", 2}})});
    r.frame().frame();
    ASSERT_TRUE(runningSceneIs(scene));
    EXPECT_TRUE(runningScene()->child<CCResourceDownload>()) << scene;
    EXPECT_EQ(r.timesSent<Packet_C2S_WorldCityBattleEnter>(), 0) << "nothing is told that the field can't show";
  }
}

TEST_F(WorldWar, TheWalkthroughsLeadThroughHisFirstWarOnly) {
  // A step of words alone takes a tap anywhere; the others lead on to the next window.
  const auto follow = [&](std::initializer_list<Vec> taps) {
    for (Vec at : taps) {
      ASSERT_TRUE(r.run(1).find<CCNewBieGuide>()) << at.x << ", " << at.y;
      r.tapAt(at).answered();
    }
  };
  constexpr Vec kAnywhere{20, 200};
  ASSERT_TRUE(r.logIn().open("WarFightScene").settle().untilSees("worldfight.label.text2"));
  follow({kAnywhere, kAnywhere, kAnywhere, kAnywhere});
  join();
  r.snapshot("war_guide");
  const Rect city = map().cityItem(2)->boundingBox();
  EXPECT_EQ(r.find<CCNewBieGuide>()->toWorld(city.centre()), map().cityItem(2)->parent()->toWorld(city.centre()));

  follow({kAnywhere, {40, 448}, kAnywhere, {240, 240}});  // the map and his standing
  follow({kAnywhere, kAnywhere, kAnywhere, {270, 455}});  // bases
  follow({{200, 40}, kAnywhere, {91, 312}, {700, 40}});   // a new army
  EXPECT_EQ(ownArmies().size(), 2u);
  follow({kAnywhere, kAnywhere, {630, 40}, {300, 175}});  // its supplies
  EXPECT_EQ(ownArmies().back().battleNum, 5u);
  follow({kAnywhere, kAnywhere, {375, 455}});
  follow({kAnywhere, kAnywhere, {480, 455}});             // reserves
  follow({kAnywhere, kAnywhere, kAnywhere, {168, 455}});  // plots
  follow({kAnywhere, kAnywhere});                         // battles
  EXPECT_FALSE(r.run(0.1).find<CCNewBieGuide>());

  closePage().answer<Packet_S2C_WorldCityOver>(1u, 0u, 0u, 0u).run(0.6).tap("worldfight.label.text323").settle();
  r.open("WarFightScene").settle().answered().run(1);
  EXPECT_FALSE(tapCity(2).tap("worldfight.label.text26").settle().find<CCNewBieGuide>());
}

TEST_F(WorldWar, HeReadsTheReportsWhileHisArmiesFight) {
  enter();
  r.tap("f187_1.png").answered();
  for (u32 i = 0; i < 40; ++i)
    GlobelValue::s_worldCityBattleReports.push_back({1781524800 + i, 200, 1, "No." + std::to_string(i)});
  r.tap("worldfight.label.text100").run(2);
  EXPECT_TRUE(r.sees("No.39"));
  for (int i = 0; i < 3; ++i) r.drag({400, 130}, {400, 400}).run(1);
  const std::vector<std::string> inSight = r.texts();
  for (u32 i = 40; i < 43; ++i) {
    r.answer<Packet_S2C_WorldCityBattleReport>(WorldCityBattleReport{1781524800 + i, 200, 1, "No." + std::to_string(i)})
        .run(0.1);
    EXPECT_FALSE(r.waiting());
  }
  EXPECT_EQ(r.texts(), inSight);
}

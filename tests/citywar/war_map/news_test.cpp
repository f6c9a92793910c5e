// What he sees and pays while the war goes on round his open windows.
#include "citywar/battlefield/field_army.h"
#include "citywar/war_map/war_pieces.h"
#include "citywar/war_map/war_prices.h"
#include "support/late_answers.h"
#include "tests/citywar/war_map/world_war.h"

struct WarNews : WorldWar {
  WarNews() { enter(); }

  void battleBeginsIn(i16 city) {
    Packet_S2C_WorldCityBattleStart start;
    start.startType = 1;
    start.startTime = Robot::kStartTime;
    start.cities = {{city, 0, 1}};
    r.answer(start).answered();
  }
  bool armyIsMarkedAt(int city) {
    return std::ranges::any_of(r.all<Sprite>(), [&](Sprite* sprite) {
      return sprite->visible() && sprite->pictureName().starts_with("QT052") &&
             map().cityItem(city)->boundingBox().contains(sprite->position());
    });
  }
};

TEST_F(WarNews, ABattleElsewhereChangesNothingForTheCityThatIsOpen) {
  standing().applyFlag = 0;
  tapCity(4);
  battleBeginsIn(6);
  r.tap("worldfight.label.text87").answered();
  EXPECT_FALSE(r.asked()) << "it belongs to nobody and no war is declared on it, so that is free";
  battleBeginsIn(8);
  r.tap("c206_1.png").tap("worldfight.label.text86");
  yes();
  EXPECT_EQ(r.timesSent<Packet_C2S_WorldCityDispatchArmy>(), 1) << "his side has declared war on it";
}

TEST_F(WarNews, FillingUpAllArmiesCostsWhatTheBoxSays) {
  ownArmies().push_back(ownArmies()[0]);
  ownArmies()[1].armyId = 3;
  ownArmies()[1].currentCity = 6;
  ownArmies()[1].state = kArmyInBattle;
  r.tap("f187_1.png").answered().tap("worldfight.label.text101");
  r.answer<Packet_S2C_WorldCityBattleOver>(2u, 6u, 777u).run(0.1).tap("comfirm").answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_WorldCityBuyArmyStatus>(), 0) << "an army more is at hand, which he has not read";
  yes();
  EXPECT_EQ(r.timesSent<Packet_C2S_WorldCityBuyArmyStatus>(), 2);
}

TEST_F(WarNews, ALateAnswerBuysNothingThatHeHasOnlyTicked) {
  r.tap("f187_1.png").answered().withhold<Packet_C2S_WorldCityBuyArmyStatus>();
  r.tap("worldfight.label.text102").tap("comfirm").run(31, 0.5);
  const i64 gold = player::gold();
  r.tap("c206_1.png");
  answersCome<Packet_C2S_WorldCityBuyArmyStatus>(r).answered();
  EXPECT_EQ(player::gold(), gold);
}

TEST_F(WarNews, OneDisasterIsFoughtAfterARunThatMetWithSilence) {
  Packet_S2C_WorldCityScourgeInfo found;
  found.scourges = {{2, 4}, {3, 1}, {1, 1}};
  r.tap("f187_1.png").answered().tapTag(kDisastersTab).answer(found).run(0.1);
  r.withhold<Packet_C2S_WorldCityBattleScourge>().tap("worldfight.label.text287").tap("comfirm").run(31, 0.5);
  r.answer<Packet_S2C_WorldCityArmyNumNotify>(1u, 1u, 77u);  // the link is alive
  r.forgetSent().tap("c303_1.png").tap("worldfight.label.text292").tap("comfirm");
  r.answer<Packet_S2C_WorldCityBattleScourge>(r.sent<Packet_C2S_WorldCityBattleScourge>().cityId, 1u).run(0.3);
  EXPECT_EQ(r.timesSent<Packet_C2S_WorldCityBattleScourge>(), 1);
}

TEST_F(WarNews, ADisasterCostsItsOrdersThoughItsWindowsHaveClosed) {
  r.tap("f187_1.png").answered().tapTag(kDisastersTab).withhold<Packet_C2S_WorldCityBattleScourge>();
  r.tap("c303_1.png").tap("worldfight.label.text293").tap("comfirm");
  r.find<ModalLayer>()->removeFromParent();
  closePage();
  const i64 orders = warOrders();
  answersCome<Packet_C2S_WorldCityBattleScourge>(r);
  EXPECT_EQ(warOrders(), orders - kDisasterOrders);
  EXPECT_TRUE(GlobelValue::s_worldCityScourgeInfo.scourges.empty());
}

TEST_F(WarNews, ARefusalIsToldAndEndsTheWait) {
  const auto refuse = [&] {
    return r.answer<Packet_S2C_WorldCityErrInfo>(5u).run(0.1).toasted("worldfight.label.text362");
  };
  r.tap("f187_1.png").answered().tapTag(kDisastersTab).withhold<Packet_C2S_WorldCitySearchScourge>();
  r.tap("worldfight.label.text286");
  EXPECT_TRUE(refuse());
  r.withhold<Packet_C2S_WorldCitySearchScourge>(false).tap("worldfight.label.text286").answered();
  EXPECT_TRUE(r.sees("2/3"));

  r.tapTag(kBasesTab).withhold<Packet_C2S_WorldCityBaseDrop>().run(5).tap("worldfight.label.text57").tap("comfirm");
  EXPECT_TRUE(refuse());
  EXPECT_FALSE(r.waiting());
  closePage();

  openCityWindow(6);
  r.answered().withhold<Packet_C2S_WorldCityBattleApply>().tap("worldfight.label.text87");
  EXPECT_TRUE(refuse());
  EXPECT_FALSE(r.waiting());
  r.run(0.6).forgetSent().tap("worldfight.label.text87");
  EXPECT_EQ(r.timesSent<Packet_C2S_WorldCityBattleApply>(), 1) << "he may try again at once";
  refuse();
  closePage();

  ownArmies().clear();
  ownReserves().clear();
  r.withhold<Packet_C2S_WorldCityBetrayalMaster>().tapAt({30, 470}).tap("worldfight.label.text15").answered();
  r.tap("worldfight.label.text301").tap("comfirm").run(6, 0.5);
  EXPECT_TRUE(refuse());
  EXPECT_TRUE(r.answered().run(1.1).untilSees("worldfight.label.text1"));
  EXPECT_TRUE(listedCity(1) && !r.waiting());
}

TEST_F(WarNews, ARefusedMarchIsToldAndLeavesItsPage) {
  const auto refused = [&] {
    return r.answer<Packet_S2C_WorldCityErrInfo>(5u).run(0.1).toasted("worldfight.label.text362") && !r.waiting();
  };
  r.withhold<Packet_C2S_WorldCityDispatchArmy>().withhold<Packet_C2S_WorldCityReserveArmyEdit>();
  tapCity(3).tap("c206_1.png").tap("worldfight.label.text25").tap("comfirm").run(0.1);
  ASSERT_EQ(r.timesSent<Packet_C2S_WorldCityDispatchArmy>(), 1);
  EXPECT_TRUE(refused());
  closePage().tap("f187_1.png").answered();
  for (int tab : {kArmiesTab, kReservesTab}) {
    if (tab == kReservesTab) r.tapTag(tab).answered().tap("c206_1.png");
    r.forgetSent().run(5, 0.1).tap("worldfight.label.text78").settle();
    tapCity(3).tap("comfirm");
    ASSERT_EQ(r.timesSent<Packet_C2S_WorldCityDispatchArmy>() + r.timesSent<Packet_C2S_WorldCityReserveArmyEdit>(), 1);
    EXPECT_TRUE(refused());
    EXPECT_TRUE(r.sees("worldfight.label.text101")) << "he can send them elsewhere";
  }
}

TEST_F(WarNews, WhoSaysNoToAMarchIsBackOnItsPage) {
  r.tap("f187_1.png").answered();
  for (int tab : {kArmiesTab, kReservesTab}) {
    if (tab == kReservesTab) r.tapTag(tab).answered().tap("c206_1.png");
    r.run(5, 0.1).tap("worldfight.label.text78").settle();
    tapCity(3).tap("cancel");
    ASSERT_TRUE(r.sees("worldfight.label.text101")) << tab;
  }
}

TEST_F(WarNews, ArmiesThatCanGoNowhereSaySo) {
  std::erase_if(GlobelValue::s_worldCityList.cities, [](const auto& city) { return city.cityId != 2; });
  r.tap("f187_1.png").answered();
  for (int tab : {kArmiesTab, kReservesTab}) {
    if (tab == kReservesTab) r.tapTag(tab).answered().tap("c206_1.png");
    EXPECT_TRUE(r.run(5, 0.1).tap("worldfight.label.text78").toasted("worldfight.label.text330"));
    EXPECT_TRUE(r.sees("worldfight.label.text101")) << "the page stays";
  }
}

TEST_F(WarNews, TheListOfReportsHoldsEachOnce) {
  r.withhold<Packet_C2S_WorldCityBattleReportList>().tap("f187_1.png").answered();
  closePage().tap("f187_1.png").answered();
  answersCome<Packet_C2S_WorldCityBattleReportList>(r);
  EXPECT_EQ(GlobelValue::s_worldCityBattleReports.size(), 1u);
}

TEST_F(WarNews, TheMapAndItsBarFollowTheWar) {
  Packet_S2C_WorldCityArmyDismiss fallen;
  fallen.generalName = ownArmies()[0].generalName;
  fallen.hasReserve = 1;
  fallen.reserve = ownReserves()[0];
  fallen.reserve.city = 3;
  EXPECT_TRUE(armyIsMarkedAt(2));
  r.answer(fallen).run(1.2);
  EXPECT_TRUE(armyIsMarkedAt(3)) << "the reserve has stepped in there";

  const auto strengthIs = [&](double deviation) {
    Packet_S2C_WorldCityUpdateMasterPower powers;
    powers.powers = {{deviation}};
    r.answer(powers).run(0.6);
    if (deviation != 0) r.tap("comfirm");
  };
  strengthIs(0.4);
  EXPECT_TRUE(r.sees("QT069_0005.png"));
  strengthIs(-0.4);
  EXPECT_TRUE(r.sees("QT070_0005.png") && !r.sees("QT069_0005.png"));
  strengthIs(0);
  EXPECT_FALSE(r.sees("QT070_0005.png"));

  r.answer<Packet_S2C_WorldCityBattleOver>(2u, 2u, 210u).run(0.2);
  EXPECT_TRUE(r.open("WarFightBaseInfo").run(0.3).sees("210/1000"));
}

TEST_F(WarNews, ALateAnswerIsNotTakenForThatOfTheNextCityOrPlace) {
  r.withhold<Packet_C2S_WorldCityInfo>();
  openCityWindow(3);
  r.run(31, 0.5);
  closePage();
  openCityWindow(2);
  EXPECT_TRUE(answersCome<Packet_C2S_WorldCityInfo>(r).sees(gameText("worldfight.label.text24", cityName(2))));
  closePage().forgetSent().withhold<Packet_C2S_WorldCityEnter>();

  const auto enterMapOf = [&](int city) {
    push("WarFightResScene", 0, {.p = jsonOf({{"cityId", city}})});
    r.settle();
  };
  enterMapOf(1);
  goBack();
  r.settle();
  enterMapOf(2);
  EXPECT_FALSE(answersCome<Packet_C2S_WorldCityEnter>(r).sees("worldfight.label.text241")) << "he has a base there";

  Packet_C2S_WorldCityMsg::of(2, 3, "三号").send();
  const auto look = [&](int place) { r.open("WarFightResItemInfo", {.p = jsonOf({{"cityId", 2}, {"resId", place}})}); };
  r.answered().forgetSent().withhold<Packet_C2S_WorldCityMsgGet>();
  look(3), r.tap("worldfight.label.text38"), look(4);
  EXPECT_FALSE(answersCome<Packet_C2S_WorldCityMsgGet>(r).sees("三号"));
}

TEST_F(WarNews, ThePageOfBattlesShowsThoseOfNow) {
  Packet_S2C_WorldCityBattleFieldInfo battles;
  battles.fields = {{6, 1}, {8, 1}};
  r.answer(battles).answer<Packet_S2C_WorldCityChangeMaster>(8u, 1u, 0u, 500u, 0u).run(0.1);
  ASSERT_EQ(GlobelValue::s_worldCityFightBattleFieldInfo.fields.size(), 1u);
  EXPECT_EQ(GlobelValue::s_worldCityFightBattleFieldInfo.fields[0].cityId, 6) << "that one goes on";

  r.answer(Packet_S2C_WorldCityBattleFieldInfo()).open("WarFightBattleFiledInfo").answered().run(0.1);
  EXPECT_TRUE(r.sees("worldfight.label.text131")) << "it began after he had entered the war";
}

TEST_F(WarNews, DisastersStayBehindWithTheFormerSide) {
  Packet_S2C_WorldCityScourgeInfo found;
  found.scourges = {{2, 4}};
  r.answer(found).run(0.1).answer<Packet_S2C_WorldCityMasterChoose>(0u, 3u, 9u).run(0.1);
  EXPECT_FALSE(r.tap("f187_1.png").answered().tapTag(kDisastersTab).sees("c303_1.png"));
}

TEST_F(WarNews, OrdersThatHaveBecomeFoodAreSpent) {
  const i64 orders = warOrders();
  r.withhold<Packet_C2S_WorldCityExchangeFood>();
  const auto exchange = [&] { r.tapAt({30, 470}).tap("d388.png").run(0.6).tap("seatrade.sure"); };
  exchange();
  EXPECT_TRUE(r.answer<Packet_S2C_WorldCityErrInfo>(5u).run(0.1).toasted("worldfight.label.text362"));
  EXPECT_EQ(warOrders(), orders);
  closePage();
  exchange();
  closePage();
  r.answer<Packet_S2C_WorldCityErrInfo>(5u).run(0.1);
  EXPECT_EQ(warOrders(), orders) << "refused after the window has closed";
  exchange();
  closePage();
  r.answer<Packet_S2C_WorldCityUpdateBattleRes>(9000u, 0u).run(0.1);
  EXPECT_EQ(warOrders(), orders - 1) << "though the window has closed";
}

TEST_F(WarNews, APlaceThatIsTakenFromHimIsNoLongerHisToGiveUp) {
  push("WarFightResScene", 0, {.p = jsonOf({{"cityId", 2}})});
  r.settle().answered().run(0.6);
  const u32 home = GlobelValue::s_worldCityEnter.ownResId;
  const auto look = [&] { r.open("WarFightResItemInfo", {.p = jsonOf({{"cityId", 2}, {"resId", 3}})}).answered(); };
  look();
  r.withhold<Packet_C2S_WorldCityBaseOccupy>().tap("worldfight.label.text34").tap("comfirm");
  EXPECT_TRUE(r.answer<Packet_S2C_WorldCityErrInfo>(5u).run(0.1).toasted("worldfight.label.text362"));
  EXPECT_FALSE(r.waiting());
  EXPECT_EQ(standing().occupyCount, 0u) << "a refused attack is none of the day's cheap ones";
  r.tap("worldfight.label.text38");

  GlobelValue::s_worldCityEnter.ownResId = 3;
  look();
  r.withhold<Packet_C2S_WorldCityBaseDrop>().tap("worldfight.label.text36").tap("comfirm");
  EXPECT_TRUE(r.answer<Packet_S2C_WorldCityErrInfo>(6u).run(0.1).toasted("worldfight.label.text363"));
  r.run(1).tap("worldfight.label.text36");
  ASSERT_TRUE(r.asked());
  GlobelValue::s_worldCityEnter.ownResId = home;
  r.forgetSent().tap("comfirm").run(1.1);
  EXPECT_EQ(r.timesSent<Packet_C2S_WorldCityBaseDrop>(), 0) << "he would lose the base that he has fallen back on";
  EXPECT_FALSE(r.tap("worldfight.label.text36").asked());
}

TEST_F(WarNews, EachOfTwoOrdersForOneCityCanBeRead) {
  Packet_S2C_WorldCityLeaveMsgInfo board;
  board.masterId = 1;
  board.messages = {{6, 0, "卧龙生", "war2", "第二条"}};
  r.answer(board).run(1).tapAt({760, 300}).run(0.7);
  EXPECT_TRUE(r.sees("第二条"));
}

TEST_F(WarNews, WarIsDeclaredOnNeighboursOnlyHoweverTheWindowIsReached) {
  openCityWindow(20);
  r.answered().tap("worldfight.label.text87").answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_WorldCityBattleApply>(), 0);
}

TEST_F(WarNews, ADoubleTapLeavesTheBattlefieldAndNotTheWar) {
  tapCity(6).tap("worldfight.label.text28").settle().answered().run(1);
  for (int twice = 0; twice < 2; ++twice) r.press({730, 30}).lift().run(0.2);
  r.settle();
  EXPECT_TRUE(runningSceneIs(kWarMapScene));
}

TEST_F(WarNews, UnderAReplayTheBattleGoesOn) {
  r.withhold<Packet_C2S_WorldCityBattleEnter>();
  tapCity(6).tap("worldfight.label.text28").settle();
  for (u8 side : {0, 1}) {
    Packet_S2C_WorldCityBattlePlayer host;
    host.side = side;
    host.masterId = side + 1;
    for (u32 i = 1; i <= 5; ++i)
      host.fighters.push_back({(side ? "敌" : "友") + std::to_string(i), "war2", "", i, 1000, u8(i), 4, 0, 0, 3});
    r.answer(host);
  }
  const auto duel = [&](u32 foe) {
    const std::string name = "敌" + std::to_string(foe);
    r.answer<Packet_S2C_WorldCityBattleResult>(u16{1}, 5u, 5 - foe, u64{77}, Str<30>("war2"), Str<36>("友1"),
                                               Str<30>("war2"), 1u, 3u, Str<36>(name), Str<30>("war2"), foe, 0u, 10u,
                                               20u);
  };
  duel(1);
  r.run(0.5).tap("友1对阵").settle();
  ASSERT_FALSE(runningSceneIs("WarFightBattleFieldScene"));
  for (u32 foe : {2, 3, 4}) duel(foe);
  goBack();
  r.settle().run(6);
  EXPECT_EQ(r.all<WarFightBattleFieldArmy>().size(), 6u) << "five of his side and the last foe";

  // The city's wall has been repaired meanwhile.
  listedCity(6)->defence = 300;
  for (int i = 0; i < 8; ++i) r.answer<Packet_S2C_WorldCityUsePlotSync>(0u, 2u, 0u, 6u);
  r.answer<Packet_S2C_WorldCityBattleAttackWall>(0u, Str<36>(), Str<30>(), 0u, u16{10}).run(0.2);
  r.tap("battle.group.text11").settle();
  EXPECT_EQ(listedCity(6)->defence, 330);
}

TEST_F(WarNews, AfterARefusalHeFormsAnotherArmyAtOnce) {
  openCreateArmy(3, false, {});
  r.answered().run(0.5).withhold<Packet_C2S_WorldCityArmyCreate>();
  r.tapAt({400, 310}).run(0.6).tapAt({700, 40}).run(0.2).answer<Packet_S2C_WorldCityErrInfo>(6u).run(1);
  r.tapAt({400, 251}).run(0.6).tapAt({700, 40}).run(0.2);
  EXPECT_EQ(r.timesSent<Packet_C2S_WorldCityArmyCreate>(), 2);
}

TEST_F(WarNews, AnArmyStandsWhereItWentThoughTheRestOfItsWayIsPaidTooLate) {
  using CutShort = Packet_C2S_WorldCityDispatchKillCD;
  tapCity(3).tap("c206_1.png").tap("worldfight.label.text25");
  yes().run(27, 0.5);
  ASSERT_GT(ownArmies()[0].getDelTimeStamp(), 0);
  r.withhold<CutShort>().tap("c09_1.png").tap("comfirm").run(5, 0.5);
  EXPECT_EQ(ownArmies()[0].currentCity, 3u);
  answersCome<CutShort>(r);
  EXPECT_EQ(ownArmies()[0].currentCity, 3u);
}

TEST_F(WarNews, AnArmyThatHasArrivedUnderTheQuestionCostsNothing) {
  tapCity(3).tap("c206_1.png").tap("worldfight.label.text25");
  yes().run(1);
  r.tap("c09_1.png");
  ASSERT_TRUE(r.asked());
  r.run(35, 0.5).tap("comfirm").run(0.6).tap("comfirm");
  EXPECT_EQ(r.timesSent<Packet_C2S_WorldCityDispatchKillCD>(), 0);
}

TEST_F(WarNews, ALateAnswerToARunOfPlotsCastsNoOther) {
  using Use = Packet_C2S_WorldCityUsePlot;
  r.tap("f189_1.png").tap("d658_1.png").withhold<Use>().find<WarRowList>()->choose(16);
  r.tap("worldfight.label.text123").tap("d388.png").tap("d388.png").tap("d388.png").tap("dialog.cg.text4").run(31, 0.5);
  r.find<WarRowList>()->choose(20);
  r.tap("worldfight.label.text122");
  answersCome<Use>(r).answered();
  EXPECT_EQ(r.timesSent<Use>(), 1) << "he has not yet agreed to the next one's price";
}

TEST_F(WarNews, ArmiesThatCanFightNoOftenerArePaidForInVain) {
  r.tap("f189_1.png").tap("d658_1.png").find<WarRowList>()->choose(plots::kRenewArmies);
  for (auto& army : GlobelValue::s_worldCityArmyInfo.armies) army.battleNumOver = 2;
  EXPECT_TRUE(r.tap("worldfight.label.text122").answered().sees("worldfight.label.text264"));
  EXPECT_EQ(r.timesSent<Packet_C2S_WorldCityUsePlot>(), 0);
}

TEST_F(WarNews, RepairsOfAWallThatHasSeenManyAreToldWithTheirSurcharge) {
  r.tap("f189_1.png").tap("d658_1.png").find<WarRowList>()->choose(plots::kRepair);
  listedCity(2)->defenceUpMarks = 11;
  r.tap("worldfight.label.text122");
  tapCity(2);
  EXPECT_TRUE(r.sees(gameText("worldfight.label.text127", plots::price(plots::kRepair, false) + 25)));
}

TEST_F(WarNews, ARefusedFightWithADisasterIsToldAndCanBeTriedAgain) {
  using Fight = Packet_C2S_WorldCityBattleScourge;
  r.tap("f187_1.png").answered().tapTag(kDisastersTab).withhold<Fight>();
  for (const char* way : {"worldfight.label.text292", "worldfight.label.text293"}) {
    r.forgetSent();
    for (u32 error : {5, 6}) {
      if (!r.sees(way)) r.tap("c303_1.png");
      r.tap(way).tap("comfirm").answer<Packet_S2C_WorldCityErrInfo>(error).run(0.1);
      EXPECT_TRUE(r.toasted(strf("worldfight.label.text%u", 357 + error).c_str())) << way;
      r.run(1);
    }
    EXPECT_EQ(r.timesSent<Fight>(), 2) << way;
  }
}

TEST_F(WarNews, HeJoinsAnAttackThatAComradeHasJustDeclared) {
  tapCity(4);
  Packet_C2S_WorldCityBattleApply::of(4, 0).send();
  r.answered().tap("c206_1.png").tap("worldfight.label.text86");
  yes();
  EXPECT_EQ(r.timesSent<Packet_C2S_WorldCityDispatchArmy>(), 1);
}

TEST_F(WarNews, AnArmyWithoutANumberFalls) {
  ASSERT_GT(ownBases().size(), 1u) << "the free slots are numbered 0, too";
  ownArmies().push_back(ownArmies()[0]);
  ownArmies()[1].armyId = 0;
  tapCity(3);
  ownArmies().pop_back();
  EXPECT_TRUE(r.run(1.2).sees("worldfight.label.text89"));
}

TEST_F(WarNews, TheRestOfAWayIsPaidOnceAndToldThoughOtherArmiesMove) {
  using CutShort = Packet_C2S_WorldCityDispatchKillCD;
  ownArmies().push_back(ownArmies()[0]);
  ownArmies()[1].armyId = 3;
  setDontAskAgain(CutShort::kId);
  tapCity(3).tap("c206_1.png").tap("worldfight.label.text25");
  yes().run(1);
  r.withhold<CutShort>().tap("c09_1.png").run(0.2);
  r.answer<Packet_S2C_WorldCityArmyMove>(u64{0}, 1u, 3u, 2u, 1u, 30u).run(0.2).tap("c09_1.png");
  EXPECT_EQ(r.timesSent<CutShort>(), 1);
  const std::string arrived =
      gameText("worldfight.label.text179", ownArmies()[0].generalName, cityRecord(3).text("name"));
  EXPECT_TRUE(answersCome<CutShort>(r).toasted(arrived));
  EXPECT_EQ(ownArmies()[0].targetCity, 0u) << "the list of armies would name it as his goal";
}

TEST_F(WarNews, ADisasterThatIsBeatenUnderTheQuestionIsNotFoughtAgain) {
  using Fight = Packet_C2S_WorldCityBattleScourge;
  r.tap("f187_1.png").answered().tapTag(kDisastersTab).withhold<Fight>();
  for (const char* way : {"worldfight.label.text292", "worldfight.label.text293"}) {
    Packet_S2C_WorldCityScourgeInfo found;
    found.scourges = {{3, 4}};
    r.answer(found).run(0.1).forgetSent().tap("c303_1.png").tap(way).tap("comfirm").run(7.5, 0.1);
    if (!r.sees(way)) r.tap("c303_1.png");
    r.tap(way).answer<Packet_S2C_WorldCityBattleScourge>(3u, 0u).run(0.6).tap("comfirm");
    EXPECT_EQ(r.timesSent<Fight>(), 1) << way;
  }
}

TEST_F(WarNews, WarOrdersThatComeUnderTheQuestionArePaidForOnce) {
  using Buy = Packet_C2S_WorldCityBattleOrderBuy;
  GlobelValue::s_worldCityBattleOrderBuy.orderBuyCount = 12;  // from here on each purchase costs the same
  r.withhold<Buy>().open("WarFightPlotInfoUI").run(0.6);
  r.tap("worldfight.label.text278").tap("comfirm").run(7.5, 0.1).tap("worldfight.label.text278");
  r.answer<Packet_S2C_WorldCityBattleOrderBuy>(220u, 13u).run(0.6).tap("comfirm");
  EXPECT_EQ(r.timesSent<Buy>(), 1);
  EXPECT_TRUE(r.run(0.6).asked()) << "he may want more";
}

TEST_F(WarNews, APlotThatALateOneHasMadeDearerIsAskedAboutAnew) {
  using Use = Packet_C2S_WorldCityUsePlot;
  standing().plotUseCount = plots::kFreeUses;
  r.tap("f189_1.png").tap("d658_1.png").withhold<Use>().find<WarRowList>()->choose(16);
  const auto agreeToExtraGold = [&] { r.tap("worldfight.label.text122").tap("comfirm").run(0.6); };
  agreeToExtraGold(), r.tap("comfirm").run(7.5, 0.1), agreeToExtraGold();
  r.answer<Packet_S2C_WorldCityUsePlot>(0u, 0u, 16u, 0u, 0u).run(0.1).tap("comfirm").run(0.6);
  EXPECT_EQ(r.timesSent<Use>(), 1);
  EXPECT_TRUE(r.sees(gameText("worldfight.label.text142", 20))) << "10 when he agreed";
}

TEST_F(WarNews, TheListOfArmiesFollowsTheirBattles) {
  r.tap("f187_1.png").answered();
  battleBeginsIn(2);
  EXPECT_TRUE(r.run(0.1).sees("worldfight.label.text186"));
  r.answer<Packet_S2C_WorldCityBattleOver>(2u, 2u, 777u).run(0.1);
  EXPECT_TRUE(r.sees("worldfight.label.text78"));
  r.answer<Packet_S2C_WorldCityArmyDismiss>(u64{0}, armyOf(1)->generalName, 1, u8{0}, WorldCityReserveArmyInfo{});
  EXPECT_FALSE(r.run(0.1).sees("worldfight.label.text78")) << "he has lost it";
}

TEST_F(WarNews, TheListOfBasesShowsTheGarrisonAndTheYieldOfNow) {
  tapCity(2).answer<Packet_S2C_WorldCityArmyNumNotify>(1u, 2u, 77u).run(0.6).tap("c52_1.png");
  r.run(7300, 10).tap("f187_1.png").answered().tapTag(kBasesTab).answered();
  EXPECT_TRUE(r.sees("77"));
  EXPECT_FALSE(r.sees("(+")) << "the plot that doubled it has ended";
}

TEST_F(WarNews, TheWarsEndTellsTheRankOfNow) {
  GlobelValue::s_wordCityRankList.ownRank = 68;  // as it was when he came
  r.answer<Packet_S2C_WorldCityOver>(1u, 0u, 0u, 99u).run(0.6).answered();
  EXPECT_TRUE(r.sees("21"));
  EXPECT_FALSE(r.sees("68"));
}

TEST_F(WarNews, ABeatenDisasterLeavesTheMap) {
  const auto shown = [&] {
    return std::ranges::count_if(r.run(1.1).all<Sprite>(),
                                 [](Sprite* sprite) { return sprite->pictureName().starts_with("QT095"); });
  };
  EXPECT_EQ(shown(), 1);
  r.answer<Packet_S2C_WorldCityBattleScourge>(3u, 1u);
  EXPECT_EQ(shown(), 0);
}

TEST_F(WarNews, WhoseSideHasLostTheWarReadsSo) {
  for (u32 winner : {1, 2}) {
    r.answer<Packet_S2C_WorldCityOver>(winner, 0u, 0u, 99u).run(0.6).answered();
    EXPECT_EQ(r.sees("d778_1.png"), winner == ownSide()) << winner;
    EXPECT_EQ(r.sees("d778_3.png"), winner != ownSide()) << winner;
    r.find<ModalLayer>()->removeFromParent();
  }
}

TEST_F(WarNews, AfterAFightThatHeHasWatchedHeReadsWhatItHasBrought) {
  r.tap("f187_1.png").answered().tapTag(kDisastersTab).tap("c303_1.png").tap("worldfight.label.text293");
  yes().settle().run(1);
  leaveReplay();
  r.run(0.7);
  const Node* toasts = r.scene()->childByTag(CCNoticeLayer::kSharedTag);
  EXPECT_TRUE(toasts && toasts->visible());
}

TEST_F(WarNews, AfterItsBattleAnArmyCanBeSuppliedInTheWindowThatIsOpen) {
  ownArmies().front().state = kArmyInBattle;
  openArmyWindow(ownArmies().front().armyId, false);
  r.run(0.1).tap("worldfight.label.text189").run(0.1);
  EXPECT_TRUE(r.toasted("worldfight.label.text392"));
  ownArmies().front().state = kArmyIdle;
  r.tap("worldfight.label.text189").run(0.1);
  EXPECT_TRUE(r.sees("dialog.cg.text4"));
}

TEST_F(WarNews, AnArmyArrivesWhileHeIsOnAResourceMap) {
  tapCity(3).tap("c206_1.png").tap("worldfight.label.text25");
  yes();
  closePage();
  push("WarFightResScene", 0, {.p = jsonOf({{"cityId", 2}})});
  r.settle().answered().run(1).tap("f187_1.png").answered();
  EXPECT_TRUE(r.sees("worldfight.label.text79"));
  r.run(31, 0.5);
  EXPECT_TRUE(r.sees("worldfight.label.text78") && !r.sees("worldfight.label.text79"));
  EXPECT_EQ(armyOf(1)->currentCity, 3u);
}

TEST_F(WarNews, TheOpenCityTellsThatWarIsDeclaredOnIt) {
  tapCity(4);
  ASSERT_FALSE(r.sees("worldfight.label.text251"));
  r.tap("worldfight.label.text87").answered().run(0.6);
  EXPECT_TRUE(r.sees("worldfight.label.text251"));
}

TEST_F(WarNews, EachResourceMapShowsItsOwnPlaces) {
  const auto enterMapOf = [&](int city) {
    push("WarFightResScene", 0, {.p = jsonOf({{"cityId", city}})});
    r.settle().answered().run(0.6);
  };
  enterMapOf(2);
  const auto own = r.texts();
  enterMapOf(1);
  ASSERT_NE(r.texts(), own);
  goBack();
  EXPECT_EQ(r.settle().answered().run(0.6).texts(), own);
}

TEST_F(WarNews, AnArmyThatIsCalledBackStandsWhereItSetOut) {
  tapCity(3).tap("c206_1.png").tap("worldfight.label.text25");
  yes();
  Packet_C2S_WorldCityDispatchCancel::of(0, 1).send();
  r.answered();
  EXPECT_EQ(armyOf(1)->currentCity, 2u);
}

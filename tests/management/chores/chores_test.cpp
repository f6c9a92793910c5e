#include "host/server/sample.h"
#include "management/announcements/markup.h"
#include "management/levy/income.h"
#include "platform/java_tools.h"
#include "protocol/activity_schedule.h"
#include "protocol/area.h"
#include "protocol/city.h"
#include "protocol/etching.h"
#include "protocol/levy.h"
#include "protocol/patrol.h"
#include "protocol/requests/account.h"
#include "protocol/requests/city.h"
#include "protocol/requests/world.h"
#include "protocol/workshop.h"
#include "state/cooldowns.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "state/reset.h"
#include "support/late_answers.h"
#include "support/tables.h"
#include "support/tool_bar.h"
#include "support/window_tour.h"
#include "ui/data_tools.h"
#include "ui/kit/kit.h"

namespace {

void sendWalker(Robot& r, const std::string& = "") {
  r.answer<Packet_S2C_PatrolNPCInfo>(u32{1}, PatrolNpcInfo{1, 1, 0});
}

Vec placeOf(Robot& r, const char* caption) {
  for (MenuItem* item : r.buttons()) {
    auto* text = item->child<TextNode>();
    if (text && text->text() == gameText(caption)) return r.placeOf(item);
  }
  ADD_FAILURE() << "no button says " << caption;
  return {};
}

}  // namespace

TOUR_WINDOWS("src/management", .prepare = sendWalker,
             .except = "management/(assistant|background|old_settings|simple_mode)/",
             .runOf = {Packet_C2S_PatorlOK::kId, Packet_C2S_PatrolRefresh::kId});

TEST(Chores, ASecondQuickTapOrdersNothingThatHeHasNotSeen) {
  constexpr int kLevyWaitQuestion = 1;
  constexpr struct {
    const char *window, *button;
    u32 order;
  } kButtons[] = {
      {"CCCollectionDialog", "zs", Packet_C2S_Collection::kId},
      {"CCPatrolDialog", "dialog.patrol.title5", Packet_C2S_PatrolRefresh::kId},
      {"CCPatrolDialog", "dialog.patrol.text4", Packet_C2S_PatorlOK::kId},
      {"CCTechDialog", "lk.tech.sj", Packet_C2S_TechnologyIntersify::kId},
  };
  for (const auto& [window, button, order] : kButtons) {
    Robot r;
    r.logIn().open(window).answered().run(1.2);
    setDontAskAgain(kLevyWaitQuestion);
    const Vec at = placeOf(r, button);
    const i64 gold = player::gold();
    for (int tap = 0; tap < 2; ++tap) r.press(at).lift().answered().run(0.1);
    EXPECT_EQ(r.timesSent(order), 1) << button;
    EXPECT_EQ(player::gold(), gold) << button;
  }
}

TEST(Levy, CollectsAnswersAnEventBuysTheWaitOffAndCollectsAgain) {
  Robot r;
  foldIcons(r.enterCity()).tapBuilding(0).run(0.5).tapTag(1).answered();
  const i64 silver = player::silver(), gold = player::gold();
  r.tapTag(1).answered().snapshot("levy_event");
  EXPECT_GT(player::silver(), silver);
  EXPECT_TRUE(r.tap("A:开仓赈济").answered().toasted("dialog.collection.event.text1"));
  EXPECT_FALSE(r.sees("开仓赈济"));

  r.tap("c52_1.png").open("CCBuildingTeamDialog").tap("build.panel.text1").tap("comfirm").answered();
  EXPECT_EQ(player::gold(), gold - 2);
  r.tap("build.panel.text1").answered().tapTag(1).answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_Collection>(), 2);
}

TEST(Levy, BringsMoreFromMoreHousesAndABetterCountingHouse) {
  Robot r;
  r.logIn();
  i64 before = 0;
  for (u32 building : {0, 3, 22}) {
    if (building) r.tell([=](Reply& reply) { reply.lord.levels[building] += 5; });
    Packet_C2S_LoadCollectionInfo().send();
    r.answered();
    EXPECT_GT(i64(management::expectedLevyIncome()), before) << building;
    before = i64(management::expectedLevyIncome());
  }
}

TEST(Levy, BringsWhatItExpects) {
  Robot r;
  r.logIn().open("CCCollectionDialog").answered();
  const i64 silver = player::silver();
  const auto told = r.texts();
  r.tapTag(1).answered();
  EXPECT_EQ(std::ranges::count(told, std::to_string(player::silver() - silver)), 1);
}

TEST(Levy, ARefusedChoiceKeepsItsEvent) {
  Robot r;
  r.logIn().withhold<Packet_C2S_EventSelect>().open("CCCollectionDialog").answered().tapTag(1).answered();
  r.tap("A:开仓赈济").answer<Packet_S2C_EventSelect>(u8{1}).run(0.1);
  EXPECT_TRUE(r.sees("开仓赈济"));
  EXPECT_EQ(GlobelValue::collectionInfo.itemIds.size(), 1u);
}

TEST(Levy, EstimatesTheIncome) {
  Robot r;
  r.logIn([](Lord& lord) { lord.levels[0] = 10; });
  auto& levy = GlobelValue::collectionInfo = {};
  levy.baseValue = 20;
  levy.percent = 100;
  levy.scaleValue = 700;
  EXPECT_EQ(management::expectedLevyIncome(), 560);

  levy.baseValue = 100, levy.bonusA = 10, levy.bonusB = 20, levy.percent = 50, levy.growthValue = 500;
  levy.scaleValue = 1400, levy.rateB = 0.5;
  EXPECT_EQ(i64(management::levyIncome(levy, 50, 300, 1)), 8811);
}

TEST(Queues, NoWaitIsSoldAfterTheLastLevy) {
  Robot r;
  r.logIn();
  for (int levy = 0; levy < 12; ++levy) Packet_C2S_Collection().send();
  r.answered().open("CCBuildingTeamDialog").answered().tap("build.panel.text1").run(0.6);
  EXPECT_FALSE(r.asked());
}

TEST(Patrol, RunsPastTheFreeOnesThroughTwoPaidOnes) {
  Robot r;
  r.enterCity().tapBuilding(15).run(0.5).tapTag(1).answered().tap("dialog.patrol.autopatrol");
  r.tapTag(2).tap("城西");
  // Two of the four free patrols go elsewhere while the settings are open.
  for (int i = 0; i < 2; ++i) Packet_C2S_PatorlOK().send();
  const i64 gold = player::gold();
  EXPECT_TRUE(r.answered().forgetSent().tap("seatrade.sure").sees("45"));
  r.tap("comfirm");
  for (int paid = 0; paid < 2; ++paid) {
    ASSERT_TRUE(r.untilSees("dialog.patrol.text7"));
    r.tap("comfirm");
  }
  ASSERT_TRUE(r.until([] { return GlobelValue::g_patrolAutoCount == 0; }));
  EXPECT_EQ(r.timesSent<Packet_C2S_PatorlOK>(), 4);
  EXPECT_EQ(r.timesSent<Packet_C2S_PatrolRefresh>(), 4);
  EXPECT_EQ(player::gold(), gold - 45);
  EXPECT_FALSE(r.sees("dialog.patrol.stopauto"));
}

TEST(Patrol, ALongRunPaysTheHighestPrice) {
  Robot r;
  r.logIn().open("CCPatrolDialog").answered().run(1.2);
  GlobelValue::patrolInfo.leftTimes = 4;
  r.tap("dialog.patrol.autopatrol").run(0.2);
  GlobelValue::patrolInfo.leftTimes = 0;
  GlobelValue::patrolInfo.patrolPrice = 40;
  EXPECT_TRUE(r.tap("seatrade.sure").sees(std::to_string(40 + 45 + 50 + 50)));

  GlobelValue::charInfo.silver = 5000;
  r.tap("cancel").tap("dialog.patrol.title5").answered();
  GlobelValue::charInfo.silver = 4999;
  EXPECT_TRUE(r.tap("dialog.patrol.title5").sees("dialog.patrol.error1"));
  EXPECT_EQ(r.timesSent<Packet_C2S_PatrolRefresh>(), 1);
}

TEST(Patrol, AMeetingBringsWhatTheWindowNames) {
  Robot r;
  r.logIn().open("CCPatrolDialog").answered().run(1.2);
  for (int slot = 0; slot < 3; ++slot) r.tapAt({313.f + 180 * slot, 168}).answered().run(1.2);
  ASSERT_TRUE(r.sees("铁剑"));
  EXPECT_TRUE(r.tap("dialog.patrol.text4").answered().run(0.1).toasted("铁剑"));
}

TEST(Patrol, TheListOfMeetingsNamesWhatTheWindowDoes) {
  Robot r;
  r.logIn().open("CCPatrolDialog").answered().run(1.2);
  ASSERT_TRUE(r.sees("12500银币"));
  EXPECT_TRUE(r.tap("dialog.patrol.combination").sees("银币12500"));
}

TEST(Patrol, ItsTargetsOutliveALostLink) {
  Robot r;
  r.logIn().open("CCPatrolDialog").answered().run(1.2).tap("dialog.patrol.autopatrol");
  r.tapTag(2).tap("城西").tap("seatrade.sure").answered();
  forgetLastLogin();
  Packet_C2S_LoadCharInfo().send();
  r.answered();
  EXPECT_EQ(GlobelValue::s_autoPatrolConfig["area"], 2);
}

TEST(Walker, ShowsTheOutcomeEvenIfTheRewardComesFirst) {
  Robot r;
  sendWalker(r.logIn().withhold<Packet_C2S_PartolNpcReward>());
  r.open("CCMoveNpcDialog").tap("派兵护送").answer<Packet_S2C_PatrolReward>(u32{0}).run(0.1);
  EXPECT_TRUE(r.sees("平安出城"));
  EXPECT_FALSE(r.sees("派兵护送"));
}

TEST(Walker, BringsAsMuchFoodAsHisOptionNames) {
  Robot r;
  tables::put(XML_NAME::Patrol, R"(<P><Mans><UtilityMan ident="1" name="a"><Event ident="1"><Content/>
      <Option label="take"><Content>b</Content><Reward costType="10" value="7"/></Option></Event></UtilityMan></Mans></P>)");
  sendWalker(r.logIn().withhold<Packet_C2S_PartolNpcReward>());
  const std::string amount = std::to_string(7 * player::cityLevel());
  EXPECT_TRUE(r.open("CCMoveNpcDialog").sees("粮食*" + amount));
  r.tap("take").answer<Packet_S2C_PatrolReward>(u32{1}, PatrolGain{10, 7}).run(0.1);
  EXPECT_TRUE(r.sees(amount));
}

TEST(Research, CostsMeritByTheNextLevelAndShipsByTheSquare) {
  Robot r;
  tables::put(XML_NAME::Tech, R"(<R>
      <Tech ident="1" name="a" icon="Tech/tech1.png"><Cost increase="150"/><LevelLimit increase="1"/></Tech>
      <Tech ident="40" name="b" icon="Tech/tech2.png"><Cost increase="150"/><LevelLimit increase="1"/></Tech></R>)");
  r.logIn([](Lord& lord) { lord.technologies = {{1, 7}}, lord.character.specialTechLevel = 10; });
  EXPECT_TRUE(r.open("CCTechDialog").answered().sees("1200军功"));
  EXPECT_TRUE(r.tapAt({198, 348}).sees("6000军功"));
}

TEST(Research, LeavesTheArtsOfShipsToTheHarbour) {
  Robot r;
  r.logIn().open("CCTechDialog").answered();
  for (u32 art : GlobelValue::techIdList) EXPECT_NE(CCDataTools::getGameTech(art).integer("type"), 3) << art;
}

TEST(Research, TheShipJoinsWhenTheMainBuildingReachesItsLevel) {
  Robot r;
  r.logIn([](Lord& lord) { lord.levels[0] = 129; }).open("CCTechDialog").answered().tap("c52_1.png");
  Packet_C2S_CityLvlUp::of(player::kMainBuilding).send();
  r.answered();
  EXPECT_EQ(GlobelValue::techIdList.back(), 40u);
}

TEST(Research, RaisesHisPowerInTheRanksToo) {
  Robot r;
  r.logIn();
  Packet_C2S_TechnologyIntersify::of(1, 1).send();
  r.answered().open("CCAthleticsRankDialog").answered().run(0.5);
  EXPECT_TRUE(r.sees("战力" + std::to_string(player::power())));
}

TEST(Research, OneKeySkipsWhatIsAtItsLimitAndStopsAtTheWait) {
  Robot r;
  r.logIn([](Lord& lord) { lord.technologies[1] = lord.levels[player::kResearch]; }).open("CCTechDialog").answered();
  r.tap("lk.tech.sjExt").tap("comfirm");
  ASSERT_TRUE(r.until([&] { return r.toasted("lk.tech.error4"); }));
  EXPECT_EQ(r.lord().technologies[2], 15);
  EXPECT_FALSE(r.waiting());
}

TEST(Workshop, ProducesWithAnOptionAndSells) {
  Robot r;
  r.logIn().open("CCWorkShopDialogNew").answered();
  const i64 gold = player::gold();
  r.tapAt({460, 380}).answered().tapAt({490, 50}).answered();
  EXPECT_EQ(r.sent<Packet_C2S_WorkShopProduce>().option, 1);
  EXPECT_EQ(player::gold(), gold - 1);
  const i64 silver = player::silver();
  r.tap("lk.mc").answered();
  EXPECT_EQ(player::silver(), silver + 8 * 800);
}

TEST(Caravans, RefreshUntilAllStandReadyThenUseUpTheDay) {
  Robot r;
  EXPECT_TRUE(r.logIn().open("CTravelDialog").answered().tap("dialog.travel.text17").sees("花费20黄金"));
  r.tap("seatrade.sure").run(5);
  EXPECT_EQ(r.timesSent<Packet_C2S_EtchedHouseCaravanRefresh>(), 6);
  EXPECT_TRUE(r.tapAt({510, 310}).run(4).snapshot("caravans").sees("dialog.travel.text16"));
  EXPECT_EQ(r.timesSent<Packet_C2S_EtchedHouseCaravanDispatch>(), 30);
}

TEST(Caravans, BringWhatTheirWindowSays) {
  Robot r;
  r.logIn();
  for (int refresh = 0; refresh < 6; ++refresh) Packet_C2S_EtchedHouseCaravanRefresh().send();
  for (int way = 0; way < 20; ++way) Packet_C2S_EtchedHouseCaravanDispatch().send();
  r.answered();
  EXPECT_EQ(GlobelValue::etchedHouseCaravanDispatch.dispatch.count, 6u) << "all four stood ready";
  Packet_C2S_EtchedHouseCaravanDispatchBuy().send();
  r.answered();
  EXPECT_EQ(GlobelValue::etchedHouseCaravanInfo.dispatchCount, 20u - 12);
}

TEST(Caravans, WhoCantPayForMoreIsTold) {
  Robot r;
  r.logIn([](Lord& lord) { lord.character.gold = 5; }).open("CTravelDialog").answered();
  r.tap("dialog.travel.text3").run(5).tap("dialog.travel.text16");
  EXPECT_TRUE(r.toasted("error.train.error3"));
}

TEST(Caravans, RefreshByThemselvesForAsLittleAsTheirQuestionNames) {
  Robot r;
  r.logIn([](Lord& lord) { lord.character.gold = 12; }).withhold<Packet_C2S_EtchedHouseCaravanRefresh>();
  GlobelValue::activityIsOpen = GlobelValue::s_isDiscountActivity = true;
  GlobelValue::s_activityIdAndDiscount[14] = {true, 50};
  r.open("CTravelDialog").answered().answer<Packet_S2C_EtchedHouseCaravanInfo>(1u, 1u, 0u, 0u).run(0.1);
  EXPECT_TRUE(r.tap("dialog.travel.text17").sees("花费10黄金"));
  r.tap("seatrade.sure");
  EXPECT_EQ(r.timesSent<Packet_C2S_EtchedHouseCaravanRefresh>(), 1);
}

TEST(Caravans, TheAutomaticRefreshStopsWhenTheServerDoesNotRefresh) {
  Robot r;
  r.logIn().withhold<Packet_C2S_EtchedHouseCaravanRefresh>().open("CTravelDialog").answered();
  r.tap("dialog.travel.text17")
      .tap("seatrade.sure")
      .answer<Packet_S2C_EtchedHouseCaravanInfo>(u32{1}, u32{0}, u32{0}, u32{0})
      .run(0.5);
  EXPECT_EQ(r.timesSent<Packet_C2S_EtchedHouseCaravanRefresh>(), 1);
  EXPECT_FALSE(r.sees("dialog.travel.text18"));
}

TEST(Skins, BuyingOneLeavesTheWornOneOn) {
  Robot r;
  r.logIn().open("CCCityShapeChange").answered().tap("青砖城").tap("city.shape.text7").answered();
  EXPECT_TRUE(
      r.tap("锦绣城").tap("city.shape.text9").tap("comfirm").answered().snapshot("skins").sees("city.shape.text11"));
  EXPECT_TRUE(r.tap("青砖城").sees("city.shape.text8"));
}

TEST(Announcements, BrokenMarkupIsCutShort) {
  const auto all =
      management::readAnnouncements("no title" + std::string(105, '-') +
                                    "<p><span color: #ff0000>red</span><span color:#f>plain</span><span>open"
                                    "<p></span><span>late");
  ASSERT_EQ(all.size(), 1u);
  EXPECT_EQ(all[0].title, "");
  ASSERT_EQ(all[0].paragraphs.size(), 2u);
  EXPECT_EQ(all[0].paragraphs[0].texts, (std::vector<std::string>{"red", "plain"}));
  EXPECT_EQ(all[0].paragraphs[0].colours, (std::vector<Colour>{{255, 0, 0}, {255, 255, 176}}));
  EXPECT_TRUE(all[0].paragraphs[1].texts.empty());
}

TEST(Announcements, OneWithoutATitleIsShownAllTheSame) {
  Robot r;
  r.logIn();
  auto& info = GlobelValue::s_announcementInfo;
  info.activityType = 4;
  info.endTime = Robot::kStartTime + 9999;
  info.content = "停机维护" + std::string(105, '-') + "<p><span>今晚十点</span>";
  EXPECT_TRUE(r.open("NewGameAccouncementDialog").answered().run(0.2).sees("今晚十点"));
}

TEST(PictureNotices, SkipWhatHasEndedAndRememberNotToday) {
  Robot r;
  r.logIn();
  GlobelValue::s_activityPatFaceInfo.content = R"([
      {"imgId": "notice_spring", "starttime": 0, "endtime": 1000},
      {"imgId": "../notice_spring", "starttime": 0, "endtime": 4102444800000},
      {"imgId": "notice_spring.png", "starttime": 0, "endtime": 4102444800000}])";
  ASSERT_TRUE(r.open("PatFaceDialog").run(0.5).sees("notice.not.show.today"));
  EXPECT_EQ(r.tapAt({400, 240}).java().timesCalled("toPay"), 0) << "it has no link";
  EXPECT_FALSE(r.tapAt({600, 30}).tapAt({640, 370}).sees("notice.not.show.today"));
  EXPECT_NEAR(JavaTools::jniGetValue("patFace1"), player::serverNow(), 2);
}

TEST(Queues, TheColourFlagIsNoPartOfTheTimeAndOneMoreCostsByTheirNumber) {
  Robot r;
  r.logIn();
  GlobelValue::buildTime.queues[0].start(0x80000000 | 90);
  GlobelValue::buildTime.queueCount = 5;
  EXPECT_TRUE(r.open("CCBuildingTeamDialog").sees("00:01:30"));
  EXPECT_TRUE(r.tapTag(10).sees("200黄金"));
}

TEST(Queues, ANewDaysLeviesAreOffered) {
  Robot r;
  r.logIn();
  auto& levy = GlobelValue::collectionInfo;
  levy.perDayCollectionNum = levy.perDayCollectionTotalNum;
  EXPECT_TRUE(r.open("CCBuildingTeamDialog").answered().sees("build.panel.textfree1"));
}

TEST(Queues, WhatAStallHasBoughtUnderTheQuestionIsPaidOnce) {
  constexpr int kFirstToBuy = 8;
  Robot r;
  r.logIn().withhold<Packet_C2S_BuyBuildList>().open("CCBuildingTeamDialog").answered();
  r.tapTag(kFirstToBuy).run(0.6).tap("comfirm").run(6, 0.5).tapTag(kFirstToBuy).run(0.6);
  answersCome<Packet_C2S_BuyBuildList>(r).run(0.6).tap("comfirm").run(0.6);
  if (r.asked()) r.tap("comfirm");  // the next queue has another price
  EXPECT_EQ(r.timesSent<Packet_C2S_BuyBuildList>(), 1);
}

TEST(Levy, AnEventThatHeReadsStaysAndTheNextIsNotAnsweredUnread) {
  Robot r;
  Packet_S2C_LoadCollectionInfo levy;
  r.logIn().withhold<Packet_C2S_LoadCollectionInfo>().open("CCCollectionDialog").answered();
  levy.itemIds = {1, 2};
  levy.perDayCollectionTotalNum = 5;
  r.answer(levy).run(0.2).tap("<商贾献礼>").tapTag(2).answered();
  EXPECT_TRUE(r.sees("A:欣然收下"));
  r.withhold<Packet_C2S_EventSelect>().tapAt({537, 95}).answer<Packet_S2C_EventSelect>(u8{0}).run(0.1).tapAt({537, 95});
  EXPECT_EQ(r.timesSent<Packet_C2S_EventSelect>(), 1);
}

TEST(Levy, ExpectsWhatHisOwnAreaBrings) {
  Robot r;
  Packet_S2C_WorldAreaInfo other, own;
  other.areaId = player::ownArea() + 1, other.prosperityFactor = 300;
  r.logIn().withhold<Packet_C2S_WorldAreaInfo>().answer(other).open("CCCollectionDialog").answered();
  const auto income = [](auto... prosperity) {
    return std::to_string(i64(management::levyIncome(GlobelValue::collectionInfo, player::cityLevel(), prosperity...)));
  };
  const std::string plain = income(), raised = income(300);
  EXPECT_TRUE(r.sees(plain) && !r.sees(raised));
  own.areaId = player::ownArea(), own.prosperityFactor = 300;
  EXPECT_TRUE(r.answer(own).run(0.1).sees(raised));
}

TEST(Patrol, WhatIsLeftOfAnEarlierRunCostsNothing) {
  Robot r;
  r.logIn().open("CCPatrolDialog").answered().run(1.2).tap("dialog.patrol.autopatrol").tap("seatrade.sure").run(0.02);
  r.tap("c52_1.png").answered();
  for (int i = 0; i < 2; ++i) Packet_C2S_PatorlOK().send();
  r.answered();
  setDontAskAgain(19);
  const i64 gold = player::gold();
  r.open("CCPatrolDialog").answered().run(10).answered();
  EXPECT_EQ(GlobelValue::patrolInfo.leftTimes, 0u);
  EXPECT_EQ(player::gold(), gold);
}

TEST(Patrol, ALostAnswerLeavesTheButtonAlive) {
  Robot r;
  r.logIn().withhold<Packet_C2S_PatorlOK>().open("CCPatrolDialog").answered().run(1.2);
  r.tap("dialog.patrol.text4").run(31, 0.1).tell([](Reply& reply) { reply.lord.character.gold = 5; });
  EXPECT_EQ(r.run(0.1).tap("dialog.patrol.text4").timesSent<Packet_C2S_PatorlOK>(), 2);
}

TEST(Research, ARunOutlivesALookAtAnotherTechnologyButNotALostAnswer) {
  Robot r;
  r.logIn().withhold<Packet_C2S_TechnologyIntersify>().open("CCTechDialog").answered();
  r.tap("lk.tech.sjExt").tap("comfirm").run(31, 0.1);
  const u32 researched = r.sent<Packet_C2S_TechnologyIntersify>().technologyId;
  r.tapAt({198, 348}).answer<Packet_S2C_TechnologyIntersify>(u16(researched), u16{99}, 0u).run(0.1);
  EXPECT_EQ(r.sent<Packet_C2S_TechnologyIntersify>().technologyId, researched);
}

TEST(Workshop, SellsNothingBeforeItsStateHasCome) {
  Robot r;
  r.withhold<Packet_C2S_WorkShopInfo>().logIn().open("CCWorkShopDialogNew").run(0.5).tap("lk.sc").run(0.1);
  answersCome<Packet_C2S_WorkShopInfo>(r);
  EXPECT_FALSE(r.asked());
  r.tap("lk.sc").answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_WorkShopProduce>(), 1);
}

TEST(Workshop, WhatHasBecomeFreeUnderTheQuestionCostsNothing) {
  Robot r;
  r.logIn().open("CCWorkShopDialogNew").answered();
  setCooldown(Slot::Workshop, 60);
  r.tap("lk.qzsc").run(70, 0.5).tap("comfirm").run(0.6);
  if (r.asked()) r.tap("comfirm").answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_WorkShopForceProduce>(), 0);
  EXPECT_EQ(r.timesSent<Packet_C2S_WorkShopProduce>(), 1);
}

TEST(Workshop, TheQuestionDuringTheWaitNamesWhatItsOkCosts) {
  Robot r;
  r.logIn().open("CCWorkShopDialogNew").answered();
  setCooldown(Slot::Workshop, 60);
  const i64 gold = player::gold(), price = GlobelValue::workShopInfo.forceCost;
  EXPECT_TRUE(r.tap("lk.qzsc").sees(strf("花费%d黄金", int(price))));
  r.tap("comfirm").answered();
  EXPECT_EQ(player::gold(), gold - price);
}

TEST(Workshop, WhatCostsGoldSaysSoAlsoWhoIsNotAsked) {
  constexpr int kQuestion = 1101;
  Robot r;
  r.logIn().withhold<Packet_C2S_WorkShopProduce>().open("CCWorkShopDialogNew").answered();
  setDontAskAgain(kQuestion);
  const Vec at = placeOf(r, "lk.sc");
  r.press(at).lift().run(0.8).answer<Packet_S2C_WorkShopProduceRes>(u8{0}, u8{1}, 800u, 60u).run(0.1);
  EXPECT_TRUE(r.sees("lk.qzsc"));
  EXPECT_EQ(r.press(at).lift().run(0.5).timesSent<Packet_C2S_WorkShopForceProduce>(), 0);
  for (int tap = 0; tap < 2; ++tap) r.press(at).lift().answered().run(0.1);
  EXPECT_EQ(r.timesSent<Packet_C2S_WorkShopForceProduce>(), 1) << "the next one may be dearer";
  EXPECT_TRUE(r.toasted("sysset.notice.text29"));
  EXPECT_TRUE(r.run(60, 0.5).sees("lk.sc"));
}

TEST(Workshop, ProducesAlsoAfterTheAssistantHas) {
  Robot r;
  r.logIn().open("CCWorkShopDialogNew").answered();
  GlobelValue::isLoadWorkShop = false;
  for (int i = 0; i < 2; ++i) r.tap("lk.sc").answered().run(0.6);
  EXPECT_EQ(r.timesSent<Packet_C2S_WorkShopProduce>(), 1);
}

TEST(Caravans, NoBatchIsOfferedWhileTheyRefreshByThemselves) {
  Robot r;
  r.logIn().withhold<Packet_C2S_EtchedHouseCaravanRefresh>().open("CTravelDialog").answered();
  const auto refreshed = [&r](u32 times) -> Robot& {
    return r.answer<Packet_S2C_EtchedHouseCaravanInfo>(1u, times, 30u, 0u).run(0.1);
  };
  refreshed(0).tap("dialog.travel.text17").tap("seatrade.sure");
  EXPECT_FALSE(refreshed(1).tap("dialog.travel.text16").asked());
  refreshed(1);  // a refusal ends it
  EXPECT_TRUE(r.tap("dialog.travel.text16").asked());
}

TEST(Caravans, ARefusedBatchLeavesTheRefreshAlive) {
  Robot r;
  r.logIn().withhold<Packet_C2S_EtchedHouseCaravanDispatchBuy>();
  r.open("CTravelDialog").answered().tap("dialog.travel.text3").run(4);
  r.tap("dialog.travel.text16").tap("comfirm").run(31, 0.1);
  EXPECT_TRUE(r.tap("dialog.travel.text4").asked());
}

TEST(Caravans, ARefreshByHandDoesNotCarryOnARefusedRun) {
  Robot r;
  r.logIn().withhold<Packet_C2S_EtchedHouseCaravanRefresh>().open("CTravelDialog").answered();
  r.tap("dialog.travel.text17").tap("seatrade.sure").run(31, 0.1);
  r.withhold<Packet_C2S_EtchedHouseCaravanRefresh>(false).tap("dialog.travel.text4").run(0.6);
  if (r.asked()) r.tap("comfirm");
  r.run(3);
  EXPECT_EQ(r.timesSent<Packet_C2S_EtchedHouseCaravanRefresh>(), 2);
}

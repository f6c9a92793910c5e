#include "config/lookups/store_lookups.h"
#include "host/server/sample.h"
#include "medals/rules.h"
#include "platform/clock.h"
#include "protocol/ranking.h"
#include "protocol/requests/campaign.h"
#include "protocol/requests/chat.h"
#include "protocol/requests/player.h"
#include "state/globel_value.h"
#include "state/medal_data.h"
#include "state/player.h"
#include "state/window_statics.h"
#include "support/last_gold.h"
#include "support/late_answers.h"
#include "support/robot.h"
#include "support/tables.h"
#include "support/tool_bar.h"
#include "support/window_tour.h"
#include "ui/data_tools.h"
#include "ui/kit/list.h"
#include "ui/widgets/menus.h"

TOUR_WINDOWS("src/medals");

namespace {

constexpr Vec kFirstSlot{80, 350}, kThirdSlot{80, 170}, kLastSlot{580, 170}, kIntensify{480, 40}, kCombine{583, 51},
    kIngredient{659, 161};

int levelOf(int id) { return medals::medalOf(id) ? medals::medalOf(id)->level : -1; }

TEST(Medals, BuysWearsAndShowsThem) {
  Robot r;
  tapTool(r.enterCity(), ToolBar::kGenerals).tap("勋章").answered();
  EXPECT_TRUE(r.scene()->childByTag(12181433) && MedalDialogStatics::s_isInMedalDialog);

  r.tapAt(kThirdSlot).snapshot("list").tap("固守勋章").tap("dialog.medal.text8");
  EXPECT_TRUE(r.sees("花费150黄金"));
  r.tap("comfirm").answered().drag({400, 120}, {400, 260}).run(1).tap("固守勋章").tap("dialog.medal.text6").answered();
  EXPECT_EQ(GlobelValue::newMedalPos[2], 2);
  EXPECT_FALSE(r.sees("dialog.medal.title4"));

  r.tapAt(kFirstSlot).tapAt({527, 294}).snapshot("show").tap("chat.crops");
  EXPECT_EQ(r.sent<Packet_C2S_ShowMedal>().medalId, 103u);
  r.tap("dialog.medal.text7").answered();
  EXPECT_EQ(GlobelValue::newMedalPos[0], 0);

  r.tapAt(kLastSlot).tap("comfirm").answered().tap("secondMedal.label.onekeyequip").answered().run(0.5);
  EXPECT_EQ(GlobelValue::newMedalPos, (std::array<i32, 9>{103, 5, 2, 4, 1}));
  EXPECT_TRUE(r.toasted("secondMedal.label.nomedal") && !r.waiting());
  EXPECT_TRUE(r.tap("secondMedal.label.allinfo").snapshot("all").sees("闪避率"));
  r.tapAt({20, 20}).tapAt(kLastSlot).tap("cancel").tapAt({769, 449}).frame();
  EXPECT_FALSE(MedalDialogStatics::s_isInMedalDialog);
}

TEST(Medals, IntensifiesDemotesAndCombinesSeniorOnes) {
  Robot r;
  tapTool(r.enterCity(), ToolBar::kGenerals).tap("勋章").answered();
  r.tap("secondMedal.label.onekeyequip").answered().run(0.5);
  r.tap("secondMedal.label.strengthening").tap("c206_1.png").tapAt(kIntensify).answered();
  EXPECT_EQ(levelOf(103), 10);
  EXPECT_EQ(player::gold(), 50'000 - 30);
  EXPECT_TRUE(r.tapAt({445, 289}).snapshot("steps").sees("30级：勇武+10  智力+10"));

  EXPECT_TRUE(r.tap("secondMedal.label.demotion").sees("3825"));
  r.tapAt({400, 58}).tap("comfirm").answered();
  EXPECT_EQ(levelOf(103), 1);
  EXPECT_TRUE(r.toasted("返还功勋3825") && !r.sees("secondMedal.label.demotion"));
  EXPECT_TRUE(r.run(32, 0.5).sees("secondMedal.label.demotion"));

  r.tap("secondMedal.label.synthesis")
      .tap("虎贲军印")
      .tapAt({659, 161})
      .tap("comfirm")
      .answered()
      .snapshot("synthesis");
  r.tapAt(kCombine).tap("comfirm").answered().run(3, 0.1);
  EXPECT_EQ(levelOf(101), 1);
  EXPECT_FALSE(medals::isWorn(1));
  EXPECT_FALSE(r.sees("secondMedal.label.curFeat"));  // still the synthesis page
  EXPECT_TRUE(r.tap("secondMedal.label.return").answered().sees("secondMedal.label.onekeyequip"));
  EXPECT_TRUE(MedalDialogStatics::s_isInMedalDialog);
}

TEST(Medals, OneThatHeBuysASecondTimeCanBeWorn) {
  Robot r;
  r.logIn();
  Packet_C2S_MedalCombine::of(1, 3).send();
  Packet_C2S_BuyMedal::of(1).send();
  r.answered().open("CCMedalDialog").answered().tapAt(kThirdSlot).run(0.6);
  EXPECT_TRUE(r.sees(StoreLookups::getMedalInfo(1).text("name")));
}

TEST(Medals, ASeniorOneThatHeHasMadeStaysInSight) {
  Robot r;
  std::string table;
  for (int id = 101; id <= 112; ++id) {
    table += strf(R"(<SeniorMedal ident="%d" name="m%d" techId="0" mm1="%d" mm2="%d"/>)", id, id, id == 112 ? 1 : 8,
                  id == 112 ? 3 : 9);
  }
  tables::put(XML_NAME::SeniorMedal2, "<R>" + table + "</R>");
  r.logIn().open("CSecondMedalDialog").answered().tap("secondMedal.label.synthesis");
  r.find<ListView>()->scrollTo(11);
  r.run(0.1)
      .tap("m112")
      .tapAt(kIngredient)
      .tap("comfirm")
      .answered()
      .tapAt(kCombine)
      .tap("comfirm")
      .answered()
      .run(3, 0.1);
  ASSERT_EQ(levelOf(112), 1);
  EXPECT_TRUE(r.sees("m112"));
}

TEST(Medals, WornOnesCountFromTheLoginAndInTheRanks) {
  Robot r;
  r.logIn().open("CCMedalDialog").answered();
  EXPECT_EQ(CCDataTools::medalAboutFightForce(), 0) << "his power has been told with them";
  r.tapAt(kThirdSlot).run(0.6).tap("dialog.medal.text6").answered().open("CCAthleticsRankDialog").answered().run(0.5);
  EXPECT_TRUE(r.sees("战力" + std::to_string(player::power())));
}

TEST(Medals, GoldGetsBackTheFeatsThatItsHintNames) {
  Robot r;
  r.logIn().open("CSecondMedalDialog").answered();
  const i64 feats = player::feats();
  EXPECT_TRUE(r.sees("付30黄金返180功勋"));
  r.tap("c206_1.png").tapAt(kIntensify).answered();
  EXPECT_EQ(player::feats(), feats - 900 + 180);
}

TEST(Medals, OneThatHeIsGivenCanBeWorn) {
  Robot r;
  r.logIn();
  Packet_C2S_DrawAchievementReward::of(2, 100).send();
  r.answered().run(0.6).tap("c52_1.png").open("CCMedalDialog").answered().tapAt(kThirdSlot).run(0.6);
  const int given = GlobelValue::s_getMedal.medalId;
  r.tap(StoreLookups::getMedalInfo(given).text("name")).tap("dialog.medal.text6").answered();
  EXPECT_EQ(GlobelValue::newMedalPos[2], given);
}

TEST(Medals, ADemotionCountsThoughItsWindowHasClosed) {
  Robot r;
  r.logIn().withhold<Packet_C2S_MedalRebuild>().open("CSecondMedalDialog").answered();
  GlobelValue::rankPowerAtriInfo.power += CCDataTools::medalAboutFightForce();
  ASSERT_TRUE(medals::isWorn(103));
  r.tap("secondMedal.label.demotion").tapAt({400, 58}).tap("comfirm").run(5.1, 0.1).tap("c272_1.png");
  r.answer<Packet_S2C_MedalRebuild>(u16{103}, u16{1}, 3825u, u32(clocks::now() + 30)).run(0.1);
  EXPECT_EQ(levelOf(103), 1);
  EXPECT_TRUE(r.toasted("返还功勋3825") && !r.sees("secondMedal.label.demotion"));
  EXPECT_EQ(CCDataTools::medalAboutFightForce(), 0) << "his power has been told";
}

TEST(Medals, OneThatIsPutOnCountsThoughThePageHasClosed) {
  Robot r;
  r.logIn().open("CCMedalDialog").answered().withhold<Packet_C2S_HandleMedal>();
  GlobelValue::rankPowerAtriInfo.power += CCDataTools::medalAboutFightForce();
  const i64 before = player::power();
  r.tapAt(kThirdSlot).run(0.6).tap("dialog.medal.text6").run(0.3).tap("c272_1.png").run(0.6).tap("c52_1.png");
  answersCome<Packet_C2S_HandleMedal>(r);
  EXPECT_GT(player::power(), before);
}

TEST(Medals, ALateAnswerLeavesTheListOfTheNextSlotOpen) {
  Robot r;
  r.logIn().open("CCMedalDialog").answered().withhold<Packet_C2S_HandleMedal>().tapAt(kThirdSlot).run(0.6);
  r.tap("dialog.medal.text6").run(6.5, 0.1).tap("c272_1.png").run(0.6).tapAt(kFirstSlot).run(0.6);
  answersCome<Packet_C2S_HandleMedal>(r);
  EXPECT_TRUE(r.sees("dialog.medal.title4"));
}

TEST(Medals, OneThatHeHasEarnedMeanwhileIsNotSoldToHim) {
  Robot r;
  r.logIn().open("CCMedalDialog").answered().tapAt(kThirdSlot).run(0.6).tap("固守勋章");
  GlobelValue::medalMap.at(2)->slot = 0;
  EXPECT_FALSE(r.tap("dialog.medal.text8").asked());
  EXPECT_TRUE(r.run(0.6).sees("dialog.medal.text6"));
}

TEST(Medals, ABoughtOneIsNotSoldAgainUntilTheListComes) {
  Robot r;
  r.logIn().open("CCMedalDialog").answered().withhold<Packet_C2S_LoadMedalInfo>().tapAt(kThirdSlot).run(0.6);
  r.tap("固守勋章").tap("dialog.medal.text8").run(0.6).tap("comfirm").run(1, 0.1);
  EXPECT_FALSE(r.tap("dialog.medal.text8").asked());
  EXPECT_EQ(r.timesSent<Packet_C2S_BuyMedal>(), 1);
}

TEST(Medals, WhatAStallHasBroughtUnderTheQuestionIsPaidOnce) {
  Robot r;
  r.logIn().open("CSecondMedalDialog").answered().tap("secondMedal.label.synthesis").tap("虎贲军印");
  const auto orderTwice = [&r]<class Order>(Order, Vec at) {
    r.withhold<Order>().tapAt(at).run(0.6).tap("comfirm").run(7.5, 0.1).tapAt(at).run(0.6);
    EXPECT_TRUE(r.asked());
    answersCome<Order>(r).tap("comfirm").run(3, 0.1);
    EXPECT_EQ(r.timesSent<Order>(), 1);
  };
  orderTwice(Packet_C2S_BuyMedal(), kIngredient);
  orderTwice(Packet_C2S_MedalCombine(), kCombine);
}

TEST(Medals, ATenthPlaceIsNotSold) {
  Robot r;
  r.logIn([](Lord& lord) { lord.levels[0] = 300; }).open("CCMedalDialog").answered().answer<Packet_S2C_BuyMedalPos>(8u);
  r.tapAt(kLastSlot).run(0.6).answer<Packet_S2C_BuyMedalPos>(9u).run(0.1).tap("comfirm").run(0.6).tap("comfirm");
  EXPECT_EQ(r.timesSent<Packet_C2S_BuyMedalPos>(), 0);
}

TEST(Medals, HoldingIntensifiesOncePerAnswerAndEndsWithTheTouch) {
  Robot r;
  r.logIn().open("CSecondMedalDialog").withhold<Packet_C2S_MedalIntensify>();
  r.press(kIntensify).run(1.5, 0.1);
  EXPECT_EQ(r.timesSent<Packet_C2S_MedalIntensify>(), 1);
  r.answer<Packet_S2C_MedalIntensify>(u16{103}, u16{2}).run(0.3, 0.1);
  EXPECT_EQ(r.timesSent<Packet_C2S_MedalIntensify>(), 2);
  r.find<MyMenuLongPress>()->onTouchCancelled({});
  r.answer<Packet_S2C_MedalIntensify>(u16{103}, u16{3}).run(0.3, 0.1);
  EXPECT_EQ(r.timesSent<Packet_C2S_MedalIntensify>(), 2);

  r.tap("c206_1.png");
  EXPECT_TRUE(costs<Packet_C2S_MedalIntensify>(r, 30, [&] { r.tapAt(kIntensify); }));
  EXPECT_TRUE(r.toasted("rider.label.goldNotEnough"));
}

TEST(Medals, HoldingIntensifiesAlsoRightAfterATap) {
  Robot r;
  r.logIn().open("CSecondMedalDialog").answered().tapAt(kIntensify).answered().forgetSent();
  r.press(kIntensify).run(1.5, 0.1).lift();
  EXPECT_EQ(r.timesSent<Packet_C2S_MedalIntensify>(), 1);
}

TEST(Medals, OneThatAddsTroopsComesOffFirst) {
  Robot r;
  r.logIn();
  StoreLookups::getSeniorMedalById(103).set("attrType2", "7");
  r.open("CSecondMedalDialog").tapAt(kIntensify).tap("cancel").tap("虎贲军印");
  EXPECT_TRUE(r.sees("m0101.png") && !r.sees("勇武+17"));
  GlobelValue::rankPowerAtriInfo.power += CCDataTools::medalAboutFightForce();
  r.tap("骠骑军印").tapAt(kIntensify).tap("comfirm").answered();
  EXPECT_TRUE(levelOf(103) == 10 && !medals::isWorn(103));
  EXPECT_EQ(CCDataTools::medalAboutFightForce(), 0) << "his power has been told";
}

TEST(Medals, ALateTakingOffIntensifiesOnlyTheOneHeMeant) {
  Robot r;
  r.logIn();
  StoreLookups::getSeniorMedalById(103).set("attrType2", "7");
  Packet_S2C_MedalInfo medals;
  medals.secondMedals = {{103, 9, 1}, {101, 5, 0}};
  r.answer(medals).open("CSecondMedalDialog").withhold<Packet_C2S_HandleMedal>();
  r.tap("骠骑军印").tapAt(kIntensify).run(0.6).tap("comfirm").run(7.5, 0.1).tap("虎贲军印");
  r.answer<Packet_S2C_HandleMedal>(103u, 0u).run(0.2);
  EXPECT_EQ(r.sent<Packet_C2S_MedalIntensify>().medalId, 103);
}

TEST(Medals, EffectsAreWholePercentAndGrowWithTheirActivation) {
  Robot r;
  tables::put(XML_NAME::SeniorMedal2, R"(<R><SeniorMedal ident="1001" name="m" techId="3" attrType="12"
      effectValue="0.125" actType="12" actAttr="5|5"/></R>)");
  EXPECT_TRUE(MedalData::getMedalInfoByIdAndLv(1001, 1, 2).at(1).ends_with("+12%"));
  const auto bonus = MedalData::getMedalActInfoByIdAndLv(1001, 200);
  ASSERT_EQ(bonus.size(), 1u);
  EXPECT_EQ(bonus[0].value, 10);
}

TEST(Medals, PricesFallWithProgressButStayPrices) {
  Robot r;
  r.logIn();
  const XmlRecord condition = StoreLookups::getMedalInfoById(2).child("Condition");
  for (const auto& [count, price] : {std::pair{"300", 133}, {"100", 0}, {"50", 0}, {"0", 200}}) {
    condition.set("count", count);
    EXPECT_EQ(medals::priceOf(2), price) << count;
  }
}

TEST(Medals, WhatTheNextPlaceCosts) {
  for (const auto& [slots, price, level] :
       {std::array{4, 1000, 0}, {5, 1000, 0}, {6, 2000, 200}, {7, 4000, 240}, {8, 4000, 280}}) {
    EXPECT_EQ(medals::slotOffer(slots).price, price) << slots;
    EXPECT_EQ(medals::slotOffer(slots).cityLevel, level) << slots;
  }
}

}  // namespace

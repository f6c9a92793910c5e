#include "activity/draws/box_count_windows.h"
#include "activity/draws/points_shop_window.h"
#include "activity/draws/prize_choice_window.h"
#include "config/lookups/state_lookups.h"
#include "host/server/sample.h"
#include "protocol/activity_schedule.h"
#include "protocol/keep_alive.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/city.h"
#include "protocol/requests/shops.h"
#include "protocol/shop.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/window_tour.h"
#include "ui/dialog/receivers.h"
#include "ui/flows/shop_renewal.h"
#include "ui/kit/countdown.h"
#include "ui/kit/notices.h"

using namespace activity;
using G = GlobelValue;

TOUR_WINDOWS("src/activity/draws");

TEST(LuckyDial, BoxesASpinAChestAndARunThatTheHudFinishes) {
  Robot r;
  r.enterCity().run(2).tap("f161_1.png").answered();
  const i64 gold = player::gold();
  r.tap("lucydial.buybox").tap("+").tap("+").tap("seatrade.sure").answered();
  EXPECT_EQ(gold - player::gold(), 60);
  EXPECT_TRUE(r.sees("X 8"));

  r.tap("c262_1.png").answered().tap("c262_1.png").run(6.2, 0.1).snapshot("lucky_spun");
  EXPECT_EQ(r.timesSent<Packet_C2S_ActivityRotaryDraw>(), 1);
  EXPECT_TRUE(r.toasted("将魂 * 20") && r.sees("X 7") && r.sees("d848_3_2.png"));

  r.tapAt({430, 80}).tapTag(101).answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_ActivityRotaryOpenChest>(), 1);
  EXPECT_TRUE(r.toasted("2次抽奖机会") && r.sees("X 9"));

  r.tap("lucydial.autoopenbox.open").tap("+").tap("+").tap("seatrade.sure").answered();
  r.tap("c52_1.png").run(8, 0.1);
  EXPECT_EQ(r.timesSent<Packet_C2S_ActivityRotaryDraw>(), 4);
}

TEST(LuckyDial, TheBoxShowsItsPrizesAndARunEndsWithTheBoxesOrALostAnswer) {
  Robot r;
  r.logIn().withhold<Packet_C2S_ActivityRotaryDraw>();
  G::g_activitySpinWin.type = kLuckyBox;
  Packet_TEMP_ActivityInfo info;
  info.activityType = kLuckyBox;
  info.content = R"({"reward": [[1, 10], [6, 1021]], "pay_num": [[1, 70]]})";
  r.open("LucyDialDialog").answered().answer<Packet_TEMP_ActivityInfo>(info).run(0.1);
  EXPECT_TRUE(r.sees("lucydial.next2") && r.sees("70"));
  const std::string silver = strf("银币*%d", 10 * r.lord().cityLevel());
  EXPECT_TRUE(r.press({280, 260}).snapshot("lucky_box").sees(silver));
  EXPECT_FALSE(r.lift().sees(silver));

  r.tap("lucydial.open.box").answer<Packet_S2C_ActivityRotaryDraw>(u32{0}, u32{10}).run(0.1);  // no such slot
  r.tap("lucydial.autoopenbox.open").tap("seatrade.max").tap("seatrade.sure").run(31, 0.5);
  EXPECT_EQ(r.timesSent<Packet_C2S_ActivityRotaryDraw>(), 2);
  EXPECT_FALSE(G::s_isAutoOpenBox);

  r.answer(Packet_S2C_KeepActive());  // the server has not stalled
  G::s_isAutoOpenBox = true;
  G::s_autoOpenBoxTimes = 9;
  for (int draw = 0; draw < 6; ++draw) r.run(0.8, 0.1).answer<Packet_S2C_ActivityRotaryDraw>(u32{0}, u32{1});
  EXPECT_EQ(r.timesSent<Packet_C2S_ActivityRotaryDraw>(), 2 + 5);
}

TEST(LuckyDial, ADrawWhoseAnswerIsLostIsOffTheCount) {
  Robot r;
  r.logIn().withhold<Packet_C2S_ActivityRotaryDraw>().open("LucyDialDialog").answered().tap("c262_1.png");
  r.withhold<Packet_C2S_ActivityRotaryDraw>(false).sampleAnswersTo(r.sentBytes().back());
  EXPECT_TRUE(r.run(8).answered().run(0.1).sees("X 4"));
}

TEST(LuckyDial, WhoeverLeavesWhileItTurnsIsToldWhatHeHasWon) {
  Robot r;
  r.logIn().open("LucyDialDialog").answered().tap("c262_1.png").answered().run(1).tap("c52_1.png");
  EXPECT_TRUE(r.toasted("将魂 * 20"));
}

TEST(LuckyDial, OneBoxIsPaidOnceAndOnlyWithTheGoldForIt) {
  Robot r;
  OnOk* dial = r.logIn().open("LucyDialDialog").answered().find<OnOk>();
  dial->onOk(true);
  dial->onOk(false);
  EXPECT_TRUE(r.answered().sees("X 6") && dontAskAgain(32));
  G::charInfo.gold = 0;
  dial->onOk(false);
  EXPECT_TRUE(r.frame().toasted("lucydial.notenoughgold"));
  EXPECT_EQ(r.timesSent<Packet_C2S_ActivityRotaryDrawTimes>(), 1);
}

TEST(LuckyDial, GoldThatHeSpendsAnywhereBringsItsChestsNearer) {
  constexpr int kLevyWait = 1;
  for (bool onAWait : {false, true}) {
    Robot r;
    r.logIn([](Lord& lord) { lord.wait(Slot::Levy, 24 * 3600); });
    if (onAWait) {
      Packet_C2S_DeleteCDTime::of(kLevyWait, 0).send();
      r.answered();
    } else {
      r.tell([](Reply& reply) { reply.pay(cost_type::kGold, 150); });
    }
    EXPECT_TRUE(r.open("LucyDialDialog").answered().tapTag(102).answered().toasted("3次抽奖机会")) << onAWait;
  }
}

TEST(PointsShop, GivesWhatItShows) {
  constexpr u32 kFirstGoods = 1021;
  Robot r;
  r.logIn().open("CCIntegralShopDialog").answered();
  const auto owned = [&] { return r.lord().itemOfKind(kFirstGoods) ? r.lord().itemOfKind(kFirstGoods)->count : 0; };
  const u32 before = owned();
  r.tapAt({333, 41}).tap("comfirm").answered();
  EXPECT_EQ(owned(), before + 1);
}

TEST(PointsShop, HasNewGoodsWhenItsClockSaysSo) {
  Robot r;
  r.logIn().open("CCIntegralShopDialog").answered().tapAt({333, 41}).tap("comfirm").answered();
  EXPECT_TRUE(r.sees("d915.png"));
  r.run(untilShopRenewal(now()) + 1, 10).answered();
  EXPECT_FALSE(r.sees("d915.png"));
}

TEST(PointsShop, EachRefreshCostsTenPointsMoreUpToAHundred) {
  for (auto [made, price] : {std::pair{0, 20}, {3, 50}, {8, 100}, {30, 100}}) {
    G::s_shopItemIntegateInfo.refreshCount = made;
    EXPECT_EQ(CCIntegralShopDialog::refreshPrice(), price) << made;
  }
}

TEST(DialRules, PricesAndChests) {
  Robot r;
  auto mostBoxes = [](i32 step, u32 gold) {
    G::costgolden = 10, G::costgoldenincrease = step, G::costlimit = 100, G::charInfo.gold = gold;
    return CCBuyBox::getMaxBox(kLuckyWheel);
  };
  EXPECT_EQ(mostBoxes(0, 35), 3);
  EXPECT_EQ(mostBoxes(0, 30), 2);
  EXPECT_EQ(mostBoxes(0, 5), 0);
  EXPECT_EQ(mostBoxes(10, 25), 2);
  G::spinRotaryDrawLoad.boughtCount = 9;
  EXPECT_EQ(mostBoxes(10, 201), 2);
  EXPECT_EQ(CCBuyBox::getTotalPrices(kLuckyWheel, 2), 200);
  G::spinRotaryDrawLoad.boughtCount = 0;
  r.open("CCBuyBox").tap("1").type("999999999999\n").tap("seatrade.sure");
  EXPECT_TRUE(r.toasted("lucydial.notenoughgold") && r.sentIds().empty());

  Packet_S2C_ActivityInfo info;
  info.content = R"({"reward": [{"b": [[6, 1021, 5]], "a": [[3, 0, 20], 7]}, 3],
                     "expend_num": [[1, 100], "2,300", [3], [4, 600]], "pay_num": [[5, 1000]]})";
  const DrawContent content = DrawContent::read(kSevenWheel, info);
  EXPECT_EQ(rewardsText(content.slots.at(0)), "军功*20,精铁*5");
  EXPECT_EQ(DrawContent::read(kRebels, info).chests.size(), 4u);
  for (const auto& [spent, walked] : {std::pair{50, 0.f}, {100, 1}, {450, 2.5f}, {600, 3}}) {
    DrawState state;
    state.points = spent;
    EXPECT_FLOAT_EQ(ChestProgress(content, state).walked, walked) << spent;
  }
}

TEST(LuckyDial, ABoxThatTheCityOpensIsOffTheCount) {
  Robot r;
  r.logIn();
  GlobelValue::spinRotaryDrawLoad.boxesLeft = 5;
  r.answer(Packet_S2C_ActivityRotaryDraw());
  EXPECT_EQ(GlobelValue::spinRotaryDrawLoad.boxesLeft, 4u);
}

TEST(SevenDayDial, AChosenPrizeIsWonAndItsPointsBuyGoods) {
  Robot r;
  r.logIn().open("SevenSpinWinDialog").answered();
  r.tapTag(3).tapAt({350, 340}).tap("lucydial.confirm.choose.reward").answered();
  EXPECT_EQ(r.sent<Packet_C2S_ActivityRotaryDrawThirdCfg>().slotChoices[3], 1u);
  EXPECT_TRUE(r.tap("c300_1.png").answered().run(6.2, 0.1).toasted("兵器宝箱 * 1"));

  EXPECT_EQ(untilShopRenewal(now()) / 60, 29);
  r.tap("lucydial.exchange.integral").answered().withhold<Packet_C2S_ShopItemIntergateBuy>();
  r.tapAt({500, 310}).tapAt({333, 41}).tap("comfirm").tapAt({140, 310});
  EXPECT_EQ(r.sent<Packet_C2S_ShopItemIntergateBuy>().goodsId, 2u);
  r.answer<Packet_S2C_ShopItemIntergateBuy>(u32{2}, u32{180}).run(0.1);
  EXPECT_FALSE(r.tapAt({500, 310}).tapAt({333, 41}).asked());

  // The goods that were asked about are gone when the player agrees.
  Packet_S2C_ShopItemIntergateInfo renewed;
  renewed.points = 180;
  renewed.shopItems = {{4, 1, 0}, {99, 1, 0}};
  r.tapAt({140, 310}).tapAt({333, 41}).answer(renewed).run(0.1).tap("comfirm");
  EXPECT_EQ(r.timesSent<Packet_C2S_ShopItemIntergateBuy>(), 1);
  EXPECT_TRUE(r.tap("c272_1.png").sees("X 180"));
  r.run(0.6).tapTag(3).tapAt({200, 340}).tap("lucydial.confirm.choose.reward").answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_ActivityRotaryDrawThirdCfg>(), 2);
  EXPECT_TRUE(r.sees("X 180")) << "with another prize chosen";
}

TEST(SevenDayDial, PointsThatAreSpentWhileHeLeavesTheShopAreGone) {
  Robot r;
  r.logIn().withhold<Packet_C2S_ShopItemIntergateBuy>().open("SevenSpinWinDialog").answered();
  r.tap("lucydial.exchange.integral").answered().tapAt({500, 310}).tapAt({333, 41}).tap("comfirm").tap("c272_1.png");
  r.answer<Packet_S2C_ShopItemIntergateBuy>(u32{2}, u32{180}).run(0.1);
  EXPECT_TRUE(r.sees("X 180"));
}

TEST(SevenDayDial, AChoiceOutlastsAStateThatWasAskedForBeforeIt) {
  Robot r;
  r.logIn().open("SevenSpinWinDialog").answered();
  const DrawState before = G::g_activityRotaryDrawThirdLoad;
  for (int slot : {3, 4}) {
    r.tapTag(slot).tapAt({350, 340}).tap("lucydial.confirm.choose.reward").answer(before).run(0.6);
    EXPECT_EQ(r.sent<Packet_C2S_ActivityRotaryDrawThirdCfg>().slotChoices[3], 1u) << slot;
  }
}

TEST(SevenDayDial, TheLowestOfManyPrizesCanBeChosen) {
  Robot r({.window = kDesignSize});
  int chosen = -1;
  const std::vector<RewardRow> options(12, rewardRow({6, 1021, 1}, Show::Dial));
  r.show(make<CCChooseSpinReward>(Callback<int>{r.scene(), [&](int option) { chosen = option; }}, options));
  r.run(0.6).tapAt({385, 105}).run(0.6).tap("lucydial.confirm.choose.reward");
  EXPECT_EQ(chosen, 9);
}

TEST(LuckyDial, ItsIconLightsUpForItsOwnChestsOnly) {
  Robot r;
  r.logIn().open("SevenSpinWinDialog").answered();
  DrawState state = G::g_activityRotaryDrawThirdLoad;
  state.points = 1'000'000, state.chestMask = 0;
  r.answer(state).run(0.1);
  EXPECT_FALSE(G::isHaveRewardSpinBox);
}

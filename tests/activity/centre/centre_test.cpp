#include "engine/menu.h"
#include "host/server/sample.h"
#include "protocol/activity_schedule.h"
#include "protocol/festival.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/shops.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/window_tour.h"
#include "ui/dialog/activity_page.h"
#include "ui/widgets/scroll_views.h"

TOUR_WINDOWS("src/activity/centre");

namespace {

constexpr int kWishLantern = 78, kWheel = 35, kChest = 43, kSteps = 28;

Node* tabMenu(Robot& r) {
  const auto items = r.all<MenuItem>();
  return (*std::ranges::find_if(items, [](Node* item) { return item->tag() == kWishLantern; }))->parent();
}

// Scrolls the column to the tab, as a finger would, and taps it.
void chooseTab(Robot& r, int id) {
  Node* tabs = tabMenu(r);
  auto* column = tabs->ancestor<CCScrollViewFix>();
  Node* tab = tabs->childByTag(id);
  ASSERT_NE(tab, nullptr) << id;
  column->setContentOffset(column->restingOffset({0, 185 - tabs->position().y - tab->position().y}));
  r.frame().tap(tab).answered();
}

int pagesShown(Robot& r) {
  return std::ranges::count_if(r.all<NewActivityDialogBase>(), [](Node* page) { return page->visible(); });
}

}  // namespace

TEST(ActivityCentre, FromTheCityEveryTabIsVisitedAndWheelChestAndStepGiveTheirOwnRewards) {
  Robot r;
  r.enterCity().tap("f245_1.png").run(0.1).answered();
  const std::vector tabs = tabMenu(r)->children();
  EXPECT_EQ(tabs.size(), 14u);
  for (Node* tab : tabs) {
    if (tab != tabs.front()) chooseTab(r, tab->tag());
    r.frame().snapshot("centre_" + std::to_string(tab->tag()));
    EXPECT_EQ(pagesShown(r), 1) << tab->tag();
  }

  chooseTab(r, kWheel);
  EXPECT_TRUE(r.tap("c461_1.png").answered().run(6.2, 0.1).toasted("黄金 * 50"));
  chooseTab(r, kChest);
  EXPECT_TRUE(r.tapAt({305, 295}).answered().run(0.6).toasted("闯塔点数 * 100"));

  chooseTab(r, kSteps);
  const i64 gold = player::gold();
  EXPECT_TRUE(r.tap("d909.png").tap("comfirm").answered().run(0.5).toasted("银币*8000"));
  EXPECT_EQ(gold - player::gold(), 100);
  EXPECT_EQ(pagesShown(r.tap("c52_1.png")), 0);
}

TEST(ActivityCentre, AnAfternoonOfClaimsAndPurchases) {
  Robot r;
  r.logIn().open("NewActivityDialog").answered();
  const i64 gold = player::gold();

  chooseTab(r, 37);
  r.tap("every.day.recharge.text3").answered();
  EXPECT_TRUE(r.toasted("黄金*30"));
  EXPECT_TRUE(r.toasted(strf("银币*%d", 20 * r.lord().cityLevel())));
  EXPECT_EQ(player::gold(), gold + 30);

  chooseTab(r, 54);
  r.tap("c337_1.png").answered();
  EXPECT_EQ(player::gold(), gold + 30 + 20 * r.sent<Packet_C2S_ActivityDailyRechargeDrawReward>().boxKey);

  chooseTab(r, 73);
  r.tap("draw.seven.reward.text12").tap("888").answered().tap("draw.seven.reward.text12").answered();
  EXPECT_TRUE(r.toasted("黄金*888"));

  chooseTab(r, 34);
  const i64 ingots = player::silverIngot();
  GlobelValue::isHasNewMail = false;
  r.tapTag(2).tap("comfirm").answered();
  EXPECT_TRUE(r.sees(std::to_string(ingots - 10000)));
  EXPECT_TRUE(r.sees("dialog.investment.text3"));
  EXPECT_TRUE(GlobelValue::isHasNewMail) << "the first day's return";

  chooseTab(r, 61);
  r.tap("c68_1.png").tap("comfirm").answered();
  EXPECT_TRUE(r.toasted("discountshop.text08"));

  const size_t pages = r.all<NewActivityDialogBase>().size();
  chooseTab(r, 37);
  EXPECT_TRUE(r.sees("every.day.recharge.text5"));
  EXPECT_EQ(r.all<NewActivityDialogBase>().size(), pages);
  EXPECT_EQ(pagesShown(r), 1);
}

TEST(ActivityCentre, TheDaysRechargeIsShownWhenHeComesBackFromPaying) {
  constexpr u8 kDailyRecharge = 37;
  Robot r;
  r.logIn().answer<Packet_S2C_ActivityStatusInfo>(0u, kDailyRecharge).open("NewActivityDialog").answered();
  chooseTab(r, kDailyRecharge);
  ASSERT_TRUE(r.run(0.1).sees("今日已充值0黄金"));
  r.answer<Packet_S2C_ActivityStatusInfo>(60u << 2 | 1, kDailyRecharge).run(1.1, 0.1);
  EXPECT_TRUE(r.sees("今日已充值60黄金"));
}

TEST(ActivityCentre, WhatHeHasJustPaidCountsOnEachPageThatAsksForIt) {
  constexpr int kChargeDays = 54, kChargeDaysWithChoice = 73, kPacks = 61;
  Robot r;
  r.logIn().open("NewActivityDialog").answered();
  GlobelValue::charInfo.vipLevel = 1;
  for (int page : {kPacks, kChargeDays, kChargeDaysWithChoice}) chooseTab(r, page);
  ASSERT_TRUE(r.run(0.1).sees("300黄金"));
  r.tell([](Reply& reply) {
    reply.lord.recharge(680);
    reply.account();
    practice::sampleBook().byPurchase.at(0)(reply);
  });
  r.answered().run(1.1, 0.1).answered();
  EXPECT_TRUE(r.run(0.1).sees("980黄金"));
  chooseTab(r, kChargeDays);
  EXPECT_TRUE(r.run(0.1).sees("980黄金"));
  chooseTab(r, kPacks);
  EXPECT_FALSE(r.run(0.1).sees("需VIP2"));
}

TEST(ActivityCentre, GoldSpentOnAnotherTabCountsForTheChests) {
  Robot r;
  r.enterCity().tap("f245_1.png").run(0.1).answered();
  chooseTab(r, kChest);
  ASSERT_TRUE(r.sees("150"));
  chooseTab(r, kSteps);
  r.tap("d909.png").tap("comfirm").answered().run(0.6, 0.1);
  chooseTab(r, kChest);
  EXPECT_FALSE(r.run(0.1).sees("150"));
}

TEST(ActivityCentre, ANewRoundOfPacksTakesThePlaceOfTheOld) {
  Robot r;
  r.logIn().open("NewActivityDiscountShop").answered().tap("c68_1.png");
  ASSERT_TRUE(r.asked());
  Packet_TEMP_ActivityInfo round;
  round.activityType = 61;
  round.content = R"([{"limitNum": 99, "count": 9, "price": 7777, "discount": 5, "bag": 1, "reward": ["1,0,1"]}])";
  r.answer<Packet_TEMP_ActivityInfo>(round).tap("comfirm").answered().run(0.2);
  EXPECT_EQ(r.timesSent<Packet_C2S_DiscountShopGiftBuy>(), 0);
  EXPECT_TRUE(r.tap("c68_1.png").sees("7777"));
  EXPECT_TRUE(r.asked());
  round.content = "[]";
  EXPECT_FALSE(r.answer<Packet_TEMP_ActivityInfo>(round).answered().run(0.2).asked());
}

TEST(ActivityCentre, ABoxIsClaimedOnceAndARefusalBringsNothing) {
  Robot r;
  r.logIn().withhold<Packet_C2S_ActivityDailyRechargeDrawReward>().open("NewAcitivityConCharge").answered();
  r.tap("c337_1.png").tap("c337_1.png");
  EXPECT_EQ(r.timesSent<Packet_C2S_ActivityDailyRechargeDrawReward>(), 1);
  r.answer<Packet_S2C_ActivityDailyRechargeRewardDraw>(u32{1}, u32{3 | 1 << 16}).run(0.1);
  EXPECT_TRUE(r.toasts().empty());
  r.tap("c337_1.png").run(7.5, 0.1).tap("c337_1.png");
  EXPECT_EQ(r.timesSent<Packet_C2S_ActivityDailyRechargeDrawReward>(), 3) << "a refusal without a word blocks nothing";
}

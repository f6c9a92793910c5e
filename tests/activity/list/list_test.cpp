#include "activity/list/list_column.h"
#include "activity/list/list_window.h"
#include "activity/list/reward_list.h"
#include "host/server/sample.h"
#include "protocol/activity_schedule.h"
#include "protocol/festival.h"
#include "protocol/guild.h"
#include "protocol/pay_activities.h"
#include "protocol/requests/account.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/campaign.h"
#include "protocol/requests/equipment.h"
#include "protocol/smelting.h"
#include "state/bag.h"
#include "state/client_records.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "state/reset.h"
#include "support/late_answers.h"
#include "support/window_tour.h"
#include "ui/kit/kept.h"

TOUR_WINDOWS("src/activity/list");

namespace {

using namespace activity;

Robot& show(Robot& r, int type) {
  r.find<allActivityDialog>()->choose(type);
  return r.answered().run(0.2).answered();
}

Robot& claim(Robot& r, int row = 0) { return r.tapAt({662, 192 - 65 * row}).answered().run(0.1).answered(); }

// Announces an activity, and answers the page's request with this content.
Robot& showOwn(Robot& r, u8 type, const std::string& content) {
  Packet_S2C_ActivityDay day;
  day.type = type;
  day.value = 1;
  r.answer(day).answer<Packet_S2C_ActivityDay>(u8{99}, Str<99>(), i32{-1}, u32{0}, u32{0}).frame();
  r.withhold<Packet_C2S_ActivityInfo>().find<allActivityDialog>()->choose(type);
  Packet_TEMP_ActivityInfo info;
  info.activityType = type;
  info.content = content;
  return r.answer<Packet_TEMP_ActivityInfo>(info).run(0.1);
}

}  // namespace

TEST(ActivityList, FromTheCityATargetIsClaimedAndABundleExchanged) {
  Robot r;
  r.enterCity().tap("f176_1.png").answered().tap("主城冲级").answered().run(1).snapshot("list_levels");
  const i64 gold = player::gold();
  EXPECT_TRUE(r.sees("主城达到100级") && r.sees("剩余5天"));
  claim(r, 1);
  EXPECT_EQ(r.sent<Packet_C2S_ActivityLvTargetReward>().targetIndex, 1u);
  EXPECT_TRUE(r.toasted("获得精铁*1"));
  EXPECT_GT(player::gold(), gold);
  EXPECT_FALSE(r.sees("主城达到150级"));

  show(r, kSeafoodExchange).run(4).press({290, 190}).snapshot("list_exchange");
  EXPECT_TRUE(r.sees(strf("军功*%d", 10 * r.lord().cityLevel())));
  r.lift();
  const u32 jade = GlobelValue::getStorageDBIdById(701).at(0), flag = GlobelValue::getStorageDBIdById(1001).at(0);
  r.withhold<Packet_C2S_SeaFestExchangeGift>();
  claim(r).tap("c206_1.png").tap("comfirm");
  claim(r, 1);  // before the answer
  EXPECT_EQ(r.timesSent<Packet_C2S_SeaFestExchangeGift>(), 1);
  EXPECT_EQ(r.sent<Packet_C2S_SeaFestExchangeGift>().storageIds, std::vector{jade});
  r.answer<Packet_S2C_SeaFestExchangeGift>(u8{1}).run(0.1).answered();
  EXPECT_TRUE(!bag::findItem(jade) && bag::findItem(flag));

  claim(r.withhold<Packet_C2S_SeaFestExchangeGift>(false), 1);
  EXPECT_TRUE(!bag::findItem(flag) && r.toasted("获得黄金*80") && r.sees("0/1"));
}

TEST(ActivityList, WhatHeTakesAndHandsInCountsThoughHeHasLeftBeforeTheAnswer) {
  using Target = Packet_C2S_ActivityLvTargetReward;
  using Exchange = Packet_C2S_SeaFestExchangeGift;
  constexpr u32 kJade = 701, kFlag = 1001;
  u32 strengthened = 0;
  Robot r;
  r.logIn([&](Lord& lord) {
    lord.itemOfKind(kJade)->count = 5;
    lord.itemOfKind(kFlag)->level = 9;
    strengthened = lord.itemOfKind(kFlag)->dbId;
    lord.addItem(kFlag);
  });
  const auto open = [&](int type) -> Robot& { return show(r.open("allActivityDialog").answered(), type); };
  claim(open(kLevelTargets).withhold<Target>(), 1).tap("c52_1.png");
  answersCome<Target>(r);
  EXPECT_FALSE(open(kLevelTargets).sees("主城达到150级"));

  claim(show(r, kSeafoodExchange).withhold<Exchange>(), 1).tap("comfirm").tap("c52_1.png");
  const u32 flag = r.sent<Exchange>().storageIds.at(0);
  EXPECT_NE(flag, strengthened);
  answersCome<Exchange>(r);
  EXPECT_FALSE(bag::findItem(flag));

  claim(open(kSeafoodExchange).withhold<Exchange>(false)).tap("comfirm").answered();
  EXPECT_EQ(bag::findItem(GlobelValue::getStorageDBIdById(kJade).at(0))->count, 4u) << "one of a stack";

  // The server doesn't say which tiers are taken until he smelts again.
  claim(show(r, kSmeltingTiers).withhold<Packet_C2S_SmeltDrawReward>());
  r.answer<Packet_S2C_SmeltDrawReward>(100u).run(0.1);
  show(r, kFestivalPage);
  EXPECT_TRUE(show(r, kSmeltingTiers).sees("allactivity.isget"));
}

TEST(ActivityList, AnExchangeTakesNothingThatHeHasLocked) {
  constexpr u32 kFlag = 1001;
  Robot r;
  r.logIn([&](Lord& lord) { lord.itemOfKind(kFlag)->detail.bindSeconds = ~u32{0}; });
  const u32 locked = r.lord().itemOfKind(kFlag)->dbId;
  const auto exchange = [&] { claim(show(r, kSeafoodExchange), 1).tap("comfirm").answered(); };
  r.open("allActivityDialog").answered();
  exchange();
  EXPECT_TRUE(r.toasted("eq.locking.error1"));
  r.tell([](Reply& reply) { reply.give(kFlag); }).answered();
  exchange();
  EXPECT_EQ(r.timesSent<Packet_C2S_SeaFestExchangeGift>(), 1);
  EXPECT_TRUE(bag::findItem(locked));
}

TEST(ActivityList, HisExchangesAreStillCountedAtTheNextLogin) {
  Robot r;
  r.logIn().open("allActivityDialog").answered();
  claim(show(r, kSeafoodExchange)).tap("comfirm").answered();
  ASSERT_TRUE(r.run(0.1).answered().sees("2/3"));
  forgetLastLogin();
  Packet_C2S_LoadCharInfo().send();
  show(r.answered(), kFestivalPage);
  EXPECT_TRUE(show(r, kSeafoodExchange).sees("2/3"));
}

TEST(ActivityList, EachKindOfRowIsClaimedOnce) {
  const struct {
    int type, row;
    const char *before, *toast;
    bool staysAsClaimed;
  } cases[] = {
      {kLevelRanks, 1, "主城排名2", "获得黄金*600", false},    {kLoginDays, 1, "精铁*2", "获得黄金*50", false},
      {kGuildRewards, 0, "军团长", "获得银币*3W", false},      {kSpending, 1, "已消费500黄金", "获得军粮券*1", true},
      {kSmeltingTiers, 1, "冶炼200次", "获得10次冶炼", true},  {kEpiphanyGifts, 0, "精铁", "获得精铁*1", true},
      {kOrdersSpent, 1, "已消耗40军令", "获得黄金*100", true}, {kClearedStages, 0, "张曼成", "获得银币*2W", true},
  };
  Robot r;
  r.logIn().open("allActivityDialog").answered();
  for (const auto& each : cases) {
    SCOPED_TRACE(each.type);
    EXPECT_TRUE(show(r, each.type).snapshot(strf("list_%d", each.type)).sees(each.before));
    EXPECT_TRUE(claim(r, each.row).toasted(each.toast));
    EXPECT_EQ(r.sees("allactivity.isget"), each.staysAsClaimed);
    r.run(4.5, 0.1).forgetSent();
    if (each.type != kLoginDays) EXPECT_TRUE(claim(r, each.row).sentIds().empty());
  }
  EXPECT_TRUE(show(r, kFindsOfAll).snapshot("list_finds").sees("精铁*2,黄金*20"));
  EXPECT_TRUE(show(r, kRebuilding).snapshot("list_rebuilding").sees("dialog.decompose.text28"));

  show(r, kFestivalPage).snapshot("list_festival").tap("allactivity.buttonlabel").run(1).answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_DrawFestivalGift>(), 3);
  EXPECT_TRUE(r.toasted("获得1000银币") && !r.waiting());
}

TEST(ActivityList, TheRunsThatItGivesForSmeltingAreThereAndCount) {
  Robot r;
  r.logIn().open("allActivityDialog").answered();
  show(r, kSmeltingTiers);
  claim(r, 1);
  Packet_C2S_LoadSmeltInfo().send();
  r.answered();
  EXPECT_EQ(GlobelValue::s_loadSmeltInfo.runsLeft, 3u + 10);
  Packet_C2S_DoSmelt().send();
  show(r.answered(), kSpending);
  EXPECT_TRUE(show(r, kSmeltingTiers).sees("已冶炼251次"));
}

TEST(ActivityList, OrdersThatHeSpendAndLevelsThatHeReachesCountAtOnce) {
  Robot r;
  r.logIn([](Lord& lord) { lord.levels[player::kMainBuilding] = 199; }).open("allActivityDialog").answered();
  show(r, kLevelTargets);
  const auto claims = [&] { return std::ranges::count(r.texts(), gameText("allactivity.getreward")); };
  const auto before = claims();
  r.lord().levels[player::kMainBuilding] = 200;
  show(r, kOrdersSpent);
  Packet_C2S_Repeated_Battle_PVE sweep;
  sweep.campaignId = 1;
  sweep.stageId = 83;
  sweep.count = 5;
  for (int batch = 0; batch < 8; ++batch) sweep.send(), r.answered();
  show(r, kLevelTargets);
  EXPECT_EQ(claims(), before + 1);
  EXPECT_TRUE(show(r, kOrdersSpent).sees("已消耗80军令"));
  GlobelValue::activityIsCanGet = false;
  EXPECT_TRUE(claim(r, 2).toasted("军令包*3"));
  EXPECT_FALSE(GlobelValue::activityIsCanGet) << "the icon is lit for what he has just seen";
}

TEST(ActivityList, WhoHasLeftHisGuildHandsOutNoneOfItsRewards) {
  Robot r;
  r.logIn().answer<Packet_S2C_LoadCropsPersonInfo>(u8{2}, u8{3}, 25u).answer<Packet_S2C_ExitCrops>(u8{0}, u8{0}, 10u);
  EXPECT_FALSE(show(r.open("allActivityDialog").answered(), kGuildRewards).sees("allactivity.cropsactivity.get"));
}

TEST(ActivityList, OddOrdersAndLateAnswers) {
  Robot r;
  r.logIn().open("allActivityDialog").answered();

  // Smelting tiers stand in the text order of their keys.
  claim(showOwn(r, kSmeltingTiers, R"({"50": 1, "100": 2})"));
  EXPECT_EQ(r.sent<Packet_C2S_SmeltDrawReward>().threshold, 100u);

  // The amount spent comes after the page.
  showOwn(r, kSpendingExt, R"({"100": ["1x0x1"]})");
  EXPECT_TRUE(r.sees("allactivity.jinxingzhong") && r.sees(strf("银币*%d", r.lord().cityLevel())));
  Packet_S2C_LoadConsumeReward spent;
  spent.costCoins = 100;
  spent.tiers = {{100, 0}};
  claim(claim(r.withhold<Packet_C2S_GetConsumeReward>().answer(spent).run(0.1)));
  EXPECT_EQ(r.timesSent<Packet_C2S_GetConsumeReward>(), 1);
  r.answer<Packet_S2C_GetConsumeRewardReply>().run(0.1);

  // A list stays where it was scrolled to, and an answer for a row that does not exist only reloads it.
  r.withhold<Packet_C2S_ActivityInfo>(false).withhold<Packet_C2S_ActivityLvTargetReward>();
  claim(show(r, kLevelTargets));
  r.find<activityContentScroll>()->setContentOffset({0, -20});
  r.answer<Packet_S2C_ActivityRewardInfo>(u32{77}, u8{kLevelTargets}).run(0.1).answered();
  EXPECT_EQ(r.find<activityContentScroll>()->contentOffset().y, -20);

  // An activity that ends leaves the column, which stays where it was scrolled to, and its page stays.
  auto* column = r.find<activityListScroll>();
  scrollTo(*column, 64);
  r.answer<Packet_S2C_ActivityDay>(u8{kLevelTargets}, Str<99>("主城冲级"), i32{-1}, u32{0}, u32{0}).run(0.1);
  EXPECT_TRUE(!r.sees("主城冲级") && r.sees("allactivity.uplevelcontent1"));
  EXPECT_EQ(scrolled(*column), 64);

  GlobelValue::s_activityDiscount.endTime = Robot::kStartTime + 100;
  EXPECT_TRUE(showOwn(r, kDiscounts, R"({"1": 80})").sees("1.强化费用降低20%"));
  EXPECT_FALSE(r.sees("剩余")) << "the smelting's countdown would lie over the discounts' times";
}

TEST(ActivityList, WhatWasSpentAndClaimedBelongsToItsActivity) {
  Robot r;
  r.logIn().open("allActivityDialog").answered().withhold<Packet_C2S_GetConsumeReward>();
  const auto claimSecond = [&] { return r.forgetSent().tapAt({662, 192}).timesSent<Packet_C2S_GetConsumeReward>(); };
  const char* tiers = R"({"100": ["1x0x1"], "300": ["1x0x1"]})";
  showOwn(r, kSpendingExt, tiers);
  Packet_S2C_LoadConsumeReward spent;
  spent.costCoins = 500;
  spent.tiers = {{300, 1}, {100, 0}};
  r.answer(spent).run(0.1);
  EXPECT_EQ(claimSecond(), 1);
  EXPECT_EQ(r.sent<Packet_C2S_GetConsumeReward>().threshold, 100u);
  r.answer<Packet_S2C_GetConsumeRewardReply>(u32{100}, u8{1}).run(0.1);
  r.withhold<Packet_C2S_ActivityInfo>(false);
  show(r, kFestivalPage);
  showOwn(r, kSpendingExt, tiers);
  EXPECT_EQ(claimSecond(), 0) << "it was claimed before he looked at another page";

  // The amount for the page before comes late, and that for this one behind it.
  showOwn(r, kSpending, tiers);
  spent.tiers = {{300, 0}, {100, 0}};
  r.answer(spent).run(0.1);
  spent.costCoins = 0;
  r.answer(spent).run(0.1);
  EXPECT_EQ(claimSecond(), 0);
  spent.costCoins = 500;
  r.answer(spent).run(0.1);
  spent.tiers = {{77, 0}};
  r.answer(spent).run(0.1);
  EXPECT_EQ(claimSecond(), 1) << "news of another activity";
}

TEST(ActivityList, APageKeepsItsTimesWhenAnotherActivityIsTold) {
  Robot r;
  r.logIn().open("allActivityDialog").answered().run(0.2);
  showOwn(r, kSpendingGifts, R"({"100": ["1x0x1"]})").answer(Packet_S2C_LoadConsumeReward()).run(0.1);
  ASSERT_TRUE(r.sees("allactivity.chargetime") && r.sees("1970"));
  Packet_TEMP_ActivityInfo other;
  other.activityType = 18, other.startTime = other.endTime = Robot::kStartTime;
  r.answer<Packet_TEMP_ActivityInfo>(other).answer(Packet_S2C_LoadConsumeReward()).run(0.1);
  EXPECT_TRUE(r.sees("1970"));
}

TEST(ActivityList, BundlesStandByTheirNumbersNotByTheirKeysAsTexts) {
  std::string steps;
  for (int step = 1; step <= 10; ++step) steps += strf(R"(%s"%d": {"count": %d})", step > 1 ? "," : "", step, step);
  PageContent::read(kSeafoodExchange, "{" + steps + "}");
  const auto& bundles = GlobelValue::s_haixianExchangeInfo;
  ASSERT_EQ(bundles.size(), 10u);
  EXPECT_EQ(std::pair(bundles[1].count, bundles[9].count), std::pair(2, 10));
}

TEST(ActivityList, WithNothingOpenItOnlySaysSo) {
  Robot r;
  GlobelValue::festivalStat.flag = 1;
  GlobelValue::activityIsOpen = true;
  EXPECT_FALSE(openWindow("allActivityDialog"));
  EXPECT_TRUE(r.frame().sees("allactivity.activityover") && !GlobelValue::activityIsOpen);
}

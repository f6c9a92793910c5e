#include "config/lookups/store_lookups.h"
#include "daily/seven_days/seven_day_event.h"
#include "engine/scroll_view.h"
#include "host/server/sample.h"
#include "protocol/activity_schedule.h"
#include "protocol/daily_rewards.h"
#include "protocol/festival.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/tasks.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "state/sign_in.h"
#include "support/late_answers.h"
#include "ui/kit/kit.h"

namespace {

TEST(SignIn, ThePlayerSignsAndMakesUpTwoDaysAtThePriceThatTheBoxNames) {
  Robot r;
  r.logIn([](Lord& lord) { lord.character.gold = 29; }).enterCity().run(1.5).snapshot("city");
  r.tap("f208_1.png").answered().tap("sign.in.activity.text3").answered();
  EXPECT_TRUE(r.toasted("黄金*60"));  // doubled for his VIP level
  EXPECT_EQ(player::gold(), 29 + 60);
  r.tell([](Reply& reply) { reply.lord.character.gold = 29; });

  const std::string makeUp = gameText("sign.in.activity.text4", 2);
  EXPECT_TRUE(r.tap(makeUp).sees(gameText("sign.in.activity.text5", 30, 2)));
  EXPECT_TRUE(r.tap("comfirm").toasted("sign.in.activity.text9"));
  EXPECT_EQ(r.timesSent<Packet_C2S_ActivitySignIn>(), 1);

  r.tell([](Reply& reply) { reply.lord.character.gold = 30; }).tap(makeUp).tap("comfirm").answered();
  EXPECT_TRUE(r.toasted("银币*5000"));  // doubled for nobody
  EXPECT_TRUE(r.sees(gameText("sign.in.activity.text2", 15)));
  EXPECT_EQ(player::gold(), 0);
}

TEST(SignIn, LateDaysAreToldAlsoToWhoeverHasLeftAndMadeUpOnce) {
  for (bool leaves : {true, false}) {
    Robot r;
    const std::string makeUp = gameText("sign.in.activity.text4", 2);
    r.logIn().withhold<Packet_C2S_ActivitySignIn>().open("CCSignInDialog").answered();
    r.tap("sign.in.activity.text3").run(7.5, 0.1).tap(makeUp).tap("comfirm").run(7.5, 0.1);
    r.tap(leaves ? "c52_1.png" : makeUp);
    answersCome<Packet_C2S_ActivitySignIn>(r);
    EXPECT_TRUE(r.toasted("黄金*60") && r.toasted("银币*5000")) << leaves;
    while (r.asked()) r.tap("comfirm");
    EXPECT_EQ(r.timesSent<Packet_C2S_ActivitySignIn>(), 2) << leaves;
  }
}

TEST(SignIn, AGeneralOrACountedItemIsToldByItsName) {
  Robot r;
  r.logIn().open("CCSignInDialog").answered();
  auto& month = GlobelValue::g_loadActivitySignInfo;
  month.signedDays = 0;
  auto& rewards = GlobelValue::g_signInActivityRewardInfo[strf("%d%02d", int(month.year), int(month.month))];
  rewards = {{7, 3, 0}, {23, 1021, 0}};
  r.answer<Packet_S2C_ActivitySignIn>(u8{0}, 0b11u).run(0.1);
  EXPECT_TRUE(r.toasted(StoreLookups::getGeneralInfo(3).text("name") + "*1"));
  EXPECT_TRUE(r.toasted(StoreLookups::getItemInfo(1021).text("name") + "*1"));
}

TEST(SignIn, TodayAndDaysBeyondTheAllowanceAreNotMadeUp) {
  auto& month = GlobelValue::g_loadActivitySignInfo;
  month.year = 2024, month.month = 3, month.today = 20, month.signedDays = 0x3ff;
  GlobelValue::g_signInActivityRewardInfo["202403"].assign(31, {1, 5, 0});
  for (auto [lastSigned, allowed, days] : {std::tuple{20, 15, 10}, {20, 4, 4}, {19, 15, 9}}) {
    month.lastSignedDay = lastSigned;
    GlobelValue::g_activitySignInSginDay = allowed;
    EXPECT_EQ(SignInMonth::daysToMakeUp(), days) << lastSigned << " " << allowed;
  }
}

TEST(SevenDays, ATaskAndACountAreClaimedAndTheEventEndsUnderItsWindow) {
  Robot r;
  r.enterCity().run(1.5).tap("f238_1.png").answered().run(0.3);
  r.tap("draw.seven.reward.text12").answered().run(0.3);
  const auto claim = r.sent<Packet_C2S_DrawSevenReward>();
  EXPECT_EQ(std::pair(claim.day, claim.taskId), std::pair(2u, 21u));
  EXPECT_TRUE(r.sees("4/21"));
  EXPECT_TRUE(r.tap("c337_1.png").answered().run(0.3).sees("c337_2.png"));
  r.tap("c337_2.png").tap("c337_3.png");
  EXPECT_EQ(r.timesSent<Packet_C2S_LoginReward>(), 1);
  EXPECT_TRUE(r.tap("draw.seven.reward.text05").run(0.1).sees("draw.seven.reward.text19"));

  r.answer<Packet_S2C_DrawSevenTaskInfo>(u32(Robot::kStartTime + 20), u32{2}, u32{0}).run(21, 0.25);
  EXPECT_FALSE(catalogue::isOpen("CDrawSevenRewardDialog"));
}

TEST(SevenDays, EndThoughHeGoesOnClaiming) {
  Robot r;
  r.enterCity().run(1.5);
  const u32 end = GlobelValue::s_drawSevenTaskInfo.endTime;
  Packet_C2S_DrawSevenTaskInfo().send();
  r.run(60, 1).answered();
  Packet_C2S_DrawSevenTaskInfo().send();
  EXPECT_EQ((r.answered(), GlobelValue::s_drawSevenTaskInfo.endTime), end);
}

TEST(SevenDays, WhatHeHasTakenIsToldAgain) {
  Robot r;
  r.logIn();
  Packet_C2S_LoginReward::of(3).send();
  r.answered();
  GlobelValue::s_drawSevenTaskNumInfo = {};  // another role has been here
  Packet_C2S_DrawSevenTaskInfo().send();
  EXPECT_EQ((r.answered(), GlobelValue::s_drawSevenTaskNumInfo.drawnIdents), std::vector<u32>{3});
}

TEST(SevenDays, WhatHeIsSentToDoCounts) {
  Robot r;
  r.enterCity().run(1.5).tap("f238_1.png").answered().run(0.3);
  EXPECT_TRUE(r.sees("(4/10)"));
  r.tap("draw.seven.reward.text11").answered().tap("征收").answered();
  EXPECT_TRUE(r.tap("c52_1.png").tap("f238_1.png").answered().run(0.3).sees("(5/10)"));
}

TEST(SevenDays, AClaimIsToldAndLeavesTheChosenDayAndItsPlace) {
  Robot r;
  r.enterCity().run(1.5).tap("f238_1.png").answered().run(0.3);
  r.tap("draw.seven.reward.text01").run(0.3).drag({140, 150}, {140, 190}).run(1);
  const auto* dialog = r.find<daily::CDrawSevenRewardDialog>();
  const Vec place = dialog->viewOffset(0);
  EXPECT_GT(place.y, 20);
  r.tap("draw.seven.reward.text12").answered().run(0.3);
  EXPECT_EQ(r.sent<Packet_C2S_DrawSevenReward>().day, 1u);
  EXPECT_TRUE(r.toasted("draw.seven.reward.text18"));
  EXPECT_EQ(dialog->m_selectedDay, 1);
  EXPECT_EQ(dialog->viewOffset(0), place);
}

TEST(OnlineRewards, AreDueWhenTheTimeIsUpAndGrowWithTheCity) {
  Robot r;
  r.logIn().answer<Packet_S2C_OnlineRewardStatus>(u32{5}, u32{297}).open("CCOnlineRewardDialog");
  EXPECT_TRUE(r.sees(strf("银币*%d", 30 * r.lord().cityLevel())) && r.sees("黄金*10") && r.sees("青釭剑*1"));
  r.tapAt({400, 125});
  EXPECT_EQ(r.timesSent<Packet_C2S_DrawOnlineReward>(), 0);
  r.run(4).tap("dialog.reward.text1").answered().run(0.3);
  EXPECT_FALSE(catalogue::isOpen("CCOnlineRewardDialog"));

  r.open("CCRewardDialog").run(0.7).snapshot("offline");
  EXPECT_TRUE(r.sees(strf("银币*%d", 40 * r.lord().cityLevel())) && r.sees("橙晶"));
  EXPECT_FALSE(r.sees("紫晶"));
  r.tap("dialog.reward.text1");
  EXPECT_EQ(r.sent<Packet_C2S_OnlineReward>().kind, 2u);
}

TEST(OnlineRewards, TheTimeAwayPaysWhatItsWindowSays) {
  constexpr int kSilver = 1, kMerit = 3, kPurpleCrystal = 15, kOrangeCrystal = 16;
  Robot r;
  r.logIn([](Lord& lord) { lord.levels[player::kMainBuilding] = 100; }).open("CCRewardDialog").run(0.7);
  EXPECT_TRUE(r.sees("银币*4000") && r.sees("军功*400") && r.sees("紫晶*4"));
  std::map<int, i64> before;
  for (int kind : {kSilver, kMerit, kPurpleCrystal, kOrangeCrystal}) before[kind] = r.lord().owns(kind);
  r.tap("dialog.reward.text1").answered();
  for (auto [kind, gain] : {std::pair{kSilver, 4000}, {kMerit, 400}, {kPurpleCrystal, 4}, {kOrangeCrystal, 0}})
    EXPECT_EQ(r.lord().owns(kind) - before[kind], gain) << "kind " << kind;
}

TEST(OnlineRewards, AreClaimedAgainAfterAClaimThatHadNoAnswer) {
  Robot r;
  r.logIn().answer<Packet_S2C_OnlineRewardStatus>(u32{5}, u32{300}).withhold<Packet_C2S_DrawOnlineReward>();
  r.open("CCOnlineRewardDialog").tap("dialog.reward.text1").run(3).tell([](Reply& reply) {
    ++reply.lord.character.gold;
  });
  r.run(3).withhold<Packet_C2S_DrawOnlineReward>(false).tap("dialog.reward.text1").answered().run(0.3);
  EXPECT_FALSE(catalogue::isOpen("CCOnlineRewardDialog"));
}

TEST(LoginRewards, AnOfferAndTheLoginDaysAreEachTakenOnce) {
  Robot r;
  r.logIn().open("CCLoginRewardDialog").tap(gameText("loginreward.dialog.text19", 5));
  EXPECT_TRUE(r.sees(gameText("loginreward.dialog.text22", 11)));
  r.tap("comfirm");
  r.tap("UI/c01_1.png");
  EXPECT_TRUE(r.tap("c246_1.png").snapshot("offer").sees("精铁*4"));
  r.tap("c52_1.png").tap(gameText("loginreward.dialog.text19", 2)).answered();
  EXPECT_TRUE(r.toasted(strf("银币*%d", 100 * r.lord().cityLevel())));
  EXPECT_FALSE(GlobelValue::g_NewLoginActivityState);

  r.open("CRewardDialogNew");
  for (int taps = 0; taps < 3; ++taps) r.tap("dialog.reward.text4").answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_OnlineReward>(), 2);

  r.tap("c519_1.png").open("CCSevenLoginDialog").tapAt({725, 110}).answered();
  EXPECT_TRUE(r.toasted("黄金*20，银币*2W，银币宝箱*2。"));
}

TEST(LoginRewards, TheGiftIsTakenAlsoByWhomWouldNotWait) {
  for (double seconds : {0, 31}) {
    Robot r;
    r.logIn().withhold<Packet_C2S_ActivityDailyRewardDraw>();
    GlobelValue::g_NewLoginActivityState = true;
    r.open("CCLoginRewardDialog").tap(gameText("loginreward.dialog.text19", 2)).run(seconds, 0.1);
    r.tapAt({659, 389}).run(0.2);
    answersCome<Packet_C2S_ActivityDailyRewardDraw>(r).answered();
    EXPECT_FALSE(GlobelValue::g_NewLoginActivityState) << seconds;
  }
}

TEST(LoginRewards, ADayIsClaimedInTheListOfActivities) {
  Robot r;
  r.enterCity().tap("f176_1.png").answered().run(0.2);
  // Beside the chat's newest line, which stands over the window.
  for (int drags = 0; drags < 10 && !r.sees("连登好礼"); ++drags) r.drag({180, 100}, {180, 140}).run(0.5);
  r.drag({180, 100}, {180, 140}).run(0.5);
  r.tap("连登好礼").run(0.2).drag({500, 60}, {500, 100}).run(1).snapshot("days");
  const float place = r.all<ScrollView>().back()->contentOffset().y;
  r.tapAt({660, 135}).answered().run(0.2);
  EXPECT_EQ(r.all<ScrollView>().back()->contentOffset().y, place);
  EXPECT_EQ(r.sent<Packet_C2S_GetSevenDaysLoginReward>().recordId, 3u);
  EXPECT_TRUE(r.toasted("黄金*30,精铁*1,") && r.sees("more.login.reward.text02"));
  r.tapAt({660, 135});
  EXPECT_EQ(r.timesSent<Packet_C2S_GetSevenDaysLoginReward>(), 1);
}

TEST(LoginRewards, BrokenTermsOfferNothingAndLargeCountsStayWhole) {
  Robot r;
  r.logIn();
  for (const char* terms :
       {"", "[1]", R"({"5": {"1": 3, "2": [[], {}]}, "limit": {"1": 4}, "reward": {"1": [5, []]}})"}) {
    GlobelValue::s_NewLoginActivityInfo.content = GlobelValue::s_onlineRewardActivityInfo.content = terms;
    EXPECT_FALSE(r.open("CCOnlineRewardDialog").sees("银币"));
    r.tap("c52_1.png").run(0.1).open("CCLoginRewardDialog").tap("c52_1.png");
  }
  const std::string silver = strf("*%d", 500 * r.lord().cityLevel());
  EXPECT_TRUE(r.open("CCRewardLayer").sees(silver));
  EXPECT_FALSE(r.tapAt({10, 10}).sees(silver));
}

}  // namespace

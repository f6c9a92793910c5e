#include "protocol/season_pass.h"
#include "activity/season_pass/pass_data.h"
#include "host/server/sample.h"
#include "protocol/activity_schedule.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/generals.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/late_answers.h"
#include "support/window_tour.h"

TOUR_WINDOWS("src/activity/season_pass");

namespace {

using Data = activity::PassportTZData;

void setContent(Robot& r, std::string content) {
  Packet_TEMP_ActivityInfo info;
  info.activityType = 68;
  info.content = std::move(content);
  r.answer<Packet_TEMP_ActivityInfo>(info);
}

}  // namespace

TEST(SeasonPass, ATaskIsClaimedALevelBoughtAndItsRewardsTaken) {
  Robot r;
  r.enterCity().tap("f242_1.png").answered().tap("passport.title2").snapshot("pass_tasks");
  r.tap("passport.text27").answered();
  EXPECT_EQ(r.sent<Packet_C2S_PassportGetTaskReward>().list, 1);
  EXPECT_FALSE(r.sees("passport.text27"));
  EXPECT_TRUE(r.tap("c450_1.png").tap("comfirm").answered().sees("征战沙场(0/3)"));

  const i64 gold = player::gold();
  EXPECT_TRUE(r.tap("passport.title1").sees("80/100"));
  r.tap("c09_1.png").snapshot("pass_side").tap("passport.text4").snapshot("pass_packs");
  r.tap("passport.text4_1").tap("comfirm").answered();
  EXPECT_EQ(gold - player::gold(), 300);
  EXPECT_TRUE(r.sees("Lv.4") && !r.waiting());
  EXPECT_TRUE(r.tap("passport.text29").answered().toasted("获得银币*40000"));
  EXPECT_EQ(Data::getGetState(Data::kOrdinary, 4), Data::kClaimed);

  r.tap("passport.title3").tap("passport.onekey.finish").tap("passport.finish.soon").tap("comfirm").answered();
  EXPECT_TRUE(r.sees("征战沙场(30/30)"));
  EXPECT_EQ(r.sent<Packet_C2S_PassportUseSecretorder>().list, 0u);

  EXPECT_TRUE(r.tap("passport.title1").sees("d1349.png"));
  EXPECT_FALSE(r.answer<Packet_S2C_PassportUpgradeByItem>(u32{1}).run(0.1).sees("d1349.png"));
}

TEST(SeasonPass, WhatHeDoesCountsForItsTasks) {
  Robot r;
  r.logIn().open("PassportTZDialog").answered();
  EXPECT_TRUE(r.tap("passport.title2").sees("训练武将(1/5)"));
  for (u32 general = 1; general <= 4; ++general) Packet_C2S_AddTrainGeneral::of(general, 0, 0, 0).send(), r.answered();
  r.tap("c52_1.png").open("PassportTZDialog").answered();
  EXPECT_TRUE(r.tap("passport.title2").sees("训练武将(5/5)"));
}

TEST(SeasonPass, AboveTheTableEveryFifthLevelGivesTheBigReward) {
  Robot r;
  setContent(r, R"({"limitLevel": [{"level": 12, "ordinaryReward": [[1, 0, 100]], "specialRewards": [[2, 0, 7]]},
                                   {"level": 5, "ordinaryReward": [[1, 0, 10]], "specialRewards": [[2, 0, 1]], "key": 1}],
    "specialSmallLevel": [{"ordinaryReward": [[3, 0, 1]]}], "specialBigLevel": [{"specialRewards": [[4, 0, 1]]}]})");
  EXPECT_EQ(Data::allLv, (std::vector{5, 12, -1, -5}));
  using Gains = std::map<std::string, i64>;
  EXPECT_EQ(Data::gainsBetween(10, 24), (Gains{{"银币", 100}}));
  EXPECT_EQ(Data::gainsBetween(24, 41), (Gains{{"军功", 6}, {"黄金", 8}, {"威望", 2}}));
  EXPECT_EQ(Data::gainsBetween(31, 39), (Gains{{"军功", 4}}));

  GlobelValue::s_passportInfo.level = 20;
  GlobelValue::s_passportInfo.rewardMark = 28;
  EXPECT_EQ(Data::getOverLvRewardNum(Data::kOrdinary, Data::kSmallKey), 4);
  EXPECT_EQ(Data::getOverLvRewardNum(Data::kSpecial, Data::kSmallKey), 6);
  EXPECT_EQ(Data::getOverLvRewardNum(Data::kOrdinary, Data::kBigKey), 2);
  GlobelValue::s_passportInfo.upgraded = 1;  // he has yet to claim what the order has opened
  EXPECT_EQ(Data::getOverLvRewardNum(Data::kSpecial, Data::kSmallKey), 6);
  EXPECT_EQ(Data::getGetState(Data::kSpecial, Data::kBigKey), Data::kClaimable);
  EXPECT_EQ(Data::getLvUpGoldNeed(10), 3000);
  GlobelValue::s_passportInfo.rewardMark = 39;
  EXPECT_EQ(Data::getGetState(Data::kOrdinary, Data::kSmallKey), Data::kAhead) << "the twentieth gives the big one";
}

TEST(SeasonPass, WhoHasClaimedAllIsNotToldThatHeHasJustClaimed) {
  Robot r;
  r.logIn().open("PassportTZDialog").answered().tap("c09_1.png").tap("passport.text29").answered().run(0.1);
  EXPECT_TRUE(r.toasted("passport.text35"));
  EXPECT_FALSE(r.toasted("passport.text34"));
}

TEST(SeasonPass, TheArrowTurnsNoPageThatIsTheSameAgain) {
  Robot r;
  r.logIn().open("PassportTZDialog").answered().tap("c509_1.png").tap("c509_1.png").tap("c508_1.png");
  EXPECT_TRUE(r.sees("40000")) << "the first page";
}

TEST(SeasonPass, TheAdvancedOrderMakesRoomForWhatItHasBrought) {
  Robot r;
  r.logIn().open("PassportTZDialog").answered();
  auto state = GlobelValue::s_passportInfo;
  GlobelValue::s_passportInfo.upgraded = 0;
  r.open("PassportAdvanceLayer").tap("d1355.png");
  state.upgraded = 1;
  EXPECT_FALSE(r.answer(state).run(0.1).sees("d1355.png"));
  EXPECT_EQ(r.java().timesCalled("payFromSdk"), 1);
}

TEST(SeasonPass, ALevelThatComesUnderTheQuestionIsPaidOnce) {
  using Order = Packet_C2S_PassportBuyLevel;
  Robot r;
  r.logIn().withhold<Order>().open("PassportTZDialog").answered().tap("c09_1.png");
  r.tap("passport.text4").tap("passport.text4_1").tap("comfirm").run(7.5, 0.1);
  r.tap("passport.text4").tap("passport.text4_1");
  answersCome<Order>(r).tap("comfirm");
  EXPECT_EQ(r.timesSent<Order>(), 1);
  EXPECT_TRUE(r.run(0.6).asked()) << "he may want more";
  r.tap("comfirm");
  EXPECT_EQ(r.timesSent<Order>(), 2);
}

TEST(SeasonPass, BothTasksAreMarkedThoughTheFirstAnswerComesAfterTheSecondClaim) {
  using Claim = Packet_C2S_PassportGetTaskReward;
  Robot r;
  r.logIn().withhold<Claim>().open("PassportTZDialog").answered().tap("passport.title2");
  Packet_S2C_PassportDaylyTaskInfo list;
  list.tasks = {{1, 3}, {2, 5}};
  r.answer(list).run(0.2).tapTag(1).run(7.5, 0.1).tapTag(2);
  EXPECT_FALSE(answersCome<Claim>(r).sees("passport.text27"));
}

TEST(SeasonPass, RewardsAreToldThoughHeHasLeftBeforeTheAnswer) {
  Robot r;
  r.logIn().open("PassportTZDialog").answered().tap("c09_1.png").tell([](Reply& reply) {
    Packet_S2C_PassportInfo pass = GlobelValue::s_passportInfo;
    pass.rewardMark = 0;
    reply(pass);
  });
  r.withhold<Packet_C2S_PassportGetLevelReward>().tap("passport.text29").tap("c52_1.png");
  EXPECT_TRUE(r.answer<Packet_S2C_PassportGetLevelReward>(u32{6}).run(0.1).toasted("获得银币*60000"));
}

TEST(SeasonPass, ProgressThatIsToldUnaskedShowsInTheOpenTab) {
  Robot r;
  r.logIn().open("PassportTZDialog").answered().tap("passport.title2").run(0.2);
  Packet_S2C_PassportDaylyTaskInfo list;
  list.tasks = {{2, 4}};
  EXPECT_TRUE(r.answer(list).run(0.2).sees("训练武将(4/5)"));
}

TEST(SeasonPass, ATaskThatIsDoneWhileHeIsAskedIsNeitherReplacedNorPaidFor) {
  Robot r;
  r.logIn().open("PassportTZDialog").answered().tap("passport.title2").run(0.2);
  GlobelValue::s_passportInfo.secretOrders = 1;
  Packet_S2C_PassportDaylyTaskInfo underWay, done;
  underWay.tasks = {{2, 4}};
  done.tasks = {{2, 5}};
  r.answer(underWay).run(0.2).tap("c450_1.png").answer(done).run(0.2).tap("comfirm").answered();
  r.answer(underWay).run(0.2).tap("passport.onekey.finish").tap("passport.finish.soon");
  r.answer(done).run(0.2).tap("comfirm").answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_PassportRefreshDailyTask>(), 0);
  EXPECT_EQ(r.timesSent<Packet_C2S_PassportUseSecretorder>(), 0);
}

TEST(SeasonPass, OpensWithoutLevelsAndSkipsAnUnknownTask) {
  Robot r;
  setContent(r.logIn(), "{}");
  r.open("PassportTZDialog").answered().tap("c509_1.png").tap("c09_1.png");
  EXPECT_TRUE(r.sees("passport.next.speacialReward"));
  Packet_S2C_PassportDaylyTaskInfo list;
  list.tasks = {{999, 1}, {2, 4}};
  EXPECT_TRUE(r.answer(list).tap("passport.title2").sees("训练武将(4/5)"));
}

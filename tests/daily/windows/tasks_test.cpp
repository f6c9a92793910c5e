#include "protocol/requests/tasks.h"

#include "config/lookups/city_lookups.h"
#include "host/server/samples/deeds.h"
#include "platform/threads.h"
#include "protocol/daily_rewards.h"
#include "protocol/requests/account.h"
#include "protocol/requests/ancient_city.h"
#include "protocol/requests/campaign.h"
#include "protocol/requests/cross_server.h"
#include "protocol/requests/family.h"
#include "protocol/requests/generals.h"
#include "protocol/requests/sea.h"
#include "protocol/tasks.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "state/window_statics.h"
#include "support/late_answers.h"
#include "support/tables.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/widgets/tooltip.h"

namespace {

Robot& awaiting(Robot& r, const char* word) {
  EXPECT_TRUE(r.answered().untilSees(word)) << word;
  return r;
}

TEST(MainTasks, OneIsAcceptedAchievedAndDrawnOnce) {
  Robot r;
  awaiting(r.enterCity().tap("f60.png"), "初掌城池").tap("dialog.maintask.label6");
  EXPECT_EQ(r.sent<Packet_C2S_AcceptMainTask>().taskId, 101);
  EXPECT_FALSE(r.sees("dialog.maintask.label7")) << "his city has the level already";

  r.withhold<Packet_C2S_DrawMainTaskReward>();
  r.tap("dialog.maintask.label5").tap("dialog.maintask.label5").tap("招兵买马");
  EXPECT_EQ(r.timesSent<Packet_C2S_DrawMainTaskReward>(), 1);
  r.withhold<Packet_C2S_DrawMainTaskReward>(false);
  Packet_C2S_DrawMainTaskReward::of(101).send();
  EXPECT_TRUE(r.answered().toasted("银币*2000"));
  EXPECT_TRUE(r.sees("乘胜追击") && r.sees("兴修学宫"));
  EXPECT_FALSE(r.sees("初掌城池"));
}

TEST(MainTasks, FullStoresRefuseOnlySilver) {
  Robot r;
  r.logIn().withhold<Packet_C2S_LoadMainTask>().withhold<Packet_C2S_DrawMainTaskReward>().open("CCMainTaskDialog");
  Packet_S2C_LoadMainTask story;
  story.tasks = {{110, 1, 2}, {101, 1, 2}};  // 50 gold, 2000 silver
  r.answer(story).run(1);
  GlobelValue::charInfo.silver = INT64_MAX / 2;
  for (const auto& [task, draws] : {std::pair{"初掌城池", 0}, {"五虎成军", 1}}) {
    r.tap(task).tap("dialog.maintask.label5").run(0.1);
    EXPECT_EQ(r.timesSent<Packet_C2S_DrawMainTaskReward>(), draws) << task;
  }
}

TEST(MainTasks, OneThatIsTakenAgainIsTaken) {
  Robot r;
  r.logIn([](Lord& lord) { lord.passed.clear(); }).enterCity().tap("f60.png").answered().run(1).forgetSent();
  for (const char* step : {"dialog.maintask.label6", "dialog.maintask.label7", "dialog.maintask.label6"})
    r.tap("讨伐黄巾").tap(step).run(3);
  EXPECT_EQ(r.timesSent<Packet_C2S_AcceptMainTask>(), 2);
}

TEST(TargetTasks, TheFirstVictoryHasToBeWon) {
  Robot r;
  r.logIn([](Lord& lord) { lord = Lord::newcomer(1, "玄德", 1); });
  Packet_C2S_KeepActive().send();
  r.answered();
  EXPECT_EQ(GlobelValue::targetTask.tasks.at(1).taskState, 0);
}

TEST(TargetTasks, AGoalLeadsToItsFeatureAndAReachedOnePays) {
  Robot r;
  r.logIn([](Lord& lord) { lord.levels[0] = 90; }).enterCity();
  threads::refuseToStart(true);
  r.tap("f150_1.png");
  threads::refuseToStart(false);
  r.tap("targettask.getgift").answered();
  EXPECT_TRUE(r.toasted("铁剑*1,军功*50"));
  r.run(1).tap("f150_1.png").tap("训练武将").snapshot("goal").tap("前往训练").answered();
  EXPECT_TRUE(catalogue::isOpen("CCTrainDialog"));
  EXPECT_FALSE(catalogue::isOpen("TargetTaskDialog"));
}

TEST(DailyTasks, FinishedOnesLeadAndPayDoubleForGold) {
  Robot r;
  awaiting(r.logIn([](Lord& lord) { lord.character.gold = 19; }).open("CCNewDaylyTaskDialog"), "5/5");
  r.tap("c206_1.png").answered().tapAt({650, 372});
  EXPECT_TRUE(r.toasted("rider.label.goldNotEnough"));
  r.tell([](Reply& reply) { reply.lord.character.gold = 20; }).tapAt({650, 372}).answered();
  EXPECT_EQ(r.allSent<Packet_C2S_DrawNewDayTaskReward>().at(0).taskType, 1u);
  EXPECT_TRUE(r.toasted("银币*4000"));
  EXPECT_FALSE(r.answered().sees("征战 3 次"));

  r.tapAt({650, 132}).answered();
  EXPECT_TRUE(catalogue::isOpen("CCTrainDialog"));
  EXPECT_FALSE(catalogue::isOpen("CCNewDaylyTaskDialog"));
}

TEST(DailyTasks, WhatTheyAskForCounts) {
  Robot r;
  r.logIn();
  Packet_C2S_AncientCitySweep().send();
  Packet_C2S_BosomFriendTalk::of(1u).send();
  Packet_C2S_CrossServerWorldBossAttack().send();
  Packet_C2S_SeaAggressionAttackPirate().send();
  Packet_C2S_AddTrainGeneral::of(1u).send();
  r.answered().open("CCNewDaylyTaskDialog").answered();
  std::set<u32> undone;
  for (const NewDayTask& task : GlobelValue::s_LoadNewDayTask.tasks) {
    if (task.progress <
        CityLookups::getTaskInfoByTypeAndLevel(250).find("taskType", int(task.taskType)).integer64("targetNum"))
      undone.insert(task.taskType);
  }
  EXPECT_TRUE(undone.empty()) << *undone.begin();
}

TEST(DailyTasks, EveryBattleOfACampaignCounts) {
  Robot r;
  r.logIn([](Lord& lord) { lord.kept<Deeds>().done = {}; });
  Packet_C2S_RequestBattleHard_PVE::of(37u, 201u, false).send();
  Packet_C2S_EliteInstanceAttack::of(2u, false).send();
  Packet_C2S_StartMutiNpcBattle::of(8).send();
  Packet_C2S_Repeated_Battle_PVE::of(0, 36u, 2002u, 4u).send();
  r.answered();
  EXPECT_EQ(r.lord().kept<Deeds>().done[Deed::Battle], 7);
}

TEST(DailyTasks, AClaimLeavesTheListWhereHeHasScrolledTo) {
  Packet_S2C_LoadNewDayTask today;
  today.tasks = {{1, 99}, {6, 99}, {7, 99}, {10, 99}};
  Robot r;
  r.logIn().withhold<Packet_C2S_LoadNewDayTask>().open("CCNewDaylyTaskDialog");
  awaiting(r.answer(today), "5/5").drag({300, 100}, {300, 200}).run(1);
  const float place = r.find<ListView>()->contentOffset().y;
  r.tapAt({650, 90}).answered().answer(today).run(0.2);
  EXPECT_EQ(r.timesSent<Packet_C2S_DrawNewDayTaskReward>(), 1);
  EXPECT_EQ(r.find<ListView>()->contentOffset().y, place);
}

TEST(DailyTasks, AClaimIsToldThoughAListCameLate) {
  Packet_S2C_LoadNewDayTask today;
  today.tasks = {{1, 99}, {6, 99}, {7, 99}};
  Robot r;
  r.logIn().withhold<Packet_C2S_LoadNewDayTask>().open("CCNewDaylyTaskDialog");
  awaiting(r.answer(today), "5/5").tapAt({650, 372}).answered().run(31);
  r.withhold<Packet_C2S_DrawNewDayTaskReward>().tapAt({650, 252}).answer(today).run(0.2);
  r.answer<Packet_S2C_DrawNewDayTaskReward>(r.sent<Packet_C2S_DrawNewDayTaskReward>().taskType, u8{1}).run(0.1);
  EXPECT_TRUE(r.toasted("银币*1500"));
}

TEST(DailyTasks, LateClaimsAreEachToldThoughHeHasLeft) {
  Packet_S2C_LoadNewDayTask today;
  today.tasks = {{1, 99}, {6, 99}, {7, 99}};
  Robot r;
  r.logIn().withhold<Packet_C2S_LoadNewDayTask>().withhold<Packet_C2S_DrawNewDayTaskReward>();
  awaiting(r.open("CCNewDaylyTaskDialog").answer(today), "5/5").tapAt({650, 372}).run(7.5, 0.1).tapAt({650, 252});
  r.run(7.5, 0.1).tap("c52_1.png");
  EXPECT_FALSE(catalogue::isOpen("CCNewDaylyTaskDialog"));
  EXPECT_EQ(answersCome<Packet_C2S_DrawNewDayTaskReward>(r).toasts().size(), 2u);
}

TEST(DailyTasks, TheOlderSingleTaskIsBoughtAndDrawn) {
  Robot r;
  awaiting(r.logIn().open("CCDaylyTaskDialog"), "1/3").tap("dialog.task.finish").tap("comfirm").answered();
  awaiting(r.tap("c52_1.png").open("CCDaylyTaskDialog"), "3/3");
  EXPECT_TRUE(r.tap("dialog.maintask.label5").answered().toasted(strf("银币*%d", 20 * r.lord().cityLevel())));
  EXPECT_TRUE(r.sees("厉兵秣马") && r.sees("0/3"));

  const u64 gold = r.lord().character.gold;
  EXPECT_FALSE(r.tap("dialog.task.updata").answered().asked()) << "the first other task is free";
  EXPECT_EQ(r.lord().character.gold, gold);
  r.tap("dialog.task.updata").tap("comfirm").answered();
  EXPECT_EQ(r.lord().character.gold, gold - 10);
}

Robot& openActiveness(Robot& r) { return r.enterCity().tap("f101_1.png").tap("maincity.checkin.text0").answered(); }

std::vector<u32> claimedTasks(Robot& r) {
  std::vector<u32> idents;
  for (const auto& claim : r.allSent<Packet_C2S_VitalityGetReward>()) idents.push_back(claim.taskId);
  return idents;
}

TEST(Activeness, ThePlayerChecksInAndOneKeyClaimsEverythingOnce) {
  Robot r;
  EXPECT_TRUE(openActiveness(r).press({520, 385}).snapshot("box").find<CCDescriptionLayer>()->visible());
  EXPECT_FALSE(r.lift().find<CCDescriptionLayer>()->visible());
  r.tap("c400_1.png").tap("c397_1.png").answered();
  EXPECT_TRUE(r.sees(gameText("dailyactive.text10", 4)));
  r.tap("c52_1.png").tap("dialog.achievement.oneKeyGet").tap("dialog.achievement.oneKeyGet");
  r.run(1).answered().tap("dialog.achievement.oneKeyGet").answered();
  EXPECT_EQ(claimedTasks(r), (std::vector<u32>{3, 2}));
  EXPECT_EQ(r.timesSent<Packet_C2S_TakeVitalityReward>(), 3);
  EXPECT_EQ(r.timesSent<Packet_C2S_Checkin>(), 1);
  EXPECT_TRUE(r.sees("60"));
  EXPECT_TRUE(r.open("CCDailyActiveLayer").sees("11:59:")) << "the day ends at midnight";
}

TEST(Activeness, ADoubledRewardCostsTheGoldThatItsTickNames) {
  Robot r;
  openActiveness(r).tap("c206_3.png").answered().tell([](Reply& reply) { reply.lord.character.gold = 19; });
  EXPECT_TRUE(r.tap("dailyactive.text7").toasted("goldNotEnough"));
  const u64 gold = r.tell([](Reply& reply) { reply.lord.character.gold = 99; }).lord().character.gold;
  r.tap("dailyactive.text7").answered();
  EXPECT_EQ(claimedTasks(r).size(), 1u);
  EXPECT_EQ(r.lord().character.gold, gold - 20);
}

TEST(Activeness, ATaskBringsWhatItsRowNames) {
  Robot r;
  r.logIn([](Lord& lord) { lord.levels[player::kMainBuilding] = 180; });
  EXPECT_TRUE(openActiveness(r).sees("9000"));
  const i64 silver = player::silver();
  r.tap("dailyactive.text7").answered().tap("dailyactive.text7").answered();
  EXPECT_EQ(player::silver() - silver, 9000) << "the other one brings gold";
}

TEST(Activeness, OneKeyFollowsAReplacedListAndMindsTheDoubleReward) {
  Robot r;
  openActiveness(r).withhold<Packet_C2S_VitalityGetReward>().tap("dialog.achievement.oneKeyGet");
  Packet_C2S_LoadVitality().send();
  r.answered().run(0.2);
  EXPECT_EQ(claimedTasks(r), std::vector<u32>{3});

  // The server reports the task paid, but goes on listing it.
  Packet_S2C_LoadNewDayTask doubled;
  doubled.doubleReward = 1;
  r.tell([](Reply& reply) { reply.lord.character.gold = 19; })
      .answer(doubled)
      .answer<Packet_S2C_VitalityRewardGet>()
      .run(0.3)
      .answered();
  EXPECT_EQ(claimedTasks(r), std::vector<u32>{3});
  EXPECT_TRUE(r.toasted("goldNotEnough"));
  EXPECT_EQ(r.timesSent<Packet_C2S_Checkin>(), 1);
}

TEST(Activeness, OneKeyGoesOnAfterAStateThatComesTooLate) {
  Robot r;
  openActiveness(r).withhold<Packet_C2S_LoadVitality>().tap("dialog.achievement.oneKeyGet").run(31, 0.5);
  r.withhold<Packet_C2S_VitalityGetReward>().tap("dialog.achievement.oneKeyGet").run(0.2);
  Packet_S2C_VitalityInfo done = GlobelValue::vitalityInfo;
  for (VitalityItem& task : done.items) task.doneCount = 255;
  r.answer(done).run(0.3);
  EXPECT_EQ(r.timesSent<Packet_C2S_Checkin>(), 0);
  r.answer<Packet_S2C_VitalityRewardGet>().run(0.3).answer(done).run(0.3);
  EXPECT_EQ(r.timesSent<Packet_C2S_Checkin>(), 1);
}

TEST(Activeness, AClaimByHandDoesNotWakeAOneKeyRunThatWasRefused) {
  Robot r;
  openActiveness(r).withhold<Packet_C2S_VitalityGetReward>().tap("dialog.achievement.oneKeyGet").run(7.2, 0.1);
  r.withhold<Packet_C2S_VitalityGetReward>(false).tap("dailyactive.text7").answered();
  EXPECT_EQ(claimedTasks(r).size(), 2u);
  EXPECT_EQ(r.timesSent<Packet_C2S_TakeVitalityReward>() + r.timesSent<Packet_C2S_Checkin>(), 0);
}

TEST(Activeness, WhatIsTakenWhileTheStateIsOnItsWayStaysTaken) {
  Robot r;
  r.logIn();
  const Packet_S2C_VitalityInfo before = GlobelValue::vitalityInfo;
  for (const char* window : {"CCDailyActiveLayer", "CCVitalityDialog"}) {
    r.withhold<Packet_C2S_LoadVitality>().open(window).run(0.2);
    const bool page = catalogue::isOpen("CCDailyActiveLayer");
    const Vec box = page ? Vec{220, 385} : Vec{60, 50};
    r.tapAt(box).answer(before).run(0.2).tapAt(box).run(0.2).tapAt(box);
    EXPECT_EQ(r.timesSent<Packet_C2S_TakeVitalityReward>(), 1) << window;
    r.tap("c52_1.png").forgetSent();
  }
}

TEST(Activeness, WhoeverOpensItBeforeTheCityHasItsAnswerTakesABoxOnce) {
  constexpr Vec kBox{220, 385};
  Robot r;
  r.logIn();
  const Packet_S2C_VitalityInfo before = GlobelValue::vitalityInfo;
  openActiveness(r.withhold<Packet_C2S_LoadVitality>());
  r.answer(before).run(0.2).tapAt(kBox).run(0.2);  // the city's answer
  r.answer(before).run(0.2).tapAt(kBox).run(0.2);  // its own
  EXPECT_EQ(r.timesSent<Packet_C2S_TakeVitalityReward>(), 1);
}

TEST(Achievements, OneTapClaimsWhatIsDueAndAStageLeadsToItsMap) {
  Robot r;
  r.logIn([](Lord& lord) { lord.passed[36] = {2001, 2002, 2003, 2004}; });
  r.enterCity().tap("f101_1.png").tap("maincity.checkin.text2").answered().run(0.2);
  EXPECT_TRUE(r.sees("80%") && r.sees(" 5/5") && r.sees(" 3/5") && r.sees("0/5"));
  r.tap("dialog.achievement.get").run(0.5).answered().tap("dialog.achievement.get");
  const auto claims = r.allSent<Packet_C2S_DrawAchievementReward>();
  ASSERT_EQ(claims.size(), 3u);
  EXPECT_EQ(std::pair(claims[0].needScore, claims[2].needScore), std::pair(50u, 150u));
  EXPECT_TRUE(r.sees("锐士勋章"));  // it comes with the first reward
  r.tap("c52").snapshot("achievements").tap("边章").settle();
  EXPECT_TRUE(runningSceneIs("CCGameCampainSence"));
}

TEST(Achievements, AtSeaLeadToTheSea) {
  constexpr int kOnLand = 36;
  Robot r;
  r.logIn([](Lord& lord) { lord.character.currentInstanceId = kOnLand; });
  tables::put(XML_NAME::CampaignCfg, R"(<C><Campaign ident="54" name="江夏水战" type="2" mapId="54" bindObjectId="0">
      <Achievement passScore="100"><Record objectId="541" rankType="3"/></Achievement></Campaign></C>)");
  GlobelValue::charInfo.openInstanceIds = {kOnLand, 54};
  EXPECT_FALSE(r.open("CCAchievementDialog").answered().sees("江夏水战"));
  r.tap("c52_1.png").open("CCSeaCityScene").settle().answered();
  EXPECT_TRUE(r.open("CCAchievementDialog").answered().sees("江夏水战"));
  r.answered().tap("陈就").settle().answered().run(1.1);
  EXPECT_EQ(player::lastStage(), kOnLand) << "the way back to his last campaign on land stays";
}

}  // namespace

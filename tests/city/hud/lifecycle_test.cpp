#include "fixture.h"
#include "protocol/beauties.h"
#include "protocol/pay_activities.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/family.h"
#include "protocol/world_boss.h"
#include "protocol/world_city.h"
#include "protocol/world_city_battle.h"
#include "state/activity_logs.h"
#include "state/play_time.h"
#include "state/window_statics.h"

namespace {

TEST_F(HudTest, TheBackKeyAsksOnceAndQuits) {
  arrive(10);
  r.back().back();
  EXPECT_EQ(r.all<CCOKDialog>().size(), 1u);
  r.tap("cancel");
  EXPECT_FALSE(director().ended());
  r.back().tap("comfirm");
  EXPECT_TRUE(director().ended());
}

TEST_F(HudTest, TheBackKeyIsLeftToAnSdkThatWantsIt) {
  G::current_chanel_flag = "360tg";
  r.java().answer("isSdkLogoutEnd", "true");
  arrive(10);
  r.back();
  EXPECT_FALSE(r.asked());
  EXPECT_EQ(r.java().timesCalled("logoutFromSdk"), 1);
  EXPECT_EQ(r.java().lastTexts("sendExtInfoToServer").back(), "4");
}

TEST_F(HudTest, EachOfTwoWarningsGetsItsOwnAnswer) {
  G::s_crossServerPlunderWarGetServerTimer.battleEnd = inTwoHours();
  G::s_crossServerPlunderWarStatus.status = 0;
  G::s_crossServerWorldBossStatus.status = 2;
  arrive(125);
  ASSERT_EQ(r.all<CCOKDialog>().size(), 2u);
  r.tap("cancel");
  EXPECT_TRUE(G::s_crossServerPlunderNeedShowTip && !G::s_crossServerWorldBossNeedShowTip);
  r.tap("comfirm");
  EXPECT_TRUE(opened("CCCrossPlunderDialog") && !opened("WorldBossBattle"));
  arrive(125);
  EXPECT_FALSE(r.asked());

  G::s_crossServerWorldBossNeedShowTip = true;
  arrive(125);
  r.tap("comfirm");
  EXPECT_TRUE(opened("WorldBossBattle"));
}

TEST_F(HudTest, ThePlunderWarningWaitsForTheMainCity) {
  Answers::shared().raise(Packet_S2C_CrossServerPlunderWarBattleStart::kId);
  arrive(90, make<Scene>(), "CWorldScene");
  EXPECT_FALSE(poll().asked());
  arrive(90);
  EXPECT_TRUE(poll().sees("crossplunder.warn1"));
  r.tap("comfirm");
  G::s_crossServerPlunderNeedShowTip = true;
  Answers::shared().raise(Packet_S2C_CrossServerPlunderWarBattleStart::kId);
  EXPECT_FALSE(poll().asked()) << "while the plunder's window is open";
}

TEST_F(HudTest, ARunningCityBattleIsOfferedOncePerLogin) {
  G::s_cityDefenseBattleStatus.status = 0;
  arrive(80);
  EXPECT_FALSE(r.asked() || r.timesSent(923));
  arrive(81);
  r.tap("cities.battle.text90_1");
  EXPECT_EQ(r.timesSent(923), 2);
  EXPECT_TRUE(r.waiting());
  arrive(81);
  EXPECT_FALSE(r.asked());
}

TEST_F(HudTest, ACityBattleThatBeginsLaterIsJoinedByItselfIfSoSet) {
  G::s_isAutoEnterCityBattle = true;
  arrive(81);
  G::s_cityDefenseBattleStatus.status = 0;
  Answers::shared().raise(Packet_S2C_CityDefenseBattleFormation::kId);
  EXPECT_FALSE(poll().asked());
  EXPECT_EQ(r.timesSent(923), 1);
}

TEST_F(HudTest, NewsThatCameBeforeTheHudWaitsForItsScene) {
  for (u32 id : {3141, 3328, 3336}) Answers::shared().raise(id);
  G::s_worldCityPlayerInfo.masterId = 1;
  G::s_announcement.type = 4;
  G::s_announcementInfo.endTime = G::s_activityPatFaceInfo.endTime = inTwoHours();
  G::s_activityPatFaceInfo.activityType = 74;
  const Texts windows{"CityBattleResultDialog", "WarFightReward", "NewGameAccouncementDialog", "PatFaceDialog"};
  arrive(10);
  for (const auto& window : windows) EXPECT_FALSE(opened(window)) << window;
  poll();
  for (const auto& window : windows) EXPECT_TRUE(opened(window)) << window;
  EXPECT_TRUE(r.sees("worldfight.label.text331"));
}

TEST_F(HudTest, ARewardOfTheWorldWarBringsNoEmptyResult) {
  arrive(10);
  r.answer<Packet_S2C_WorldCityRewardIndex>(1u, 3u, 1u, 100u);
  poll();
  EXPECT_FALSE(opened("WarFightReward"));
}

TEST_F(HudTest, TheWorldWarsStartLeadsToItsMap) {
  arrive(10);
  r.answer<Packet_S2C_WorldCityStart>();
  poll().tap("comfirm");
  EXPECT_TRUE(opened("WarFightScene"));
}

TEST_F(HudTest, TheChallengeCupRemindsOnce) {
  CitySceneStatics::m_isEnterFinish = G::isAutoRemind = G::s_isChallenge = true;
  arrive(60);
  poll().tap("dailyactive.text8");
  EXPECT_TRUE(opened("CCChallengeCupDialog"));
  arrive(60);
  EXPECT_FALSE(poll().asked());
}

TEST_F(HudTest, ArrivingBringsWhatIsDue) {
  const Texts due{"CAssistantListennerLayer", "RedBeautyWelcomeLayer", "CCResStorageDialog", "GameTimeLimitDialog"};
  arrive(19);
  EXPECT_TRUE(opened("NewBieGuideDialog") && opened("TargetTaskControl"));
  for (const auto& window : due) EXPECT_FALSE(opened(window)) << window;
  ResStorageStatics::shouldAutoPopUp = PlayTimeStatics::isTimeLimit = true;
  arrive(110);
  for (const auto& window : due) EXPECT_TRUE(opened(window)) << window;
}

TEST(Hud, ATinyScreenGetsNoGuide) {
  OnMap map({.window = {480, 320}});
  map.arrive(1);
  EXPECT_FALSE(map.opened("NewBieGuideDialog"));
}

TEST_F(HudTest, TheWifeIsLoadedFromTheLevelOfMarriage) {
  G::bosomFriendSysInfo.wifeId = 9;
  arrive(119);
  EXPECT_EQ(G::bosomFriendSysInfo.wifeId, 0u);
  arrive(120);
  r.answer<Packet_S2C_BosomFriendSysInfo>(u32{9}, u32{0}).frame();
  EXPECT_EQ(r.sent<Packet_C2S_BosomFriendPersonalInfo>().beautyId, 9u);
}

TEST_F(HudTest, TheDialGoesOnForExactlyTheDrawsThatAreLeft) {
  G::s_isAutoOpenBox = true;
  G::s_autoOpenBoxTimes = 2;
  G::g_activitySpinWin.type = 7;
  G::saveReword = {{"银币", "50"}};
  Answers::shared().raise(Packet_S2C_ActivityRotaryDrawThird::kId);
  arrive(30);
  EXPECT_EQ(poll().timesSent(717), 1);
  EXPECT_EQ(r.sent<Packet_C2S_ActivityRotaryDraw>().activityId, 7u);
  for (int draw = 0; draw < 2; ++draw) r.answer<Packet_S2C_ActivityRotaryDraw>(u32{0}, u32{0}).run(0.1);
  EXPECT_EQ(poll().timesSent(717), 2);
  const Texts told(2, gameText("lucydial.getreward") + "银币 * 50");
  EXPECT_EQ(r.toasts(), told);
  EXPECT_EQ(SevenSpinLog::spin_logs, told);
}

TEST_F(HudTest, TheSevenDayDialRestsWhileADialIsOpen) {
  G::s_isAutoOpenSevenBox = G::s_isInLucyDialog = true;
  G::s_autoOpenBoxTimes = 1;
  arrive(30);
  EXPECT_EQ(poll().timesSent(719), 0);
  G::s_isInLucyDialog = false;
  EXPECT_EQ(poll().timesSent(719), 1);
}

TEST_F(HudTest, ShakesGoOnUntilOneIsRefusedAndDoNotComeBack) {
  G::s_isAutoRider = true;
  G::s_autoRiderTimes = 5;
  arrive(30);
  r.answer<Packet_S2C_ActivityShake>(u16{1}, u32{100}, u16{3}, u32{20}, u16{2}).run(0.1);
  EXPECT_TRUE(r.toasted("银币*200") && r.toasted("军功*40"));
  r.answer<Packet_S2C_ShakeFailed>();
  EXPECT_EQ(poll().timesSent(834), 2);
  arrive(30);
  EXPECT_EQ(poll().timesSent(834), 2);
}

}  // namespace

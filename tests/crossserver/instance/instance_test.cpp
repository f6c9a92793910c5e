#include "crossserver/instance/instance_team.h"
#include "host/server/sample.h"
#include "protocol/cross_instance.h"
#include "protocol/requests/cross_server.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/robot.h"
#include "support/window_tour.h"
#include "ui/entries/entries.h"
#include "ui/kit/navigation.h"

namespace {

void joinTeam(Robot& r, const std::string& window = "") {
  if (window == "CCEnterAncientBattleDialog") return;
  Packet_C2S_CrossInstanceEnter().send();
  Packet_C2S_CrossInstanceLookUp::of(0).send();
  r.answered();
}

TEST(Instance, TheLordIsMatchedWinsAStageAndSeesHisRewards) {
  Robot r;
  r.enterCity();
  enter(Feature::AncientBattle, r.scene());  // as the HUD's hidden icon would
  r.run(0.2).tap("d960.png").answered();
  EXPECT_TRUE(r.sees("正在匹配 3/3"));
  ASSERT_TRUE(r.untilSees("0/6", 3) && r.untilSees("祖逖", 3));
  r.run(0.2).tapAt({190, 230});
  EXPECT_EQ(r.timesSent<Packet_C2S_CrossInstanceLookUp>(), 0);
  r.tapAt({80, 120}).answered().run(0.2).tapAt({395, 240}).run(0.1);
  EXPECT_TRUE(r.sees("800000"));
  const i64 silver = r.lord().owns(1);
  r.tapAt({635, 390}).run(0.1).tap("d981.png");
  ASSERT_TRUE(r.until([] { return runningSceneIs("CCPersonerBattleScene"); }, 3));
  goBack();
  ASSERT_TRUE(r.untilSees("dialog.ancientBattle.text23", 3));
  r.run(4.5).tapAt({650, 445}).snapshot("instance_rewards");
  EXPECT_TRUE(r.sees("1/6") && r.sees(strf("银币*%d", 20 * r.lord().cityLevel())) && r.sees("橙晶*2"));
  EXPECT_EQ(r.lord().owns(1), silver + 20 * r.lord().cityLevel());
}

TEST(Instance, NoticesThatComeTogetherAreAllBookedAndUnknownStagesIgnored) {
  Robot r;
  joinTeam(r.logIn());
  r.open("CCAncientBattleDialog");
  Packet_S2C_CrossInstanceBattleResultNotice notice;
  notice.resultKind = 3;
  notice.teamReward = 1;
  notice.specialRewardIndex = -1;
  notice.playerId = 7001;
  notice.serverId = "s2";
  for (u32 stage : {0, 1, 40})
    r.answer<Packet_S2C_CrossInstanceBattleResultNotice>((notice.stageIndex = stage, notice));
  r.run(0.3);
  EXPECT_TRUE(r.sees("2/6"));
  EXPECT_EQ(GlobelValue::s_crossInstanceBattleReward.rewardFlags, 3u);
  EXPECT_EQ(GlobelValue::s_crossInstanceTeamReward["橙晶"], 6);
}

TEST(Instance, AStageThatIsTappedWhileAnotherIsLookedUpOpensNoSecondWindow) {
  Robot r;
  joinTeam(r.logIn());
  GlobelValue::s_crossInstancePlayerInfo.players[0].memberProgress = 2;
  r.open("CCAncientBattleDialog").run(0.2).withhold<Packet_C2S_CrossInstanceLookUp>().forgetSent();
  r.tapAt({80, 120}).tapAt({190, 230});
  EXPECT_EQ(r.timesSent<Packet_C2S_CrossInstanceLookUp>(), 1);
}

TEST(Instance, AStageShowsWhomTheServerWillLetHimFight) {
  Robot r;
  joinTeam(r.logIn());
  GlobelValue::s_crossInstancePlayerInfo.players[0].memberProgress = 2;
  r.open("CCAncientBattleDialog").run(0.2).withhold<Packet_C2S_CrossInstanceLookUp>();
  r.tapAt({80, 120}).run(5.5, 0.1).tapAt({190, 230});
  Packet_S2C_CrossInstanceLookup told = GlobelValue::s_crossInstanceLookup;
  for (u32 stage : {0, 1}) {
    for (auto& enemy : told.enemies) enemy.playerName = stage ? "second" : "first";
    r.answer((told.stageIndex = stage, told)).run(0.3);
  }
  EXPECT_TRUE(r.sees("second") && !r.sees("first"));
}

TEST(Instance, AStagePaysOnceADay) {
  Robot r;
  joinTeam(r.logIn());
  const i64 silver = r.lord().owns(1);
  for (int run = 0; run < 2; ++run) {
    Packet_C2S_CrossInstanceAttack::of(0).send();
    r.answered();
  }
  EXPECT_EQ(r.lord().owns(1), silver + 20 * r.lord().cityLevel());
}

TEST(Instance, AHigherVipLevelMultipliesTheRewards) {
  for (const auto& [vip, factor] : {std::pair{6, 1}, {7, 2}, {11, 2}, {12, 3}}) {
    EXPECT_EQ(crossserver::instance::vipFactor(vip), factor) << vip;
  }
}

TEST(Instance, ALostFightIsBoughtAgainOnce) {
  Robot r;
  joinTeam(r.logIn());
  GlobelValue::s_crossInstanceLookup.enemies[0].enemyState = 2;
  GlobelValue::s_crossInstancePlayerInfo.boughtAttacks = 4;
  r.withhold<Packet_C2S_CrossInstanceBuyTimes>().open("CCAncientBattleItemDialog").tap("d1072.png");
  EXPECT_TRUE(r.sees("花费100黄金") && !r.sees("d981.png"));
  r.tap("comfirm").tap("d1072.png");
  EXPECT_FALSE(r.asked());
  EXPECT_EQ(r.timesSent<Packet_C2S_CrossInstanceBuyTimes>(), 1);
  r.answer<Packet_S2C_CrossInstanceBuyTimes>(u32{0}, u32{5}).run(0.3);
  EXPECT_TRUE(r.toasted("dialog.ancientBattle.text36") && !r.sees("d1072.png"));
}

TEST(Instance, WhoeverFightsWithoutEquipmentHasSaidSo) {
  Robot r;
  joinTeam(r.logIn([](practice::Lord& lord) { lord.bag.clear(); }));
  r.open("CCAncientBattleItemDialog").tap("d981.png").forgetSent().tap("dialog.af.text11");
  EXPECT_EQ(r.timesSent<Packet_C2S_CrossInstanceAttack>(), 1);
}

TEST(Instance, WhoWasRefusedGetsInWithTheNextMatch) {
  Robot r;
  r.logIn().withhold<Packet_C2S_CrossInstanceEnter>().open("CCEnterAncientBattleDialog");
  r.tap("d960.png").answered().run(1.5).answer(Packet_S2C_CrossInstanceEnterError()).run(0.3);
  ASSERT_TRUE(r.sees("d960.png"));
  r.run(3, 0.1);
  EXPECT_EQ(r.timesSent<Packet_C2S_CrossInstanceEnter>(), 1) << "nobody has matched him again";
  r.tap("d960.png").answered().run(1.5);
  EXPECT_EQ(r.timesSent<Packet_C2S_CrossInstanceEnter>(), 2);
}

TEST(Instance, AStageGoesWithItsInstance) {
  Robot r;
  joinTeam(r.logIn());
  r.open("CCAncientBattleDialog").run(0.2).tapAt({80, 120}).answered().run(0.3);
  ASSERT_TRUE(r.sees("d981.png"));
  EXPECT_FALSE(r.run(1830, 30).sees("d981.png"));
}

TEST(Instance, MayEndUnderHisFinger) {
  Robot r;
  joinTeam(r.logIn());
  r.open("CCAncientBattleDialog").run(0.2);
  crossserver::instance::team().closeTime = player::serverNow();
  for (int frames = 0; frames < 100 && catalogue::isOpen("CCAncientBattleDialog"); ++frames) r.press({650, 445});
  EXPECT_FALSE(catalogue::isOpen("CCAncientBattleDialog"));
}

TEST(Instance, TheOpenListOfRewardsGrowsWithThem) {
  Robot r;
  joinTeam(r.logIn());
  r.open("CCAncientBattleDialog").run(0.2).tapAt({650, 445});
  Packet_S2C_CrossInstanceBattleResultNotice notice;
  notice.resultKind = 3;
  notice.teamReward = 1;
  notice.specialRewardIndex = -1;
  notice.playerId = 7001;
  notice.serverId = "s2";
  EXPECT_TRUE(r.answer(notice).run(10).sees("橙晶*2")) << "when the toasts have gone";
}

TEST(Instance, TheListOfSpecialRewardsDoesNotLieOverTheMap) {
  Robot r;
  r.logIn().withhold<Packet_C2S_CrossInstanceEnter>().open("CCEnterAncientBattleDialog").tap("d875.png").run(0.2);
  ASSERT_TRUE(catalogue::isOpen("CCAncientBattleRewardDialog"));
  r.withhold<Packet_C2S_CrossInstanceEnter>(false);
  joinTeam(r);
  r.run(0.3);
  EXPECT_TRUE(catalogue::isOpen("CCAncientBattleDialog"));
  EXPECT_FALSE(catalogue::isOpen("CCAncientBattleRewardDialog"));
}

}  // namespace

TOUR_WINDOWS("src/crossserver/instance", .prepare = joinTeam);

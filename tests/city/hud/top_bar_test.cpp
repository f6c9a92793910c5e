#include "city/hud/head_icon.h"
#include "fixture.h"
#include "host/server/sample.h"
#include "host/server/samples/deeds.h"
#include "protocol/master.h"
#include "protocol/ranking.h"
#include "protocol/requests/tasks.h"
#include "protocol/tasks.h"
#include "state/cooldowns.h"
#include "state/window_statics.h"

using namespace city;

namespace {

TEST_F(HudTest, AsksForWhatThePlayersLevelNeeds) {
  G::isloadGenerals = G::isloadFormationInfo = true;
  arrive(19);
  EXPECT_EQ(r.sentIds(), (std::vector<u32>{548, 689, 1429, 1432, 1320, 1463, 299, 928}));
  G::isloadGenerals = G::isloadFormationInfo = false;
  G::s_crossServerPlunderWarState.state = 1;
  r.forgetSent();
  setBuildingLevel(0, 120);
  make<Hud>(true, false);
  EXPECT_EQ(r.sentIds(),
            (std::vector<u32>{1504, 1511, 548, 689, 259, 529, 946, 184, 224, 1429, 1432, 1320, 1463, 299, 928}));
}

TEST_F(HudTest, TheFixedButtonsOpenTheirWindows) {
  G::targetTask.tasks.emplace_back();
  for (auto [button, window] : std::initializer_list<std::pair<SpriteItem * Hud::*, const char*>>{
           {&Hud::fightPowerItem, "CCFightForceDialog"},
           {&Hud::buildQueueItem, "CCBuildingTeamDialog"},
           {&Hud::ordersItem, "CCPlayerOrdersInfoDialog"},
           {&Hud::targetItem, "TargetTaskDialog"},
           {&Hud::vipItem, "CVIPPay"},
           {&Hud::campaignItem, "CCGameCampainSence"}}) {
    r.tap(arrive(15).*button);
    EXPECT_TRUE(opened(window)) << window;
  }
  r.tap(arrive(15).headIcon);
  EXPECT_TRUE(opened("CCPlayerInfoDialog"));
  r.tap(arrive(15).chargeItem);
  EXPECT_EQ(r.java().timesCalled("payFromSdk"), 1);
  EXPECT_FALSE(arrive(101).targetItem->visible());

  arrive(15);
  r.answer<Packet_S2C_DrawNewTaskReward>(u16{1});
  poll();
  EXPECT_FALSE(hud->targetItem->visible()) << "until the next goals come";
  std::vector<NewTaskInfo> goals(1);
  r.answer<Packet_S2C_LoadNewTask>(list8(goals));
  poll();
  EXPECT_TRUE(hud->targetItem->visible());
}

TEST_F(HudTest, ThePurseFlashesAndItsRowFollowsTheNumber) {
  G::charInfo.gold = 5;
  G::charInfo.silver = 5000000000;
  const float before = arrive(10).silverLabel->position().x;
  EXPECT_TRUE(r.sees("5000000000"));
  EXPECT_EQ(hud->goldLabel->runningActions(), 0);
  G::charInfo.gold = 15000;
  hud->myListener(0.5f);
  EXPECT_TRUE(r.sees("15000"));
  EXPECT_EQ(hud->goldLabel->runningActions(), 1);
  EXPECT_EQ(hud->silverLabel->runningActions(), 0);
  EXPECT_GT(hud->silverLabel->position().x, before);
  poll();
  EXPECT_EQ(hud->goldLabel->colour(), kYellow);
}

TEST_F(HudTest, IdleQueuesFlashOnlyWhenTheyGetFewer) {
  G::buildTime.queueCount = 2;
  arrive(10);
  G::buildTime.queues[1].start(3);
  hud->myListener(0.5f);
  EXPECT_EQ(hud->freeQueueLabel->text(), "1");
  EXPECT_EQ(hud->freeQueueLabel->runningActions(), 1);
  ASSERT_TRUE(r.until([&] { return hud->freeQueueLabel->text() == "2"; }));
  EXPECT_EQ(hud->freeQueueLabel->runningActions(), 0);
}

TEST_F(HudTest, TheOrdersDialStartsAtWhatIsLeftOfTheWait) {
  G::charTimeInfo.slots[0] = {40, clocks::now() - 30};
  auto* dial = arrive(10).ordersItem->child<ProgressTimer>(Hud::ordersCoolDownTag);
  ASSERT_TRUE(dial);
  EXPECT_NEAR(dial->percent(), 25, 1);
  director().pushScene(make<Scene>());
  r.run(6, 0.1);
  director().popScene();
  poll();
  EXPECT_NEAR(dial->percent(), 10, 3) << "after a battle";
  r.run(5, 0.1);
  EXPECT_FALSE(hud->ordersBadge->visible() || hud->ordersItem->childByTag(Hud::ordersCoolDownTag));

  G::charTimeInfo.slots[0].start(0x80000000 | 40);  // holds no fight up
  poll();
  EXPECT_FALSE(hud->ordersBadge->visible());
}

struct CampaignMap : Scene, CampaignSceneKind {
  explicit CampaignMap(int kind) { campaignKind = kind; }
};

TEST_F(HudTest, TheCampaignButtonNamesTheStageOfItsMap) {
  tables::put(XML_NAME::CampaignCfg, R"(<C><Campaign ident="71" name="一章-汜水关"/><Campaign ident="72" name="-东海"/>
                                          <Campaign ident="73" name="-"/></C>)");
  G::charInfo.currentInstanceId = 71, G::charInfo.currentHardInstanceId = 72, G::activity_cam_info.value = 73;
  for (auto [kind, name] : {std::pair{1, "汜水关"}, {3, "东海"}, {2, ""}, {4, "汜水关"}}) {
    arrive(10, make<CampaignMap>(kind), "CCGameCampainSence");
    poll();
    EXPECT_EQ(hud->campaignNameLabel->text(), name) << kind;
  }
}

TEST_F(HudTest, DailyRewardsLightTheCheckIn) {
  tables::put(XML_NAME::Liveness, R"(<L><LivenessList><Liveness ident="2" credit="40"/></LivenessList>
      <ItemList><LivenessTask ident="7" needlevel="40" total="2"/>
      <LivenessTask ident="8" needlevel="40" total="2" type="2"/></ItemList></L>)");
  arrive(40);
  VitalityItem task{7, 0}, unlisted{8, 2};
  G::vitalityOnDo[7] = &task, G::vitalityOnDo[8] = &unlisted;
  for (auto [score, drawn, done, glows] :
       {std::tuple{39, 0, 1, false}, {40, 0, 1, true}, {40, 2, 1, false}, {0, 0, 2, true}, {0, 0, 255, false}}) {
    G::vitalityInfo.vitality = score, G::vitalityInfo.scoreRewardBits = drawn, task.doneCount = done;
    poll();
    EXPECT_EQ(hud->checkInGlow->visible(), glows) << score << " " << drawn << " " << done;
  }
}

TEST(CheckIn, LightsUpOnceHeComesBackFromADailyTask) {
  Robot r;
  r.logIn([](Lord& lord) { lord.kept<Deeds>().done.clear(); });
  Packet_C2S_Checkin().send();
  Packet_C2S_TakeVitalityReward::of(20).send();
  Packet_C2S_LoadVitality().send();
  G::isHasNewMail = false;
  const auto glows = [&r] { return r.enterCity().run(1).find<Hud>()->checkInGlow->visible(); };
  EXPECT_FALSE(glows());
  r.tell([](Reply& reply) {
    for (int times = 0; times < 3; ++times) count(reply, Deed::Battle);
  });
  EXPECT_TRUE(glows());
}

TEST_F(HudTest, ANewRankOfPrestigeChangesTheFightPower) {
  tables::put(XML_NAME::PrestigeCfg,
              R"(<P><Official prestige="0" atkDamageRate="0.1"/><Official prestige="100" atkDamageRate="0.5"/></P>)");
  G::rankPowerAtriInfo.power = 777;
  arrive(10);
  EXPECT_TRUE(r.sees("777"));
  G::charInfo.prestige = 50, G::rankPowerAtriInfo.prestigeRate = 0.05;
  Packet_S2C_UpdateBenefit purse;
  purse.prestige = 100;
  r.answer(purse).answer(purse);
  poll();
  EXPECT_FLOAT_EQ(G::rankPowerAtriInfo.prestigeRate, 0.25);
  EXPECT_FALSE(r.sees("777"));
}

TEST_F(HudTest, TheRingShowsTheMastersExperience) {
  auto* ring = arrive(10).headIcon->child<ProgressTimer>();
  for (auto [level, exp, percent] :
       {std::tuple{10, 135, 50}, {15, 74, 20}, {100, 1250, 50}, {1, 9999, 100}, {-1, 0, 0}}) {
    G::s_loadMasterExp.level = level, G::s_loadMasterExp.exp = exp, G::s_isNeedUpdateExp = true;
    r.frame();
    EXPECT_FLOAT_EQ(ring->percent(), percent);
    EXPECT_TRUE(r.sees(gameText("playerinfo.accname") + ":" + std::to_string(level)));
  }
  G::s_loadMasterExp.level = 10, G::s_loadMasterExp.exp = 135;
  EXPECT_FLOAT_EQ(MyHeadIcon::create()->child<ProgressTimer>()->percent(), 50) << "the next scene's icon";
}

TEST_F(HudTest, TheStripShowsClockBatteryAndNetwork) {
  clocks::advance(21 * 3600 + 5 * 60);
  r.java().answer("getbatteryState", "120").answer("getWifiState", "3");
  arrive(10);
  EXPECT_TRUE(r.sees("9:05") && !r.sees("09:05"));
  auto sprites = r.all<Sprite>();
  Sprite* charge =
      *std::find_if(sprites.begin(), sprites.end(), [](Sprite* s) { return s->pictureName() == "d1306.png"; });
  EXPECT_EQ(charge->scaleX(), 1);
  r.java().answer("getbatteryState", "").answer("getWifiState", "7");
  r.run(1.1, 0.1);
  EXPECT_FALSE(charge->visible());
  EXPECT_TRUE(r.sees("d1307_1.png"));
}

TEST_F(HudTest, TheReducedHudHasNoIconsQueuesOrCampaign) {
  setCooldown(Slot::Fight, 60);
  r.open("CCGamePublicWidget", {.p = jsonOf({{"reducedHud", true}})}).run(1, 0.1);
  for (const char* gone : {"f96.png", "f135_1.png", "f197_1.png", "f50_1.png", "f51_1.png"}) EXPECT_FALSE(r.sees(gone));
  EXPECT_TRUE(r.sees("public.layer.charge"));
}

}  // namespace

#include "campaign/tower/floor_scene.h"
#include "campaign/tower/tower_window.h"
#include "host/server/sample.h"
#include "host/server/samples/campaign_tower.h"
#include "protocol/battle.h"
#include "protocol/requests/towers.h"
#include "protocol/trials_tower.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/late_answers.h"
#include "support/tool_bar.h"
#include "support/window_tour.h"

TOUR_WINDOWS("src/campaign/tower");

namespace {

constexpr int kTowerBuilding = 19;
constexpr double kStep = 0.05, kFight = 3;

void openTower(Robot& r) { r.open("CCTowerFightDialog").answered(); }

void enterFloor(Robot& r, const char* floor) {
  r.tap(floor).tap("tower.enterTower").tap("comfirm").answered().settle().frame();
}

void fight(Robot& r, int guard) { r.tapTag(guard).run(kFight, kStep); }

void lose(Robot& r) {
  Packet_S2C_AttackTrialsTowerNpc lost;
  lost.result = 1;
  r.run(1.2, kStep).answer(lost).run(0.7, kStep);
}

void typeRushes(Robot& r, const char* digits) { r.tapAt({400, 323}).type(digits); }

}  // namespace

TEST(Tower, ThePlayerBeatsAFloorAndLeavesWithItsReward) {
  Robot r;
  foldIcons(r.logIn().enterCity()).tapBuilding(kTowerBuilding).tap("闯塔").answered();
  const i64 silver = player::silver();
  EXPECT_TRUE(r.sees("江东小霸王"));
  enterFloor(r, "第3层");

  EXPECT_TRUE(r.tap("黄金鼓舞").answered().toasted("tower.enter.notice8"));
  fight(r, 0);
  EXPECT_EQ(r.sent<Packet_C2S_AttackTrialsTowerNpc>().guardId, 301u);
  r.snapshot("floor").tap("挑战[守卫1]胜利，查看战报").settle();
  EXPECT_EQ(director().sceneCount(), 3);
  goBack();
  r.settle().run(0.1);
  EXPECT_EQ(r.timesSent<Packet_C2S_LeaveTrialsTower>(), 0);

  for (int guard = 1; guard < 10; ++guard) fight(r, guard);
  EXPECT_TRUE(r.snapshot("passed").sees("15000"));
  EXPECT_FALSE(r.sees("tower.enter.notice27"));
  r.tap("tower.enter.notice16").settle().run(0.1).answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_LeaveTrialsTower>(), 1);
  EXPECT_EQ(player::silver(), silver + 15000);
  EXPECT_TRUE(r.sees("第4层") && r.sees("4997"));
  EXPECT_EQ(r.all<campaign::CCTowerFightDialog>().size(), 1u);
}

TEST(Tower, AnEntryCostsPointsOrElseOrders) {
  Robot r;
  openTower(r.logIn().withhold<Packet_C2S_EnterTrialsTower>());
  for (auto [points, orders, sent] : {std::tuple{3, 0, "0"}, {2, 3, "1"}, {2, 2, ""}}) {
    GlobelValue::charInfo.towerPoints = points;
    GlobelValue::charInfo.orders = orders;
    r.forgetSent().tap("tower.enterTower").tap("comfirm");
    std::string flags;
    for (const auto& request : r.allSent<Packet_C2S_EnterTrialsTower>()) flags += std::to_string(request.payWithOrders);
    EXPECT_EQ(flags, sent);
    r.answer<Packet_S2C_EnterTrialsTower>(u8{1}, u32{3}).run(0.1);
    EXPECT_EQ(director().sceneCount(), 1);
  }
  EXPECT_TRUE(r.toasted("tower.enter.notice2"));
}

TEST(Tower, AFloorThatIsPaidIsEnteredThoughTheWindowHasClosed) {
  Robot r;
  openTower(r.logIn().withhold<Packet_C2S_EnterTrialsTower>());
  r.tap("第3层").tap("tower.enterTower").tap("comfirm").run(0.1).tap("c52");
  EXPECT_FALSE(r.find<campaign::CCTowerFightDialog>());
  r.answer<Packet_S2C_EnterTrialsTower>(u8{0}, u32{3}).run(0.1).settle();
  EXPECT_TRUE(runningSceneIs("CTowerScene"));
}

TEST(Tower, TheAutomaticClimbGoesOnUntilThePlayerCannotPay) {
  Robot r;
  openTower(r.logIn([](Lord& lord) { lord.character.towerPoints = 6, lord.character.orders = 0; }));
  enterFloor(r, "第1层");
  r.tap("tower.enter.notice4").run(2 * (2 * kFight + 4), kStep);
  EXPECT_EQ(r.sent<Packet_C2S_AttackTrialsTowerNpc>().guardId, 202u);
  EXPECT_TRUE(r.toasted("tower.enter.notice2"));
  EXPECT_FALSE(r.run(3, kStep).sees("秒后"));
  EXPECT_EQ(r.timesSent<Packet_C2S_EnterTrialsTower>(), 2);
  EXPECT_EQ(r.timesSent<Packet_C2S_LeaveTrialsTower>(), 1);
}

TEST(Tower, ARefusedNextFloorIsNotEntered) {
  Robot r;
  openTower(r.logIn());
  enterFloor(r, "第1层");
  r.withhold<Packet_C2S_EnterTrialsTower>().tap("tower.enter.notice4").run(2 * kFight + 4, kStep);
  r.answer<Packet_S2C_EnterTrialsTower>(u8{1}, u32{2}).run(kFight, kStep);
  EXPECT_EQ(r.timesSent<Packet_C2S_AttackTrialsTowerNpc>(), 2);
  EXPECT_TRUE(r.sees("tower.enter.notice16"));
}

TEST(Tower, AGuardWhomTheServerWouldNotLetHimFightCanBeAttackedAgain) {
  Robot r;
  openTower(r.logIn());
  enterFloor(r, "第3层");
  r.withhold<Packet_C2S_AttackTrialsTowerNpc>().tapTag(0).run(4, kStep);
  r.answer<Packet_S2C_BattleFaield>(u8{1}).run(4.5, kStep).withhold<Packet_C2S_AttackTrialsTowerNpc>(false);
  fight(r, 0);
  EXPECT_EQ(r.timesSent<Packet_C2S_AttackTrialsTowerNpc>(), 2);
  EXPECT_TRUE(r.sees("挑战[守卫1]胜利，查看战报"));
  EXPECT_TRUE(r.sees("slt_bb_sw.png")) << "he is beaten";
}

TEST(Tower, ADefeatEndsTheAutomaticClimbAndTheFourthCostsGold) {
  Robot r;
  openTower(r.logIn([](Lord& lord) { lord.character.gold = 19; }).withhold<Packet_C2S_AttackTrialsTowerNpc>());
  enterFloor(r, "第1层");
  r.tap("tower.enter.notice4");
  for (int defeat = 0; defeat < 3; ++defeat) {
    lose(r);
    EXPECT_FALSE(campaign::CTowerLayer::isAutoEnter);
    r.tap("tower.enter.notice27").answered().tap("slt_bb.png");
  }
  lose(r);
  EXPECT_TRUE(r.snapshot("failed").tap("tower.enter.notice27").tap("comfirm").sees("dialog.general.error15"));
  EXPECT_EQ(r.timesSent<Packet_C2S_ContinueRushTower>(), 3);

  GlobelValue::charInfo.gold = 20;
  r.tap("comfirm").tap("tower.enter.notice27").tap("comfirm");
  EXPECT_EQ(r.timesSent<Packet_C2S_ContinueRushTower>(), 4);
}

TEST(Tower, AfterADefeatTheClimbCanGoOnByItself) {
  Robot r;
  openTower(r.logIn().withhold<Packet_C2S_AttackTrialsTowerNpc>());
  enterFloor(r, "第1层");
  r.tap("tower.enter.notice4");
  lose(r);
  r.tap("tower.enter.notice27").answered().tap("tower.enter.notice4").run(1.2, kStep);
  EXPECT_EQ(r.timesSent<Packet_C2S_AttackTrialsTowerNpc>(), 2);
}

TEST(Tower, AFloorThatHeEntersByHandIsHisToLeave) {
  Robot r;
  openTower(r.logIn());
  enterFloor(r, "第1层");
  r.tap("tower.enter.notice4").run(2 * kFight + 1, kStep).tap("tower.enter.notice16").settle().run(0.1).answered();
  enterFloor(r, "第1层");
  EXPECT_TRUE(r.tapAt({670, 40}).asked());
}

TEST(Tower, WhoIsTooWeakPaysForTheFourthTryAndWinsWithMoreSoldiers) {
  constexpr int kInspiration = 1, kFourthTry = 20;
  Robot r;
  openTower(r.logIn([](Lord& lord) {
    lord = Lord::newcomer(lord.character.charId, "刘玄德", 2);
    lord.kept<TowerClimb>().passed = 3;
  }));
  const i64 gold = player::gold();
  enterFloor(r, "第4层");
  r.tap("黄金鼓舞").answered();
  const auto attack = [&]() -> Robot& { return r.tap("slt_bb.png").run(kFight, kStep); };
  for (int defeat = 0; defeat < 4; ++defeat) {
    attack().snapshot("too_weak").tap("tower.enter.notice27");
    if (r.asked()) r.tap("comfirm");
    r.answered();
  }
  EXPECT_EQ(player::gold(), gold - kInspiration - kFourthTry);
  r.lord().generals.front().soldierCount = 1000;
  EXPECT_TRUE(attack().sees("挑战[守卫1]胜利"));
}

TEST(Tower, ANewFloorForgetsTheLastOnesInspirationAndDefeat) {
  Robot r;
  openTower(r.logIn());
  r.answer<Packet_S2C_TowerInspire>(u8{0}, u8{5}, u8{5});
  campaign::CTowerLayer::isPlaying = true;
  enterFloor(r, "第1层");
  r.tap("军功鼓舞").answered().tap("tower.enter.notice4");
  EXPECT_EQ(r.timesSent<Packet_C2S_TowerInspire>(), 1);
  EXPECT_TRUE(campaign::CTowerLayer::isAutoEnter);
}

TEST(TowerRush, CostsGoldWithoutVipAndForTheBetterRewards) {
  Robot r;
  for (auto [vip, gold] : {std::pair{0, 12}, {1, 0}}) {
    GlobelValue::charInfo.vipLevel = vip;
    EXPECT_EQ(campaign::rushPrice(12), gold) << vip;
  }
  EXPECT_TRUE(r.open("AutoTowerRewardChooseDialog").sees("200") && r.sees("500"));
}

TEST(TowerRush, IsCutToThePointsAndSumsUpItsRewards) {
  Robot r;
  openTower(r.logIn([](Lord& lord) {
    lord.character.towerPoints = 60;
    lord.character.vipLevel = 0;
  }));
  const i64 gold = player::gold();
  typeRushes(r.tap("tower.autoEnterTower"), "250");
  EXPECT_TRUE(r.toasted("dialog.general.error12") && r.toasted("dialog.general.error13"));
  r.run(4).snapshot("rush").tapAt({340, 70}).tap("comfirm").answered();
  EXPECT_EQ(r.sent<Packet_C2S_AutoRushTowerExchange>().floorCount, 20u);
  EXPECT_TRUE(r.toasted("军功:55200") && r.toasted(":2"));
  EXPECT_EQ(player::gold(), gold - 20);

  EXPECT_FALSE(r.run(0.2).tapAt({340, 70}).asked());  // no points are left
}

TEST(TowerRush, IsToldAndCountedThoughItsWindowHasClosed) {
  Robot r;
  openTower(r.logIn([](Lord& lord) { lord.character.towerPoints = 60; }));
  typeRushes(r.tap("tower.autoEnterTower"), "10");
  r.withhold<Packet_C2S_AutoRushTowerExchange>().run(0.2).tapAt({340, 70}).tap("comfirm").tapAt({460, 70});
  EXPECT_FALSE(r.sees("tower.enter.notice18"));
  EXPECT_TRUE(answersCome<Packet_C2S_AutoRushTowerExchange>(r).toasted("军功:27600"));
  EXPECT_TRUE(r.sees("30"));
}

TEST(TowerGuide, ReplaysAVictoryOfTheChosenCountry) {
  Robot r;
  openTower(r.logIn());
  r.tap("lk.gl").answered().tap("dialog.campass.text2").answered().run(0.2);
  EXPECT_EQ(r.sent<Packet_C2S_TowerNpcGuide>().floor, 3u);
  r.tap("虎豹骑 lv68").settle();
  EXPECT_EQ(director().sceneCount(), 2);
}

TEST(TowerGuide, ACountrysVictorsAreNotListedUnderTheNext) {
  Robot r;
  r.logIn().withhold<Packet_C2S_TowerNpcGuide>().open("CCTowerGLDialog").tap("dialog.campass.text1").run(0.1);
  for (const char* victor : {"甲", "乙"}) {
    Packet_S2C_TowerNpcGuide guide;
    guide.guides.resize(1);
    guide.guides[0].playerName = victor;
    EXPECT_EQ(r.answer(guide).run(0.2).sees(victor), victor == std::string("乙")) << victor;
  }
}

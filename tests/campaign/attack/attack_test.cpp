#include "campaign/attack/army.h"
#include "host/server/sample.h"
#include "protocol/battle.h"
#include "protocol/campaign.h"
#include "protocol/requests/campaign.h"
#include "protocol/requests/city.h"
#include "state/events.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/tables.h"
#include "support/window_tour.h"
#include "ui/flows/orders.h"
#include "ui/kit/kit.h"

using namespace campaign;

namespace {

// As the map does it when the player taps an army.
Open tapped(int instance, int kind, int army, PassStatus status) {
  const Open open{.p = jsonOf({{"instanceId", instance}, {"battleKind", kind}, {"armyId", army}})};
  chooseArmy(open);
  XmlRecord(GlobelValue::army).set("passStatus", std::to_string(status));
  return open;
}

Robot& openArmy(Robot& r, int instance, int kind, int army, PassStatus status) {
  return r.open("CCArmyDialog", tapped(instance, kind, army, status)).answered();
}
Robot& openHardArmy(Robot& r) { return openArmy(r, 10001, kHardBattle, 1000101, kBeaten); }

bool replays(Robot& r) {
  return r.until([] { return runningSceneIs("CCPersonerBattleScene"); }, 3);
}

}  // namespace

TOUR_WINDOWS(
    "src/campaign/attack", .prepare = [](Robot&, const std::string&) { tapped(2, 0, 205, kBeaten); });

TEST(Attack, BuysTheOrderItLacksWatchesTheReplayAndHasPassed) {
  Robot r;
  r.logIn([](Lord& lord) {
    lord.character.orders = 0;
    lord.passed[2] = {201};
  });
  openArmy(r, 0, kNormalBattle, 202, kTarget).snapshot("plain_army").tap("lk.gj").tap("comfirm");
  ASSERT_TRUE(replays(r));
  const auto attack = r.sent<Packet_C2S_RequestBattle_PVE>();
  EXPECT_EQ(std::tuple(attack.instanceId, attack.npcId, attack.paidWithOrders, attack.wantReport),
            std::tuple(2, 202, 1, 1));
  EXPECT_EQ(GlobelValue::passNPCId, 202);
  EXPECT_FALSE(GlobelValue::s_isHasResItem);  // a first battle can't be skipped
}

TEST(Attack, ASkippedBattleIsSummedUpFromItsDropOrItsReport) {
  Robot r;
  EXPECT_TRUE(openArmy(r.logIn(), 2, kNormalBattle, 201, kBeaten).sees("60"));
  r.tap("c206_1.png").tap("lk.gj").answered();
  EXPECT_FALSE(r.sent<Packet_C2S_RequestBattle_PVE>().wantReport);
  EXPECT_TRUE(r.sees(gameText("notice.fighting.text1") + "60"));
  EXPECT_FALSE(catalogue::isOpen("CCArmyDialog"));

  openArmy(r.run(5), 2, kNormalBattle, 202, kTarget).tap("lk.gj");
  EXPECT_TRUE(r.sent<Packet_C2S_RequestBattle_PVE>().wantReport);
  EXPECT_TRUE(r.untilSees(gameText("notice.fighting.text1") + "67"));
  EXPECT_FALSE(r.waiting() || catalogue::isOpen("CCArmyDialog"));
}

TEST(Attack, ASkippedDefeatOffersItsReplayAndALostReportIsTold) {
  Robot r;
  r.logIn().withhold<Packet_C2S_RequestBattle_PVE>();
  GlobelValue::isSeeReport = false;
  openArmy(r, 2, kNormalBattle, 202, kTarget)
      .tap("lk.gj")
      .answer<Packet_S2C_BattleRes>(u8{0}, u64{99}, u32{0}, Str<30>());
  EXPECT_TRUE(r.untilSees("notice.fighting.text4"));
  r.run(2).tap("lk.gj").tell([](Reply& reply) { reply.battle({.enemy = "高升", .won = false}); });
  ASSERT_TRUE(r.untilSees("[高升]"));
  EXPECT_TRUE(replays(r.tap("comfirm")));
}

TEST(Attack, ARefusalIsToldAndFreesTheButtonAlsoWithoutAReport) {
  Robot r;
  r.logIn().withhold<Packet_C2S_RequestBattle_PVE>();
  openArmy(r, 2, kNormalBattle, 201, kBeaten);
  for (bool watched : {true, false}) {
    GlobelValue::isSeeReport = watched;
    r.run(2).tap("lk.gj").run(2);
    events::post(events::kAttackHandedBack);  // not while one is out
    EXPECT_TRUE(r.answer<Packet_S2C_BattleFaield>(u8{1}).run(0.1).sees("battle.failed.text1"));
    r.tap("comfirm");
  }
  events::post(events::kAttackHandedBack);
  EXPECT_EQ(r.timesSent<Packet_C2S_RequestBattle_PVE>(), 3);
}

TEST(Attack, ALockedArmyIsOnlyLookedAt) {
  Robot r;
  openArmy(r.logIn(), 2, kNormalBattle, 205, kLocked).tap("lk.gj");
  EXPECT_EQ(r.timesSent<Packet_C2S_RequestBattle_PVE>(), 0);
}

TEST(Attack, AWaitThatHoldsNoFightUpIsNotForSale) {
  Robot r;
  r.logIn();
  setCooldown(Slot::Fight, 1u << 31 | 1200);
  openArmy(r, 2, kNormalBattle, 201, kBeaten).tap("lk.gj");
  EXPECT_EQ(r.timesSent<Packet_C2S_RequestBattle_PVE>(), 1);
}

TEST(Attack, AHardStageStaysHardBehindTheQuestionOfTheWait) {
  Robot r;
  r.logIn([](Lord& lord) { lord.wait(Slot::Fight, 300); });
  openHardArmy(r).tap("lk.gj").tap("comfirm");
  EXPECT_EQ(r.sent<Packet_C2S_RequestBattleHard_PVE>().sweep, 0);
  EXPECT_EQ(r.timesSent<Packet_C2S_RequestBattle_PVE>(), 0);
}

TEST(Attack, TheSweepRunsUntilNoAttackIsLeftAndTheResetBringsThemBack) {
  Robot r;
  r.logIn([](Lord& lord) { lord.character.orders = 20; });
  openHardArmy(r).snapshot("hard_army").tap("lk.armydialog.sd");
  ASSERT_TRUE(r.untilSees("lk.armydialog.cz"));
  EXPECT_EQ(r.timesSent<Packet_C2S_RequestBattleHard_PVE>(), 5);
  EXPECT_TRUE(r.sees("0/5"));
  EXPECT_TRUE(r.run(5).tap("lk.armydialog.cz").sees("20黄金"));
  EXPECT_TRUE(r.tap("comfirm").answered().sees("5/5"));
  EXPECT_EQ(r.run(3).timesSent<Packet_C2S_RequestBattleHard_PVE>(), 5);

  r.withhold<Packet_C2S_RequestBattleHard_PVE>()
      .tap("lk.armydialog.sd")
      .answer<Packet_S2C_BattleFaield>(u8{0})
      .run(0.1)
      .tap("comfirm");
  r.tap("lk.gl");  // a refusal has ended the sweep
  EXPECT_TRUE(catalogue::isOpen("CCNewStrategyDialog"));
}

TEST(Attack, AnOrderIsBoughtUnaskedOnlyIfItSuffices) {
  for (auto [orders, attacks] : {std::pair{1, 0}, {2, 1}}) {
    Robot r;
    r.logIn([had = orders](Lord& lord) { lord.character.orders = had; }).run(2);
    setDontAskAgain(8);
    openHardArmy(r).tap("lk.gj").run(0.1);
    EXPECT_EQ(r.timesSent<Packet_C2S_BuyMilitryOrders>(), attacks) << orders;
    EXPECT_EQ(r.timesSent<Packet_C2S_RequestBattleHard_PVE>(), attacks) << orders;
    EXPECT_EQ(r.asked(), attacks == 0) << orders;
  }
}

TEST(Attack, ASweepNeedsNoGoldForAWaitThatDoesntHoldItUp) {
  Robot r;
  r.logIn([](Lord& lord) {
    lord.character.orders = 0;
    lord.character.ordersBought = 1;
    lord.wait(Slot::Fight, 600);
  });
  openHardArmy(r);
  GlobelValue::charInfo.gold = orderPrice();
  EXPECT_TRUE(r.tap("lk.armydialog.sd").sees("lk.attack.error2"));
}

TEST(Attack, ASweepWithoutAnAnswerEnds) {
  for (auto [unanswered, seconds] :
       {std::pair{Packet_C2S_RequestBattleHard_PVE::kId, 7.2}, {Packet_C2S_LookUpInstanceNpcInfo::kId, 32.0}}) {
    Robot r;
    r.logIn([](Lord& lord) { lord.character.orders = 20; });
    openHardArmy(r).withhold(unanswered).tap("lk.armydialog.sd").run(seconds, 0.1).tap("lk.gl");
    EXPECT_TRUE(catalogue::isOpen("CCNewStrategyDialog")) << unanswered;
  }
}

TEST(Attack, ASweepAfterOneThatLostTheArmysStateRunsOn) {
  Robot r;
  r.logIn([](Lord& lord) { lord.character.orders = 20; });
  openHardArmy(r).withhold<Packet_C2S_LookUpInstanceNpcInfo>().tap("lk.armydialog.sd").run(32, 0.1);
  r.withhold<Packet_C2S_LookUpInstanceNpcInfo>(false).tap("lk.armydialog.sd").run(20, 0.1);
  EXPECT_EQ(r.timesSent<Packet_C2S_RequestBattleHard_PVE>(), 5);
  EXPECT_TRUE(r.sees("0/5"));
}

TEST(Attack, AResetThatComesLateIsNotPaidAgain) {
  Robot r;
  r.logIn().withhold<Packet_C2S_LookUpInstanceNpcInfo>().withhold<Packet_C2S_LookUpInstanceNpcReset>();
  Packet_S2C_InstanceNpcInfp state;
  state.npcId = 1000101, state.blocked = 1;
  openHardArmy(r).answer(state).run(0.1).tap("lk.armydialog.cz").tap("comfirm").run(7.2, 0.1).tap("lk.armydialog.cz");
  state.attacksLeft = 5, state.blocked = 0;
  r.answer(state).run(0.1).tap("comfirm");
  EXPECT_EQ(r.timesSent<Packet_C2S_LookUpInstanceNpcReset>(), 1);
}

TEST(Attack, AnArmyWithAttacksLeftIsNotResetForGold) {
  Robot r;
  r.logIn().withhold<Packet_C2S_LookUpInstanceNpcInfo>();
  openHardArmy(r).tap("c52_1.png");
  openArmy(r, 10001, kHardBattle, 1000102, kBeaten);
  Packet_S2C_InstanceNpcInfp spent, fresh;
  spent.npcId = 1000101, spent.blocked = 1;
  fresh.npcId = 1000102, fresh.attacksLeft = 3;
  r.answer(spent).run(0.1).answer<Packet_S2C_InstanceNpcInfp>(fresh).run(0.1);
  EXPECT_TRUE(r.sees("3/5") && !r.sees("lk.armydialog.cz")) << "it shows the army that was tapped before";
}

TEST(Attack, TheArmyOfATeamsHallIsNotTakenForTheNextOne) {
  Robot r;
  r.logIn().withhold<Packet_C2S_LookUpInstanceNpcInfo>().withhold<Packet_C2S_ShowMutiNpcBattle>();
  r.open("CCArmyGroupFightDialog").run(0.1).tap("c52_1.png");
  openHardArmy(r);
  Packet_S2C_InstanceNpcInfp ofTheHall, own;
  ofTheHall.npcId = 206, ofTheHall.blocked = 1;
  own.npcId = 1000101, own.attacksLeft = 3;
  r.answer(ofTheHall).run(0.1).answer<Packet_S2C_InstanceNpcInfp>(own).run(0.1);
  EXPECT_TRUE(r.sees("3/5") && !r.sees("lk.armydialog.cz"));
}

TEST(Attack, AnArmyIsResetOnceMoreThanTheVipLevelSays) {
  Robot r;
  r.logIn([](Lord& lord) { lord.character.vipLevel = 2; }).withhold<Packet_C2S_LookUpInstanceNpcInfo>();
  r.withhold<Packet_C2S_LookUpInstanceNpcReset>();
  Packet_S2C_InstanceNpcInfp spent;
  spent.npcId = 1000101, spent.blocked = 1;
  for (auto [resets, sent] : {std::pair{3, 0}, {2, 1}}) {
    spent.paidCount = resets;
    openHardArmy(r).answer(spent).run(0.1).tap("lk.armydialog.cz").tap("comfirm");
    EXPECT_EQ(r.timesSent<Packet_C2S_LookUpInstanceNpcReset>(), sent) << resets;
    r.tap("c52_1.png");
  }
}

TEST(Attack, ABattleThatEndedBehindAClosedWindowIsNotToldOfTheNext) {
  Robot r;
  r.logIn().withhold<Packet_C2S_RequestBattle_PVE>();
  GlobelValue::isSeeReport = false;
  openArmy(r, 2, kNormalBattle, 201, kBeaten).tap("lk.gj").tap("c52_1.png").run(0.1);
  r.answer(Packet_S2C_BattleDropedInfo()).run(3);  // lost
  Packet_S2C_BattleDropedInfo won;
  won.result = 3;
  openArmy(r, 2, kNormalBattle, 202, kBeaten).tap("lk.gj").answer(won).run(0.1);
  EXPECT_TRUE(r.sees("notice.fighting.text1"));
  EXPECT_FALSE(r.toasted(gameText("notice.fighting.text10", "高升")));
}

TEST(Attack, EachGoldAttackIsOfferedAtItsOwnPrice) {
  Robot r;
  r.logIn().withhold<Packet_C2S_LookUpInstanceNpcInfo>().withhold<Packet_C2S_RequestBattle_PVE>();
  GlobelValue::isSeeReport = false;
  Packet_S2C_InstanceNpcInfp state, ofAnother;
  state.npcId = 205, state.blocked = 1, state.paidCount = 4;
  openArmy(r, 2, kNormalBattle, 205, kTarget).answer(state).run(0.1).answer(ofAnother).run(0.1);
  EXPECT_TRUE(r.tap("lk.armydialog.text1").sees("14"));
  r.tap("comfirm").tell([](Reply& reply) { reply.battle({.enemy = "高升", .won = false}); });
  ASSERT_TRUE(r.untilSees("[高升]"));
  EXPECT_FALSE(r.tap("cancel").run(0.1).sees("lk.armydialog.text1")) << "the new price is not yet known";
  state.paidCount = 5;
  EXPECT_TRUE(r.answer(state).run(2).tap("lk.armydialog.text1").sees("16"));
}

TEST(Attack, ABlockedArmyIsAttackedForGoldAfterAQuestion) {
  Robot r;
  r.logIn([](Lord& lord) { lord.wait(Slot::Fight, 300); }).withhold<Packet_C2S_LookUpInstanceNpcInfo>();
  openArmy(r, 2, kNormalBattle, 205, kBeaten)
      .answer<Packet_S2C_InstanceNpcInfp>(u32{2}, u32{205}, u8{0}, u16{4}, u8{1}, u8{0})
      .run(0.1);
  EXPECT_TRUE(r.sees("+12.5%") && r.sees("lk.army9"));
  EXPECT_TRUE(r.press({262, 315}).snapshot("trait").sees("lk.armydialog.fjtip"));
  EXPECT_FALSE(r.lift().sees("lk.armydialog.fjtip"));
  EXPECT_TRUE(r.tap("lk.armydialog.text1").tap("comfirm").sees("14"));
  EXPECT_EQ(r.timesSent<Packet_C2S_RequestBattle_PVE>(), 0);
  EXPECT_EQ(r.tap("comfirm").sent<Packet_C2S_RequestBattle_PVE>().paidWithOrders, 0);
}

TEST(Attack, HeBuysNoOrderForAGoldAttackThatHeCannotPay) {
  Robot r;
  r.logIn([](Lord& lord) {
     lord.character.orders = 0, lord.character.ordersBought = 3;
   }).withhold<Packet_C2S_LookUpInstanceNpcInfo>();
  openArmy(r, 2, kNormalBattle, 205, kBeaten)
      .answer<Packet_S2C_InstanceNpcInfp>(u32{2}, u32{205}, u8{0}, u16{4}, u8{1}, u8{0})
      .run(0.1);
  ASSERT_GT(orderPrice(), 0);
  GlobelValue::charInfo.gold = orderPrice() + 14;
  EXPECT_TRUE(r.tap("lk.armydialog.text1").sees("lk.attack.error2"));
  r.tap("cancel");
  --GlobelValue::charInfo.gold;
  EXPECT_TRUE(r.tap("lk.armydialog.text1").sees("lk.attack.error3") && !r.sees("lk.attack.error2"));
}

TEST(Strategy, LateCampaignsShowWhoPassedFirstAndEveryRowReplays) {
  Robot r;
  r.logIn();
  tables::put(XML_NAME::LevelLimit, R"(<R><Limit level="200" campaignId="1"/><Limit level="300" campaignId="2"/></R>)");
  r.open("CCNewStrategyDialog").answered().snapshot("first_pass");
  EXPECT_TRUE(r.sees("锦官城主") && r.sees("虎豹骑"));

  // The first tab's answers come when the player is already on another.
  r.tap("newstrategy.country1").tap("newstrategy.firstPass").tap("newstrategy.country2").answered();
  EXPECT_TRUE(r.sees("吴下阿蒙 Lv44") && r.sees("d1140.png"));
  EXPECT_FALSE(r.sees("锦官城主") || r.sees("虎豹骑"));
  EXPECT_TRUE(replays(r.tap(std::to_string(GlobelValue::s_lowestPowerStrategy.guides.at(1).power))));
}

TEST(Strategy, ACountrysVictorsAreNotListedUnderTheNext) {
  Robot r;
  r.logIn().withhold<Packet_C2S_LookUpInstanceNpcGuide>().withhold<Packet_C2S_LowestPowerStrategy>();
  r.open("CCNewStrategyDialog").tap("newstrategy.country2").tap("newstrategy.country3");
  for (const char* victor : {"甲", "乙", "丙"}) {
    Packet_S2C_InstanceNpcGuide latest;
    Packet_S2C_LowestPowerStrategy lowest;
    latest.guides.resize(1), lowest.guides.resize(1);
    latest.guides[0].playerName = lowest.guides[0].playerName = victor;
    EXPECT_EQ(r.answer(latest).answer(lowest).run(0.1).sees(victor), victor == std::string("丙")) << victor;
  }
}

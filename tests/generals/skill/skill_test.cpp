#include "campaign/map/campaign_scene.h"
#include "generals/skill/skill_upgrade.h"
#include "host/player/sight.h"
#include "host/server/sample.h"
#include "protocol/battle.h"
#include "protocol/campaign.h"
#include "protocol/elite_instance.h"
#include "protocol/requests/campaign.h"
#include "protocol/requests/generals.h"
#include "protocol/warehouse.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/late_answers.h"
#include "support/tables.h"
#include "support/window_tour.h"
#include "ui/data_tools.h"

using namespace generals;

TOUR_WINDOWS("src/generals/skill");

TEST(SkillUpgrade, FillsItsTemplate) {
  Robot r;
  tables::put(XML_NAME::SkillUpgrade, R"(<S><Skill skillId="1" toolTip="{1} {3%} {4} {5} {7}">
      <Effect effectId="1"><Level value1="0.5"/><Level value1="2"/></Effect>
      <Effect effectId="2"><Level value1="0.01" value2="-1"/><Level value1="0.05" value2="-3"/></Effect>
      <Effect effectId="3"><Level value1="1"/></Effect></Skill><Skill skillId="2" toolTip="none"/></S>)");
  const XmlRecord upgrade = CCDataTools::getSkillUpgradeInfoBySkillId(1);
  EXPECT_EQ(GeneralSkillUpgradePanel::getTotalDes(upgrade, 25), "15.5 33 29 0 {7}");
  EXPECT_EQ(GeneralSkillUpgradePanel::getTotalDesExt(upgrade, 1), "0.5 1 1 0 {7}");
  EXPECT_EQ(GeneralSkillUpgradePanel::getTotalDesExt(upgrade, 10), "2 5 3 0 {7}");
  EXPECT_EQ(GeneralSkillUpgradePanel::getTotalDes(CCDataTools::getSkillUpgradeInfoBySkillId(2), 5), "");
}

TEST(SkillUpgrade, PaysWithTheChosenCardsOnceAndStopsAtTheFullLevel) {
  Robot r;
  r.logIn().withhold<Packet_C2S_GeneralSkillLevelUp>();
  r.open("GeneralSkillUpgradePanel", {.p = jsonOf({{"generalId", 2}})}).tap("skill.upgrade.text5").answered();
  EXPECT_TRUE(r.sees("skill.upgrade.text10")) << "15 cards are too few";
  for (int run = 0; run < 2; ++run) r.tap("skill.upgrade.text28").run(1.5);  // his is each army's second card
  EXPECT_TRUE(r.tap("c272_1.png").sees("17/20"));

  r.tapAt({540, 175}).tap("升级").tap("升级");
  EXPECT_EQ(r.timesSent<Packet_C2S_GeneralSkillLevelUp>(), 1);
  EXPECT_EQ(r.sent<Packet_C2S_GeneralSkillLevelUp>().cardKind, 1);
  EXPECT_FALSE(r.answer<Packet_S2C_GeneralSkillLevelUp>(u32{2}, u32{100}, u8{0}).run(0.1).sees("-/-"));
  EXPECT_TRUE(r.answer<Packet_S2C_SkillCardInfo>(u16{0}).run(0.1).sees("-/-"));
  EXPECT_TRUE(r.tap("升级").toasted("skill.upgrade.text9"));
}

void upgradeRaisesThePower(bool closes) {
  Robot r;
  r.logIn().open("GeneralSkillUpgradePanel", {.p = jsonOf({{"generalId", 3}})}).tapAt({540, 175});
  const i64 before = player::power();
  r.withhold<Packet_C2S_GeneralSkillLevelUp>().tap("skill.upgrade.text5");
  if (closes) r.find<GeneralSkillUpgradePanel>()->removeFromParent();
  answersCome<Packet_C2S_GeneralSkillLevelUp>(r);
  EXPECT_EQ(player::power(), before + 20);
}

TEST(SkillUpgrade, RaisesThePowerAtOnce) { upgradeRaisesThePower(false); }
TEST(SkillUpgrade, RaisesThePowerThoughItsWindowHasClosed) { upgradeRaisesThePower(true); }

TEST(SkillUpgrade, IsNotRaisedAtThePriceOfTheLevelBefore) {
  Robot r;
  const Open panel{.p = jsonOf({{"generalId", 3}})};
  r.logIn().withhold<Packet_C2S_GeneralSkillLevelUp>().open("GeneralSkillUpgradePanel", panel);
  r.tap("skill.upgrade.text5").tap("c52_1.png").open("GeneralSkillUpgradePanel", panel);
  answersCome<Packet_C2S_GeneralSkillLevelUp>(r).tap("skill.upgrade.text5");
  EXPECT_TRUE(r.sees("/30"));
  EXPECT_EQ(r.timesSent<Packet_C2S_GeneralSkillLevelUp>(), 1);
}

TEST(SkillUpgrade, ASecondQuickTapTakesNoDearerStep) {
  Robot r;
  r.logIn().open("GeneralSkillUpgradePanel", {.p = jsonOf({{"generalId", 3}})}).answered().run(1);
  const Vec at = r.placeOf(sight::button("skill.upgrade.text5"));
  for (int tap = 0; tap < 2; ++tap) r.press(at).lift().answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_GeneralSkillLevelUp>(), 1);
}

TEST(CardSources, ARunEndsWithTheOrders) {
  Robot r;
  r.logIn().open("GeneralSkillCardPanel").answered();
  auto& earlier = GlobelValue::battleDropedInfo.emplace_back();  // of a window that he had closed
  earlier.result = 3, earlier.merit = 7;
  r.tap("skill.upgrade.text28").run(0.7);
  EXPECT_TRUE(r.sees("获得军功225"));
  EXPECT_FALSE(r.sees("获得军功7"));
  r.answer<Packet_S2C_Battle_Droped_State>(u32{1000102}, u32{0}, u32{1}).run(2);
  EXPECT_TRUE(r.toasted("skill.upgrade.text21"));
  EXPECT_EQ(r.timesSent<Packet_C2S_RequestBattleHard_PVE>(), 2);
}

TEST(CardSources, NoArmyIsSweptOftenerThanItMay) {
  Robot r;
  r.logIn().open("GeneralSkillCardPanel").answered();
  for (int run = 0; run < 5; ++run) r.tap("skill.upgrade.text28").run(2);
  const auto cards = [] { return GlobelValue::s_skillCardInfo.cards.front().materialCount; };
  const auto before = cards();
  EXPECT_TRUE(r.tap("skill.upgrade.text28").run(2).toasted("skill.upgrade.text22"));
  EXPECT_EQ(cards(), before);
}

TEST(CardSources, ASweepTellsTheCardsThatItBrings) {
  Robot r;
  r.logIn().open("GeneralSkillCardPanel").answered();
  const auto cards = [&](u32 card) { return r.lord().owns(kSkillCard, card); };
  const i64 first = cards(1), second = cards(2);
  r.tapTag(0).run(0.5);
  EXPECT_TRUE(r.sees("[破军残卷*1]"));
  EXPECT_EQ(std::pair(cards(1), cards(2)), std::pair(first + 1, second));
}

TEST(CardSources, ARowsButtonFollowsItsCount) {
  Robot r;
  r.logIn().withhold<Packet_C2S_GetInstanceNpcNum>().open("GeneralSkillCardPanel").tapTag(0);
  EXPECT_EQ(r.timesSent<Packet_C2S_RequestBattleHard_PVE>(), 0);

  Packet_S2C_InstanceNpcNum counts;
  counts.npcs = {{0, 11}, {0, 10}, {-1, 0}};
  r.answer(counts).run(0.1).tapTag(0).tap("comfirm");
  EXPECT_TRUE(r.toasted(gameText("lk.attack.error7", 11)));
  const u32 gold = std::exchange(GlobelValue::charInfo.gold, 19);
  EXPECT_TRUE(r.tapAt({513, 300}).tap("comfirm").sees("lk.attack.error6"));
  GlobelValue::charInfo.gold = gold;
  r.tap("comfirm").tapAt({513, 300}).tap("comfirm").answered();
  EXPECT_EQ(player::gold(), gold - 20);

  const auto* map = r.tap("fight.force.text20").settle().find<campaign::CCGameCampainSence>();
  ASSERT_TRUE(map);
  EXPECT_EQ(map->campaignId, 10001);
}

TEST(CardSources, AStageWithBattlesLeftIsNotResetForGold) {
  Robot r;
  r.logIn().withhold<Packet_C2S_GetInstanceNpcNum>();
  r.open("GeneralSkillCardPanel").tap("c272_1.png").open("GeneralSkillCardPanel", {.p = jsonOf({{"skillId", 2}})});
  Packet_S2C_InstanceNpcNum ofTheFirst, own;
  ofTheFirst.npcs = {{0, 0}}, own.npcs = {{5, 0}};
  r.answer(ofTheFirst).run(0.1).answer<Packet_S2C_InstanceNpcNum>(own).run(0.1).tapTag(0);
  EXPECT_FALSE(r.asked());
}

TEST(CardSources, OnASlowLineATapFightsOneBattle) {
  Robot r;
  r.logIn().open("GeneralSkillCardPanel").answered();
  r.withhold<Packet_C2S_RequestBattleHard_PVE>().tapTag(0).run(0.7).tapTag(0);
  EXPECT_EQ(r.timesSent<Packet_C2S_RequestBattleHard_PVE>(), 1);
  answersCome<Packet_C2S_RequestBattleHard_PVE>(r).run(0.5).tapTag(0);
  EXPECT_EQ(r.timesSent<Packet_C2S_RequestBattleHard_PVE>(), 2);
}

TEST(CardSources, AResetIsNotPaidAgainBeforeItsCountIsTold) {
  Robot r;
  r.logIn().withhold<Packet_C2S_GetInstanceNpcNum>().open("GeneralSkillCardPanel");
  Packet_S2C_InstanceNpcNum spent, fresh;
  spent.npcs = {{0, 0}}, fresh.npcs = {{5, 1}};
  r.answer(spent).run(0.1).tapTag(0).tap("comfirm").answered().tapTag(0);
  EXPECT_FALSE(r.asked());
  r.answer(fresh).run(0.1).tapTag(0);
  EXPECT_EQ(r.timesSent<Packet_C2S_LookUpInstanceNpcReset>(), 1);
  EXPECT_EQ(r.timesSent<Packet_C2S_RequestBattleHard_PVE>(), 1);
}

TEST(CardSources, WhoWantsNoQuestionIsNotAskedForMoreBattles) {
  Robot r;
  r.logIn().withhold<Packet_C2S_GetInstanceNpcNum>().open("GeneralSkillCardPanel");
  Packet_S2C_InstanceNpcNum spent;
  spent.npcs = {{0, 0}};
  setDontAskAgain(93);
  EXPECT_FALSE(r.answer(spent).run(0.1).tapTag(0).asked());
  EXPECT_EQ(r.timesSent<Packet_C2S_LookUpInstanceNpcReset>(), 1);
}

TEST(CardSources, ManyRowsScroll) {
  Robot r;
  r.logIn();
  for (int stage : {1, 2})
    CCDataTools::getCampaginCfg(stage).set("type", "4"), CCDataTools::getCampaginCfg(stage).set("mapId", "10001");
  r.open("GeneralSkillCardPanel").answered().snapshot("many_sources");
  EXPECT_GT(r.sent<Packet_C2S_GetInstanceNpcNum>().stages.size(), 4u);
  r.drag({300, 150}, {300, 380}).run(1).tap("扫荡");
  EXPECT_EQ(r.timesSent<Packet_C2S_RequestBattleHard_PVE>(), 1);
}

TEST(Journey, AGeneralGetsBetterSoldiersAndABetterSkill) {
  Robot r;
  r.enterCity().tapBuilding(6).tapTag(1).answered().tap("张飞").answered();
  EXPECT_TRUE(r.tap("白马义从").answered().toasted("soldier.change"));

  r.tap("dialog.general.soldierpanel.streng").answered().tap("白马义从").snapshot("reinforcing");
  EXPECT_TRUE(r.tap("general.Reinforced.strength").sees("10*玄铁,5*马铠"));
  EXPECT_TRUE(r.tap("comfirm").answered().toasted("general.Reinforced.sucess"));
  EXPECT_TRUE(r.sees("80/20")) << "the next step is shown, with what is left";
  r.tap("general.Reinforced.back");
  EXPECT_EQ(roster::findGeneral(3)->activeSoldierId, 152u);

  r.tap("dialog.general.skillUpGrade").tapAt({610, 90}).answered();
  EXPECT_TRUE(r.sees("当前等级：2"));

  Scene* city = r.scene();
  r.tap("dialog.general.showSkill").answered();
  ASSERT_TRUE(r.untilSees("battle.menuitem.result"));
  ASSERT_TRUE(r.run(1).tap("battle.menuitem.result").untilSees("battle.menuitem.exit"));
  r.run(1).tap("battle.menuitem.exit").settle().run(0.5);
  ASSERT_EQ(r.scene(), city);
  EXPECT_TRUE(r.tapAt({610, 90}).answered().sees("当前等级：3"));
  EXPECT_TRUE(r.tapAt({690, 425}).tap("白毦兵").answered().snapshot("afterwards").toasted("soldier.change"));
}

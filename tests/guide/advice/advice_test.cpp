#include "config/entity_manager.h"
#include "config/fight_power.h"
#include "guide/advice/power_list.h"
#include "horses/stable/stable_page.h"
#include "host/server/samples/family_home.h"
#include "protocol/activity_centre.h"
#include "protocol/battle.h"
#include "protocol/campaign.h"
#include "protocol/ranking.h"
#include "protocol/requests/campaign.h"
#include "protocol/requests/generals.h"
#include "protocol/requests/horses.h"
#include "protocol/requests/player.h"
#include "state/bag.h"
#include "state/globel_value.h"
#include "state/open_requests.h"
#include "support/late_answers.h"
#include "support/own_city.h"
#include "support/tables.h"
#include "support/window_tour.h"
#include "ui/flows/battle_gate.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/kit/replay.h"

using namespace guide;

TOUR_WINDOWS("src/guide/advice");

namespace {

constexpr char kOverview[] = "CCFightForceDialog";
constexpr u32 kDarkIron = 361;

Robot& logInAt(Robot& r, int level) {
  return r.logIn([level](Lord& lord) { lord.levels[0] = level; });
}

Robot& waitForRatings(Robot& r) {
  EXPECT_TRUE(r.until([&] { return r.find<CCFightForceList>(); }, 5));
  return r;
}

Robot& tapCell(Robot& r, int index) {
  auto* cells = r.find<CCFightForceList>()->child<ListView>();
  cells->scrollTo(index);
  return r.frame().tap(cells->cell(index)->child<Menu>()->child<MenuItem>()).settle().answered();
}

// Of all cells, in their order.
std::string percentages(Robot& r) {
  std::string shown;
  for (Label* each : r.all<Label>()) {
    if (each->text().ends_with("%")) shown += each->text().substr(0, each->text().size() - 1) + " ";
  }
  return shown;
}

TEST(Advice, AYoungLordLosesABattleAndClosesTheAdvice) {
  Robot r;
  logInAt(r, 20).enterCity().tell([](Reply& reply) { reply.battle({.enemy = "张角", .won = false}); });
  gate::raiseBattleFailedGuide();
  playReport(Replay::announced());
  ASSERT_TRUE(r.untilSees("张角"));
  for (int second = 0; second < 120 && !r.sees("battle.menuitem.replay"); ++second) r.run(1, 0.1);
  ASSERT_TRUE(r.run(2).tap("battle.menuitem.exit").untilSees("battelfailed.dialog.text1"));
  r.snapshot("defeat").tapAt({769, 449}).settle();
  EXPECT_TRUE(runningSceneIs(kCityScene));
}

TEST(Advice, AtTheRegionsCapHeIsShownTheWayToTheWorldMap) {
  Robot r;
  r.logIn([](Lord& lord) {
    lord = Lord::newcomer(lord.character.charId, "新主公", 2);
    lord.levels[0] = 20;
  });
  tables::put(XML_NAME::WorldMap, R"(<WorldMap><Object ident="3" maxLevel="20"/>
      <Object ident="15" name="建业" maxLevel="40" attackable="0" premiseCampaignId="2"/></WorldMap>)");
  r.enterCity().tapBuilding(0).tap("lvlup");
  ASSERT_TRUE(r.snapshot("move").sees("建业"));
  r.tap("battelfailed.dialog.text42").settle();
  EXPECT_TRUE(runningSceneIs("CWorldScene"));
}

TEST(PowerOverview, LeadsFromTheHudToEachSourcesScreen) {
  Robot r;
  r.enterCity().tap("c308").answered();
  const char* kScreens[] = {"CCGeneralDialog",   "CCTrainDialog", "CCFormationDialog",     "CCTechDialog",
                            "CCIntensifyDialog", "CCAwardDialog", "CCMedalDialog",         "SeraglioSence",
                            "SeraglioSence",     "HorseDialog",   "CCNewGeneralSoulDialog"};
  for (int cell = 0; std::string_view screen : kScreens) {
    if (cell > 0) r.enterCity().open(kOverview);
    tapCell(waitForRatings(r), cell++);
    EXPECT_TRUE(catalogue::isOpen(screen) || runningSceneIs(screen)) << screen;
    EXPECT_EQ(catalogue::isOpen(kOverview), screen == "HorseDialog") << screen;
  }
}

TEST(PowerOverview, RatesByTheCitysLevelAndLeavesADivisorOfNothingAtZero) {
  Robot r;
  logInAt(r, 119).withhold<Packet_C2S_LoadRankPowerProress>();
  for (u32 id = 1; id <= 5; ++id) GlobelValue::generalMap.at(id)->skillLevel = 150;
  FightPower::refreshPower();
  Packet_S2C_RankPowerProgress sums;
  sums.values = {9, 119, 0, 725, 3, 100, 833, 600, 0, 87, 0, 50, 50, 0};
  waitForRatings(r.open(kOverview).answer(sums));
  EXPECT_EQ(percentages(r), "20 150 20 100 50 20 50 0 50 0 0 0 0 ");
  EXPECT_TRUE(tapCell(r, 5).toasted("fight.force.text21") && catalogue::isOpen(kOverview));

  setBuildingLevel(0, 0);
  FightPower::refreshPower();
  waitForRatings(r.tap("c52").open(kOverview).answer(sums));
  EXPECT_EQ(percentages(r), "0 0 0 100 0 0 0 0 0 0 0 0 0 ");
}

TEST(PowerOverview, ShowsWhatTheStableOverItHasBrought) {
  Robot r;
  waitForRatings(r.logIn().open(kOverview));
  tapCell(r, 9).run(0.5, 0.1);
  Packet_C2S_HorseFeedForage::of(3, 50).send();
  r.answered().tapTag(horses::HorseDialog::kClose).run(1, 0.1).answered();
  EXPECT_TRUE(percentages(r).ends_with(" 62 3 ")) << percentages(r);
}

TEST(PowerOverview, WhatHeStrengthensAndResearchesCounts) {
  Robot r;
  r.logIn();
  const auto levels = [&r] {
    Packet_C2S_LoadRankPowerProress().send();
    r.answered();
    const auto& sums = GlobelValue::rankPowerProress.values;
    return std::pair(int(sums[6]), int(sums[9]));
  };
  const auto [equipment, research] = levels();
  r.lord().itemOfKind(102)->level += 5;  // his first general wears it
  ++r.lord().technologies.begin()->second;
  EXPECT_EQ(levels(), std::pair(equipment + 5, research + 1));
}

TEST(PowerOverview, HisBeastsMedalsHorsesAndWifeCount) {
  static constexpr int kSums[] = {5, 7, 11, 12};
  Robot r;
  r.logIn();
  const auto levels = [&r] {
    Packet_C2S_LoadRankPowerProress().send();
    r.answered();
    std::vector<u32> levels;
    for (int sum : kSums) levels.push_back(GlobelValue::rankPowerProress.values[sum]);
    return levels;
  };
  const std::vector<u32> before = levels();
  Packet_C2S_GeneralSoulLevelUp::of(3000).send();
  Packet_C2S_MedalIntensify::of(103, false).send();
  Packet_C2S_HorseFeedForage::of(3, 1).send();
  Packet_C2S_HorseInfo().send();
  r.tell([](Reply& reply) { ++reply.kept<Home>().loves[reply.kept<Home>().wifeId].level; });
  const std::vector<u32> after = levels();
  for (size_t i = 0; i < std::size(kSums); ++i) EXPECT_GT(after[i], before[i]) << kSums[i];
}

TEST(ItemSources, FromCastingHeFightsAListedStageAndSeesTheDrop) {
  Robot r;
  const int sword = r.logIn().lord().itemOfKind(102)->dbId;
  const u32 iron = r.lord().itemOfKind(kDarkIron)->dbId, before = bag::findItem(iron)->count;
  r.open("CCItemCastDialog", {.p = jsonOf({{"uid", sword}})}).answered().run(0.1).tap("etched.zhuzao.text15").run(0.1);
  ASSERT_TRUE(r.sees("边章") && r.sees("彻里吉"));
  EXPECT_TRUE(r.tapTag(1).answered().toasted("skill.upgrade.text13"));
  GlobelValue::ActInfo.kind = 3;                 // the days of double merit
  GlobelValue::battleDropedInfo.emplace_back();  // lost, in a window that he had closed
  const i64 merit = r.lord().character.merit;
  EXPECT_TRUE(r.tapTag(0).answered().run(0.1).snapshot("drop").toasted("玄铁"));
  const i64 won = r.lord().character.merit - merit;
  EXPECT_TRUE(r.toasted(gameText("notice.fighting.text1") + std::to_string(2 * won))) << won;
  EXPECT_EQ(bag::findItem(iron)->count, before + 1);
  EXPECT_FALSE(r.toasted(gameText("notice.fighting.text10", "边章")));
  EXPECT_EQ(r.tapAt({500, 287}).answered().timesSent<Packet_C2S_LookUpInstanceNpcInfo>(), 2) << "no pause";
}

TEST(ItemSources, ALostAnswerBlocksNoRowAndADefeatNamesTheStageThatWasFought) {
  Robot r;
  r.logIn().withhold<Packet_C2S_LookUpInstanceNpcInfo>().withhold<Packet_C2S_RequestBattle_PVE>();
  r.open("CCGetMethodDialog").run(0.1).tapTag(1).tapTag(0);
  EXPECT_EQ(r.timesSent<Packet_C2S_LookUpInstanceNpcInfo>(), 1);
  r.run(31, 1).tapTag(0).answer<Packet_S2C_InstanceNpcInfp>(u32{36}, u32{2001}, u8{1}, u16{0}, u8{0}, u8{1}).run(1.3);
  EXPECT_EQ(r.sent<Packet_C2S_RequestBattle_PVE>().npcId, 2001u);
  r.tapTag(1).answer(Packet_S2C_BattleDropedInfo()).run(0.1);
  EXPECT_TRUE(r.toasted(gameText("notice.fighting.text10", "边章")));
}

TEST(ItemSources, OfTwoStagesOfOneCampaignTheTappedOneIsFought) {
  Robot r;
  r.logIn();
  CCGameEntityManager& store = *CCGameEntityManager::gameEntityManager;
  for (int campaign : {36, 37}) store.initCampaignCfg(campaign, true);
  store.campaignMaps.at(36).objectsByIdent[372] = store.campaignMaps.at(37).object(372);
  r.open("CCGetMethodDialog").run(0.1).tapTag(0);
  EXPECT_EQ(r.sent<Packet_C2S_LookUpInstanceNpcInfo>().npcId, 372u);
}

TEST(ItemSources, ABattleWithoutAReportHoldsNoOtherUp) {
  Robot r;
  r.logIn().open("CCGetMethodDialog").run(0.1).tapTag(0).answered();
  EXPECT_FALSE(OpenRequests::shared().isOut({gate::kFought}));
}

TEST(ItemSources, TheStageThatWasTappedIsFoughtThoughAnotherArmyWasLookedAtBefore) {
  Robot r;
  r.logIn().withhold<Packet_C2S_LookUpInstanceNpcInfo>().withhold<Packet_C2S_RequestBattle_PVE>();
  r.open("CCArmyDialog", {.p = jsonOf({{"instanceId", 10001}, {"battleKind", 4}, {"armyId", 1000101}})});
  r.tap("c52_1.png").open("CCGetMethodDialog").run(0.1).tapTag(0);
  const auto tapped = r.sent<Packet_C2S_LookUpInstanceNpcInfo>();
  answersCome<Packet_C2S_LookUpInstanceNpcInfo>(r);
  EXPECT_EQ(r.sent<Packet_C2S_RequestBattle_PVE>().npcId, tapped.npcId);
}

}  // namespace

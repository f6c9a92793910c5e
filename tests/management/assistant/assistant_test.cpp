#include "protocol/assistant.h"
#include "host/server/sample.h"
#include "host/server/samples/deeds.h"
#include "management/assistant/chores.h"
#include "management/assistant/options.h"
#include "protocol/area.h"
#include "protocol/elite_instance.h"
#include "protocol/etching.h"
#include "protocol/hunting.h"
#include "protocol/levy.h"
#include "protocol/patrol.h"
#include "protocol/play_jar.h"
#include "protocol/requests/account.h"
#include "protocol/requests/campaign.h"
#include "protocol/requests/city.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/mini_games.h"
#include "protocol/requests/world.h"
#include "protocol/secretary.h"
#include "protocol/workshop.h"
#include "state/client_records.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/own_city.h"
#include "support/tables.h"
#include "support/window_tour.h"

using namespace management;

TOUR_WINDOWS("src/management/assistant");

namespace {

OptionSwitch* switchOf(Robot& r, int tag) {
  for (auto* each : r.all<OptionSwitch>()) {
    if (each->tag() == tag) return each;
  }
  return nullptr;
}

Robot& openOptions(Robot& r, int type) {
  return r.open("GameAssistantSettingLayer", {.p = jsonOf({{"type", type}})}).answered();
}

}  // namespace

TEST(Assistant, RunsTwoChoresAndKeepsTheSettings) {
  Robot r;
  r.logIn([](Lord& lord) { lord.levels[0] = 100; }).enterCity().tap("f239.png").answered();
  ASSERT_TRUE(r.sees("作坊生产"));
  EXPECT_EQ(switchOf(r, kElite), nullptr);
  r.tap(switchOf(r, kWorkshop)).tap(switchOf(r, kDraws));
  r.tap(switchOf(r, kDraws)->parent()->children().front()).tap(switchOf(r, 12)).tap("button.sure");

  r.tap("gameAssist.new.auto").answered().run(0.1).snapshot("outcomes");
  const auto asked = r.allSent<Packet_C2S_SecretaryNew>();
  ASSERT_EQ(asked.size(), 2u);
  EXPECT_EQ(asked[1].choreType, 21u);
  EXPECT_TRUE(r.sees("8000"));

  r.tap("button.sure").answered().snapshot("done");
  EXPECT_TRUE(r.sees("UI/a/a1131.png"));
  r.tap("gameAssist.new.auto").answered().tap("button.sure");
  EXPECT_EQ(r.timesSent<Packet_C2S_SecretaryNew>(), 2);

  r.tap("c52_1.png").run(0.1).tap("f239.png").answered();
  EXPECT_TRUE(switchOf(r, kDraws)->on());
  EXPECT_EQ(choreRequest(kDraws)->choreFields, (std::vector<u32>{0, 6}));
}

TEST(Assistant, ARefusedChoreSaysWhyAndTheLogAddsUpLikeRewards) {
  Robot r;
  r.logIn().open("GameAssistantDialogNew").answered().tap("gameAssist.new.auto");
  Packet_S2C_SecretaryNew refusal;
  refusal.type = kLevy;
  refusal.value = 3;
  refusal.levy = {700, 0, {{1, 120000}}};
  r.answer(refusal).run(0.1);
  EXPECT_TRUE(r.sees("gameAssist.new.err3"));

  r.tap("button.sure").answered().tap("button.log").run(0.1);
  EXPECT_FALSE(r.sees("gameAssist.new.err3"));
  EXPECT_TRUE(r.sees("120700"));
}

TEST(Assistant, ChoresCostWhatTheirSettingsName) {
  using Cost = std::pair<i64, i64>;  // gold and silver
  Robot r;
  r.logIn([](Lord& lord) { lord.levels[0] = 150; });
  const struct {
    int chore;
    std::vector<u32> fields;
    Cost cost;
  } kRuns[] = {{kDevelopment, {0, 0}, {0, 100'000}},
               {kDevelopment, {0, 1}, {100, 0}},
               {kCaravans, {0, 0, 24}, {20 + 40, 0}},
               {kCaravans, {0, 0, 12}, {60, 0}}};
  for (const auto& [chore, fields, cost] : kRuns) {
    const i64 gold = player::gold(), silver = player::silver();
    const i64 earned = 8000 * (1 + (chore == kCaravans ? fields[2] / 12 : 0));
    auto request = Packet_C2S_SecretaryNew::of(chore);
    request.choreFields = fields;
    request.send();
    r.answered();
    EXPECT_EQ(Cost(gold - player::gold(), silver - player::silver() + earned), cost) << chore;
  }
}

TEST(Assistant, DevelopsHisAreaAsHeWouldHimself) {
  constexpr u32 kProduction = 1;
  Robot r;
  r.logIn();
  const auto developed = [&] {
    Packet_C2S_WorldAreaInfo::of(player::ownArea()).send();
    r.answered();
    return GlobelValue::worldAreaInfo.development[kProduction];
  };
  const double before = developed();
  auto request = Packet_C2S_SecretaryNew::of(kDevelopment);
  request.choreFields = {kProduction, 0};
  request.send();
  EXPECT_GT(developed(), before);
}

TEST(Assistant, RequestsFollowTheSavedSettings) {
  Robot r;
  GlobelValue::assistantSetting_sendData = R"({"0":{"cfg":{"s0":"1"}},"28":{"cfg":{"s2":1,"s5":1}}})";
  GlobelValue::s_autoTavernConfigInfo.npcList = {3, 105, 107, 500, 99999};
  const std::map<int, std::vector<u32>> cases{{kLevy, {2}}, {kElite, {2, 2, 5}}, {kTavern, {0, 5, 0}}, {kSalary, {}}};
  for (const auto& [type, fields] : cases) EXPECT_EQ(choreRequest(type)->choreFields, fields) << type;
  GlobelValue::assistantSetting_sendData = "broken{";
  EXPECT_FALSE(choreRequest(kElite));
}

TEST(Assistant, SettingsThatWouldBeCutAreNotSaved) {
  Robot r;
  EXPECT_TRUE(save(std::string(1799, 'a')));
  EXPECT_FALSE(save(std::string(1800, 'b')));
  EXPECT_EQ(GlobelValue::assistantSetting_sendData, std::string(1799, 'a'));
  EXPECT_EQ(r.timesSent<Packet_C2S_AssistantSetting>(), 1);
}

TEST(Assistant, EveryChoreHasItsOptions) {
  Robot r;
  r.logIn();
  for (int type : {0, 5, 8, 10, 18, 19, 21, 22, 23, 28, 29, 30, 31, 32})
    openOptions(r, type).snapshot("options" + std::to_string(type)).tap("button.sure");
  EXPECT_EQ(option(kTower, 1, kSaved), towerRuns(0).clamp(5));

  openOptions(r, kJars).tapTag(42).snapshot("chooser").tap("金罐").tap("seatrade.sure").tap("button.sure");
  EXPECT_EQ(option(kJars, 0, kSaved), 2);
  openOptions(r, kLevy).tap(switchOf(r, 48));
  EXPECT_TRUE(switchOf(r, 49)->on());
  openOptions(r.tap("button.sure"), kTavern).tap(switchOf(r, 17)).tap(switchOf(r, 19)).tap("button.sure");
  EXPECT_EQ(GlobelValue::s_autoTavernConfigInfo.npcList, (std::vector<i32>{105, 107, 108, 109, 99999}));
}

TEST(Assistant, SharesItsVisitorsWithTheTavern) {
  Robot r;
  const auto& wanted = GlobelValue::s_autoTavernConfigInfo.npcList;
  r.logIn().open("CCTarvernDialog").answered().tap("dialog.tavern.text14").tap("司马徽").tap("c272_1.png");
  openOptions(r, kTavern);
  EXPECT_TRUE(switchOf(r, 18)->on());
  r.tap(switchOf(r, 24)).tap("button.sure");
  EXPECT_EQ(wanted, (std::vector<i32>{105, 9998}));
  r.tap("dialog.tavern.text14").tap("司马徽").tap("c272_1.png");
  EXPECT_EQ(wanted, (std::vector<i32>{9998}));
}

TEST(Assistant, CaravansAreBoughtInBatchesThatHeCanPay) {
  Robot r;
  r.logIn().withhold<Packet_C2S_EtchedHouseCaravanDispatchInfo>();
  for (auto [bought, gold, caravans, paid] : {std::tuple{0u, 70, 24, 60}, {3u, 280, 36, 280}}) {
    GlobelValue::charInfo.gold = gold;
    openOptions(r, kCaravans).answer<Packet_S2C_EtchedHouseCaravanInfo>(0u, 0u, 0u, bought).run(0.1);
    for (int tap = 0; tap < 4; ++tap) r.tapTag(41);
    EXPECT_EQ(option(kCaravans, 2), caravans);
    EXPECT_TRUE(r.snapshot("caravans").sees(strf("花费 %d 黄金", paid)));
    r.tap("button.sure");
  }
}

TEST(Assistant, ATowerRunTakesThreePoints) {
  for (auto [points, runs] : {std::pair{2, 1}, {8, 2}, {9, 3}, {400, 100}}) {
    GlobelValue::charInfo.towerPoints = points;
    EXPECT_EQ(towerRuns(0).most(), runs) << points;
  }
}

TEST(Assistant, UsesUpWhatItsChoresTake) {
  Robot r;
  r.logIn();
  const int points = player::towerPoints();
  for (int chore : {kHunt, kJars, kElite, kTower, kLevy, kPatrol, kWorkshop}) {
    auto order = Packet_C2S_SecretaryNew::of(chore);
    order.choreFields = {1, 2};
    order.send();
  }
  Packet_C2S_HuntingCountInfo().send();
  Packet_C2S_PlayJarInfo().send();
  Packet_C2S_EliteInstanceInfo::of(2).send();
  Packet_C2S_LoadCollectionInfo().send();
  Packet_C2S_LoadPatrolInfo().send();
  Packet_C2S_WorkShopInfo().send();
  r.answered();
  const auto& levy = GlobelValue::collectionInfo;
  EXPECT_EQ(levy.perDayCollectionNum, levy.perDayCollectionTotalNum);
  EXPECT_EQ(GlobelValue::patrolInfo.leftTimes, 0u);
  EXPECT_EQ(GlobelValue::workShopInfo.produceCount, 0u);
  EXPECT_EQ(GlobelValue::huntingCountInfo.huntsLeft, 0u);
  EXPECT_EQ(GlobelValue::jarInfo.freeHits, 0u);
  EXPECT_EQ(GlobelValue::s_eliteInstanceInfo.attemptsLeft, 1);
  EXPECT_EQ(player::towerPoints(), points - 2 * kPointsPerTowerRun);
}

TEST(Assistant, LeviesAsMuchAsHeWouldHimself) {
  Robot r;
  r.logIn();
  const auto broughtBy = [&r](const auto& order) {
    const i64 before = player::silver();
    order.send();
    return (r.answered(), player::silver() - before);
  };
  const int counted = r.lord().kept<Deeds>().done[Deed::Levy];
  const i64 levy = broughtBy(Packet_C2S_Collection());
  EXPECT_EQ(broughtBy(Packet_C2S_SecretaryNew::of(kLevy)), 11 * levy);
  EXPECT_EQ(r.lord().kept<Deeds>().done[Deed::Levy], counted + 12) << "for his daily tasks";
}

TEST(Assistant, DevelopsWithGoldOnlyForAHighLord) {
  Robot r;
  for (auto [level, vip, allowed] : {std::tuple{181, 8, true}, {180, 8, false}, {181, 7, false}}) {
    setBuildingLevel(player::kMainBuilding, level);
    GlobelValue::charInfo.vipLevel = vip;
    EXPECT_EQ(mayDevelopWithGold(), allowed) << level;
  }
}

TEST(Assistant, ElitesAreCountedWithTheirMeanYieldAtHisLevel) {
  Robot r;
  tables::put(XML_NAME::EliteCard, R"(<R><EliteCard ident="7"><Reward costType="6" value="1021" minValue="10"
      maxValue="15" multiplyLv="1"/></EliteCard></R>)");
  Packet_S2C_SecretaryNew answer;
  answer.elite.entries = {{7, 50, 2}};
  const auto rewards = rewardsIn(answer, kElite, 100);
  ASSERT_EQ(rewards.size(), 2u);
  EXPECT_EQ(std::tuple(rewards[0].amount, rewards[0].count), std::tuple(1021, 2 * 12 * 100));
  EXPECT_EQ(std::tuple(rewards[1].type, rewards[1].amount), std::tuple(3, 50));
}

TEST(Assistant, ElitesBringTheSilverThatTheOutcomeShows) {
  Robot r;
  r.logIn();
  const i64 silver = player::silver();
  auto order = Packet_C2S_SecretaryNew::of(kElite);
  order.choreFields = {1, 1};  // one map, the first
  order.send();
  r.answered();
  EXPECT_EQ(player::silver(), silver + 2 * 50 * r.lord().cityLevel());
}

TEST(Assistant, ARunWaitsForTheMarksOfWhatIsDone) {
  Robot r;
  r.logIn([](Lord& lord) { lord.levels[0] = 190; });
  GlobelValue::assistantSetting_sendData = R"({"19":{"open":1,"cfg":{"s1":1}}})";
  r.open("GameAssistantDialogNew").answered().tap("gameAssist.new.auto").answered().run(0.3);
  r.withhold<Packet_C2S_SecretaryNewCheck>().tap("button.sure").run(0.2).tap("gameAssist.new.auto").answered();
  EXPECT_EQ(r.timesSent<Packet_C2S_SecretaryNew>(), 1);
}

TEST(Assistant, TheFurnacesOptionsLastWhenItsStateIsLoadedAgain) {
  Robot r;
  openOptions(r.logIn(), kSmelting).tap(switchOf(r, 14)).answered().tap(switchOf(r, 15)).answered().tap("button.sure");
  Packet_C2S_LoadSmeltInfo().send();
  r.answered();
  EXPECT_EQ(choreRequest(kSmelting)->choreFields, (std::vector<u32>{1, 1, 1}));
}

TEST(Assistant, TheFieldShowsTheCaravansThatStayOrdered) {
  Robot r;
  r.logIn().withhold<Packet_C2S_EtchedHouseCaravanDispatchInfo>();
  GlobelValue::assistantSetting_sendData = R"({"30":{"cfg":{"s2":24}}})";
  openOptions(r, kCaravans).answer<Packet_S2C_EtchedHouseCaravanInfo>(0u, 0u, 0u, 999u).run(0.1);
  EXPECT_EQ(option(kCaravans, 2), 24);
  EXPECT_EQ(std::ranges::count(r.texts(), "24"), 1);
  r.tapTag(40).tap("button.sure");
  EXPECT_EQ(option(kCaravans, 2, kSaved), 12);
}

TEST(Assistant, ALookAtTheSettingsLeavesWhatIsOrderedForEveryDay) {
  Robot r;
  r.logIn().withhold<Packet_C2S_EtchedHouseCaravanDispatchInfo>();
  GlobelValue::assistantSetting_sendData = R"({"30":{"cfg":{"s2":36}},"23":{"cfg":{"s0":1,"s1":5}}})";
  GlobelValue::charInfo.gold = 5;
  openOptions(r, kCaravans).answer<Packet_S2C_EtchedHouseCaravanInfo>(0u, 0u, 0u, 3u).run(0.1).tap("button.sure");
  EXPECT_EQ(option(kCaravans, 2, kSaved), 36);
  GlobelValue::charInfo.towerPoints = 0;
  openOptions(r, kTower).tap("button.sure");
  EXPECT_EQ(option(kTower, 1, kSaved), 5);
}

TEST(Assistant, TellsHowManyElitesItHasLeftHim) {
  Robot r;
  r.logIn();
  GlobelValue::assistantSetting_sendData = R"({"28":{"open":1,"cfg":{"s1":1}}})";
  const u32& left = GlobelValue::s_dailyinfoReturn.superCampaignCounts[0];
  const u32 before = (r.open("GameAssistantDialogNew").answered(), left);
  r.tap("gameAssist.new.auto").answered().tap("button.sure").answered();
  EXPECT_LT(left, before);
}

/*
 * Follows the ways into the game's features: enter() by feature, MyFunctionOpen by function number
 * and CGotoGamePanleTask by task number. An entry may be refused, open at once, or send requests
 * and open after the answers have come. EmptyWindows records what was opened and opened() empties
 * that record on reading, while the robot keeps the ids of the packets sent until forgetSent. The
 * fixture starts with a building level of 200, so the level gates stand open unless a test lowers
 * it.
 */
#include "protocol/character.h"
#include "protocol/city_defense.h"
#include "protocol/country.h"
#include "protocol/cross_instance.h"
#include "protocol/npc_teams.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/towers.h"
#include "protocol/requests/world.h"
#include "protocol/resource_field.h"
#include "protocol/world_city_battle.h"
#include "state/window_statics.h"
#include "support/empty_windows.h"
#include "support/own_city.h"
#include "support/robot.h"
#include "support/tables.h"
#include "ui/dialog/confirm_box.h"
#include "ui/entries/shortcuts.h"

using namespace Protocol;
using Ids = std::vector<u32>;

namespace {

struct Entries : testing::Test {
  Robot r;
  EmptyWindows windows;

  Entries() {
    setBuildingLevel(0, 200);
    // Area 7 is the first index into the resource tables used further down.
    GlobelValue::charInfo.worldAreaId = 7;
  }
  Node* host() { return r.scene(); }
  void arrives(u32 id) {
    Answers::shared().raise(id);
    // What waits for the answer acts when the next frame runs, so raising it alone is not enough.
    r.frame();
  }
  void freshScene() {
    director().replaceAllScenes(make<Scene>());
    // The requests of entering the new scene are forgotten, so a test sees just its own.
    r.settle().forgetSent();
  }
  std::string function(int id) {
    MyFunctionOpen::sharedFunctionOpen()->OpenFunction(id);
    // Returns what opened at once; an entry that still waits for an answer gives an empty string.
    return windows.opened();
  }
  std::string task(int type) {
    // The task runs in a node of the current scene and is lost with it.
    r.scene()->add(make<CGotoGamePanleTask>(), {})->GotoGamePanleByTaskId(nullptr, type);
    return windows.opened();
  }
};

TEST(EntryFiles, AreWrittenOutInFull) {
  const std::pair<Feature, size_t> counts[] = {
      {Feature::Arena, 30},         {Feature::CorpsBattleGift, 7}, {Feature::Tavern, 24},
      {Feature::Investment, 9},     {Feature::DailyMission, 4},    {Feature::RedEnvelope, 7},
      {Feature::CrossPlunder, 44},  {Feature::MultiBattle, 31},    {Feature::Competition, 77},
      {Feature::AncientBattle, 28}, {Feature::AncientCity, 34},    {Feature::PlayerBack, 8},
      {Feature::Rider, 7},          {Feature::Travel, 27},         {Feature::CampaignOrChoice, 3},
      {Feature::WorldWar, 20},      {Feature::SevenDayDraw, 8},    {Feature::Home, 64},
      {Feature::Prison, 6},         {Feature::WorldBoss, 33}};
  for (auto [feature, count] : counts) {
    const auto paths = filesOf(feature).paths();
    // The set drops duplicates, so a path listed twice makes the count too small.
    EXPECT_EQ(std::set(paths.begin(), paths.end()).size(), count) << int(feature);
  }
  EXPECT_EQ(filesOf(Feature::Tavern).paths()[17], "UI/a/a621_01.png");
  // The list is put together on each call, so the flag takes effect at once: 14 files instead of
  // 3.
  GlobelValue::s_isShare = true;
  EXPECT_EQ(filesOf(Feature::CampaignOrChoice).paths().size(), 14u);
}

TEST_F(Entries, SendWhatTheyNeedAndOpenAfterTheAnswer) {
  // Lets AncientBattle through; with matchResult at -1 another dialog would open.
  GlobelValue::s_crossInstanceInfo.enterReady = GlobelValue::s_crossInstanceInfo.matchResult = 1;
  const struct {
    Feature feature;
    Ids sent, answers;
    const char* opens;
  } cases[] = {
      {Feature::Arena, {170, 224}, {}, "CCAthleticsDialog z50"},
      {Feature::Tavern, {}, {}, "CCTarvernDialog z58"},
      {Feature::SevenDayDraw, {548}, {}, "CDrawSevenRewardDialog z50"},
      {Feature::Investment, {838}, {3058}, "CCInvestmentDialog z57"},
      {Feature::Rider, {833}, {3052}, "CRiderLayer z58"},
      {Feature::AncientBattle, {1549}, {3798}, "CCAncientBattleDialog z50"},
      {Feature::AncientCity, {1200}, {3468}, "CCAncientCityDialog z50"},
      {Feature::Politics, {639}, {2827}, "CCPoliticsBackLayer z50"},
      {Feature::Travel, {1019}, {3267}, "CTravelScene scene"},
      {Feature::CityBattleFight, {923}, {3132, 3153}, "CityBattleFightScene scene"},
      {Feature::Home, {1429}, {}, "SeraglioSence scene"},
      {Feature::WorldWar, {}, {}, "WarFightScene scene"},
      {Feature::WorldMap, {164}, {}, "CWorldScene scene"},
      {Feature::AreaMap, {105}, {}, "CAreaScene scene"},
      {Feature::ResourceMap, {112}, {}, "CResourceScene scene"},
  };
  for (const auto& [feature, sent, answers, opens] : cases) {
    SCOPED_TRACE(opens);
    freshScene();
    // Answers left from earlier must not count. If they did, the window would open before the new
    // answer and the check for an empty record would fail.
    for (u32 stale : answers) Answers::shared().raise(stale);
    enter(feature, host());
    EXPECT_EQ(r.sentIds(), sent);
    // With two answers, as 3132 and 3153 for CityBattleFight, nothing may open after the first.
    for (u32 id : answers) {
      r.frame();
      EXPECT_EQ(windows.opened(), "");
      arrives(id);
    }
    EXPECT_EQ(windows.opened(), opens);
  }
}

TEST_F(Entries, AMapThatRunsIsNotEnteredAgain) {
  for (Feature map : {Feature::MainCity, Feature::WorldMap, Feature::AreaMap, Feature::ResourceMap}) {
    enter(map, host());
    r.settle().forgetSent();
    EXPECT_NE(windows.opened(), "");
    // The map is running by now, so a second entry neither opens nor sends anything.
    enter(map, host());
    EXPECT_EQ(windows.opened(), "");
    EXPECT_EQ(r.sentIds(), Ids{});
  }
}

TEST_F(Entries, AKnownResourcePageIsNotAskedFor) {
  GlobelValue::resourcePage = 3;
  // Marks the page as known. Its stored data, with cmdId 77, is copied to areaResInfo and the
  // answer is raised locally, so those who wait for it go on without a request.
  GlobelValue::resourceFlag[7][1] = true;
  GlobelValue::resourceInfos[7][1].cmdId = 77;
  function(5);
  EXPECT_EQ(r.sentIds(), Ids{});
  EXPECT_EQ(GlobelValue::areaResInfo.cmdId, 77u);
  EXPECT_TRUE(Answers::isRaised(Packet_S2C_AreaResInfo::kId));
}

TEST_F(Entries, CampaignFallsBackToTheFirstAndOffersTheListOnItsOwnMap) {
  tables::put(XML_NAME::CampaignCfg, R"(<Campaigns><Campaign ident="77" type="4"/></Campaigns>)");
  // 77 is in the table and brings its type 4; 999 is not, so campaign 1 with type 1 is taken.
  for (auto [last, id, type] : {std::array{77, 77, 4}, {999, 1, 1}}) {
    GlobelValue::charInfo.currentInstanceId = last;
    EXPECT_EQ(function(1), "CCGameCampainSence scene");
    EXPECT_EQ(jsonInt(windows.parameters(), "campaignId"), id);
    EXPECT_EQ(jsonInt(windows.parameters(), "type"), type);
  }
  // The campaign scene has to be running first, since there the same feature opens the list
  // instead.
  r.settle();
  enter(Feature::CampaignOrChoice, host());
  EXPECT_EQ(windows.opened(), "CampaginDialog z50");
}

TEST_F(Entries, GatesSayWhy) {
  setBuildingLevel(0, 59);
  // The three calls may run in any order; that does not matter, as each has to return an empty
  // string and the messages are looked up afterwards.
  EXPECT_EQ(task(46) + task(66) + function(93), "");
  EXPECT_TRUE(r.sees("dialog.challenge.error4"));
  EXPECT_TRUE(r.toasted("world.boss.battle.text11"));
  EXPECT_TRUE(r.toasted("180"));

  // Both times lie far ahead, which gives the first message. With the preparation time at 0 and
  // the start still to come, the second one appears.
  GlobelValue::s_worldCityIsStart.seconds = GlobelValue::s_worldCityPrepare.seconds = 2'000'000'000;
  EXPECT_FALSE(enter(Feature::WorldWar, host()));
  EXPECT_TRUE(r.sees("worldfight.label.text338"));
  GlobelValue::s_worldCityPrepare.seconds = 0;
  EXPECT_FALSE(enter(Feature::WorldWar, host()));
  EXPECT_TRUE(r.sees("worldfight.label.text339"));

  GlobelValue::s_cityDefenseBattleStatus.status = 1;
  enter(Feature::CityBattleFight, host());
  GlobelValue::s_crossInstanceInfo.enterReady = 1;
  GlobelValue::s_crossInstanceInfo.matchResult = -1;
  enter(Feature::AncientBattle, host());
  // One entry in the record also proves that CityBattleFight was turned away with status 1.
  EXPECT_EQ(windows.opened(), "CCEnterAncientBattleDialog z50");
  EXPECT_EQ(r.sentIds(), Ids{});

  for (auto [status, key] :
       {std::pair{1, "politics.lacklevel"}, {3, "politics.notinpolitics"}, {5, "politics.kingfail"}}) {
    enter(Feature::Politics, host());
    // The refusal is decided when the answer arrives, so the result is set between entering and
    // the answer.
    GlobelValue::loadmainInfo.ret = status;
    arrives(2827);
    EXPECT_TRUE(r.sees(key));
  }
}

TEST_F(Entries, OnlySomeTellOfAFailedDownloadAndNoneOpens) {
  // False reports the download as failed. Arena and Travel stay silent, the other three show a box
  // each.
  afterFiles(Feature::Arena, host(), false);
  afterFiles(Feature::Travel, host(), false);
  EXPECT_FALSE(r.find<CCComfirmDialog>());
  for (Feature feature : {Feature::Home, Feature::WorldWar, Feature::Prison}) afterFiles(feature, host(), false);
  EXPECT_EQ(r.all<CCComfirmDialog>().size(), 3u);
  EXPECT_EQ(windows.opened(), "");
  EXPECT_EQ(r.sentIds(), Ids{});
}

TEST_F(Entries, PrisonLeadsBackToTheTeamOnlyAfterBothAnswers) {
  Packet_S2C_KnightTowerTeamNum teams;
  teams.bossIdent = 4;
  function(78);
  EXPECT_TRUE(r.waiting());
  r.answer(teams).frame();
  EXPECT_EQ(windows.opened(), "CCMilleniumPrisonScene scene");
  // Without a reconnect the boss's blood is set to -1.
  EXPECT_EQ(GlobelValue::knightAttackInfo.bossBlood, -1);

  freshScene();
  function(78);
  // The 4 comes from bossIdent in the first answer and has outlived the change of scene.
  EXPECT_EQ(r.sent<Packet_C2S_KnightTowerTeamNum>().bossId, 4u);
  // Now the answer leads to request 898, and the fight scene opens only when both 3115 and 3119
  // are there.
  teams.isReConnect = 1;
  r.answer(teams).frame();
  EXPECT_EQ(r.timesSent(898), 1);
  arrives(3115);
  EXPECT_TRUE(r.waiting());
  EXPECT_EQ(windows.opened(), "");
  arrives(3119);
  EXPECT_EQ(windows.opened(), "CCKnightTowersFightScene scene");
  EXPECT_TRUE(GlobelValue::isFirstInConnectKnightTower);
}

TEST_F(Entries, TwoWaysToOneFeatureOpenItOnce) {
  // Both ways now wait for 3468. The first answer opens one window, and the second finds nobody
  // waiting.
  function(62);
  enter(Feature::AncientCity, host());
  arrives(3468);
  arrives(3468);
  EXPECT_EQ(windows.opened(), "CCAncientCityDialog z50");
}

TEST_F(Entries, OnlyTheKnownNumbersLeadAnywhere) {
  auto leading = [&](std::string (Entries::*tap)(int)) {
    int count = 0;
    for (int number = -1; number <= 103; ++number) {
      freshScene();
      // A number counts as leading somewhere if it opens a window, sends a request or shows a
      // toast; many entries open nothing until they are answered.
      const bool opened = !(this->*tap)(number).empty();
      count += opened || !r.sentIds().empty() || !r.toasts().empty();
      // Empties the record, so that a late window is not credited to the next number.
      windows.opened();
    }
    return count;
  };
  EXPECT_EQ(leading(&Entries::function), 44);
  EXPECT_EQ(leading(&Entries::task), 39);
}

TEST_F(Entries, TheTwoNumberingsDiffer) {
  EXPECT_EQ(function(92), "CTravelDialog z51 tab37");
  EXPECT_EQ(task(92), "CCTrainDialog z51 tab14");
  EXPECT_EQ(function(45), "CCPatrolDialog z51 tab21");
  EXPECT_EQ(function(93), "CMilitaryOfficeBase z255 tab84");
  EXPECT_EQ(function(72), "CCMainCtiyDialog z50");
  EXPECT_EQ(jsonInt(windows.parameters(), "id"), 19);
  EXPECT_EQ(task(16), "CCCropsGroupWorldDialog z50 tab22");
  EXPECT_EQ(windows.tabs(), std::vector<std::string>{"22"});
  EXPECT_EQ(task(63), "SeraglioSence scene");
  // Task 63 reaches the scene without the request 1429 that enter() sends for Home.
  EXPECT_EQ(r.sentIds(), Ids{});
}

TEST_F(Entries, TheArenaTaskWaitsForTheBag) {
  task(80);
  // The test raises no answer: the window is not there after 1.4 seconds but is by 4.4.
  r.run(1.4);
  EXPECT_EQ(windows.opened(), "");
  r.run(3);
  EXPECT_EQ(windows.opened(), "CExchangeAthleticDialog z50 tab73");
}

TEST_F(Entries, TheFunctionOpenerOutlivesTheSceneButATaskDoesNot) {
  task(62);
  // The waiting task dies with its scene, so the answer opens nothing. The shared opener belongs
  // to no scene and opens its window in the new one.
  freshScene();
  arrives(3468);
  EXPECT_EQ(windows.opened(), "");
  function(62);
  freshScene();
  arrives(3468);
  EXPECT_EQ(windows.opened(), "CCAncientCityDialog z50");
}

}  // namespace

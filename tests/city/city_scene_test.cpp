#include "city/city_scene.h"

#include "city/hud/hud.h"
#include "city/tool_bar.h"
#include "engine/audio.h"
#include "protocol/patrol.h"
#include "protocol/training.h"
#include "protocol/warehouse.h"
#include "state/events.h"
#include "support/window_tour.h"
#include "tests/city/hud/icon_cases.h"
#include "tests/city/town.h"
#include "ui/kit/door_names.h"
#include "ui/kit/navigation.h"

using namespace city;

namespace {

using Hud = CCGamePublicWidget;

void wholeCity(Robot&, const std::string& = {}) {
  foundCity(120);
  for (int slot = 1; slot <= 32; ++slot) setBuildingLevel(slot, 10 + slot);
  passStage(18);
}

// The tour is about this folder's own windows.
void wholeCityAlone(Robot& r, const std::string&) {
  static EmptyWindows others{"CCMainCtiyScene", "CCMainCtiyDialog"};
  wholeCity(r);
}

// A campaign map as far as the HUD is concerned.
Node* sceneWithHud(const Open&) {
  auto* scene = make<Scene>();
  scene->addChild(make<Hud>(false, false), 0, Hud::kTag);
  return scene;
}

struct CityScene : Town {
  Hud* hud() { return r.scene()->child<Hud>(Hud::kTag); }
};

TEST_F(CityScene, HoldsMapHudAndChatAndTellsThatItIsThere) {
  int entrances = 0;
  notifications::observe(events::kCityEntered, Callback<Object*>::unowned([&](Object*) { ++entrances; }));
  go(kCityScene);
  r.run(0.7);
  EXPECT_FALSE(CCMainCtiyScene::m_isEnterFinish);
  r.settle();
  EXPECT_TRUE(CCMainCtiyScene::m_isEnterFinish);
  EXPECT_EQ(entrances, 1);
  EXPECT_TRUE(r.scene()->child<CityMap>(10)->entered && hud());
  EXPECT_EQ(r.scene()->childByTag(30)->z(), 48);
  EXPECT_TRUE(audio::currentMusic().ends_with("Sound/zhucheng.mp3"));
  EXPECT_EQ(r.timesSent(359), 1);
}

TEST_F(CityScene, OpensTheMedalsOnceIfAskedTo) {
  go(kCityScene, {.fade = 0, .open = {.p = jsonOf({{"dialog", 17}})}});
  r.settle();
  EXPECT_NE(windows.opened().find("CCMedalDialog z50 tab17"), std::string::npos);
  push(make<Scene>());
  r.settle();
  goBack();
  r.settle();
  EXPECT_EQ(windows.opened().find("CCMedalDialog"), std::string::npos);
}

TEST_F(CityScene, TheDailyMissionsOpenOnTheCityThatIsAboutToCome) {
  go(kCityScene, {.fade = 0.5f});
  HudControls::on(director().nextScene())->enterDailyMission();
  r.settle();
  EXPECT_NE(windows.opened().find("CCDailyMissionIcon z50"), std::string::npos);
}

TEST_F(CityScene, TheGuideCanSilenceTheNoticeOfARecruit) {
  go(kCityScene);
  r.settle();
  HudControls::on(r.scene())->showsRecruits = false;
  Answers::shared().raise(Protocol::Packet_S2C_AddCruitedGenaral::kId);
  r.run(0.4);
  EXPECT_FALSE(hud()->recruitNotice || Answers::isRaised(Protocol::Packet_S2C_AddCruitedGenaral::kId));
}

TEST_F(CityScene, TheCampaignOpensFoldedAndTheCityUnfolded) {
  catalogue::remove("CCGameCampainSence");
  sceneDoor("CCGameCampainSence", sceneWithHud);
  go(kCityScene);
  r.settle().tap(hud()->campaignItem).settle();
  ASSERT_TRUE(runningSceneIs("CCGameCampainSence"));
  EXPECT_FALSE(hud()->toolBar->isOpen() || GlobelValue::s_isTopWidgetShow);

  r.tap(hud()->toolBar->item(MainToolsBarBottom::kArrow)).run(0.6);
  r.tap(hud()->toolBar->item(MainToolsBarBottom::kCity)).settle();
  ASSERT_TRUE(runningSceneIs(kCityScene));
  EXPECT_TRUE(hud()->toolBar->isOpen() && GlobelValue::s_isTopWidgetShow);

  const Scene* city = r.scene();
  r.tap(hud()->toolBar->item(MainToolsBarBottom::kCity)).settle();
  EXPECT_EQ(r.scene(), city);
}

TEST_F(CityScene, RejoiningACrossServerBattleLeavesItFirst) {
  go(kCityScene);
  r.settle().forgetSent();
  hud()->csBattleFightResource(true, 0);
  EXPECT_EQ(r.sentIds(), (std::vector<u32>{573, 569}));
  EXPECT_TRUE(r.waiting() && hud()->isScheduled(&Hud::waitAttendResponseAgain));
}

class Seasons : public testing::TestWithParam<int> {};

TEST_P(Seasons, FillTheWindow) {
  Robot r({.window = {GetParam(), GetParam() == 800 ? 480 : 720}});
  wholeCity(r);
  r.answer<Protocol::Packet_S2C_LoadWalletInfo>(u32{100}, u16{2}, u32{10}, u8{1}, u32{20}, u8{2});
  for (int season = 0; season <= 4; ++season) {  // the last is unknown
    if (season == 2) bringAllIcons();
    GlobelValue::gameTime.season = season;
    go(kCityScene, {.fade = 0});
    r.settle().run(1.2, 0.1).snapshot(strf("city_%d_%d", GetParam(), season));
    auto* map = r.find<MapLayer>();
    EXPECT_EQ(map->leftEdgeDistance() + map->rightEdgeDistance() + map->topEdgeDistance() + map->bottomEdgeDistance(),
              0);
  }
}
INSTANTIATE_TEST_SUITE_P(Widths, Seasons, testing::Values(800, 1280));

TEST(DoorNames, AreListedBeforeAnyButtonIsTapped) {
  for (const char* name : {"CCHuntingDialog", "CCMilleniumPrisonScene", "AutoSeaTradeLayer"}) {
    EXPECT_TRUE(catalogue::wanted().contains(name)) << name;
  }
}

}  // namespace

TOUR_WINDOWS("src/city", .prepare = wholeCityAlone, .except = "src/city/hud", .veteran = false);

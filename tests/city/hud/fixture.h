#pragma once

#include "icon_cases.h"
#include "protocol/city_defense.h"
#include "support/empty_windows.h"
#include "support/own_city.h"
#include "support/robot.h"
#include "support/tables.h"
#include "ui/kit/kit.h"

using namespace Protocol;
using Hud = CCGamePublicWidget;
using Texts = std::vector<std::string>;

// A player who has just logged in, on a bare map with the HUD.
struct OnMap {
  explicit OnMap(RobotSetup setup = {}) : r(setup) {
    G::s_worldCityTYReward.rewardType = G::s_worldCityLHReward.rewardType = G::s_worldCitySLReward.rewardType = -1;
    G::s_cityDefenseBattleStatus.status = 1;
  }

  Hud& arrive(int level, Scene* scene = make<Scene>(), const char* sceneName = kCityScene) {
    setBuildingLevel(0, level);
    hud = scene->add(make<Hud>(sceneName == std::string_view(kCityScene), false), {}, 0, Hud::kTag);
    nameScene(scene, sceneName);
    go(scene, {.fade = 0});
    r.settle().frame();
    return *hud;
  }
  Robot& poll() { return r.run(0.55, 0.05); }
  // At any time in this test: "CCTechDialog", or more exactly "CCTechDialog z50 tab7".
  bool opened(const std::string& window) {
    openings += " " + windows.opened() + ",";
    return openings.find(" " + window + " ") != std::string::npos ||
           openings.find(" " + window + ",") != std::string::npos;
  }

  Robot r;
  EmptyWindows windows{kCityScene, "CCGamePublicWidget", "KjhdLayer"};
  std::string openings;
  Hud* hud = nullptr;
};

struct HudTest : testing::Test, OnMap {};

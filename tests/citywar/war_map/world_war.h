#pragma once

#include "citywar/plots/plot_rules.h"
#include "citywar/war_map/war_map.h"
#include "host/server/sample.h"
#include "platform/java_tools.h"
#include "protocol/requests/account.h"
#include "protocol/world_city_battle.h"
#include "support/robot.h"

using namespace citywar;

// The veteran follows side 1, which holds the cities 1 to 3. City 4 is nobody's, and 6 is being fought over.
struct WorldWar : testing::Test {
  static void skipWalkthroughs() { JavaTools::jniSetValue("WorldCityFirstPlay", 1); }

  void join() {
    r.settle();
    ASSERT_TRUE(r.untilSees("worldfight.label.text2"));
    r.tap("worldfight.label.text3").tap("comfirm").answered().run(1);
  }
  void enter() {
    r.logIn();
    skipWalkthroughs();
    r.open("WarFightScene");
    join();
  }
  static WarFightMapLayer& map() { return *WarFightMapLayer::sharedFightMapLayer(); }
  Robot& tapCity(int cityId) {
    map().centerCityById(cityId);
    return r.run(0.6).tap(map().cityItem(cityId)).answered();
  }
  Robot& keepAlive() {
    Packet_C2S_KeepActive().send();
    return r.answered();
  }
  Robot& yes() { return r.tap("comfirm").answered(); }
  Robot& closePage() { return r.tap("c52_1.png"); }
  void leaveReplay() {
    EXPECT_TRUE(runningSceneIs("CCPersonerBattleScene"));
    goBack();
    r.settle();
  }

  Robot r;
};

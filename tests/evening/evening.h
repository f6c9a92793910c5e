#pragma once

#include "city/city_map.h"
#include "host/phone/outside.h"
#include "host/player/player.h"
#include "host/server/practice_server.h"
#include "net/my_thread.h"
#include "state/player.h"
#include "support/paths.h"
#include "support/robot.h"
#include "ui/kit/kit.h"

using namespace city;

// One run of the game, from its start, on a phone whose storage lasts for the whole test.
struct Evening {
  static constexpr i64 kSilverAtFirst = 50'000, kSecondLevelCosts = 317;

  explicit Evening(PracticeServer& server, Size window = {1280, 720})
      : server(server), r({.window = window, .world = false, .scene = false}) {
    server.directGame();
    showWhatLeavesTheGame(r.java(), [&server](int gold, int what) { server.order(strf("pay %d %d", gold, what)); });
    r.offline().launch();
  }

  [[nodiscard]] testing::AssertionResult reaches(Stage goal) {
    const bool arrived = r.until([&] { return director().ended() || player.advance(goal); }, 120);
    if (arrived && !director().ended()) return testing::AssertionSuccess();
    return testing::AssertionFailure() << "last told: " << (player.told.empty() ? "nothing" : player.told.back())
                                       << "\n"
                                       << r.describe();
  }

  bool wasTold(const char* key) const {
    return std::any_of(player.told.begin(), player.told.end(), [&](auto& box) { return box.ends_with(gameText(key)); });
  }
  [[nodiscard]] bool faultIsMet(Stage goal) {
    return r.until([&] { return player.advance(goal), server.order("pending") == "0"; }, 120);
  }

  void orderSecondLevel() {
    if (r.run(0.3).scene()->childByTag(GuideWaitingForLoad::kGuideTag)) r.tap("c212_1.png").tap("comfirm");
    r.tapBuilding(player::kMainBuilding);
    r.tap("lvlup");
  }

  void expectCityLevel(int level) {
    EXPECT_TRUE(r.until([&] { return player::cityLevel() == level; })) << player::cityLevel();
    r.run(0.5);
    EXPECT_EQ(player::cityLevel(), level);
    EXPECT_EQ(player::silver(), kSilverAtFirst - (level == 2 ? kSecondLevelCosts : 0));
  }

  PracticeServer& server;
  Robot r;
  Player player;
};

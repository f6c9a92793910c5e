#pragma once

#include "campaign/map/stage_icon.h"
#include "city/city_map.h"
#include "guide/lessons/lesson_overlay.h"
#include "state/open_requests.h"
#include "state/player.h"
#include "support/robot.h"
#include "ui/kit/kit.h"

// A newcomer: he does what the guide says and, where it is silent, taps what leads on.
struct Newcomer {
  Robot& r;
  int pictures = 0;

  bool mayTap() const { return !director().switching() && !r.waiting() && !OpenRequests::shared().holdButtons(); }

  // One tap, or a rest while a battle goes on. False if nothing leads on.
  bool act() {
    if (!r.until([&] { return mayTap(); })) return false;
    r.run(1, 0.1).snapshot(strf("newcomer_%03d", ++pictures));
    if (r.asked()) return r.tap("comfirm"), true;
    if (const auto* lesson = r.find<guide::NewBieGuideLayer>()) {
      const auto& targets = lesson->targets();
      return r.tapAt(targets.empty() ? kScreenCentre : r.placeOf(targets.back())), true;
    }
    if (runningSceneIs("CCPersonerBattleScene"))
      return r.sees("battle.menuitem.exit") ? r.tap("battle.menuitem.exit") : r.run(5, 0.1), true;
    if (catalogue::isOpen("CCNextCampaginDialog")) return r.tap("汜水关"), true;
    if (catalogue::isOpen("CCArmyDialog")) return r.tap("lk.gj"), true;
    if (runningSceneIs(kCityScene)) return r.tap("f96.png"), true;
    return attack() || (r.sees("d361.png") && (r.tap("d361.png"), true));
  }

  // Those who wait for a team are left out.
  bool attack() {
    constexpr int kGroupArmy = 4, kTarget = 3;
    for (auto* icon : r.all<campaign::StageIcon>()) {
      if (icon->visible() && icon->stage.integer("passStatus") == kTarget && icon->stage.integer("type") != kGroupArmy)
        return r.tap(icon), true;
    }
    return false;
  }

  [[nodiscard]] testing::AssertionResult playsUntil(const std::function<bool()>& done) {
    constexpr int kMostTaps = 400;
    for (int taps = 0; !done(); ++taps) {
      if (taps == kMostTaps || !act()) return testing::AssertionFailure() << r.snapshot("newcomer_stuck").describe();
    }
    return testing::AssertionSuccess();
  }
};

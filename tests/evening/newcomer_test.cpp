// A newcomer's first hour: he does what the guide says and, where it is silent, taps what leads on.

#include "campaign/map/stage_icon.h"
#include "evening.h"
#include "guide/lessons/lesson_overlay.h"
#include "protocol/character.h"
#include "protocol/general.h"
#include "state/bag.h"
#include "state/generals.h"
#include "state/globel_value.h"

namespace {

struct Newcomer : testing::Test {
  PracticeServer server{paths::build()};
  Evening e{server};
  Robot& r = e.r;
  int pictures = 0;

  bool mayTap() const {
    const auto buttons = r.buttons();
    return !director().switching() && !r.waiting() && std::none_of(buttons.begin(), buttons.end(), [](MenuItem* item) {
      return Menu::isDead && Menu::isDead(*item);
    });
  }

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
};

TEST_F(Newcomer, PlaysThreeCampaignsByTheGuideAndTheButtonsAlone) {
  constexpr int kAfterThree = 4, kMostTaps = 400;
  ASSERT_TRUE(e.reaches(Stage::City));
  const i64 gold = player::gold();
  for (int taps = 0; !player::pass(kAfterThree - 1); ++taps)
    ASSERT_TRUE(taps < kMostTaps && act()) << r.snapshot("newcomer_stuck").describe();
  EXPECT_LT(player::gold(), gold);
  EXPECT_EQ(player::cityLevel(), 2);
  EXPECT_EQ(GlobelValue::getGeneralItems(GlobelValue::generalList.front()->generalId).size(), 2u);
}

}  // namespace

/*
 * Plays battles through a robot that taps captions and picture names, then checks both the screen
 * and the state behind it. Tests either start a whole battle with play() from the fixture or show
 * a single layer with r.show(). The layer pointer that play() returns stays in use across taps and
 * replays, so the tests also rely on a replay keeping the same battle layer.
 */
#include "battle/controls/buff_list.h"
#include "battle/controls/strategy_card.h"
#include "protocol/master.h"
#include "support/tables.h"
#include "support/window_tour.h"
#include "tests/battle/controls/fixture.h"
#include "ui/widgets/fight_panel.h"

using namespace battle;

TOUR_WINDOWS("src/battle/controls");

using Controls = BattleScreen;

TEST_F(Controls, SpeedAndEffectsSwitchAndCarryOverToTheNextReplay) {
  CCPersonerBattleLayer* battle = play();
  r.tap("battle.menuitem.normal").tap("battle.menuitem.closetx");
  // The factor stretches time, so the slower speed has the larger number: 1.6 for normal against
  // 0.8 for fast.
  EXPECT_FLOAT_EQ(battle->timeCoff, 1.6f);
  EXPECT_FALSE(battle->isOpenTX);

  goBack();
  r.settle();
  battle = play();
  // The new battle has to offer the opposite choices, fast and opentx, which it can only do if the
  // settings outlived the first scene.
  r.tap("battle.menuitem.fast").tap("battle.menuitem.opentx");
  EXPECT_FLOAT_EQ(battle->timeCoff, 0.8f);
  EXPECT_TRUE(battle->isOpenTX);
}

TEST_F(Controls, SkippingNeedsThePermissionOrAnExperiencedLord) {
  // Without the permission the lord's level decides, and 19 and 20 lie on either side of the
  // limit.
  GlobelValue::s_isHasResItem = false;
  GlobelValue::s_loadMasterExp.level = 19;
  play();
  EXPECT_FALSE(r.sees("battle.menuitem.result"));
  // The button is hidden, so the callback is called directly to show that it refuses by itself as
  // well.
  r.find<BattleUILayer>()->menuResultCallback(nullptr);
  EXPECT_TRUE(r.frame().toasted("battle.menuitem.levlelimit01"));
  EXPECT_FALSE(r.find<BattleResultDialog>());

  // The battle is not restarted, so the callback has to read the level at the moment of the call.
  GlobelValue::s_loadMasterExp.level = 20;
  r.find<BattleUILayer>()->menuResultCallback(nullptr);
  EXPECT_TRUE(r.find<BattleResultDialog>());
}

TEST_F(Controls, AfterSkipAndReplayTheButtonsWorkAgain) {
  CCPersonerBattleLayer* battle = play();
  r.tap("battle.menuitem.result").run(2).snapshot("result");
  EXPECT_EQ(r.all<BattleResultDialog>().size(), 1u);
  r.tap("battle.menuitem.replay").run(0.5);
  EXPECT_FALSE(r.find<BattleResultDialog>());
  r.tap("battle.menuitem.normal");
  EXPECT_FLOAT_EQ(battle->timeCoff, 1.6f);

  r.tap("battle.menuitem.result").tap("battle.menuitem.exit").settle();
  EXPECT_EQ(director().sceneCount(), 1);
}

TEST_F(Controls, ShowsLevelsUpTo999AndABlessingWhileItIsTouched) {
  report.attackerLevel = 77;
  report.defenderLevel = 1000;
  // Blessings count in hundredths of a percent, so 150 reads as 1.5%.
  report.attackerBless = 150;
  r.show(make<BattleUILayer>(&report)).frame();
  EXPECT_TRUE(r.sees("Lv77"));
  EXPECT_FALSE(r.sees("Lv1000"));
  EXPECT_TRUE(r.press({100, 400}).sees("1.5%"));
  EXPECT_FALSE(r.lift().sees("1.5%"));
  // Only the attacker was given a blessing, so a touch on the other side must bring up no
  // percentage.
  EXPECT_FALSE(r.press({700, 400}).sees("%"));
}

TEST_F(Controls, TheEndComesWhileAFingerRestsOnABlessingOrTheBuffsAreRead) {
  setBuildingLevel(0, 100);
  report.attackerBless = 150;
  play();
  // The finger is not lifted again until the result dialog has opened by itself over the buff
  // list.
  r.tap("c297_1.png").press({100, 400});
  EXPECT_TRUE(r.sees("1.5%"));
  ASSERT_TRUE(r.until([&] { return r.find<BattleResultDialog>() != nullptr; }, 600));
  EXPECT_FALSE(r.lift().snapshot("end_over_buffs").sees("1.5%"));
  r.run(0.6).tap("battle.menuitem.exit").settle();
  EXPECT_EQ(director().sceneCount(), 1);
}

TEST_F(Controls, BuffListAndCardSwitchComeWithTheLevels) {
  auto* early = make<BattleUILayer>(&report);
  EXPECT_EQ(r.show(early).frame().buttons().size(), 3u);
  early->removeFromParent();

  setBuildingLevel(0, 100);
  GlobelValue::s_loadMasterExp.level = 50;
  // A buff with an empty tip is left out of the list, which the missing name of this one proves
  // below.
  config::types("Buff")[1].set("mobiletip", "");
  play();
  r.tap("battle.menuitem.masterAction01");
  EXPECT_TRUE(GlobelValue::isOpenMasterAction);
  EXPECT_TRUE(r.sees("battle.menuitem.masterAction02"));

  r.tap("c297_1.png").snapshot("buffs");
  const std::string first = config::types("Buff")[0].text("mobiletip");
  EXPECT_TRUE(r.sees(first));
  EXPECT_FALSE(r.sees(config::types("Buff")[1].text("name")));
  EXPECT_FALSE(r.tap("c272_1.png").sees(first));
  EXPECT_TRUE(r.tap("c297_1.png").sees(first));
  // Closing and opening again must bring back the one pop-up instead of stacking a second on it.
  EXPECT_EQ(r.all<CGameBufferShowLayer>().size(), 1u);

  // Reports a failed fetch to the pop-up, after which the next tap cannot reuse it.
  r.find<CGameBufferShowLayer>()->resultRes(false, 1);
  EXPECT_TRUE(r.tap("c297_1.png").sees(first)) << "a pop-up that gave up is made anew";
}

TEST_F(Controls, StrategyCardStartsTheBattleAlsoWithoutItsPictures) {
  CCPersonerBattleLayer* battle = play();
  for (bool fetched : {true, false}) {
    // Both passes share one battle, so the flag is cleared to let each card prove that it starts
    // the fight.
    battle->isPlaying = false;
    // The card removes itself, and the weak pointer lets the test see that without touching a dead
    // node.
    Weak card = battle->add(make<MasterStrategAction>(0, fetched), {});
    card->setPersonerBattle(battle);
    if (fetched) {
      r.run(1.4).snapshot("card");
      EXPECT_FALSE(battle->isPlaying);
    } else {
      card->resource(false, 1);
    }
    r.run(0.6);
    EXPECT_FALSE(card);
    EXPECT_TRUE(battle->isPlaying);
  }
}

TEST_F(Controls, BandsWrapAround) {
  for (int direction : {1, -1}) {
    auto* band = make<MasterStrategActionNode>("QT184_Red_1.png", direction > 0, false, 20);
    // For direction 1 the first piece goes from 790 to -799 and the second follows at -779, 20
    // further on; for -1 all signs are reversed.
    band->first->setX(790 * direction);
    band->startAction(0);
    EXPECT_EQ(band->first->position().x, -799 * direction);
    EXPECT_EQ(band->second->position().x, -779 * direction);
  }
}

TEST_F(Controls, FightLogKeepsSixLinesWithTheNewestAtTheBottom) {
  auto* log = make<FightPanel>();
  for (int line = 1; line <= 7; ++line) log->addContent(strf("line%d", line), " beats ", "Cao", 255, 0, 0);
  const auto& pieces = log->children();
  // Each line consists of three pieces, so seven lines would make 21; the oldest three are dropped
  // and line2 moves to the top.
  ASSERT_EQ(pieces.size(), 18u);
  EXPECT_EQ(static_cast<Label*>(pieces[0])->text(), "line2");
  EXPECT_EQ(pieces[0]->position(), Vec(0, 90));
  EXPECT_EQ(pieces[17]->position(), Vec(pieces[15]->width() + pieces[16]->width(), 0));
  EXPECT_EQ(pieces[17]->colour(), kRed);
}

/*
 * Base for the battle screen tests: it holds one made report of a won fight and the robot that
 * works the screen. play() pushes a whole battle scene and waits until the fight runs, while
 * showResult() puts up only the result dialog. Both pass on the address of the report, so a test
 * changes it before calling them.
 */
#pragma once

#include "battle/controls/battle_controls.h"
#include "battle/controls/result_dialog.h"
#include "battle/personal/battle_layer.h"
#include "battle/personal/battle_scene.h"
#include "host/reports/report_maker.h"
#include "protocol/account.h"
#include "protocol/character.h"
#include "state/globel_value.h"
#include "support/own_city.h"
#include "support/robot.h"
#include "ui/kit/kit.h"

using namespace battle;

struct BattleScreen : testing::Test {
  BattleScreen() { GlobelValue::accinfo.roleName = report.attackerName; }
  /* Scenes still point at the report, so they are replaced and settled while the members are
     alive. */
  ~BattleScreen() override {
    director().replaceAllScenes(make<Scene>());
    r.settle().frame();
  }

  CCPersonerBattleLayer* play() {
    auto* scene = make<CCPersonerBattleScene>(&report);
    push(scene);
    EXPECT_TRUE(r.until([&] { return scene->battleLayer->isPlaying; }));
    return scene->battleLayer;
  }
  BattleResultDialog* showResult(bool lookupOnly = false) {
    auto* dialog = make<BattleResultDialog>(&report, lookupOnly);
    r.show(dialog).frame();
    return dialog;
  }

  /* Declared before the robot and therefore destroyed after it. */
  PersonalBattleData report = reports::fight({.result = kBattleWon});
  Robot r;
};

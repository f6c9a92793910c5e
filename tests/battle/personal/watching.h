#pragma once

#include "battle/controls/result_dialog.h"
#include "battle/personal/battle_layer.h"
#include "battle/personal/battle_scene.h"
#include "host/reports/report_maker.h"
#include "support/robot.h"
#include "support/tables.h"
#include "ui/kit/navigation.h"

using namespace battle;
using namespace reports;

// A player who watches personal battles.
class Watching : public testing::Test {
 protected:
  explicit Watching(RobotSetup setup = {}) : r(setup) {}

  // In place of the one before. The field is not built yet.
  void open(const PersonalBattleData& report) {
    if (field) {
      goBack();
      r.settle();
    }
    auto* scene = make<CCPersonerBattleScene>(new PersonalBattleData(report), true);
    field = scene->battleLayer;
    push(scene);
    r.frame();
  }
  // Up to the first record.
  void watch(const PersonalBattleData& report) {
    open(report);
    ASSERT_TRUE(r.until([&] { return field->isPlaying; }));
  }
  void toRecord(int index) {
    ASSERT_TRUE(r.until([&] { return field->curRound >= index; }));
  }
  int results() const {
    auto& children = r.scene()->children();
    return std::count_if(children.begin(), children.end(),
                         [](Node* n) { return dynamic_cast<BattleResultDialog*>(n); });
  }
  bool ends(double step = 1.0 / 60) {
    for (double time = 0; time < 600 && !results(); time += step) r.run(step, step);
    return results() == 1;
  }

  // The effects that show now, as "TX001_1 at 213,175", with " flipped" if they are.
  std::vector<std::string> effects() const {
    std::vector<std::string> shown;
    for (Node* node : field->children()) {
      auto* sprite = dynamic_cast<Sprite*>(node);
      if (!sprite || !sprite->visible() || !sprite->pictureName().starts_with("TX")) continue;
      const std::string name = sprite->pictureName();
      shown.push_back(strf("%s at %.0f,%.0f%s", name.substr(0, name.rfind('_')).c_str(), sprite->position().x,
                           sprite->position().y, sprite->flipX() ? " flipped" : ""));
    }
    return shown;
  }

  static void putSkills(const std::string& rows) { tables::put(XML_NAME::Skill, "<Skills>" + rows + "</Skills>"); }
  // One general a side in the middle place; their centres are 201,175 and 585,175.
  static Script duel() { return Script().add(kAttacker, general(5)).add(kDefender, general(5, 21)); }

  Robot r;
  Weak<CCPersonerBattleLayer> field;
};

using Texts = std::vector<std::string>;

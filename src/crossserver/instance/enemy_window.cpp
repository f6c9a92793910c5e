#include "crossserver/instance/instance_team.h"
#include "state/globel_value.h"
#include "ui/data_tools.h"
#include "ui/dialog/dialog_template.h"
#include "ui/items/fitted_icon.h"
#include "ui/kit/kit.h"

namespace crossserver::instance {
namespace {

constexpr int kPlaces = 9;

// One enemy of a stage, and how his generals stand.
class CCAncientBattleHeroInfoDialog : public CCDialogUiExt<CCAncientBattleHeroInfoDialog> {
 public:
  void OnInit() override {
    const auto& enemies = GlobelValue::s_crossInstanceLookup.enemies;
    const size_t index = jsonInt(m_json, "enemyIndex", -1);
    if (index >= enemies.size()) return Close();
    const Protocol::CrossInsEnemy& enemy = enemies[index];

    Sprite* back = picture(this, "UI/a/a652.png", kScreenCentre);
    button(addMenuTo(this, 50), {"c272", {}, back->contentSize().corner() + Vec{165, 100}, kCloseTag}, getHandler());
    for (int i = 0; i < kPlaces; ++i)
      cells[i] = picture(back, "UI/a/a659.png", {245 + 85 * (i % 3), 227 - 85 * (i / 3)});
    addFact(back, "dialog.ancientBattle.text16", enemy.playerName, {420, 250});
    addFact(back, "dialog.ancientBattle.text17", to_str(enemy.level), {420, 200});
    addFact(back, "dialog.ancientBattle.text18", to_str(enemy.power), {440, 150});

    std::set<int> held;
    for (const auto& [position, generalId] : enemy.generals) {
      addGeneralIcon(position, generalId);
      held.insert(position);
    }
    for (XmlRecord place : CCDataTools::getGameFormation(enemy.formationId).children("Location")) {
      if (!held.contains(place.integer("index"))) addGeneralIcon(place.integer("index"), 0);
    }
  }

  void OnClick(int tag) override {
    if (tag == kCloseTag) Close();
  }

 private:
  static void addFact(Node* back, const char* key, const std::string& value, Vec at) {
    constexpr Colour kCyan{0, 255, 255};
    addLabel(back, gameText(key), {370, at.y}, kCyan, Align::Left, 18);
    addLabel(back, value, at, kCyan, Align::Left, 18);
  }

  // General 0 marks an open place. An enemy faces left, so each row counts from the right.
  void addGeneralIcon(int position, u32 generalId) {
    if (position < 1 || position > kPlaces) return;
    Node* cell = cells[(position - 1) / 3 * 3 + 2 - (position - 1) % 3];
    if (generalId == 0) {
      picture(cell, "c202_1.png", cell->contentSize().centre());
    } else if (const XmlRecord general = CCDataTools::getGeneralInfo(generalId)) {
      fittedIcon(cell, "Image/" + general.text("icon"), 80);
    }
  }

  std::array<Node*, kPlaces> cells{};
};

const Door kDoor = door<CCAncientBattleHeroInfoDialog>("CCAncientBattleHeroInfoDialog", R"({"enemyIndex": 0})");

}  // namespace
}  // namespace crossserver::instance

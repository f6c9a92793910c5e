#include "campaign/tower/tower.h"
#include "protocol/requests/towers.h"
#include "protocol/trials_tower.h"
#include "state/globel_value.h"
#include "ui/kit/kit.h"
#include "ui/kit/replay.h"

namespace campaign {
namespace {

constexpr char kName[] = "CCTowerGLDialog";
constexpr int kCountries = 3;

// Players of one country who have beaten a floor, each with a replay.
class CCTowerGLDialog : public CCDialogBase2 {
 public:
  CCTowerGLDialog(int floor, int country) : floor_(floor) {
    setTitle(gameText("lk.gl") + "(" + floorName(floor) + ")");
    Sprite* panel = picture(this, "UI/a/a161.png", {90, 80}, kBottomLeft);
    textBlock(this, "lk.gl.text1", {150, 75}, 16, kCream, {500, 0, Align::Left}, kTopLeft);
    victors_ = addMenuTo(panel);
    Menu* countries = addMenuTo(panel);
    for (int i = 0; i < kCountries; ++i) {
      const std::string name = gameText(strf("dialog.campass.text%d", i));
      MenuItem* tab = button(countries, {"c73", name, {200 + 110 * i, 300}, i + 1, 18, kCream},
                             {this, &CCTowerGLDialog::menuCountryChoose});
      if (i + 1 == country) tab->selected();
    }
    ask<Protocol::Packet_S2C_TowerNpcGuide>(this, Protocol::Packet_C2S_TowerNpcGuide::of(floor, country),
                                            &CCTowerGLDialog::loadInfo);
  }

  void loadInfo(float) {
    if (!take<Protocol::Packet_S2C_TowerNpcGuide>(this)) return;
    int row = 0;
    for (const auto& victor : GlobelValue::towerNpcGuide.guides) {
      const std::string caption = std::string(victor.playerName) + " lv" + std::to_string(victor.level);
      button(victors_, {"c71", caption, {310, 250 - 55 * row}, row, 20},
             {this, [this, battle = victor.reportId] { menuItemCallBack(battle); }});
      ++row;
    }
  }

  void menuCountryChoose(Object* tab) {
    removeFromParent();
    openWindow(kName, {.z = z(), .p = jsonOf({{"floor", floor_}, {"country", static_cast<Node*>(tab)->tag()}})});
  }

  void menuItemCallBack(u64 battle) {
    playReport({.id = reportId(i64(battle))});
    removeFromParent();
    GlobelValue::isFromTowerScene = true;
  }

 private:
  const int floor_;
  Menu* victors_;
};

const Door kDoor = door(
    kName,
    [](const Open& open) -> Node* {
      return make<CCTowerGLDialog>(jsonInt(open.p, "floor"), jsonInt(open.p, "country"));
    },
    R"({"floor": 3, "country": 1})");

}  // namespace
}  // namespace campaign

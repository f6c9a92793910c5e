#include "campaign/ancient_city/run.h"
#include "state/globel_value.h"
#include "ui/dialog/window_bases.h"
#include "ui/kit/kit.h"
#include "ui/kit/replay.h"

namespace campaign::ancient {
namespace {

constexpr int kCountries = 3, kMostEntries = 5;

// How the players of one country last beat the troop that stands in the way.
class CCStrategyDialog : public CCDialogBase2 {
 public:
  explicit CCStrategyDialog(int country) : entries_(addMenuTo(this, 1)) {
    static constexpr Piece kLayout[] = {
        picture("UI/a/a161.png", {400, 215}),
        label("lk.gl.text1", {150, 88}, 18, kWhite, kTopLeft).boxed(500, 0, Align::Left),
    };
    setTitle(gameText("lk.gl"));
    addPieces(this, kLayout);
    for (int each = 1; each <= kCountries; ++each) {
      const std::string name = gameText(strf("dialog.campass.text%d", each - 1));
      MenuItem* tab = button(menu, {"c73", name, {180 + 110 * each, 398}, each, 18, kCream},
                             {this, &CCStrategyDialog::menuCountryChoose});
      if (each == country) tab->selected();
    }
    sendAncientCityLookUpGuideMsg(country);
  }

  void loadInfo(float) {
    if (!take(this, {kGuides})) return;
    const auto& guides = GlobelValue::s_lookUpAncientCityGuide.guides;
    for (int i = 0; i < std::min<int>(guides.size(), kMostEntries); ++i) {
      const std::string who = strf("%s lv%d", std::string(guides[i].playerName).c_str(), guides[i].level);
      button(entries_, {"c71", who, {400, 340 - 55 * i}, i, 20},
             {this, [this, battle = guides[i].reportId] { menuItemCallBack(battle); }});
    }
  }

 private:
  void sendAncientCityLookUpGuideMsg(int country) {
    ask(this, Packet_C2S_AncientCityLookUpGuide::of(country), &CCStrategyDialog::loadInfo, {.every = 0.1f});
  }

  void menuItemCallBack(u64 battle) {
    playReport({.id = reportId(i64(battle)), .lookup = true});
    removeFromParent();
  }

  void menuCountryChoose(Object* tab) {
    removeFromParent();
    openWindow("CCStrategyDialog", {.z = kBoxZ, .p = jsonOf({{"country", static_cast<Node*>(tab)->tag()}})});
  }

  Menu* entries_;
};

const Door kDoor = door(
    "CCStrategyDialog", [](const Open& open) -> Node* { return make<CCStrategyDialog>(jsonInt(open.p, "country")); },
    R"({"country": 1})");

}  // namespace
}  // namespace campaign::ancient

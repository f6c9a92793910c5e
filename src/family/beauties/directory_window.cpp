#include "config/lookups/beauty_lookups.h"
#include "family/beauties/beauty_tab.h"
#include "family/beauties/search_screen.h"
#include "state/globel_value.h"
#include "ui/kit/kit.h"

namespace family {

// Every beauty whom the player has met, the finest and dearest first.
class BeautyListDialog : public BeautyTab {
 public:
  BeautyListDialog() {
    addInfoToggle();
    addHelpAndBack(60, 700);
    TalkFindLayer::replace(nullptr, this);
    refreshWoman();
  }

  void chooseWoman(int womanId) override { meet(womanId, kFromDirectory); }

  void refreshWoman() override {
    Sprite* frame = addListFrame();
    label(frame, "wifeandson.meinvminglu", {frame->width() / 2, frame->height() - 10}, 14);
    const std::vector<Beauty> met = sortedBeauties();
    std::vector<int> ids;
    for (const Beauty& each : met) ids.push_back(each.id);
    const auto cell = [met](int i) { return headOf(met[i], met[i].intimacy().level, 0.8f, true); };
    showHeads(ids, {.pos = {32, 90}, .view = {195, 320}, .grid = {2, 85, 80, 55, 40}, .cell = cell}, 100);
  }

 private:
  static std::vector<Beauty> sortedBeauties() {
    std::set<std::tuple<int, i64, int>, std::greater<>> ranked;
    for (const auto& [ident, level] : GlobelValue::g_idAndLel) {
      const Beauty beauty(config::toInt(ident));
      if (!beauty) continue;
      const i64 earlier = config::toInt64(BeautyLookups::getTotalExpByLvl(level, beauty.quality()));
      ranked.emplace(beauty.quality(), earlier + beauty.intimacy().points, beauty.id);
    }
    std::vector<Beauty> beauties;
    for (const auto& [quality, points, id] : ranked) beauties.emplace_back(id);
    return beauties;
  }
};

static const Door kDoor = door<BeautyListDialog>("BeautyListDialog");

}  // namespace family

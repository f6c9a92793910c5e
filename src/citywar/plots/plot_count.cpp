#include "citywar/plots/plot_rules.h"
#include "citywar/war_map/war_pieces.h"
#include "ui/kit/count_field.h"

namespace citywar {

namespace {

std::string costLine(int plotId, bool food, i64 uses) {
  const i64 extra = plots::extraGold(uses), total = plots::price(plotId, food) * uses;
  const std::string name = plots::record(plotId).text("name");
  return extra > 0 ? gameText(food ? "worldfight.label.text156" : "worldfight.label.text154", extra,
                              plots::paidAmong(uses), total, uses, name)
                   : gameText(food ? "worldfight.label.text155" : "worldfight.label.text153", total, uses, name);
}

// How many times a plot is to be used.
class WarFightPlotMultiUseDialog : public ModalLayer {
 public:
  WarFightPlotMultiUseDialog(int plotId, bool food, Callback<i64> use)
      : ModalLayer({.back = "UI/a/a145.png", .close = nullptr}) {
    label(this, "worldfight.label.text152", {400, 228 + background->height() / 2}, 14, kPaleYellow);
    picture(this, "UI/a/a318.png", {290, 260});
    CountField* count = countField(this, {.start = 0,
                                          .least = 0,
                                          .most = [most = plots::getMaxPlotNum(plotId, food)] { return most; },
                                          .line = [=](i64 uses) { return costLine(plotId, food, uses); }});
    count->addInput({165, 260}, {155, 232, 255, 55}, 28);
    count->showLineIn(textBlock(this, {}, {400, 215}, 16, kPaleYellow, {800, 50}));
    count->addPlus(menu, {.looks = "c63", .at = {460, 260}});
    count->addMinus(menu, {.looks = "c63", .at = {535, 260}});
    count->addMost(menu, {"c62", "dialog.cg.text16", {620, 260}});
    const auto confirmCount = [this, count, use] {
      if (!count->lineHolds()) return;
      use(count->value());
      removeFromParent();
    };
    button(menu, {"c47", "dialog.cg.text4", {320, 160}}, {this, confirmCount});
    button(menu, {"c47", "dialog.cg.text5", {480, 160}}, {this, &ModalLayer::menuCloseCallback});
  }
};

const Door kDoor = door(
    "WarFightPlotMultiUseDialog",
    [](const Open& open) -> Node* {
      const auto* use = open.carried<Callback<i64>>();
      return make<WarFightPlotMultiUseDialog>(jsonInt(open.p, "plotId"), jsonBool(open.p, "food"),
                                              use ? *use : nullptr);
    },
    R"({"plotId": 11, "food": true})");

}  // namespace

}  // namespace citywar

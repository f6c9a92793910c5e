#include "family/talk/effect_panels.h"

#include "config/lookups/beauty_lookups.h"
#include "ui/kit/kit.h"

namespace family {

namespace {

constexpr Colour kName{255, 255, 176};
constexpr float kFont = 14, kLine = 15;
constexpr int kWifeEffects = 6;

// Writes centred lines down a panel.
struct EffectLines {
  void add(const std::vector<Run>& runs, float gap = kLine) {
    labelRow(panel, runs, {panel->width() / 2, y}, kFont);
    y -= gap;
  }

  Node* panel;
  float y;
};

}  // namespace

Sprite* wifeEffectPanel(const Beauty& wife, int level, Colour values) {
  Sprite* panel = spriteOf("UI/a/a476.png");
  EffectLines lines{panel, panel->height() - 20};
  lines.add({{"wifeandson.lovelevel"}, {std::to_string(level), kGreen}}, 2 * kLine);
  const auto addEffects = [&](const char* heading, const std::string& value) {
    lines.add({{heading}});
    for (int i = 1; i <= kWifeEffects; ++i) lines.add({{gameText(strf("wifeandson.xiaoguo%d", i))}, {value, values}});
    lines.y -= kLine;
  };
  const auto effects = BeautyLookups::getWifeEffect(level, wife.quality());
  addEffects("wifeandson.addxiaoguo", effects.empty() ? "" : effects[0]);
  if (effects.size() == 2) addEffects("wifeandson.nextxiaoguo", effects[1]);
  return panel;
}

Sprite* beautyEffectPanel(const Beauty& beauty, int level, int happiness, Colour values, bool withFormation) {
  constexpr float kRow = 18;
  Sprite* panel = spriteOf("UI/a/a1153.png");
  EffectLines lines{panel, panel->height() - 16};
  lines.add({{"wifeandson.lovenumber"}, {" " + std::to_string(level)}}, kRow);
  const auto grades = BeautyLookups::getLoveLvlByRank(level, false);
  lines.add({{"wifeandson.now"}, {grades[0], kName}}, kRow);
  lines.add({{"wifeandson.futher"}, {grades[1], kName}}, kRow + 4);
  const auto addEffect = [&](const char* heading, int at, int happy) {
    lines.add({{heading}, {beauty.attribute(false), kName}}, kRow);
    lines.add({{"+" + beauty.effectAt(at), values}, {"(+" + beauty.happyEffectAt(happy) + ")", kRed}}, kRow);
    if (!withFormation) return;
    const float percent = (beauty.quality() * 0.05f + 0.1f) * at;
    lines.add({{"dialog.formation.formation.bosom.type"}, {"+" + TextTools::floatTostr(percent) + "%", values}},
              kRow + 4);
  };
  addEffect("wifeandson.addxiaoguo", level, happiness);
  if (level < kTopIntimacy) addEffect("wifeandson.nextxiaoguo", level + 1, std::min(happiness + 1, kTopIntimacy));
  return panel;
}

Node* happinessIcon(const Beauty& beauty, std::optional<int> number, u8 opacity) {
  auto* icon = make<Node>();
  icon->add(sizedPicture("Image/Tech/KJ10" + beauty.record.text("attrType") + ".jpg", {47, 47}), {})
      ->setOpacity(opacity);
  if (number) label(icon, std::to_string(*number), {10, -12}, 18);
  return icon;
}

}  // namespace family

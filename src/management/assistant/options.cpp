#include "management/assistant/options.h"

#include "config/fixed_rules.h"
#include "protocol/trials_tower.h"
#include "state/globel_value.h"
#include "state/player.h"

namespace management {

constexpr size_t kCostEntry = 30;
constexpr int kMostRuns = 100;

OptionSwitch::OptionSwitch(const char* normal, const char* pressed, int tickTag, bool on, TapCallback tapped)
    : SpriteItem(spriteOf(normal), spriteOf(pressed), nullptr, std::move(tapped)) {
  tick_ = add(spriteOf("d603.png"), {width() / 2, height() / 2}, 1, tickTag);
  set(on);
}

bool OptionSwitch::flip() {
  set(!on());
  return on();
}

Label* optionButton(Menu* menu, const std::string& text, Vec at, int tag, float size, TapCallback tapped) {
  auto* item = button(menu, {.looks = "c401.png", .at = at, .tag = tag}, std::move(tapped));
  picture(item, "d379.png", {item->width() - 20, item->height() / 2});
  return label(item, text, {item->width() / 2, item->height() / 2}, size, kPaleYellow);
}

int noteDevelopmentCost(int strength) {
  const int cost = FixedRules::CalCityDevelopMoney(strength);
  if (GlobelValue::s_tempVec2.size() > kCostEntry) GlobelValue::s_tempVec2[kCostEntry] = std::to_string(cost);
  return cost;
}

bool mayDevelopWithGold() { return player::cityLevel() > 180 && player::vip() > 7; }

bool flipDevelopmentStrength() {
  const bool toGold = option(kDevelopment, 1) == 0;
  if (toGold && !mayDevelopWithGold()) {
    toast("world.dev.error1");
    return false;
  }
  setOption(kDevelopment, 1, toGold);
  return true;
}

void showDevelopmentCost(Label* kind, Label* amount) {
  const int strength = option(kDevelopment, 1);
  if (strength == 0 || strength == 1) kind->setText(gameText(strength ? "gamesimple.tz8" : "gamesimple.tz7"));
  amount->setText(std::to_string(noteDevelopmentCost(strength)));
}

Count towerFloors(i64 start) {
  return {.start = start,
          .most = [] { return std::clamp<i64>(GlobelValue::loadTrialsTowerInfo.towerLayer, 1, INT32_MAX); }};
}

Count towerRuns(i64 start) {
  return {.start = start,
          .most = [] { return std::clamp<i64>(player::towerPoints() / kPointsPerTowerRun, 1, kMostRuns); }};
}

std::string& olderOption(size_t entry) {
  auto& options = GlobelValue::s_tempVec2;
  if (options.size() <= entry) options.resize(entry + 1, "0");
  return options[entry];
}

}  // namespace management

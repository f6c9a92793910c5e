#include "citywar/plots/plot_rules.h"

#include "citywar/war_map/war_pieces.h"
#include "config/lookups/world_lookups.h"
#include "config/plot_bonus.h"
#include "platform/clock.h"
#include "protocol/general.h"

namespace citywar::plots {

XmlRecord record(int id) { return WorldLookups::getWorldMapPlotById(id, true); }

std::vector<int> chainOf(int id) {
  for (const std::vector<int>& chain : {std::vector{11, 20, 21}, {14, 19}, {15, 25, 26}, {17, 22, 23}}) {
    if (holds(chain, id)) return chain;
  }
  return {id};
}

bool checkdPlotList(int id) {
  const auto* plot = findBy(GlobelValue::s_worldCityPlotlist.plots, &WorldCityPlotInfo::kind, id);
  return plot && plot->endTime > clocks::now();
}

int checkUsedPlot(int id) {
  for (int other : chainOf(id)) {
    if (other < id && checkdPlotList(other)) return other;
  }
  return 0;
}

int checkUsedPlotExt(int id) {
  std::vector<int> chain = chainOf(id);
  if (id != 17) std::reverse(chain.begin(), chain.end());
  for (int other : chain) {
    if (other > id && checkdPlotList(other)) return other;
  }
  return 0;
}

int getMaptype(int id) {
  constexpr int kTypes[] = {6, 5, 0, 0, 4, 0, 2, 2, 2, 3};
  return id >= 1 && id <= std::ssize(kTypes) ? kTypes[id - 1] : 0;
}

bool checkPlotCanUse(int id) {
  if (id == kForcedMarch) return findIf(ownArmies(), [](const auto& army) { return army.getDelTimeStamp() > 0; });
  if (id != kHealAll) return id == kRenewArmies;
  return findIf(ownArmies(), [](const auto& army) { return army.injured != 0; }) ||
         findIf(GlobelValue::generalList, [](const auto* general) { return general && general->woundValue > 0; });
}

int getPlotExtraUseLimit() {
  constexpr int kByVip[] = {2, 3, 4, 5, 6, 8, 10, 12, 16, 25, 50};
  return kByVip[std::min<size_t>(player::vip(), std::size(kByVip) - 1)];
}

i64 paidAmong(i64 nextUses) { return std::clamp<i64>(usedToday() + nextUses - kFreeUses, 0, nextUses); }

i64 extraGold(i64 nextUses) { return kExtraGold.sum(std::max<i64>(0, usedToday() - kFreeUses), paidAmong(nextUses)); }

i64 getMaxPlotNum(int id, bool food) {
  const auto affordable = [&](i64 uses) {
    const i64 cost = price(id, food) * uses;
    return extraGold(uses) + (food ? 0 : cost) <= player::gold() && (!food || cost <= warFood());
  };
  i64 uses = 0;
  while (uses < usesLeft() && affordable(uses + 1)) ++uses;
  return uses;
}

std::string successText(int id) {
  const XmlRecord plot = record(id);
  const std::string own = plot ? numberedText(160 + i64(id)) : "";
  if (own.empty()) return {};
  const std::string hours = plot.text("plotDuration");
  const i64 gain = plot.integer("gainContribution") + plotBonus(usedToday() - 1);
  const i64 multiplier = GlobelValue::s_worldCityAssizesCritical.multiplier;
  // clang-format off
  switch (id) {
    case 2: case 5: case 16: case 24:
      return multiplier > 1 ? gameText("worldfight.label.text376", gain * multiplier, multiplier) : gameText("worldfight.label.text176", gain);
    case 8: case 9: case 10: return config::fillMarkers(own, {hours, figure(gain)});
    case 1: case 11: case 12: case 13: case 14: return config::fillMarkers(own, {hours});
    case 19: case 20: case 21: case 22: case 23: return config::fillMarkers(numberedText(384 + id - 19), {hours});
    case 7: return config::fillMarkers(own, {plot.text("value1")});
    case 15: return gameText("worldfight.label.text399", hours);
    case 17: return gameText("worldfight.label.text304", hours);
    case 18: return gameText("worldfight.label.text261");
    case 25: return gameText("worldfight.label.text400", hours);
    case 26: return gameText("worldfight.label.text401", hours);
    default: return own;
  }
  // clang-format on
}

}  // namespace citywar::plots

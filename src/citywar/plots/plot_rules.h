#pragma once
// The plots of the world city war: their chains, their daily limit and their prices.
#include "citywar/war_map/war_state.h"

namespace citywar {

namespace plots {

enum Id { kGuardBase = 1, kRepair, kForcedMarch, kHealAll, kFire, kPlunder = 7, kUnlisted = 12, kRenewArmies = 18 };
enum Type { kSingle = 1, kLasting, kInstant };
inline constexpr int kFreeUses = 3;
inline constexpr Price kExtraGold{10, 10, 50};  // of the uses after the free ones

XmlRecord record(int id);
std::vector<int> chainOf(int id);  // from the weakest; the plot alone if it has none
bool checkdPlotList(int id);       // it is in effect
int checkUsedPlot(int id);         // a weaker one in effect, or 0
int checkUsedPlotExt(int id);      // a stronger one in effect, or 0
int getMaptype(int id);
inline bool needsNoCity(int id) { return among(id, {kForcedMarch, kHealAll, kRenewArmies}); }
bool checkPlotCanUse(int id);

inline i64 usedToday() { return standing().plotUseCount; }
int getPlotExtraUseLimit();
inline i64 usesLeft() { return std::max<i64>(0, kFreeUses + getPlotExtraUseLimit() - usedToday()); }
i64 paidAmong(i64 nextUses);
i64 extraGold(i64 nextUses);
inline i64 price(int id, bool food) { return record(id).integer(food ? "costFood" : "costGold"); }
i64 getMaxPlotNum(int id, bool food);

std::string successText(int id);  // of the use that has just been answered; empty for none

}  // namespace plots

}  // namespace citywar

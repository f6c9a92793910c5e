#pragma once
#include "citywar/war_map/war_pieces.h"

namespace citywar {

inline constexpr i64 kQuickFightGold = 20;
inline constexpr int kDisasterBoxZ = 100;

// A quick fight is left to the page, which follows its result.
void openDisasterNotice(const WorldCityScourgeInfo& disaster, Callback<> fightQuickly);

}  // namespace citywar

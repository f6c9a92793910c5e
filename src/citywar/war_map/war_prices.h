#pragma once
// What the world city war costs beside its armies and plots, and how often that can be had.
#include "citywar/war_map/war_state.h"

namespace citywar {

inline constexpr int kFoodOccupations = 5;  // the later ones cost gold

// By how many have been made or bought before.
i64 occupationPrice(i64 made);
i64 applicationPrice(i64 paid);         // for a battle, in gold
i64 applicationContribution(i64 paid);  // what a paid one brings
i64 betrayalPrice(i64 made);
i64 ordersPrice(i64 bought);

i64 marchCutPrice(i64 secondsLeft);
i64 curePrice(u32 wound);  // 0 for none that is known
i64 orderPurchasesLeft();
inline i64 foodFor(i64 orders) { return 400 * orders; }

// Searches for disasters: a few a day are free, and a high VIP level may pay for more.
inline constexpr i64 kDisasterOrders = 20;  // for each fight
inline constexpr int kFreeSearches = 3;
inline constexpr Price kSearchPrice{10, 10};
int paidSearches();
i64 freeSearchesLeft();
i64 paidSearchesLeft();
i64 searchPrice(i64 searches);

}  // namespace citywar

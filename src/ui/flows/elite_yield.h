#pragma once

#include "platform/types.h"

// What an elite map's cards cost and what they and its sweeps bring. The server names no rewards for either: the
// player is told the averages of the tables.
namespace elite {

i64 cardPrice(int map);                                  // with the discount; 0 for a map without cards
int cardsAffordable(int map);                            // 0 without a price
std::vector<std::string> cardYield(int map, i64 cards);  // each as "name*amount"
void toastSweep(int map);                                // by the answer that has just come

}  // namespace elite

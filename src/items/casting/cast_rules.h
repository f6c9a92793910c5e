#pragma once

#include "config/xml_data.h"
#include "platform/types.h"

struct ItemData;

namespace items {

inline constexpr int kLastPlainLevel = 200;

XmlRecord castOf(u32 uid);  // none for an item that is not in the bag or can't be cast
std::vector<const ItemData*> getCastStones();
bool isShowGetMethod(int itemId);    // some campaign drops it
bool ShowExchangeStone(int itemId);  // it is sold for credit
bool isMaterialEnough(const ItemData& item);

// The level that the silver spent on a piece buys for what it is cast into.
int levelAfterCast(XmlRecord from, XmlRecord to, int level);
// What the levels above 200 that a cast takes away are worth.
i64 worthOfLostLevels(int before, int after);

}  // namespace items

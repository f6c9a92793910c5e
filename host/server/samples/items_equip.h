#pragma once

#include "config/lookups/store_lookups.h"
#include "host/server/sample.h"

inline XmlRecord rowOf(const practice::Item& item) { return StoreLookups::getItemInfo(item.itemId); }

// Those that nobody wears.
u32 flagsInHouse(const Lord& lord);

// Gives each general the battle values that his equipment, its etches and his own weapon add, and the soldiers that
// these, the lord's talents and his roc bring.
void dress(Lord& lord);

// After a change that may bring soldiers. The game reckons the battle values by itself.
void tellSoldiers(Reply& reply);

// All that he wears goes back into the house.
void undress(Reply& reply, u32 generalId);

#pragma once

#include "config/lookups/store_lookups.h"
#include "host/server/sample.h"

inline XmlRecord rowOf(const practice::Item& item) { return StoreLookups::getItemInfo(item.itemId); }

// Those that nobody wears.
u32 flagsInHouse(const Lord& lord);

// Gives each general the battle values that his equipment, its etches and his own weapon add.
void dress(Lord& lord);

// All that he wears goes back into the house.
void undress(Reply& reply, u32 generalId);

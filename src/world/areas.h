#pragma once

#include "config/lookups/world_lookups.h"
#include "state/player.h"
#include "state/store/world.h"

// What the maps and their dialogs agree on about world areas.
namespace world {

inline constexpr int kFirstSilverArea = 27, kFirstFoodArea = 30, kLastFoodArea = 33;

// Such an area has no cities; the guild that holds it harvests it.
inline bool isResourceArea(int area) { return area >= kFirstSilverArea && area <= kLastFoodArea; }

inline bool homeAreaIsShown() { return WorldStore::currWorldId == player::ownArea(); }
inline int levelCapOf(int area) { return WorldLookups::getCountryMaxLvl(area); }
// Players fight only those of an area with their own level cap.
inline bool isOfHomeRank(int area) { return levelCapOf(area) == levelCapOf(player::ownArea()); }

// Where a city stands: the area's name, its page, and the word for a page.
std::string placeText(u32 area, u32 page, const char* pageKey);

}  // namespace world

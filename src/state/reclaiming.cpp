#include "state/reclaiming.h"

#include "config/lookups/city_lookups.h"
#include "config/seasons.h"
#include "config/texts.h"
#include "protocol/character.h"
#include "protocol/patrol.h"
#include "protocol/smelting.h"
#include "protocol/tavern.h"
#include "state/globel_value.h"
#include "state/player.h"

namespace reclaiming {
namespace {

using G = GlobelValue;

constexpr int kStorehouse = 1;

// Steps are {least value, count}, the highest first.
int countAt(int value, std::initializer_list<std::pair<int, int>> steps) {
  for (const auto& [least, count] : steps) {
    if (value >= least) return count;
  }
  return 0;
}

// So that the other screens show the reclaimed uses at once.
void restoreUses(int kind, bool half) {
  switch (kind) {
    case kHarvest: G::charInfo.harvestLeft = inFormOf(usesOf(kind).second, half); break;
    case kWorkshop: G::isLoadWorkShop = false; break;
    case kTalks: G::s_tavernLoadTavernInfo.talkTimes = G::charInfo.talkCount = half ? 3 : 0; break;  // used ones
    case kSmelting: G::s_loadSmeltInfo.runsLeft = half ? 4 : 8; break;
    case kPatrol: G::patrolInfo.leftTimes = half ? 8 : 16; break;
  }
}

}  // namespace

std::pair<int, int> usesOf(int kind) {
  return usesOf(kind, {player::vip(), player::buildingLevel(kStorehouse), G::gameTime.season});
}

std::pair<int, int> usesOf(int kind, const Standing& lord) {
  const auto [vip, storehouse, season] = lord;
  switch (kind) {
    case kLevy:
      return {12, countAt(vip, {{15, 24}, {14, 23}, {11, 20}, {9, 18}, {8, 15}, {7, 14}, {6, 13}, {0, 12}}) +
                      (season == kAutumn ? 12 : 0)};
    case kHarvest: return {5, harvestsADay(season)};
    case kWorkshop:
    case kBeauties:
    case kPlots:
    case 11: return {10, 10};
    case kTalks: return {6, 6};
    case kJars: return {8, countAt(storehouse, {{280, 16}, {230, 12}, {0, 8}})};
    case kVoyages: return {5, 5};
    case kAncientCity: return {3, countAt(vip, {{14, 6}, {12, 5}, {5, 4}, {0, 3}})};
    case kElite: return {3, countAt(vip, {{11, 5}, {9, 4}, {0, 3}})};
    case kSmelting: return {8, 8};
    case kPatrol: return {16, 16};
    default: return {};
  }
}

std::string bringBack(int kind, bool half) {
  std::string text = CityLookups::getFindTypeXmlNode(kind).text("text");
  if (const auto [written, full] = usesOf(kind); full > 0)
    TextTools::replaceStr(text, std::to_string(written), inFormOf(full, half));
  restoreUses(kind, half);
  G::setInComeFindState(kind);
  G::getInComeFindNeedShow();
  return text;
}

}  // namespace reclaiming

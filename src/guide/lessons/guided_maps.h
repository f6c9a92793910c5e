#pragma once

#include "ui/kit/map_layer.h"
#include "ui/kit/navigation.h"

// The maps that lessons move. Each is null unless its scene is the running one.
namespace guide {

inline constexpr char kCampaignScene[] = "CCGameCampainSence", kWorldScene[] = "CWorldScene";

template <class Map>
Map* mapOf(std::string_view scene, int tag = Map::kTag) {
  return runningSceneIs(scene) ? runningScene()->child<Map>(tag) : nullptr;
}

inline CityMap* cityMap() { return mapOf<CityMap>(kCityScene); }
inline GuidedMap* campaignMap() { return mapOf<GuidedMap>(kCampaignScene); }
inline GuidedMap* portMap() { return mapOf<GuidedMap>("CCSeaCityScene"); }

inline void moveWorldMap(Vec point) {
  GuidedMap* map = mapOf<GuidedMap>(kWorldScene, GuidedMap::kWorldTag);
  if (!map) return;
  map->focusAllowed = false;
  map->stopAllActions();
  map->moveCampagin(point);
}

}  // namespace guide

#include "ui/kit/map_layer.h"

#include "engine/director.h"
#include "state/store/device.h"
#include "ui/kit/pieces.h"

MapLayer::MapLayer(const MapSpec& spec) {
  // A map whose picture is missing is as large as the window.
  const Size window = winSize(), map = spec.map.width > 0 && spec.map.height > 0 ? spec.map : window;
  const float covering = std::max(window.width / map.width, window.height / map.height);
  const float closest = std::max({screenScale().x, screenScale().y, spec.top});
  const float least = spec.mayShowEdges ? std::min(covering, closest) : covering, most = std::max(closest, least);

  setAnchor(kBottomLeft);
  setMinScale(least);
  setMaxScale(most);
  setContentSize(map);
  setPanBoundsRect({{}, window});
  setScale(std::array{least, meanScale(), most}[spec.start]);
  setPosition(spec.at * map.corner() * scale());
}

void MapLayer::glideTo(Vec wanted, float seconds) {
  const Vec from = position();
  setPosition(wanted);
  const Vec to = position();
  setPosition(from);
  stopAllActions();
  runAction(act::moveTo(seconds, to));
}

void MapLayer::focusOn(Vec point) { glideTo((position() + winSize().centre() - point) * scale() * scale()); }

void GuidedMap::moveCampagin(Vec point) {
  if (!map) return;
  map->stopAllActions();  // a glide would carry the map away from what the guide points at
  map->setScale(DeviceStore::g_GuideScale);
  map->setPosition(point);
}

void GuidedMap::scaleCampagin(float scale) {
  if (!map) return;
  map->stopAllActions();
  map->setScale(scale);
  map->setPosition({});
}

Vec GuidedMap::getLayerSize() const { return map ? map->contentSize().corner() : Vec{}; }

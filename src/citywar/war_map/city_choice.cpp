// Taps on the war map, and what its pages ask of it.
#include "citywar/war_map/war_map.h"
#include "config/war_routes.h"

namespace citywar {

namespace {

enum Candidates { kForeign = 2, kOwn, kBesieged, kGarrisoned, kWithBase };

bool isCandidate(int cityId, int type) {
  const WorldCityInfo* city = listedCity(cityId);
  const bool own = (city ? city->master : 0u) == ownSide();
  const bool armyThere = findBy(ownArmies(), &WorldCityArmyInfo::currentCity, cityId);
  switch (type) {
    case kForeign: return !own;
    case kOwn: return own;
    case kBesieged: return !own && armyThere && city && inBattle(*city);
    case kGarrisoned: return own && armyThere;
    case kWithBase: return own && baseIn(cityId);
    default: return true;
  }
}

}  // namespace

Vec centreMapOn(MapLayer* map, const Node* item) {
  const Vec wanted = winSize().centre() - item->boundingBox().centre() * map->scale();
  const Vec least = winSize().corner() - map->contentSize().corner() * map->scale();
  const Vec target{std::max(std::min(wanted.x, 0.f), least.x), std::max(std::min(wanted.y, 0.f), least.y)};
  map->glideTo(target);
  return target;
}

MenuItem* WarFightMapLayer::cityItem(i64 cityId) const {
  const auto found = m_cities.find(int(cityId));
  return found != m_cities.end() ? found->second.item : nullptr;
}

void WarFightMapLayer::cityItemCallback(Object* sender) {
  const int cityId = static_cast<Node*>(sender)->tag();
  m_chooseMode ? m_chosen(cityId) : openCityWindow(cityId);
}

void WarFightMapLayer::chooseToCity(const std::vector<int>& cityIds, Node* page, std::function<void(int)> chosen) {
  WarFightMapLayer* self = pThis;
  if (!self) return;
  if (runningScene() != self->m_scene) {
    page->removeFromParent(false);
    self->m_scene->addChild(page, kWarWindowZ);
    goBack();
  }
  page->setVisible(false);
  self->m_chosen = {page, std::move(chosen)};
  self->showChoice(true);
  for (int cityId : cityIds) {
    MenuItem* item = self->cityItem(cityId);
    if (!item || !item->visible() || item->enabled()) continue;
    item->setEnabled(true);
    playForever(self->m_chooseHints, {"slt_ts_%02d.png", 8, 0.5f}, item->position() + Vec{item->width() / 2 - 5, 20})
        ->setScale(1.05f);
  }
}

void WarFightMapLayer::chooseMarch(u32 fromCity, Node* page, std::function<void(int)> chosen) {
  const std::vector<int> cityIds = WarRoutes::getCanMovetoCities(fromCity);
  cityIds.empty() ? toast("worldfight.label.text330") : chooseToCity(cityIds, page, std::move(chosen));
}

void WarFightMapLayer::resetMap() {
  if (pThis) pThis->showChoice(false);
}

void WarFightMapLayer::showChoice(bool choosing) {
  m_chooseMode = choosing;
  if (m_uiLayer) m_uiLayer->setVisible(!choosing);
  if (m_chooseBar) m_chooseBar->setVisible(choosing);
  for (auto& [id, look] : m_cities) look.item->setEnabled(!choosing);
  m_chooseHints->removeAllChildren();
}

std::vector<int> WarFightMapLayer::getNowAllPath(int type) {
  std::vector<int> ids;
  for (const WorldCityInfo& city : GlobelValue::s_worldCityList.cities) {
    if (city.master != ownSide() || !cityRecord(city.cityId)) continue;
    for (int neighbour : neighboursOf(city.cityId)) ids.push_back(neighbour);
    ids.push_back(city.cityId);
  }
  std::erase_if(ids, [&](int id) { return !isCandidate(id, type); });
  return ids;
}

void WarFightMapLayer::centerCityById(int cityId) {
  if (const Node* item = cityItem(cityId)) centerCityItem(item);
}

void WarFightMapLayer::showCityMessage(const WorldCityMsgInfo& message) {
  centerCityById(message.cityId);
  openWarWindow("WarFightCityMsgInfoDialog", jsonOf({{"cityId", int(message.cityId)},
                                                     {"sender", std::string(message.senderName)},
                                                     {"server", std::string(message.senderServer)}}));
}

void WarFightMapLayer::playOverScreen(const Frames& frames) {
  playOnce(runningScene(), frames, kScreenCentre * screenScale(), kWarWindowZ)
      ->setScaleXY(screenScale().x, screenScale().y);
}

void WarFightMapLayer::playOnCity(int cityId, const Frames& frames) {
  if (Node* item = cityItem(cityId)) playOnce(item, frames, {item->width() / 2 - 5, item->height() - 20}, 10);
}

}  // namespace citywar

#include "world/new_world/legion_map.h"

#include "engine/notifications.h"
#include "engine/painter.h"
#include "state/new_world_data.h"
#include "ui/resources/resource_manager.h"
#include "world/new_world/new_world.h"

namespace world {
namespace {

constexpr Size kMapSize = NewWorldTools::kMapSize;
constexpr int kTiles = 6, kCityWindowZ = 255;
constexpr int kPassType = 5;

// By country.
constexpr const char* kTownIcons[] = {"bc.png", "lc.png", "hc.png", "lcc.png"};
constexpr const char* kPassIcons[] = {"gab.png", "gal.png", "gah.png", "gall.png"};

const char* firstIconOf(XmlRecord city) {
  switch (city.integer("cityType")) {
    case 1: return "tk.png";
    case 3:
    case 4: return city.integer("origin") == 1 ? "dc.png" : kTownIcons[0];
    case kPassType: return kPassIcons[0];
    case 6: return "wkgt.png";
    case 7: return "zdzy.png";
    default: return nullptr;
  }
}

}  // namespace

NewWorldMapBackLayer::NewWorldMapBackLayer() {
  fitToScreen(this);
  claimTouches(0, false);
  map_ = add(make<Node>(), {});
  for (int i = 0; i < kTiles; ++i) {
    map_->add(resources().spriteWithFile(strf("Image/NewWorld/gz_%d.jpg", i)),
              {i / 2 * 1000 + 500, i % 2 ? 400 : 1300});
  }
  notifications::observe(NewWorldData::kCitiesEvent, {this, &NewWorldMapBackLayer::initMapCities});
  NewWorldMsgSend::getInstance()->getCityList();
}

void NewWorldMapBackLayer::initMapCities() {
  sheets_.load("Image/RedLand/redlandCityIcon.plist");
  const bool first = cities_.empty();
  for (auto& [ident, sprite] : std::exchange(cities_, {})) sprite->removeFromParent();
  for (XmlRecord city : NewWorldTools::cities()) {
    if (citySprite(city.ident())) continue;
    const std::string frame = NewWorldTools::frameOf(city);
    const Vec at = NewWorldTools::FixCityPos(frame, city.integer("x"), 1720 - city.integer("y"));
    Sprite* sprite = cities_[city.ident()] = picture(map_, frame, at, kBottomLeft);
    sprite->setTag(city.ident());
    label(sprite, city.text("name"), {sprite->width() / 2 + 40, 15}, 18);
  }
  refreshCityInfo();
  if (first) setOriPos();
}

void NewWorldMapBackLayer::refreshCityInfo() {
  for (XmlRecord city : NewWorldTools::cities()) {
    const std::optional<int> owner = NewWorldTools::ownerOf(city.ident());
    Sprite* sprite = citySprite(city.ident());
    if (!NewWorldTools::isContested(city) || !owner || !sprite) continue;
    if (Sprite* flag = NewWorldTools::getCountryFlag(*owner)) sprite->add(flag, NewWorldTools::getFlagPos(city));
  }
}

Sprite* NewWorldMapBackLayer::citySprite(int ident) const {
  const auto found = cities_.find(ident);
  return found == cities_.end() ? nullptr : found->second;
}

void NewWorldMapBackLayer::setOriPos() {
  const int start = NewWorldData::newWorld_enter.cityIdent;
  if (const Sprite* city = start != 0 ? citySprite(start) : nullptr) moveToPos(city->position());
}

void NewWorldMapBackLayer::moveToPos(Vec point) { updateMapPos(kScreenCentre - point); }
void NewWorldMapBackLayer::moveToPos(float shareX, float shareY) { moveToPos(Vec{shareX, shareY} * kMapSize.corner()); }

void NewWorldMapBackLayer::updateMapPos(Vec position) {
  const Vec least = kDesignSize.corner() - kMapSize.corner();
  const Vec held{std::clamp(position.x, least.x, 0.f), std::clamp(position.y, least.y, 0.f)};
  map_->setPosition(held);
  if (auto* miniMap = findNamed<NewWorldMiniMapLayer>(NewWorldMiniMapLayer::kName)) {
    miniMap->updateMapPos(-held.x / kMapSize.width, -held.y / kMapSize.height);
  }
}

void NewWorldMapBackLayer::chooseCity(int ident) {
  openWindow("NewWorldCityInfoDialog", {.z = kCityWindowZ, .p = jsonOf({{"city", ident}})});
}

bool NewWorldMapBackLayer::onTouchBegan(const Touch& touch) {
  onTouchCancelled(touch);  // a second finger takes over
  lastTouch_ = fromWorld(touch.location);
  for (auto& [ident, sprite] : cities_) {
    if (!sprite->containsWorldPoint(touch.location)) continue;
    chosen_ = sprite;
    sprite->setScale(1.05f);
    break;
  }
  return true;
}

void NewWorldMapBackLayer::onTouchMoved(const Touch& touch) {
  const Vec point = fromWorld(touch.location), moved = point - std::exchange(lastTouch_, point);
  updateMapPos(mapPosition() + Vec{std::trunc(moved.x), std::trunc(moved.y)});
}

void NewWorldMapBackLayer::onTouchEnded(const Touch& touch) {
  if (chosen_) chooseCity(chosen_->tag());
  onTouchCancelled(touch);
}

void NewWorldMapBackLayer::onTouchCancelled(const Touch&) {
  if (chosen_) chosen_->setScale(1);
  chosen_ = nullptr;
}

NewWorldMiniMapLayer::NewWorldMiniMapLayer() {
  fitToScreen(this);
  claimTouches(0, true);
  withFiles(this, {{"UI/a/a1038.png", "Image/RedLand/newWorldMiniMap*"}}, &NewWorldMiniMapLayer::resCheck);
}

void NewWorldMiniMapLayer::resCheck(bool ok, int) {
  if (!loaded(this, ok, Fail::Remove)) return;
  sheets_.load("Image/RedLand/newWorldMiniMap.plist");
  miniMap_ = picture(this, "slt.png", {}, kCentre, -2);
  miniMap_->stretchTo(picture(this, "UI/a/a1038.png", {}, kCentre, -1)->contentSize());
  picture(miniMap_, "lx.png", miniMap_->contentSize().centre());
  for (XmlRecord city : NewWorldTools::cities()) createMiniCity(city);
  notifications::observe(NewWorldData::kCitiesEvent, {this, &NewWorldMiniMapLayer::refreshCities});

  // The cities may have come, and the map have moved, while the pictures were being fetched.
  refreshCities();
  if (auto* map = findNamed<NewWorldMapBackLayer>(NewWorldMapBackLayer::kName)) map->updateMapPos(map->mapPosition());
}

void NewWorldMiniMapLayer::createMiniCity(XmlRecord city) {
  const char* icon = firstIconOf(city);
  if (!icon) return;
  const Vec share{city.real("x") / kMapSize.width, 1 - city.real("y") / kMapSize.height};
  icons_[city.ident()] =
      miniMap_->add(spriteOf(icon), share * miniMap_->contentSize().corner() + Vec{5, 0}, 0, city.ident());
}

const char* NewWorldMiniMapLayer::getCityIconPath(int cityType, int country) {
  if (cityType < 3 || cityType > kPassType || size_t(country) >= std::size(kTownIcons)) return nullptr;
  return (cityType == kPassType ? kPassIcons : kTownIcons)[country];
}

void NewWorldMiniMapLayer::refreshCities() {
  for (auto& [ident, icon] : icons_) {
    const XmlRecord city = NewWorldTools::getCityInfo(ident);
    const std::optional<int> owner = NewWorldTools::ownerOf(ident);
    if (!owner || city.integer("origin") != 0) continue;
    if (const char* frame = getCityIconPath(city.integer("cityType"), *owner)) icon->setFrameNamed(frame);
  }
}

void NewWorldMiniMapLayer::updateMapPos(float shareX, float shareY) {
  if (!miniMap_) return;
  auto along = [](float share, float side) { return std::min(std::max(share * side, 2.f), side - 7) - side / 2; };
  const Rect shown = miniMap_->boundingBox();
  corner_ = {along(shareX, shown.width), along(shareY, shown.height)};
}

bool NewWorldMiniMapLayer::onTouchBegan(const Touch& touch) {
  if (!miniMap_) return false;
  const Vec at = miniMap_->fromWorld(touch.location);
  if (!(at.x > 0 && at.x < miniMap_->width() && at.y > 0 && at.y < miniMap_->height())) return false;
  if (auto* map = findNamed<NewWorldMapBackLayer>(NewWorldMapBackLayer::kName)) {
    map->moveToPos(at.x / miniMap_->width(), at.y / miniMap_->height());
  }
  return true;
}

void NewWorldMiniMapLayer::draw(Painter& painter) {
  if (!miniMap_) return;
  const Vec size = miniMap_->boundingBox().size().corner() * (kDesignSize.width / kMapSize.width);
  const Vec corners[] = {corner_, corner_ + Vec{size.x, 0}, corner_ + size, corner_ + Vec{0, size.y}};
  painter.outline(corners, 2, kRed);
}

}  // namespace world

/*
 * Implements what the city map and the field map share: the scrolling picture with its menu, the
 * marker on the player's own place, and the page arrows. The map and the buttons are siblings on
 * one scene, and turnBy finds the map there by its tag.
 */
#include "world/maps/paged_map.h"

#include "world/areas.h"

namespace world {
namespace {

constexpr int kMapTag = 10, kHudTag = 3, kPagePlateTag = 1, kPageLabelTag = 1;

}  // namespace

void PagedMap::hideItems() {
  for (SpriteItem* each : items) each->setVisible(false);
}

// Sets map and itemMenu, so it has to run before any button or marker is added.
void PagedMap::addMap(const MapPicture& picture, MapSpec spec, int menuTag) {
  spec.map = picture.size;
  map = add(make<MapLayer>(spec), {}, 0, kMapTag);
  const auto* background = map->add(make<MapBackground>(picture), {}, 1);
  // spec.at is a share of the background's size, not a distance, and is scaled along with the map.
  map->setPosition(spec.at * background->contentSize().corner() * map->scale());
  itemMenu = addMenuTo<MyMenu>(map, 2);
  itemMenu->setTag(menuTag);
}

Sprite* PagedMap::markOwnPlace(Vec at, int z) { return playForever(map, {"QT013_0%d.png", 8, 1}, at, z); }

void PagedMap::focusOnce(Vec point) {
  // The exchange clears the flag on the first call, so later pages don't move the map away from
  // where the player scrolled it.
  if (std::exchange(focusPending_, false)) map->focusOn(point);
}

// Keeps a reference to the caller's page number, so a turn changes the shared value itself.
PageButtons::PageButtons(int& page, const char* otherMapKey) : page_(page) {
  fitToScreen(this);
  auto* menu = addMenuTo(this);
  auto arrow = [&](const char* look, Vec at, TapCallback tap) {
    MenuItem* item = button(menu, {.looks = "c73", .at = at}, std::move(tap));
    picture(item, look, item->contentSize().centre(), kCentre, 1);
  };
  arrow("d360.png", {43, 250}, {this, &PageButtons::frontMenuCallBack});
  arrow("d361.png", {43, 130}, {this, &PageButtons::nextMenuCallBack});
  button(menu, {.looks = "c220", .text = otherMapKey, .at = {110, 130}, .size = 24},
         {this, &PageButtons::resMenuCallBack})
      ->setVisible(!homeAreaIsShown());

  Sprite* plate = picture(this, "UI/a/a179.png", {43, 190}, kCentre, 1);
  plate->setTag(kPagePlateTag);
  pageLabel_ = label(plate, std::to_string(page_), plate->contentSize().centre(), 15);
  pageLabel_->setTag(kPageLabelTag);
}

void PageButtons::turnBy(int step) {
  // Page 1 stops the way back and the last page the way on: with 3 pages, page 3 stays. A last
  // page of 0 also blocks going on. The cap at INT_MAX keeps the 64-bit count within page_.
  if (step < 0 ? page_ <= 1 : page_ >= std::min<i64>(lastPage(), INT_MAX)) return;
  page_ += step;
  // The old page is hidden at once, before the request goes out, so its places can't be tapped
  // under the new number.
  if (auto* map = parent()->child<PagedMap>(PagedMap::kTag)) map->hideItems();
  pageLabel_->setText(std::to_string(page_));
  fetchPage();
}

void fillPagedScene(Scene* scene, PagedMap* map, PageButtons* buttons) {
  scene->addChild(map, 1, PagedMap::kTag);
  scene->addChild(buttons, 2, PageButtons::kTag);
  addMapSceneParts(scene, {.hudZ = 3, .hudTag = kHudTag});
}

}  // namespace world

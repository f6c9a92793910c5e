#pragma once

#include "ui/kit/animations.h"
#include "ui/kit/kit.h"
#include "ui/kit/map_layer.h"
#include "ui/kit/map_scene.h"

// What an area's two maps share, that of its cities and that of its fields.
namespace world {

// A map with one button for each place of a page.
class PagedMap : public Layer {
 public:
  static constexpr int kTag = 1;  // on its scene

  void hideItems();

 protected:
  static constexpr int kNameTag = 123, kFlagTextTag = 20;

  void addMap(const MapPicture& picture, MapSpec spec, int menuTag);
  SpriteItem* item(size_t place) const { return place < items.size() ? items[place] : nullptr; }
  Sprite* markOwnPlace(Vec at, int z);
  void focusOnce(Vec point);

  // The answer may be that of a page which the player has left meanwhile: the shown one then comes from the cache.
  // False if that lacks it.
  template <class Page, class Marks, class Pages>
  static bool makeCurrent(Page& page, u32 area, u32 number, Marks& marks, Pages& pages) {
    if (page.worldId == area && page.page == number) return true;
    if (marks[area][number]) page = pages[area][number];
    return marks[area][number];
  }

  MapLayer* map = nullptr;
  MyMenu* itemMenu = nullptr;
  std::vector<SpriteItem*> items;

 private:
  bool focusPending_ = true;
};

// The buttons at the left edge: a page back, a page on, and over to the area's other map.
class PageButtons : public Layer {
 public:
  static constexpr int kTag = 2;  // on its scene

  void frontMenuCallBack() { turnBy(-1); }
  void nextMenuCallBack() { turnBy(1); }
  virtual void resMenuCallBack() = 0;  // to the other map

 protected:
  PageButtons(int& page, const char* otherMapKey);

  virtual i64 lastPage() const = 0;
  virtual void fetchPage() = 0;

 private:
  void turnBy(int step);

  int& page_;
  Label* pageLabel_;
};

void fillPagedScene(Scene* scene, PagedMap* map, PageButtons* buttons);

}  // namespace world

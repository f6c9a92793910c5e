#pragma once

#include "config/xml_data.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"

namespace world {

// The map of the new world, which the player drags.
class NewWorldMapBackLayer : public Layer {
 public:
  static constexpr char kName[] = "NewWorldMapBackLayer";

  NewWorldMapBackLayer();

  void initMapCities();
  void refreshCityInfo();
  void setOriPos();
  void moveToPos(Vec point);  // to the middle of the screen
  void moveToPos(float shareX, float shareY);
  void updateMapPos(Vec position);
  void chooseCity(int ident);
  Vec mapPosition() const { return map_->position(); }

  bool onTouchBegan(const Touch& touch) override;
  void onTouchMoved(const Touch& touch) override;
  void onTouchEnded(const Touch& touch) override;
  void onTouchCancelled(const Touch& touch) override;

 private:
  Sprite* citySprite(int ident) const;

  ScreenName name_{kName, this};
  Sheets sheets_;
  Node* map_;
  std::map<int, Sprite*> cities_;
  Weak<Sprite> chosen_;
  Vec lastTouch_;
};

// The whole map in the corner, with a frame round what is on screen. A tap on it moves the map there.
class NewWorldMiniMapLayer : public Layer {
 public:
  static constexpr char kName[] = "NewWorldMiniMapLayer";

  NewWorldMiniMapLayer();

  void resCheck(bool ok, int code);
  void refreshCities();
  void updateMapPos(float shareX, float shareY);  // of the screen's lower left corner on the map
  void createMiniCity(XmlRecord city);
  static const char* getCityIconPath(int cityType, int country);  // null: the icon stays as it is

  bool onTouchBegan(const Touch& touch) override;
  void draw(Painter& painter) override;

 private:
  ScreenName name_{kName, this};
  Sheets sheets_;
  Sprite* miniMap_ = nullptr;
  std::map<int, Sprite*> icons_;
  Vec corner_;
};

}  // namespace world

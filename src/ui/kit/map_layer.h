#pragma once

#include "ui/widgets/pan_zoom_layer.h"

// How a map may be zoomed, and where it starts. It never gets smaller than the window.
struct MapSpec {
  enum Start { Min, Mean, Max };

  Size map;
  float top = 0;  // it zooms in this far, or as far as the screen scale if that is more
  Start start = Min;
  Vec at{};                   // the first position, in sizes of the map at its first scale
  bool mayShowEdges = false;  // where the two limits cross, the upper one holds instead of the lower
};

// A map that pans and zooms inside the window, placed by its lower left corner. Its children stand in points of the
// map's picture; buttons on it go into a MyMenu, so that a drag pans.
class MapLayer : public CCLayerPanZoom {
 public:
  explicit MapLayer(const MapSpec& spec);

  float meanScale() const { return (minScale() + maxScale()) / 2; }
  void glideTo(Vec position, float seconds = 0.5f);  // as near as the bounds allow
  void focusOn(Vec point);                           // glides so that this point of the map comes towards the middle
};

// A map that the newbie guide moves: `runningScene()->child<GuidedMap>()`. Until `map` is set its moves do nothing.
class GuidedMap : public Layer {
 public:
  static constexpr int kTag = 10, kWorldTag = 8875;  // on its scene

  virtual void moveCampagin(Vec point);  // at the zoom GlobelValue::g_GuideScale
  virtual void scaleCampagin(float scale);
  virtual Vec getLayerSize() const;

  bool focusAllowed = true;   // the map may glide to the player's place by itself; the guide clears it
  bool stagesLoaded = false;  // what stands on the map has come from the server

 protected:
  MapLayer* map = nullptr;
};

// What other features may ask of the city's map: `runningScene()->child<CityMap>()`, or the opener of a walker's
// window.
class CityMap : public Layer {
 public:
  static constexpr int kTag = 10;  // on its scene

  virtual void moveMainCity(Vec point) = 0;  // zooms out and pans, for the newbie guide
  virtual void removeNpc(int tag) = 0;       // a patrol's walker has its index as its tag

  bool entered = false;  // it has been on screen
};

#pragma once

#include "engine/node.h"

// A window-sized node. Its position is its lower left corner; it scales and turns about its anchor, the centre.
class Layer : public Node {
 public:
  Layer();

  // With touch enabled, `registerTouches` runs each time the layer enters, and at once if it is on stage.
  void setTouchEnabled(bool enabled);
  bool touchEnabled() const { return touchEnabled_; }
  // Override it to call `claimTouches(priority, swallow)`. The default is multi-touch at priority 0.
  virtual void registerTouches();

  void onEnter() override;

 private:
  bool touchEnabled_ = false;
};

// A rectangle of one colour.
class ColourLayer : public Layer {
 public:
  ColourLayer(Colour colour, u8 opacity);
  ColourLayer(Colour colour, u8 opacity, Size size);

  void draw(Painter& painter) override;
};

// The root of all that is shown at one time.
class Scene : public Layer {};

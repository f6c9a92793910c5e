#include "engine/layer.h"

#include "engine/director.h"
#include "engine/painter.h"

Layer::Layer() {
  setAnchor(kCentre);
  setPositionIsCorner(true);
  Node::setContentSize(winSize());
}

void Layer::setTouchEnabled(bool enabled) {
  bool was = std::exchange(touchEnabled_, enabled);
  if (!enabled) stopTouches();
  if (enabled && !was && onStage()) registerTouches();
}

void Layer::registerTouches() { claimMultiTouches(0); }

void Layer::onEnter() {
  if (touchEnabled_) registerTouches();
  Node::onEnter();
}

ColourLayer::ColourLayer(Colour colour, u8 opacity) : ColourLayer(colour, opacity, winSize()) {}

ColourLayer::ColourLayer(Colour colour, u8 opacity, Size size) {
  Node::setColour(colour);
  Node::setOpacity(opacity);
  Node::setContentSize(size);
}

void ColourLayer::draw(Painter& painter) { painter.fill({{}, contentSize()}, colour(), opacity()); }

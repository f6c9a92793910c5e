#pragma once

#include "engine/sprite.h"

// A picture of which only `middle` is stretched, placed by its centre. A missing one leaves an empty node of that size.
inline Node* stretched(const char* file, Rect middle, Size size) {
  Node* node = NineSlice::fromFile(file, middle);
  if (!node) node = make<Node>();
  node->setAnchor(kCentre);
  node->setContentSize(size);
  return node;
}

// Scaled as a whole.
template <class T>
T* fitWidth(T* node, float width) {
  node->setScale(width / std::max(node->width(), 1.f));
  return node;
}

// A line that is too long for its place shrinks to it: names of other servers may be long.
inline void keepWithin(Node* line, float room) { line->setScale(std::min(1.f, room / std::max(line->width(), 1.f))); }

// Cuts a plate to the size of the name on it.
inline void fitPlate(Sprite* plate, const Node* name) {
  plate->setTextureRect({plate->textureRect().origin(), {name->width() + 4, name->height() + 4}});
}

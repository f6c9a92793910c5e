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

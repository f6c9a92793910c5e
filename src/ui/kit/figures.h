#pragma once

#include "engine/label.h"

// A number, a count or a time in the small bitmap font that windows show their figures in.
inline BitmapLabel* figureLabel(Node* parent, std::string text, Vec at, int z = 0) {
  return parent->add(make<BitmapLabel>(std::move(text), "fonts/arial16.fnt"), at, z);
}

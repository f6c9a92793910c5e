#pragma once

#include "engine/sprite.h"
#include "ui/items/fitted_icon.h"

namespace sea {

// The tables' pictures are 96 points square; one that is still on its way shows the stand-by.
inline Node* tableIcon(Node* parent, const std::string& file, Vec at, float scale) {
  constexpr float kSide = 96;
  return fittedIcon(parent, file, kSide * scale, at);
}

inline Vec middleOf(const Node* node) { return node->contentSize().centre(); }

}  // namespace sea

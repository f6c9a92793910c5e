/*
 * Cuts, joins and transforms rectangles, and inverts transforms.
 */
#include "engine/geometry.h"

// Rectangles that lie apart give crossed edges, which become a size of 0 instead of a negative
// one.
static Rect between(float left, float bottom, float right, float top) {
  return {left, bottom, std::max(0.f, right - left), std::max(0.f, top - bottom)};
}

Rect Rect::cutWith(const Rect& o) const {
  return between(std::max(x, o.x), std::max(y, o.y), std::min(right(), o.right()), std::min(top(), o.top()));
}

Rect Rect::joinedWith(const Rect& o) const {
  if (empty() || o.empty()) return empty() ? o : *this;
  return between(std::min(x, o.x), std::min(y, o.y), std::max(right(), o.right()), std::max(top(), o.top()));
}

Rect Transform::operator()(const Rect& rect) const {
  Vec centre = (*this)(rect.centre());
  // A quarter turn (a 0, b 1, c -1, d 0) makes a 4 by 2 box 2 by 4, round the mapped centre.
  Vec extent{std::abs(a * rect.width) + std::abs(c * rect.height),
             std::abs(b * rect.width) + std::abs(d * rect.height)};
  return {centre.x - extent.x / 2, centre.y - extent.y / 2, extent.x, extent.y};
}

Transform Transform::inverse() const {
  float determinant = a * d - b * c;
  // Each point then maps to the same spot, far outside.
  if (determinant == 0) return {0, 0, 0, 0, -1e30f, -1e30f};
  return {d / determinant,
          -b / determinant,
          -c / determinant,
          a / determinant,
          (c * ty - d * tx) / determinant,
          (b * tx - a * ty) / determinant};
}

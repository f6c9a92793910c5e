#pragma once

#include "engine/texture.h"

namespace standIns {

struct Tint {
  float r = 0, g = 0, b = 0, a = 0;  // 0 to 1

  constexpr Tint() = default;
  constexpr Tint(float r, float g, float b, float a) : r(r), g(g), b(b), a(a) {}
  constexpr Tint(u32 rgba)
      : Tint((rgba >> 24) / 255.f, (rgba >> 16 & 255) / 255.f, (rgba >> 8 & 255) / 255.f, (rgba & 255) / 255.f) {}

  constexpr Tint towards(Tint o, float share) const {
    return {r + (o.r - r) * share, g + (o.g - g) * share, b + (o.b - b) * share, a + (o.a - a) * share};
  }
  constexpr Tint lighter(float share) const { return towards({1, 0.97f, 0.88f, a}, share); }
  constexpr Tint darker(float share) const { return towards({0.04f, 0.03f, 0.03f, a}, share); }
  constexpr Tint faded(float left) const { return {r, g, b, a * left}; }
};

// From the top of a shape to its bottom.
struct Wash {
  Tint top, bottom;

  constexpr Wash(Tint top, Tint bottom) : top(top), bottom(bottom) {}
  constexpr Wash(Tint plain) : top(plain), bottom(plain) {}
  constexpr Wash(u32 rgba) : Wash(Tint(rgba)) {}
};

// As if lit from above.
constexpr Wash lit(Tint tint, float strength = 0.2f) { return {tint.lighter(strength), tint.darker(strength)}; }

using Outline = std::vector<Vec>;

Outline box(Rect rect, float radius = 0);
Outline oval(Vec centre, Vec radii);
Outline disc(Vec centre, float radius);
Outline star(Vec centre, float radius, int points, float waist);
Rect inset(Rect rect, float by);

// Smooth shapes on a clear ground, in points from the top left.
class Canvas {
 public:
  Canvas(Size size, int pixelsPerPoint);

  void fill(const Outline& shape, Wash wash, const Outline& hole = {});
  void stroke(const Outline& path, float width, Wash wash);
  void rim(Rect rect, float radius, float width, Wash wash);
  void glow(Vec centre, Vec radii, Tint tint, float hollow = 0);  // strongest at `hollow` of the radius

  Pixels finish() && { return std::move(pixels_); }

  const float width, height;
  const Rect all;

 private:
  void blend(int x, int y, Tint tint, float cover);

  const float scale_;
  Pixels pixels_;
};

// The same picture throws the same numbers on every machine.
class Dice {
 public:
  explicit Dice(u32 seed) : state_(seed) {}
  float operator()(float from, float to) {
    state_ = state_ * 1664525 + 1013904223;
    return from + (to - from) * (state_ >> 8) / float(1 << 24);
  }

 private:
  u32 state_;
};

}  // namespace standIns

/*
 * Small value types for places, sizes, areas, mappings and colours, with y pointing up.
 * Coordinates are stored as floats, whatever number type they are built from. A Transform maps
 * points exactly, but a Rect only to the upright box round its image, so mapping a turned Rect
 * there and back can enlarge it.
 */
#pragma once

#include "platform/types.h"

// Lets the constructors below take integers and enums in braces, where a plain float parameter
// would reject them as narrowing.
template <class T>
concept Number = std::is_arithmetic_v<T> || std::is_enum_v<T>;

// A point or an offset. The origin is at the bottom left.
struct Vec {
  float x = 0, y = 0;

  constexpr Vec() = default;
  constexpr Vec(Number auto x, Number auto y) : x(float(x)), y(float(y)) {}
  constexpr Vec operator+(Vec o) const { return {x + o.x, y + o.y}; }
  constexpr Vec operator-(Vec o) const { return {x - o.x, y - o.y}; }
  constexpr Vec operator-() const { return {-x, -y}; }
  constexpr Vec operator*(float f) const { return {x * f, y * f}; }
  constexpr Vec operator*(Vec o) const { return {x * o.x, y * o.y}; }
  constexpr Vec operator/(float f) const { return {x / f, y / f}; }
  constexpr Vec& operator+=(Vec o) { return *this = *this + o; }
  constexpr Vec& operator-=(Vec o) { return *this = *this - o; }
  constexpr bool operator==(const Vec&) const = default;
  float length() const { return std::hypot(x, y); }
};

struct Size {
  float width = 0, height = 0;

  constexpr Size() = default;
  constexpr Size(Number auto width, Number auto height) : width(float(width)), height(float(height)) {}
  constexpr Vec corner() const { return {width, height}; }
  constexpr Vec centre() const { return {width / 2, height / 2}; }
  constexpr bool operator==(const Size&) const = default;
};

struct Rect {
  float x = 0, y = 0, width = 0, height = 0;

  constexpr Rect() = default;
  constexpr Rect(Number auto x, Number auto y, Number auto width, Number auto height)
      : x(float(x)), y(float(y)), width(float(width)), height(float(height)) {}
  constexpr Rect(Vec origin, Size size) : Rect(origin.x, origin.y, size.width, size.height) {}
  constexpr Vec origin() const { return {x, y}; }
  constexpr Size size() const { return {width, height}; }
  constexpr float right() const { return x + width; }
  constexpr float top() const { return y + height; }
  constexpr Vec centre() const { return {x + width / 2, y + height / 2}; }
  // Written as a negation so that a size that is not a number also counts as empty.
  constexpr bool empty() const { return !(width > 0 && height > 0); }
  // All four edges belong to the rectangle, so a point on the border of two neighbours is in both.
  constexpr bool contains(Vec p) const { return p.x >= x && p.x <= right() && p.y >= y && p.y <= top(); }
  // Touching is enough: {0, 0, 10, 10} and {10, 0, 5, 5} intersect, although cutWith() gives them
  // an empty rectangle.
  constexpr bool intersects(const Rect& o) const {
    return x <= o.right() && o.x <= right() && y <= o.top() && o.y <= top();
  }
  Rect cutWith(const Rect& other) const;
  Rect joinedWith(const Rect& other) const;  // an empty rectangle adds nothing
  constexpr bool operator==(const Rect&) const = default;
};

// Maps (x, y) to (a x + c y + tx, b x + d y + ty).
struct Transform {
  float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

  constexpr Vec operator()(Vec p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
  Rect operator()(const Rect& rect) const;  // the upright box round the result
  // The transform that applies `inner` first.
  constexpr Transform operator*(const Transform& inner) const {
    // Doubling applied after a shift by (3, 0) gives tx = 2 * 3 + 0 = 6, so (1, 0) goes to (8, 0).
    // Swapping the two would give 5.
    return {a * inner.a + c * inner.b, b * inner.a + d * inner.b,        a * inner.c + c * inner.d,
            b * inner.c + d * inner.d, a * inner.tx + c * inner.ty + tx, b * inner.tx + d * inner.ty + ty};
  }
  Transform inverse() const;  // of a transform that flattens, one whose results lie in no rectangle
};

struct Colour {
  u8 r = 255, g = 255, b = 255;

  constexpr Colour() = default;
  // Integers outside 0 to 255 wrap instead of being clamped: 256 becomes 0.
  constexpr Colour(Number auto r, Number auto g, Number auto b) : r(u8(r)), g(u8(g)), b(u8(b)) {}
  // 0xFF8000 gives 255, 128, 0; bits above the lowest 24 are ignored.
  static constexpr Colour hex(u32 rgb) { return {rgb >> 16 & 255, rgb >> 8 & 255, rgb & 255}; }
  constexpr bool operator==(const Colour&) const = default;
};

inline constexpr Colour kWhite{255, 255, 255}, kBlack{0, 0, 0}, kRed{255, 0, 0}, kGreen{0, 255, 0}, kBlue{0, 0, 255},
    kYellow{255, 255, 0};

// Anchors.
inline constexpr Vec kBottomLeft{0, 0}, kBottom{0.5, 0}, kBottomRight{1, 0}, kLeft{0, 0.5}, kCentre{0.5, 0.5},
    kRight{1, 0.5}, kTopLeft{0, 1}, kTop{0.5, 1}, kTopRight{1, 1};

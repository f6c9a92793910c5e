/*
 * Turns outlines into smooth pixels. The free functions build closed polygons in points; fill()
 * scales them to pixels, works out how much of each pixel they cover and hands that to blend(),
 * which mixes the colour in. stroke() and rim() only build outlines for fill(), while glow() works
 * out its cover from the distance to its centre and calls blend() itself. Later calls paint over
 * earlier ones.
 */
#include "host/stand_ins/canvas.h"

namespace standIns {
namespace {

constexpr float kTurn = 2 * M_PI;
constexpr int kScansPerRow = 4;

Vec ray(float turns) { return {std::cos(turns * kTurn), std::sin(turns * kTurn)}; }

void addCrossings(const Outline& shape, float y, std::vector<float>& crossings) {
  for (size_t i = 0; i < shape.size(); ++i) {
    const Vec a = shape[i], b = shape[i + 1 < shape.size() ? i + 1 : 0];
    // Counting an end on the scan line as above it makes a corner shared by two edges count once,
    // and skips level edges, which would divide by zero. A closed outline thus gives an even
    // number of crossings.
    if ((a.y <= y) != (b.y <= y)) crossings.push_back(a.x + (b.x - a.x) * (y - a.y) / (b.y - a.y));
  }
}

}  // namespace

Outline box(Rect rect, float radius) {
  if (rect.empty()) return {};
  radius = std::clamp(radius, 0.f, std::min(rect.width, rect.height) / 2);
  const Rect core = inset(rect, radius);
  const Vec corners[] = {{core.right(), core.top()}, {core.x, core.top()}, {core.x, core.y}, {core.right(), core.y}};
  const int steps = radius > 12 ? 12 : radius > 0 ? 5 : 1;
  Outline outline;
  for (int corner = 0; corner < 4; ++corner) {
    // Each corner sweeps a quarter turn from where the last one ended. Angles grow clockwise on
    // screen, as y points down, so the first corner is the lower right one.
    for (int i = 0; i <= steps; ++i) outline.push_back(corners[corner] + ray((corner + float(i) / steps) / 4) * radius);
  }
  return outline;
}

Outline oval(Vec centre, Vec radii) {
  const int steps = std::max(radii.x, radii.y) > 10 ? 48 : 16;
  Outline outline;
  for (int i = 0; i < steps; ++i) outline.push_back(centre + ray(float(i) / steps) * radii);
  return outline;
}

Outline disc(Vec centre, float radius) { return oval(centre, {radius, radius}); }

Outline star(Vec centre, float radius, int points, float waist) {
  Outline outline;
  for (int i = 0; i < 2 * points; ++i) {
    // The quarter turn taken off puts the first point straight up. With 5 points there are 10
    // corners, 36 degrees apart, that alternate between the full radius and the waist.
    outline.push_back(centre + ray(i / (2.f * points) - 0.25f) * (i % 2 ? radius * waist : radius));
  }
  return outline;
}

Rect inset(Rect rect, float by) { return {rect.x + by, rect.y + by, rect.width - 2 * by, rect.height - 2 * by}; }

Canvas::Canvas(Size size, int pixelsPerPoint)
    : width(size.width),
      height(size.height),
      all({}, size),
      scale_(pixelsPerPoint),
      pixels_(size.width * pixelsPerPoint, size.height * pixelsPerPoint) {}

void Canvas::blend(int x, int y, Tint tint, float cover) {
  u8* point = pixels_.at(x, y);
  const float over = tint.a * std::min(cover, 1.f), alpha = over + point[3] / 255.f * (1 - over);
  // Colours aren't premultiplied, so on a clear pixel the share is 1 even for half cover: the
  // colour is taken whole and only alpha is halved.
  const float share = alpha > 0 ? over / alpha : 1;
  // The detour by 256 keeps the cast above zero, so that negative steps round to the nearest too:
  // -3.7 becomes 252.8, then 252, then -4.
  point[0] += int((tint.r * 255 - point[0]) * share + 256.5f) - 256;
  point[1] += int((tint.g * 255 - point[1]) * share + 256.5f) - 256;
  point[2] += int((tint.b * 255 - point[2]) * share + 256.5f) - 256;
  point[3] = alpha * 255 + 0.5f;
}

// Crossings of shape and hole are sorted together and switch the cover on and off in turn, so a
// hole has to lie inside its shape.
void Canvas::fill(const Outline& shape, Wash wash, const Outline& hole) {
  if (shape.empty()) return;
  const auto [highest, lowest] =
      std::minmax_element(shape.begin(), shape.end(), [](Vec a, Vec b) { return a.y < b.y; });
  const float from = highest->y * scale_, to = lowest->y * scale_;
  std::vector<float> crossings, steps(pixels_.width + 2);  // by how much the cover changes at each point of a row
  for (int y = std::max(0.f, from); y < std::min<float>(to, pixels_.height); ++y) {
    int left = pixels_.width, right = 0;
    for (int scan = 0; scan < kScansPerRow; ++scan) {
      crossings.clear();
      for (const Outline* each : {&shape, &hole})
        addCrossings(*each, (y + (scan + 0.5f) / kScansPerRow) / scale_, crossings);
      std::sort(crossings.begin(), crossings.end());
      float change = 1.f / kScansPerRow;
      for (float crossing : crossings) {
        const float x = std::clamp<float>(crossing * scale_, 0, pixels_.width);
        const int whole = x;
        // A crossing splits its change between two pixels: at 3.25 pixel 3 gets three quarters of
        // it and pixel 4 the rest. At the right border this writes to width + 1, hence the two
        // spare entries.
        steps[whole] += change * (1 - (x - whole));
        steps[whole + 1] += change * (x - whole);
        left = std::min(left, whole), right = std::max(right, whole + 1);
        change = -change;
      }
    }
    const Tint tint = wash.top.towards(wash.bottom, std::clamp((y + 0.5f - from) / (to - from + 0.01f), 0.f, 1.f));
    float cover = 0;
    for (int x = left; x <= right; ++x) {
      // Taking each step out also clears the buffer for the next row.
      cover += std::exchange(steps[x], 0);
      if (cover > 0.004f && x < pixels_.width) blend(x, y, tint, cover);
    }
  }
}

void Canvas::stroke(const Outline& path, float thickness, Wash wash) {
  Outline shape(2 * path.size());
  for (size_t i = 0; i < path.size(); ++i) {
    const Vec along = path[std::min(i + 1, path.size() - 1)] - path[i ? i - 1 : 0];
    const Vec aside = Vec(-along.y, along.x) * (thickness / 2 / std::max(along.length(), 0.001f));
    shape[i] = path[i] + aside;
    // The second side is stored backwards, so the outline runs down one side of the path and
    // returns along the other.
    shape[shape.size() - 1 - i] = path[i] - aside;
  }
  fill(shape, wash);
}

void Canvas::rim(Rect rect, float radius, float thickness, Wash wash) {
  fill(box(rect, radius), wash, box(inset(rect, thickness), radius - thickness));
}

void Canvas::glow(Vec centre, Vec radii, Tint tint, float hollow) {
  centre = centre * scale_, radii = radii * scale_;
  const int left = std::max(0.f, centre.x - radii.x), right = std::min<float>(pixels_.width, centre.x + radii.x);
  for (int y = std::max(0.f, centre.y - radii.y); y < std::min<float>(pixels_.height, centre.y + radii.y); ++y) {
    for (int x = left; x < right; ++x) {
      const float dx = (x + 0.5f - centre.x) / radii.x, dy = (y + 0.5f - centre.y) / radii.y;
      // Falls from 1 at `hollow` to 0 at the rim, so `hollow` must stay below 1. At 0.5 the centre
      // is clear as well.
      const float near = 1 - std::abs(std::sqrt(dx * dx + dy * dy) - hollow) / (1 - hollow);
      if (near > 0) blend(x, y, tint, near * near * (3 - 2 * near));
    }
  }
}

}  // namespace standIns

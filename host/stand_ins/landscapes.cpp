// Backdrops. They stay calm and rather dark, since the game writes on them in light colours.
#include "host/stand_ins/painter.h"

namespace standIns {
namespace {

constexpr Tint kGrass = 0x5F7C48FF, kLeaves = 0x35603CFF, kEarth = 0x9A8A62FF, kRiver = 0x4C8494FF, kStone = 0x8C887AFF;

// A range of hills from edge to edge, solid down to `foot`.
void paintRange(Canvas& c, Dice& dice, float base, float rise, float foot, Wash wash) {
  // The rise also sets how wide the hills are; the floor of 8 keeps a flat range from dividing by
  // zero or turning into needles.
  const float phases[] = {dice(0, 6), dice(0, 6), dice(0, 6)}, span = std::max(rise, 8.f);
  // Starts with the lower right and lower left corners, so that the ridge, added from left to
  // right, closes the shape.
  Outline ridge{{c.width, foot}, {0, foot}};
  for (float x = 0; x < c.width + 4; x += 4) {
    const float peaks = 1 - std::abs(std::sin(x / span * 0.6f + phases[0]));
    const float swell = std::sin(x / span * 0.37f + phases[1]), crags = std::sin(x / span * 3.1f + phases[2]);
    // The shares add up to between 0 and 1.1, so the ridge never dips below `base` and peaks at
    // most a tenth above `rise`.
    ridge.push_back({x, base - rise * (0.3f + 0.5f * peaks + 0.25f * swell + 0.05f * crags)});
  }
  c.fill(ridge, wash);
}

void paintMeadow(Canvas& c, Dice& dice, Rect area, Tint ground) {
  c.fill(box(area), {ground.lighter(0.08f), ground.darker(0.12f)});
  // Takes x from 0 on, so the area has to start at the left edge, as those of the callers do.
  const auto anywhere = [&] { return Vec{dice(0, area.width), dice(area.y, area.top())}; };
  for (int i = 0; i < 24; ++i) {
    const float size = dice(0.06f, 0.16f) * area.width;
    c.glow(anywhere(), {size, size * 0.4f}, (i % 2 ? kEarth : ground.darker(0.4f)).faded(0.28f));
  }
  // One tuft for every 2400 square points: 480 x 320 gets 64.
  for (int i = area.width * area.height / 2400; i > 0; --i) {
    const Vec at = anywhere();
    c.fill({at + Vec(-3, 0), at + Vec(-4, -4), at + Vec(-1, -1), at + Vec(0, -6), at + Vec(1, -1), at + Vec(4, -4),
            at + Vec(3, 0)},
           (i % 3 ? ground.darker(0.3f) : ground.lighter(0.3f)).faded(0.5f));
  }
}

Outline meander(Vec from, Vec to, float swing, float phase) {
  // A unit vector across the course; the two ends must differ, or the length is zero.
  const Vec along = to - from, aside = Vec(-along.y, along.x) / along.length();
  Outline path;
  for (int i = 0; i <= 60; ++i) {
    const float share = i / 60.f;
    // Strays sideways by at most 1.3 times `swing`. The ends stray too, so callers put them
    // outside the picture.
    path.push_back(from + along * share + aside * swing * (std::sin(share * 8 + phase) + 0.3f * std::sin(share * 19)));
  }
  return path;
}

// Three strokes on one course, the widest first: for a width of 64 a bank of 83, the water, and a
// lighter middle of 32.
void paintRiver(Canvas& c, const Outline& course, float width) {
  c.stroke(course, width * 1.3f, kEarth.faded(0.6f));
  c.stroke(course, width, kRiver.darker(0.1f));
  c.stroke(course, width * 0.5f, kRiver.lighter(0.06f));
}

void paintWood(Canvas& c, Dice& dice, Rect area, int trees, float height) {
  for (int i = 0; i < trees; ++i) {
    // Feet move down the area with each tree, so nearer trees cover those behind them.
    const Vec foot(dice(area.x, area.right()), area.y + area.height * i / trees);
    // Every ninth tree, from the fifth on, gets the odd colour, and no dice are thrown for it. A
    // change here shifts all later throws, and with them the rest of the picture.
    const Tint leaves = i % 9 == 4 ? Tint(0xB87880FF) : kLeaves.towards(0x74904CFF, dice(0, 0.6f));
    paintTree(c, foot, height * dice(0.75f, 1.2f), leaves);
  }
}

void paintMountain(Canvas& c, Vec foot, float size) {
  const Vec peak = foot + Vec(0, -size);
  // The lower colour is mostly clear, which lets the mountain melt into the ground. The second
  // shape then shades the right flank.
  c.fill({foot + Vec(-size, 0), foot + Vec(-0.35f, -0.7f) * size, peak, foot + Vec(size, 0)}, {0x8E9682FF, 0x5F7C4840});
  c.fill({peak, foot + Vec(size, 0), foot + Vec(0.1f * size, 0), foot + Vec(0.2f, -0.5f) * size},
         {0x1E2C28A0, 0x1E2C2800});
}

void paintWall(Canvas& c, Rect face) {
  c.fill(box({face.x, face.top(), face.width, face.height * 0.3f}), {kShadow, kShadow.faded(0)});
  c.fill(box(face), lit(kStone.darker(0.2f), 0.15f));
  // Blocks of 16 with gaps of 10, each reaching 3 points into the wall. The last may jut out by up
  // to 6.
  for (float x = face.x; x < face.right() - 10; x += 26) c.fill(box({x, face.y - 9, 16, 12}), kStone);
}

}  // namespace

// All parts scale with `height`, and the highest crown ends at 0.96 of it. The trunk goes up to
// 0.4, where the lower crowns, painted later, hide its end.
void paintTree(Canvas& c, Vec foot, float height, Tint leaves) {
  c.fill(oval(foot, Vec(0.36f, 0.1f) * height), kShadow.faded(0.7f));
  c.stroke({foot, foot - Vec(0, height * 0.4f)}, height * 0.09f, 0x4A3424FF);
  for (Vec crown : {Vec{-0.17, -0.46}, {0.17, -0.48}, {0, -0.7}}) {
    c.fill(disc(foot + crown * height, height * 0.26f), lit(leaves, 0.16f));
  }
}

void paintScene(Canvas& c, const Subject& s) {
  Dice dice(s.seed);
  const Tint night = s.tintOr(0x22324AFF), dusk = Tint(0xD89860FF).towards(night, 0.15f);
  // The sky may stop at three quarters, since the first range has its base at 0.68 and is solid to
  // the bottom.
  c.fill(box({0, 0, c.width, c.height * 0.75f}), {night, dusk});
  const Vec sun(c.width * dice(0.68f, 0.85f), c.height * 0.46f);
  c.glow(sun, Vec(1, 1) * c.height * 0.4f, 0xFFD09050);
  c.fill(disc(sun, c.height * 0.07f), 0xFFE4B0E0);
  // From far to near: the base sinks from 0.68 to 1.01 of the height, the rise shrinks from 0.26
  // to 0.14, the rock darkens and the haze at its foot fades from 0.3 to 0. Each range covers the
  // foot of the one before.
  for (int range = 0; range < 4; ++range) {
    const Tint rock = dusk.towards(night.darker(0.45f), 0.45f + 0.18f * range);
    paintRange(c, dice, c.height * (0.68f + 0.11f * range), c.height * (0.26f - 0.04f * range), c.height,
               {rock, rock.towards(dusk, 0.3f - 0.1f * range)});
  }
}

void paintMap(Canvas& c, const Subject& s) {
  Dice dice(s.seed);
  paintMeadow(c, dice, c.all, s.tintOr(kGrass));
  // Sizes stop growing at a height of 900, where a unit is 56.25 points.
  const float unit = std::min(c.height, 900.f) / 16;
  c.stroke(meander({-20, c.height * dice(0.3f, 0.5f)}, {c.width + 20, c.height * dice(0.2f, 0.6f)}, unit, dice(0, 6)),
           unit * 0.35f, kEarth.faded(0.55f));
  // Comes after the road, so the water covers it where they cross.
  paintRiver(
      c, meander({-20, c.height * dice(0.6f, 0.85f)}, {c.width + 20, c.height * dice(0.7f, 0.95f)}, unit, dice(0, 6)),
      unit * 0.8f);
  // Each mountain stands a little lower than the last, from 0.06 to 0.21 of the height, and so in
  // front of it.
  for (int i = 0; i < 18; ++i) paintMountain(c, {dice(0, c.width), c.height * (0.06f + 0.009f * i)}, unit * dice(1, 2));
  for (int wood = 0; wood < 9; ++wood) {
    paintWood(c, dice, {dice(0, c.width), c.height * dice(0.25f, 0.55f), unit * 2.5f, unit}, 6, unit * 0.8f);
  }
}

void paintTown(Canvas& c, const Subject& s) {
  Dice dice(s.seed);
  const auto part = [&](float x, float y, float width, float height) {
    return Rect(x * c.width, y * c.height, width * c.width, height * c.height);
  };
  // The meadow covers the whole canvas first; sky and hills then hide its upper part, each layer
  // reaching lower than the one before.
  paintMeadow(c, dice, c.all, s.tintOr(kGrass));
  c.fill(box(part(0, 0, 1, 0.17f)), {0x7C98A0FF, 0xA8B49CFF});
  paintRange(c, dice, c.height * 0.16f, c.height * 0.1f, c.height * 0.2f, {0x5C7878FF, 0x7C9478FF});
  paintRange(c, dice, c.height * 0.2f, c.height * 0.07f, c.height * 0.24f, {0x44644CFF, kGrass.lighter(0.06f)});
  paintRiver(c, meander({-90, c.height * 0.27f}, {c.width * 0.11f, c.height * 1.08f}, 26, 1), 64);

  const Rect court = part(0.145f, 0.235f, 0.84f, 0.69f);
  c.fill(box(court), kEarth.faded(0.3f));
  for (int street = 0; street < 5; ++street) {
    const Rect paving = part(0.145f, 0.372f + 0.129f * street, 0.84f, 0.024f);
    c.fill(box(paving), Tint(0xB4A680FF).faded(0.75f));
    for (float x = paving.x; x < paving.right(); x += 34) c.fill(box({x, paving.y, 1.5f, paving.height}), 0x50442C38);
  }
  // Has to come before the rear wall, which hides the feet of these trees.
  paintWood(c, dice, part(0.15f, 0.2f, 0.85f, 0.03f), 40, 56);
  paintWall(c, {court.x, court.y - 14, court.width, 34});
  for (float x : {court.x - 10, court.right() - 10})
    c.fill(box({x, court.y - 22, 20, court.height + 40}), kStone.darker(0.1f));
  // The front wall follows the side walls because they run 18 points past the court, and it covers
  // their ends.
  paintWall(c, {court.x, court.top(), court.width, 40});
  paintWood(c, dice, part(0.1f, 0.26f, 0.028f, 0.4f), 16, 58);
  paintWood(c, dice, part(0.14f, 0.985f, 0.86f, 0.03f), 36, 60);
}

void paintField(Canvas& c, const Subject& s) {
  Dice dice(s.seed);
  const float horizon = c.height * 0.22f;
  const Tint ground = s.tintOr(0x6C7444FF);
  c.fill(box({0, 0, c.width, horizon}), {0x4C6478FF, 0xC0B08CFF});
  // Both ranges reach one point below the horizon, so no seam shows where the meadow begins.
  paintRange(c, dice, horizon, horizon * 0.7f, horizon + 1, {0x5C7078FF, 0x8C9484FF});
  paintRange(c, dice, horizon, horizon * 0.3f, horizon + 1, {0x40584CFF, 0x586C4CFF});
  paintMeadow(c, dice, {0, horizon, c.width, c.height - horizon}, ground);
  c.glow({c.width / 2, c.height * 0.58f}, {c.width * 0.62f, c.height * 0.33f}, kEarth.faded(0.6f));
  paintWood(c, dice, {0, horizon + 1, c.width, horizon * 0.1f}, 34, horizon * 0.2f);
}

// A lake or a sea; a small one is only the ripples on whatever lies below.
void paintWater(Canvas& c, const Subject& s) {
  Dice dice(s.seed);
  const bool large = c.width >= 200;
  if (large) c.fill(box(c.all), lit(s.tintOr(kRiver.darker(0.2f)), 0.12f));
  // A glow fades out towards its rim, so no hard edge shows against what lies below.
  if (!large) c.glow(c.all.centre(), c.all.centre(), s.tintOr(kRiver.lighter(0.1f)));
  for (int i = std::max(3.f, c.width * c.height / 4000); i > 0; --i) {
    // With the same seed the throws repeat for each number, so only this drift moves a ripple, by
    // up to 3 points. Adding `i` keeps the ripples out of step. On small pictures the margin holds
    // them to the middle 40 percent, before drift.
    const float margin = large ? 0 : 0.3f, drift = 3 * std::sin(s.number * 0.52f + i);
    const Vec at{c.width * dice(margin, 1 - margin) + drift, c.height * dice(margin, 1 - margin)};
    c.fill(oval(at, {dice(5, 12), 0.8f}), 0xE0F4FF60);
  }
}

}  // namespace standIns

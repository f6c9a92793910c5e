// What windows are made of, and which painter a kind has.
#include "host/stand_ins/painter.h"

namespace standIns {
namespace {

// Tints are written as RRGGBBAA, the order in which colourIn leaves a row's colour, so the E6 at
// the end of kHollow makes it about 90% opaque.
constexpr Tint kLacquer = 0x3A2D25FF, kHollow = 0x1E1712E6, kSlate = 0x3F6670FF, kGrey = 0x5E5A56FF;
constexpr Tint kPalette[] = {0x9A4632FF, 0x4A7456FF, 0x44648CFF, 0x94702EFF, 0x70507EFF, 0x3A7478FF};
// Values of Subject::number for buttons, tabs, icons and some plates. For an effect the same field
// counts frames instead.
constexpr int kPressed = 2, kDisabled = 3;
constexpr int kMostPointsPaintedFinely = 800 * 480;

float shortSide(const Canvas& c) { return std::min(c.width, c.height); }

// The largest square that fits, in the middle of the canvas: 100 by 60 gives {20, 0, 60, 60}.
Rect squareIn(const Canvas& c) {
  const float side = shortSide(c);
  return {(c.width - side) / 2, (c.height - side) / 2, side, side};
}

// Shapes are given in units of the radius round the middle, with y growing downwards. Words that
// match no branch paint nothing, so a new sign needs a branch here and an entry in isSign, which
// keeps it from being written as letters as well.
void paintSign(Canvas& c, std::string_view sign, float radius, Tint tint) {
  const Vec middle = c.all.centre();
  const auto line = [&](Outline path) {
    for (Vec& point : path) point = middle + point * radius;
    c.stroke(path, radius * 0.36f, tint);
  };
  if (sign == "★") {
    c.fill(star(middle, radius, 5, 0.5f), tint.darker(0.6f));
    c.fill(star(middle, radius * 0.82f, 5, 0.48f), lit(tint));
  }
  if (sign == "✓") line({{-0.8, 0}, {-0.3, 0.55}}), line({{-0.38, 0.68}, {0.8, -0.7}});
  if (sign == "×") line({{-0.62, -0.62}, {0.62, 0.62}}), line({{-0.62, 0.62}, {0.62, -0.62}});
  // The plus is the minus with an upright stroke added. This minus is the typographic one, so an
  // ASCII hyphen is no sign and gets written like other words.
  if (sign == "+" || sign == "−") line({{-0.8, 0}, {0.8, 0}});
  if (sign == "+") line({{0, -0.8}, {0, 0.8}});
}

void paintPanel(Canvas& c, const Subject& s) {
  const Tint tint = s.tintOr(kLacquer);
  // From a width of 800 on, a panel reaches the edges and has square corners. A smaller one leaves
  // 2 points free, which the two shadow rims below fill.
  const bool fillsScreen = c.width >= 800;
  const Rect body = inset(c.all, fillsScreen ? 0 : 2);
  const float radius = fillsScreen ? 0 : 8;
  for (float out : {2, 1}) c.rim(inset(body, -out), radius + out, 5, kShadow.faded(0.6f));
  c.fill(box(body, radius), {tint.lighter(0.04f), tint.darker(0.25f)});
  c.fill(box({body.x, body.y, body.width, std::min(46.f, c.height / 4)}, radius), {0x7A3424A0, 0x7A342400});
  c.rim(body, radius, 1.5f, {kGold.darker(0.15f), kGold.darker(0.4f)});
  const Rect corners = inset(body, 5.5f);
  // side picks a corner, and in points from there to the inside: {1, 0} is the upper right and
  // gives (-1, 1), so its ornament runs 14 points to the left and 14 down. The point at (3, 3)
  // pulls the slanting side in towards the corner.
  for (Vec side : {Vec{0, 0}, {0, 1}, {1, 0}, {1, 1}}) {
    const Vec at = corners.origin() + corners.size().corner() * side, in = Vec(1, 1) - side * 2;
    c.fill({at, at + in * Vec(14, 0), at + in * Vec(3, 3), at + in * Vec(0, 14)}, kGold.faded(0.8f));
  }
}

void paintPlate(Canvas& c, const Subject& s) {
  // Only stems that begin with "c" show a chosen state. On other plates a 2 behind the last "_" is
  // a mere number and must not light them up.
  const bool chosen = s.stem.starts_with('c') && s.number == kPressed;
  const Tint tint = s.tintOr(kHollow).lighter(chosen ? 0.15f : 0);
  c.fill(box(c.all, 4), {tint.darker(0.15f), tint.lighter(0.03f)});
  c.rim(c.all, 4, 1, {kGold.faded(chosen ? 0.9f : 0.3f), kGold.faded(chosen ? 0.9f : 0.45f)});
}

void paintFrame(Canvas& c, const Subject& s) {
  const Tint tint = s.tintOr(kGold);
  c.rim(c.all, 6, 6, tint.faded(0.25f));
  // The rim grows with the picture within limits: a short side of 60 gives 2 points, and from 90
  // on it stays at 3. The middle is left unpainted, so what lies behind a frame shows through.
  c.rim(inset(c.all, 1), 5, std::clamp(shortSide(c) / 30, 1.5f, 3.f), lit(tint, 0.15f));
}

void paintShade(Canvas& c, const Subject& s) {
  const Tint tint = s.tintOr(0x140F0CB8);
  const float radius = c.width >= 800 ? 0 : 6;
  c.fill(box(c.all, radius), tint);
  // The rim fades with the shade's own opacity, or a faint shade would stand in a strong gold
  // outline.
  if (radius > 0) c.rim(c.all, radius, 0.8f, kGold.faded(0.4f * tint.a));
}

void paintBanner(Canvas& c, const Subject& s) {
  // A hexagon whose left and right points lie at half the height. With a tip of 0, for banners 800
  // or wider, those points fall on the straight sides and the shape is a plain rectangle.
  const auto ribbon = [&](float in) -> Outline {
    const float tip = c.width >= 800 ? 0 : shortSide(c) * 0.4f, right = c.width - in, bottom = c.height - in;
    return {{in, c.height / 2},    {in + tip, in},        {right - tip, in},
            {right, c.height / 2}, {right - tip, bottom}, {in + tip, bottom}};
  };
  const Tint tint = s.tintOr(0x74301FFF);
  c.fill(ribbon(1), lit(tint, 0.12f));
  c.fill(ribbon(0), kGold.faded(0.8f * tint.a), ribbon(1.2f));
}

void paintLine(Canvas& c, const Subject& s) {
  // The longer side gives the direction. The thickness stays at 2.4 points or less however much
  // room there is, and the oval makes both ends taper: 200 by 10 gives radii of 100 and 1.2.
  const bool lies = c.width >= c.height;
  const Vec radii =
      lies ? Vec(c.width / 2, std::min(c.height / 2, 1.2f)) : Vec(std::min(c.width / 2, 1.2f), c.height / 2);
  c.fill(oval(c.all.centre(), radii), s.tintOr(kGold.faded(0.7f)));
}

void paintGroove(Canvas& c, const Subject& s) {
  const float radius = std::min(5.f, shortSide(c) / 2);
  c.fill(box(c.all, radius), s.tintOr(0x100C0AF0));
  c.rim(c.all, radius, 1, kGold.faded(0.55f));
}

void paintBar(Canvas& c, const Subject& s) {
  c.fill(box(c.all, 3), lit(s.tintOr(0xB8842CFF)));
  c.fill(box({1, 1, c.width - 2, c.height * 0.35f}, 2), 0xFFFFFF28);
}

void paintButton(Canvas& c, const Subject& s) {
  // A disabled button turns grey even if its row gives a colour, since the state has to show on
  // buttons of whatever colour.
  const Tint tint = s.number == kDisabled ? kGrey : s.tintOr(kSlate).darker(s.number == kPressed ? 0.3f : 0);
  // The body ends 2 points above the lower edge, while the shadow painted before it reaches that
  // edge and so shows as a strip beneath.
  const Rect body(1, 1, c.width - 2, c.height - 3);
  const float radius = std::min(8.f, shortSide(c) / 4);
  c.fill(box({0, 1, c.width, c.height - 1}, radius + 1), kShadow);
  c.fill(box(body, radius), {tint.lighter(0.1f), tint.darker(0.32f)});
  if (s.number != kPressed) c.fill(box({3, 3, c.width - 6, body.height * 0.42f}, radius - 2), {0xFFFFFF26, 0xFFFFFF06});
  c.rim(body, radius, 1.3f, lit(s.number == kDisabled ? kGrey.lighter(0.3f) : kGold, 0.3f));
}

void paintTab(Canvas& c, const Subject& s) {
  constexpr Tint kChosen = 0xA8742CFF;
  // Numbers below 2, among them the 0 of a name without a number, leave the tab unchosen. A chosen
  // tab takes kChosen outright, but if its row gives a colour it moves only a quarter of the way,
  // so that tabs of different colours stay distinct.
  const Tint tint = s.tintOr(0x4A3A2AFF).towards(kChosen, s.number < kPressed ? 0 : s.look.rgba ? 0.25f : 1);
  const Rect body(1, 1, c.width - 2, c.height + 10);  // its lower corners lie outside
  c.fill(box(body, 8), {tint.lighter(0.08f), tint.darker(0.35f)});
  c.rim(body, 8, 1.2f, {kGold, kGold.faded(0.2f)});
}

// Shared by icons, heads and items. A radius of half the width makes it round, a smaller one a
// square with soft corners. The edge is a 24th of the width, held between 1 and 3 points, so 48
// gives 2.
void paintMedallion(Canvas& c, Rect body, float radius, Tint tint) {
  const float edge = std::clamp(body.width / 24, 1.f, 3.f);
  c.fill(box({body.x, body.y + edge, body.width, body.height}, radius), kShadow);
  c.fill(box(body, radius), {tint.lighter(0.14f), tint.darker(0.42f)});
  c.glow(body.centre() - Vec(0, body.height * 0.2f), body.size().corner() * Vec(0.4f, 0.28f), 0xFFFFFF24);
  c.rim(body, radius, edge, lit(kGold, 0.3f));
  if (body.width > 36) c.rim(inset(body, edge * 2), radius - edge * 2, 0.7f, kGold.faded(0.35f));
}

void paintIcon(Canvas& c, const Subject& s) {
  const Rect body = inset(squareIn(c), shortSide(c) * 0.07f);
  paintMedallion(c, body, body.width / 2, s.ownTint().darker(s.number == kPressed ? 0.3f : 0));
  // Only signs come out here. Other words are left to drawWords, which in turn skips the signs of
  // icons.
  paintSign(c, s.words, body.width * 0.27f, kPaper);
}

void paintHead(Canvas& c, const Subject& s) {
  const Rect body = inset(squareIn(c), shortSide(c) * 0.06f);
  paintMedallion(c, body, body.width / 2, s.ownTint());
  // Words take the place of the head and shoulders painted below; drawWords puts them there later.
  if (!s.words.empty()) return;
  c.fill(disc(body.centre() - Vec(0, body.height * 0.13f), body.width * 0.15f), kPaper.faded(0.7f));
  c.fill(oval(body.centre() + Vec(0, body.height * 0.19f), Vec(0.26f, 0.15f) * body.width), kPaper.faded(0.7f));
}

void paintItem(Canvas& c, const Subject& s) {
  const Rect body = inset(squareIn(c), shortSide(c) * 0.06f);
  paintMedallion(c, body, body.width * 0.16f, s.ownTint());
  if (s.words.empty()) c.fill(star(body.centre(), body.width * 0.26f, 4, 0.5f), kPaper.faded(0.7f));
}

void paintMark(Canvas& c, const Subject& s) {
  // A sign is the whole mark, without a plate behind it. A star is golden and the others are the
  // colour of paper, unless the row says otherwise.
  if (isSign(s.words)) return paintSign(c, s.words, shortSide(c) / 2, s.tintOr(s.words == "★" ? 0xF0C040FF : kPaper));
  if (s.words.empty()) {
    return c.fill(star(c.all.centre(), std::min(shortSide(c) * 0.45f, 12.f), 4, 0.55f), lit(s.tintOr(kGold)));
  }
  const Tint tint = s.tintOr(kPalette[0]);
  // Marks clearly wider than high become plates, the others discs: 40 by 30 gets corners of 5, 30
  // by 30 a radius of 15.
  const float radius = c.width > c.height * 1.3f ? 5 : shortSide(c) / 2;
  c.fill(box(c.all, radius), lit(tint));
  c.rim(c.all, radius, 1, tint.lighter(0.55f));
}

void paintDot(Canvas& c, const Subject& s) {
  const Tint tint = s.tintOr(0xD83828FF);
  c.fill(disc(c.all.centre(), shortSide(c) * 0.46f), lit(tint, 0.15f));
  // An inset of 4% leaves 92% of the short side, just the width of the disc with its radius of
  // 46%. Translucent dots get no rim.
  if (tint.a == 1) c.rim(inset(squareIn(c), shortSide(c) * 0.04f), shortSide(c), 0.8f, kPaper.faded(0.8f));
}

void paintArrow(Canvas& c, const Subject& s) {
  // Empty words, or words that are none of these arrows, point to the right.
  const Vec ahead = s.words == "←" ? Vec(-1, 0) : s.words == "↑" ? Vec(0, -1) : s.words == "↓" ? Vec(0, 1) : Vec(1, 0);
  const auto dart = [&](float size) {
    Outline outline{{0.9, 0}, {-0.7, 0.9}, {-0.35, 0}, {-0.7, -0.9}};
    // Turns an outline that points right towards ahead, with the swapped vector as its sideways
    // axis. For some directions this mirrors the shape, which doesn't show because the dart is
    // symmetrical about its axis; a lopsided outline would come out reversed.
    for (Vec& p : outline) p = c.all.centre() + (ahead * p.x + Vec(ahead.y, ahead.x) * p.y) * shortSide(c) * size;
    return outline;
  };
  c.fill(dart(0.52f), kInk.faded(0.7f));
  c.fill(dart(0.41f), lit(s.tintOr(0xF4D890FF), 0.12f));
}

void paintEffect(Canvas& c, const Subject& s) {
  const Tint tint = s.tintOr(0xFFD870FF);
  // Drops the row's opacity, as the glows and sparks set their own.
  const Tint light(tint.r, tint.g, tint.b, 1);
  const Vec middle = c.all.centre();
  const bool streak = c.height < 16;
  if (streak) return c.glow(middle, middle, light);
  if (c.width < 2 * c.height && shortSide(c) < 200) {
    // The frame number makes the halo pulse between 0.2 and 0.4. Wide or large effects go without
    // it and show just their sparks.
    c.glow(middle, middle, light.faded(0.3f + 0.1f * std::sin(s.number * 0.8f)), 0.78f);
  }
  for (int spark = 0; spark < 5; ++spark) {
    // 1.257 is a fifth of a full turn, so the five sparks stand evenly round the middle. Every
    // frame moves them on by 0.21, about a sixth of the gap between two.
    const float angle = spark * 1.257f + s.number * 0.21f;
    const Vec at = middle + Vec(std::cos(angle), std::sin(angle)) * middle * 0.78f;
    c.fill(star(at, std::min(shortSide(c) * 0.1f, 7.f) * (1 - 0.2f * (spark % 3)), 4, 0.3f), light.lighter(0.5f));
  }
}

// For blanks, and for titles, whose words drawWords supplies.
void paintNothing(Canvas&, const Subject&) {}

using Paint = void (*)(Canvas&, const Subject&);
// Every kind needs exactly one entry: painted looks kinds up by value and calls each painter that
// matches, so the order is free but a second entry would paint over the first. The assertion below
// compares counts only and relies on Blank being the last of Kind.
constexpr std::pair<Kind, Paint> kPainters[] = {
    {Kind::Scene, paintScene},   {Kind::Map, paintMap},       {Kind::Town, paintTown},
    {Kind::Field, paintField},   {Kind::Water, paintWater},   {Kind::Building, paintBuilding},
    {Kind::Flag, paintFlag},     {Kind::Figure, paintFigure}, {Kind::Troop, paintTroop},
    {Kind::Panel, paintPanel},   {Kind::Plate, paintPlate},   {Kind::Frame, paintFrame},
    {Kind::Shade, paintShade},   {Kind::Banner, paintBanner}, {Kind::Line, paintLine},
    {Kind::Groove, paintGroove}, {Kind::Bar, paintBar},       {Kind::Button, paintButton},
    {Kind::Tab, paintTab},       {Kind::Icon, paintIcon},     {Kind::Head, paintHead},
    {Kind::Item, paintItem},     {Kind::Title, paintNothing}, {Kind::Mark, paintMark},
    {Kind::Dot, paintDot},       {Kind::Arrow, paintArrow},   {Kind::Effect, paintEffect},
    {Kind::Blank, paintNothing},
};
static_assert(std::size(kPainters) == size_t(Kind::Blank) + 1);

}  // namespace

Subject::Subject(std::string_view name, const Look& look)
    : look(look), kind(look.kind.value_or(Kind::Plate)), stem(stemOf(name)), words(look.words.value_or("")) {
  // Four characters at most keep the number small, and text that doesn't start with a number gives
  // 0: "tab_2" is 2, "tab_ok" is 0.
  if (const size_t last = stem.rfind('_'); last != stem.npos) number = std::atoi(stem.substr(last + 1, 4).c_str());
  // Only the part before the first "_" counts, so that frames and states share a colour. "ab_2"
  // gives 97 * 31 + 98 = 3105, and ownTint takes 3105 % 6 = 3, the fourth of the palette. Long
  // names wrap round, which is harmless for an unsigned number.
  for (char letter : stem.substr(0, stem.find('_'))) seed = seed * 31 + u8(letter);
}

Tint Subject::ownTint() const { return tintOr(kPalette[seed % std::size(kPalette)]); }

bool isSign(std::string_view words) {
  return words == "★" || words == "✓" || words == "×" || words == "+" || words == "−";
}

Pixels painted(const Subject& subject) {
  const auto [width, height] = std::pair(subject.look.width, subject.look.height);
  // Fine pictures have two pixels to a point, so their longer side must be at most half of what a
  // texture can hold. 800 by 480 is just within the limit on points.
  const bool fine = width * height <= kMostPointsPaintedFinely && std::max(width, height) <= Texture::kLargestSide / 2;
  Canvas canvas({width, height}, fine ? 2 : 1);
  for (auto [kind, paint] : kPainters) {
    if (kind == subject.kind) paint(canvas, subject);
  }
  return std::move(canvas).finish();
}

}  // namespace standIns

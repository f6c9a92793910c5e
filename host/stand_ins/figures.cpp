// Buildings, flags and people. Each is drawn on a square of 100 x 100 and fitted into its picture.
#include "host/stand_ins/painter.h"

namespace standIns {
namespace {

constexpr Tint kSkin = 0xE8C098FF, kSteel = 0xDCE0E4FF, kWood = 0x6A4628FF, kPlaster = 0xDCCCA4FF, kPillar = 0x963424FF,
               kStone = 0x98927EFF;
constexpr Tint kRoofs[] = {0x445664FF, 0x3C6058FF, 0x6C4A38FF, 0x4C4C60FF};

// Maps the 100 x 100 square to `area`, each axis by its own factor, so an area that isn't square
// stretches the drawing. Line widths and tree heights follow the vertical factor alone: in an area
// 60 high, a width of 2 becomes 1.2 points. It keeps a reference to the canvas, which must outlive
// it.
class Sketch {
 public:
  Sketch(Canvas& canvas, Rect area) : canvas_(canvas), area_(area) {}

  void shape(Outline outline, Wash wash) { canvas_.fill(fitted(std::move(outline)), wash); }
  void block(Rect rect, Wash wash) { shape(box(rect), wash); }
  // Centre and radii are scaled before oval() is called, not its points after, so the number of
  // corners suits the size as drawn.
  void blob(Vec centre, Vec radii, Wash wash) { canvas_.fill(oval(place(centre), radii * unit()), wash); }
  void line(Outline path, float width, Wash wash) { canvas_.stroke(fitted(std::move(path)), width * unit().y, wash); }
  void tree(Vec foot, float height) { paintTree(canvas_, place(foot), height * unit().y, 0x3C6C40FF); }

 private:
  Vec unit() const { return area_.size().corner() / 100; }
  Vec place(Vec point) const { return area_.origin() + point * unit(); }
  Outline fitted(Outline outline) const {
    for (Vec& point : outline) point = place(point);
    return outline;
  }

  Canvas& canvas_;
  Rect area_;
};

// As large as fits, standing on the picture's lower edge.
Rect standing(const Canvas& c, float widthToHeight) {
  // The tighter side decides. On 200 x 100 with a ratio of 1.4 the result is 140 x 100, starting
  // at x 30; on 100 x 200 with 0.9 it is 100 wide, 111 high and leaves the top empty.
  const float height = std::min(c.height, c.width / widthToHeight), width = height * widthToHeight;
  return {(c.width - width) / 2, c.height - height, width, height};
}

// ---- Buildings

void roof(Sketch& k, float middle, float half, float ridge, float eaves, Tint tiles) {
  const float rise = eaves - ridge;
  Outline outline;
  // The right half from ridge to eaves, as shares of `half` and `rise`. The fourth point is the
  // farthest out yet lies higher than the last, which turns the corner up: in hall() it lands at
  // 94, 49 with the eaves at 59.
  const Vec side[] = {{0.55, 0}, {0.66, 0.42}, {0.82, 0.68}, {1, 0.66}, {0.9, 0.95}, {0.75, 1}};
  for (Vec p : side) outline.push_back({middle + p.x * half, ridge + p.y * rise});
  // The mirrored half is added from the eaves upwards, or the outline would cross itself. The
  // index has to be signed, as the loop ends at -1.
  for (int i = std::size(side) - 1; i >= 0; --i)
    outline.push_back({middle - side[i].x * half, ridge + side[i].y * rise});
  k.shape(outline, lit(tiles, 0.18f));
  // The outermost ribs reach 0.48 of `half` at the ridge and 0.72 at the eaves, just inside the
  // tiles' 0.55 and 0.75.
  for (int rib = -4; rib <= 4; ++rib) {
    k.line({{middle + rib * half * 0.12f, ridge}, {middle + rib * half * 0.18f, eaves}}, 0.6f,
           tiles.darker(0.4f).faded(0.5f));
  }
  k.line({{middle - half * 0.62f, ridge - 2.5f},
          {middle - half * 0.5f, ridge},
          {middle + half * 0.5f, ridge},
          {middle + half * 0.62f, ridge - 2.5f}},
         2.2f, tiles.lighter(0.4f));
}

// Painted from back to front: wall, pillars, door, then the roof. The wall starts one unit above
// the eaves so that no gap shows, and the roof, painted last, hides that strip.
void storey(Sketch& k, float middle, float half, float ridge, float eaves, float floor, Tint tiles) {
  const float wall = half * 0.7f, high = floor - eaves;
  k.block({middle - wall, eaves - 1, 2 * wall, high + 1}, {kPlaster.darker(0.45f), kPlaster});
  for (float x : {-1.f, -0.4f, 0.4f, 1.f}) k.block({middle + x * wall - 1, eaves, 2, high}, kPillar);
  k.block({middle - wall * 0.22f, eaves + high * 0.3f, wall * 0.44f, high * 0.7f}, 0x3A2018FF);
  roof(k, middle, half, ridge, eaves, tiles);
}

void terrace(Sketch& k) {
  k.blob({50, 82}, {50, 11}, kShadow);
  k.shape({{13, 76}, {87, 76}, {92, 85}, {8, 85}}, lit(kStone));
}

void hall(Sketch& k, Tint tiles) {
  // The tree comes first so that the house stands in front of it.
  k.tree({88, 76}, 44);
  terrace(k);
  storey(k, 50, 44, 30, 59, 78, tiles);
}

void twoStoreys(Sketch& k, Tint tiles) {
  // The lower storey must come first: the upper one has its floor at 40, one unit below the lower
  // ridge at 39, and so covers the joint.
  terrace(k);
  storey(k, 50, 44, 39, 60, 78, tiles);
  storey(k, 50, 30, 12, 30, 40, tiles);
}

void courtyard(Sketch& k, Tint tiles) {
  k.tree({14, 62}, 42);
  terrace(k);
  storey(k, 56, 36, 26, 58, 76, tiles);
  storey(k, 22, 19, 56, 69, 81, tiles);
}

void pagoda(Sketch& k, Tint tiles) {
  terrace(k);
  // Storeys go from the bottom up for the same overlap of one unit: floor 49 over ridge 48, then
  // floor 29 over ridge 28.
  storey(k, 50, 32, 48, 63, 78, tiles);
  storey(k, 50, 25, 28, 41, 49, tiles);
  storey(k, 50, 18, 8, 21, 29, tiles);
  k.line({{50, 0}, {50, 8}}, 2, kGold);
}

void gate(Sketch& k, Tint tiles) {
  k.blob({50, 84}, {50, 10}, kShadow);
  k.shape({{7, 56}, {93, 56}, {97, 87}, {3, 87}}, lit(kStone.darker(0.15f)));
  // Nine blocks, from 7 to 87. The last ends at 93, flush with the wall's top edge, and each sinks
  // one unit into the wall.
  for (int x = 7; x < 90; x += 10) k.block({x, 51, 6, 6}, kStone);
  k.shape(box({42, 65, 16, 22}, 5), 0x3A2018FF);
  storey(k, 50, 40, 27, 44, 56, tiles);
  storey(k, 50, 28, 5, 20, 28, tiles);
}

void farm(Sketch& k, Tint) {
  k.shape({{14, 40}, {86, 40}, {98, 86}, {2, 86}}, lit(0x74582EFF, 0.1f));
  // The ends of the furrows move out by 0.26 for each unit down, which is the slant of the field's
  // sides, so they keep an even margin. Those at 46, 53 and 60 take the first colour, the lower
  // three the second.
  for (float y = 46; y < 84; y += 7)
    k.line({{27 - y * 0.26f, y}, {73 + y * 0.26f, y}}, 3.4f, y < 62 ? 0x5C8038FF : 0xB09C3CFF);
  storey(k, 72, 18, 18, 32, 43, 0x9A7C3CFF);
}

void camp(Sketch& k, Tint) {
  k.blob({50, 78}, {50, 15}, 0x7C6A48C0);
  // The two rear tents come before the larger one in front, which overlaps them. For that one the
  // eaves come to 61.6 and the peak to 33.6.
  for (auto [x, foot, half] : {std::array{24.f, 70.f, 21.f}, {78.f, 70.f, 20.f}, {50.f, 84.f, 28.f}}) {
    const float eaves = foot - half * 0.8f, peak = foot - half * 1.8f;
    k.block({x - half * 0.85f, eaves, half * 1.7f, half * 0.8f}, {kPlaster.darker(0.4f), kPlaster});
    k.shape({{x - half, eaves + 2}, {x, peak}, {x + half, eaves + 2}}, lit(0x84402CFF));
    k.shape({{x - half * 0.22f, foot}, {x, eaves + 3}, {x + half * 0.22f, foot}}, 0x3A2018FF);
    k.line({{x, peak}, {x, peak - 14}}, 1.2f, kWood);
    k.shape({{x, peak - 14}, {x + 11, peak - 10}, {x, peak - 6}}, 0xD8A838FF);
  }
}

// ---- People, who look to the left

void soldier(Sketch& k, Vec at, Tint coat) {
  // `at` is the neck: the coat hangs 36 units below it, and head and helmet rise above it.
  k.shape({at + Vec(-12, 0), at + Vec(12, 0), at + Vec(17, 36), at + Vec(-17, 36)}, lit(coat));
  k.line({at + Vec(-14, 20), at + Vec(14, 20)}, 4, kInk.faded(0.7f));
  k.blob(at + Vec(-1, -10), {11, 11}, kSkin);
  k.shape(
      {at + Vec(-13, -12), at + Vec(-9, -23), at + Vec(0, -27), at + Vec(10, -22), at + Vec(14, -3), at + Vec(5, -12)},
      lit(coat.darker(0.4f)));
  k.blob(at + Vec(2, -29), {4, 5}, 0xE04030FF);
}

void legs(Sketch& k, float stride) {
  // Both feet move outwards with the stride: at 0 they stand 9 units from the middle, at 6 they
  // stand 15. The coat has to be painted later to hide the hips.
  for (float side : {-1, 1}) k.line({{55 + side * 7, 72}, {55 + side * (9 + stride), 94}}, 9, 0x2C241EFF);
}

void spear(Sketch& k, Vec butt, Vec tip) {
  k.line({butt, tip}, 3.5f, kWood.lighter(0.2f));
  k.line({tip + (butt - tip) * 0.22f, tip}, 5.5f, kSteel);
}

void footman(Sketch& k, Tint coat, float swing) {
  legs(k, swing * 6);
  // The swing lowers the spear into a thrust. At 0 it runs from 42, 88 up to 24, 4; at 1 from 72,
  // 62 to 2, 44, nearly level. Soldier and shield come later and cover the shaft.
  spear(k, {42 + swing * 30, 88 - swing * 26}, {24 - swing * 22, 4 + swing * 40});
  soldier(k, {55, 40}, coat);
  k.blob({40, 62}, {12, 16}, kGold);
  k.blob({40, 62}, {9, 13}, lit(coat.darker(0.3f)));
}

void archer(Sketch& k, Tint coat, float swing) {
  legs(k, 3);
  soldier(k, {55, 40}, coat);
  k.line({{34, 20}, {22, 34}, {18, 50}, {22, 66}, {34, 80}}, 4.5f, 0xD8B068FF);
  // The middle of the string goes from 38 to 52 with the swing. At full draw it meets the tail of
  // the arrow, which doesn't move.
  k.line({{34, 20}, {38 + swing * 14, 50}, {34, 80}}, 1.5f, kPaper);
  k.line({{8, 50}, {52, 50}}, 2.5f, kSteel);
}

void horse(Sketch& k, Tint coat, float swing) {
  // Fore and hind legs spread apart with the swing. Their upper ends lie within the body, which is
  // painted over them.
  for (float x : {32, 42, 70, 80}) k.line({{x, 72}, {x + (x < 50 ? -10 : 10) * swing, 96}}, 6, coat.darker(0.4f));
  k.line({{84, 60}, {94, 66}, {96, 84}}, 6, kInk);
  k.blob({56, 68}, {31, 14}, lit(coat));
  k.shape({{42, 60}, {24, 34}, {16, 36}, {2, 54}, {8, 59}, {19, 52}, {28, 76}}, lit(coat));
}

void rider(Sketch& k, Tint coat, float swing) {
  // The tint goes to the man's coat here; the horse gets a fixed brown.
  horse(k, 0x6A4028FF, swing);
  soldier(k, {57, 33}, coat);
  spear(k, {84, 58}, {10 - swing * 10, 12 + swing * 26});
}

void catapult(Sketch& k, Tint coat, float swing) {
  // The arm turns about its lower end at 26, 66, while the cup goes from 88, 26 at rest to 28, 12
  // at full swing.
  const Vec cup(88 - swing * 60, 26 - swing * 14);
  k.shape({{30, 74}, {48, 36}, {66, 74}}, lit(coat));
  k.line({{26, 66}, cup}, 6, kWood.lighter(0.3f));
  k.blob(cup, {9, 9}, lit(kStone));
  k.block({10, 70, 80, 10}, lit(kWood));
  for (float x : {26, 74}) k.blob({x, 84}, {12, 12}, kInk), k.blob({x, 84}, {7, 7}, kWood.lighter(0.3f));
}

void adviser(Sketch& k, Tint coat, float swing) {
  k.shape({{45, 38}, {65, 38}, {76, 94}, {34, 94}}, lit(coat));
  k.line({{46, 40}, {58, 60}, {56, 94}}, 3, kPaper);
  k.blob({54, 29}, {11, 11}, kSkin);
  k.shape({{43, 24}, {47, 6}, {63, 6}, {67, 28}}, kInk.lighter(0.1f));
  // Only the two outer corners follow the swing; the two near the body stay.
  k.shape({{42, 64}, {16 - swing * 10, 48}, {22, 34 - swing * 10}, {36, 34}}, kPaper);
}

}  // namespace

void paintBuilding(Canvas& c, const Subject& s) {
  using Plan = void (*)(Sketch&, Tint);
  constexpr Plan kUsual[] = {hall, twoStoreys, courtyard};
  constexpr std::pair<const char*, Plan> kByLetter[] = {{"城", gate},   {"关", gate}, {"塔", pagoda},
                                                        {"楼", pagoda}, {"田", farm}, {"营", camp},
                                                        {"寨", camp},   {"校", camp}, {"猎", camp}};
  Plan plan = kUsual[s.seed % std::size(kUsual)];
  // There is no early exit, so the last match in the table wins: a subject that mentions both 城
  // and 营 becomes a camp.
  for (auto [letter, special] : kByLetter) plan = s.mentions(letter) ? special : plan;
  Sketch sketch(c, standing(c, std::clamp(c.width / c.height, 0.9f, 1.4f)));
  // The same seed picks plan and roof, by remainders of 3 and 4, which gives 12 pairings. Farm and
  // camp ignore the tint.
  plan(sketch, s.tintOr(kRoofs[s.seed % std::size(kRoofs)]).lighter(s.number == 2 ? 0.25f : 0));
}

void paintFlag(Canvas& c, const Subject& s) {
  Sketch k(c, c.all);
  // A wide one is nearly all cloth, for the game writes on it.
  const float depth = c.height > c.width * 1.2f ? 48 : 84, wave = 4 * std::sin(s.number * 0.36f);
  // The edge at the pole stays still while the middle and the free end move opposite ways, which
  // makes a ripple. The trims below pick corners by index, so the order matters: 0 to 2 are the
  // top edge, 3 the notch, 4 to 6 the bottom.
  const Outline cloth{
      {8, 4},        {52, 6 + wave}, {99, 6 - wave}, {86, 4 + depth / 2}, {99, depth - wave}, {52, depth + 2 + wave},
      {8, depth + 2}};
  k.shape(cloth, lit(s.tintOr(0xB03828FF), 0.12f));
  k.line({cloth[0], cloth[1], cloth[2]}, 4, kGold);
  k.line({cloth[4], cloth[5], cloth[6]}, 4, kGold);
  // Goes straight to the canvas, so the pole stays 2 points thick whatever the size of the
  // picture.
  c.stroke({{c.width * 0.07f, 0}, {c.width * 0.07f, c.height}}, 2, kGold.darker(0.3f));
}

void paintFigure(Canvas& c, const Subject& s) {
  // The narrow area squeezes widths to 0.62 of heights. Round parts are therefore drawn too wide:
  // the face, 15 by 10, comes out as 9.3 by 10.
  Sketch k(c, standing(c, 0.62f));
  const Tint robe = s.ownTint();
  k.blob({50, 96}, {42, 4}, kShadow);
  k.shape({{34, 30}, {66, 30}, {82, 96}, {18, 96}}, lit(robe));
  k.shape({{34, 30}, {20, 38}, {6, 68}, {34, 72}, {50, 56}, {66, 72}, {94, 68}, {80, 38}, {66, 30}},
          lit(robe.lighter(0.1f)));
  k.line({{38, 30}, {54, 46}}, 2.2f, kPaper);
  k.line({{62, 30}, {42, 50}}, 2.2f, kPaper);
  k.block({32, 52, 36, 4}, kGold);
  // The face covers most of this oval and leaves a rim of hair.
  k.blob({50, 17}, {18, 11}, kInk);
  k.blob({50, 21}, {15, 10}, lit(kSkin, 0.08f));
  k.blob({50, 5}, {8, 4.5f}, kInk);
  k.line({{34, 6}, {66, 6}}, 1.2f, kGold);
}

void paintTroop(Canvas& c, const Subject& s) {
  using Arm = void (*)(Sketch&, Tint, float);
  constexpr std::pair<const char*, Arm> kByLetter[] = {
      {"弓", archer}, {"骑", rider}, {"马", horse}, {"车", catapult}, {"谋", adviser}};
  Arm arm = footman;
  for (auto [letter, special] : kByLetter) arm = s.mentions(letter) ? special : arm;
  // Some frames are mostly empty, with the troop at their right edge.
  Sketch sketch(c, s.look.down ? Rect{c.width - 73, c.height * *s.look.down - 60, 60, 60}
                               : standing(c, std::clamp(c.width / c.height, 0.8f, 1.1f)));
  sketch.blob({54, 94}, {34, 6}, kShadow);
  // Numbers up to 1 are the pose at rest. The absolute value keeps the swing within 0 to 1, as the
  // poses expect: 3 gives 0.93, 4 gives 0.97 and 6 is almost back at 0.14.
  arm(sketch, s.ownTint(), std::abs(std::sin(std::max(s.number - 1, 0) * 0.6f)));
}

}  // namespace standIns

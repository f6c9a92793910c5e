/*
 * Builds a general's troop as it stands on the battlefield, and its flag. troopFigures reads the
 * soldier's record, lets the fill type decide between places in ranks and one large figure, and
 * hangs the figures on an empty sprite. troopFlag picks the picture and the letter's place from
 * the general's quality and from whether the soldier is elite.
 */
#include "ui/generals/troop_figures.h"

#include "ui/data_tools.h"
#include "ui/kit/pieces.h"
#include "ui/sys_tools.h"

namespace {

constexpr int kFigures = 9, kMiddleFigure = 4;

// Relies on the three single kinds standing next to each other in Fill.
bool isSingle(int fill) { return fill >= Fill::kSingle && fill <= Fill::kSingleWide; }

// Figures 0 to 8 make three rows of three. Figure 5 in slanted ranks is row 1, column 2, with a
// shift of 6: (62, 21) on the left, (74, 21) on the right.
Vec placeInRanks(int fill, int figure, bool left) {
  constexpr int kStagger[] = {0, 12, 6};
  const int row = figure / 3, column = figure % 3;
  const int y = 42 - 21 * row;
  if (fill != Fill::kSlantedRanks && fill != Fill::kStaggeredRanks) return {0, y};
  const int shift = fill == Fill::kSlantedRanks ? 6 * row : kStagger[row];
  return {34 * column + (left ? -shift : shift), y};
}

// The large pictures have margins of their own, which these places make up for.
Vec placeOfSingle(int fill, int soldierType, const std::string& file, bool left) {
  // The order of the cases matters: an elite soldier has this place whatever its fill type, and
  // the small kinds are caught before the tall ones.
  if (isEliteSoldier(soldierType)) return {-40, 110};
  const int forwards = left ? 1 : -1;
  const bool small = soldierType == 172 || soldierType == 103;
  if (fill == Fill::kSingleWide) return {20 * forwards, small ? 21 : 40};
  if (small) return {left ? 28 : 40, 21};
  if (fill == Fill::kSingleTall) {
    const bool huge = soldierType == 315 || soldierType == 179;
    return {huge ? (left ? 180 : -160) : 80 * forwards, 110};
  }
  if (file == "ZC001") return {-10 * forwards, 80};
  if (file == "ZC002") return {-5 * forwards, 85};
  return {0, 90};
}

struct FlagLook {
  const char* picture;
  Vec letterAt;
};

FlagLook flagLook(int quality, bool elite, bool left) {
  constexpr int kOrange = 5;
  constexpr FlagLook kLooks[][2] = {
      {{"d375.png", {19, 14}}, {"d376.png", {12, 14}}},
      {{"d1012.png", {31, 28}}, {"d1013.png", {15, 28}}},
      {{"d1256.png", {35, 25}}, {"d1257.png", {19, 25}}},
      {{"d1332.png", {31, 21}}, {"d1333.png", {24, 20}}},
  };
  // Elite goes before quality. Quality 6 without it, on the right, takes d1257.png with the letter
  // at (19, 25).
  return kLooks[elite ? 3 : quality > kOrange ? 2 : quality == kOrange ? 1 : 0][left ? 0 : 1];
}

}  // namespace

bool isEliteSoldier(int soldierType) {
  return bool(
      CCDataTools::getXMLRootData(XML_NAME::EliteForce).children("EliteForce").find("connectSoldier", soldierType));
}

Sprite* troopFigures(int soldierType, bool left) {
  const XmlRecord soldier = CCDataTools::getSoldierInfo(soldierType);
  const std::string file = soldier.text("file");
  const int fill = soldier.integer("fillType");
  auto* troop = make<Sprite>();
  for (int i = 0; i < kFigures; ++i) {
    const Vec at = isSingle(fill) ? placeOfSingle(fill, soldierType, file, left) : placeInRanks(fill, i, left);
    Sprite* figure = picture(troop, file + "_1_01.png", at, kTopLeft);
    figure->setTag(i);
    figure->setFlipX(left);
    figure->setUserObject(figure->frame());  // how it stands between animations
    // A single soldier still gets nine children, all at one place, so the tags are the same for
    // each fill type; just the middle one is seen.
    if (isSingle(fill) && i != kMiddleFigure) figure->setOpacity(0);
  }
  return troop;
}

Sprite* troopFlag(int generalId, int soldierType, const std::string& name, bool left) {
  const XmlRecord general = CCDataTools::getGeneralInfo(generalId);
  const int quality = general.integer("qualityType");
  const FlagLook look = flagLook(quality, isEliteSoldier(soldierType), left);
  Sprite* flag = spriteOf(look.picture);
  label(flag, CCGameSysTools::subStr(name.empty() ? general.text("name") : name, 0, 1), look.letterAt, 12,
        qualityColour(quality));
  return flag;
}

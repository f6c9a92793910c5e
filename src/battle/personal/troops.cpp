// The two sides on the field: their figures, flags and buff effects.

#include "battle/personal/battle_layer.h"
#include "battle/personal/effect_tables.h"
#include "ui/data_tools.h"
#include "ui/kit/kit.h"
#include "ui/sys_tools.h"

namespace battle {
namespace {

using Field = CCPersonerBattleLayer;

// The "fillType" of a kind of soldiers: nine figures in ranks, or a single large one.
enum Fill { kSlantedRanks = 1, kStaggeredRanks, kSingle, kSingleTall, kSingleWide };

constexpr int kMiddleFigure = 4;

bool isSingle(int fill) { return fill >= kSingle && fill <= kSingleWide; }

Vec placeInRanks(int fill, int figure, bool left) {
  constexpr int kStagger[] = {0, 12, 6};
  const int row = figure / 3, column = figure % 3;
  const int y = 42 - 21 * row;
  if (fill != kSlantedRanks && fill != kStaggeredRanks) return {0, y};
  const int shift = fill == kSlantedRanks ? 6 * row : kStagger[row];
  return {34 * column + (left ? -shift : shift), y};
}

// The large pictures have margins of their own, which these places make up for.
Vec placeOfSingle(int fill, int soldierType, const std::string& file, bool left) {
  if (Field::getIsEliteForce(soldierType)) return {-40, 110};
  const int forwards = left ? 1 : -1;
  const bool small = soldierType == 172 || soldierType == 103;
  if (fill == kSingleWide) return {20 * forwards, small ? 21 : 40};
  if (small) return {left ? 28 : 40, 21};
  if (fill == kSingleTall) {
    const bool huge = soldierType == 315 || soldierType == 179;
    return {huge ? (left ? 180 : -160) : 80 * forwards, 110};
  }
  if (file == "ZC001") return {-10 * forwards, 80};
  if (file == "ZC002") return {-5 * forwards, 85};
  return {0, 90};
}

Vec placeOfTroop(int position, int fill, bool left) {
  const int row = (position - 1) / 3, column = (position - 1) % 3;
  const int inwards = 117 * column - 12 * row;
  const int raise = fill == kSingleTall ? 30 : fill == kSingleWide ? 40 : 0;
  return {left ? 16 + inwards : 610 - inwards, 285 - 79 * row + raise};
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
  return kLooks[elite ? 3 : quality > kOrange ? 2 : quality == kOrange ? 1 : 0][left ? 0 : 1];
}

}  // namespace

bool CCPersonerBattleLayer::getIsEliteForce(int soldierType) {
  return bool(
      CCDataTools::getXMLRootData(XML_NAME::EliteForce).children("EliteForce").find("connectSoldier", soldierType));
}

Sprite* CCPersonerBattleLayer::getFZ(int soldierType, bool left) {
  const XmlRecord soldier = CCDataTools::getSoldierInfo(soldierType);
  const std::string file = soldier.text("file");
  const int fill = soldier.integer("fillType");
  auto* troop = make<Sprite>();
  for (int i = 0; i < kFiguresOfATroop; ++i) {
    const Vec at = isSingle(fill) ? placeOfSingle(fill, soldierType, file, left) : placeInRanks(fill, i, left);
    Sprite* figure = picture(troop, file + "_1_01.png", at, kTopLeft);
    figure->setTag(i);
    figure->setFlipX(left);
    figure->setUserObject(figure->frame());  // how it stands between animations
    if (isSingle(fill) && i != kMiddleFigure) figure->setOpacity(0);
  }
  return troop;
}

Sprite* CCPersonerBattleLayer::createFlag(int generalId, int soldierType, const std::string& name, bool left) {
  const XmlRecord general = CCDataTools::getGeneralInfo(generalId);
  const int quality = general.integer("qualityType");
  const FlagLook look = flagLook(quality, getIsEliteForce(soldierType), left);
  Sprite* flag = spriteOf(look.picture);
  label(flag, CCGameSysTools::subStr(name.empty() ? general.text("name") : name, 0, 1), look.letterAt, 12,
        qualityColour(quality));
  return flag;
}

Sprite* Field::Troop::buffSprite(int type) const {
  auto found = buffSprites.find(type);
  return found == buffSprites.end() ? nullptr : found->second;
}

Field::Troop CCPersonerBattleLayer::place(bool left, int position) {
  const int i = position - 1;
  auto of = [left](auto& ofLeft, auto& ofRight) -> auto& { return left ? ofLeft : ofRight; };
  return {left,
          position,
          of(leftGenerals, rightGenerals)[i],
          of(leftSoldiers, rightSoldiers)[i],
          of(leftMaxSoldiers, rightMaxSoldiers)[i],
          of(leftMorale, rightMorale)[i],
          of(leftSoldierSteps, rightSoldierSteps)[i],
          of(leftHomes_, rightHomes_)[i],
          of(leftTouchRects, rightTouchRects)[i],
          of(generalBuffLeft, generalBuffRight)[i]};
}

std::optional<Field::Troop> CCPersonerBattleLayer::troop(bool left, int position) {
  if (!isBattlePosition(position) || !place(left, position).sprite) return std::nullopt;
  return place(left, position);
}

std::optional<Field::Troop> CCPersonerBattleLayer::target(Round round, int index) {
  return index >= 0 && index < round->targets() ? troop(round->isLeft(), round->targetPos[index]) : std::nullopt;
}

// Of two generals in one place the first counts.
const GeneralInfo* CCPersonerBattleLayer::generalAt(bool left, int position) const {
  for (const GeneralInfo& general : battleData->generals(left)) {
    if (general.position == position) return &general;
  }
  return nullptr;
}

void CCPersonerBattleLayer::buildField() {
  generalBuffLeft.clear();
  generalBuffRight.clear();
  for (bool left : {true, false}) {
    for (const GeneralInfo& general : battleData->generals(left)) {
      if (isBattlePosition(general.position) && !troop(left, general.position)) addTroop(general, left);
    }
  }
}

void CCPersonerBattleLayer::addTroop(const GeneralInfo& general, bool left) {
  const Troop troop = place(left, general.position);
  const int fill = CCDataTools::getSoldierInfo(general.soldierType).integer("fillType");
  troop.soldiers = general.soldiers;
  troop.maxSoldiers = general.maxSoldiers;
  troop.steps = soldierSteps(general.maxSoldiers);
  troop.home = placeOfTroop(general.position, fill, left);
  troop.touchRect = Rect((troop.home - Vec(0, 62)) * screenScale(), Size(160 * screenScale().x, 62 * screenScale().y));

  troop.sprite = add(getFZ(general.soldierType, left), troop.home, 0, soldierTagBase + general.soldierType);
  troop.sprite->setAnchor(kTopLeft);
  Sprite* flag = createFlag(general.configId(), general.soldierType, general.name, left);
  troop.sprite->add(flag, {left ? 77 : 92, flag->height() / 2 + (fill == kSingleTall ? 15 : 0)}, 0, flagTag);

  for (const auto& [type, used] : usedBuffTypes) {
    const std::string effect = buffEffectName(type);
    if (effect.empty()) continue;
    Sprite* buff = add(make<Sprite>(), troop.home + (type == kMoraleAura ? Vec(80, -20) : Vec(left ? 80 : 88, 20)));
    buff->runAction(createBufferAction(effect, type));
    setBuffShown(buff, false);
    troop.buffSprites[type] = buff;
  }
  updateSoldierNums(left, general.position);
}

// Most buff sprites are hidden most of the time; they should cost nothing then.
void CCPersonerBattleLayer::setBuffShown(Sprite* buff, bool shown) {
  buff->setVisible(shown);
  buff->setActionsPaused(!shown);
}

void CCPersonerBattleLayer::updateSoldierNums(bool left, int position) {
  const auto shown = troop(left, position);
  if (!shown || showSoldierFigures(shown->sprite, shown->soldiers, shown->steps) > 0) return;
  for (auto [type, buff] : shown->buffSprites) setBuffShown(buff, false);
  shown->sprite->setVisible(false);
}

void CCPersonerBattleLayer::resetField() {
  leftMorale = rightMorale = leftSoldiers = rightSoldiers = {};
  leftBuffs.clear();
  rightBuffs.clear();
  if (!battleData->rounds.empty()) initShiQiInfo(&battleData->rounds.front());
  // A skipped run may have left effects whose record will now never end.
  removeEffectSprites();
  removeChildByTag(kLaunchTag);

  for (bool left : {true, false}) {
    for (int position = 1; position <= kPlacesOfASide; ++position) {
      const auto each = troop(left, position);
      if (!each) continue;
      each->soldiers = generalAt(left, position)->soldiers;
      each->sprite->setVisible(true);
      updateSoldierNums(left, position);
      for (auto [type, buff] : each->buffSprites) setBuffShown(buff, false);
    }
  }
}

}  // namespace battle

// The two sides on the field: their figures, flags and buff effects.

#include "battle/personal/battle_layer.h"
#include "battle/personal/effect_tables.h"
#include "ui/data_tools.h"
#include "ui/generals/troop_figures.h"
#include "ui/kit/kit.h"

namespace battle {
namespace {

using Field = CCPersonerBattleLayer;

// Places are numbered from 1, three to a row, and the right side mirrors the left. Position 5 is
// row 1, column 1: inwards is 117 - 12 = 105, so x is 121 on the left or 505 on the right, and y
// is 285 - 79 = 206 before any raise for a single large figure.
Vec placeOfTroop(int position, int fill, bool left) {
  const int row = (position - 1) / 3, column = (position - 1) % 3;
  const int inwards = 117 * column - 12 * row;
  const int raise = fill == Fill::kSingleTall ? 30 : fill == Fill::kSingleWide ? 40 : 0;
  return {left ? 16 + inwards : 610 - inwards, 285 - 79 * row + raise};
}

}  // namespace

bool CCPersonerBattleLayer::getIsEliteForce(int soldierType) { return isEliteSoldier(soldierType); }
Sprite* CCPersonerBattleLayer::getFZ(int soldierType, bool left) { return troopFigures(soldierType, left); }

Sprite* CCPersonerBattleLayer::createFlag(int generalId, int soldierType, const std::string& name, bool left) {
  return troopFlag(generalId, soldierType, name, left);
}

// Uses find because indexing would add an empty entry for a type the troop has no sprite for; such
// a type gives null.
Sprite* Field::Troop::buffSprite(int type) const {
  auto found = buffSprites.find(type);
  return found == buffSprites.end() ? nullptr : found->second;
}

// Gathers one place's entries from the arrays of its side. The members refer to the layer's own
// data, so writing to them changes the layer even through a const Troop. The position isn't
// checked here; troop() is the checked way in.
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

// A place counts as occupied once it has a sprite. The position is tested first because place()
// would index the arrays with it.
std::optional<Field::Troop> CCPersonerBattleLayer::troop(bool left, int position) {
  if (!isBattlePosition(position) || !place(left, position).sprite) return std::nullopt;
  return place(left, position);
}

// The index is tested before targetPos is read, so a negative one, or one past the round's
// targets, gives nothing.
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
      // A second general for an occupied place is skipped, which agrees with generalAt, where the
      // first one counts too.
      if (isBattlePosition(general.position) && !troop(left, general.position)) addTroop(general, left);
    }
  }
}

void CCPersonerBattleLayer::addTroop(const GeneralInfo& general, bool left) {
  // Uses place() because troop() would find nothing yet: the sprite that marks the place as taken
  // is only set below.
  const Troop troop = place(left, general.position);
  const int fill = CCDataTools::getSoldierInfo(general.soldierType).integer("fillType");
  troop.soldiers = general.soldiers;
  troop.maxSoldiers = general.maxSoldiers;
  troop.steps = soldierSteps(general.maxSoldiers);
  troop.home = placeOfTroop(general.position, fill, left);
  // The anchor is the top left corner, so the touch area reaches 62 points down from home: a home
  // at y 206 gives a rectangle from 144 to 206 before scaling.
  troop.touchRect = Rect((troop.home - Vec(0, 62)) * screenScale(), Size(160 * screenScale().x, 62 * screenScale().y));

  troop.sprite = add(getFZ(general.soldierType, left), troop.home, 0, soldierTagBase + general.soldierType);
  troop.sprite->setAnchor(kTopLeft);
  Sprite* flag = createFlag(general.configId(), general.soldierType, general.name, left);
  troop.sprite->add(flag, {left ? 77 : 92, flag->height() / 2 + (fill == Fill::kSingleTall ? 15 : 0)}, 0, flagTag);

  // The buff sprites are made once, hidden, and later only shown or hidden. They are children of
  // the layer, not of the troop's sprite, so hiding the troop doesn't hide them.
  for (const auto& [type, used] : usedBuffTypes) {
    const std::string effect = buffEffectName(type);
    if (effect.empty()) continue;
    Sprite* buff = add(make<Sprite>(), troop.home + (type == kMoraleAura ? Vec(80, -20) : Vec(left ? 80 : 88, 20)));
    buff->runAction(createBufferAction(effect, type));
    setBuffShown(buff, false);
    troop.buffSprites[type] = buff;
  }
  // Comes last because it reads the sprite, soldiers and steps set above and may hide the buffs
  // just made.
  updateSoldierNums(left, general.position);
}

// Most buff sprites are hidden most of the time; they should cost nothing then.
void CCPersonerBattleLayer::setBuffShown(Sprite* buff, bool shown) {
  buff->setVisible(shown);
  buff->setActionsPaused(!shown);
}

// When no figure is left the troop and its buffs disappear. It never makes a troop visible again;
// a caller that restores soldiers must do that, as resetField does.
void CCPersonerBattleLayer::updateSoldierNums(bool left, int position) {
  const auto shown = troop(left, position);
  if (!shown || showSoldierFigures(shown->sprite, shown->soldiers, shown->steps) > 0) return;
  for (auto [type, buff] : shown->buffSprites) setBuffShown(buff, false);
  shown->sprite->setVisible(false);
}

// Puts the field back to the start of the battle, keeping the sprites that buildField made.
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
      // generalAt can't give null here, since a place only gets its sprite from a general who
      // stands there.
      each->soldiers = generalAt(left, position)->soldiers;
      // Shown before the update, which may hide it again if the general has no soldiers to show.
      each->sprite->setVisible(true);
      updateSoldierNums(left, position);
      for (auto [type, buff] : each->buffSprites) setBuffShown(buff, false);
    }
  }
}

}  // namespace battle

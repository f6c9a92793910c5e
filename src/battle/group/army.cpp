/*
 * Holds one team's units in a map by position and keeps their sprites in step with moves and
 * losses. The constructor builds the units and ends with restore, which a reset of the duel uses
 * again. A move is turned into a strip of frames by the unit's sheet, the side and the kind of
 * move, and the strip runs on the unit's figures until it ends or stand stops it. Positions
 * without a unit are passed over quietly, so callers needn't check first.
 */
#include "battle/group/army.h"

#include "config/lookups/store_lookups.h"
#include "config/lookups/type_lookups.h"
#include "platform/log.h"
#include "ui/kit/pieces.h"

namespace battle {
namespace {

constexpr float kUpright = 35;  // undoes the turn of the duel's layer
constexpr int kMiddleFigure = 4, kBubbleZ = 10;

// The frames "<sheet>_<action>_<variant>_01.png" and on.
struct Strip {
  int action, variant, frames;
};

// The variant is the side, but of a march its direction: there each side has an action of its own.
Strip stripOf(GroupArmy::Move move, const std::string& sheet, bool left) {
  // These three sheets number their actions differently and have strips of other lengths. A left
  // attack is TZ06_4_1 with 9 frames, but action 2 with 12 frames on the remaining sheets. The
  // right side marching out on those is action 5, variant 1.
  const bool second = sheet == "TZ06" || sheet == "TZ07" || sheet == "TZ08";
  const int side = left ? 1 : 2, direction = move == GroupArmy::kMarchOut ? 1 : 2;
  switch (move) {
    case GroupArmy::kAttack: return second ? Strip{4, side, 9} : Strip{2, side, 12};
    case GroupArmy::kHit: return second ? Strip{5, side, 10} : Strip{3, side, 10};
    case GroupArmy::kCheer: return second ? Strip{1, side, 8} : Strip{6, side, 10};
    default: return second ? Strip{1 + side, direction, 5} : Strip{3 + side, direction, 12};
  }
}

// With an empty name the unit keeps its place and its soldiers, but play and stand skip it.
std::string sheetOf(int soldierTypeId) {
  const XmlRecord soldier = StoreLookups::getSoldierInfo(soldierTypeId);
  return soldier ? TypeLookups::getSoldierType(soldier.integer("type")).text("file") : "";
}

Vec placeOf(int position, bool left) {
  // Positions count from 1 in rows of three. Position 5 is row 1, column 1: on the left it stands
  // at x 15 + 45 = 60, on the right at 15 - 45 + 200 = 170. The columns of the two sides thus run
  // towards each other.
  const int row = (position - 1) / 3, column = (position - 1) % 3;
  if (left) return {15 * row + 45 * column, 74 - 42 * row - 16 * (screenScale().y - 1)};
  return {15 * row - 45 * column + 200, 78 - 42 * row};
}

}  // namespace

GroupArmy::GroupArmy(bool left, const std::string& name, const std::vector<GeneralInfo>& generals, bool singleFigures)
    : left_(left) {
  for (const GeneralInfo& general : generals) {
    // Of two generals at the same position the first one is kept. A second sprite there would have
    // no entry in the map and could never be updated.
    if (!isBattlePosition(general.position) || units_.contains(general.position)) continue;
    Sprite* sprite = add(getBattleTeam(general.soldierType, singleFigures), placeOf(general.position, left));
    units_[general.position] = {sprite, sheetOf(general.soldierType), general.soldiers, general.soldiers,
                                soldierSteps(general.maxSoldiers)};
  }
  nameLabel_ = label(this, name, left ? Vec{50, 50} : Vec{150, 25}, 16);
  nameLabel_->setRotation(kUpright);
  nameLabel_->setTag(kNameTag);
  // Comes last because it uses the name label and the units.
  restore();
}

Sprite* GroupArmy::getBattleTeam(int soldierTypeId, bool singleFigures) const {
  auto* unit = make<Sprite>();
  unit->setTag(soldierTypeId);
  unit->setRotation(left_ ? 0 : 180);
  for (int j = 0; j < kFiguresOfATroop; ++j) {
    Sprite* figure = unit->add(make<Sprite>(), {j / 3 * -5 + j % 3 * 14, j / 3 * 14}, 0, j);
    // The unit's own turn is added so that both sides end up alike: on the right 180 + 215 is 395,
    // which is the same as 35, and the layer's -35 then sets the figure upright.
    figure->setRotation(kUpright + unit->rotation());
    figure->setScale(0.8f);
    // The other eight are made transparent and not left out, so they remain children that play,
    // stand and unitAt go through.
    if (singleFigures && j != kMiddleFigure) figure->setOpacity(0);
  }
  return unit;
}

void GroupArmy::play(Move move) {
  for (const auto& [position, unit] : units_) play(move, position);
}

void GroupArmy::play(Move move, int position) {
  const auto found = units_.find(position);
  if (found == units_.end() || found->second.sheet.empty()) return;
  const Unit& unit = found->second;
  const Strip strip = stripOf(move, unit.sheet, left_);
  Animation* frames = getSpriteFrames(strf("%s_%d_%d", unit.sheet.c_str(), strip.action, strip.variant), strip.frames);
  // Without frames the figures keep what they are doing, since nothing has been stopped yet.
  if (frames->frames.empty()) return;

  const bool once = move == kAttack || move == kHit;
  const Action action = once ? act::animateOver(0.2f, frames) : act::forever(act::animateOver(0.5f, frames));
  for (Node* figure : unit.sprite->children()) {
    // A march or cheer that is still looping would go on changing the frame alongside the new
    // strip.
    figure->stopAllActions();
    figure->runAction(action, once ? kNoTag : move == kCheer ? winLoopTag : marchLoopTag);
  }
}

void GroupArmy::stand() {
  for (const auto& [position, unit] : units_) {
    if (unit.sheet.empty()) continue;
    // If the standing frame isn't loaded, the figures still stop but keep the picture they have.
    SpriteFrame* standing = frames::find(unit.sheet + (left_ ? "_1_1_01.png" : "_1_2_01.png"));
    for (Node* figure : unit.sprite->children()) {
      figure->stopAllActions();
      if (standing) static_cast<Sprite*>(figure)->setFrame(standing);
    }
  }
}

void GroupArmy::say(const char* key) {
  // Keeps it to one bubble at a time, as bubbles are found again by a shared tag.
  stopSaying();
  Sprite* bubble = add(spriteOf("UI/a/a23.png"), left_ ? Vec{100, 60} : Vec{180, 30}, kBubbleZ, kBubbleTag);
  bubble->setRotation(kUpright);
  bubble->setScale(0.8f);
  textBlock(bubble, nameLabel_->text() + " " + Text(key).str(), {10, 50}, 15, kPaleYellow, {200, 0, Align::Left},
            kTopLeft);
}

void GroupArmy::restore() {
  stopSaying();
  stand();
  nameLabel_->setVisible(true);
  for (auto& [position, unit] : units_) {
    // Goes back to the number the general brought into the duel, which may be less than his
    // maximum.
    unit.soldiers = unit.atStart;
    updateSoldierNums(position);
  }
}

void GroupArmy::lose(int position, i64 soldiers) {
  if (units_.contains(position)) units_.at(position).soldiers -= soldiers;
  updateSoldierNums(position);
}

void GroupArmy::updateSoldierNums(int position) {
  if (!units_.contains(position)) return;
  const Unit& unit = units_.at(position);
  showSoldierFigures(unit.sprite, unit.soldiers, unit.steps);
}

i64 GroupArmy::soldiers(int position) const { return units_.contains(position) ? units_.at(position).soldiers : 0; }

std::optional<Vec> GroupArmy::unitPlace(int position) const {
  if (!units_.contains(position)) return std::nullopt;
  return units_.at(position).sprite->position();
}

// Tests the point in each figure's own coordinates, so turn and scale need no care here. Where
// figures overlap, the lowest position wins, because the map is ordered.
int GroupArmy::unitAt(Vec onScreen) const {
  for (const auto& [position, unit] : units_) {
    for (Node* figure : unit.sprite->children()) {
      if (Rect({}, figure->contentSize()).contains(figure->fromWorld(onScreen))) return position;
    }
  }
  return 0;
}

}  // namespace battle

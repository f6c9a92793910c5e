#include "citywar/battlefield/field_army.h"

#include "config/lookups/store_lookups.h"

namespace citywar {

struct WarFightBattleFieldArmy::Figures {
  const char *standing, *strike;
  int strikeFrames;
  const char* walk;
  int walkFrames;
};

namespace {

constexpr int kWalkTag = 1;
constexpr Rect kTouchArea{-30, -20, 50, 60};
constexpr std::string_view kFormations[] = {"010111010", "100110011", "100110110", "111101000", "111010010",
                                            "101000111", "101010101", "101101010", "010101101", "010010111"};

// Shown while a finger rests on a fighter.
class WorldFightArmyMsg : public Node {
 public:
  explicit WorldFightArmyMsg(const WorldCityBattlePlayer& fighter) {
    const XmlRecord general = StoreLookups::getGeneralInfo(fighter.generalId);
    if (!general) return;
    picture(this, "UI/a/a163.png", {}, kBottomLeft)->setScaleXY(0.4f, 0.5f);
    Node* head = portrait(this, general.text("icon"), {45, 35}, 0.7f);
    const std::string values[] = {fighter.generalName, figure(fighter.battleNum), figure(fighter.power)};
    for (int i = 0; i < 3; ++i) {
      Node* row = picture(head, "UI/a/a130.png", {head->position().x + 80, head->height() / 2 + 30 - 30 * i}, kLeft);
      label(row, gameText("worldfight.battle.label.text" + figure(7 + i)), {42, row->height() / 2}, i == 1 ? 20 : 24);
      label(row, values[i], {122, row->height() / 2}, 24);
    }
  }
};

}  // namespace

const WarFightBattleFieldArmy::Figures& WarFightBattleFieldArmy::figures() const {
  // By side; each on land and on water.
  static constexpr Figures kFigures[2][2] = {
      {{"TZ01_1_1_01.png", "TZ01_3_1_%02d.png", 10, "TZ01_4_1_%02d.png", 12},
       {"TZ08_2_1_01.png", "TZ08_4_1_%02d.png", 8, "TZ08_2_1_%02d.png", 4}},
      {{"TZ02_1_2_01.png", "TZ02_3_2_%02d.png", 10, "TZ02_4_2_%02d.png", 12},
       {"TZ07_2_2_01.png", "TZ07_4_2_%02d.png", 8, "TZ07_2_2_%02d.png", 4}},
  };
  return kFigures[side][isNavy];
}

WarFightBattleFieldArmy::WarFightBattleFieldArmy(BattleSide side, bool navy, const std::string& name,
                                                 const std::string& server)
    : side(side), isNavy(navy), fullName(server + name), soldiers(add(make<Node>(), {})) {
  label(this, name, {-5, 10}, 15);
  label(this, server, {-5, 30}, 14);
}

// The block leans, and its figures stay upright.
void WarFightBattleFieldArmy::addFigure(Vec at, float lean) {
  Node* figure = picture(soldiers, figures().standing, at);
  figure->setRotation(lean);
  if (!isNavy) figure->setScale(0.8f);
  soldiers->setRotation(-lean);
}

void WarFightBattleFieldArmy::createAudienceArmy() {
  if (isNavy) return addFigure({}, 0);
  for (int i = 0; i < 16; ++i) addFigure({-3.5 * (i / 4) + 11 * (i % 4), 10 * (i / 4)}, 35);
}

void WarFightBattleFieldArmy::createBattleArmy(const WorldCityBattlePlayer& record) {
  fighter = record;
  claimTouches(0, false);
  for (const auto& [bonus, sign, x] : {std::tuple{record.bonusA, "d391.png", -20}, {record.bonusB, "d392.png", 15}}) {
    if (bonus == 0) continue;
    Node* badge = picture(this, sign, {x, -5}, kCentre, 1);
    label(badge, figure(bonus), middleOf(badge) + Vec{10, 0}, 13);
  }
  if (isNavy || record.formationId - 1 >= std::size(kFormations)) return addFigure({}, 0);
  for (int i = 0; i < 9; ++i) {
    if (kFormations[record.formationId - 1][i] == '0') continue;
    const Vec cell =
        side == kDefenders ? Vec{10 * (i / 3) - 10, 15 * (i % 3)} : Vec{10 - 10 * (i / 3), 30 - 15 * (i % 3)};
    addFigure(cell + Vec{0, 5}, 60);
    addFigure(cell, 60);
  }
}

void WarFightBattleFieldArmy::showCreateBattleArmy() {
  setVisible(false);
  scheduleOnce("arrive", 2, [this] { createBattleArmyComeDialog(); });
}

void WarFightBattleFieldArmy::createBattleArmyComeDialog() {
  setVisible(true);
  Node* bubble = picture(this, "UI/a/a23.png", soldiers->toParentTransform()(Vec{40, 20}), kCentre, kLabelZ + 1);
  bubble->setScale(0.8f);
  textBlock(bubble, fullName + gameText("worldfight.battle.label.text1"), {10, 50}, 15, kPaleYellow,
            {200, 0, Align::Left}, kTopLeft);
  bubble->runAction(act::sequence({act::delay(1), act::remove()}));
}

void WarFightBattleFieldArmy::playAttackAction() {
  const Action strike = Frames{figures().strike, figures().strikeFrames, 0.2f}.action();
  for (Node* figure : soldiers->children()) figure->runAction(strike);
}

void WarFightBattleFieldArmy::moveTo(Vec place) {
  if (!std::exchange(placed, true) || place == position()) return;
  const auto stand = [this] {
    for (Node* figure : soldiers->children()) figure->stopAction(kWalkTag);
  };
  stand();
  stopAction(kWalkTag);
  const Action walk =
      act::forever(Frames{figures().walk, figures().walkFrames, 0.1f * (figures().walkFrames + 1)}.action());
  for (Node* figure : soldiers->children()) figure->runAction(walk, kWalkTag);
  runAction(act::sequence({act::moveTo(4, place), act::call({this, stand})}), kWalkTag);
}

bool WarFightBattleFieldArmy::onTouchBegan(const Touch& touch) {
  if (!kTouchArea.contains(fromWorld(touch.location))) return false;
  onTouchEnded(touch);
  armyCard = add(make<WorldFightArmyMsg>(fighter), {30, 30}, 10);
  setZ(kZ + 1);
  return true;
}

void WarFightBattleFieldArmy::onTouchEnded(const Touch&) {
  Node* card = std::exchange(armyCard, nullptr);
  if (!card || !card->parent()) return;
  card->parent()->setZ(kZ);
  card->removeFromParent();
}

}  // namespace citywar

#include "citywar/defence/battle_map.h"

#include "citywar/auto_play/automatic_player.h"
#include "citywar/defence/battle_strip.h"
#include "protocol/requests/city_defense.h"
#include "state/client_records.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "ui/data_tools.h"
#include "ui/kit/animations.h"
#include "ui/kit/door_names.h"
#include "ui/kit/figures.h"
#include "ui/kit/map_layer.h"
#include "ui/resources/resource_manager.h"

namespace citywar::defence {
namespace {

using namespace Protocol;
using G = GlobelValue;
using Self = CityBattleFightLayer;

constexpr u32 kPlayerMoved = Packet_S2C_CityDefenseBattlePlayerMoved::kId,
              kFought = Packet_S2C_CityDefenseBattleFightResult::kId,
              kGateUpdated = Packet_S2C_CityDefenseBattleGateUpdated::kId,
              kCampUpdated = Packet_S2C_CityDefenseBattleCampUpdated::kId,
              kFinalResult = Packet_S2C_CityDefenseBattleFinalResult::kId,
              kShapeChanged = Packet_S2C_CityDefenseBattleShapeChanged::kId,
              kRobberStatus = Packet_S2C_CityDefenseBattleRobberStatus::kId;
constexpr int kGateZ = 9, kRobberZ = 10, kFigureZ = 11, kCellZ = 12, kCampLabelZ = 13, kFogZ = 50, kBoxZ = 50;
constexpr int kFollowTag = 1010;
constexpr u8 kBlockedOpacity = 100;

const Files kSheets{{"Image/CityBattle/GZ{001..009}.plist", "Image/CityBattle/ZD{101..105}.plist",
                     "Image/CityBattle/ZD{201..205}.plist", "Image/CityBattle/citybattle_zd.plist"}};

// Its items only take taps; one FieldTiles draws them all.
class CellMenu : public MyMenu {
 public:
  void visit(Painter&) override {}
};

Node* gatePicture(const std::string& icon) {
  constexpr size_t kNameStart = 22, kNameLength = 9;
  const std::string name = icon.substr(std::min(kNameStart, icon.size()), kNameLength);
  auto* gate = make<Node>();
  Sprite* look = gate->add(resources().spriteWithFile("Image/CityBattle/" + name + ".png"), {});
  look->setAnchor(kBottomLeft);
  gate->setAnchor(kCentre);
  gate->setContentSize(name == "CCZDZ_2_1"   ? Size{162, 166}
                       : name == "CCZDZ_2_2" ? Size{196, 123}
                                             : look->contentSize());
  return gate;
}

TextNode* addHealthLabel(Node* parent, Vec at, int z) {
  TextNode* health = figureLabel(parent, "", at, z);
  health->setScale(1.5f);
  return health;
}

bool mustRest() {
  if (G::s_cityBattleMoveCDTimes.getMoveLeftTime() < 1) return false;
  toast("cities.battle.text15", kToastYellow);
  return true;
}

void toastDamage() {
  constexpr int kBaseDamage = 20, kSiegeAbility = 5;
  const Player* own = ownFighter();
  const XmlRecord siege =
      CCDataTools::getCityBattleSoldier(own ? own->shape : 0).children("Ability").find("type", kSiegeAbility);
  toast(gameText("cities.battle.text61", kBaseDamage + siege.integer("value")), kToastYellow);
}

void changePlayerShape(FieldFigure& figure) {
  if (const Player* fighter = figure.fighter()) figure.showLevel(fighter->shape);
}

void toastCoins() {
  if (const int coins = std::exchange(G::s_cityCoinUpdated.coinsGained, 0))
    toast(gameText("cities.battle.text62", coins), kToastGreen);
}

}  // namespace

// ---- Building

Self::CityBattleFightLayer(const Player& own) : side_(own.side == 1 ? 1 : 2) {
  for (const std::string& sheet : kSheets.paths()) sheets_.load(sheet);
  setAnchor(kBottomLeft);
  addGround();
  addCells();
  addRobbers();
  addGates();
  addCamps();
  addFigures(own);
  showWhatIsSeen();
  addMyPosDirect();
  listen();
  addChild(make<CCCityBattleHangUpListennerLayer>(this, own.side));
  panZoomLayer->glideTo(winSize().centre() - own_->position() * panZoomLayer->scale());
}

// Under a replay it shows nothing. News that were held back for it would be shown long after they happened.
void Self::onEnter() {
  Layer::onEnter();
  G::s_cityBattleIsIn = true;
}

void Self::onLeave() {
  Layer::onLeave();
  G::s_cityBattleIsIn = false;
}

void Self::addGround() {
  Sprite* ground = spriteOf("UI/f/CCZDZ_2.jpg");
  ground->setAnchor(kBottomLeft);
  ground->setScale(2);
  const float width = winSize().width;
  const float closest = width < 1000 ? 0.6f : width < 1500 ? 0.8f : 1;
  panZoomLayer = make<MapLayer>(
      MapSpec{.map = ground->boundingBox().size(), .top = closest, .start = MapSpec::Mean, .mayShowEdges = true});
  addChild(panZoomLayer);
  panZoomLayer->addChild(ground);
}

void Self::addCells() {
  auto* tiles = panZoomLayer->add(make<FieldTiles>("UI/xx2.png"), {}, kCellZ);
  Menu* cellItems = addMenuTo<CellMenu>(panZoomLayer, kCellZ);
  for (int x = 0; x < kColumns; ++x) {
    for (int y = 0; y < kRows; ++y) {
      tiles->places.push_back(getPosByTileXY({x, y}));
      auto* item =
          cellItems->add(make<MenuItem>(TapCallback{this, &Self::testClick}), tiles->places.back(), x, tagOf({x, y}));
      item->setAnchor(kCentre);
      item->setContentSize(tiles->tileSize());
    }
  }
  markers_ = panZoomLayer->add(make<Node>(), {}, kCellZ);
  fog_ = panZoomLayer->add(make<FieldFog>(), {}, kFogZ);
  for (const Cell cell : autoplay::cellsOf(CCDataTools::getCityMoveAbleTile())) mark(cell, kMovable);
  for (const Cell cell : autoplay::cellsOf(CCDataTools::getCityWaterTile())) mark(cell, kWater);
}

void Self::addRobbers() {
  for (XmlRecord robber : CCDataTools::getCityBattleRobbers()) {
    const auto cell = autoplay::cellOf(robber.content());
    const std::string kind = robber.text("iconClass");
    if (!cell || kind.empty()) continue;
    const std::string file = strf("Image/CityBattle/ZD06_%c_01.png", kind.back());
    robbers_.push_back({robber.ident(), *cell, robber.content(),
                        picture(panZoomLayer, file, getPosByTileXY(*cell), kCentre, kRobberZ)});
  }
}

void Self::addGates() {
  for (XmlRecord gate : CCDataTools::getCityBattleGates()) {
    const auto cell = autoplay::cellOf(gate.content());
    if (!cell || !onField(*cell)) continue;
    Node* look = panZoomLayer->add(gatePicture(gate.text("icon")), getPosByTileXY(*cell) + Vec{16, 14}, kGateZ);
    gates_.push_back({gate.integer("id"), *cell, look, addHealthLabel(look, look->contentSize().centre(), 1)});
    gates_.back().health->setColour(kPaleYellow);
    if (gateHealth(gates_.back().id) < 1) continue;
    const bool own = (gate.text("type") == "1") == (side_ == 1);
    mark(*cell, own ? kOwnGate : kEnemyGate);
    if (own) fog_->addSight(*cell, 1);
  }
  showGates();
}

void Self::addCamps() {
  for (const Cell cell : campOf(side_)) {
    mark(cell, kOwnCamp);
    fog_->addCampSight(cell);
  }
  for (const Cell cell : campOf(side_ == 1 ? 2 : 1)) mark(cell, kEnemyCamp);
  campHealthLabels[0] = addHealthLabel(panZoomLayer, {590, 400}, kCampLabelZ);
  campHealthLabels[1] = addHealthLabel(panZoomLayer, {2608, 1634}, kCampLabelZ);
  showCamps();
}

void Self::addFigures(const Player& own) {
  for (const Player& fighter : G::s_cityBattleFormation.players) {
    auto* figure = playerFigures.emplace_back(make<FieldFigure>(fighter, &fighter == &own));
    panZoomLayer->addChild(figure, kFigureZ);
    if (&fighter == &own) own_ = figure;
    updateShoulderLayer(*figure);
  }
}

// An event of the field is held back until the flag of the one before it is clear.
void Self::listen() {
  for (u32 id : {kPlayerMoved, kShapeChanged, kFought, kRobberStatus, kGateUpdated, kCampUpdated, kFinalResult})
    Answers::clear(id);
  watchAnswers(this, {kPlayerMoved}, &Self::playerMoveListener);
  watchAnswers(this, {kShapeChanged}, &Self::playerShapeChangeListener);
  watchAnswers(this, {kFought}, &Self::myBattleListener);
  watchAnswers(this, {kRobberStatus}, &Self::robberStatusListener);
  watchAnswers(this, {kGateUpdated, kCampUpdated, kFinalResult}, &Self::gameGateListener);
  schedule(&Self::checkZB);
}

// ---- Cells and markers

void Self::mark(Cell cell, int flags, bool set) {
  cellFlags_.set(cell, set ? cellFlags_[cell] | flags : cellFlags_[cell] & ~flags);
}

const Self::Robber* Self::robberOn(Cell cell) const {
  return findIf(robbers_, [cell](const Robber& robber) { return robber.cell == cell && robber.picture->visible(); });
}

Self::Target Self::targetOn(Cell cell) const {
  if (!has(cell, kMovable)) return Target::None;
  if (has(cell, kEnemyGate)) return Target::Gate;
  if (has(cell, kEnemyCamp)) return Target::Camp;
  if (has(cell, kEnemy)) return Target::Enemy;
  return robberOn(cell) ? Target::Robber : Target::Ground;
}

void Self::addMyPosDirect() {
  constexpr int kFrames = 8;
  removeMyPosDirect();
  for (int direction = 0; direction < std::ssize(kDirections); ++direction) {
    const Cell cell = neighbour(own_->cell(), kDirections[direction]);
    const Target target = targetOn(cell);
    targets_.set(cell, target);
    const bool attacks = target != Target::None && target != Target::Ground;
    const std::string sheet = attacks ? "citybattle_zd" : strf("GZ00%d", direction + 1);
    Sprite* marker = playForever(markers_, {sheet + "_%02d.png", kFrames, kFrames * 0.08f}, getPosByTileXY(cell));
    if (target == Target::None) marker->setOpacity(kBlockedOpacity);
  }
}

void Self::removeMyPosDirect() {
  logDebug("x=%d,y=%d", own_->cell().x, own_->cell().y);
  markers_->removeAllChildren();
  targets_ = {};
}

// While the player walks there are none; his arrival brings them back.
void Self::renewMarkers() {
  if (!markers_->children().empty()) addMyPosDirect();
}

void Self::showWhatIsSeen() {
  for (const Robber& robber : robbers_)
    robber.picture->setVisible(fog_->uncovered(robber.cell) && G::s_cityBattleIsRobberAlive[robber.place]);
  for (FieldFigure* figure : playerFigures) figure->setVisible(fog_->uncovered(figure->cell()));
}

void Self::showGates() {
  for (const Gate& gate : gates_) {
    const int health = gateHealth(gate.id);
    gate.health->setText(strf("%d/500", health));
    if (health > 0) continue;
    gate.picture->setVisible(false);
    if (has(gate.cell, kOwnGate)) fog_->addSight(gate.cell, -1);
    mark(gate.cell, kOwnGate | kEnemyGate, false);
  }
}

void Self::showCamps() {
  campHealthLabels[0]->setText(strf("%d/1500", i32(G::s_cityBattleField.campHealth1)));
  campHealthLabels[1]->setText(strf("%d/1500", i32(G::s_cityBattleField.campHealth2)));
}

void Self::checkZB(float) {
  unschedule(&Self::checkZB);
  if (menuLayer) menuLayer->isCanZB = has(own_->cell(), kOwnGate | kOwnCamp) || own_->cell() == homeOf(side_);
}

// ---- The player's orders

void Self::testClick(Object* sender) {
  const int tag = static_cast<Node*>(sender)->tag();
  const Cell cell{tag >> 16, tag & 0xffff};
  logDebug("CityBattleFightLayer::testClick x=%d,y=%d", cell.x, cell.y);
  if (mustRest()) return;
  const Target target = targets_[cell];
  if ((target == Target::Gate || target == Target::Camp) && autoplay::armyIsWeak())
    return toast("cities.battle.text81");
  if (isMovePending) return;
  switch (target) {
    case Target::None: break;
    case Target::Ground:
    case Target::Enemy:
      ask(this, Packet_C2S_CityDefenseBattleMove::of(cell.x, cell.y), &Self::waitSelfMoveRes, {.busy = &isMovePending});
      break;
    case Target::Gate:
      if (const Gate* gate = findIf(gates_, [cell](const Gate& each) { return each.cell == cell; }))
        ask(this, Packet_C2S_CityDefenseBattleMoveToGate::of(gate->id), &Self::waitMoveToGate);
      break;
    case Target::Camp: attackCamp(cell); break;
    case Target::Robber:
      if (const Robber* robber = robberOn(cell))
        ask(this, Packet_C2S_CityDefenseBattleMoveToRobber::of(robber->id), &Self::waitFightRobber,
            {.busy = &isMovePending});
      break;
  }
}

void Self::attackCamp(Cell cell) {
  G::s_cityBattleFightRes.kind = 0;
  ask(this, Packet_C2S_CityDefenseBattleMoveToEnemyCamp::of(cell.x, cell.y), &Self::waitMoveCamp,
      {.busy = &isMovePending});
}

void Self::moveBackHome() {
  if (mustRest() || isMovePending) return;
  if (has(own_->cell(), kOwnCamp)) return toast("cities.battle.text38", kToastYellow);
  question(this, {.text = "cities.battle.text39", .z = kBoxZ, .yes = [this](bool) { returnToCamp(); }});
}

void Self::returnToCamp() {
  if (battlePoints() < kReturnCost) {
    notice("cities.battle.text40", kBoxZ);
    return;
  }
  ask(this, Packet_C2S_CityDefenseBattleReturnCamp(), &Self::waitMoveBackRes, {.layer = true, .busy = &isMovePending});
}

void Self::upLvlSoilder() { ask(this, Packet_C2S_CityDefenseBattleChangeShape(), &Self::waitSoldierLvlUp); }

// ---- Their answers

void Self::endMove() {
  isMovePending = false;
  if (menuLayer) menuLayer->updateTimer(0);
}

void Self::waitSelfMoveRes(float) {
  if (take<Packet_S2C_CityDefenseBattleMoveResponse>(this)) endMove();
}

void Self::waitMoveToGate(float) {
  if (!take<Packet_S2C_CityDefenseBattleMoveToGateResponse>(this)) return;
  toastCoins();
  endMove();
}

void Self::waitFightRobber(float) {
  if (!take<Packet_S2C_CityDefenseBattleMoveToRobberResponse>(this)) return;
  toastCoins();
  endMove();
}

void Self::waitMoveCamp(float) {
  if (!take<Packet_S2C_CityDefenseBattleMoveToEnemyCampResponse>(this)) return;
  if (G::s_cityBattleFightRes.kind == 1) {  // he met a defender; the blow at the camp may follow
    G::s_cityBattleFightRes.kind = 0;
    awaitAnswers<Packet_S2C_CityDefenseBattleMoveToEnemyCampResponse>(this, &Self::waitMoveCamp);
  } else if (G::s_cityBattleMoveCampRes.result == 0) {
    toastDamage();
    if (G::s_cityCoinUpdated.coinsGained > 0) toastCoins();
  }
  endMove();
}

void Self::waitMoveBackRes(float) {
  if (!take<Packet_S2C_CityDefenseBattleReturnCampResponse>(this)) return;
  if (G::s_cityBattleReturnCampRes.result == 0) selfMoveAction();
}

void Self::waitSoldierLvlUp(float) {
  if (take<Packet_S2C_CityDefenseBattleChangeShapeRes>(this)) changePlayerShape(*own_);
}

// ---- Events of the field

void Self::playerMoveListener(float) {
  if (!take(this, {kPlayerMoved})) return;
  selfMoveAction();
  isMovePending = false;
  for (FieldFigure* figure : playerFigures) {
    if (figure != own_) playerMoveAction(*figure);
  }
}

void Self::selfMoveAction() {
  const Player* fighter = own_->fighter();
  if (!fighter || cellOf(*fighter) == own_->cell()) return;
  removeMyPosDirect();
  const auto selfMoveEnd = [this] {
    addMyPosDirect();
    panZoomLayer->stopAction(kFollowTag);
  };
  walk(*own_, cellOf(*fighter), {this, selfMoveEnd});
  panZoomLayer->stopAllActions();
  panZoomLayer->runAction(act::follow(own_, {{}, panZoomLayer->contentSize()}), kFollowTag);
  checkZB(0);
}

void Self::playerMoveAction(FieldFigure& figure) {
  const Player* fighter = figure.fighter();
  if (fighter && cellOf(*fighter) != figure.cell()) walk(figure, cellOf(*fighter), {this, &Self::renewMarkers});
}

void Self::walk(FieldFigure& figure, Cell to, Callback<> arrived) {
  closeShoulderLayer(figure);
  figure.walkTo(to, has(to, kWater), std::move(arrived));
  updateShoulderLayer(figure);
  showWhatIsSeen();
}

// An ally gives sight round his cell; an enemy makes his a target.
void Self::updateShoulderLayer(const FieldFigure& figure) {
  figure.side() == side_ ? fog_->addSight(figure.cell(), 1) : mark(figure.cell(), kEnemy);
}

void Self::closeShoulderLayer(const FieldFigure& figure) {
  figure.side() == side_ ? fog_->addSight(figure.cell(), -1) : mark(figure.cell(), kEnemy, false);
}

void Self::playerShapeChangeListener(float) {
  if (!take(this, {kShapeChanged})) return;
  for (FieldFigure* figure : playerFigures) changePlayerShape(*figure);
}

void Self::myBattleListener(float) {
  if (!take(this, {kFought})) return;
  if (const FightNews news = newsOf(G::s_cityBattleFightRes); !news.text.empty()) toast(news.text, news.colour);
}

void Self::robberStatusListener(float) {
  if (!take(this, {kRobberStatus})) return;
  showWhatIsSeen();
  renewMarkers();
}

void Self::gameGateListener(float) {
  if (take(this, {kGateUpdated})) {
    const Player* attacker = fighterOf(G::s_cityBattleGateUpdate.playerId, G::s_cityBattleGateUpdate.serverName);
    if (attacker && attacker == own_->fighter()) toastDamage();
    showGates();
    checkZB(0);
    showWhatIsSeen();
    renewMarkers();
  }
  if (take(this, {kCampUpdated})) showCamps();
  if (take(this, {kFinalResult})) {
    G::s_isStartCityBattleHangUp = false;
    openWindow("CityBattleResultDialog"_door, {.p = jsonOf({{"value", false}})});
  }
}

}  // namespace citywar::defence

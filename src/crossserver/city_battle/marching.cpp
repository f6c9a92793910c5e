#include "crossserver/city_battle/fight_map.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/door_names.h"
#include "ui/kit/map_layer.h"

namespace crossserver {
namespace {

using G = GlobelValue;

constexpr int kWalkerTag = 3999, kWalkerZ = 10, kFollowTag = 20130523;
constexpr float kWalkSeconds = 0.5f;

const field::CountryLooks& looksOrFirst(int country) { return *field::looksOf(field::looksOf(country) ? country : 1); }

}  // namespace

bool CSBattleFightLayer::isMovable(Tile tile) const {
  if (city.isReborn(tile)) return false;
  const field::Gate* gate = city.gateAt(own_);
  return city.isOpenGround(tile) || (city.isCamp(tile) && city.isOwn()) || (gate && gate->exit == tile);
}

bool CSBattleFightLayer::isAttack(Tile tile) const { return city.holdsEnemies(tile) || city.isEnemyCamp(tile); }

bool CSBattleFightLayer::mayTap(Tile tile) const {
  return isAiming() ? canAimAt(tile) : field::distance(tile, own_) == 1 && (isAttack(tile) || isMovable(tile));
}

void CSBattleFightLayer::menuItemCallback(Tile tile) {
  logDebug("Clicked x,y=%d,%d\n", tile.x, tile.y);
  if (!mayTap(tile)) return;
  if (isAiming()) return useSkill(armed_, tile);
  if (const field::Gate* gate = city.gateAt(own_); gate && gate->exit == tile) return menuGatesCallback();
  if (field::restsAfterMove()) return;
  if (city.isEnemyCamp(tile) && autoplay::armyIsWeak()) return toast("cs.battle.text53");
  field::sendMove(city.id, own_, city.id, tile);
}

void CSBattleFightLayer::menuGatesCallback() {
  const field::Gate* gate = city.gateAt(own_);
  if (!field::restsAfterMove() && !isAiming() && gate) field::sendMove(city.id, own_, gate->toMapId, gate->to);
}

void CSBattleFightLayer::updateSelfPos() {
  const auto& move = G::s_csUpdatePlayerResponse;
  const Tile from{move.fromX, move.fromY}, to{move.toX, move.toY};
  if (move.toMapId != city.id || !field::isOnField(to)) return;
  own_ = to;
  previous_ = G::s_isChangeMap || !field::isOnField(from) ? to : from;
}

void CSBattleFightLayer::updatePlayersPosListenning(float) {
  if (G::s_isLeave) return;
  // The next answer of each kind is held back until this flag is down.
  Answers::clear(Protocol::Packet_S2C_CrossServerBattleMoveResponse::kId);
  carryNews();
  if (take<Protocol::Packet_S2C_CrossServerBattleUpdatePlayerResponse>(this)) {
    const auto& move = G::s_csUpdatePlayerResponse;
    if (isOver_ || !field::isMap(move.toMapId) || !field::isOnField({move.toX, move.toY})) return;
    if (move.fromMapId == city.id && move.toMapId == city.id) return selfRunAnimation();
    G::s_isChangeMap = true;
    go("CSBattleEnterScene"_door, {.fade = 0, .open = {.p = jsonOf({{"fieldId", move.toMapId}})}});
  } else if (take<Protocol::Packet_S2C_CrossServerBattleFieldCell>(this)) {
    showArmies();
    showChoices();
  }
}

// The task of spying on another country's capital and bringing the news home.
void CSBattleFightLayer::carryNews() {
  i32& carried = G::s_csCurInfoTaskAniCountryId;
  if (carried == 0) {
    if (G::s_isInfoTaskComplete || city.id > field::kCapitals || city.isOwn() || !city.isObserve(own_)) return;
    carried = field::countryOfCapital(city.id);
  } else {
    if (!isMyHome() || !city.isCamp(own_)) return;
    carried = 0;
    G::s_isInfoTaskComplete = true;
  }
  showChoices();
}

void CSBattleFightLayer::selfRunAnimation() {
  updateSelfPos();
  show(nodesOf(previous_).army, 0, 0, false);
  view_->removeChildByTag(kWalkerTag);
  const field::CountryLooks& looks = looksOrFirst(player::country());
  const bool sails = city.isWater(previous_);
  Sprite* walker = picture(view_, sails ? looks.boat : looks.army, getPosByTileXY(previous_), kCentre, kWalkerZ);
  walker->setTag(kWalkerTag);
  if (!sails) walker->runAction(act::repeat(Frames{looks.walk, 4, 0.17f}.action(), 3));
  walker->runAction(act::sequence(
      {act::moveTo(kWalkSeconds, getPosByTileXY(own_)), act::call({this, &CSBattleFightLayer::selfMoveEnd})}));
  view_->stopAllActions();
  view_->runAction(act::follow(walker, {{}, view_->contentSize()}), kFollowTag);
  showChoices();
}

void CSBattleFightLayer::selfMoveEnd() {
  view_->stopAction(kFollowTag);
  view_->removeChildByTag(kWalkerTag);
  showOwnArmy(field::armiesOn(city.id, own_).armies);
  showChoices();
}

void CSBattleFightLayer::show(const Army& army, int country, int count, bool afloat) {
  army.sprite->setVisible(count != 0);
  army.count->setVisible(count != 0);
  if (count == 0) return;
  army.sprite->setFrameNamed(afloat ? looksOrFirst(country).boat : looksOrFirst(country).army);
  army.count->setText(std::to_string(count));
}

void CSBattleFightLayer::showOwnArmy(i64 count) {
  show(nodesOf(own_).army, player::country(), std::clamp<i64>(count, 1, UINT16_MAX), city.isWater(own_));
}

void CSBattleFightLayer::showArmies() {
  for (const GateNodes& each : gates_) {
    const Protocol::Cell beyond = field::armiesOn(each.gate->toMapId, each.gate->to);
    show(each.waiting, beyond.countryId, beyond.armies, false);
  }
  const bool walking = view_->childByTag(kWalkerTag);
  for (Tile tile : field::allTiles()) {
    const Protocol::Cell cell = field::armiesOn(city.id, tile);
    if (tile == own_ && walking) continue;
    tile == own_&& cell.armies == 0 ? showOwnArmy(1)
                                    : show(nodesOf(tile).army, cell.countryId, cell.armies, city.isWater(tile));
  }
}

// Marks what he can do where he stands, and lets only that be tapped.
void CSBattleFightLayer::showChoices() {
  if (!gridBuilt()) return;
  for (Tile tile : field::allTiles()) nodesOf(tile).button->setEnabled(mayTap(tile));
  for (const GateNodes& each : gates_) each.button->setEnabled(each.gate->at == own_ && !isAiming());

  underArmies_->removeAllChildren();
  overArmies_->removeAllChildren();
  if (view_->childByTag(kWalkerTag)) return;
  const Vec here = getPosByTileXY(own_);
  if (armed_ != field::kQuickWalk) playForever(underArmies_, {"GZ009_%02d.png", 15, 1}, here);
  if (isAiming()) return showAimingMarks();
  addSelfDirectionAnimation();
  if (const auto* spied = field::looksOf(G::s_csCurInfoTaskAniCountryId))
    playForever(overArmies_, {spied->news, 12, 1}, here, 1);
}

void CSBattleFightLayer::addSelfDirectionAnimation() {
  logDebug("addSelfDirectionAnimation");
  for (int k = 1; Tile step : field::kAround) {
    const Tile tile{own_.x + step.x, own_.y + step.y};
    const std::string name = isAttack(tile) ? "citybattle_zd" : "GZ00" + std::to_string(k);
    Sprite* marker = playForever(overArmies_, {name + "_%02d.png", 8, 8 * 0.08f}, getPosByTileXY(tile));
    if (!isAttack(tile) && !isMovable(tile)) marker->setOpacity(100);
    ++k;
  }
}

}  // namespace crossserver

#include "crossserver/city_battle/auto_player.h"

#include "crossserver/city_battle/fight_map.h"
#include "crossserver/city_battle/info_panel.h"
#include "protocol/requests/cross_server.h"
#include "state/client_records.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "state/open_requests.h"
#include "state/player.h"

namespace crossserver {
namespace {

using namespace field;
using G = GlobelValue;
using Player = CCCSBattleHangUpListennerLayer;

constexpr int kFirstMiddleCity = 4, kCentralCity = 7, kSoldiersPerFood = 4;
constexpr float kPatience = 30;
constexpr u32 kSkillBought = Protocol::Packet_S2C_CrossServerBattlePurchaseSkillResponse::kId;

bool isChosen(Skill skill) { return G::s_selectBuySkill[skill - kRushCar]; }
bool isReady(Skill skill) { return isChosen(skill) && owns(skill); }

int chosenCountry() {
  constexpr int kCountries[] = {3, 1, 2};
  return size_t(G::s_selectCountry) < std::size(kCountries) ? kCountries[G::s_selectCountry] : 0;
}

template <class Test>
std::optional<Tile> firstTile(Test test) {
  const auto found = std::find_if(allTiles().begin(), allTiles().end(), test);
  return found == allTiles().end() ? std::nullopt : std::optional(*found);
}

}  // namespace

Player::CCCSBattleHangUpListennerLayer(CSBattleFightLayer* mapLayer) : csFightLayer(mapLayer), city_(mapLayer->city) {
  for (const auto* tiles : {&city_.movable, &city_.water, &city_.camp}) ground_.setWalkable(*tiles, true);
  ground_.setWalkable(city_.reborn, false);
  schedule(&Player::hangUpListenner, 1);
  watchAnswers(this, {kSkillBought}, &Player::purchaseSkillListenner);
}

void Player::purchaseSkillListenner(float) {
  if (take(this, {kSkillBought})) skillPending = false;
}

void Player::hangUpListenner(float) {
  here_ = csFightLayer->ownTile();
  if (!G::s_isStartCSBattleHangUp || G::s_isChangeMap) return;
  csFightLayer->panel->updateSkillStatus();
  if (buySkill() || passGate() || findSoldiers() || autoplay::restsAfterMove(G::cs_battleMoveCDTimes) || useSkills())
    return;
  march();
}

bool Player::buySkill() {
  // He may be buying one himself.
  if (skillPending || OpenRequests::shared().isOut({kSkillBought})) return false;
  for (Skill skill : kSkills) {
    if (!isChosen(skill) || owns(skill)) continue;
    if (player::gold() < kSkillGold) {
      toast("cs.battle.text33");
      continue;
    }
    wanted_ = skill;
    Protocol::Packet_C2S_CrossServerBattlePurchaseSkill::of(int(skill)).send();
    scheduleOnce("answerLost", kPatience, [this] { skillPending = false; });
    return skillPending = true;
  }
  return false;
}

bool Player::passGate() {
  const Gate* gate = city_.gateAt(here_);
  if (!gate || !std::exchange(G::s_isNeedChangeMap, false)) return false;
  logDebug("Change MapId");
  sendMove(city_.id, here_, gate->toMapId, gate->to);
  return true;
}

bool Player::findSoldiers() {
  const bool weak = autoplay::armyIsWeak();
  if (weak && !city_.isOwn()) {
    if (!autoplay::lacksFood()) aStarMoveToDestination(getSelfCityPathRandomPoint());
    return true;
  }
  if (weak && city_.isCamp(here_) && !drafting_.pending()) {
    if (autoplay::lacksFood()) return true;
    const i64 room = CCDataUitls::getMaxArmyCount(player::buildingLevel(player::kBarracks)) - player::soldiers();
    const i64 amount = std::min(room, std::min<i64>(player::food(), INT32_MAX) * kSoldiersPerFood);
    logDebug("Draft soldier num=%d", int(amount));
    if (amount > 0) drafting_.send(amount, 0);
  }
  if (drafting_.pending() && drafting_.stillWaits()) return true;
  if (!weak || city_.isCamp(here_)) return false;
  if (!autoplay::restsAfterMove(G::cs_battleMoveCDTimes)) aStarMoveToDestination(getCurMapCampRandomPath());
  return true;  // an order to march out would lead him away again
}

bool Player::useSkills() {
  if (const auto target = isReady(kFireBurn) ? enemyOrEnemyCampInFirePoint() : std::nullopt;
      target && !city_.isReborn(*target)) {
    csFightLayer->useSkill(kFireBurn, target);
    return true;
  }
  if (isReady(kRushCar) && csFightLayer->isAttackByRushCar()) {
    if (autoplay::armyIsWeak()) {
      toast("cs.battle.text53");
      return true;
    }
    csFightLayer->useSkill(kRushCar);
  }
  if (isReady(kRepair) && csFightLayer->isOnOwnCamp()) csFightLayer->tryRepair();
  if (const auto target = isReady(kSuddenAttack) ? getRandomEnemyPoint() : std::nullopt)
    csFightLayer->useSkill(kSuddenAttack, target);
  return false;
}

void Player::march() {
  if (const auto enemy = getRandomEnemyPoint()) return aStarMoveToDestination(*enemy);
  if (!city_.isOwn()) return aStarMoveToDestination(getCurMapCampRandomPath());
  const Gate* gate = chosenCountry() == player::country() ? nullptr : nextGate();
  if (!gate) return;
  if (gate->at == here_) G::s_isNeedChangeMap = true;
  aStarMoveToDestination(gate->at);
}

// To the chosen middle city, the chosen capital, any city still to be taken, or else just onwards.
const Gate* Player::nextGate() const {
  for (const Gate* gate : {isCanGotoSelectMidCity(), isCanGotoSelectCountry(), getNotMineRandomPointFromCurMap()}) {
    if (gate && !isOwnMap(gate->toMapId)) return gate;
  }
  return city_.gates.empty() ? nullptr : &city_.gates.back();
}

const Gate* Player::isCanGotoSelectMidCity() const {
  if (G::s_selectMidCountry < 0) return nullptr;
  return gateTo([](int mapId) { return mapId - kFirstMiddleCity == G::s_selectMidCountry; });
}

const Gate* Player::isCanGotoSelectCountry() const {
  return gateTo([](int mapId) { return countryOfCapital(mapId) == chosenCountry(); });
}

const Gate* Player::getNotMineRandomPointFromCurMap() const {
  return gateTo([](int mapId) { return !isOwnMap(mapId); });
}

const Gate* Player::gateTo(const std::function<bool(int)>& wanted) const {
  const auto found =
      std::find_if(city_.gates.begin(), city_.gates.end(), [&](const Gate& gate) { return wanted(gate.toMapId); });
  return found == city_.gates.end() ? nullptr : &*found;
}

void Player::aStarMoveToDestination(Tile goal) {
  if (const auto step = ground_.firstStep(here_, goal)) sendMove(city_.id, here_, city_.id, *step);
}

std::optional<Tile> Player::getRandomEnemyPoint() const {
  return firstTile([this](Tile tile) { return city_.holdsTarget(tile); });
}

std::optional<Tile> Player::enemyOrEnemyCampInFirePoint() const {
  return firstTile([this](Tile tile) { return csFightLayer->canBurn(tile); });
}

Tile Player::getCurMapCampRandomPath() const {
  return firstTile([this](Tile tile) { return city_.isCamp(tile) && !city_.isReborn(tile); }).value_or(Tile{});
}

Tile Player::getSelfCityPathRandomPoint() const {
  const Gate* gate = gateTo(isOwnMap);
  if (!gate) gate = gateTo([](int mapId) { return mapId == kCentralCity; });
  if (!gate) return {};
  G::s_isNeedChangeMap = true;
  return gate->at;
}

}  // namespace crossserver

#include "crossserver/city_battle/fight_map.h"
#include "crossserver/city_battle/info_panel.h"
#include "state/globel_value.h"
#include "ui/kit/map_layer.h"

namespace crossserver {
namespace {

using namespace field;
using G = GlobelValue;

constexpr int kFireReach = 2;

struct SkillEffect {
  const char* frames;
  int count, rounds;
  Vec lift;
  int z;
};
constexpr SkillEffect kRushEffect{"GZTX_01_%02d.png", 12, 3, {0, 40}, 199},
    kFireEffect{"GZTX_02_%02d.png", 6, 1, {5, 119.6}, 201}, kSuddenEffect{"GZTX_04_%02d.png", 9, 1, {0, 20}, 201},
    kRepairEffect{"GZTX_05_%02d.png", 12, 3, {0, 20}, 199};

void play(Node* view, const SkillEffect& effect, Tile tile) {
  Node* sprite = view->add(make<Sprite>(), CSBattleFightLayer::getPosByTileXY(tile) + effect.lift, effect.z);
  sprite->runAction(
      act::sequence({act::repeat(Frames{effect.frames, effect.count, 0.5f}.action(), effect.rounds), act::remove()}));
}

// "map;x;y"
std::optional<Tile> tileNamedBy(const std::string& parameter) {
  const auto parts = TextTools::mySplit(parameter, ';');
  return parts.size() < 3 ? std::nullopt : autoplay::cellOf(parts[1] + "," + parts[2]);
}

}  // namespace

bool CSBattleFightLayer::isAttackByRushCar() const {
  return std::any_of(std::begin(kAround), std::end(kAround), [this](Tile step) {
    return city.isEnemyCamp({own_.x + step.x, own_.y + step.y});
  });
}

bool CSBattleFightLayer::isInFireBurn(Tile tile) const { return distance(tile, own_) <= kFireReach; }

bool CSBattleFightLayer::canBurn(Tile tile) const {
  return isInFireBurn(tile) && (city.holdsTarget(tile) || city.isEnemyCamp(tile));
}

bool CSBattleFightLayer::canQuickWalk(Tile tile) const {
  if (tile == own_ || city.isReborn(tile) || city.holdsEnemies(tile)) return false;
  return city.isCamp(tile) ? city.isOwn() : city.isOpenGround(tile);
}

bool CSBattleFightLayer::canAimAt(Tile tile) const {
  return armed_ == kQuickWalk ? canQuickWalk(tile) : armed_ == kFireBurn ? canBurn(tile) : city.holdsTarget(tile);
}

void CSBattleFightLayer::showAimingMarks() {
  for (Tile tile : allTiles()) {
    const bool marked = armed_ == kQuickWalk ? canQuickWalk(tile) : armed_ == kSuddenAttack || isInFireBurn(tile);
    if (marked) picture(overArmies_, armed_ == kQuickWalk ? "UI/xx3.png" : "UI/xx4.png", getPosByTileXY(tile));
  }
  if (armed_ == kQuickWalk) addQuickWalkAnimation();
}

void CSBattleFightLayer::addQuickWalkAnimation() {
  logDebug("addQuickWalkAnimation");
  playForever(overArmies_, {"GZTX_03_%02d.png", 12, 2}, getPosByTileXY(own_) + Vec{0, 20}, 1);
}

void CSBattleFightLayer::cleanAllSkill() {
  armed_ = kNoSkill;
  showChoices();
}

void CSBattleFightLayer::pressSkill(Skill skill) {
  const bool takesBack = skill == armed_ || skill == std::exchange(sent_, kNoSkill);
  cleanAllSkill();
  if (restsAfterMove() || takesBack) return;
  if (skill == kRushCar) {
    if (!isAttackByRushCar()) return toast("cs.battle.text37");
    return autoplay::armyIsWeak() ? toast("cs.battle.text53") : useSkill(skill);
  }
  if (skill == kRepair) {
    if (!city.isCamp(own_)) return toast("cs.battle.text35");
    if (city.isOwn()) tryRepair();
    return;
  }
  armed_ = skill;
  showChoices();
}

void CSBattleFightLayer::tryRepair() {
  defenceOf(city.id) == fullDefenceOf(city.id) ? toast("cs.battle.text36") : useSkill(kRepair);
}

void CSBattleFightLayer::useSkill(Skill skill, std::optional<Tile> target) {
  sent_ = skill;
  if (skill == kSuddenAttack) suddenTarget_ = *target;
  if (skill == kFireBurn) {
    fireTarget_ = *target;
    fireBurnPending_ = true;
  }
  sendSkill(skill, city.id, target);
  cleanAllSkill();
}

// Takes every answer, whether he or the automatic player asked: one that stayed would hold back all later ones.
void CSBattleFightLayer::allSkillUseListenning(float) {
  if (!take<Protocol::Packet_S2C_CrossServerBattleUseSkillResponse>(this)) return;
  const auto& answer = G::s_csUseSkillResponse;
  sent_ = kNoSkill;
  if (answer.ret != 0) {
    toast("cs.battle.text40");
  } else if (answer.skillId >= kRushCar && answer.skillId <= kRepair) {
    setOwned(answer.skillId, false);
    panel->updateSkillStatus();
    showSkillUsed(Skill(answer.skillId));
  }
  if (std::exchange(fireBurnPending_, false)) G::s_csIsSelfAttackCityCamp = false;
}

void CSBattleFightLayer::showSkillUsed(Skill skill) {
  auto tellOfCity = [this](const char* key) { toast(gameText(key, city.name), kToastYellow); };
  if (skill == kRushCar || skill == kRepair) {
    play(view_, skill == kRushCar ? kRushEffect : kRepairEffect, own_);
    tellOfCity(skill == kRushCar ? "cs.battle.text21" : "cs.battle.text34");
  } else if (skill == kSuddenAttack) {
    play(view_, kSuddenEffect, suddenTarget_);
  } else if (skill == kFireBurn) {
    play(view_, kFireEffect, fireTarget_);
    const std::string& parameter = G::s_csUseSkillResponse.text;
    logDebug("skillParamResponse=%s", parameter.c_str());
    if (const auto hit = tileNamedBy(parameter); hit && city.isEnemyCamp(*hit)) tellOfCity("cs.battle.text52");
  }
}

}  // namespace crossserver

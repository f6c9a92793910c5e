#pragma once

#include "crossserver/city_battle/battle_field.h"
#include "engine/node.h"

namespace crossserver {

class CSBattleFightLayer;

// Plays one map of the city battle for the player, a decision a second, while he has switched that on.
class CCCSBattleHangUpListennerLayer : public Node {
 public:
  explicit CCCSBattleHangUpListennerLayer(CSBattleFightLayer* mapLayer);

  bool isBuying(field::Skill skill) const { return skillPending && skill == wanted_; }
  void hangUpListenner(float);
  void purchaseSkillListenner(float);

 private:
  using Tile = field::Tile;

  // Each says whether it has used up this second.
  bool buySkill();
  bool passGate();
  bool findSoldiers();
  bool useSkills();

  void march();
  void aStarMoveToDestination(Tile goal);
  std::optional<Tile> getRandomEnemyPoint() const;
  std::optional<Tile> enemyOrEnemyCampInFirePoint() const;
  Tile getCurMapCampRandomPath() const;
  Tile getSelfCityPathRandomPoint() const;
  const field::Gate* gateTo(const std::function<bool(int mapId)>& wanted) const;
  const field::Gate* nextGate() const;
  const field::Gate* isCanGotoSelectMidCity() const;
  const field::Gate* isCanGotoSelectCountry() const;
  const field::Gate* getNotMineRandomPointFromCurMap() const;

  CSBattleFightLayer* csFightLayer;
  const field::City& city_;
  autoplay::Ground ground_{field::kSide, field::kSide};
  autoplay::Drafting drafting_{this};
  Tile here_;
  field::Skill wanted_ = field::kNoSkill;
  bool skillPending = false;
};

}  // namespace crossserver

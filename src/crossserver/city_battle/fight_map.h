#pragma once

#include "crossserver/city_battle/battle_field.h"
#include "ui/kit/animations.h"
#include "ui/kit/kit.h"

class MapLayer;

namespace crossserver {

class CSBattleInfoAndMenuLayer;

// One city of the battle across servers: its tiles, its gates and the armies on them.
class CSBattleFightLayer : public Layer {
 public:
  using Tile = field::Tile;
  using Skill = field::Skill;

  explicit CSBattleFightLayer(int mapId);
  void onEnter() override;
  void onLeave() override;

  static Vec getPosByTileXY(Tile tile);
  Tile ownTile() const { return own_; }
  bool gridBuilt() const { return !tiles_.empty(); }
  bool isOnOwnCamp() const { return city.isOwn() && city.isCamp(own_); }
  bool isAttackByRushCar() const;
  bool canBurn(Tile tile) const;

  // ---- Skills.
  void pressSkill(Skill skill);  // one that he owns
  void useSkill(Skill skill, std::optional<Tile> target = {});
  void tryRepair();
  void cleanAllSkill();

  const field::City city;
  CSBattleInfoAndMenuLayer* panel = nullptr;

 private:
  struct Army {
    Sprite* sprite = nullptr;
    TextNode* count = nullptr;
  };
  struct TileNodes {
    MenuItem* button;
    Army army;
  };
  struct GateNodes {
    const field::Gate* gate;
    MenuItem* button;
    Army waiting;  // on the far side
  };

  // ---- fight_map.cpp
  void preloadRes(float);
  void loadMapInfo();
  void addGateAnimation(const field::Gate& gate);
  Army addArmy(Tile tile, int z);
  void sendFirstRankPackage();
  void sendRankPackagePer60s(float);
  void getInitArmyFormation();
  TileNodes& nodesOf(Tile tile) { return tiles_[tile.x * field::kSide + tile.y]; }

  // ---- marching.cpp
  bool isMovable(Tile tile) const;
  bool isAttack(Tile tile) const;
  bool isMyHome() const { return city.isOwn() && city.id <= field::kCapitals; }
  bool mayTap(Tile tile) const;
  void menuItemCallback(Tile tile);
  void menuGatesCallback();
  void updateSelfPos();
  void updatePlayersPosListenning(float);
  void carryNews();
  void selfRunAnimation();
  void selfMoveEnd();
  static void show(const Army& army, int country, int count, bool afloat);
  void showOwnArmy(i64 count);
  void showArmies();
  void showChoices();
  void addSelfDirectionAnimation();

  // ---- skills.cpp
  bool isAiming() const { return armed_ != field::kNoSkill; }
  bool isInFireBurn(Tile tile) const;
  bool canQuickWalk(Tile tile) const;
  bool canAimAt(Tile tile) const;
  void showAimingMarks();
  void addQuickWalkAnimation();
  void allSkillUseListenning(float);
  void showSkillUsed(Skill skill);

  // ---- news.cpp
  void startListening();
  void updateFightRewardListenning(float);
  void updateSelfCountryCreditListenning(float);
  void updateContinousBeatAndEndListenning(float);
  void updateEnemyBurnNoticeListenning(float);
  void randomRewardSkillListenning(float);
  void endCSBattleListenning(float);
  void updateFightNoticeAndSelfAttackCityListenning(float);
  void changeCityMasterListenning(float);
  void isCanDraftSoldier(float);

  MapLayer* view_ = nullptr;
  Menu* menu_ = nullptr;
  Node *underArmies_ = nullptr, *overArmies_ = nullptr;  // the marks of what he can do now
  std::vector<TileNodes> tiles_;
  std::vector<GateNodes> gates_;
  Tile own_, previous_;
  Skill armed_ = field::kNoSkill, sent_ = field::kNoSkill;
  Tile fireTarget_, suddenTarget_;
  bool fireBurnPending_ = false, isOver_ = false;
};

}  // namespace crossserver

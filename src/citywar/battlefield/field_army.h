#pragma once
#include "citywar/war_map/war_pieces.h"

namespace citywar {

enum BattleSide { kAttackers, kDefenders };

// An army on a city's battlefield: waiting in the crowd, or fighting on the road.
class WarFightBattleFieldArmy : public Sprite {
 public:
  static constexpr int kZ = 10;

  WarFightBattleFieldArmy(BattleSide side, bool navy, const std::string& name, const std::string& server);
  void createAudienceArmy();
  void createBattleArmy(const WorldCityBattlePlayer& record);
  void showCreateBattleArmy();  // it stays hidden for a moment, then greets
  void playAttackAction();
  void moveTo(Vec place);

  bool onTouchBegan(const Touch& touch) override;
  void onTouchEnded(const Touch&) override;
  void onTouchCancelled(const Touch& touch) override { onTouchEnded(touch); }

  WorldCityBattlePlayer fighter;

 private:
  struct Figures;
  const Figures& figures() const;
  void addFigure(Vec at, float lean);
  void createBattleArmyComeDialog();

  BattleSide side;
  bool isNavy, placed = false;
  std::string fullName;
  Node* soldiers;
  static inline Weak<Node> armyCard;  // one at a time
};

}  // namespace citywar

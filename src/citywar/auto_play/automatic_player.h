#pragma once

#include "citywar/defence/battle_rules.h"

namespace citywar::defence {

class CityBattleFightLayer;

// Unseen on the field. While automatic play is on, it decides once a second what the player would do.
class CCCityBattleHangUpListennerLayer : public Node {
 public:
  CCCityBattleHangUpListennerLayer(CityBattleFightLayer* fightLayer, int side);

  void hangUpListenner(float);

 private:
  bool isCanUseFirstBuyPoint(Cell here) const;
  bool buyFirst(int soldierLevel);
  void draft();
  Cell target() const;
  void aStarMoveToDestination(Cell here, Cell destination);

  CityBattleFightLayer* fightLayer;  // its parent
  int side;
  autoplay::Ground ground_{kColumns, kRows};
  autoplay::Drafting drafting_{this};
};

}  // namespace citywar::defence

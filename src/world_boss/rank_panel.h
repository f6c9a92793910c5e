#pragma once

#include "engine/label.h"

class ListView;

namespace world_boss {

// Who has done the most damage, and where the player stands. A row plays that lord's battle.
class WorldBossBattleRankListView : public Node {
 public:
  explicit WorldBossBattleRankListView(Vec panelAt);

  void showRanks();
  void showOwnRank();

 private:
  Node* rowOf(int index);
  void menutouchRectCallback(int index);

  Label *ownRank_, *ownDamage_;
  ListView* rows_;
};

}  // namespace world_boss

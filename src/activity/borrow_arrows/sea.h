#pragma once

#include "engine/layer.h"
#include "engine/sprite.h"
#include "state/for_player.h"

class Label;

namespace activity {

class Voyages;

// The river with the boat, the three banks of fog and the enemy's archers.
class CCBorrowArrowSail : public Layer {
 public:
  static inline ForPlayer<bool> isSkipAct;

  explicit CCBorrowArrowSail(Voyages* voyages);

  void updateNums();
  bool playSailAction(int cloud);  // false if the player skips it

 private:
  void addControls();
  void createArrowsAndCloud();
  void menuSkipAct(Object* sender);
  void playXiaoBingAct();
  void updateNumbers();

  Voyages* voyages_;
  int level_ = 0;
  Label* loadLabel_ = nullptr;  // null on the last day, when nothing sails
  Weak<Sprite> homeBoat_, ladenBoat_;
  std::vector<Node*> soldiers_, volleys_, bonusLabels_;
};

}  // namespace activity

#pragma once

#include "engine/layer.h"

class Sprite;

namespace minigames {

// The field of a hunt that the player shoots himself: it lets the animals loose, and every touch is a shot.
class CCHuntingAnimalLayer : public Layer {
 public:
  CCHuntingAnimalLayer(Callback<int> reduceJS, Callback<> updateBenefit);

  bool shooting() const { return shooting_; }
  void runShotAction(Vec at);
  bool onTouchBegan(const Touch& touch) override;

  Callback<int> reduceJS;  // takes shots
  Callback<> updateBenefit;

 private:
  void beginHunting();
  void addAnimal(float = 0);
  void runShotCallback(Node* shot);

  Sprite* aim_;
  bool shooting_ = false;
};

}  // namespace minigames

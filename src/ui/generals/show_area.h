#pragma once

// The cards make their own. Elsewhere: `add(make<CCGeneralShowArea>(), at, z)`; it is hidden until `showItem`.

#include "engine/layer.h"
#include "platform/types.h"

// The chat channels in which the player may show a general off.
class CCGeneralShowArea : public Layer {
 public:
  CCGeneralShowArea();

  void showItem(int generalId);
  void toggle(int generalId);  // what a card's show button does
  void menuCallback(Object* sender);
  bool covers(Vec screenPoint) const { return visible() && back_->containsWorldPoint(screenPoint); }

 private:
  Node* back_;
  u32 showGeneralId = 0;
};

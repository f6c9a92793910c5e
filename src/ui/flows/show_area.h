#pragma once

#include "engine/layer.h"
#include "platform/types.h"

// The chat channels in which the player may show something off. It is hidden until `showItem`.
class ShowArea : public Layer {
 public:
  void showItem(int id);
  void toggle(int id);  // what a card's show button does
  void menuCallback(Object* sender);
  bool covers(Vec screenPoint) const { return visible() && back_->containsWorldPoint(screenPoint); }

 protected:
  explicit ShowArea(const char* titleKey, float titleY = 215);
  float middle() const { return back_->width() / 2; }
  virtual void send(u8 channel, u32 id) = 0;

 private:
  Node* back_;
  u32 shownId_ = 0;
};

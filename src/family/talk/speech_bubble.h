#pragma once

#include "family/talk/beauty.h"
#include "ui/kit/modal_layer.h"

namespace family {

// A framed head on a bubble's left, and the words beside it.
void fillBubble(Node* bubble, Sprite* head, float frameScale, const std::string& words);

// What somebody says, for two seconds or until a touch.
class showLayer1 : public ModalLayer {
 public:
  // Takes the place of the bubble that shows, whose `then` is dropped.
  static showLayer1* say(const Beauty& speaker, const std::string& words, Callback<> then = {},
                         float frameScale = 1.4f);
  static void dismiss();

  showLayer1(const Beauty& speaker, const std::string& words, Callback<> then, float frameScale);
  void closeCallback();
  void onTouchEnded(const Touch&) override { closeCallback(); }

 private:
  Callback<> then_;
};

// A picture over the whole screen that fades in and out: a wedding, or a child on the way.
class MerryAnimationLayer : public ModalLayer {
 public:
  static constexpr int kTag = 909;
  explicit MerryAnimationLayer(const std::string& file);
};

}  // namespace family

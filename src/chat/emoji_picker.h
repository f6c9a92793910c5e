#pragma once

#include "engine/layer.h"

namespace chat {

class CCChatDialog;

// Offers the emoji by their names. Any tap closes it.
class ChatEmojiLayer : public Layer {
 public:
  explicit ChatEmojiLayer(CCChatDialog* dialog);

  bool onTouchBegan(const Touch&) override { return true; }
  void onTouchEnded(const Touch&) override { removeFromParent(); }

 private:
  void choose(const std::string& name);

  Weak<CCChatDialog> dialog_;
};

}  // namespace chat

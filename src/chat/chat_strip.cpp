#include "chat/line_composer.h"
#include "state/globel_value.h"
#include "ui/kit/kit.h"

namespace chat {
namespace {

constexpr int kChatZ = 55, kScrollRounds = 3;
constexpr float kShownSeconds = 15, kPointsPerSecond = 35;

// The newest chat line, over maps and battles. A tap opens the chat.
class CCPublicChatLayer : public Layer, private LineComposer {
 public:
  CCPublicChatLayer(bool narrow, bool noTouch)
      : LineComposer({.size = 20, .wrapAt = 0, .brief = true}), width_(narrow ? 550 : 800), y_(narrow ? 38 : 90) {
    fitToScreen(this);
    strip_ = add(make<Node>(), {0, y_});
    setVisible(false);
    back_ = picture(strip_, "f68.png", {}, kBottomLeft);
    words_ = strip_->add(make<Node>(), {0, back_->height() / 2});
    schedule(&CCPublicChatLayer::chatListener, 0.1f);
    if (!narrow && !noTouch) claimTouches(0, true);
  }

  void chatListener(float) {
    if (!std::exchange(GlobelValue::newChatMsg, false) || GlobelValue::chatMsgs.empty()) return;
    const float width = layOut(labelsOf(GlobelValue::chatMsgs.back()));
    back_->stretchTo({width + 10, back_->height()});
    strip_->stopAllActions();
    strip_->setPosition({0, y_});
    setVisible(true);
    if (const float over = width - width_; over > 0) {
      const float seconds = over / kPointsPerSecond;
      strip_->runAction(act::repeat(act::sequence({act::moveBy(seconds, {-over, 0}), act::moveBy(seconds, {over, 0})}),
                                    kScrollRounds));
    }
    unschedule(&CCPublicChatLayer::closeChat);
    schedule(&CCPublicChatLayer::closeChat, kShownSeconds);
  }

  void closeChat(float) {
    unschedule(&CCPublicChatLayer::closeChat);
    setVisible(false);
  }

  std::optional<Rect> clipRect() const override { return toWorldTransform()(Rect(0, 0, width_, kDesignSize.height)); }

  bool onTouchBegan(const Touch& touch) override {
    if (!back_->containsWorldPoint(touch.location)) return false;
    openWindow("CCChatDialog", {.z = kChatZ});
    return true;
  }

 private:
  float layOut(const Labels& labels) {
    words_->removeAllChildren();
    float x = 0;
    for (Label* each : labels) {
      GlobelValue::createChatEmoji(each);
      each->setAnchor(kLeft);
      x += words_->add(each, {x, 0})->width();
    }
    return x;
  }

  const float width_, y_;
  Node *strip_, *words_;
  Sprite* back_;
};

const Door kDoor = door(
    "CCPublicChatLayer",
    [](const Open& open) -> Node* {
      return make<CCPublicChatLayer>(jsonBool(open.p, "narrow"), jsonBool(open.p, "noTouch"));
    },
    R"({"noTouch": true})");

}  // namespace
}  // namespace chat

#include "city/hud/parts.h"

#include "ui/widgets/button_factories.h"

namespace hud {

SpriteItem* cornerButton(Looks looks, Vec at, TapCallback tap) {
  SpriteItem* item = button(nullptr, {.looks = looks, .at = at}, std::move(tap));
  item->setAnchor(kTopLeft);
  return item;
}

BitmapLabel* digits(Node* parent, std::string text, const char* font, float scale, Vec at) {
  auto* number = parent->add(make<BitmapLabel>(std::move(text), font), at);
  number->setScale(scale);
  return number;
}

Sprite* loop(Node* parent, const char* prefix, const char* format, int count, float seconds, Vec at) {
  const Ref<Animation> animation = CDialogButtonWidget::createAnimal(count, prefix, format);
  SpriteFrame* first = animation && !animation->frames.empty() ? animation->frames.front().get() : nullptr;
  return loop(parent, make<Sprite>(first), animation, seconds, at);
}

Sprite* loop(Node* parent, Sprite* sprite, Animation* animation, float seconds, Vec at) {
  if (animation && !animation->frames.empty()) sprite->runAction(act::forever(act::animateOver(seconds, animation)));
  return parent->add(sprite, at);
}

}  // namespace hud

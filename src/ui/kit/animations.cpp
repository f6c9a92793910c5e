#include "ui/kit/animations.h"

#include "platform/log.h"

namespace {

Sprite* addRunning(Node* parent, const Frames& frames, Vec at, int z, Action action) {
  Sprite* sprite = parent->add(make<Sprite>(frames::find(strf(frames.format.c_str(), 1))), at, z);
  sprite->runAction(std::move(action));
  return sprite;
}

}  // namespace

Action Frames::action() const {
  auto* animation = make<Animation>();
  for (int number = 1; number <= count; ++number) {
    if (SpriteFrame* frame = frames::find(strf(format.c_str(), number))) animation->frames.emplace_back(frame);
  }
  return act::animateOver(seconds, animation);
}

Sprite* playForever(Node* parent, const Frames& frames, Vec at, int z) {
  return addRunning(parent, frames, at, z, act::forever(frames.action()));
}

Sprite* playOnce(Node* parent, const Frames& frames, Vec at, int z, Callback<Node*> then) {
  return addRunning(parent, frames, at, z, act::sequence({frames.action(), then ? act::call(then) : act::remove()}));
}

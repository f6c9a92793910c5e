/*
 * Plays the verdict's animation once, calls the caller back and then repeats the last frames
 * without end.
 */
#include "battle/verdict.h"

#include "battle/battle_tools.h"

namespace battle {

Sprite* showVerdict(Node* parent, const std::string& effect, Vec at, float seconds, Callback<Node*> then) {
  constexpr int kFrames = 10, kFlickering = 2, kZ = 15;
  Animation* entrance = frameAnimation(effect, kFrames);
  const auto& frames = entrance->frames;
  // An animation of fewer than two frames gives what it has, so the range can't begin before the
  // first.
  auto* flicker = make<Animation>(std::vector(frames.end() - std::min<int>(kFlickering, frames.size()), frames.end()));

  Sprite* sprite = parent->add(make<Sprite>(), at, kZ);
  sprite->runAction(
      act::sequence({playOver(seconds, entrance), act::call(std::move(then)), act::forever(playOver(0.2f, flicker))}));
  return sprite;
}

}  // namespace battle

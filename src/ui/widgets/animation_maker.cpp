/*
 * Builds animations from numbered picture names and keeps them in one shared map. The three
 * getters only choose the number of digits and whether a name is looked up among the loaded frames
 * or as a file; animationOf does the work.
 */
#include "ui/widgets/animation_maker.h"

#include "engine/sprite.h"
#include "platform/log.h"

namespace {

SpriteFrame* frameOfFile(std::string_view file) {
  Sprite* picture = Sprite::fromFile(file);
  return picture ? picture->frame() : nullptr;
}

Animation* animationOf(const std::string& prefix, int digits, int count, float delay,
                       SpriteFrame* (*frameNamed)(std::string_view)) {
  // A reference to the map's own slot, null for a new prefix, so the assignment below also stores
  // the animation. It is stored even if no frame is found.
  Animation*& kept = AnimationMaker::animateDict()[prefix];
  if (kept) return kept;
  kept = new Animation({}, delay);
  for (int i = 1; i <= count; ++i) {
    // With prefix "walk" and i = 3, two digits give walk03.png and four give walk0003.png.
    std::string name = strf("%s%0*d.png", prefix.c_str(), digits, i);
    SpriteFrame* frame = frameNamed(name);
    logDebug("FRAME NAME=%s", name.c_str());
    logDebug("FRAME=%x", unsigned(reinterpret_cast<uintptr_t>(frame)));
    if (frame) kept->frames.emplace_back(frame);
  }
  return kept;
}

}  // namespace

std::map<std::string, Animation*>& AnimationMaker::animateDict() {
  // Never deleted, so the map can still be used while other statics are destroyed at exit.
  static auto& kept = *new std::map<std::string, Animation*>;
  return kept;
}

Animation* AnimationMaker::getAnimationByFrame(const std::string& prefix, std::string_view, int count, float delay) {
  return animationOf(prefix, 2, count, delay, frames::find);
}

Animation* AnimationMaker::getAnimationByFrame4(const std::string& prefix, std::string_view, int count, float delay) {
  return animationOf(prefix, 4, count, delay, frames::find);
}

Animation* AnimationMaker::getAnimationByFrame4ByFile(const std::string& prefix, std::string_view, int count,
                                                      float delay) {
  return animationOf(prefix, 4, count, delay, frameOfFile);
}

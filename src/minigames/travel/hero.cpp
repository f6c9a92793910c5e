#include "minigames/travel/hero.h"

#include "state/player.h"
#include "ui/kit/animations.h"
#include "ui/kit/kit.h"

namespace minigames {

namespace {

constexpr int kWalkAction = 1, kStepsTag = 300, kBuffZ = 10;
constexpr float kStepSeconds = 0.5f, kCycleSeconds = 0.9f;

// A buff appears, swells and then hovers. The four types have consecutive frame names.
struct BuffStage {
  int firstName, frames;
  float seconds, height;
};
constexpr BuffStage kOnceStages[] = {{34, 9, 0.45f, 50}, {30, 13, 0.65f, 40}}, kHovering{38, 13, kCycleSeconds, 70};

bool isBuff(int type) { return type >= 1 && type <= 4; }

Frames framesOf(const BuffStage& stage, int type) {
  return {strf("QT%03d_%%02d.png", stage.firstName + type - 1), stage.frames, stage.seconds};
}

}  // namespace

TravelHero::TravelHero(Facing facing, Vec pixel) : facing_(facing) {
  stand(pixel);
  const int type = journey().buff & 15, stepsUsed = journey().buff >> 4;
  if (!isBuff(type)) return;
  buffType_ = type;
  buffStepsLeft_ = std::max(kBuffSteps - stepsUsed, 0);
  runForeverBuff();
}

std::string TravelHero::framePrefix() const {
  constexpr const char* kColours[] = {"LD_GREEN_1_", "LD_RED_2_", "LD_BULE_3_"};
  const size_t country = player::country() - 1;
  if (country >= std::size(kColours)) return {};
  return std::string(kColours[country]) + (facing_ == kUpRight || facing_ == kUpLeft ? "1_" : "2_");
}

void TravelHero::face(Facing facing, Vec pixel) {
  stopAction(kWalkAction);
  facing_ = facing;
  setFlipX(facing == kDownRight || facing == kUpLeft);
  setPosition(getRealPoint(facing, pixel));
}

void TravelHero::stand(Vec pixel) {
  face(facing_, pixel);
  const std::string prefix = framePrefix();
  if (prefix.empty()) return;
  // One frame of the blue hero is known under both spellings.
  if (prefix != "LD_BULE_3_2_" || !setFrameNamed("LD_BLUE_3_2_04.png")) setFrameNamed(prefix + "04.png");
}

void TravelHero::animationRunOneStepNew(Vec from, Vec to, Callback<Node*> then) {
  const Facing facing = getDirectByPoint(from, to);
  if (facing != facing_ || !hasAction(kWalkAction)) {
    face(facing, from);
    if (frame()) runAction(act::forever(Frames{framePrefix() + "%02d.png", 4, kCycleSeconds}.action()), kWalkAction);
  }
  runAction(act::sequence({act::moveTo(kStepSeconds, getRealPoint(facing, to)), act::call(std::move(then))}));
  if (buffType_ == 0) return;
  if (--buffStepsLeft_ > 0) return addBuffKeepTimes();
  buffType_ = 0;
  if (buffSprite_) buffSprite_->removeFromParent();
}

void TravelHero::gainBuff(int type) {
  journey().buff = type;
  buffStepsLeft_ = kBuffSteps;
  if (!isBuff(type)) return;
  buffType_ = type;
  runOnceAnimation(0);
}

void TravelHero::runOnceAnimation(int stage) {
  if (stage == std::size(kOnceStages)) return runForeverBuff();
  if (buffSprite_) buffSprite_->removeFromParent();
  const BuffStage& look = kOnceStages[stage];
  buffSprite_ = playOnce(this, framesOf(look, buffType_), contentSize().centre() + Vec{0, look.height}, kBuffZ,
                         {this, [this, stage] { runOnceAnimation(stage + 1); }});
}

void TravelHero::runForeverBuff() {
  if (buffSprite_) buffSprite_->removeFromParent();
  buffSprite_ =
      playForever(this, framesOf(kHovering, buffType_), contentSize().centre() + Vec{0, kHovering.height}, kBuffZ);
  addBuffKeepTimes();
}

void TravelHero::addBuffKeepTimes() {
  if (!buffSprite_ || buffStepsLeft_ == 0) return;
  buffSprite_->removeChildByTag(kStepsTag);
  buffSprite_->add(labelOf(std::to_string(buffStepsLeft_), 18), buffSprite_->contentSize().centre() + Vec{20, -35}, 100,
                   kStepsTag);
}

}  // namespace minigames

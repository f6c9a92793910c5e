#include "world_boss/battlefield.h"

#include "ui/kit/animations.h"
#include "ui/kit/kit.h"

namespace world_boss {

namespace {

// The soldiers of one side of the field.
struct Flank {
  const char* prefix;
  Vec entry;
  bool mirrored;
  Vec leapTop, leapEnd;
};
constexpr Flank kRightFlank{"bing2_", {580, 0}, true, {10, 30}, {30, 10}},
    kLeftFlank{"bing1_", {100, 480}, false, {-5, 50}, {-20, 30}};

struct Soldier {
  Vec post;
  const Flank& flank;
};
constexpr Soldier kSoldiers[] = {{{478, 228}, kRightFlank}, {{506, 238}, kRightFlank}, {{528, 251}, kRightFlank},
                                 {{547, 260}, kRightFlank}, {{376, 282}, kLeftFlank},  {{390, 294}, kLeftFlank},
                                 {{410, 305}, kLeftFlank}};

constexpr int kFigures = 16, kFiguresPerRow = 6, kCrowd = 5;
constexpr Vec kFirstFigure{55, 155};
constexpr char kStanding[] = "wanjia_1_0001.png", kCounterStrike[] = "updateAutoBattleBossAction";

Action framesOf(const std::string& prefix, int count, float seconds) {
  return Frames{prefix + "%04d.png", count, seconds}.action();
}

// Without its frames an animation takes no time, and could not be repeated.
void loop(Node* node, const std::string& prefix, int count, float seconds) {
  node->runAction(act::forever(act::together({framesOf(prefix, count, seconds), act::delay(seconds)})));
}

}  // namespace

void WorldBossSprite::playBossAction(const std::string& prefix, int frames) {
  stopAllActions();
  setFrameNamed(prefix + "0001.png");
  loop(this, prefix, frames, 2);
}

void WorldBossSprite::playBossActionByType(EMActionType type, bool withSkill) {
  if (type == kWait) return playBossAction("lvbu_wait_", 12);
  if (type == kDie) return playBossAction("lvbu_die_", 20);
  if (withSkill) {
    playBossAction("lvbu_skill_", 30);
  } else {
    lrand48() % 2 == 0 ? playBossAction("lvbu_attack1_", 11) : playBossAction("lvbu_attack2_", 14);
  }
  scheduleOnce("waitPlayWait", 2.1f, [this] { waitPlayWait(); });
}

Battlefield::Battlefield() : boss_(add(make<WorldBossSprite>(), {450, 345}, 1)) {
  boss_->setScale(1.1f);
  champion_ = picture(this, kStanding, kFirstFigure);
  for (int i = 1; i < kFigures; ++i) {
    const int row = i / kFiguresPerRow, column = i % kFiguresPerRow;
    picture(this, kStanding, kFirstFigure + Vec{40 * column - 15 * row, -25 * column - 60 * row});
  }
  updateBing(0);
  schedule(&Battlefield::updateBing, 3);
  scheduleOnce(kCounterStrike, 7, [this] { updateAutoBattleBossAction(); });
}

void Battlefield::playWanjiaAction(Move move) {
  champion_->stopAllActions();
  if (move == kFallBack) {
    champion_->setPosition(kFirstFigure);
    champion_->setFrameNamed(kStanding);
    return;
  }
  loop(champion_, "wanjia_3_", 10, 1);
  champion_->runAction(act::sequence({act::moveTo(1.7f, {340, 220}), act::moveTo(0.5f, {387, 250})}));
}

int Battlefield::getSoldierIdentIsNULL() const {
  for (int post = 0; post < kPosts; ++post) {
    if (!soldiers_[post]) return post;
  }
  return kNobody;
}

int Battlefield::getSoldierCount() const {
  return std::count_if(std::begin(soldiers_), std::end(soldiers_), [](Sprite* soldier) { return soldier; });
}

int Battlefield::getSoldierIdentNotNULL() const {
  for (int post = 0; post < kPosts; ++post) {
    if (soldiers_[post] && lrand48() % 1000 > 200) return post;
  }
  return kNobody;
}

void Battlefield::updateBing(float) {
  const int empty = getSoldierIdentIsNULL();
  if (empty == kNobody) return;
  const Flank& flank = kSoldiers[empty].flank;
  const std::string prefix = flank.prefix;
  Sprite* soldier = soldiers_[empty] = picture(this, prefix + "3_0001.png", flank.entry);
  soldier->setFlipX(flank.mirrored);
  loop(soldier, prefix + "2_", 10, 0.7f);
  const auto stand = [prefix](Node* arrived) {
    arrived->stopAllActions();
    loop(arrived, prefix + "3_", 17, 0.7f);
  };
  soldier->runAction(act::sequence({act::moveTo(1.5f, kSoldiers[empty].post), act::call({this, stand})}));
}

void Battlefield::playBingAction(int post) {
  if (post == kNobody || !soldiers_[post]) return;
  Sprite* soldier = soldiers_[post];
  const auto& [from, flank] = kSoldiers[post];
  soldier->stopAllActions();
  soldier->setPosition(from);
  soldier->runAction(
      act::sequence({act::delay(0.5f), act::bezierTo(1.2f, from, from + flank.leapTop, from + flank.leapEnd)}));
  soldier->runAction(act::sequence(
      {act::delay(0.5f), framesOf(flank.prefix + std::string("4_"), 10, 1), act::fadeOut(0.5f), act::remove()}));
}

void Battlefield::updateAutoBattleBossAction() {
  const bool crowded = getSoldierCount() >= kCrowd;
  boss_->playBossActionByType(WorldBossSprite::kAttack, crowded);
  if (crowded) {
    for (int post = 0; post < kPosts; ++post) playBingAction(post);
  } else {
    playBingAction(getSoldierIdentNotNULL());
  }
  scheduleOnce(kCounterStrike, 6 + lrand48() % 5, [this] { updateAutoBattleBossAction(); });
}

}  // namespace world_boss

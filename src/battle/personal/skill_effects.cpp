// How a skill looks: its launch, its trajectory, and what it draws on those whom it hits or cheers.

#include "battle/personal/battle_layer.h"
#include "battle/personal/effect_name.h"
#include "battle/personal/effect_tables.h"
#include "ui/data_tools.h"
#include "ui/kit/kit.h"

namespace battle {
namespace {

using Field = CCPersonerBattleLayer;

// The "type" of a skill.
enum SkillType { kNamedSkill = 1, kInstantSkill = 2, kOtherNamedSkill = 3 };
// Compared with a round's launchFlag in announceSkill. A value outside these three, 0 included,
// shows no sign.
enum LaunchFlag { kFirstSign = 1, kSecondSign, kBothSigns };

constexpr int kLastBuiltInSkill = 506;
constexpr int kUnawaitedSkill = 730, kMidScreenSkill = 732;
constexpr int kBuffHitTags = 50;
constexpr float kShotSpeed = 1500;  // points a second

// Tells whether a skill's effects are read from its own attributes or from the builtIn tables. The
// last built-in id splits the two, with exceptions on both sides: 428 is configured although it is
// below 506, and 540, 633 and 643 use the tables although they are above it. drawMorale doesn't
// ask here but compares with 506 itself.
bool isConfigured(int skill) {
  return skill == 428 || (skill > kLastBuiltInSkill && skill != 540 && skill != 633 && skill != 643);
}

// lanchSkillTXExt reports "nothing to draw" by leaving the frame count unset, so its callers test
// this before they use the name.
bool hasFrames(const CCSkillTxInfo& effect) { return effect.frameNum > 0; }
// Negative shifts count as none: a configured pair of -20 and 15 moves the effect by 0 and 15.
Vec shiftOf(const CCSkillTxInfo& effect) { return {std::max(effect.param1, 0), std::max(effect.param2, 0)}; }

// Left and right are fixed sides of the field, whereas friend and foe depend on who launched the
// skill. A hit with another value of `on` is drawn on either side.
bool appliesTo(const builtIn::Hit& hit, bool targetIsLeft, bool launcherIsLeft) {
  switch (hit.on) {
    case builtIn::Hit::kLeftSide: return targetIsLeft;
    case builtIn::Hit::kRightSide: return !targetIsLeft;
    case builtIn::Hit::kFriend: return targetIsLeft == launcherIsLeft;
    case builtIn::Hit::kFoe: return targetIsLeft != launcherIsLeft;
    default: return true;
  }
}

float launchScale(const std::string& name) { return name == "TX354" ? 0.8f : 1; }

// Sets only how long one round of the frames lasts while a shot is under way. The time of the
// flight itself comes from the distance, so a slow loop doesn't make a slow shot.
float flightLoopSeconds(std::string_view name) {
  constexpr std::string_view kSlow[] = {"TX007", "TX009", "TX039", "TX044", "TX062"};
  return std::count(std::begin(kSlow), std::end(kSlow), name) ? 0.6f : 0.15f;
}

}  // namespace

// ---- One effect, one sprite.

Sprite* CCPersonerBattleLayer::addEffectSprite(Animation* animation, Vec at, bool flipX, int tag) {
  // An animation can have no frames, and front() of an empty list is undefined, so the sprite then
  // gets a null frame instead.
  Sprite* sprite = add(make<Sprite>(animation->frames.empty() ? nullptr : animation->frames.front().get()), at, 0, tag);
  sprite->setFlipX(flipX);
  return sprite;
}

// An animation found in m_TXAnimation is used as it is and frameNum is ignored. One that isn't
// found is asked of frameAnimation each time, since nothing is stored here.
Animation* CCPersonerBattleLayer::effectAnimation(const std::string& name, int frameNum) {
  if (auto ready = m_TXAnimation.find(name); ready != m_TXAnimation.end()) {
    logDebug("Get Animation %s From m_TXAnimation", name.c_str());
    return ready->second;
  }
  logDebug("Can not Get Animation %s From m_TXAnimation", name.c_str());
  return frameAnimation(name, frameNum);
}

// Wraps the callbacks that carry a record forward, so that they run through gate_.ifCurrent.
// Effects that nobody waits for use a plain act::call instead.
Action CCPersonerBattleLayer::thenCall(Ended ended) {
  return gate_.ifCurrent([this, ended] { (this->*ended)(); });
}

// Plays an effect that the record doesn't wait for: it leaves launchNum alone and ends in
// callback_attackIcon, not callback_attackLanch. The signs and flourishes use it as well.
void CCPersonerBattleLayer::runLaunchFiniteTimeTX(const std::string& name, float duration, int frameNum, Vec at,
                                                  bool flipX) {
  Animation* animation = effectAnimation(name, frameNum);
  Sprite* sprite = addEffectSprite(animation, at, flipX);
  sprite->setScale(launchScale(name));
  sprite->runAction(act::sequence({playOver(duration, animation), act::call({this, &Field::callback_attackIcon})}));
}

// The awaited counterpart of runLaunchFiniteTimeTX. Its end counts towards launchNum, so the
// caller must have raised that first, as playLaunchEffect does; kLaunchTag lets
// callback_attackLanch find the sprite.
void CCPersonerBattleLayer::runLaunchFiniteTimeTX_01(const std::string& name, float duration, int frameNum, Vec at,
                                                     bool flipX) {
  Animation* animation = effectAnimation(name, frameNum);
  Sprite* sprite = addEffectSprite(animation, at, flipX, kLaunchTag);
  sprite->setScale(launchScale(name));
  sprite->runAction(act::sequence({playOver(duration, animation), thenCall(&Field::callback_attackLanch)}));
}

// Plays a shot in one of two ways. With equal ends the animation is played where it stands for the
// whole duration; otherwise it loops while a second action moves the sprite. Both ways end in
// callback_shotLanch.
void CCPersonerBattleLayer::runShotFiniteTimeTX(const std::string& name, float duration, int frameNum, Vec from, Vec to,
                                                bool flipX) {
  Animation* animation = effectAnimation(name, frameNum);
  Sprite* sprite = addEffectSprite(animation, from, flipX, kShotTag);
  const Action landed = thenCall(&Field::callback_shotLanch);
  if (from == to) return sprite->runAction(act::sequence({playOver(duration, animation), landed}));
  sprite->runAction(act::forever(playOver(flightLoopSeconds(name), animation)));
  // The loop beside this sequence never ends by itself, so the sprite is hidden on arrival and
  // would otherwise go on playing at the target until it is removed.
  sprite->runAction(act::sequence({act::moveTo(duration, to), act::hide(), landed}));
}

// Ends in callback_effectLanch, which compares the number of ends with effectNum. Start it through
// playCountedEffect, or the two counts won't meet.
void CCPersonerBattleLayer::runEffectFiniteTimeTX(const std::string& name, float duration, int frameNum, Vec at,
                                                  int tag, bool flipX) {
  Animation* animation = effectAnimation(name, frameNum);
  Sprite* sprite = addEffectSprite(animation, at, flipX, tag);
  if (name == "TX233") sprite->setScale(5 / 6.f);
  sprite->runAction(act::sequence({playOver(duration, animation), thenCall(&Field::callback_effectLanch)}));
}

// Chooses whether the record waits for the launch effect. For an instant skill or skill 730
// launchNum stays as it was, so attck_launchIcon, finding 0, moves on while the effect is still
// playing.
void CCPersonerBattleLayer::playLaunchEffect(XmlRecord skill, const std::string& name, float duration, int frameNum,
                                             Vec at, bool flipX) {
  if (skill.integer("type") == kInstantSkill || skill.ident() == kUnawaitedSkill) {
    return runLaunchFiniteTimeTX(name, duration, frameNum, at, flipX);
  }
  ++launchNum;
  runLaunchFiniteTimeTX_01(name, duration, frameNum, at, flipX);
}

// Keeps the books for one effect on a target: one more end to wait for and one more tag to remove.
// The finished sprite stays on the layer until the last of its group has ended.
void CCPersonerBattleLayer::playCountedEffect(const std::string& name, float duration, int frameNum, Vec at, int tag,
                                              bool flipX) {
  ++effectNum;
  effectTags.push_back(tag);
  runEffectFiniteTimeTX(name, duration, frameNum, at, tag, flipX);
}

// The list is emptied as it is taken, so a second call removes nothing more. A tag that was pushed
// twice gets two removals.
void CCPersonerBattleLayer::removeEffectSprites() {
  for (int tag : std::exchange(effectTags, {})) removeChildByTag(tag);
}

// Darkens the field behind a flourish. An earlier layer and its timer go first; otherwise the old
// timer could take the new layer away too soon, and the old layer would be lost when skillBack is
// overwritten.
void CCPersonerBattleLayer::addSkillBack(float seconds) {
  constexpr u8 kDarkness = 180;
  removeSkillBack(0);
  skillBack = add(make<ColourLayer>(kBlack, kDarkness, kDesignSize), {});
  schedule(&Field::removeSkillBack, seconds);
}

// Serves both as the timer's target and as a direct call, hence the unused argument. Unscheduling
// makes the repeating timer fire once, and with no layer present the rest does nothing.
void CCPersonerBattleLayer::removeSkillBack(float) {
  unschedule(&Field::removeSkillBack);
  if (skillBack) std::exchange(skillBack, nullptr)->removeFromParent();
}

// ---- Which effects a skill has.

CCSkillTxInfo CCPersonerBattleLayer::lanchSkillTXExt(int skillId, const std::string& attribute, XmlRecord skill) {
  // Reads one effect attribute of a skill. The info comes back without a name or frame count if
  // the id isn't positive, the name isn't in one folder, or the effect's type is neither of the
  // two handled below.
  CCSkillTxInfo info;
  const EffectName named(skill.text(attribute));
  if (skillId <= 0 || !named.inOneFolder) return info;
  if (named.fullScreen) {
    info.mode = CCSkillTxInfo::kFullScreen;
    info.suffix = "full";
  }
  const XmlRecord effect = CCDataTools::getGameBattleSkill(named.name);
  if (effect.integer("type") == CCSkillTxInfo::kSingleType) {
    if (effect.has("shiftX")) info.param1 = effect.integer("shiftX");
    if (effect.has("shiftY")) info.param2 = effect.integer("shiftY");
  } else if (effect.integer("type") == CCSkillTxInfo::kThreeStageType) {
    // This replaces a full-screen mode set above. The two parameters now hold the frame counts of
    // the second and third stages, not shifts; drawTrajectory takes the second one for its flight.
    info.mode = CCSkillTxInfo::kThreeStages;
    info.param1 = effect.integer("framenum2");
    info.param2 = effect.integer("framenum3");
  } else {
    return info;
  }
  info.txName = named.name;
  info.frameNum = effect.integer("framenum1");
  return info;
}

// Finds the troop that an effect belongs to and hands over to the matching draw method; without a
// troop nothing is drawn. `index` picks a target only for hits and morale. A launch uses the
// launcher and a trajectory the first target, so the tags that attck_launchIcon and attck_shotIcon
// pass there have no effect.
void CCPersonerBattleLayer::lanchSkillTX(u8 effectKind, XmlRecord skill, Round round, int index) {
  const auto general = effectKind == kLaunchEffect ? troop(round->isLeft(), round->position)
                                                   : target(round, effectKind == kTrajectory ? 0 : index);
  if (!general) return;
  switch (effectKind) {
    case kLaunchEffect: logDebug("case 1: skillId=%d", skill.ident()); return drawLaunch(skill, *general);
    case kTrajectory: logDebug("case 2: skillId=%d", skill.ident()); return drawTrajectory(skill, *general);
    case kHitEffect:
      logDebug("case 3: skillId=%d", skill.ident());
      // Reading the loss is within bounds because target() has already checked the index against
      // the round's targets.
      return drawHit(skill, *general, round->loss[index], index);
    case kMoraleEffect: logDebug("case 4 skillid=%d", skill.ident()); return drawMorale(skill, *general, index);
  }
}

// A configured skill has at most one launch effect. A built-in one may have a launch effect, a
// flourish, or both, and of these only the launch effect can hold the record up.
void CCPersonerBattleLayer::drawLaunch(XmlRecord skill, const Troop& launcher) {
  const int id = skill.ident();
  const bool flipX = !launcher.left;
  // Kept for drawHit, which needs it to tell friend from foe. It is set before the early returns
  // because a skill without a launch effect can still have hits.
  launcherIsLeft = launcher.left;
  if (isConfigured(id)) {
    const CCSkillTxInfo effect = lanchSkillTXExt(id, "launchIcon", skill);
    if (!hasFrames(effect)) return;
    const Vec shift = shiftOf(effect);
    const bool midScreen = effect.mode == CCSkillTxInfo::kFullScreen || id == kMidScreenSkill;
    // In mid-screen the shifts are ignored. Beside a troop, the x shift goes through forwards()
    // and so depends on the side, while the y shift is added as it is.
    const Vec at = midScreen ? kScreenCentre : launcher.centre() + launcher.forwards(shift.x) + Vec(0, shift.y);
    return playLaunchEffect(skill, effect.txName, secondsFor(effect.frameNum), effect.frameNum, at, flipX);
  }
  if (const auto* effect = builtIn::launch(id)) {
    playLaunchEffect(skill, effect->name, attackDuration, effect->frames, launcher.centre() + Vec(0, effect->raise),
                     flipX);
  }
  if (const auto* effect = builtIn::flourish(id)) {
    // The darkness has its own factor, so it may last a shorter or longer time than the flourish
    // it belongs to.
    if (effect->darkFactor > 0) addSkillBack(effect->darkFactor * timeCoff);
    runLaunchFiniteTimeTX(effect->name, effect->factor * timeCoff, effect->frames,
                          effect->offset.from(launcher.centre(), launcher.left), flipX);
  }
}

// Starts from launchPoint, which attck_launchIcon must have set for this record. At 1500 points a
// second a flight of 750 points takes 0.5 * timeCoff seconds.
void CCPersonerBattleLayer::drawTrajectory(XmlRecord skill, const Troop& target) {
  auto fly = [&](const std::string& name, int frames, Vec to) {
    runShotFiniteTimeTX(name, (to - launchPoint).length() / kShotSpeed * timeCoff, frames, launchPoint, to,
                        target.left);
  };
  auto fillScreen = [&](const std::string& name, int frames, float seconds) {
    // Equal start and end make runShotFiniteTimeTX play in place, so the duration must be given
    // here and can't follow from a distance.
    launchPoint = kScreenCentre;
    runShotFiniteTimeTX(name, seconds, frames, kScreenCentre, kScreenCentre, target.left);
  };
  if (isConfigured(skill.ident())) {
    const CCSkillTxInfo effect = lanchSkillTXExt(skill.ident(), "shotIcon", skill);
    if (!hasFrames(effect)) return;
    // Only the second stage flies: an effect named TX900 would use TX900_2 with the framenum2
    // count.
    if (effect.mode == CCSkillTxInfo::kThreeStages) return fly(effect.txName + "_2", effect.param1, target.centre());
    if (effect.mode == CCSkillTxInfo::kOrdinary) return fly(effect.txName, effect.frameNum, target.centre());
    fillScreen(effect.txName, effect.frameNum, secondsFor(effect.frameNum));
  } else if (const auto* effect = builtIn::trajectory(skill.ident())) {
    if (effect->inPlaceFactor > 0) return fillScreen(effect->name, effect->frames, effect->inPlaceFactor * timeCoff);
    // Moves the stored launch point itself, so the flight's length and time are measured from the
    // raised start. The next record's launch sets the point afresh.
    launchPoint.y += effect->raiseStart;
    fly(effect->name, effect->frames, target.centre() + Vec(0, effect->raiseEnd));
  }
}

// Draws what a skill does to one target. Adding the target's index to the first tag keeps the
// sprites of different targets apart: a configured boon on target 2 gets tag 52.
void CCPersonerBattleLayer::drawHit(XmlRecord skill, const Troop& target, int loss, int index) {
  const int id = skill.ident();
  Vec at = target.centre() + target.forwards(-10);
  if (isConfigured(id)) {
    const CCSkillTxInfo harm = lanchSkillTXExt(id, "effectIcon", skill),
                        boon = lanchSkillTXExt(id, "effectBuffIcon", skill);
    // With both effects configured the loss decides: a loss of 300 shows the harm, a loss of 0 the
    // boon. With only one of them that one is shown whatever the loss.
    const bool harms = hasFrames(harm) && (!hasFrames(boon) || loss > 0);
    const CCSkillTxInfo& effect = harms ? harm : boon;
    if (!hasFrames(effect)) return;
    return playCountedEffect(effect.txName, secondsFor(effect.frameNum), effect.frameNum, at + shiftOf(effect),
                             (harms ? builtIn::kUpperHitTags : kBuffHitTags) + index, target.left);
  }
  for (const builtIn::Hit* effect : builtIn::hits(id)) {
    if (!appliesTo(*effect, target.left, launcherIsLeft)) continue;
    // The place carries over from one hit to the next, so each offset is taken from the effect
    // drawn before it; a hit that doesn't apply shifts nothing.
    at = effect->offset.from(at, target.left);
    playCountedEffect(effect->name, effect->factor * timeCoff, effect->frames, at, effect->firstTag + index,
                      target.left);
  }
}

// Unlike drawHit it uses the bare target index as the tag and mirrors the sprite the other way.
// Its split at 506 has no exceptions: 428 goes to the table and 540 to its attribute.
void CCPersonerBattleLayer::drawMorale(XmlRecord skill, const Troop& target, int index) {
  if (skill.ident() > kLastBuiltInSkill) {
    const CCSkillTxInfo effect = lanchSkillTXExt(skill.ident(), "moraleIcon", skill);
    if (!hasFrames(effect)) return;
    playCountedEffect(effect.txName, secondsFor(effect.frameNum), effect.frameNum, target.centre() + shiftOf(effect),
                      index, !target.left);
  } else if (const auto* effect = builtIn::morale(skill.ident())) {
    playCountedEffect(effect->name, effect->factor * timeCoff, effect->frames,
                      effect->offset.from(target.centre(), target.left), index, !target.left);
  }
}

// ---- The launch record.

void CCPersonerBattleLayer::attck_launchIcon(XmlRecord skill, Round round) {
  // Starts a record's launch. Whatever must be waited for raises launchNum, and
  // callback_attackLanch advances once that many ends have come. The counts are cleared first so
  // that ends of the previous record don't add to them.
  launchNum = onLaunchNum = 0;
  demonShieldReady = false;
  if (const auto launcher = troop(round->isLeft(), round->position)) {
    // The shield counts as ready only if the skill raises one and the launcher has an
    // extra-soldiers sprite that isn't showing yet. This looks at the state before the skill has
    // its effect.
    if (Sprite* extra = launcher->buffSprite(kExtraSoldiers); extra && raisesDemonShield(skill.ident())) {
      demonShieldReady = !extra->visible();
    }
    // With effects switched off a lunge takes their place. It is counted as one launch and ends in
    // the same callback, so the record advances the same way.
    if (!isOpenTX) {
      launchNum = 1;
      lunge(*launcher, 5, 0.175f, &Field::callback_attackLanch);
    } else if (skill.integer("type") != kInstantSkill) {
      attackAction(launcher->sprite);
    }
    announceSkill(skill, round->launchFlag, launcher->home);
    // Must precede lanchSkillTX and the later trajectory, which both belong to this launcher's
    // place.
    launchPoint = launcher->centre();
    if (isOpenTX) lanchSkillTX(kLaunchEffect, skill, round, kLaunchTag);
  }
  // Nothing to wait for: no launcher, no launch effect, or one that isn't awaited. Without this
  // call no callback would come and the battle would stand still.
  if (launchNum == 0) advance("callback_attackLanch");
}

// Shows the skill's name and the launch signs beside the troop for 0.4 seconds. None of it is
// counted in launchNum.
void CCPersonerBattleLayer::announceSkill(XmlRecord skill, int launchFlag, Vec troopAt) {
  constexpr float kSeconds = 0.4f;
  if (skill.integer("type") == kNamedSkill || skill.integer("type") == kOtherNamedSkill) {
    Node* name = nullptr;
    // A picture of the name is preferred, JN12.png for skill 12; without one the name is written
    // as a label.
    if (SpriteFrame* written = frames::findReal(strf("JN%d.png", skill.ident()))) {
      name = make<Sprite>(written);
    } else {
      name = labelOf(skill.text("name"), 20, {255, 255, 102});
    }
    // Above the effects, which are added after it.
    add(name, troopAt + Vec(80, -21), kTextZ);
    name->runAction(act::sequence({act::delay(kSeconds), act::hide(), act::call({this, &Field::callback_label})}));
  }
  auto sign = [&](const char* name, float raise) {
    runLaunchFiniteTimeTX(name, kSeconds, 14, troopAt + Vec(80, raise), false);
  };
  if (launchFlag == kSecondSign || launchFlag == kBothSigns) sign("TX023", 10);
  // When both signs show, this one goes up to 40 so that it doesn't cover the other at 10.
  if (launchFlag == kFirstSign || launchFlag == kBothSigns) sign("TX024", launchFlag == kBothSigns ? 40 : 10);
}

void CCPersonerBattleLayer::attck_shotIcon(XmlRecord skill, Round round) {
  // The shot is removed through effectTags like a hit effect, so its tag is noted even if nothing
  // was drawn. The check for a sprite comes last, as callback_shotLanch empties that list and goes
  // on to the hits.
  lanchSkillTX(kTrajectory, skill, round, kShotTag);
  effectTags.push_back(kShotTag);
  if (!childByTag(kShotTag)) callback_shotLanch();  // nothing flies
}

// ---- The ends of animations.

void CCPersonerBattleLayer::callback_attackLanch() {
  // Equality lets exactly one call through: with one launch awaited the first end advances, and a
  // further one would count 2 against 1 and be ignored.
  if (++onLaunchNum != launchNum) return;
  removeChildByTag(kLaunchTag);
  advance("callback_attackLanch");
}

// The hits belong to the same record as the shot, so this goes straight on to them without
// advance(). The shot is cleared first, before the hits add their own tags to the same list.
void CCPersonerBattleLayer::callback_shotLanch() {
  removeEffectSprites();
  playHitSound();
  if (Round round = currentRound()) attck_effectIcon(lastSkill, round);
}

// Waits for the slowest of the effects: with three counted, the first two ends only raise the
// count, and the third removes all the sprites and advances.
void CCPersonerBattleLayer::callback_effectLanch() {
  ++onEffectNum;
  logDebug("onEffectNum=%d", onEffectNum);
  if (onEffectNum != effectNum) return;
  logDebug("onEffectNum==effectNum");
  removeEffectSprites();
  advance("callback_effectLanch");
}

}  // namespace battle

// What the stable makes of the server's answers, and its effects.

#include "state/answers.h"
#include "config/lookups/horse_lookups.h"
#include "horses/stable/stable_page.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "ui/kit/rules.h"

using namespace Protocol;

namespace horses {
namespace {

constexpr int kUnlockHintTag = 524, kTrainHintTag = 525, kEffectTag = 526, kEffectZ = 10;
constexpr int kFirstHorse = 1;
constexpr float kNewStarSeconds = 1.5;

void toastGain(i64 exp) { toast(gameText("horse.info.text44", exp), kToastGreen); }

// The list still holds the horse as it was before. Experience begins anew with each stage.
i64 gainOf(const Packet_S2C_HorseTrainRush& rush) {
  const i64 after = std::max<i64>(rush.exp, 0);
  const HorseInfo* before = HorseDialog::getHorseInfoByBlood(rush.blood);
  if (!before) return after;
  const StarProgress left(HorseLookups::getHorseCfgByIdent(before->ident), before->exp);
  const i64 gain = cappedSum(after - std::max<i64>(before->exp, 0), before->ident == rush.ident ? 0 : left.total());
  return std::max<i64>(gain, 0);
}

void addLoop(Node* node, int tag, const Frames& frames, Vec at, float scale, int z = 0) {
  Sprite* effect = playForever(node, frames, at, z);
  effect->setTag(tag);
  effect->setScale(scale);
}

}  // namespace

bool HorseDialog::OnCmdIdObserver(int id) {
  switch (id) {
    case kListed:
      Answers::clear(kListed);
      onList();
      return true;
    case kUnlocked:  // its effect asks for the list
      runUnlockHorseAction(true);
      toast("horse.info.text42", kToastGreen);
      return true;
    case kLevelledUp:
      Answers::clear(kLevelledUp);
      toast("horse.info.text43", kToastGreen);
      // Another horse grows by its training while he looks at this one.
      if (HorseLookups::getHorseBloodByIdent(GlobelValue::s_horseLevelUp.newIdent) == m_blood) {
        GlobelValue::s_horseId = GlobelValue::s_horseLevelUp.newIdent;
        runActionByTargetAndType(this, "QT163", 20, {380, 255}, 1);
      }
      break;
    case kTrained:
      toast(GlobelValue::s_horseTrain.flag ? "horse.info.text31" : "horse.info.text32", kToastGreen);
      break;
    case kRushed: toastGain(gainOf(GlobelValue::s_horseTrainRush)); break;
    case kPlaceBought: toast("horse.success.text00", kToastGreen); break;
  }
  getHorseInfo();
  if (id == kRushed || id == kInspired || id == kFed) updateHorseInfo();
  return true;
}

void HorseDialog::onList() {
  const auto& owned = GlobelValue::s_horseInfo.horses;
  int& shown = GlobelValue::s_horseId;
  if (shown == 0 && !owned.empty()) shown = owned.front().ident;
  if (shown == 0) shown = kFirstHorse;
  // It may have grown while he was away.
  const HorseInfo* grown =
      getHorseInfoByIdent(shown) ? nullptr : getHorseInfoByBlood(HorseLookups::getHorseBloodByIdent(shown));
  if (grown) shown = grown->ident;
  const bool same = std::exchange(m_horseId, shown) == shown;
  if (!same || !deal30SUpdateInfo()) setHorseInfo();
  m_starSnapshot.clear();
}

bool HorseDialog::deal30SUpdateInfo() {
  const HorseInfo* old = findBy(m_starSnapshot, &HorseInfo::ident, u32(m_horseId));
  if (!old) return false;
  runHaveNewStarAction(*old);
  scheduleOnce("list", kNewStarSeconds, [this] { getHorseInfo(); });
  return true;
}

void HorseDialog::runHaveNewStarAction(const HorseInfo& old) {
  if (!old.isTraining || !stage() || !getHorseInfoByIdent(m_horseId)) return;
  const i64 gained = experience() - std::max<i64>(old.exp, 0);
  logDebug("horseEXP=%d   newEXP=%d  fullFlags = %d", int(old.exp), int(experience()), int(gained));

  const StarProgress before(stage(), old.exp), after(stage(), experience());
  for (int i = before.lit; i < std::min(after.lit, kStarSlots); ++i) {
    m_litStars[i]->setVisible(true);
    runActionByTargetAndType(m_starSlots[i], "QT161", 6, m_starSlots[i]->contentSize().centre(), 1);
  }
  if (gained > 0) toastGain(gained);
  if (before.lit < after.lit) {
    runActionByTargetAndType(m_starBar->parent(), "QT160", 9, {175, 13}, 0.65f);
    m_starBar->setScaleX(after.ratio());
  } else {
    m_starBar->runAction(act::scaleTo(1, after.ratio(), 1));
  }
  m_starBarLabel->setText(after.text());
  if (after.full() && stage().integer("nextID") == 0 && gained != 0) {
    replaceMaxEffect(picture(this, "QT173_2_0001.png", {450, 125}));
    m_maxEffect->runAction(Frames{"QT173_1_%04d.png", 12, 1}.action());
  }
}

void HorseDialog::replaceMaxEffect(Sprite* effect) {
  if (m_maxEffect) m_maxEffect->removeFromParent();
  m_maxEffect = effect;
}

void HorseDialog::runUnlockHorseAction(bool unlocked) {
  if (unlocked || !m_lockLayer->visible() || !isUnlockHorse()) {
    m_lockLayer->removeChildByTag(kUnlockHintTag);
  } else if (!m_lockLayer->childByTag(kUnlockHintTag)) {
    addLoop(m_lockLayer, kUnlockHintTag, {"QT170_%04d.png", 12, 2}, {357, 302}, 0.9f, 1);
  }
  if (!unlocked) return;
  playOnce(this, {"QT169_%04d.png", 7, 1}, {365, 370}, 0, {this, &HorseDialog::callBackUnLockHorse});
  m_lockLayer->runAction(act::sequence({act::delay(0.3f), act::call({this, &HorseDialog::callBackFadeUnLockHorse})}));
}

void HorseDialog::callBackUnLockHorse(Node* effect) {
  effect->removeFromParent();
  getHorseInfo();
}

void HorseDialog::runHaveStateAction(Node* node, bool stop) {
  node->removeChildByTag(kTrainHintTag);
  if (!stop) addLoop(node, kTrainHintTag, {"QT162_%04d.png", 12, 2}, node->contentSize().centre() - Vec{5, 0}, 1.2f);
}

void HorseDialog::runInspireAction(Node* node, bool stop) {
  node->removeChildByTag(kEffectTag);
  if (!stop) addLoop(node, kEffectTag, {"QT178_%04d.png", 11, 2}, node->contentSize().centre(), 1);
}

void HorseDialog::runActionByTargetAndType(Node* node, const std::string& prefix, int frames, Vec at, float scale) {
  node->removeChildByTag(kEffectTag);
  Sprite* effect = playOnce(node, {prefix + "_%04d.png", frames, 1}, at, kEffectZ);
  effect->setTag(kEffectTag);
  effect->setScale(scale);
}

}  // namespace horses

// Keeps the stable's widgets in line with the shown horse.

#include "config/lookups/horse_lookups.h"
#include "config/lookups/store_lookups.h"
#include "config/numbers.h"
#include "horses/rushes.h"
#include "horses/stable/stable_page.h"
#include "horses/yield.h"
#include "state/globel_value.h"
#include "state/player.h"

namespace horses {
namespace {

constexpr float kListSeconds = 30;

// What a minute of training brings, and what the rushes add to that.
std::string yieldText() {
  if (!StoreLookups::getHorseTrainingCfg()) return {};
  const Yield yield = yieldOf(GlobelValue::s_horseInfo, player::cityLevel());
  return gameText("horse.info.text04", yield.common, yield.byRushes);
}

}  // namespace

void HorseDialog::setHorseInfo() {
  if (m_horseId == 0) return;
  m_blood = HorseLookups::getHorseBloodByIdent(m_horseId);
  m_lockLayer->setVisible(!getHorseInfoByBlood(m_blood));  // it may have grown since the list came
  runUnlockHorseAction(false);
  updateHorseInfo();
}

void HorseDialog::updateHorseInfo() {
  const auto& stable = GlobelValue::s_horseInfo;
  showFigure();
  m_goldLabel->setText(std::to_string(player::gold()));
  m_buyTrainNumBtn->setVisible(stable.trainPlacesBought <= 1);
  if (const XmlRecord record = stage()) showStage(record);
  m_trainSlotsLabel->setText(gameText("horse.info.text46", getHorseTrainNum(), i64(stable.trainPlacesBought) + 1));
  m_trainsLeftLabel->setText(gameText("horse.info.text50", rushesText(rushesLeft())));
  m_forageLabel->setText(std::to_string(stable.forage));
  schedule(&HorseDialog::one30SUpdateInfo, kListSeconds);
}

void HorseDialog::showFigure() {
  if (m_horseSprite) return m_horseSprite->updateHorse(m_horseId);
  m_horseSprite = m_bg->add(HorseSprite::create(m_horseId), {380, 250});
  m_horseSprite->setScale(1.15f);
}

void HorseDialog::showStage(XmlRecord record) {
  m_lockLayer->child<Label>(kLockTextTag)->setText(record.text("unlockDesc"));
  m_horseNameLabel->setText(record.text("name"));
  m_horseNameLabel->setColour(lineColour(HorseLookups::getHorseBloodCfgByIdent(m_blood)));
  m_levelSprite->setFrameNamed(strf("d1001_%d.png", record.integer("level")));
  showEffects(record);

  const StarProgress progress(record, experience());
  showStars(progress);
  if (progress.full()) closeOneKeyTrain();
  m_isMaxed = progress.full() && record.integer("nextID") == 0;
  showTopStage();
  showTraining(progress);
  showAttributes(record, progress);
}

void HorseDialog::showEffects(XmlRecord record) {
  float y = 305;
  for (size_t i = 0; i < kShownEffects.size(); ++i) {
    const int type = kShownEffects[i];
    const float amount = record.section("ExtendAttr", "Effect").where("effectType", type).last().real("value");
    const int value = config::wholePart(isHorseRate(type) ? amount * 100 : amount);
    m_effectValueLabels[i]->setText(effectText(type, value));
    for (Label* part : {m_effectNameLabels[i], m_effectValueLabels[i]}) {
      part->setY(y);
      part->setVisible(value != 0);
    }
    if (value != 0) y -= 18;
  }
}

void HorseDialog::showStars(const StarProgress& progress) {
  for (int i = 0; i < kStarSlots; ++i) {
    m_starSlots[i]->setVisible(i < progress.stars);
    m_litStars[i]->setVisible(i < progress.lit);
  }
  m_starBar->stopAllActions();  // it may still be growing for another horse
  m_starBar->setScaleX(progress.ratio());
  m_starBarLabel->setText(progress.text());
  m_starBarLabel->setVisible(!progress.full());
  m_starFullLabel->setVisible(progress.full());
}

void HorseDialog::showTopStage() {
  replaceMaxEffect(m_isMaxed ? playForever(this, {"QT173_2_%04d.png", 12, 1}, {450, 125}) : nullptr);
  captionOf(m_rushBtn)->setText(gameText(m_isMaxed ? "horse.info.text91" : "horse.info.text47"));
  runInspireAction(m_rushBtn, !m_isMaxed);
  updateHorseInspireTime(0);
  m_horseSprite->playInspire(!m_isMaxed || int(GlobelValue::s_horseInspire.blood) != m_blood);
}

void HorseDialog::showTraining(const StarProgress& progress) {
  const bool owned = getHorseInfoByIdent(m_horseId), training = isTrainHorse();
  const bool canTrain = owned && !training && !progress.full() && IsHaveHorseTrain();
  runHaveStateAction(m_trainBtn, !canTrain);
  m_horseSprite->playTrain(!training);
  m_trainBtnLabel->setText(gameText(training ? "horse.info.text38" : "horse.info.text05"));

  const bool growing = training || (owned && !m_isMaxed);
  m_stateLabel->setText(gameText(growing ? "horse.info.text02" : "horse.info.text03"));
  if (growing) {
    m_trainTimeLabel->setText(yieldText());
    m_trainHintLabel->setText(gameText("horse.info.text53", getAchieveNum()));
  }
  // At its peak the inspire stands there, also while the training goes on.
  if (growing || m_isMaxed) {
    m_trainTimeLabel->setVisible(!m_isMaxed);
    m_trainHintLabel->setVisible(!m_isMaxed);
  }
}

void HorseDialog::showAttributes(XmlRecord record, const StarProgress& progress) {
  if (!record.child("Attrs")) return;
  const auto current = horseAttributes(record, progress.lit), next = horseAttributes(record, i64(progress.lit) + 1);
  for (int i = 0; i < kAttributeCount; ++i) {
    m_curAttrLabels[i]->setText(bonusText(current[i]));
    m_nextAttrLabels[i]->setText(progress.full() || next[i] == 0 ? "--" : bonusText(next[i]));
  }
}

}  // namespace horses

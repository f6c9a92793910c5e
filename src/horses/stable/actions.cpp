// The stable's buttons, their questions, and the run of rushes.

#include "config/lookups/store_lookups.h"
#include "horses/rushes.h"
#include "horses/stable/stable_page.h"
#include "protocol/requests/horses.h"
#include "state/globel_value.h"
#include "state/player.h"

using namespace Protocol;

namespace horses {
namespace {

constexpr int kRushQuestion = 98, kFeedPanelZ = 100;
constexpr float kStepSeconds = 1;

struct Place {
  int price, cityLevel;
  const char* tooEarly;
};
constexpr Place kPlaces[] = {{1000, 175, "horse.error.text05"}, {2500, 190, "horse.error.text06"}};

const Place* nextPlace() {
  const u32 bought = GlobelValue::s_horseInfo.trainPlacesBought;
  return bought < std::size(kPlaces) ? &kPlaces[bought] : nullptr;
}

std::string rushNotice(XmlRecord training) {
  const float perRush = training.real("perRushAddsMins"), limit = training.real("rushAddsMinsLimit");
  const float minutes = GlobelValue::s_horseInfo.rushBonusCount * perRush;
  const std::string reached = TextTools::floatTostr(std::min(minutes, limit)) + (minutes >= limit ? "Max" : "");
  return gameText("horse.info.text26", rushPrice(), reached, perRush, limit, training.real("perRushAddsCommonExp") * 60,
                  training.real("commonExpAddLimit") * 60);
}

}  // namespace

void HorseDialog::OnClick(int tag) {
  if (m_lockLayer->visible() && tag != kClose && tag != kList && tag != kUnlock) return;
  // clang-format off
  switch (tag) {
    case kHelp:       openWindow("HorseHelpDialog"); break;
    case kAttributes: openWindow("HorseInfoDialog"); break;
    case kList:       openWindow("CCHorseListDialog"); break;
    case kDetails:    openWindow("HorseMSGDialog"); break;
    case kFeed:       openWindow("CCHorseFeedPanel", {.z = kFeedPanelZ, .opener = this}); break;
    case kClose:      leave(); break;
    case kTrain:      train(); break;
    case kRush:       rushOrInspire(); break;
    case kOneKey:     offerOneKey(); break;
    case kUnlock:     unlock(); break;
    case kBuyPlace:   offerPlace(); break;
  }
  // clang-format on
}

void HorseDialog::train() {
  if (!stage() || !getHorseInfoByIdent(m_horseId)) return;
  if (experience() >= StarProgress(stage(), 0).total() && !isTrainHorse()) return toast("horse.error.text02");
  if (!IsHaveHorseTrain()) return toast("horse.info.text30");
  // The same button ends the training once the list has come.
  askThen(this, Packet_C2S_HorseTrain::of(m_blood), {kTrained, kListed}, {}, {.layer = true});
}

void HorseDialog::unlock() {
  if (m_horseId == 0) return;  // the list has not come
  if (!isUnlockHorse()) return toast("horse.error.text04");
  askThen(this, Packet_C2S_HorseUnLock::of(m_horseId), {kUnlocked, kListed}, {}, {.layer = true});
}

void HorseDialog::feedForage(int units) {
  // What it still needs is known only from the list that follows the answer.
  askThen(this, Packet_C2S_HorseFeedForage::of(m_blood, units), {kFed, kListed}, {});
}

// ---- What costs gold.

void HorseDialog::rushOrInspire() {
  if (rushing_) return;
  if (rushesLeft() <= 0) return refuseRush("horse.info.text37");
  if (rushPrice() > player::gold()) return refuseRush("horse.error.text01");
  m_isMaxed ? offerInspire() : offerRush();
}

void HorseDialog::refuseRush(const char* key) {
  toast(key);
  closeOneKeyTrain();
}

void HorseDialog::offerRush() {
  if (!isTrainHorse()) return refuseRush("horse.info.text36");
  if (m_oneKeyCount > 0 || tellUnasked(kRushQuestion, rushPrice())) return OnOKDialog(kRushBox, false, false);
  const XmlRecord training = StoreLookups::getHorseTrainingCfg();
  if (!training) return;
  openBox(kRushBox, [training](CCOKDialog& box) {
    constexpr Colour kGain{106, 255, 49};
    box.setStrs(TextTools::mySplit(rushNotice(training), ':'), {kWhite, kGain, kGain}, 14);
  });
}

bool HorseDialog::refusesWeakerInspire() const {
  const bool weaker = gethorseInspire(GlobelValue::s_horseInspire.blood) > gethorseInspire(m_blood);
  if (weaker) toast("horse.error.text09");
  return weaker;
}

void HorseDialog::offerInspire() {
  if (refusesWeakerInspire()) return;
  openBox(kInspireBox, [this](CCOKDialog& box) {
    const std::string text = gameText("horse.info.text93", rushPrice(), gethorseInspire(m_blood) / 100);
    box.setStrs(TextTools::mySplit(text, ':'), {kWhite, kGold, kGold, {255, 102, 0}}, 16);
  });
}

void HorseDialog::offerPlace() {
  const Place* place = nextPlace();
  if (!place) return toast("horse.error.text08");
  if (player::cityLevel() < place->cityLevel) return toast(place->tooEarly);
  openBox(kPlaceBox, [](CCOKDialog& box) {
    if (const Place* offered = nextPlace()) box.setStr(gameText("horse.info.text56", offered->price));
  });
}

void HorseDialog::openBox(BoxId id, std::function<void(CCOKDialog&)> fill) {
  question(this, {.z = kBoxZ,
                  .tag = kBoxTag,
                  .tick = id == kRushBox && rushPrice() > 0,
                  .yes = [this, id](bool ticked) { OnOKDialog(id, ticked, false); },
                  .fill = std::move(fill)})
      ->titleLabel->setText({});
}

void HorseDialog::OnOKDialog(int id, bool ticked, bool) {
  if (id == kRushBox) {
    if (ticked) setDontAskAgain(kRushQuestion);
    // It may have become full meanwhile.
    if (m_isMaxed) return toast("horse.info.text99", kToastGreen);
    if (!isTrainHorse()) return refuseRush("horse.info.text36");
    // The next price is known only from the list that follows the answer.
    askThen(this, Packet_C2S_HorseTrainRush::of(m_blood), {kRushed, kListed}, {}, {.busy = &rushing_});
  } else if (id == kPlaceBox) {
    const Place* place = nextPlace();
    if (!place) return toast("horse.error.text08");
    if (place->price > player::gold()) return toast("horse.error.text07");
    askThen(this, Packet_C2S_HorseBuyTrainNum(), {kPlaceBought, kListed}, {});
  } else if (id == kInspireBox && !refusesWeakerInspire()) {
    askThen(this, Packet_C2S_HorseInspire::of(m_blood), {kInspired, kListed}, {}, {.layer = true});
  }
}

// ---- One-key training. It runs exactly while the other actions are hidden.

void HorseDialog::offerOneKey() {
  if (m_isMaxed) return toast("horse.info.text99", kToastGreen);
  if (!m_actionMenu->visible()) return closeOneKeyTrain();
  if (!isTrainHorse()) return toast("horse.info.text36");
  if (rushesLeft() <= 0) return toast("horse.info.text37");
  openWindow("OneKeyTrain", {.opener = this});
}

void HorseDialog::beginOneKeyTrain(int count) {
  m_actionMenu->setVisible(false);
  m_oneKeyBtnLabel->setText(gameText("horse.info.text49"));
  m_oneKeyCount = count;
  schedule(&HorseDialog::updateOneKeyTrain, kStepSeconds);
  updateOneKeyTrain(0);
}

void HorseDialog::updateOneKeyTrain(float) {
  if (m_oneKeyCount <= 0 || m_isMaxed) return closeOneKeyTrain();
  if (rushing_) return;  // on a slow link the purse and the day's count are still those before the last rush
  OnClick(kRush);
  if (m_oneKeyCount > 0) --m_oneKeyCount;
}

void HorseDialog::closeOneKeyTrain() {
  m_actionMenu->setVisible(true);
  m_oneKeyBtnLabel->setText(gameText("horse.info.text48"));
  m_oneKeyCount = 0;
  unschedule(&HorseDialog::updateOneKeyTrain);
}

}  // namespace horses

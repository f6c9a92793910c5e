#include "horses/stable/stable_page.h"

#include "protocol/requests/horses.h"
#include "state/answers.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "state/player.h"

using namespace Protocol;

namespace horses {
namespace {

constexpr int kFailureZ = 100, kFirstTip = 61, kTips = 11;
constexpr float kTipSeconds = 10;
constexpr int kEffectSheets[] = {160, 161, 162, 163, 164, 165, 166, 168, 169, 170, 171, 173, 176, 178};

// With those of the windows that the page opens.
Files stableFiles() {
  return {{"UI/a/a777.png",
           "UI/a/a777_{1..2}.png",
           "UI/a/a{779..780}.png",
           "UI/a/a778_{1..2}.png",
           "UI/a/a783.png",
           "UI/a/a546_2.png",
           "UI/a/a784_{1..3}.png",
           "UI/a/a158.png",
           "UI/a/a782.png",
           "UI/a/a{785..786}.png",
           "UI/a/a800_{1..2}.png",
           "UI/a/a{801..803}.png",
           "UI/a/a575.png",
           "Image/Horses/QT173*",
           "Image/Horses/ZM1001_00*",
           "Image/Horses/QT176*",
           "Image/Horses/QT178*",
           "Image/Horses/cl.png",
           "UI/a/a145.png",
           "UI/a/a318.png",
           "Image/Horses/QT{160..166}*",
           "Image/Horses/QT{168..171}*"}};
}

const Door kDoor = door<HorseDialog>("HorseDialog");

}  // namespace

void HorseDialog::OnInit() { withFiles(this, stableFiles(), &HorseDialog::resourceCheck); }

void HorseDialog::resourceCheck(bool ok, int) {
  if (!ok) {
    notice("download.texttext1", kFailureZ, this);
    return;
  }
  for (int number : kEffectSheets) sheets_.load(strf("Image/Horses/QT%d.plist", number));
  initUI();
  AddCmdIdObserver({kUnlocked, kLevelledUp, kTrained, kRushed, kListed, kPlaceBought, kInspired, kFed});
  scheduleUpdate();
  updataTips(0);
  schedule(&HorseDialog::updataTips, kTipSeconds);
  schedule(&HorseDialog::updateHorseInspireTime, 1);
  askThen(this, Packet_C2S_HorseInfo(), nullptr, {.layer = true});
}

// The widgets go a frame before the page, and no timer may see that.
void HorseDialog::leave() {
  unscheduleUpdate();
  unscheduleAll();
  Close();
}

void HorseDialog::onLeave() {
  CCDialogUiExt::onLeave();
  // What he has ordered counts, though he doesn't wait for the answer.
  if (m_horseId != 0) Packet_C2S_HorseInfo().send();
}

// No wait of its own: the answer has to end that of the action which led here.
void HorseDialog::getHorseInfo() {
  Answers::clear(kListed);
  Packet_C2S_HorseInfo().send();
}

void HorseDialog::update(float) {
  if (m_horseId == 0 || m_horseId == GlobelValue::s_horseId) return;
  m_horseId = GlobelValue::s_horseId;
  setHorseInfo();
}

void HorseDialog::updataTips(float) {
  const std::string tip = gameText(strf("horse.info.text%d", kFirstTip + std::rand() % kTips));
  label(m_bg, tip, {370, 70}, 16, {26, 246, 255})
      ->runAction(act::sequence(
          {act::moveTo(0.5, {320, 70}), act::delay(8), act::moveTo(0.5, {250, 70}), act::fadeOut(0.5), act::remove()}));
}

void HorseDialog::updateHorseInspireTime(float) {
  auto& inspire = GlobelValue::s_horseInspire;
  const i64 left = inspire.endTime - player::serverNow();
  const bool shown = m_isMaxed && left > 0;
  m_inspireLabel->setVisible(shown);
  m_inspireTimeLabel->setVisible(shown);
  if (shown) {
    const std::string text = gameText("horse.info.text92") + strf("%d%%", gethorseInspire(inspire.blood) / 100);
    m_inspireLabel->setText(text.substr(0, text.find(' ')));
    m_inspireTimeLabel->setText(CCDataUitls::getTimeHourStr(left, true));
  } else if (m_isMaxed) {
    m_horseSprite->playInspire(true);
    inspire.blood = 0;
  }
}

void HorseDialog::one30SUpdateInfo(float) {
  unschedule(&HorseDialog::one30SUpdateInfo);
  m_starSnapshot = GlobelValue::s_horseInfo.horses;
  getHorseInfo();
}

}  // namespace horses

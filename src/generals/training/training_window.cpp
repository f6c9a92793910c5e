#include "engine/notifications.h"
#include "generals/pages/fading_text.h"
#include "generals/pages/list_window.h"
#include "generals/training/breakthrough_panel.h"
#include "protocol/character.h"
#include "protocol/general.h"
#include "protocol/requests/generals.h"
#include "protocol/training.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/generals/training_panels.h"
#include "ui/kit/kit.h"
#include "ui/kit/sounds.h"

using namespace Protocol;

namespace generals {
namespace {

constexpr u32 kSlotAnswer = Packet_S2C_AddTrainSoltRes::kId;
constexpr int kSlotQuestion = 6, kMostSlots = 30, kBoxZ = 150;
constexpr Vec kMessageAt{400, 400};

// By VIP level.
struct SlotLimit {
  int mostSlots, vipForMore;
};
constexpr SlotLimit kSlotLimits[] = {{5, 1},  {8, 3},   {8, 3},  {10, 5}, {10, 5}, {12, 7}, {12, 7}, {15, 8},
                                     {20, 9}, {25, 10}, {30, 0}, {30, 0}, {30, 0}, {30, 0}, {30, 0}, {30, 0}};

int slotPrice() { return std::max(0, GlobelValue::charInfo.trainSlots * 50 - 100); }

// Where the player trains his generals, and buys places for more of them.
class CCTrainDialog : public ListWindow, public OnOk {
 public:
  CCTrainDialog();

  void loadGenerals(float);
  void preLoadVoice(float);
  void trainTimer(float);
  void menuCallback(Object* sender = nullptr);
  void onOk(bool ticked) override;
  void waitRes(float);

  bool onTouchBegan(const Touch&) override;
  void onTouchEnded(const Touch&) override { m_suddenFightPanel->StopLongPress(); }
  void onTouchCancelled(const Touch& touch) override { onTouchEnded(touch); }

 private:
  int markTrainees();
  void noteSlotResult(Object* answer);
  static void showAddSuccess() { fadingText(nullptr, "train.addslot.success", kMessageAt, 20, {0, 255, 0}); }
  static void showError(int mostSlots, int vipLevel);

  Weak<TrainInfoPanel> m_trainInfoPanel;
  SuddenFightPanel* m_suddenFightPanel;
  bool slotGranted_ = false;
  u16 shownLevel_ = 0;
  ScreenSound started_{"Sound/12-Conscription.mp3"};
};

const Door kDoor = door<CCTrainDialog>("CCTrainDialog");

CCTrainDialog::CCTrainDialog() {
  CCProgress::openProgress();
  addList(em_GeneralType::Training, GlobelValue::trainGenerlIndex, 1);
  m_generalsPanel->showTrainNums = true;
  m_generalsPanel->updateTrainNums();
  addCard();

  auto* training = add(make<TrainInfoPanel>(), {301, 195});
  m_trainInfoPanel = training;
  m_generalsPanel->setTrainInfoPanel(training);
  training->setTrainDialog({this, [this] { menuCallback(); }});
  m_suddenFightPanel = add(make<SuddenFightPanel>(m_generalsPanel, training), {301, 11});
  training->breakthroughPanel = {m_suddenFightPanel, &SuddenFightPanel::updateInfo};

  button(addMenuTo(this, 10), {.looks = "c208", .text = "train.addslot", .at = {670, 225}, .colour = kWhite},
         {this, &CCTrainDialog::menuCallback});
  notifications::observe(std::to_string(kSlotAnswer), {this, &CCTrainDialog::noteSlotResult});
  schedule(&CCTrainDialog::loadGenerals);
  schedule(&CCTrainDialog::preLoadVoice, 0.05f);
}

// A training panel that could not fetch its pictures has gone, and is not waited for.
void CCTrainDialog::loadGenerals(float) {
  if (!GlobelValue::isloadGenerals || (m_trainInfoPanel && !m_trainInfoPanel->isLoaded)) return;
  unschedule(&CCTrainDialog::loadGenerals);
  showGenerals();
  markTrainees();
  CCProgress::closeProgress();
  schedule(&CCTrainDialog::trainTimer, 1);
  m_generalsPanel->updateExWeaponStar();
}

void CCTrainDialog::preLoadVoice(float) {
  unschedule(&CCTrainDialog::preLoadVoice);
  started_.preload();
}

// Gives their number.
int CCTrainDialog::markTrainees() {
  int trainees = 0;
  for (const SGeneralInfo* general : GlobelValue::generalList) {
    const bool trains = general->getTrainLeftTime() > 0;
    m_generalsPanel->setGeneralStatus(general->generalId, trains);
    trainees += trains;
  }
  return trainees;
}

void CCTrainDialog::trainTimer(float) {
  GlobelValue::charInfo.trainingCount = std::min(markTrainees(), UINT8_MAX);
  m_generalsPanel->updateTrainNums();
  const SGeneralInfo* chosen = roster::findGeneral(m_generalsPanel->selectGeneralId);
  if (!chosen) return;
  // He learns meanwhile: the price of a breakthrough falls, and a new level changes his card too.
  if (std::exchange(shownLevel_, chosen->level) != chosen->level) {
    m_generalsPanel->updateGeneralInfo();
  } else if (m_trainInfoPanel) {
    m_trainInfoPanel->updateInfo(chosen->generalId);
  }
}

void CCTrainDialog::menuCallback(Object*) {
  const int slots = GlobelValue::charInfo.trainSlots, vip = player::vip(), price = slotPrice();
  if (slots >= kMostSlots) return toast("train.addslot.error1.text4", kToastRed, {550, 410});
  const SlotLimit limit = vip < std::ssize(kSlotLimits) ? kSlotLimits[vip] : SlotLimit{};
  if (slots >= limit.mostSlots) return showError(limit.mostSlots, limit.vipForMore);
  if (!dontAskAgain(kSlotQuestion)) {
    const auto offer = [](CCOKDialog& box) { box.buyNotice("train.addslot.add.text", slotPrice()); };
    question(this, {.z = kBoxZ, .tick = price > 0, .yes = [this](bool ticked) { onOk(ticked); }, .fill = offer});
    return;
  }
  onOk(true);
  if (player::gold() >= price) CCNoticeLayer::sharedNoticeLayer()->showCostMsg("sysset.notice.text18", price, 550, 240);
}

void CCTrainDialog::onOk(bool ticked) {
  if (ticked) setDontAskAgain(kSlotQuestion);
  if (player::gold() < slotPrice()) {
    notice("train.addslot.error2", kBoxZ);
    return;
  }
  ask(this, Packet_C2S_AddTrainSolt(), &CCTrainDialog::waitRes);
}

void CCTrainDialog::noteSlotResult(Object* answer) {
  slotGranted_ = read<Packet_S2C_AddTrainSoltRes>(dynamic_cast<Dedude::Buffer&>(*answer)).result == 0;
}

void CCTrainDialog::waitRes(float) {
  if (!take(this, {kSlotAnswer})) return;
  if (slotGranted_) showAddSuccess();
  m_generalsPanel->updateTrainNums();
}

void CCTrainDialog::showError(int mostSlots, int vipLevel) {
  auto part = [](int number) { return gameText(strf("train.addslot.error1.text%d", number)); };
  const std::string text =
      strf("%s VIP%d %s %d %s", part(1).c_str(), vipLevel, part(2).c_str(), mostSlots, part(3).c_str());
  fadingText(nullptr, text, kMessageAt, 24, {255, 255, 0});
}

bool CCTrainDialog::onTouchBegan(const Touch& touch) {
  m_suddenFightPanel->StartCheckLongPress();
  return ListWindow::onTouchBegan(touch);
}

}  // namespace
}  // namespace generals

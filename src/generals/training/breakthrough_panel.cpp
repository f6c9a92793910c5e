#include "generals/training/breakthrough_panel.h"

#include "engine/notifications.h"
#include "generals/pages/fading_text.h"
#include "generals/training/merit.h"
#include "protocol/requests/generals.h"
#include "protocol/training.h"
#include "state/data_utils.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/generals/generals_panel.h"
#include "ui/generals/training_panels.h"
#include "ui/kit/figures.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"
#include "ui/widgets/general_tools.h"

using namespace Protocol;

namespace generals {
namespace {

constexpr int kMeritTag = 2, kGoldTag = 3, kOneKeyTag = 4, kMenuZ = 10000, kBoxZ = 100;
constexpr int kGoldQuestion = 1100, kGoldDiscount = 10, kHighestGoldPrice = 10;
constexpr Colour kMeritInk{51, 204, 0};

constexpr Piece kButtons[] = {
    button("c47", "train.onetufei.labeltufei", {75, 35}).tagged(kOneKeyTag),
    button("c47", "train.tufei.labeltufei", {225, 35}).tagged(kMeritTag),
    button("c48", "train.tufei.labelgoldtufei", {375, 35}).tagged(kGoldTag),
};

i64 nextGoldPrice() {
  return std::min<i64>(i64{GlobelValue::allGeneralInfo.breakthroughGold} + 1,
                       GlobelValue::s_getDiscountedValue(kGoldDiscount, kHighestGoldPrice));
}

// He may have left the window before the answer, and may take several reincarnations at once.
[[maybe_unused]] const bool kHearsOfReincarnations = [] {
  for (const u32 answer : {Packet_S2C_ReincarnationRes::kId, Packet_S2C_OneKeyReincarnationReturn::kId}) {
    notifications::observe(std::to_string(answer),
                           Callback<Object*>::unowned([](Object*) { SuddenFightPanel::s_curGeneralInfo = 0; }));
  }
  return true;
}();

}  // namespace

SuddenFightPanel::SuddenFightPanel(CCGeneralsPanel* generals, TrainInfoPanel* training)
    : m_generalsPanel(generals), m_trainInfoPanel(training) {
  const Sprite* back = picture(this, "UI/a/a225.png", {}, kBottomLeft);
  label(this, "train.tufei.titlelabel", {back->width() / 2, back->height() - 12}, 14, kPaleYellow);
  schedule(&SuddenFightPanel::loadWidget);
}

void SuddenFightPanel::loadWidget(float) {
  unschedule(&SuddenFightPanel::loadWidget);
  if (m_needLabel) return;
  auto row = [this](const char* caption, Vec at, i64 value, Colour colour) {
    Sprite* bar = picture(this, "UI/a/a223.png", at);
    label(bar, caption, {40, bar->height() / 2}, 14, kCream);
    auto* figure = figureLabel(bar, std::to_string(value), {140, bar->height() / 2});
    figure->setColour(colour);
    return figure;
  };
  const int ground = player::buildingLevel(player::kTrainingGround);
  m_ownedLabel = row("train.tufei.zgowned", {125, 128}, player::merit(), kMeritInk);
  m_needLabel = row("train.tufei.zgcost", {125, 83}, CCDataUitls::StrideNeedExploit(ground), kMeritInk);
  m_expLabel = row("train.tufei.tufeiexp", {365, 128}, CCDataUitls::StrideGainExperience(ground), kWhite);

  const Menu* menu = addPieces(
      this, kButtons, {.menu = addMenuTo<MyMenu>(this, kMenuZ), .byTag = {this, &SuddenFightPanel::menuCallBack}});
  meritButton_ = menu->child<MenuItem>(kMeritTag);
  goldButton_ = menu->child<MenuItem>(kGoldTag);
  updateInfo(m_generalId);
}

void SuddenFightPanel::updateInfo(int generalId) {
  const SGeneralInfo* general = roster::findGeneral(generalId);
  m_generalId = general ? generalId : 0;
  if (!general || !m_needLabel) return;
  m_needLabel->setText(std::to_string(meritNeeded(*general)));
  m_ownedLabel->setText(std::to_string(player::merit()));
  m_expLabel->setText(std::to_string(missingExperience(*general)));
}

const SGeneralInfo* SuddenFightPanel::chosenGeneral() const {
  return m_generalsPanel ? roster::findGeneral(m_generalsPanel->selectGeneralId) : nullptr;
}

void SuddenFightPanel::menuCallBack(Object* sender) {
  const SGeneralInfo* general = chosenGeneral();
  if (!general) return;
  if (sender == meritButton_) return flight();
  sender == goldButton_ ? goldFlight() : offerOneKey(*general);
}

void SuddenFightPanel::offerOneKey(const SGeneralInfo& general) {
  if (general.level >= player::cityLevel()) return showError("error.train.error1");
  if (general.getTrainLeftTime() <= 0) return showError("error.train.error4");
  withFiles(this, {{"UI/a/a893.png", "UI/a/a914.png", "UI/a/a915.png"}}, &SuddenFightPanel::oneSuddenFightloadRes);
}

void SuddenFightPanel::oneSuddenFightloadRes(bool ok, int) {
  if (!ok) return;
  openWindow("OneSuddenFightPanel", {.z = kBoxZ, .p = jsonOf({{"generalId", m_generalId}}), .opener = m_generalsPanel});
}

// A question may have opened under a held finger, whose release must not go past it. Who has said no to a reincarnation
// goes on without it while there are levels to gain.
bool SuddenFightPanel::mayBreakThrough() {
  const SGeneralInfo* general = chosenGeneral();
  if (!general || (box_ && box_->parent())) return false;
  subject_ = general->generalId;
  if (general->getTrainLeftTime() <= 0) {
    showError("error.train.error4");
  } else if (general->level >= general->rebirthLevel && (!s_curGeneralInfo || general->level >= player::cityLevel())) {
    s_curGeneralInfo = subject_;
    showRestructionDlg(*general);
  } else if (general->level >= player::cityLevel()) {
    showError("error.train.error1");
  } else {
    return true;
  }
  return false;
}

void SuddenFightPanel::flight() {
  if (!mayBreakThrough()) return;
  if (player::merit() < meritNeeded(*chosenGeneral())) return showError("error.train.error5");
  sendBreakthrough(false);
}

void SuddenFightPanel::goldFlight() {
  if (!mayBreakThrough()) return;
  m_goldPrice = nextGoldPrice();
  if (player::gold() < m_goldPrice) return showError("error.train.error3");
  if (!dontAskAgain(kGoldQuestion))
    return confirmFirst(Confirm::Gold, [] { return gameText("dialog.force.suddenfly.riben", nextGoldPrice()); });
  m_confirmKind = Confirm::Gold;
  onOk(true);
}

void SuddenFightPanel::showRestructionDlg(const SGeneralInfo& general) {
  confirmFirst(Confirm::Reincarnation,
               gameText("train.auto.train.text6", GeneralTools::getGeneralName(general.generalId)));
}

void SuddenFightPanel::confirmFirst(Confirm kind, Saying text) {
  m_confirmKind = kind;
  const bool gold = kind == Confirm::Gold;
  box_ = question(this, {.text = std::move(text),
                         .form = gold ? Question::Line : Question::LeftBlock,
                         .z = kBoxZ,
                         .tick = gold,
                         .yes = [this](bool ticked) { onOk(ticked); }});
}

void SuddenFightPanel::onOk(bool ticked) {
  if (m_confirmKind == Confirm::Reincarnation) {
    ask(this, Packet_C2S_Reincarnation::of(subject_, 0), &SuddenFightPanel::waitRestruction, {.every = 0.05f});
  } else if (m_confirmKind == Confirm::Gold) {
    if (ticked) setDontAskAgain(kGoldQuestion);
    m_goldPrice = nextGoldPrice();
    if (player::gold() < m_goldPrice) return showError("error.train.error3");
    GlobelValue::allGeneralInfo.breakthroughGold = m_goldPrice;
    sendBreakthrough(true);
    showRes();
  }
}

void SuddenFightPanel::sendBreakthrough(bool withGold) {
  constexpr u8 kOnLand = 0;
  ask(this, Packet_C2S_SuddenFlight::of(subject_, kOnLand, withGold, 1), &SuddenFightPanel::waitRes);
}

void SuddenFightPanel::waitRes(float) {
  if (!take<Packet_S2C_SuddlenRes>(this) || !m_generalsPanel) return;
  if (m_trainInfoPanel) m_trainInfoPanel->updateExp(m_generalsPanel->selectGeneralId);
  m_generalsPanel->updateGeneralInfo();
  if (m_longPress) repeatPressed();
}

void SuddenFightPanel::waitRestruction(float) {
  if (take<Packet_S2C_ReincarnationRes>(this) && m_generalsPanel) m_generalsPanel->updateGeneralInfo();
}

void SuddenFightPanel::StartCheckLongPress() {
  for (MenuItem* item : {meritButton_, goldButton_}) {
    if (item && item->isSelected()) m_pressedItem = item;
  }
  if (m_pressedItem) schedule(&SuddenFightPanel::waitLongPress, 1);
}

void SuddenFightPanel::waitLongPress(float) {
  if (!m_pressedItem || !m_pressedItem->isSelected()) return;
  unschedule(&SuddenFightPanel::waitLongPress);
  m_longPress = true;
  repeatPressed();
}

void SuddenFightPanel::repeatPressed() {
  if (meritButton_->isSelected()) flight();
  if (goldButton_->isSelected()) goldFlight();
}

void SuddenFightPanel::StopLongPress() {
  m_longPress = false;
  m_pressedItem = nullptr;
  unschedule(&SuddenFightPanel::waitLongPress);
}

void SuddenFightPanel::showRes() {
  toast(gameText("error.tufei.jb1") + std::to_string(m_goldPrice) + gameText("error.tufei.jb2"), kToastGreen);
}

void SuddenFightPanel::showError(const char* key) { fadingText(nullptr, key, {400, 400}, 24, {255, 0, 0}); }

}  // namespace generals

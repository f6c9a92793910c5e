#include "generals/training/merit.h"
#include "protocol/requests/generals.h"
#include "state/generals.h"
#include "state/player.h"
#include "ui/generals/generals_panel.h"
#include "ui/kit/kit.h"
#include "ui/widgets/text_input.h"

using namespace Protocol;

namespace generals {
namespace {

constexpr Colour kTooDearInk{255, 36, 36};

// Takes a general through several reincarnations at once, for merit.
class OneSuddenFightPanel : public ModalLayer {
 public:
  OneSuddenFightPanel(int generalId, CCGeneralsPanel* generals)
      : ModalLayer({.back = "UI/a/a893.png", .close = nullptr}), m_generalId(generalId), m_generalsPanel(generals) {
    initUI();
  }

  void initUI();
  void updateInfo();
  void TextFieldDraftNumCallback(int number);
  void updateCmd(float);

 private:
  Label* addRow(const char* caption, Vec at, int value = 0, float captionX = 50);
  void addCountField();
  void lower() { TextFieldDraftNumCallback(m_targetCount - 1); }
  void confirm();

  u32 m_generalId;
  Weak<CCGeneralsPanel> m_generalsPanel;
  Label *m_targetLevelLabel = nullptr, *m_costLabel = nullptr;
  TextFieldTTFDefaultTest* m_countField = nullptr;
  int m_maxCount = std::max(0, (player::cityLevel() - 60) / 5 + 1);
  int m_targetCount = m_maxCount;
  int m_targetLevelRaw = 0;  // before the main building limits it
  i64 m_cost = 0;
};

const Door kDoor = door(
    "OneSuddenFightPanel",
    [](const Open& o) -> Node* {
      return make<OneSuddenFightPanel>(jsonInt(o.p, "generalId"), dynamic_cast<CCGeneralsPanel*>(o.opener));
    },
    R"({"generalId": 12})");

void OneSuddenFightPanel::initUI() {
  static constexpr Piece kButtons[] = {
      button("c402.png", "", {640, 220}, calls<&OneSuddenFightPanel::lower>),
      button("c47", "train.onetufei.text06", {250, 55}, calls<&OneSuddenFightPanel::confirm>).font(20),
  };
  const Vec top{background->width() / 2, background->height()};
  Menu* buttons = addMenuTo<MyMenu>(background, 1);
  button(buttons, {.looks = "c48", .text = "train.onetufei.text07", .at = {450, 55}, .size = 20},
         {this, &ModalLayer::menuCloseCallback});
  label(background, "train.onetufei.text01", top - Vec{0, 13}, 18, kPaleYellow);
  picture(background, "d1084.png", top - Vec{0, 50});
  label(background, "train.onetufei.text02", top - Vec{0, 50}, 20, {255, 255, 179});
  picture(background, "d1099.png", {top.x, 250});
  const SGeneralInfo* general = roster::findGeneral(m_generalId);
  if (!general) return;

  addRow("train.onetufei.text03", {165, 280}, general->level);
  addRow("train.onetufei.text05", {165, 220}, general->reincarnationTimes);
  m_targetLevelLabel = addRow("train.onetufei.text04", {485, 280}, 0, 40);
  m_costLabel = addRow("train.onetufei.text08", {top.x, 140});
  addCountField();
  addPieces(background, kButtons, {.owner = this, .menu = buttons});
  updateInfo();
}

Label* OneSuddenFightPanel::addRow(const char* caption, Vec at, int value, float captionX) {
  Sprite* bar = picture(background, "UI/a/a914.png", at);
  label(bar, caption, {captionX, bar->height() / 2}, 18);
  return label(bar, std::to_string(value), {180, bar->height() / 2}, 18, kPaleYellow);
}

void OneSuddenFightPanel::addCountField() {
  Sprite* box = picture(background, "UI/a/a915.png", {542, 220});
  label(box, "train.onetufei.text05", {-66, box->height() / 2}, 18);
  m_countField = background->add(make<TextFieldTTFDefaultTest>(18), {}, 2);
  m_countField->setIsOnlyNum(true);
  m_countField->setTextCount(10);
  m_countField->place({535, 220}, kCentre, {{470, 190}, {170, 70}});
  m_countField->field()->setColour({198, 195, 117});
  m_countField->setTextFieldDetachCallback({this, &OneSuddenFightPanel::TextFieldDraftNumCallback});
}

void OneSuddenFightPanel::updateInfo() {
  const SGeneralInfo* general = roster::findGeneral(m_generalId);
  if (!general) return;
  m_targetLevelRaw = levelAfter(m_targetCount);
  if (m_targetCount == general->reincarnationTimes) m_targetLevelRaw = std::max<int>(m_targetLevelRaw, general->level);
  const int targetLevel = std::min(m_targetLevelRaw, player::cityLevel());
  m_cost = reincarnationCost(general->level, general->reincarnationTimes, targetLevel, m_targetCount);
  m_targetLevelLabel->setText(std::to_string(targetLevel));
  m_countField->setText(std::to_string(m_targetCount));
  m_costLabel->setText(std::to_string(m_cost));
  m_costLabel->setColour(player::merit() < m_cost ? kTooDearInk : kPaleYellow);
}

void OneSuddenFightPanel::TextFieldDraftNumCallback(int number) {
  const SGeneralInfo* general = roster::findGeneral(m_generalId);
  if (!general) return;
  m_targetCount = std::min(std::max<int>(number, general->reincarnationTimes), m_maxCount);
  updateInfo();
}

void OneSuddenFightPanel::confirm() {
  const SGeneralInfo* general = roster::findGeneral(m_generalId);
  if (!general) return;
  if (m_targetCount == general->reincarnationTimes && general->level >= m_targetLevelRaw)
    return toast("error.train.error10");
  if (m_cost > player::merit()) return toast("error.train.error5");
  ask(this, Packet_C2S_ONEKEY_Reincarnation::of(m_generalId, m_targetCount), &OneSuddenFightPanel::updateCmd,
      {.every = 1});
}

void OneSuddenFightPanel::updateCmd(float) {
  if (!take<Packet_S2C_OneKeyReincarnationReturn>(this, {.keep = true})) return;
  if (m_generalsPanel) m_generalsPanel->updateGeneralInfo();
  removeFromParent();
}

}  // namespace
}  // namespace generals

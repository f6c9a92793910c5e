#include "generals/training/merit.h"
#include "protocol/requests/generals.h"
#include "state/generals.h"
#include "state/player.h"
#include "ui/generals/generals_panel.h"
#include "ui/kit/count_field.h"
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
  void updateInfo(i64 count);
  void updateCmd(float);

 private:
  Label* addRow(const char* caption, Vec at, int value = 0, float captionX = 50);
  void addCountField(Menu* buttons, int least);
  void confirm();

  u32 m_generalId;
  Weak<CCGeneralsPanel> m_generalsPanel;
  Label *m_targetLevelLabel = nullptr, *m_costLabel = nullptr;
  CountField* m_targetCount = nullptr;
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
  addCountField(buttons, general->reincarnationTimes);
  button(buttons, {.looks = "c47", .text = "train.onetufei.text06", .at = {250, 55}, .size = 20},
         {this, &OneSuddenFightPanel::confirm});
}

Label* OneSuddenFightPanel::addRow(const char* caption, Vec at, int value, float captionX) {
  Sprite* bar = picture(background, "UI/a/a914.png", at);
  label(bar, caption, {captionX, bar->height() / 2}, 18);
  return label(bar, std::to_string(value), {180, bar->height() / 2}, 18, kPaleYellow);
}

void OneSuddenFightPanel::addCountField(Menu* buttons, int least) {
  Sprite* box = picture(background, "UI/a/a915.png", {542, 220});
  label(box, "train.onetufei.text05", {-66, box->height() / 2}, 18);
  const int most = std::max(0, (player::cityLevel() - 60) / 5 + 1);
  m_targetCount = countField(background, {.start = most, .least = least, .most = [most] { return most; }}, 2);
  m_targetCount->addInput({535, 220}, {470, 190, 170, 70}, 18, kCentre)->field()->setColour({198, 195, 117});
  m_targetCount->addMinus(buttons, {.looks = "c402.png", .at = {640, 220}}, nullptr);
  m_targetCount->onChange({this, &OneSuddenFightPanel::updateInfo});
}

void OneSuddenFightPanel::updateInfo(i64 count) {
  const SGeneralInfo* general = roster::findGeneral(m_generalId);
  if (!general) return;
  m_targetLevelRaw = levelAfter(count);
  if (count == general->reincarnationTimes) m_targetLevelRaw = std::max<int>(m_targetLevelRaw, general->level);
  const int targetLevel = std::min(m_targetLevelRaw, player::cityLevel());
  m_cost = reincarnationCost(general->level, general->reincarnationTimes, targetLevel, count);
  m_targetLevelLabel->setText(std::to_string(targetLevel));
  m_costLabel->setText(std::to_string(m_cost));
  m_costLabel->setColour(player::merit() < m_cost ? kTooDearInk : kPaleYellow);
}

void OneSuddenFightPanel::confirm() {
  const SGeneralInfo* general = roster::findGeneral(m_generalId);
  if (!general) return;
  const i64 count = m_targetCount->value();
  if (count == general->reincarnationTimes && general->level >= m_targetLevelRaw) return toast("error.train.error10");
  if (m_cost > player::merit()) return toast("error.train.error5");
  ask(this, Packet_C2S_ONEKEY_Reincarnation::of(m_generalId, count), &OneSuddenFightPanel::updateCmd, {.every = 1});
}

void OneSuddenFightPanel::updateCmd(float) {
  if (!take<Packet_S2C_OneKeyReincarnationReturn>(this, {.keep = true})) return;
  if (m_generalsPanel) m_generalsPanel->updateGeneralInfo();
  removeFromParent();
}

}  // namespace
}  // namespace generals

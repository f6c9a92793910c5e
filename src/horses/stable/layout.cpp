// The stable's widgets, before any horse is known.

#include "horses/stable/show_area.h"
#include "horses/stable/stable_page.h"
#include "state/player.h"

namespace horses {
namespace {

constexpr Colour kCaption{250, 251, 193}, kYield{95, 255, 54}, kBonus{242, 255, 2};
constexpr Colour kCurrent{106, 255, 49}, kNext{51, 206, 252}, kLockText{105, 234, 239};
constexpr int kActionsZ = 10, kOneKeyZ = 11, kShowAreaZ = 20, kLockZ = 128;
constexpr int kOneKeyVip = 6;

constexpr Piece pageButton(int tag, Looks looks, const char* key, Vec at, Colour colour = kCaption) {
  return button(looks, key, at).tagged(tag).font(16, colour).atZ(1);
}

constexpr Piece kActions[] = {
    pageButton(HorseDialog::kHelp, "c322", "", {765, 450}).scaled(0.8f),
    pageButton(HorseDialog::kClose, "c48", "horse.info.text09", {730, 30}, {255, 249, 0}),
    pageButton(HorseDialog::kTrain, "c235", "horse.info.text05", {560, 160}),
    pageButton(HorseDialog::kRush, "c333", "horse.info.text47", {560, 100}),
    pageButton(HorseDialog::kAttributes, "c208", "horse.info.text10", {695, 100}),
    pageButton(HorseDialog::kList, "c524", "horse.info.text10", {350, 30}),
    pageButton(HorseDialog::kBuyPlace, "c295", "", {125, 95}).scaled(0.8f),
    pageButton(HorseDialog::kDetails, "c525", "", {30, 440}),
    pageButton(HorseDialog::kFeed, "Image/Horses/cl.png", "", {66, 175}),
};
constexpr Piece kOneKeyButton[] = {pageButton(HorseDialog::kOneKey, "c333", "horse.info.text48", {560, 30})};
constexpr Piece kLock[] = {
    picture("UI/a/a786.png", {380, 255}),
    pageButton(HorseDialog::kUnlock, "c336", "", {360, 310}),
    label("horse.info.text29", {280, 260}, 16, kLockText),
};

std::array<Label*, kAttributeCount> addAttributeGroup(Node* panel, const char* heading, float y, Colour colour) {
  const float x = panel->width() / 2;
  label(panel, heading, {x, y}, 16, colour);
  std::array<Label*, kAttributeCount> values;
  for (int i = 0; i < kAttributeCount; ++i) {
    Sprite* row = picture(panel, "UI/a/a778_2.png", {x, y -= 21});
    label(row, attributeName(i), {20, row->height() / 2}, 16, kCaption);
    values[i] = label(row, bonusText(0), {90, row->height() / 2}, 16, colour);
  }
  return values;
}

}  // namespace

void HorseDialog::initUI() {
  m_bg = picture(this, "UI/a/a777.png", kScreenCentre);
  m_bg->setTag(kBackgroundTag);
  const auto [width, height] = m_bg->contentSize();
  picture(m_bg, "UI/a/a777_1.png", {width / 2, height / 3 - 15});
  picture(m_bg, "UI/a/a777_2.png", {width / 2, 27});
  label(this, "horse.info.text01", {width / 2, height - 15}, 23, kCaption);
  addStatus();
  addEffectRows();
  addAttributePanel();
  addStarBar();
  addButtons();
  addLockLayer();
  m_showArea = m_bg->add(make<CCHorseShowArea>(), {560, 30}, kShowAreaZ);
}

void HorseDialog::addStatus() {
  Sprite* state = picture(m_bg, "UI/a/a779.png", {70, 415});
  m_stateLabel = label(state, "horse.info.text03", {state->width() / 2, 10}, 14, {173, 255, 255});
  Sprite* level = picture(m_bg, "UI/a/a780.png", {70, 370});
  picture(level, "d1002.png", level->contentSize().centre() + Vec{20, 0});
  m_levelSprite = picture(level, "d1001_0.png", level->contentSize().centre() - Vec{10, 0});

  // Texts with markers stay empty until there is something to put in.
  m_trainTimeLabel = label(m_bg, {}, {390, 380}, 16, kYield, kLeft);
  m_trainHintLabel = label(m_bg, {}, {390, 350}, 16, kBonus, kLeft);
  m_inspireLabel = label(m_bg, {}, {390, 380}, 16, kYield, kLeft);
  m_inspireTimeLabel = label(m_bg, {}, {500, 380}, 16, {247, 105, 29}, kLeft);
  m_trainsLeftLabel = label(m_bg, {}, {550, 65}, 14, kCurrent);
  m_trainSlotsLabel = label(m_bg, {}, {60, 90}, 14, kCurrent);

  picture(m_bg, "d906.png", {35, 35});
  m_goldLabel = add(make<BitmapLabel>(std::to_string(player::gold()), "fonts/Arial_Yellow.fnt"), {90, 35});
  m_goldLabel->setScale(0.3f);
}

void HorseDialog::addEffectRows() {
  label(m_bg, "horse.info.text11", {70, 325}, 16, kBonus);
  for (size_t i = 0; i < kShownEffects.size(); ++i) {
    const bool rate = isHorseRate(kShownEffects[i]);
    m_effectNameLabels[i] = label(m_bg, effectName(i), {rate ? 50 : 40, 0}, 14, kCaption);
    m_effectValueLabels[i] = label(m_bg, {}, {rate ? 105 : 90, 0}, 16, kBonus);
  }
  showEffects({});
}

void HorseDialog::addAttributePanel() {
  Sprite* panel = picture(m_bg, "UI/a/a778_1.png", {690, 250});
  const float top = std::trunc(panel->height()) - 32;
  m_curAttrLabels = addAttributeGroup(panel, "horse.info.text12", top, kCurrent);
  m_nextAttrLabels = addAttributeGroup(panel, "horse.info.text13", top - 147, kNext);
}

void HorseDialog::addStarBar() {
  Sprite* frame = picture(m_bg, "d996.png", {320, 100}, kCentre, 10);
  for (int i = 0; i < kStarSlots; ++i) {
    Sprite* slot = m_starSlots[i] = picture(frame, "d997_1.png", {12 + 30 * i, frame->height() / 2 + 7});
    m_litStars[i] = picture(slot, "d997_2.png", slot->contentSize().centre());
    slot->setVisible(false);
  }
  Sprite* groove = picture(frame, "b50_1.png", {0, -10}, kBottomLeft);
  m_starBar = picture(groove, "b50_2.png", {}, kBottomLeft, 3);
  m_starBar->setScaleX(0);
  m_starBarLabel = label(groove, "0/0", m_starBar->contentSize().centre(), 16);
  m_starFullLabel = label(groove, "horse.info.text52", m_starBar->contentSize().centre(), 16);
  m_starFullLabel->setVisible(false);
}

void HorseDialog::addButtons() {
  m_actionMenu = addPieces(m_bg, kActions, {.menu = addMenuTo<MyMenu>(m_bg, kActionsZ), .byTag = getHandler()});
  m_oneKeyMenu = addPieces(m_bg, kOneKeyButton, {.menu = addMenuTo<MyMenu>(m_bg, kOneKeyZ), .byTag = getHandler()});
  m_trainBtn = m_actionMenu->child<MenuItem>(kTrain);
  m_rushBtn = m_actionMenu->child<MenuItem>(kRush);
  m_buyTrainNumBtn = m_actionMenu->child<MenuItem>(kBuyPlace);
  m_oneKeyBtn = m_oneKeyMenu->child<MenuItem>(kOneKey);
  m_oneKeyBtn->setVisible(player::accountVip() >= kOneKeyVip);
  m_trainBtnLabel = captionOf(m_trainBtn);
  m_oneKeyBtnLabel = captionOf(m_oneKeyBtn);
  m_horseNameLabel = captionOf(m_actionMenu->childByTag(kList));

  Node* feed = m_actionMenu->childByTag(kFeed);
  label(feed, "horse.info.text96", {26, -10}, 14, {26, 247, 255});
  m_forageLabel = label(feed, {}, {26, 10}, 14);
}

void HorseDialog::addLockLayer() {
  m_lockLayer = m_bg->add(make<ColourLayer>(Colour{128, 128, 128}, 120, kDesignSize), {0, 60}, kLockZ);
  addPieces(m_lockLayer, kLock, {.menu = addMenuTo<MyMenu>(m_lockLayer, 1), .byTag = getHandler()});
  label(m_lockLayer, {}, {350, 230}, 16, kLockText)->setTag(kLockTextTag);
}

}  // namespace horses

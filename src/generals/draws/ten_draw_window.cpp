/*
 * Deals the results of a multiple draw as cards and lets the player draw again, change the
 * automatic sale or close. The opener has to call initUI, which reads the last answer and sends a
 * box across the window; its arrival builds the card view, and each card that lands deals the
 * next. Results under the automatic limit are sold only when the player closes or draws again.
 */
#include "generals/draws/ten_draw_window.h"

#include "generals/draws/draw_window.h"
#include "state/globel_value.h"
#include "ui/items/item_cells.h"
#include "ui/kit/animations.h"

namespace generals {
namespace {

enum ButtonTag { kSettingTag = 5, kAgainTag, kCloseTag, kSkipTag };
constexpr int kNoticesZ = 50, kCloseQuestionZ = 500;
constexpr int kColumns = 5, kRowHeight = 120, kMostCards = 200;
constexpr size_t kLargerSilverCount = 50;
constexpr Size kViewSize{800, 240};

// By kind of draw.
constexpr struct TenLook {
  const char* box;
  // Where the box starts, at height 300, before it moves to {360, 375}.
  float boxX;
  const char *side, *card;
} kLooks[] = {
    {"d926.png", 240, "d928.png", "UI/a/a643.png"},
    {"d927.png", 480, "d929.png", "UI/a/a554.png"},
    {"d927_1.png", 240, "d929.png", "UI/a/a554.png"},
};

void openSetting() { openWindow("CCNewSellSetting", {.z = kDrawWindowZ}); }

}  // namespace

// Results past the 200th get neither a card nor a notice, but autoSell still goes through them.
int CCNew10Choose::cardCount() const { return std::min<int>(results_.size(), kMostCards); }

void CCNew10Choose::initUI() {
  results_ = Drawn::ofLastAnswer();
  addFrame({.back = "UI/a/a644.png", .at = {0, 24}, .dim = 150, .close = nullptr, .menuZ = 10});
  background->setAnchor(kBottomLeft);
  notices_ = add(make<CCNoticeLayer>(), {}, kNoticesZ);

  const TenLook& look = kLooks[draw_.kind - Draw::kSilver];
  // The picture goes by what was drawn, 50 results. The button in addButtons goes by the city's
  // level instead, as it offers the next draw.
  const bool larger = draw_.kind == Draw::kSilver && results_.size() == kLargerSilverCount;
  sidePicture_ = picture(background, larger ? "d928_1.png" : look.side, {410, 375});
  sidePicture_->setVisible(false);
  picture(background, look.box, {look.boxX, 300})
      ->runAction(act::sequence({act::moveTo(0.2f, {360, 375}), act::call({this, &CCNew10Choose::animCallback})}));
  addButtons();
}

void CCNew10Choose::addButtons() {
  const TapCallback tap(this, &CCNew10Choose::menuBtnCallback);
  const bool larger = draw_.kind == Draw::kSilver && Draw::silverIsLarger();
  buttons_ = {
      button(menu, {"c48", "dialog.appoint.text11", {80, 70}, kSettingTag}, tap),
      button(menu, {"c48", larger ? "dialog.appoint.text12_1" : "dialog.appoint.text12", {580, 70}, kAgainTag}, tap),
      button(menu, {"c47", "dialog.appoint.ok", {720, 70}, kCloseTag}, tap),
  };
  // They wake when the last card has landed. Drawing again earlier would empty results_ while
  // cards are still being dealt from it.
  enableButtons(false);
  // Not among buttons_, so it can be ticked while the cards are flying.
  menu->add(make<TickBox>(m_bIsSkipAnimal, tap), {300, 70}, 0, kSkipTag);
  label(background, "politics.skipAnimal", {360, 50}, 16);
}

void CCNew10Choose::enableButtons(bool enabled) {
  for (MenuItem* item : buttons_) item->setEnabled(enabled);
}

// The view and the card node are made here, so nothing can be dealt before the box has arrived.
void CCNew10Choose::animCallback(Node* box) {
  box->removeFromParent();
  sidePicture_->setVisible(true);
  sheets_.load("Image/Anim/QT127.plist");
  playForever(sidePicture_, {"QT127_%02d.png", 10, 0.9f}, {70, 60});

  view_ = add(CCScrollViewFix::create(kViewSize), {0, 110}, 1);
  view_->setDirection(ScrollView::kVertical);
  cards_ = view_->add(make<Node>(), {});
  dealCards();
}

void CCNew10Choose::dealCards() {
  cards_->removeAllChildren();
  // The next card is taken by this count, so it has to go back to 0 along with the old cards.
  shownCards = 0;
  enableButtons(false);
  animItemMoveToCallback();
}

// Deals one card and returns; the end of its flight calls this again. With the animation skipped,
// the loop places all the remaining cards in one call, and a tick given midway counts from the
// next card on.
void CCNew10Choose::animItemMoveToCallback() {
  while (shownCards < cardCount()) {
    // The eighth card has index 7: row 1 gives an offset of 240, column 2 an x of 113 + 288 = 401,
    // and its y is 70 - 240 = -170.
    const int rowOffset = (shownCards / kColumns + 1) * kRowHeight;
    const Vec target{113 + 144 * (shownCards % kColumns), 70 - rowOffset};
    Sprite* card = cards_->add(cardOf(results_[shownCards++]), target);

    // The cards hang down from the top of the content, hence their negative offsets. The content
    // is at least as high as the view and grows with the rows, 360 for three; offset zero shows
    // its lower end, where the newest row is.
    const float height = std::max<float>(rowOffset, kViewSize.height);
    cards_->setY(height);
    view_->setContentSize({kViewSize.width, height});
    view_->setContentOffset({});
    if (m_bIsSkipAnimal) continue;
    card->setPosition({432, -rowOffset});
    return card->runAction(
        act::sequence({act::moveTo(0.3f, target), act::call({this, &CCNew10Choose::animItemMoveToCallback})}));
  }
  enableButtons(true);
}

Sprite* CCNew10Choose::cardOf(const Drawn& result) const {
  Sprite* card = spriteOf(kLooks[draw_.kind - Draw::kSilver].card);
  Sprite* icon = card->add(iconOf(result.icon()), {42, 42});
  // An icon without width keeps its scale, as the division would otherwise be by zero.
  if (icon->width() > 0) icon->setScale((card->width() - 6) / icon->width());
  if (result.special) picture(icon, "d1247.png", {0, icon->height()}, kTopLeft);

  const bool exclusive = draw_.kind == Draw::kExclusive;
  const TextBox box{exclusive && result.count == 1 ? 120.f : 0.f};
  Node* const parts[] = {labelOf(result.name(), exclusive ? 14 : 18, colourOf(result.colour()), box),
                         labelOf("*" + std::to_string(result.count), 18)};
  layOutRow(parts, {43, -15});
  for (Node* part : parts) card->addChild(part);
  return card;
}

void CCNew10Choose::showNotice() const {
  for (int i = 0; i < cardCount(); ++i) results_[i].announce(notices_, 120);
}

void CCNew10Choose::menuBtnCallback(Object* sender) {
  const int tag = static_cast<Node*>(sender)->tag();
  if (tag == kSettingTag) openSetting();
  if (tag == kAgainTag) drawAgain();
  if (tag == kCloseTag) onClose();
  if (tag == kSkipTag) m_bIsSkipAnimal = static_cast<TickBox*>(sender)->ticked();
}

// Free draws and pellets may cover it, as they may cover the first.
void CCNew10Choose::drawAgain() {
  if (draw_.isCovered()) return onOk(false);
  draw_.confirm(this, [this](bool ticked) { onOk(ticked); });
}

// The player is reminded of the automatic sale only if neither a limit nor an aim is set. Yes
// opens the setting and leaves this window up; no closes it.
void CCNew10Choose::onClose() {
  if (s_autoSellQuality != 0 || s_supGeneralId != 0) return onCancel();
  question(this, {.text = "dialog.appoint.text16",
                  .z = kCloseQuestionZ,
                  .yes = [](bool) { openSetting(); },
                  .no = [this] { onCancel(); }});
}

void CCNew10Choose::onCancel() {
  // The window is about to go, so its sales are announced in the draw window.
  autoSell(false);
  removeFromParent();
}

// All that can refuse the draw comes before autoSell, because that gives up the current results
// and sends their sales.
void CCNew10Choose::onOk(bool doNotRemind) {
  if (doNotRemind) setDontAskAgain(draw_.question());
  if (draw_.exceedsCap()) return toast("exWeapon.text13", kToastRed, kScreenCentre, notices_);
  // Decided once, so that the purse check and the payment go by the same answer.
  const bool paid = !draw_.isCovered();
  if (paid && !draw_.affordable(notices_)) return;
  autoSell(true);
  if (paid) draw_.pay();
  ask<Protocol::Packet_S2C_AppointItem_Result>(this, draw_.request(), &CCNew10Choose::waitResponse);
}

void CCNew10Choose::waitResponse(float) {
  if (!take<Protocol::Packet_S2C_AppointItem_Result>(this)) return;
  results_ = Drawn::ofLastAnswer();
  showNotice();
  // A smaller answer is only announced, and the cards on show stay.
  if (results_.size() >= kLeastOfMultiple) dealCards();
}

// results_ is emptied before the loop and the shared list after it, so a second call finds nothing
// to sell again.
void CCNew10Choose::autoSell(bool inWindow) {
  for (const Drawn& result : std::exchange(results_, {})) {
    if (result.isSoldAutomatically()) sendSellRequest(result, inWindow);
  }
  GlobelValue::appointItemsInfo.items.clear();
}

// Waits for no answer: the sale is announced as done as soon as it is sent.
void CCNew10Choose::sendSellRequest(const Drawn& item, bool inWindow) {
  Answers::clear(Protocol::Packet_S2C_SaleEquipmentFromWareHouse_Result::kId);
  item.sale().send();
  const CCNewAppointDialog* below = openDrawWindow();
  // While this window stays, it shows the notice itself. Otherwise the draw window does, and if
  // that has closed only the sound is heard.
  item.announceSale(inWindow ? notices_ : below ? below->shareNoticeLayer() : nullptr, 40, true);
}

}  // namespace generals

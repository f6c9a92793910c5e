/*
 * Builds the pieces of the pages where credit is spent: tappable offer pictures with a movable
 * highlight, a panel that tells of a resource or a family, and the dialog that asks for a count.
 * CreditPanels picks the panel by the offer's kind and hands it the offer's id. The dialog counts
 * in steps and lets the offer work out their cost and yield. On confirming it clamps the count
 * once more, tells its listener and closes; it buys nothing itself.
 */
#include "ui/items/credit_pages.h"

#include "ui/data_tools.h"
#include "ui/items/etch_popup.h"
#include "ui/items/item_cells.h"
#include "ui/items/item_popup.h"
#include "ui/kit/count_field.h"
#include "ui/widgets/stretched.h"

namespace {

constexpr int kHighlightTag = 325;
constexpr float kButtonWidth = 72, kHighlightFits = 80, kPictureWidth = 77;
enum Tag { kPlus = 1, kMinus, kMost, kConfirm };

const char* titleOf(int kind) {
  return kind == CreditOffer::kEtch     ? "cities.battle.exchange.etach"
         : kind == CreditOffer::kFamily ? "cities.battle.exchange.famous"
                                        : "cities.battle.text95";
}

// The key serves twice, as the caption and to look up the caption's colour. The label returned is
// the still empty value, 60 to the right of the caption.
Label* addInfoRow(Node* panel, Vec at, const char* caption) {
  picture(panel, "UI/a/a111.png", at);
  label(panel, caption, at - Vec{45, 0}, 14, colourOf(CCDataTools::getGameStringColor(caption)));
  return label(panel, {}, at + Vec{15, 0}, 14, kPaleYellow);
}

}  // namespace

MenuItem* creditButton(const CreditOffer& offer, TapCallback tap) {
  if (offer.picture.empty()) return nullptr;
  auto* item = make<SpriteItem>(iconOf(offer.picture), nullptr, nullptr, std::move(tap));
  item->setAnchor(kTopLeft);
  fitWidth(item, kButtonWidth);
  item->setTag(offer.id);
  return item;
}

// The old highlight goes before the new one comes, so the two never share the tag when `from` and
// `to` are the same node. A target 80 wide shows the highlight at its own size, one 72 wide at
// 0.9.
void moveCreditHighlight(Node* from, Node* to) {
  if (from) from->removeChildByTag(kHighlightTag);
  Sprite* highlight = to->add(spriteOf("d473.png"), to->contentSize().centre(), 1, kHighlightTag);
  highlight->setScale(to->width() / kHighlightFits);
}

CCEXInfoPanel::CCEXInfoPanel(bool isFamous)
    : CCEXInfoPanel(isFamous ? "cities.battle.text117" : "cities.battle.text80") {}

CCEXInfoPanel::CCEXInfoPanel(const char* detailCaption) {
  setAnchor(kBottomLeft);
  const Size size = picture(this, "UI/a/a409.png", {}, kBottomLeft)->contentSize();
  const Vec top{size.width / 2, size.height};
  // Offsets run down from the middle of the upper edge. The frame has to exist before showPicture,
  // which puts its picture into it.
  frame_ = picture(this, "UI/a/a113.png", top - Vec{0, 67});
  showPicture("Image/jl001.jpg");
  m_nameValueLabel = addInfoRow(this, top - Vec{0, 138}, "cities.battle.text79");
  m_detailValueLabel = addInfoRow(this, top - Vec{0, 165}, detailCaption);
}

void CCEXInfoPanel::showPicture(const std::string& file) {
  if (picture_) picture_->removeFromParent();
  picture_ = frame_->add(fitWidth(iconOf(file), kPictureWidth), frame_->contentSize().centre());
}

void CCEXInfoPanel::showRes(int rewardId, std::string detail) {
  if (const XmlRecord kind = CCDataTools::getRewardInfo(rewardId)) {
    showPicture(kind.text("icon1"));
    m_nameValueLabel->setText(kind.text("name"));
  }
  m_detailValueLabel->setText(std::move(detail));
  setVisible(true);
}

// An unknown family changes nothing, not even the visibility, so a panel that CreditPanels has
// just hidden stays hidden.
void CCEXInfoPanel::showMingPin(int familyId) {
  const XmlRecord family = CCDataTools::getFamousProperty(familyId);
  if (family) show("Image/" + family.text("icon"), family.text("name"), family.text("effect"));
}

void CCEXInfoPanel::show(const std::string& picture, std::string name, std::string detail) {
  showPicture(picture);
  m_nameValueLabel->setText(std::move(name));
  m_detailValueLabel->setText(std::move(detail));
  setVisible(true);
}

void CreditPanels::show(const CreditOffer& offer) const {
  const int kind = offer.kind;
  if (item) item->setVisible(kind == CreditOffer::kItem);
  if (etch) etch->setVisible(kind == CreditOffer::kEtch);
  // Hidden whatever the kind: showMingPin and showRes make it visible again themselves.
  if (other) other->setVisible(false);
  if (item && kind == CreditOffer::kItem) item->showItem(offer.id, 0, 0, 0, 0, 0, 0, 0, 0);
  // 131101, which is 2 * 65536 + 29, comes apart into type 29 and quality 2.
  if (etch && kind == CreditOffer::kEtch) etch->showEtchInfo(offer.id & 0xffff, offer.id >> 16);
  if (other && kind == CreditOffer::kFamily) other->showMingPin(offer.id);
  if (other && kind == CreditOffer::kResource)
    other->showRes(offer.id, offer.record.text("price") + ":" + offer.record.text("value"));
}

CCExchangeDialog::CCExchangeDialog(CreditOffer offer, OnExchangeOK* listener)
    : ModalLayer({.back = "UI/a/a145.png", .close = nullptr}), offer_(std::move(offer)), m_listener(listener) {
  label(this, titleOf(offer_.kind), {400, background->height() / 2 + 228}, 14, kPaleYellow);
  picture(this, "UI/a/a318.png", {290, 280});
  // The count is in steps, not units. Limit and line are functions, so the offer works them out
  // when the field asks, not once when the dialog opens.
  count_ = countField(this, {.most = [this] { return offer_.mostSteps(); },
                             .line =
                                 [this](i64 steps) {
                                   return gameText("cities.battle.text96", offer_.costOf(steps), offer_.name,
                                                   offer_.amountOf(steps));
                                 }});
  count_->addInput({164, 280}, {160, 256, 270, 55}, 24);
  count_->showLineIn(label(this, {}, {400, 220}, 18, kCream));
  MenuItem* more = count_->addPlus(menu, {.looks = "c63", .at = {460, 280}, .tag = kPlus});
  more->setCallback({this, &CCExchangeDialog::plus});
  count_->addMinus(menu, {.looks = "c63", .at = {536, 280}, .tag = kMinus});
  count_->addMost(menu, {"c62", "dialog.cg.text16", {620, 280}, kMost});
  button(menu, {"c47", "dialog.cg.text4", {320, 160}, kConfirm}, {this, &CCExchangeDialog::confirm});
  button(menu, {"c47", "dialog.cg.text5", {480, 160}}, {this, &ModalLayer::menuCloseCallback});
}

// The question is about the count after the step: at 4 it is whether costOf(5) may be reached. A
// subclass can refuse by overriding plusMayReach.
void CCExchangeDialog::plus() {
  if (plusMayReach(offer_.costOf(count_->value() + 1))) count_->plus();
}

void CCExchangeDialog::confirm() {
  // With a most of 5, a count of 0 becomes 1 and a count of 9 becomes 5. With a most of 0 steps is
  // 0, so the listener hears nothing, though the dialog still closes.
  const i64 steps = std::min(std::max<i64>(count_->value(), 1), offer_.mostSteps());
  if (m_listener && steps > 0) m_listener->onExchangeOk(offer_.costOf(steps), offer_.amountOf(steps));
  removeFromParent();
}

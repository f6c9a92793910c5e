/*
 * Shows one etch on a card: its icon, its level and name, its effect with the value, and a fixed
 * text below. showEtchInfo looks the etch up by kind and id, and wordsFor turns kind and quality
 * into words. Closing only hides the panel, so the next call can fill it again.
 */
#include "ui/items/etch_popup.h"

#include "config/lookups/equipment_lookups.h"
#include "config/texts.h"
#include "ui/items/item_cells.h"
#include "ui/items/popup_parts.h"

namespace {

struct EtchKind {
  int plain, high;
  const char *plainName, *highName, *effect;
};
// Only a real server can confirm the numbers.
constexpr EtchKind kKinds[] = {
    {29, 53, "etched.text6", "etched.text9", "etched.text3"},
    {30, 54, "etched.text7", "etched.text10", "etched.text4"},
    {31, 55, "etched.text8", "etched.text11", "etched.text5"},
};

// The name and the caption of the effect.
std::pair<std::string, std::string> wordsFor(int kind, int quality) {
  for (const EtchKind& each : kKinds) {
    if (kind != each.plain && kind != each.high) continue;
    // A high kind has the high name at any quality, a plain one only at quality 2. So 30 with
    // quality 1 gives etched.text7, while 30 with quality 2 and 54 with any give etched.text10.
    // Other qualities of a plain kind leave the name empty but keep the effect.
    const char* name = kind == each.high || quality == 2 ? each.highName : quality == 1 ? each.plainName : nullptr;
    return {name ? gameText(name) : "", gameText(each.effect)};
  }
  return {};
}

}  // namespace

CCEtchInfoPanel::CCEtchInfoPanel(bool showClose, bool scaleToScreen) {
  card_ = popup::addCard(this);
  const Size size = card_->contentSize();
  if (scaleToScreen) fitToScreen(this);
  claimTouches(0, true);

  closeButton_ =
      button(addMenuTo(this, 10), {.looks = "c212", .at = size.corner() - Vec{7, 7}}, {this, &CCEtchInfoPanel::close});
  closeButton_->setScale(0.8f);
  showCloseItem(showClose);
  icon_ = popup::addIcon(this, size);
  Node* rows = popup::addRowGroup(this, size);
  name_ = popup::addValue(popup::addRow(rows, 1, "baoxiang.text1"));
  effect_ = popup::addValue(popup::addRow(rows, 2, "baoxiang.text2"));
  limit_ = popup::addParagraph(rows, 3, 16);
  limit_->setText(gameText("etched.limit"));
}

CCEtchInfoPanel* CCEtchInfoPanel::sharedEtchInfoPanel(bool showClose) {
  auto* panel = popup::shared<CCEtchInfoPanel>(kSharedTag, [] { return make<CCEtchInfoPanel>(false, true); });
  // Set on each call, as the panel may date from an earlier one with another choice.
  panel->showCloseItem(showClose);
  return panel;
}

void CCEtchInfoPanel::showEtchInfo(int kind, int etchId, Vec at) {
  if (at.x != 0 && at.y != 0) setPosition(at * screenScale());
  const XmlRecord etch = EquipmentLookups::getEtchXmlInfo(kind, etchId);
  const auto [name, effect] = wordsFor(kind, etch.integer("quality"));
  // Without a record the panel still shows, with empty texts and neither icon nor limit.
  if (etch) changeIcon(icon_, "Image/Item/" + etch.text("icon"));
  icon_->setVisible(bool(etch));
  limit_->setVisible(bool(etch));
  name_->setText(etch ? etch.text("level") + name : "");
  effect_->setText(etch ? effect + "+" + etch.text("value") : "");
  setVisible(true);
}

bool CCEtchInfoPanel::onTouchBegan(const Touch& touch) {
  return visibleWithAncestors() && card_->containsWorldPoint(touch.location);
}

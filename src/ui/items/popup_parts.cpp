/*
 * Builds the parts at fixed offsets from the card's size. The icon's frame is 67 below the card's
 * top edge and the row group 111 below it, both in the middle, and rows are then numbered
 * downwards from the group's origin.
 */
#include "ui/items/popup_parts.h"

#include "config/texts.h"
#include "ui/items/item_cells.h"

namespace popup {

Sprite* addCard(Node* panel) {
  panel->setAnchor(kBottomLeft);
  return picture(panel, "UI/a/a409.png", {}, kBottomLeft);
}

Sprite* addIcon(Node* panel, Size card) {
  Sprite* frame = picture(panel, "UI/a/a113.png", {card.width / 2, card.height - 67});
  Sprite* icon = frame->add(iconOf(""), frame->contentSize().centre());
  icon->setScale(0.8f);
  icon->setVisible(false);
  return icon;
}

Node* addRowGroup(Node* panel, Size card) { return panel->add(make<Node>(), {card.width / 2, card.height - 111}, 1); }

Sprite* addRow(Node* group, int number, const std::string& captionKey, float step) {
  // Row 0 lies on the group's origin. With the default step of 27, row 2 is at y -54.
  Sprite* row = picture(group, "UI/a/a111.png", {0, -step * number});
  if (!gameText(captionKey).empty()) {
    Label* caption = addValue(row, -55);
    caption->setTag(number);
    showKey(caption, captionKey);
  }
  return row;
}

Label* addValue(Node* row, float fromMiddle, Colour colour) {
  return label(row, {}, row->contentSize().centre() + Vec{fromMiddle, 0}, 14, colour);
}

Label* addParagraph(Node* group, int number, float size) {
  // The top left corner is fixed, so longer text grows downwards from there.
  return textBlock(group, {}, {-70, -kRowStep * number}, size, kPaleYellow, {150, 0, Align::Left}, kTopLeft);
}

void showKey(Label* label, const std::string& key) {
  label->setText(gameText(key));
  label->setColour(colourOf(TextTools::getGameStringColor(key)));
}

}  // namespace popup

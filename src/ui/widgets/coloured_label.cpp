/*
 * Lays labels side by side from a flat list in which each text is followed by its colour.
 */
#include "ui/widgets/coloured_label.h"

#include "engine/label.h"
#include "platform/log.h"
#include "ui/kit/text.h"

Node* CCMutableLabel::create(const std::vector<std::string>& textsAndColours) {
  if (textsAndColours.size() % 2) {
    logDebug("Label and Color is not matched each other, num must be a even!");
    return nullptr;
  }
  Node* line = make<Node>();
  float x = 0;
  for (size_t i = 0; i < textsAndColours.size(); i += 2) {
    auto* label = line->add(make<Label>(textsAndColours[i], 18, Size{}, Align::Centre, "xxx"), {x, 0});
    // Black stays if the colour text is not eight characters long, since getColorCCC3 then leaves
    // its argument alone.
    Colour colour = kBlack;
    getColorCCC3(textsAndColours[i + 1], colour);
    label->setColour(colour);
    label->setAnchor(kLeft);
    // The anchor is the left edge, so x plus the width is where the next label starts.
    x += label->width();
  }
  return line;
}

void CCMutableLabel::getColorCCC3(std::string_view text, Colour& colour) {
  if (text.size() == std::string_view("0xffff00").size()) {
    colour = colourOf(text, colour);
  } else {
    logDebug("color transform error,like follow 0xffff00.");
  }
}

#pragma once

#include "engine/director.h"
#include "ui/kit/pieces.h"

// What the pop-ups that describe one thing have in common: the card, the framed icon, and rows of caption and value.
namespace popup {

inline constexpr float kRowStep = 27;
inline constexpr float kValueX = 15;  // right of a row's middle
inline constexpr int kSharedZ = 200;

Sprite* addCard(Node* panel);             // and anchors the panel at its lower left corner
Sprite* addIcon(Node* panel, Size card);  // in its frame; hidden
Node* addRowGroup(Node* panel, Size card);
// The caption has the row's number as its tag. A key without a text gives no caption.
Sprite* addRow(Node* group, int number, const std::string& captionKey, float step = kRowStep);
Label* addValue(Node* row, float fromMiddle = kValueX, Colour colour = kPaleYellow);
// Wrapped text in the place of a row.
Label* addParagraph(Node* group, int number, float size);
void showKey(Label* label, const std::string& key);  // its text, in its colour

// The running scene's one pop-up under this tag. Anything else that has the tag gives way to a new one.
template <class Panel, class Maker>
Panel* shared(int tag, Maker maker) {
  Scene* scene = director().runningScene();
  if (!scene) return maker();
  Node* there = scene->childByTag(tag);
  if (auto* panel = dynamic_cast<Panel*>(there)) return panel;
  if (there) there->removeFromParent();
  return scene->add(maker(), {}, kSharedZ, tag);
}

}  // namespace popup

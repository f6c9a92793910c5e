#pragma once

#include "ui/kit/pieces.h"

// Labels that follow each other from the left middle of the first, for `CCOKDialog::setLabels`.
inline std::vector<Node*> labelLine(const std::vector<Run>& runs, Vec start, float size = 14) {
  std::vector<Node*> labels;
  for (const Run& run : runs) {
    Node* part = labels.emplace_back(labelOf(run.text, size, run.colour));
    part->setAnchor(kLeft);
    part->setPosition(start);
    start.x += part->width();
  }
  return labels;
}

// The same as children of `parent`. Returns where the next would start.
inline float addLabelLine(Node* parent, const std::vector<Run>& runs, Vec start, float size, float gap = 0,
                          Vec anchor = kLeft) {
  for (const Run& run : runs) start.x += label(parent, run.text, start, size, run.colour, anchor)->width() + gap;
  return start.x;
}

// A child of `first`, at its right end.
inline Label* labelAfter(Node* first, const Text& text, float size, Colour colour) {
  return label(first, text, {first->width(), first->height() / 2}, size, colour, kLeft);
}

inline Node* centredLabel(const Text& text, Vec at, Colour colour = kWhite, float size = 14) {
  Label* centred = labelOf(text, size, colour);
  centred->setPosition(at);
  return centred;
}

inline constexpr Colour kDrawingGold{242, 194, 0}, kWeaponPurple{153, 0, 255};

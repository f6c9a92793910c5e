#pragma once

#include "ui/items/rewards.h"

// A picture that may still be downloading, fitted into a square and placed by its centre.
inline Node* fittedIcon(Node* parent, const std::string& file, float side, Vec at) {
  return parent->add(rewardCell({.picture = file}, {side, side}), at);
}

// The same in the middle of its frame.
inline Node* fittedIcon(Node* frame, const std::string& file, float side) {
  return fittedIcon(frame, file, side, frame->contentSize().centre());
}

#pragma once

#include "engine/label.h"

// Keeps a label's words true: they are asked at once and with every frame, so nobody has to think of the moments at
// which they change. Ask only what is cheap. A second call replaces the first.
inline void follow(TextNode* label, std::function<std::string()> words) {
  label->setText(words());
  label->schedule("follow", 0, [label, words = std::move(words)](float) { label->setText(words()); });
}

#pragma once

#include "ui/kit/pieces.h"

namespace management {

// A button whose text is missing has no caption.
inline void setCaption(const Node* item, const Text& text) {
  if (Label* caption = captionOf(item)) caption->setText(text.str());
}

}  // namespace management

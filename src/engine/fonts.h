#pragma once

#include "engine/texture.h"

// The system's fonts as one fallback chain. Measures are in font sizes and need no display.
namespace fonts {

float advance(char32_t character, bool bold);
float lineHeight();

// White, as high as a line, starting at the pen.
Pixels render(char32_t character, int pixelSize, bool bold);

// A rendered character on one of a few shared textures, so that all texts of a screen draw in few batches.
struct Glyph {
  Ref<Texture> page;
  Rect rect;
};
const Glyph& glyph(char32_t character, int pixelSize, bool bold);  // valid until the next call

}  // namespace fonts

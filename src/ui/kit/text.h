#pragma once

#include "engine/geometry.h"

// Something for the player to read. A `const char*` is the key of a game text; a std::string is ready text and is
// never looked up. Signs and numbers ("+", "0/5") are no keys and stand for themselves.
class Text {
 public:
  Text() = default;
  Text(const char* key);
  Text(std::string ready) : text_(std::move(ready)) {}

  const std::string& str() const { return text_; }
  bool empty() const { return text_.empty(); }

 private:
  std::string text_;
};

inline constexpr Colour kPaleYellow{255, 255, 153};  // titles and captions
inline constexpr Colour kCream{255, 255, 204};       // running text
inline constexpr Colour kGold{255, 204, 0};          // prices

// Reads "0xRRGGBB", "#RRGGBB" and "r,g,b". The empty text is white.
Colour colourOf(std::string_view text, Colour ifMalformed = kBlack);
Colour qualityColour(int quality);  // of an item or a general; white for an unknown one

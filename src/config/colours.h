#pragma once

#include <string>
#include <string_view>

#include "engine/geometry.h"

// Red, green and blue, each 0 to 255.
struct ColourTriple {
  int r = 0, g = 0, b = 0;

  operator Colour() const { return {r, g, b}; }
  bool operator==(const ColourTriple&) const = default;
};

// Colour texts ("0x20ef4c") and the colours of qualities.
struct ColourTools {
  // The empty text is white; one of another length than eight leaves the triple as it is.
  static void getColorCCC3(std::string_view text, ColourTriple& triple);
  static Colour getColorCCC3(std::string_view text);  // the same, starting from black
  // The result is overwritten by the next call.
  static const ColourTriple* getRGBByStrng(std::string_view text);
  static std::string getColorStr(Colour colour);  // "#20ef4c", for markup
  static Colour getBeautyColor(int quality);

  static std::string getQualityColor(int quality);  // empty for an unknown quality
  static Colour getQualityColor1(int quality);      // white for an unknown quality
  // The colour of the quality that a growth rate or a base value counts as; empty outside all bands.
  static std::string getIncreaseValueColor(float growth);
  static std::string getBaseValueColor(int value);
};

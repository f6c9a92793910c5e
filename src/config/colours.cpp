/*
 * Turns colour texts into red, green and blue numbers and picks colours from the type tables.
 * Qualities lead straight to a colour text, while growth rates and base values first find their
 * band, whose ident gives the quality.
 */
#include "config/colours.h"

#include "config/lookups/type_lookups.h"
#include "config/xml_config.h"
#include "platform/log.h"

namespace {

constexpr std::size_t kColourTextLength = 8;

// 0 where the text has no hexadecimal digits.
int hexPairAt(std::string_view text, std::size_t at) {
  // Clamping the start keeps substr from throwing on a short text; the empty pair then reads as 0.
  const std::string pair(text.substr(std::min(at, text.size()), 2));
  return std::max(0, int(std::strtol(pair.c_str(), nullptr, 16)));
}

ColourTriple readTriple(std::string_view text) { return {hexPairAt(text, 2), hexPairAt(text, 4), hexPairAt(text, 6)}; }

// Each quality has two bands, and the lowest has four.
std::string colourOfBand(XmlRecord band) {
  if (!band) return "";
  // Idents 1 and 2 give 0, which is raised to 1; 3 and 4 give 1, 5 and 6 give 2.
  const int quality = int((i64{band.ident()} - 1) / 2);
  return ColourTools::getQualityColor(quality == 0 ? 1 : quality);
}

}  // namespace

void ColourTools::getColorCCC3(std::string_view text, ColourTriple& triple) {
  if (text.empty()) {
    triple = {255, 255, 255};
  } else if (text.size() == kColourTextLength) {
    triple = readTriple(text);
  } else {
    logDebug("color transform error");
  }
}

Colour ColourTools::getColorCCC3(std::string_view text) {
  ColourTriple triple;
  getColorCCC3(text, triple);
  return triple;
}

const ColourTriple* ColourTools::getRGBByStrng(std::string_view text) {
  static ColourTriple triple;
  // No length check here, so unlike in getColorCCC3 an empty text gives black.
  triple = readTriple(text);
  return &triple;
}

std::string ColourTools::getColorStr(Colour colour) { return strf("#%02x%02x%02x", colour.r, colour.g, colour.b); }

Colour ColourTools::getBeautyColor(int quality) {
  return quality == 2 ? Colour{255, 204, 0} : quality == 3 ? kRed : Colour{255, 68, 221};
}

std::string ColourTools::getQualityColor(int quality) { return TypeLookups::getQualityTypeInfo(quality).text("color"); }
Colour ColourTools::getQualityColor1(int quality) { return getColorCCC3(getQualityColor(quality)); }

std::string ColourTools::getIncreaseValueColor(float growth) {
  return colourOfBand(config::uncheckedTypes("ThreeGrowUp").findIf([&](XmlRecord band) {
    const float least = band.real("minValue");
    // Compared as double, a float 0.1 lies just above 0.1, so a band starting there keeps its
    // start; lower starts become 0.
    return (double(least) <= 0.1 ? 0 : least) <= growth && growth <= band.real("maxValue");
  }));
}

std::string ColourTools::getBaseValueColor(int value) {
  return colourOfBand(config::uncheckedTypes("ThreeValue").band("minValue", "maxValue", value));
}

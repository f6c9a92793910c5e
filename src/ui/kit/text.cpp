#include "ui/kit/text.h"

#include "config/colours.h"
#include "config/texts.h"
#include "config/xml_data.h"

static bool isLetter(char c) { return std::isalpha(u8(c)) && u8(c) < 0x80; }

// "mail.title" is certainly a key; "VIP" and "Lv." may be words of their own.
static bool isDotted(std::string_view key) {
  const size_t dot = key.find('.');
  return dot != key.npos && dot + 1 < key.size() && isLetter(key[dot + 1]);
}

Text::Text(const char* key) {
  if (!key) return;
  const bool mayBeKey = isLetter(key[0]);
  if (mayBeKey) text_ = TextTools::getGameString(key);
  if (text_.empty() && !(mayBeKey && isDotted(key))) text_ = key;
}

Colour colourOf(std::string_view text, Colour ifMalformed) {
  if (text.empty()) return kWhite;
  for (std::string_view prefix : {"0x", "#"}) {
    if (!text.starts_with(prefix)) continue;
    const std::string digits(text.substr(prefix.size()));
    if (digits.size() != 6 || digits.find_first_not_of("0123456789abcdefABCDEF") != digits.npos) return ifMalformed;
    return Colour::hex(std::stoul(digits, nullptr, 16));
  }
  const auto parts = TextTools::mySplit(text, ',');
  if (parts.size() != 3) return ifMalformed;
  return {config::toInt(parts[0]), config::toInt(parts[1]), config::toInt(parts[2])};
}

Colour qualityColour(int quality) { return ColourTools::getQualityColor1(quality); }

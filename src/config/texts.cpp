#include "config/texts.h"

#include "config/entity_manager.h"
#include "config/xml_parser.h"
#include "engine/files.h"
#include "engine/label.h"
#include "platform/clock.h"
#include "platform/java_tools.h"
#include "platform/log.h"
#include "state/store/session.h"

namespace {

constexpr auto npos = std::string_view::npos;

// How the characters that start with a lead byte up to `lastLead` are built.
struct Lead {
  unsigned char lastLead;
  std::size_t length;
  bool valid;
  unsigned char firstLead = 0, leastSecond = 0;  // after the first lead of its length, less would be an overlong form
};
constexpr Lead kLeads[] = {
    {0x7F, 1, true},
    {0xC1, 1, false},
    {0xDF, 2, true},
    {0xEF, 3, true, 0xE0, 0xA0},
    {0xF7, 4, true, 0xF0, 0x90},
    {0xFB, 5, true, 0xF8, 0x88},
    {0xFD, 6, true, 0xFC, 0x84},
    {0xFF, 1, false},
};

// The first character of a text that is not empty. Malformed ones are logged and still count as one.
std::string_view firstCharacter(std::string_view text) {
  const unsigned char first = text[0];
  const Lead* lead = kLeads;
  while (first > lead->lastLead) ++lead;
  const std::string_view character = text.substr(0, lead->length);

  if (character.size() < lead->length) {
    logDebug("MISSING FROM THE SEQUENCE");
    return character;
  }
  const bool continued = std::all_of(character.begin() + 1, character.end(), [](char c) { return (c & 0xC0) == 0x80; });
  const bool overlong = lead->leastSecond && first == lead->firstLead && u8(character[1]) < lead->leastSecond;
  if (!lead->valid || !continued || overlong) logDebug("WRONG FROM OF THE SEQUENCE");
  return character;
}

}  // namespace

std::string TextTools::getGameString(std::string_view key) {
  auto text = CCGameEntityManager::gameEntityManager->gameTexts.find(key);
  if (text && !text->empty()) return std::move(*text);
  logDebug("GameString Id:%s is NULL", std::string(key).c_str());
  return !text && files::standIns() ? std::string(key) : "";
}

std::string TextTools::getGameStringColor(std::string_view key) {
  const std::string colour = CCGameEntityManager::gameEntityManager->textColours.find(key).value_or("");
  return colour.empty() ? "0xffffff" : colour;
}

std::string TextTools::getDebugString(std::string_view) { return ""; }

int TextTools::replaceStr(std::string& text, std::string_view marker, std::string_view replacement) {
  if (marker.empty()) return 0;
  std::string result;  // built aside: the replacement may be a view of the text
  int count = 0;
  std::size_t from = 0;
  for (std::size_t at; (at = text.find(marker, from)) != npos; from = at + marker.size(), ++count) {
    result.append(text, from, at - from).append(replacement);
  }
  if (count) text = std::move(result.append(text, from));
  return count;
}

int TextTools::replaceStr(std::string& text, std::string_view marker, std::int64_t number) {
  return replaceStr(text, marker, intToString(number));
}

std::string config::fillMarkers(std::string_view text, std::initializer_list<std::string> values) {
  std::string filled;
  while (!text.empty()) {
    const std::size_t index = text[0] == '{' ? toInt(text.substr(1)) : values.size();
    const std::string marker = index < values.size() ? strf("{%zu}", index) : "";
    if (!marker.empty() && text.starts_with(marker)) {
      filled += values.begin()[index];
      text.remove_prefix(marker.size());
    } else {
      filled += text[0];
      text.remove_prefix(1);
    }
  }
  return filled;
}

std::string TextTools::intToString(std::int64_t number) { return std::to_string(number); }
std::string TextTools::floatTostr(float number) { return doubleToString(number); }
std::string TextTools::doubleToString(double number) { return strf("%g", number); }

void TextTools::str2int(int& number, std::string_view text) {
  const std::string digits(text);
  char* end = nullptr;
  const i64 value = std::strtoll(digits.c_str(), &end, 10);
  using Limits = std::numeric_limits<int>;
  if (end != digits.c_str()) number = int(std::clamp<i64>(value, Limits::min(), Limits::max()));
}

std::string& TextTools::trim(std::string& text) {
  std::erase_if(text, [](char c) { return c == ' ' || c == '\n' || c == '\r'; });
  return text;
}

std::string& TextTools::trimChar(std::string& text, char unwanted) {
  std::erase(text, unwanted);
  return text;
}

std::vector<std::string> TextTools::mySplit(std::string_view text, char separator) {
  auto pieces = mySplitStr(text, {&separator, 1});
  std::erase(pieces, "");
  return pieces;
}

std::vector<std::string> TextTools::mySplitStr(std::string_view text, std::string_view separator) {
  std::vector<std::string> pieces;
  for (std::size_t at; !separator.empty() && (at = text.find(separator)) != npos;) {
    pieces.emplace_back(text.substr(0, at));
    text.remove_prefix(at + separator.size());
  }
  pieces.emplace_back(text);
  return pieces;
}

std::vector<std::string> TextTools::getStrByTwoChar(std::string_view text, std::string_view open,
                                                    std::string_view close) {
  std::vector<std::string> inner;
  if (open.empty() || close.empty()) return inner;
  std::size_t start = text.find(open), end = text.find(close);
  for (; start != npos && end != npos; start = text.find(open, start), end = text.find(close, end + close.size())) {
    start += open.size();
    if (end > start) inner.emplace_back(text.substr(start, end - start));
  }
  return inner;
}

std::string TextTools::getSpecialDesByIdAndTag(std::string description, int, int) {
  for (const std::string& marker : getStrByTwoChar(description, "(", ")")) {
    const auto terms = mySplit(marker, '+');
    if (terms.size() != 2) continue;
    replaceStr(description, marker + ")", terms[0] + "+" + floatTostr(float(config::toInt(terms[1])) / 5) + ")");
  }
  return description;
}

std::vector<std::string> TextTools::parseUTF8String(std::string_view text) {
  std::vector<std::string> characters;
  while (!text.empty()) text.remove_prefix(characters.emplace_back(firstCharacter(text)).size());
  return characters;
}

int TextTools::getStrLen(std::string_view text) { return int(parseUTF8String(text).size()); }

int TextTools::cutStrSize(std::string_view text, int byte) {
  i64 start = 0;
  for (i64 at = 0; at <= byte; at += u8(text[at]) < 0x80 ? 1 : 3) {
    if (at >= i64(text.size())) return byte;  // beyond the end every byte is a character
    start = at;
  }
  return int(start);
}

std::string TextTools::UnicodeToUTF8(std::string_view bigEndianUnits) {
  std::string utf8;
  for (std::size_t at = 0; at + 1 < bigEndianUnits.size(); at += 2) {
    const int unit = u8(bigEndianUnits[at]) << 8 | u8(bigEndianUnits[at + 1]);
    if (unit < 0x80) {
      utf8 += char(unit);
    } else if (unit < 0x800) {
      utf8 += {char(0xC0 | unit >> 6), char(0x80 | (unit & 0x3F))};
    } else {
      utf8 += {char(0xE0 | unit >> 12), char(0x80 | (unit >> 6 & 0x3F)), char(0x80 | (unit & 0x3F))};
    }
  }
  return utf8;
}

std::string TextTools::substr(const std::string& text, int start, int length) {
  return JavaTools::subStr(text, start, length);
}

float TextTools::measureText(const std::string& text, const std::string& font, float size) {
  return ::measureText(text, size, font).width;  // the measure that labels are built with, not the Java side's
}

std::string TextTools::getXmlName(XML_NAME table) {
  const std::string path = CCMyXmlParser::getXmlFileName(table);
  const std::string file = path.substr(path.rfind('/') + 1);
  return file.substr(0, file.find('.'));
}

std::string TextTools::getTimeStr(long seconds) {
  return strf("%d:%02d:%02d", int(seconds / 3600), int(seconds % 3600 / 60), int(seconds % 60));
}

std::tm TextTools::getCurDate() { return clocks::local(clocks::now() + SessionStore::s_serverTimeDeltaT); }

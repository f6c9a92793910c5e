#pragma once

#include <cstdint>
#include <ctime>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

enum class XML_NAME : int;

// The texts that players read, and the small helpers that cut, fill and format them.
struct TextTools {
  // Empty for an unknown key; while stand-ins are on, the key itself.
  static std::string getGameString(std::string_view key);
  static std::string getGameStringColor(std::string_view key);  // "0xffffff" for a text without a colour
  static std::string getDebugString(std::string_view key);      // debug texts are not kept: always empty

  // Replaces every marker, never inside what it has just put in, and tells how many there were.
  static int replaceStr(std::string& text, std::string_view marker, std::string_view replacement);
  static int replaceStr(std::string& text, std::string_view marker, std::int64_t number);

  static std::string intToString(std::int64_t number);
  static std::string floatTostr(float number);  // at most six significant digits
  // A whole number in decimal, any other with at most six significant digits.
  template <class Number>
  static std::string anyToString(Number number) {
    if constexpr (std::is_integral_v<Number>) {
      return std::to_string(number);
    } else {
      return doubleToString(number);
    }
  }
  static std::string doubleToString(double number);
  static void str2int(int& number, std::string_view text);  // leaves it alone unless the text starts with a number

  static std::string& trim(std::string& text);  // removes spaces and line breaks everywhere
  static std::string& trimChar(std::string& text, char unwanted);
  static std::vector<std::string> mySplit(std::string_view text, char separator);  // without empty pieces
  static std::vector<std::string> mySplitStr(std::string_view text, std::string_view separator);  // with them
  static std::vector<std::string> getStrByTwoChar(std::string_view text, std::string_view open, std::string_view close);
  // Rewrites every growth marker (a+b) as (a+b/5).
  static std::string getSpecialDesByIdAndTag(std::string description, int id = 0, int tag = 0);

  static std::vector<std::string> parseUTF8String(std::string_view text);  // its characters
  static int getStrLen(std::string_view text);                             // in characters
  static int cutStrSize(std::string_view text, int byte);                  // where the character with that byte starts
  static std::string UnicodeToUTF8(std::string_view bigEndianUnits);
  static std::string substr(const std::string& text, int start, int length);  // cut by the Java side
  static float measureText(const std::string& text, const std::string& font, float size);

  static std::string getXmlName(XML_NAME table);  // the file's name without folders and extension
  static std::string getTimeStr(long seconds);    // 25:00:00
  static std::tm getCurDate();                    // the server's time, broken down in the local zone
};

namespace config {

// Puts the values in the places of {0}, {1}, ... in one pass, so that a marker inside a player's name stays as it is.
std::string fillMarkers(std::string_view text, std::initializer_list<std::string> values);

template <class Value>
std::string markerText(const Value& value) {
  if constexpr (std::is_integral_v<Value>) {
    return std::to_string(value);
  } else if constexpr (std::is_floating_point_v<Value>) {
    return TextTools::floatTostr(float(value));
  } else {
    return std::string(value);
  }
}

}  // namespace config

// The text of a key with its markers filled: gameText("mail.count", unread, total).
template <class... Values>
std::string gameText(std::string_view key, const Values&... values) {
  return config::fillMarkers(TextTools::getGameString(key), {config::markerText(values)...});
}

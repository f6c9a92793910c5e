#pragma once

#include "engine/object.h"

namespace DL {

struct StringUtils {
  static std::vector<std::string> split(std::string_view text, std::string_view separator);  // with empty pieces
  static Array* splitLua(std::string_view text, std::string_view separator);  // of Strings, without empty ones
  static int replaceStr(std::string& text, std::string_view from, std::string_view to);  // tells how many there were
  static void trimChar(std::string& text, char unwanted);                                // everywhere
  // Both count characters.
  static std::string substr(std::string_view text, int start, int length);
  static int getStrLen(std::string_view text);
};

}  // namespace DL

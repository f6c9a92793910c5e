#include "ui/widgets/string_utils.h"

#include "config/texts.h"
#include "platform/utf8.h"

namespace DL {

std::vector<std::string> StringUtils::split(std::string_view text, std::string_view separator) {
  return TextTools::mySplitStr(text, separator);
}

Array* StringUtils::splitLua(std::string_view text, std::string_view separator) {
  auto* pieces = make<Array>();
  for (std::string& piece : split(text, separator)) {
    if (!piece.empty()) pieces->value.emplace_back(make<String>(std::move(piece)));
  }
  return pieces;
}

int StringUtils::replaceStr(std::string& text, std::string_view from, std::string_view to) {
  return TextTools::replaceStr(text, from, to);
}

void StringUtils::trimChar(std::string& text, char unwanted) { TextTools::trimChar(text, unwanted); }

std::string StringUtils::substr(std::string_view text, int start, int length) {
  return std::string(utf8::substr(text, std::max(start, 0), std::max(length, 0)));
}

int StringUtils::getStrLen(std::string_view text) { return TextTools::getStrLen(text); }

}  // namespace DL

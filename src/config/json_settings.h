#pragma once

#include <json/forwards.h>

#include <map>
#include <string>
#include <vector>

// Client state that travels as JSON inside messages. What doesn't parse, or has the wrong type, counts as absent.
struct JsonSettings {
  // The automatic assistant's settings: the saved ones, or the working copy that its screens edit.
  static void setAssistantSettingConfigById(int feature, int slot, const Json::Value& value, bool workingCopy);
  // Null when it is not set. A text comes as the number that it starts with.
  static Json::Value getAssistantSettingConfigById(int feature, int slot, bool workingCopy);
  static void setAssistantSettingIsOpen(int feature, int open, bool workingCopy);
  static int getAssistantSettingIsOpen(int feature, bool workingCopy);

  static void setIntegateExchangeList(std::string_view json);
  static void setSignInActivityReawrdInfo(std::string_view json);

  // An activity's reward table: for each key, one piece for each inner list, to be split further at ','. Pieces keep
  // their line feeds and quotes, and all but the first start with a comma. A value that is no list is one piece.
  static std::map<std::string, std::vector<std::string>> parseJson(std::string_view json);
};

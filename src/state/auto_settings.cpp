// The settings of the automatic helpers, as the JSON text that the server keeps. Numbers outside lists are texts.

#include <json/json.h>

#include "platform/log.h"
#include "protocol/requests/account.h"
#include "state/client_records.h"
#include "state/globel_value.h"

namespace {

const Json::Value kOff = 0;

Json::Value numbersAsTexts(std::initializer_list<std::pair<const char*, i32>> numbers) {
  Json::Value group(Json::objectValue);
  for (const auto& [key, number] : numbers) group[key] = std::to_string(number);
  return group;
}

Json::Value arrayOf(const std::vector<i32>& ids) {
  Json::Value array(Json::arrayValue);
  for (i32 id : ids) array.append(id);
  return array;
}

}  // namespace

Json::Value Protocol::AutoTavernConfig::classToJsonValue() const {
  Json::Value group = numbersAsTexts({{"isDrink", isDrink},
                                      {"isGeneral", isGeneral},
                                      {"isNpc", isNpc},
                                      {"count", count},
                                      {"isBackNpc", isBackNpc},
                                      {"autobuyCount", autobuyCount},
                                      {"casualTalk", casualTalk},
                                      {"isSpecialGeneral", isSpecialGeneral}});
  group["gList"] = arrayOf(generalList);
  group["nNpc"] = arrayOf(npcList);
  return group;
}

Json::Value ConfidantNode::getConfigJsonValue() const {
  if (!enabled) return kOff;
  Json::Value group = numbersAsTexts({{"isConfidant", isConfidant}, {"isNpc", isNpc}, {"count", count}});
  if (!confidantList.empty()) group["cList"] = arrayOf(confidantList);
  if (!npcList.empty()) group["nList"] = arrayOf(npcList);
  return group;
}

Json::Value GlobelValue::getPatrolJsonValue() {
  if (s_autoPatrolConfig.empty()) return kOff;
  Json::Value group;
  for (const char* key : {"area", "location", "person", "count"}) group[key] = std::to_string(s_autoPatrolConfig[key]);
  return group;
}

Json::Value GlobelValue::getChallengeCupJsonValue() { return isAutoRemind ? numbersAsTexts({{"tip", 1}}) : kOff; }

std::string GlobelValue::getGameConfigStr() {
  Json::Value settings;
  const auto add = [&](const char* key, const Json::Value& group) {
    if (group != kOff) settings[key] = group;
  };
  add("tavern", s_autoTavernConfigInfo.classToJsonValue());
  add("confidant", s_confidantConfig.getConfigJsonValue());
  add("patrol", getPatrolJsonValue());
  add("challenge", getChallengeCupJsonValue());
  const std::string text = Json::FastWriter().write(settings);
  logDebug("getGameConfigStr:%s", text.c_str());
  return text;
}

void GlobelValue::sendGameConfig() {
  Protocol::Packet_C2S_GameConfig request;
  request.text = getGameConfigStr();
  // A cut text would not parse, and so cost the player all that the server keeps now.
  if (request.text.size() > request.text.kRoom) return logInfo("The automatic settings are too long to be saved");
  request.send();
}

#include "config/json_settings.h"

#include <json/json.h>

#include "config/texts.h"
#include "config/xml_data.h"
#include "platform/json_values.h"
#include "platform/log.h"
#include "state/store/economy.h"
#include "state/store/pay_activity.h"
#include "state/store/shop.h"

namespace {

// The one option that is a list.
constexpr int kListFeature = 6, kListSlot = 1;

// The text's value if it has the wanted type, else an empty one of that type.
Json::Value parsed(std::string_view json, Json::ValueType wanted) {
  const Json::Value root = parseJson(json);
  return root.type() == wanted ? root : Json::Value(wanted);
}

std::vector<int> intsOf(const Json::Value& list) {
  std::vector<int> numbers;
  for (const Json::Value& number : listIn(list)) numbers.push_back(intIn(number));
  return numbers;
}

Json::Value& asObject(Json::Value& value) { return value.isObject() ? value : value = Json::objectValue; }

void textToNumber(Json::Value& value) {
  if (value.isString()) value = config::toInt(value.asString());
}

std::string slotKey(int slot) { return strf("s%d", slot); }

std::string& settingsText(bool workingCopy) {
  return workingCopy ? EconomyStore::assistantSetting_sendData_Temp : EconomyStore::assistantSetting_sendData;
}

Json::Value featureSettings(int feature, bool workingCopy) {
  const Json::Value root = parsed(settingsText(workingCopy), Json::objectValue);
  for (const std::string& key : root.getMemberNames()) {
    if (config::toInt(key) == feature) return root[key];
  }
  return {};
}

void editFeature(int feature, bool workingCopy, const std::function<void(Json::Value&)>& edit) {
  std::string& text = settingsText(workingCopy);
  const auto log = [&] {
    logDebug(workingCopy ? "GlobelValue::assistantSetting_sendData_Temp=%s" : "assistantSetting=%s", text.c_str());
  };
  log();
  Json::Value root = parsed(text, Json::objectValue);
  edit(asObject(root[std::to_string(feature)]));
  text = Json::FastWriter().write(root);
  log();
}

}  // namespace

void JsonSettings::setAssistantSettingConfigById(int feature, int slot, const Json::Value& value, bool workingCopy) {
  editFeature(feature, workingCopy, [&](Json::Value& settings) { asObject(settings["cfg"])[slotKey(slot)] = value; });
}

Json::Value JsonSettings::getAssistantSettingConfigById(int feature, int slot, bool workingCopy) {
  Json::Value option = jsonMember(jsonMember(featureSettings(feature, workingCopy), "cfg"), slotKey(slot));
  textToNumber(option);
  if (feature == kListFeature && slot == kListSlot && option.isArray()) {
    for (Json::Value& element : option) textToNumber(element);
  }
  return option;
}

void JsonSettings::setAssistantSettingIsOpen(int feature, int open, bool workingCopy) {
  editFeature(feature, workingCopy, [&](Json::Value& settings) { settings["open"] = open; });
}

int JsonSettings::getAssistantSettingIsOpen(int feature, bool workingCopy) {
  return jsonInt(featureSettings(feature, workingCopy), "open");
}

void JsonSettings::setIntegateExchangeList(std::string_view json) {
  ShopStore::s_integateExchangeList.clear();
  for (const Json::Value& offer : parsed(json, Json::arrayValue)) {
    if (offer.isArray()) ShopStore::s_integateExchangeList.push_back(intsOf(offer));
  }
}

void JsonSettings::setSignInActivityReawrdInfo(std::string_view json) {
  using Store = PayActivityStore;
  Store::g_signInActivityRewardInfo.clear();
  const Json::Value root = parsed(json, Json::objectValue);
  for (const std::string& key : root.getMemberNames()) {
    const Json::Value& value = root[key];
    if (key == "vipLv") {
      Store::g_activitySignInNeedLvl = intIn(value);
    } else if (key == "vipGold") {
      Store::g_activitySignInNeedGold = intIn(value);
    } else if (key == "sginDay") {
      Store::g_activitySignInSginDay = intIn(value);
    } else if (auto& rewards = Store::g_signInActivityRewardInfo[key]; value.isArray()) {
      for (const Json::Value& reward : value) rewards.emplace_back(intsOf(reward)).resize(3);
    }
  }
}

std::map<std::string, std::vector<std::string>> JsonSettings::parseJson(std::string_view json) {
  std::map<std::string, std::vector<std::string>> tables;
  const Json::Value root = parsed(json, Json::objectValue);
  for (const std::string& key : root.getMemberNames()) {
    // This writer indents with spaces; the library's default one uses tabs, which would stay in the pieces.
    std::string text = Json::StyledWriter().write(root[key]);
    if (!root[key].isArray()) {
      tables[key] = {text};
      continue;
    }
    std::erase_if(text, [](char c) { return c == '[' || c == ' '; });
    text.erase(text.rfind(']'));
    if (text.ends_with('\n')) text.pop_back();
    tables[key] = TextTools::mySplit(text, ']');
  }
  return tables;
}

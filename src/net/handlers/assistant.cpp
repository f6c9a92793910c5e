// The settings of the assistant and of the other automatic actions.

#include "protocol/assistant.h"
#include "config/lookups/city_lookups.h"
#include "config/texts.h"
#include "config/xml_data.h"
#include "net/handlers/rows.h"
#include "platform/json_values.h"
#include "platform/log.h"
#include "protocol/character.h"
#include "protocol/levy.h"
#include "protocol/official.h"
#include "protocol/patrol.h"
#include "protocol/sea_trade.h"
#include "protocol/workshop.h"
#include "state/client_records.h"
#include "state/events.h"
#include "state/globel_value.h"
#include "state/reclaiming.h"

namespace Handlers {

namespace {

using Texts = std::vector<std::string>;

// The assistant's settings text: sections separated by "@", each a list separated by ",".
struct AssistantLists {
  Texts switchIds;
  Texts options;
  Texts names;
  std::optional<Texts> further;
};

AssistantLists splitSettings(const std::string& text) {
  Texts sections = TextTools::mySplit(text, '@');
  if (sections.size() < 2) return {};
  const bool hasSwitches = !text.starts_with('@');
  if (!hasSwitches) sections.insert(sections.begin(), "");

  const auto section = [&](size_t at) { return TextTools::mySplit(sections[at], ','); };
  AssistantLists lists{section(0), section(1), {}, {}};
  if (hasSwitches && sections.size() > 2) {
    // In this form an option may be empty, and each is followed by a comma.
    lists.options = TextTools::mySplitStr(sections[1], ",");
    if (!lists.options.empty()) lists.options.pop_back();
  }
  if (sections.size() > 2) lists.names = section(2);
  if (sections.size() > 3) lists.further = section(3);
  return lists;
}

// Older clients stored fewer options; what they lack gets its default.
Texts completeOptions(Texts options) {
  constexpr size_t kOldest = 13, kFirstThatMayBeUnset = 28, kAll = 33;
  if (options.size() < kOldest) options = {"0", "1", "0", "0", "0", "10", "0", "10", "0", "10", "0", "10", "0"};
  if (options.size() == kOldest) options.insert(options.end(), 4, "4");
  if (options.size() >= 17 && options.size() <= 26) options.insert(options.end(), 10, "0");
  if (options.size() < kAll) options.resize(kAll, "0");
  for (size_t i = kFirstThatMayBeUnset; i < options.size(); ++i) {
    if (options[i].empty() || options[i] == "undefined") options[i] = "0";
  }
  return options;
}

void setSwitches(const Texts& switchedOn, bool autoRepair) {
  constexpr int kAutoRepairSwitch = 17;
  GlobelValue::switchMap[kAutoRepairSwitch] = autoRepair;
  for (int id : {0, 1, 2, 3, 4, 5, 6, 7, 16, 18, 19}) GlobelValue::switchMap[id] = false;
  for (const std::string& id : switchedOn) GlobelValue::switchMap[config::toInt(id)] = true;
  GlobelValue::s_tempSwitchFlag.clear();
  for (int id : {0, 1, 2, 3, 4, 5, 6, 7, 16, 18, 19, 20, 21})
    GlobelValue::s_tempSwitchFlag[id] = GlobelValue::switchMap[id];
}

void spreadCounters(const Packet_S2C_AssistantSetting& m) {
  GlobelValue::collectionInfo.perDayCollectionTotalNum = static_cast<u16>(m.perDayCollectionTotalNum);
  GlobelValue::collectionInfo.perDayCollectionNum = static_cast<u16>(m.perDayCollectionNum);
  GlobelValue::freeDraftTimes = static_cast<i8>(m.free_soldier_nums);
  GlobelValue::charInfo.talkCount = static_cast<u8>(m.talk_counts);
  GlobelValue::patrolInfo.leftTimes = m.patrol_nums;
  GlobelValue::workShopInfo.produceCount = static_cast<u8>(m.produce_nums);
  GlobelValue::tradeLoadSelfInfo.voyagesLeft = m.voyage_nums;
  GlobelValue::officialPosition.salaryDrawn = m.isDrawSalary;
}

void logSettings(const Packet_S2C_AssistantSetting& m) {
  logDebug(
      "settingInfo=%s,isDrawSalary=%d,patrol_nums=%d,voyage_nums=%d,produce_nums=%d,talk_counts=%d,"
      "free_soldier_nums=%d,perDayCollectionTotalNum=%d,perDayCollectionNum=%d,huntingNum=%d,towerOrderNum=%d,"
      "playJarNum=%d,dayTaskNum=%d,dispatchNum=%d,perDayContribute=%d,isOfficerSelectDay=%d,questTimes=%d,"
      "autoRepair=%d,cityBattle=%d",
      m.settingInfo.c_str(), m.isDrawSalary, m.patrol_nums, m.voyage_nums, m.produce_nums, m.talk_counts,
      m.free_soldier_nums, m.perDayCollectionTotalNum, m.perDayCollectionNum, m.huntingNum, m.towerOrderNum,
      m.playJarNum, m.dayTaskNum, m.dispatchNum, m.perDayContribute, m.isOfficerSelectDay, m.questTimes, m.autoRepair,
      m.cityBattle);
}

// Numbers are stored as strings; anything else counts as 0.
int numberOf(const Json::Value& value) { return value.isString() ? config::toInt(value.asString()) : 0; }

void take(const Json::Value& group, const char* key, i32& number) {
  if (const Json::Value& value = jsonMember(group, key); !value.isNull()) number = numberOf(value);
}

void take(const Json::Value& group, const char* key, std::vector<i32>& ids) {
  for (const Json::Value& id : jsonList(group, key)) {
    if (id.isInt()) ids.push_back(id.asInt());
  }
}

void takeTavern(const Json::Value& group, AutoTavernConfig& tavern) {
  take(group, "isDrink", tavern.isDrink);
  take(group, "isGeneral", tavern.isGeneral);
  take(group, "isNpc", tavern.isNpc);
  take(group, "count", tavern.count);
  take(group, "gList", tavern.generalList);
  take(group, "nNpc", tavern.npcList);
  take(group, "isBackNpc", tavern.isBackNpc);
  take(group, "autobuyCount", tavern.autobuyCount);
  take(group, "casualTalk", tavern.casualTalk);
  take(group, "isSpecialGeneral", tavern.isSpecialGeneral);
}

void takeConfidant(const Json::Value& group, ConfidantNode& confidant) {
  confidant.enabled = true;
  take(group, "isConfidant", confidant.isConfidant);
  take(group, "isNpc", confidant.isNpc);
  take(group, "count", confidant.count);
  take(group, "cList", confidant.confidantList);
  take(group, "nList", confidant.npcList);
}

}  // namespace

// It may come after he has left the window, or asked for another kind.
KEEP_THEN(income_find, s_curFindInfo) {
  if (!CityLookups::getFindTypeXmlNode(m.kind)) return;
  const std::string uses = reclaiming::bringBack(m.kind, m.form == reclaiming::kForSilver);
  events::post(events::kToast, events::Toast{gameText("find.sys.text1") + uses, "0x00ff00"});
}
KEEP(dailyinfo_return, s_dailyinfoReturn)

KEEP_THEN(assistant_Setting, assistantInfo) {
  logSettings(m);
  GlobelValue::assistantSetting_sendData = m.settingInfo;
  spreadCounters(m);

  AssistantLists lists = splitSettings(m.settingInfo);
  setSwitches(lists.switchIds, m.autoRepair != 0);
  GlobelValue::s_tempVec2 = GlobelValue::vec2 = completeOptions(std::move(lists.options));
  GlobelValue::s_tempVec3 = GlobelValue::vec3 = lists.names.size() >= 2 ? lists.names : Texts(2);
  if (lists.further) GlobelValue::vec4 = *lists.further;
  for (int entry : {0, 2, 3, 5}) GlobelValue::s_findInfoState[entry] = 1;
}

KEEP_THEN(tavernConfig, s_autoTavernConfig) {
  logDebug("infoThings:%s", m.json.c_str());
  GlobelValue::s_autoTavernConfigInfo = {};
  GlobelValue::s_autoPatrolConfig.clear();
  GlobelValue::s_confidantConfig = {};

  const Json::Value root = parseJson(m.json);
  takeTavern(jsonMember(root, "tavern"), GlobelValue::s_autoTavernConfigInfo);
  if (const auto& confidant = jsonMember(root, "confidant"); !confidant.isNull())
    takeConfidant(confidant, GlobelValue::s_confidantConfig);
  if (const auto& patrol = jsonMember(root, "patrol"); patrol.isObject()) {
    for (const std::string& key : patrol.getMemberNames()) GlobelValue::s_autoPatrolConfig[key] = numberOf(patrol[key]);
  }
  if (const auto& tip = jsonMember(jsonMember(root, "challenge"), "tip"); !tip.isNull())
    GlobelValue::isAutoRemind = numberOf(tip) != 0;
}

}  // namespace Handlers

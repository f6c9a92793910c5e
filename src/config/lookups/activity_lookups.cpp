#include "config/lookups/activity_lookups.h"

#include "config/lookups/store_lookups.h"

using config::table;

namespace {

XmlRecords jars() { return table(XML_NAME::Jug).children("Range"); }

}  // namespace

XmlRecord ActivityLookups::getActivity(int activityId) {
  return table(XML_NAME::Activity).children("Activity").byIdent(activityId);
}
XmlRecord ActivityLookups::getBuiltInCfg(int ident) {
  return table(XML_NAME::BuiltIn).children("BuiltIn").byIdent(ident);
}
XmlRecord ActivityLookups::getInvestmentTypeXmlNode(int ident) { return config::types("Invest").byIdent(ident); }
XmlRecord ActivityLookups::getBoatInfoByLevel(int level) {
  return table(XML_NAME::CheatingBoatLevel).children("Level").byIdent(level);
}

std::string ActivityLookups::getActivitiesText(std::string_view ident) {
  return table(XML_NAME::ActivitiesText).children("SimpleText").where("ident", ident).last().content();
}

std::string ActivityLookups::getActivitiesHyperTextStr(std::string_view ident, int position) {
  const XmlRecord text = table(XML_NAME::ActivitiesText).children("HyperText").where("ident", ident).last();
  return text.children("String")[position].content();
}

XmlRecords ActivityLookups::getPlayJarJugs() { return jars().first().children("Reward"); }
XmlRecords ActivityLookups::getPlayJarJugsByType(int state) { return jars().find("state", state).children("Reward"); }

std::string ActivityLookups::getSevenDayHyperTextByIdent(std::string_view ident) {
  std::string text;
  for (XmlRecord record : StoreLookups::getSevenDayRegister().children("HyperText").where("ident", ident)) {
    const XmlRecords pieces = record.children("String");
    if (pieces[0]) text = pieces[0].content();
    if (pieces[1]) text += "{0}" + pieces[1].content();
  }
  return text;
}

XmlRecord ActivityLookups::getSeveDaySimpleTextByIdent(std::string_view ident) {
  return StoreLookups::getSevenDayRegister().children("SimpleText").find("ident", ident);
}
XmlRecords ActivityLookups::getDrawSevenTaskRewards() {
  return StoreLookups::getDrawSevenRewards().section("TaskRewards", "TaskReward");
}
XmlRecord ActivityLookups::getDrawSevenTaskRewardById(int ident) { return getDrawSevenTaskRewards().byIdent(ident); }
XmlRecords ActivityLookups::getDrawSevenDayRewards() {
  return StoreLookups::getDrawSevenRewards().section("DayTasks", "Day");
}
XmlRecords ActivityLookups::getDrawSevenDayRewardByDay(int day) {
  return getDrawSevenDayRewards().find("day", day).children("Task");
}
XmlRecord ActivityLookups::getSevenLoginInfo(int day) {
  return table(XML_NAME::SevenLogin).children("SevenLogin").find("day", day);
}

XmlRecords ActivityLookups::getBackActivityCheckin() {
  return table(XML_NAME::BackActivity).section("CheckinList", "Checkin");
}
XmlRecord ActivityLookups::getBackActivityCheckinInfoByDays(int days) {
  return getBackActivityCheckin().find("days", days);
}
XmlRecords ActivityLookups::getBackActivityItems() { return table(XML_NAME::BackActivity).section("ItemList", "Item"); }
XmlRecord ActivityLookups::getBackActivityItemsInfoById(int ident) { return getBackActivityItems().byIdent(ident); }

XmlRecord ActivityLookups::getLoginGiftInfoByLvl(int level) {
  constexpr int kNotByLevel = 999;
  XmlRecord reached, lowest;
  for (XmlRecord gift : table(XML_NAME::LegionGift).children("LegionGift")) {
    const int from = gift.integer("giftLevel");
    if (from == kNotByLevel) continue;
    if (!lowest || from < lowest.integer("giftLevel")) lowest = gift;
    if (from <= level && (!reached || from > reached.integer("giftLevel"))) reached = gift;
  }
  return reached ? reached : lowest;
}

int PassportLevels::getCurlvExpNeed(int level) {
  const XmlRecords levels = table(XML_NAME::PassPortData).section("Levels", "Level");
  return levels.find("level", std::min(level, kEvenFrom) + 1).integer("needExp");
}

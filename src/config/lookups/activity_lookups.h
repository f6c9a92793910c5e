#pragma once

#include "config/xml_data.h"

// The texts and prize tables of activities.
struct ActivityLookups {
  static XmlRecord getActivity(int activityId);
  static XmlRecord getBuiltInCfg(int ident);  // an activity that is always in the activity centre
  static XmlRecord getInvestmentTypeXmlNode(int ident);
  static XmlRecord getBoatInfoByLevel(int level);  // of the boat that borrows arrows

  static std::string getActivitiesText(std::string_view ident);
  // One piece of a text that has names or numbers between its pieces; empty past the last.
  static std::string getActivitiesHyperTextStr(std::string_view ident, int position);

  static XmlRecords getPlayJarJugs();  // the rewards of the first jar
  static XmlRecords getPlayJarJugsByType(int state);

  // The first seven days.
  static std::string getSevenDayHyperTextByIdent(std::string_view ident);  // its two pieces round a "{0}"
  static XmlRecord getSeveDaySimpleTextByIdent(std::string_view ident);
  static XmlRecords getDrawSevenTaskRewards();
  static XmlRecord getDrawSevenTaskRewardById(int ident);
  static XmlRecords getDrawSevenDayRewards();
  static XmlRecords getDrawSevenDayRewardByDay(int day);  // that day's tasks
  static XmlRecord getSevenLoginInfo(int day);

  // For a player who returns.
  static XmlRecords getBackActivityCheckin();
  static XmlRecord getBackActivityCheckinInfoByDays(int days);
  static XmlRecords getBackActivityItems();
  static XmlRecord getBackActivityItemsInfoById(int ident);

  static XmlRecord getLoginGiftInfoByLvl(int level);  // the legion gift that he has reached, at least the first
};

// The levels of the season pass. PassportTZData inherits them.
struct PassportLevels {
  static constexpr int kEvenFrom = 60;    // from this level on, each costs the same
  static int getCurlvExpNeed(int level);  // experience from this level to the next; 0 when there is none
};

#pragma once

#include "config/xml_data.h"

// The texts and prize tables of activities.
struct ActivityLookups {
  // One piece of a text that has names or numbers between its pieces; empty past the last.
  static std::string getActivitiesHyperTextStr(const std::string& ident, int position);

  static XmlRecords getPlayJarJugs();  // the rewards of the first jar
  static XmlRecords getPlayJarJugsByType(int state);
};

// The levels of the season pass. PassportTZData inherits them.
struct PassportLevels {
  static constexpr int kEvenFrom = 60;    // from this level on, each costs the same
  static int getCurlvExpNeed(int level);  // experience from this level to the next; 0 when there is none
};

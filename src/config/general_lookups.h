#pragma once

#include "config/xml_data.h"

// What the tables say about generals beyond their own record.
struct GeneralLookups {
  static XmlRecord getGeneralSuper(int generalId);  // none unless he is a special general

  // A link joins generals who belong together.
  static XmlRecord getGeneralLinkCfg(int generalId);  // the first that he belongs to
  static XmlRecord getGeneralLinkCfgByIdent(int link);
  static XmlRecords getGeneralLinkDataByGeneralID(int link);
  static int judegeGenerralIsHaveLinkById(int generalId);  // his first link that has effects, else -1

  static XmlRecord getGeneralAppointData(int stageLevel);  // needs and bonuses of a level of the appointment stage
};

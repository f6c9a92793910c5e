#pragma once

#include "config/xml_data.h"

// What the tables say about generals beyond their own record.
struct GeneralLookups {
  static int getGeneralQualityByGeneralId(int generalId);  // -1 for an unknown general
  static XmlRecord getGeneralInfoExt(int generalId);       // the stage that comes before him
  static std::string getGeneralIconById(int generalId);
  static XmlRecords getGeneralCardItems();
  static XmlRecord getGeneralAppointData(int stageLevel);  // needs and bonuses of a level of the appointment stage
  static std::string getTavernCityNameById(int ident);
  static int getExPowerByConfig(int collection);  // the power that a collection adds

  // Portraits come in groups, each in the order of the generals' ids.
  static int getHeadPathIcon(int group, int position);             // the general's id; 0 past the last
  static std::vector<std::string> getChooseIconByType(int group);  // those that a player may pick

  static XmlRecord getGeneralSuper(int generalId);  // none unless he is a special general
  static XmlRecord getGeneralSuperIdent(int ident);

  // A link joins generals who belong together.
  static XmlRecord getGeneralLinkCfg(int generalId);  // the first that he belongs to
  static XmlRecord getGeneralLinkCfgByIdent(int link);
  static XmlRecords getGeneralLinkDataByGeneralID(int link);
  static int judegeGenerralIsHaveLinkById(int generalId);  // his first link that has effects, else -1
  static std::string getGeneralLinkTypeForType(int ident, bool byQuality);

  // The tags that describe generals in the handbook.
  static XmlRecords getGeneralDes();
  static XmlRecord getGeneralDesById(int ident);

  // A token is exchanged for a general, once.
  static XmlRecord getTokenInfo(int token);
  static bool tokenCampAllowed(int token);  // whether its general serves the player's country
  static bool tokenExchanged(int token);    // true for an unknown one
};

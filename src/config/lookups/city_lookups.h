#pragma once

#include "config/xml_data.h"

// The main city: its buildings, their dialogs, and the daily business done there.
struct CityLookups {
  static XmlRecords getGameBuildings();              // without those of the harbour
  static XmlRecord getGameBuilding(int buildingId);  // of the city, else of the harbour
  static XmlRecord getMainCityDialogItem(std::string_view menuId);
  static XmlRecord getMainCityDialogInfo(int dialogId);
  static XmlRecords getCityShapes();
  static XmlRecord getMoveNpcInfo(int figure);  // someone who walks the streets

  static XmlRecords getBusinessman(int appointKind);
  static XmlRecords getTaskInfoByTypeAndLevel(int level);  // the tasks that open by level, as far as they have
  static XmlRecords getVitalityItems();
  static XmlRecords getDefaultSettings();
  static XmlRecord getShareNodeProperty(int ident);

  static XmlRecord getAssistantData(int function);
  static int getAssitantLvLimit(int function);  // 9999, which is never, for an unknown function

  // What a player has missed and may get back.
  static XmlRecords getFindTypeData();
  static XmlRecord getFindTypeXmlNode(int ident);
};

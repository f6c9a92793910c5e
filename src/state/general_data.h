#pragma once

#include "config/xml_data.h"
#include "protocol/skin.h"
#include "state/for_player.h"

// The skins of generals, and what follows when a general's id changes.
struct GeneralData {
  static ForPlayer<std::map<i32, Protocol::Packet_S2C_ExtraGeneralSkinList>> s_extraGeneralSkinList;  // by general
  static ForPlayer<Protocol::Packet_S2C_ExtraGeneralSkinLink> s_extraGeneralSkinLink;
  static ForPlayer<Protocol::Packet_S2C_ExtraGeneralAllSkinList> s_extraGeneralAllSkinList;
  static ForPlayer<Protocol::Packet_S2C_ExtraGeneralSkinActivite> s_extraGeneralSkinActive;
  static ForPlayer<Protocol::Packet_S2C_ExtraGeneralSkinUse> s_extraGeneralSkinUse;

  static XmlRecord getGeneralSkinInfo(int skinId);
  static std::vector<int> getAllSkins(int generalId);
  static int getCurSkinId(int generalId);  // the one he wears, else his default one, else 0
  static int getGeneralSkinCamp(int skinId);
  static int getSkinAddValue(int generalId, int attr);
  static bool checkHasSkins(int id);  // whether that link of skins is complete
  static bool checkHasSkin(int id);

  static void updateGeneralEquips(int oldId, int newId);
  static void updateGeneralFormations(int oldId, int newId);
};

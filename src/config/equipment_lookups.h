#pragma once

#include "config/xml_data.h"

// What the tables say about intensifying, etching and exclusive weapons.
struct EquipmentLookups {
  // What one intensify step adds to the main value; 0 when the table doesn't say.
  static float getIntensifyIncreace(int quality, int itemKind);
  static XmlRecord getAttStoneInfoById(int ident);

  // An etch is named by its type and the ident of its level; ident 0 is no etch.
  static XmlRecord getEtchXmlInfo(int type, int ident);
  static std::string getEtchIcon(int type, int ident);
  static std::string getEtchName(int type, int ident);

  // A drawing. Those that make up a set know its "belong", "iconInList", "iconGray" and "targetObject".
  static XmlRecord getExclusiveWeaponInfo(int drawing);
};

#pragma once

#include "config/xml_data.h"

class Sprite;

// A general's name and head as the player knows them: with his own name and the skin that he wears.
struct GeneralTools {
  static std::string getGeneralName(int generalId);
  static std::string getGeneralHeadIconPath(int generalId);

  static Sprite* createGeneralQualityPic(int quality);
  // The head in its quality frame, from a record of a general or a skin. Null without a record.
  static Sprite* createGeneralHeadpg(XmlRecord record, bool withName);
  static Sprite* createGeneralHeadpg(int generalId, bool withName);
};

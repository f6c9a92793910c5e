#pragma once

#include "config/xml_data.h"

// The souls that strengthen all generals, and the stars that are bought with them.
struct SoulLookups {
  static XmlRecords getNewGeneralSoulItems();
  static int getGeneralSoulLvl(int experience, int soulId);
  static XmlRecord getSoulInfoByCostTypeAndLevel(int kind, int index);  // the index of level 1 is 0
  static int getSoulAddValue(int kind, int level);
  static int getAttackStarCost(int star);  // counted from 0

  // A packed soul has its level in the low byte and its experience in the next two. Both give 0 at the top level.
  static int getSoulValue(int packed);      // the experience that the next level still needs
  static float getSoulPreBill(int packed);  // the part of the way there
};

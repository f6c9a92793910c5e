#pragma once

#include "config/xml_data.h"

// Horses. Each record is one stage of a blood line.
struct HorseLookups {
  static XmlRecord getHorseCfgByIdent(int horseId);
  static XmlRecord getHorseBloodCfgByIdent(int blood);
  static int getHorseBloodByIdent(int horseId);
  static int getHorseIdentByBlood(int blood);     // the player's horse of that line, else the line's first stage
  static int getHorseAllLevelByBlood(int blood);  // the steps from its first stage to its last; at least 1
  static int getHorseAllLevel();                  // what levels and stars come to with every line at its top
  static int getHorseCountBloodCfg();             // the lines that are shown

  static std::string getHorseQuality(int quality, std::string_view attribute);  // "0xffffff" for an unknown one
  static std::string getHorseGrowth(int grade);                                 // "E" for an unknown one
  static int getHorseTrainingPaymentByNum(int count);                           // beyond the table, its last fee

  // Sums what the player's horses give into GlobelValue::s_horseSumAttrs and s_horseSumEffect.
  static void setHorseEffectValue();
};

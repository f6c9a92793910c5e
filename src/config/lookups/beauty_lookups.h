#pragma once

#include "config/xml_data.h"

// What the tables say about beauties and wives.
struct BeautyLookups {
  static XmlRecord getGirlProperty(std::string_view ident);
  static std::vector<int> getYellowGirlIds();
  static XmlRecord getFamousProperty(int family);
  static std::string getEffectById(std::string_view effect, bool forDisplay);
  static std::string getPlaceIconById(int place);
  static std::vector<std::string> getPlaceUrlById(int place);  // icon and name; empty for an unknown place

  static float getWifeEffectFloat(int level, int levelType);  // in percent
  // The effects of the level, then the first of the next level, each like "+5%".
  static std::vector<std::string> getWifeEffect(int level, int levelType);
  // Empty for a level that the table lacks.
  static std::string getExpByLvl(int level, int levelType);
  static std::string getTotalExpByLvl(int level, int levelType);

  static int getIntimacyScoreById(int ident);
  static int getDearByLvl(int score);  // the grade of intimacy to work toward
  // The names of the present and the next grade, then their idents. At the top grade only two names: the last two of
  // five grades, or with `fourGrades` of four.
  static std::vector<std::string> getLoveLvlByRank(int score, bool fourGrades);

  static std::string getWomenSpeak(std::string_view suffix);
  static std::string getWifeTalkContent(int dear, int function, int addressee);  // one of the fitting lines, by chance
  static std::string getTalkContent(int dear, int function, int talkType, int temperament);
  // Five texts an event: the talk, the reward's name with "*", its value, its "multiplyLv" and its kind.
  static std::vector<std::string> talkWithNormalMan(int woman, int event);
  // Nobody talks without a beauty at his side.
  static std::vector<std::string> talkWithNormalMan(int) { return {}; }
};

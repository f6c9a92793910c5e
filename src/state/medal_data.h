#pragma once

struct MedalEffct {
  static constexpr int kTechShift = 16, kTypeMask = 0xffff;

  int key;  // the effect's type; above its 16 bits the technology that it is tied to, if any
  float value;

  int type() const { return key & kTypeMask; }
  bool isRate() const { return type() >= 11 && type() <= 23 && type() != 17; }
};

struct EffectInfo {
  std::string label, value;
};

// What medals do, and how that is worded. A level of 0 means an ordinary medal; senior ones have levels.
class MedalData {
 public:
  enum Wording { kOneLine = 1, kPlain = 2, kActivated = 3 };  // only the last counts the bonus of every tenth level

  static int getEmptyMedalPlace();  // from 1; 0 when every open slot is taken
  static int getToEquipMedalId();   // the best one that is not worn, or -1

  static std::vector<MedalEffct> getMedalEffectInfoByIdAndLv(int id, int level);
  static std::vector<MedalEffct> getAllMedalEquipAttr();  // summed by key
  static std::vector<EffectInfo> getMedalEffect(int id);  // of one that the player has
  static EffectInfo worded(const MedalEffct& effect);

  // Of senior medals only.
  static std::vector<MedalEffct> getMedalActInfoByIdAndLv(int id, int level);
  static std::vector<std::string> getMedalInfoByIdAndLv(int id, int level, int mode);  // its name, then its effects
};

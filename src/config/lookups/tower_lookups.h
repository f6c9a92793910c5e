#pragma once

#include "config/xml_data.h"

// The tower that is climbed floor by floor, and the tower of bosses.
struct TowerLookups {
  // Floors count from 1.
  static XmlRecords getTowerGuardInfos(unsigned floor);
  static XmlRecords getAutoEnterTowerGeste(unsigned floor) { return getTowerGuardInfos(floor); }
  static XmlRecord getTowerTroopInfo(unsigned floor);
  static std::string getTowerDropGood(unsigned floor);  // the name of the first item that it drops
  static std::string getTowerBackIcon(unsigned layer);

  static int getKnightTowerBossNum(int level);  // how many are open at that level
  static XmlRecord getKingTowerBossXML(int bossId);
  static XmlRecord getKnightTowerBossProperty(int bossId, int troop);  // the first army; troops count from 0
  static XmlRecords getKnightTowerBossGoods(int bossId, int troop);

  // Any other mode is a resource.
  enum RewardMode { kItemReward = 1, kEtchReward = 2 };
  static std::string getKnightTowerRewardImagePath(int kind, int mode, int id);
  static std::string getKnightTowerRewardString(int kind, int mode, int idOrAmount);
};

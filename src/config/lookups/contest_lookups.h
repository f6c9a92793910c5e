#pragma once

#include "config/xml_data.h"
#include "engine/geometry.h"

// Ranks and rewards of the contests: arena, tournament, world boss and plunder war.
struct ContestLookups {
  static XmlRecords getAllArenaShopItem();
  static int getArenaRewardRank(int rank);  // the ident of its band; 0 outside all bands

  // The tournament's band of a rank, where 0 is no rank, and that of a score.
  static XmlRecord getRankRwardTornament(int rank);
  static XmlRecords getRwardByRankRwardTornament(int rank);
  static XmlRecord gettegralRwardTournament(int score);
  static XmlRecords getRwardByIntegralRwardTournament(int score);
  static int gettoplimitByByIntegralRwardTournament(int score);
  static std::string getNameByIntegralRwardTournament(int score);

  static XmlRecord getWorldBossCfByIdent(int bossId);
  static std::string getWorldBossNameByIdent(int bossId);
  static XmlRecords getWorldBossRewardByIdent(int rank);
  static XmlRecord getWorldBossAchieveRewadByIdent(int ident);  // -1 gives the root of them all

  static XmlRecords getPlunderSkillItems();
  static int getPlunderSkillCostById(int skillId);  // -1 for an unknown skill
  // Where a fighter stands: channels 0 to 4, slots 0 to 9, sides 1 and 2. The origin for any other place.
  static Vec getChannelPosition(int channel, int slot, int side);
};

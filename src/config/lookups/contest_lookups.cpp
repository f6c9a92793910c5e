/*
 * Looks up shop goods, rewards and positions for the arena, the tournament, the world boss and the
 * plunder. Rewards are mostly found by a limit: the row whose limit is at least the rank or score
 * applies, so those rows need ascending limits.
 */
#include "config/lookups/contest_lookups.h"

#include "config/xml_config.h"
#include "platform/log.h"

using config::table;

XmlRecords ContestLookups::getAllArenaShopItem() { return table(XML_NAME::ArenaShopItem).children("Item"); }
int ContestLookups::getArenaRewardRank(int rank) {
  return config::types("ArenaRewardRank").band("min", "max", rank).ident();
}

// With limits 1, 3 and 10, rank 2 gets the row of 3. Rank 0 is turned away first, because it would
// otherwise meet the very first limit and earn the top reward.
XmlRecord ContestLookups::getRankRwardTornament(int rank) {
  return rank != 0 ? table(XML_NAME::QxRankReward).children("Rewards").atLeast("rewardRankLimit", rank) : nullptr;
}
XmlRecords ContestLookups::getRwardByRankRwardTornament(int rank) {
  return getRankRwardTornament(rank).children("Reward");
}
XmlRecord ContestLookups::gettegralRwardTournament(int score) {
  return table(XML_NAME::QxIntegralReward).children("Rewards").atLeast("integralLimit", score);
}
XmlRecords ContestLookups::getRwardByIntegralRwardTournament(int score) {
  return gettegralRwardTournament(score).children("Reward");
}
int ContestLookups::gettoplimitByByIntegralRwardTournament(int score) {
  return gettegralRwardTournament(score).integer("toplimit");
}
std::string ContestLookups::getNameByIntegralRwardTournament(int score) {
  return gettegralRwardTournament(score).text("name");
}

XmlRecord ContestLookups::getWorldBossCfByIdent(int bossId) {
  return table(XML_NAME::WorldBoss).children("Boss").byIdent(bossId);
}
std::string ContestLookups::getWorldBossNameByIdent(int bossId) { return getWorldBossCfByIdent(bossId).text("name"); }

XmlRecords ContestLookups::getWorldBossRewardByIdent(int rank) {
  // Ranks below 1 would likewise match the first limit, so they get an empty list.
  if (rank <= 0) return {};
  return table(XML_NAME::WorldBossReward).children("BossReward").atLeast("rewardRankLimit", rank).children("Reward");
}

// An ident of -1 asks for the whole table, which lets a caller walk all the rewards.
XmlRecord ContestLookups::getWorldBossAchieveRewadByIdent(int ident) {
  const XmlRecord root = table(XML_NAME::WorldBossAchieveReward);
  return ident == -1 ? root : root.children("AchieveReward").byIdent(ident);
}

XmlRecords ContestLookups::getPlunderSkillItems() { return table(XML_NAME::PlunderCross).children("PlunderSkill"); }
int ContestLookups::getPlunderSkillCostById(int skillId) {
  // An unknown skill costs -1, which keeps it apart from one whose cost is 0.
  return getPlunderSkillItems().byIdent(skillId).integerOr("cost", -1);
}

// The lanes of all sides stand in one list, five to a side. Side 1 with channel 0 gives index 0,
// and side 2 with channel 3 gives 2 * 5 + 3 - 5 = 8. The constant is 64 bits wide, so the index is
// computed without int overflow.
Vec ContestLookups::getChannelPosition(int channel, int slot, int side) {
  constexpr std::int64_t kChannelsPerSide = 5;
  logDebug("-----------------------------------------%d,%d,%d", channel, slot, side);
  const XmlRecord lane =
      table(XML_NAME::Plunder).children("channel")[side * kChannelsPerSide + channel - kChannelsPerSide];
  // Slots count from 0 within the lane.
  const XmlRecord place = lane.children("player_position")[slot];
  const Vec point{place.real("position_x"), place.real("position_y")};
  logDebug("%f,%f---------------------------------", point.x, point.y);
  return point;
}

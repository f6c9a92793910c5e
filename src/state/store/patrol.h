/*
 * Holds patrol results, official positions and followers as members of PatrolStore, expanded from
 * one row list. Packets are kept by value, followers are reached by pointer, and the automatic
 * patrol has its own counter and type list.
 */
#pragma once

#include "state/store/rows.h"

// Lives outside Protocol, matching how the g_patrolCombInfos row names it.
struct PatrolCombie;

namespace Protocol {
// Followers are held by pointer in a list and in a map keyed by u64. Neither row is marked freed,
// so code that deletes a follower must take its pointer out of both containers.
struct FollowerIDName;
struct Packet_S2C_LoadFollowerInfoById;
struct Packet_S2C_LoadOfficialPosition;
struct Packet_S2C_MajestyInfo;
struct Packet_S2C_MajestyRewardDraw;
struct Packet_S2C_PatrolInfo;
struct Packet_S2C_PatrolReward;
struct Packet_S2C_SubCityRewardDraw;
struct PatrolNpcInfo;
}  // namespace Protocol

// clang-format off
#define PATROL_MEMBERS(M) \
  M(drawSalaryRet,        {},   kept,  u8) \
  M(giveUpFollowerRet,    {},   kept,  u8) \
  M(refreshPos,           {},   kept,  i32) \
  M(g_patrolAutoCount,    {},   fresh, i32) \
  M(giveUpFollowerId,     {},   kept,  u64) \
  M(patrolInfo,           {},   kept,  Protocol::Packet_S2C_PatrolInfo) \
  M(patrolReward,         {},   kept,  Protocol::Packet_S2C_PatrolReward) \
  M(officialPosition,     {},   kept,  Protocol::Packet_S2C_LoadOfficialPosition) \
  M(s_followerInfo,       {},   kept,  Protocol::Packet_S2C_LoadFollowerInfoById) \
  M(s_majestyInfo,        {},   kept,  Protocol::Packet_S2C_MajestyInfo) \
  M(s_majestyRewardDraw,  {},   kept,  Protocol::Packet_S2C_MajestyRewardDraw) \
  M(s_subcityRwardDraw,   {},   kept,  Protocol::Packet_S2C_SubCityRewardDraw) \
  M(patrolNpcInfos,       {},   fresh, std::vector<Protocol::PatrolNpcInfo>) \
  M(g_patrolCombInfos,    {},   kept,  std::vector<PatrolCombie>) \
  M(g_patrolAllAreas,     {},   kept,  std::vector<std::string>) \
  M(g_patrolAlllocations, {},   kept,  std::vector<std::string>) \
  M(g_patrolAllpersons,   {},   kept,  std::vector<std::string>) \
  M(g_patrolAutoTypes,    {},   fresh, std::vector<std::string>) \
  M(followerIdNameList,   {},   kept,  std::vector<Protocol::FollowerIDName*>) \
  M(followerIdNameMap,    {},   kept,  std::map<u64, Protocol::FollowerIDName*>)
// clang-format on

// Patrols, official positions and followers.
struct PatrolStore {
  // g_patrolAutoCount, g_patrolAutoTypes and patrolNpcInfos are the three fresh rows. The area,
  // location and person lists are kept, so they do not share the policy of the chosen types.
  PATROL_MEMBERS(DECLARE_MEMBER)
};

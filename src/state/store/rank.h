/*
 * Declares the ranking state as static members of RankStore, one copy for the whole program, from
 * a table whose rows are all kept: a new login of the same player changes nothing, while another
 * player brings back the first values.
 */
#pragma once

#include "state/store/rows.h"

namespace Protocol {
struct Packet_S2C_LoadRankInfo;
struct Packet_S2C_RankPowerAttriInfo;
struct Packet_S2C_RankPowerProgress;
struct Packet_S2C_RankPowerSelfInfo;
struct Packet_S2C_RankSelfInfo;
}  // namespace Protocol

// clang-format off
#define RANK_MEMBERS(M) \
  M(prePrestige,       {},   kept,  i32) \
  M(loadRankInfo,      {},   kept,  Protocol::Packet_S2C_LoadRankInfo) \
  M(selfRankInfo,      {},   kept,  Protocol::Packet_S2C_RankSelfInfo) \
  M(selfRankPowerInfo, {},   kept,  Protocol::Packet_S2C_RankPowerSelfInfo) \
  M(rankPowerAtriInfo, {},   kept,  Protocol::Packet_S2C_RankPowerAttriInfo) \
  M(rankPowerProress,  {},   kept,  Protocol::Packet_S2C_RankPowerProgress)
// clang-format on

// Rankings and fight power.
struct RankStore {
  RANK_MEMBERS(DECLARE_MEMBER)
};

/*
 * Lists the guild state as rows of one macro, then turns those rows into the members of GuildStore
 * by handing DECLARE_MEMBER in as M. A row gives a member's name, its starting value, a policy
 * word and its type. Many rows hold a packet by value, while guilds, members and names are reached
 * through containers of pointers. The packet types are only declared here, so code that reads
 * their fields needs the full definitions too.
 */
#pragma once

#include "state/store/rows.h"

namespace Protocol {
// Pointed to from cropsIdNamesVector, which gives an order, and from cropsIdNamesMap, which finds
// an entry by key. Only the vector's row is marked freed; where both hold the same objects,
// freeing through the map as well would release them twice.
struct CropsIdName;
// Looking up a missing id with cropsInfos[id] inserts a null pointer under that id, so a plain
// test for presence should use find.
struct CropsInfo;
// A pointer taken out of cropsMemberInfoMap is good only while the object it names lives, and that
// map's row is marked freed.
struct CropsMemberInfo;
struct MutiBattlerAttackerData;
struct Packet_S2C_AddMemberMutilBattle;
struct Packet_S2C_CropsAutoJionSetting;
struct Packet_S2C_DelMemberMutiBattle;
struct Packet_S2C_ExitCrops;
struct Packet_S2C_GetCropsName;
struct Packet_S2C_GetMutiBattleLimit;
struct Packet_S2C_HandleJoinOrQuitRes;
struct Packet_S2C_HasApplyedMutiBattle;
struct Packet_S2C_LoadAllCropsApplyMemberId;
// In this packet's row, it stands for the member, and the step empties memberIds while naming no
// other field.
struct Packet_S2C_LoadAllCropsMemberId;
struct Packet_S2C_LoadCropsApplyMemberInfoPerPage;
struct Packet_S2C_LoadCropsPersonInfo;
struct Packet_S2C_LoadCropsTechnology;
struct Packet_S2C_LoadMemberInfoFromMutilBattle;
struct Packet_S2C_MutiBattleMsg;
struct Packet_S2C_MutiBattlerPVPAddRep;
struct Packet_S2C_PerDayContribute;
// The row's step runs right to left: disbandFlag becomes 0 first, then secondsLeft takes that 0.
struct Packet_S2C_UpdateDisbandInfo;
}  // namespace Protocol

// clang-format off
#define GUILD_MEMBERS(M) \
  M(isLoadCrops,                     {},   fresh, u8) \
  M(isLoadCropsMemberIds,            {},   fresh, u8) \
  M(isCreateCrops,                   {},   kept,  u8) \
  M(cropsMemberPage,                 1,    kept,  i32) \
  M(cropsWorldPage,                  1,    kept,  i32) \
  M(loadCropsPersonInfo,             {},   kept,  Protocol::Packet_S2C_LoadCropsPersonInfo) \
  M(loadAllCropsApplyMemberId,       {},   kept,  Protocol::Packet_S2C_LoadAllCropsApplyMemberId) \
  M(loadCropsApplyMemberInfoPerPage, {},   kept,  Protocol::Packet_S2C_LoadCropsApplyMemberInfoPerPage) \
  M(cropsMemberIds,                  {},   only(it.memberIds.clear()), Protocol::Packet_S2C_LoadAllCropsMemberId) \
  M(exitCrops,                       {},   kept,  Protocol::Packet_S2C_ExitCrops) \
  M(cropsTech,                       {},   only(it.techs.clear()), Protocol::Packet_S2C_LoadCropsTechnology) \
  M(perDatContribute,                {},   kept,  Protocol::Packet_S2C_PerDayContribute) \
  M(updateDisbandInfo,               {},   only(it.secondsLeft = it.disbandFlag = 0), \
    Protocol::Packet_S2C_UpdateDisbandInfo) \
  M(g_cropsAutoJionSetting,          {},   kept,  Protocol::Packet_S2C_CropsAutoJionSetting) \
  M(g_getCropsName,                  {},   kept,  Protocol::Packet_S2C_GetCropsName) \
  M(g_hasApplyedMutiBattle,          {},   kept,  Protocol::Packet_S2C_HasApplyedMutiBattle) \
  M(cropsIdNamesVector,              {},   freed, std::vector<Protocol::CropsIdName*>) /* own guild first */ \
  M(cropsIdNamesMap,                 {},   fresh, std::map<u32, Protocol::CropsIdName*>) \
  M(cropsInfos,                      {},   freed, std::map<u32, Protocol::CropsInfo*>) /* by guild id */ \
  M(cropsMemberInfoMap,              {},   freed, std::map<u32, Protocol::CropsMemberInfo*>) /* by player id */ \
  M(inspireRes,                      {},   kept,  u8) \
  M(multiBattleId,                   {},   kept,  i32) \
  M(multiBattleIndex,                {},   kept,  i32) \
  M(g_cropsMemberInfo,               {},   kept,  Protocol::CropsMemberInfo*) \
  M(mutiBattleInfo,                  {},   kept,  Protocol::Packet_S2C_MutiBattlerPVPAddRep) \
  M(g_loadMemberInfoFromMuilBattle,  {},   kept,  Protocol::Packet_S2C_LoadMemberInfoFromMutilBattle) \
  M(g_handleJoinOrQuitRes,           {},   kept,  Protocol::Packet_S2C_HandleJoinOrQuitRes) \
  M(g_addMemberMutilBattle,          {},   kept,  Protocol::Packet_S2C_AddMemberMutilBattle) \
  M(g_delMemberMutiBattle,           {},   kept,  Protocol::Packet_S2C_DelMemberMutiBattle) \
  M(g_getMutiBattleLimit,            {},   kept,  Protocol::Packet_S2C_GetMutiBattleLimit) \
  M(mutiBattleMsgs,                  {},   fresh, std::vector<Protocol::Packet_S2C_MutiBattleMsg>) \
  M(attackTeams,                     {},   fresh, std::list<Protocol::MutiBattlerAttackerData>) \
  M(defenseTeams,                    {},   fresh, std::list<Protocol::MutiBattlerAttackerData>)
// clang-format on

// Guilds and their team battles.
struct GuildStore {
  // M must take the type through a variadic last parameter. The preprocessor does not group by
  // angle brackets, so the comma in std::map<u32, Protocol::CropsInfo*> makes that row five
  // arguments instead of four.
  GUILD_MEMBERS(DECLARE_MEMBER)
};

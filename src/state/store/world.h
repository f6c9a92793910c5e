/*
 * Lists the state of the world map in one table, WORLD_MEMBERS, and makes each row a member of
 * WorldStore by passing DECLARE_MEMBER as M. A row gives the name, the starting value, the word
 * `kept` or `fresh`, and the type. The table attaches no behaviour to those two words; the macro
 * passed in decides what they do. Many rows hold one packet each, while others collect packets or
 * flags in maps under two numbers.
 */
#pragma once

#include "state/store/rows.h"

namespace Protocol {
// areaInfoBuffMap uses pointers to this type both as key and as value. Keys compare by address, so
// two records with equal contents are two entries, and clearing the map frees none of the records.
struct AreaInfo_S2C;
// Held by raw pointer in areaResInfoBuff, so clearing that vector drops the pointers and leaves
// the records alive. The packet with the similar name is a separate type.
struct AreaResInfo;
struct Packet_S2C_AreaMaxSeqNo;
// Held twice: areaPartInfo has room for one packet, and areaPartInfos files packets under two u32
// keys. Writing one does not update the other.
struct Packet_S2C_AreaPartInfo;
struct Packet_S2C_AreaPlayerDel;
// As with the area parts, areaResInfo is a single packet and resourceInfos a map of maps. Indexing
// either level with [] adds an entry for a missing key, so a mere test needs find or count.
struct Packet_S2C_AreaResInfo;
struct Packet_S2C_AreaZoneAdd;
struct Packet_S2C_AreaZoneInfo;
struct Packet_S2C_BattleApplyRes;
struct Packet_S2C_CityDoor;
struct Packet_S2C_ConquerRes;
struct Packet_S2C_DoubleResProduct;
struct Packet_S2C_FollowerInfo;
struct Packet_S2C_GainWorldResBenefit;
struct Packet_S2C_GiveupWorldRes;
struct Packet_S2C_InvestRes;
struct Packet_S2C_KickPlayer;
struct Packet_S2C_LoadResBenefitInfo;
// The capital L belongs to the name. Packet_S2C_PlunderRes, spelled with a small one, is another
// type with its own member.
struct Packet_S2C_MoveinRes;
struct Packet_S2C_PLunderResTimeAdd;
struct Packet_S2C_PatrolRes;
struct Packet_S2C_PlunderRes;
struct Packet_S2C_ResOwnerInfo;
struct Packet_S2C_SelectCountryRes;
struct Packet_S2C_UpdateResNums;
struct Packet_S2C_WorkHourseInfo;
struct Packet_S2C_WorkHourseSaleItemRes;
struct Packet_S2C_WorldAreaInfo;
struct Packet_S2C_WorldArea_Opend;
}  // namespace Protocol

// clang-format off
#define WORLD_MEMBERS(M) \
  M(isExit,               {},   kept,  u8) \
  M(s_isHasResItem,       true, kept,  u8) \
  M(currWorldId,          {},   kept,  i32) \
  M(worldResPage,         {},   kept,  i32) \
  M(worldIndex,           {},   kept,  i32) \
  M(currWorldDevType,     {},   kept,  i32) \
  M(currWorldDevStrength, {},   kept,  i32) \
  M(areaIndex,            {},   kept,  i32) \
  M(resIndex,             {},   kept,  i32) \
  M(resourcePage,         1,    kept,  i32) \
  M(areaPage,             1,    kept,  i32) \
  M(worldInfos,           {},   kept,  Protocol::Packet_S2C_WorldArea_Opend) \
  M(worldAreaInfo,        {},   kept,  Protocol::Packet_S2C_WorldAreaInfo) \
  M(moveInRes,            {},   kept,  Protocol::Packet_S2C_MoveinRes) \
  M(investRes,            {},   kept,  Protocol::Packet_S2C_InvestRes) \
  M(loadResBenefitInfo,   {},   kept,  Protocol::Packet_S2C_LoadResBenefitInfo) \
  M(gainWorldResBenefit,  {},   kept,  Protocol::Packet_S2C_GainWorldResBenefit) \
  M(giveUpWorldRes,       {},   kept,  Protocol::Packet_S2C_GiveupWorldRes) \
  M(selectCountryRes,     {},   kept,  Protocol::Packet_S2C_SelectCountryRes) \
  M(cityDoor,             {},   kept,  Protocol::Packet_S2C_CityDoor) \
  M(battleApplyRes,       {},   kept,  Protocol::Packet_S2C_BattleApplyRes) \
  M(areaMaxSeqNo,         {},   kept,  Protocol::Packet_S2C_AreaMaxSeqNo) \
  M(areaPartInfo,         {},   kept,  Protocol::Packet_S2C_AreaPartInfo) \
  M(areaZoneInfo,         {},   kept,  Protocol::Packet_S2C_AreaZoneInfo) \
  M(followerInfo,         {},   kept,  Protocol::Packet_S2C_FollowerInfo) \
  M(workHouseInfo,        {},   kept,  Protocol::Packet_S2C_WorkHourseInfo) \
  M(workHouseSaleItemRes, {},   kept,  Protocol::Packet_S2C_WorkHourseSaleItemRes) \
  M(conquerRes,           {},   kept,  Protocol::Packet_S2C_ConquerRes) \
  M(s_plunderResTimeAdd,  {},   kept,  Protocol::Packet_S2C_PLunderResTimeAdd) \
  M(areaPlayerDel,        {},   kept,  Protocol::Packet_S2C_AreaPlayerDel) \
  M(areaZoneAdd,          {},   kept,  Protocol::Packet_S2C_AreaZoneAdd) \
  M(kickPlayer,           {},   kept,  Protocol::Packet_S2C_KickPlayer) \
  M(areaResInfo,          {},   kept,  Protocol::Packet_S2C_AreaResInfo) \
  M(resOwnerInfo,         {},   kept,  Protocol::Packet_S2C_ResOwnerInfo) \
  M(doubleResProduct,     {},   kept,  Protocol::Packet_S2C_DoubleResProduct) \
  M(patrolRes,            {},   kept,  Protocol::Packet_S2C_PatrolRes) \
  M(updateResNums,        {},   kept,  Protocol::Packet_S2C_UpdateResNums) \
  M(plunderRes,           {},   kept,  Protocol::Packet_S2C_PlunderRes) \
  M(areaInfoBuffMap,      {},   fresh, std::map<Protocol::AreaInfo_S2C*, Protocol::AreaInfo_S2C*>) \
  M(areaFlag,             {},   fresh, std::map<u32, std::map<u32, bool>>) \
  M(areaPartInfos,        {},   fresh, std::map<u32, std::map<u32, Protocol::Packet_S2C_AreaPartInfo>>) \
  M(areaResInfoBuff,      {},   fresh, std::vector<Protocol::AreaResInfo*>) \
  M(resourceFlag,         {},   fresh, std::map<u32, std::map<u32, bool>>) \
  M(resourceInfos,        {},   fresh, std::map<u32, std::map<u32, Protocol::Packet_S2C_AreaResInfo>>) \
  M(resYields,            {},   fresh, std::map<i32, i32>) \
  M(resTypes,             {},   fresh, std::map<i32, i32>) \
  M(resPageYields2,       kFieldsOfPage2, kept,  std::array<i32, 20>) /* resource record of each slot */ \
  M(resPageYields1,       kFieldsOfPage1, kept,  std::array<i32, 20>) /* resource record of each slot */
// clang-format on

// The areas of the world map and their resource fields.
struct WorldStore {
  // The type stands last in a row because the preprocessor splits arguments at the commas inside
  // std::map<u32, ...>; the macro passed as M has to gather the rest as variadic arguments.
  // Remarks between rows must use the block form, since a line comment would run on through the
  // backslash and swallow the rows below.
  WORLD_MEMBERS(DECLARE_MEMBER)
};

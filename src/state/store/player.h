/*
 * Declares the shared state of the player as static members of PlayerStore, so the program holds
 * one copy and needs no object to reach it. PLAYER_MEMBERS is a table: expanded here with
 * DECLARE_MEMBER it gives the declarations, and other macros turn the same rows into definitions
 * and resets, so an edited row changes all three. The server's records outlive a new login of the
 * same player, while the indexes, the building table and a few flags start again.
 */
#pragma once

#include "state/store/rows.h"

namespace Protocol {
// The array `buildings` holds 40 pointers to this type, so a valid building id is 0 to 39, and {}
// leaves the slots null. Its row says fresh and not freed: a new login nulls the slots without
// deleting what they pointed to. Check a slot for null before following it.
struct CityBuilding;
struct Packet_S2C_AccountInfo;
struct Packet_S2C_AllocMasterSkill;
struct Packet_S2C_CharInfo;
// A new login clears only the buildings list inside citysInfo. The pointer array `buildings` is
// nulled by the same reset, so neither still lists a building from before the login.
struct Packet_S2C_CitysInfo;
struct Packet_S2C_LoadMasterExp;
struct Packet_S2C_LoadMasterHeadPortrait;
struct Packet_S2C_LoadMasterInfo;
struct Packet_S2C_LoadMasterOtherSkill;
struct Packet_S2C_MasterExtraGeneralSkinList;
struct Packet_S2C_MasterHeadpicChestList;
struct Packet_S2C_MasterHeadpicChestUse;
struct Packet_S2C_MasterImgBuy;
struct Packet_S2C_MasterImgBuyList;
struct Packet_S2C_MasterSelectTaolueSkill;
struct Packet_S2C_MasterTitleInfo;
struct Packet_S2C_OccuppancyInfo;
struct Packet_S2C_ResetSkill;
struct Packet_S2C_ResourcesInfo;
struct Packet_S2C_SecretaryNew;
struct Packet_S2C_SecretaryNewCheck;
struct Packet_S2C_SendBuyMilitoryOrderTimes;
struct Packet_S2C_SendMasterImg;
struct Packet_S2C_TencentVipInfo;
struct Packet_S2C_TencentVipReward;
struct Packet_S2C_UseCashGift;
}  // namespace Protocol

// clang-format off
#define PLAYER_MEMBERS(M) \
  M(isExchangeSucess,             {},   kept,  u8) \
  M(exchangeFlag,                 {},   kept,  u8) \
  M(isAddSuc,                     {},   kept,  u8) \
  M(s_isFirstGetInfo,             true, kept,  u8) \
  M(s_isTopWidgetShow,            true, kept,  u8) \
  M(s_isRequestReward,            true, kept,  u8) \
  M(s_isFirstInGame,              true, fresh, u8) \
  M(epGeneralLeft,                {},   kept,  i32) \
  M(epGeneralRight,               {},   kept,  i32) \
  M(exchangeResult,               {},   kept,  i32) \
  M(shopIndex,                    {},   fresh, i32) \
  M(mallIndex,                    {},   fresh, i32) \
  M(techIndex,                    {},   fresh, i32) \
  M(achievementIndex,             {},   fresh, i32) \
  M(citysInfo,                    {},   only(it.buildings.clear()), Protocol::Packet_S2C_CitysInfo) \
  M(charInfo,                     {},   kept,  Protocol::Packet_S2C_CharInfo) \
  M(accinfo,                      {},   kept,  Protocol::Packet_S2C_AccountInfo) \
  /* by building id; 0 = main building */ \
  M(buildings,                    {},   fresh, std::array<Protocol::CityBuilding*, 40>) \
  M(s_isNeedShowTip,              {},   fresh, u8) \
  M(s_isNeedUpdateExp,            {},   fresh, u8) \
  M(s_changeMasterHead,           {},   kept,  u8) \
  M(s_loadMasterInfo,             {},   kept,  Protocol::Packet_S2C_LoadMasterInfo) \
  M(s_allocMasterSkill,           {},   kept,  Protocol::Packet_S2C_AllocMasterSkill) \
  M(s_resetSkill,                 {},   kept,  Protocol::Packet_S2C_ResetSkill) \
  M(s_loadMasterExp,              {},   kept,  Protocol::Packet_S2C_LoadMasterExp) \
  M(s_loadMasterOtherSkill,       {},   kept,  Protocol::Packet_S2C_LoadMasterOtherSkill) \
  M(s_sendBuyMilitoryOrderTimes,  {},   kept,  Protocol::Packet_S2C_SendBuyMilitoryOrderTimes) \
  M(s_loadMasterHeadPortrait,     {},   kept,  Protocol::Packet_S2C_LoadMasterHeadPortrait) \
  M(s_masterbuyheadportrait,      {},   kept,  Protocol::Packet_S2C_MasterImgBuy) \
  M(s_maseterheadportraitbought,  {},   kept,  Protocol::Packet_S2C_MasterImgBuyList) \
  M(s_sendMasterImg,              {},   kept,  Protocol::Packet_S2C_SendMasterImg) \
  M(s_masterTitleInfo,            {},   kept,  Protocol::Packet_S2C_MasterTitleInfo) \
  M(s_allocTaolvSkill,            {},   kept,  Protocol::Packet_S2C_MasterSelectTaolueSkill) \
  M(s_masterHeadpicChestUse,      {},   kept,  Protocol::Packet_S2C_MasterHeadpicChestUse) \
  M(s_masterHeadpicChestList,     {},   kept,  Protocol::Packet_S2C_MasterHeadpicChestList) \
  M(s_masterExtraGeneralSkinList, {},   kept,  Protocol::Packet_S2C_MasterExtraGeneralSkinList) \
  M(s_tencentVipReward,           {},   kept,  Protocol::Packet_S2C_TencentVipReward) \
  M(s_tencentVipInfo,             {},   kept,  Protocol::Packet_S2C_TencentVipInfo) \
  M(s_useCashGift,                {},   kept,  Protocol::Packet_S2C_UseCashGift) \
  M(s_resourcesInfo,              {},   kept,  Protocol::Packet_S2C_ResourcesInfo) \
  M(s_secretNewData,              {},   kept,  Protocol::Packet_S2C_SecretaryNew) \
  M(s_s_secretNewCheck,           {},   kept,  Protocol::Packet_S2C_SecretaryNewCheck) \
  M(s_OccupPancyInfo,             {},   kept,  Protocol::Packet_S2C_OccuppancyInfo)
// clang-format on

// The player, the city and the lord.
struct PlayerStore {
  // The type is the last column because DECLARE_MEMBER takes it as `...`:
  // std::array<Protocol::CityBuilding*, 40> contains a comma, arrives as two arguments and is
  // joined again by __VA_ARGS__. The first value and the login rule are dropped in this expansion
  // but matter in the others: s_isFirstInGame and s_isFirstGetInfo both begin as 1, yet at a new
  // login only the former returns to 1, and the latter keeps what it holds.
  PLAYER_MEMBERS(DECLARE_MEMBER)
};

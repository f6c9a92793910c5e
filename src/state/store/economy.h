#pragma once

#include "state/store/rows.h"

struct CollectionReward;

namespace Protocol {
struct Packet_S2C_AppointItem_Result;
struct Packet_S2C_AssistantSetting;
struct Packet_S2C_AvoidSystemTip;
struct Packet_S2C_BuyBussinessMan;
struct Packet_S2C_BuyFood;
struct Packet_S2C_BuyIllegalMarketFood;
struct Packet_S2C_BuyMilityOrderRes;
struct Packet_S2C_FramHarvest;
struct Packet_S2C_LoadAppointInfo;
struct Packet_S2C_LoadCollectionInfo;
struct Packet_S2C_LoadMarketInfo;
struct Packet_S2C_SaleFood;
struct Packet_S2C_UpdateBenefit;
struct Packet_S2C_WorkShopInfo;
struct Packet_S2C_WorkshopSelectCrit;
}  // namespace Protocol

// clang-format off
#define ECONOMY_MEMBERS(M) \
  M(harvest,                        {},   kept,  Protocol::Packet_S2C_FramHarvest) \
  M(m_avoidSysTip,                  {},   kept,  Protocol::Packet_S2C_AvoidSystemTip) \
  M(benefit,                        {},   kept,  Protocol::Packet_S2C_UpdateBenefit) \
  M(buyOrderRes,                    {},   kept,  Protocol::Packet_S2C_BuyMilityOrderRes) \
  M(mallItemNums,                   {},   kept,  std::map<i32, i32>) \
  M(appointRet,                     {},   kept,  u8) \
  M(isHaveGoldenCoins,              {},   kept,  u8) \
  M(isHaveContribute,               {},   kept,  u8) \
  M(freeDraftTimes,                 1,    kept,  i8) \
  M(appointEqID,                    {},   kept,  i32) \
  M(appointEqXmlID,                 {},   kept,  i32) \
  M(draftNum,                       {},   kept,  i32) \
  M(maxDraftNum,                    {},   kept,  i32) \
  M(curfoodNum,                     {},   kept,  i32) \
  M(appointInfo,                    {},   kept,  Protocol::Packet_S2C_LoadAppointInfo) \
  M(appointItemsInfo,               {},   kept,  Protocol::Packet_S2C_AppointItem_Result) \
  M(s_attStone,                     {},   kept,  Protocol::Packet_S2C_BuyBussinessMan) \
  M(collectionInfo,                 {},   kept,  Protocol::Packet_S2C_LoadCollectionInfo) \
  M(collectionRewards,              {},   kept,  std::array<CollectionReward, 2>) \
  M(currFoodNums,                   {},   kept,  i32) \
  M(loadMarketInfo,                 {},   kept,  Protocol::Packet_S2C_LoadMarketInfo) \
  M(buyFood,                        {},   kept,  Protocol::Packet_S2C_BuyFood) \
  M(saleFood,                       {},   kept,  Protocol::Packet_S2C_SaleFood) \
  M(buyIllegalMarketFood,           {},   kept,  Protocol::Packet_S2C_BuyIllegalMarketFood) \
  M(buyBuildTeamRes,                {},   kept,  u8) \
  M(isLoadWorkShop,                 {},   fresh, u8) \
  M(item_counts,                    {},   fresh, i32) \
  M(force_item_counts,              {},   fresh, i32) \
  M(workShopInfo,                   {},   only(it.items.clear()), Protocol::Packet_S2C_WorkShopInfo) \
  M(workShopSelectCrit,             {},   kept,  Protocol::Packet_S2C_WorkshopSelectCrit) \
  M(isAssistantDialogOpened,        {},   kept,  u8) \
  M(assistantSetting_sendData,      {},   kept,  std::string) \
  M(assistantSetting_sendData_Temp, {},   kept,  std::string) \
  M(assistantInfo,                  {},   kept,  Protocol::Packet_S2C_AssistantSetting) \
  M(switchMap,                      {},   fresh, std::map<i32, bool>) \
  M(vec2,                           {},   fresh, std::vector<std::string>) \
  M(vec3,                           {},   fresh, std::vector<std::string>) \
  M(vec4,                           {},   kept,  std::vector<std::string>) \
  M(s_tempSwitchFlag,               {},   kept,  std::map<i32, bool>) \
  M(s_tempVec2,                     {},   kept,  std::vector<std::string>) \
  M(s_tempVec3,                     {},   kept,  std::vector<std::string>) \
  M(s_isShowFreeSoldierTip,         {},   kept,  u8)
// clang-format on

// Market, mall, farm, levy, conscription, workshop and the assistant who runs them.
struct EconomyStore {
  ECONOMY_MEMBERS(DECLARE_MEMBER)
};

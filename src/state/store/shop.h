/*
 * Declares the state of shops, smelting, warehouses, auctions and compensation as static members
 * of ShopStore, one copy for the whole program. The server's records have a member each, and a few
 * containers hold data arranged by page, by number or as a list of lists. Two of those containers
 * use types that belong to ShopStore itself and not to Protocol. All rows are kept, so a new login
 * of the same player leaves shop data in place; a change of player sets it back to empty.
 */
#pragma once

#include "state/store/rows.h"

namespace Protocol {
struct Packet_S2C_AccelerateWarehouseCell;
// task.h names this type and Packet_S2C_ActivityInfo too. Repeating a forward declaration is
// legal, so both headers can be included together in either order. The stores still have members
// of their own: writing g_activitycrossServerShopAuction does not touch
// TaskStore::s_onlineRewardActivity.
struct Packet_S2C_ActivityDay;
struct Packet_S2C_ActivityInfo;
struct Packet_S2C_CrossServerShopAuction;
struct Packet_S2C_CrossServerShopAuctionOther;
struct Packet_S2C_CrossServerShopAuctionOtherInfo;
struct Packet_S2C_CrossServerShopAuctionSelfInfo;
struct Packet_S2C_DiscountShopGiftBuy;
struct Packet_S2C_DiscountShopGiftBuyNum;
struct Packet_S2C_DiscountShopGiftBuyTotalNum;
struct Packet_S2C_DiscountShopInfo;
struct Packet_S2C_DoSmelt;
struct Packet_S2C_EpiphanyMaterialExchange;
struct Packet_S2C_GetWalletReward;
struct Packet_S2C_GlobalCompensationDraw;
struct Packet_S2C_GlobalCompensationInfo;
struct Packet_S2C_InstanceRefreshTime;
// Warehouse data is held in two forms: s_loadResourceWarehouseMsg is one record of this type,
// while s_loadResourceWarehouse maps a page to its own vector of items. Storing a record in the
// former does not fill the latter. With 17 pages, 0 to 16, a page that has not been stored is
// simply absent from the map; [] would add it as an empty vector, so use find to tell an absent
// page from an empty one.
struct Packet_S2C_LoadResourceWarehouse;
struct Packet_S2C_LoadSmeltInfo;
struct Packet_S2C_LoadWalletInfo;
struct Packet_S2C_LoadWarehouseCellInfo;
struct Packet_S2C_MainCityLock;
struct Packet_S2C_MaterialsDeityStonesInfo;
struct Packet_S2C_Materials_DeityStones_Exchange;
struct Packet_S2C_SellSmelt;
struct Packet_S2C_ShopItemBuy;
struct Packet_S2C_ShopItemInfo;
struct Packet_S2C_ShopItemIntergateBuy;
// s_integateExchangeList, the list of lists of i32 that stands apart from this record, does not
// force its inner lists to one length. Check the size of the inner list before indexing it, as
// well as that of the outer one.
struct Packet_S2C_ShopItemIntergateInfo;
struct Packet_S2C_SmeltBuyTimes;
struct Packet_S2C_SmeltDrawReward;
struct Packet_S2C_SmeltInfo;
struct Packet_S2C_SmeltSelectCrit;
struct Packet_S2C_SmeltSelectGold;
struct Packet_S2C_UnbindWarehouseCell;
struct Packet_S2C_UseGeneralSkinChest;
struct Packet_S2C_UseStoneChest;
}  // namespace Protocol

// clang-format off
#define SHOP_MEMBERS(M) \
  M(s_discountshopinfo,               {},   kept,  Protocol::Packet_S2C_DiscountShopInfo) \
  M(s_discountshopgiftbuy,            {},   kept,  Protocol::Packet_S2C_DiscountShopGiftBuy) \
  M(s_discountshopgiftbuynum,         {},   kept,  Protocol::Packet_S2C_DiscountShopGiftBuyNum) \
  M(s_discountshopgiftbuytotalnum,    {},   kept,  Protocol::Packet_S2C_DiscountShopGiftBuyTotalNum) \
  M(s_smeltDrawReward,                {},   kept,  Protocol::Packet_S2C_SmeltDrawReward) \
  M(s_smeltInfo1,                     {},   kept,  Protocol::Packet_S2C_SmeltInfo) \
  M(s_loadSmeltInfo,                  {},   kept,  Protocol::Packet_S2C_LoadSmeltInfo) \
  M(s_smeltSelectCrit,                {},   kept,  Protocol::Packet_S2C_SmeltSelectCrit) \
  M(s_smeltSelectGold,                {},   kept,  Protocol::Packet_S2C_SmeltSelectGold) \
  M(s_doSmelt,                        {},   kept,  Protocol::Packet_S2C_DoSmelt) \
  M(s_smeltBuyTimes,                  {},   kept,  Protocol::Packet_S2C_SmeltBuyTimes) \
  M(s_sellSmelt,                      {},   kept,  Protocol::Packet_S2C_SellSmelt) \
  M(s_shopItemInfo,                   {},   kept,  Protocol::Packet_S2C_ShopItemInfo) \
  M(s_shopItemBuy,                    {},   kept,  Protocol::Packet_S2C_ShopItemBuy) \
  M(s_shopItemIntegateInfo,           {},   kept,  Protocol::Packet_S2C_ShopItemIntergateInfo) \
  M(s_shopItemIntegateBuy,            {},   kept,  Protocol::Packet_S2C_ShopItemIntergateBuy) \
  M(s_instanceRefreshTime,            {},   kept,  Protocol::Packet_S2C_InstanceRefreshTime) \
  M(s_epiphanyMaterialExchange,       {},   kept,  Protocol::Packet_S2C_EpiphanyMaterialExchange) \
  M(s_MaterialsDeityStonesInfo,       {},   kept,  Protocol::Packet_S2C_MaterialsDeityStonesInfo) \
  M(s_Materials_DeityStones_Exchange, {},   kept,  Protocol::Packet_S2C_Materials_DeityStones_Exchange) \
  M(s_useStoneChest,                  {},   kept,  Protocol::Packet_S2C_UseStoneChest) \
  M(s_useGeneralSkinChest,            {},   kept,  Protocol::Packet_S2C_UseGeneralSkinChest) \
  M(s_globalCompensationInfo,         {},   kept,  Protocol::Packet_S2C_GlobalCompensationInfo) \
  M(s_globalCompensationDraw,         {},   kept,  Protocol::Packet_S2C_GlobalCompensationDraw) \
  M(s_mainCityLock,                   {},   kept,  Protocol::Packet_S2C_MainCityLock) \
  M(s_integateExchangeList,           {},   kept,  std::vector<std::vector<i32>>) \
  M(s_loadWarehouseCellInfo,          {},   kept,  Protocol::Packet_S2C_LoadWarehouseCellInfo) \
  M(s_accelerateWarehouseCell,        {},   kept,  Protocol::Packet_S2C_AccelerateWarehouseCell) \
  M(s_unbindWarehouseCell,            {},   kept,  Protocol::Packet_S2C_UnbindWarehouseCell) \
  M(s_loadWalletInfo,                 {},   kept,  Protocol::Packet_S2C_LoadWalletInfo) \
  M(s_getWalletReward,                {},   kept,  Protocol::Packet_S2C_GetWalletReward) \
  M(s_loadResourceWarehouseMsg,       {},   kept,  Protocol::Packet_S2C_LoadResourceWarehouse) \
  /* by page, 0 to 16 */ \
  M(s_loadResourceWarehouse,          {},   kept,  std::map<i32, std::vector<LoadResWareHouseItem>>) \
  M(s_crossServerShopAuction,         {},   kept,  Protocol::Packet_S2C_CrossServerShopAuction) \
  M(s_crossServerShopAuctionOther,    {},   kept,  Protocol::Packet_S2C_CrossServerShopAuctionOther) \
  M(s_crossServerShopAuctionSelfInfo, {},   kept,  Protocol::Packet_S2C_CrossServerShopAuctionSelfInfo) \
  M(s_crossServerShopAuctionOtherInfo, {},   kept,  Protocol::Packet_S2C_CrossServerShopAuctionOtherInfo) \
  M(s_activitycrossServerShopAuctionInfo, {},   kept,  Protocol::Packet_S2C_ActivityInfo) \
  M(g_activitycrossServerShopAuction, {},   kept,  Protocol::Packet_S2C_ActivityDay) \
  M(s_activitycrossServerShopAuctionRwardInfo, {},   kept,  std::map<i32, activitycrossServerShopAuctionBase>)
// clang-format on

// Smelting, shops, materials, warehouses and compensation.
struct ShopStore {
  // Has to stand above the expansion of the table: the row of s_loadResourceWarehouse uses this
  // name unqualified, and a member declaration sees only what was declared before it. Outside the
  // struct the type is ShopStore::LoadResWareHouseItem, and its definition must be written under
  // that name.
  struct LoadResWareHouseItem;
  // Like the type above, this must be declared before the table. The map
  // s_activitycrossServerShopAuctionRwardInfo holds it by value, so code that reads or fills the
  // map needs the full definition first.
  struct activitycrossServerShopAuctionBase;
  // Notes inside the table, such as the one on pages, must be block comments. The backslashes join
  // all rows into one line before comments are removed, so a `//` would swallow every row after
  // it.
  SHOP_MEMBERS(DECLARE_MEMBER)
};

/*
 * Holds the items in the bag and the latest results of work on equipment. The bag is one unit
 * spread over four rows: isLoadItems, itemList, itemMap and itemEquipmentInfoMap all carry the
 * mark with(bag), because a loaded flag without its items, or a map that still points at deleted
 * ones, would mislead readers.
 */
#pragma once

#include "state/store/rows.h"

// Used only through pointers, so the name is enough for this header. Deleting an item needs the
// whole type, or its destructor would not be run.
struct ItemData;

namespace Protocol {
struct Packet_S2C_BuyEquipment;
struct Packet_S2C_CompositeItem;
struct Packet_S2C_CompositePutInItem;
struct Packet_S2C_CompositeTakeOutItem;
struct Packet_S2C_EquipBind;
struct Packet_S2C_EquipGFItem;
struct Packet_S2C_EquipmentAction;
struct Packet_S2C_LoadRebuildInfo;
struct Packet_S2C_LoadSingleEquipmentInfo;
struct Packet_S2C_RebuildEqAttStone;
struct Packet_S2C_UnEquipGFItem;
struct Packet_S2C_UpdateIntersifyRate;
}  // namespace Protocol

// clang-format off
#define BAG_MEMBERS(M) \
  M(g_oneKeyCompositeItemMsg, {},   kept,  std::string) \
  M(isLoadItems,              {},   with(bag), u8) \
  M(drawItemRet,              {},   kept,  u8) \
  M(storageIndex,             {},   fresh, i32) \
  M(intensifyIndex,           {},   fresh, i32) \
  M(resStorageIndex,          {},   kept,  i32) \
  M(s_selectEquipBindType,    1,    kept,  i32) \
  M(intensifyRate,            {},   kept,  Protocol::Packet_S2C_UpdateIntersifyRate) \
  M(eqAct,                    {},   kept,  Protocol::Packet_S2C_EquipmentAction) \
  M(buyEquipment,             {},   kept,  Protocol::Packet_S2C_BuyEquipment) \
  M(itemList,                 {},   with(bag), std::vector<ItemData*>) /* the bag; owns the items */ \
  M(itemMap,                  {},   with(bag), std::map<u32, ItemData*>) /* by database id */ \
  /* by database id */ \
  M(itemEquipmentInfoMap,     {},   with(bag), std::map<u32, Protocol::Packet_S2C_LoadSingleEquipmentInfo*>) \
  M(itemEquipmentBindInfoMap, {},   freed, std::map<u32, Protocol::Packet_S2C_EquipBind*>) \
  M(saleEqRes,                {},   kept,  u8) \
  M(equipGFItem,              {},   kept,  Protocol::Packet_S2C_EquipGFItem) \
  M(unEquipGFItem,            {},   kept,  Protocol::Packet_S2C_UnEquipGFItem) \
  M(compositePutInItem,       {},   kept,  Protocol::Packet_S2C_CompositePutInItem) \
  M(compositeTakeOutItem,     {},   kept,  Protocol::Packet_S2C_CompositeTakeOutItem) \
  M(compositeItem,            {},   kept,  Protocol::Packet_S2C_CompositeItem) \
  M(RebuildPutInRes,          {},   kept,  u8) \
  M(RebuildGetOutRes,         {},   kept,  u8) \
  M(RebuildTypeChooseRes,     {},   kept,  u8) \
  M(RebuildRes,               {},   kept,  u8) \
  M(RebuildResetRes,          {},   kept,  u8) \
  M(rebuildEqInfo,            {},   kept,  Protocol::Packet_S2C_LoadRebuildInfo) \
  M(s_rebuildEqAttStone,      {},   kept,  Protocol::Packet_S2C_RebuildEqAttStone) \
  M(isFirstOrgEqId,           {},   kept,  i32) \
  M(isFirstPurEqId,           {},   kept,  i32)
// clang-format on

// The bag and what is done with equipment.
struct BagStore {
  // itemList owns the items, and itemMap is an index that finds them by database id, so an item
  // that goes must leave both and be deleted once. itemEquipmentBindInfoMap is marked freed rather
  // than fresh: its values are raw pointers, and clearing a map does not release what they point
  // to.
  BAG_MEMBERS(DECLARE_MEMBER)
};

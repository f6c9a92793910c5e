#pragma once

// The bag: items, the details of equipment, and what is done with them.

#include "protocol/item.h"
#include "protocol/result.h"

namespace Protocol {

// A further attribute of a piece.
struct ExtraAttr {
  u32 attrType{};
  f64 attrValue{};
  void wire(auto& io) { io(attrType, attrValue); }
};

// The enchants of a piece, each an effect type or 0.
struct Enchants {
  u32 enchant1{};
  u32 enchantAux1{};
  u32 enchant2{};
  u32 enchantAux2{};
  u32 washResult{};  // of the last washing, until it is kept or dropped
  u32 enchantAux3{};
  u32 washLock{};  // the slot that washing spares, 0 for none
  void wire(auto& io) { io(enchant1, enchantAux1, enchant2, enchantAux2, washResult, enchantAux3, washLock); }
};

// The detail of one piece of equipment.
struct Packet_S2C_LoadSingleEquipmentInfo : Answer<Packet_S2C_LoadSingleEquipmentInfo, 2224> {
  u32 dbId{};
  u16 level{};
  f64 mainValue{};
  u32 subValue{};
  f64 rebuildValue1{};
  f64 rebuildValue2{};
  f64 rebuildValue3{};
  u32 bindSeconds{};  // left at `bindTime`
  Stamp bindTime;
  u32 etchStamp1{};
  u32 etchStamp2{};
  u32 etchStamp3{};
  u8 bindType{};  // 1 = normal lock, 2 = advanced
  u8 detailByte2{};
  Enchants enchants;
  std::vector<ExtraAttr> extraAttrs;

  // -1 = locked, 0 = not locked, else the seconds until it is unlocked.
  int getLeavetime() const {
    const int stored = static_cast<int>(bindSeconds);
    return stored > 0 ? static_cast<int>(std::min<i64>(Countdown{bindSeconds, bindTime}.left(), stored)) : stored;
  }

  void wire(auto& io) {
    io(dbId, level, mainValue, subValue, rebuildValue1, rebuildValue2, rebuildValue3, bindSeconds, bindTime, etchStamp1,
       etchStamp2, etchStamp3, bindType, detailByte2, enchants, list16(extraAttrs));
  }
};

// A part of the bag.
struct Packet_S2C_EquipmentLoadAllResult : Answer<Packet_S2C_EquipmentLoadAllResult, 2219> {
  std::vector<ItemData> items;
  void wire(auto& io) { io(block<1800>(items)); }
};

// A piece was intensified or set back.
struct Packet_S2C_EquipmentAction : Answer<Packet_S2C_EquipmentAction, 2217> {
  u8 result{};
  u32 dbId{};
  u8 actionType{};  // 1 = intensified
  u32 coolDownSeconds{};
  u32 newLevel{};
  u64 coins{};  // returned by a degrade
  void wire(auto& io) { io(result, dbId, actionType, coolDownSeconds, newLevel, coins); }
};

// A piece was put on or taken off.
struct Packet_S2C_ItemChangeRes : Answer<Packet_S2C_ItemChangeRes, 2221> {
  u8 result{};  // 0 put on, 2 taken off
  u32 generalId{};
  u32 dbId{};  // all bits set = everything
  u8 changeByte1{};
  u32 replacedDbId{};  // all bits set = none
  u8 changeByte2{};
  void wire(auto& io) { io(result, generalId, dbId, changeByte1, replacedDbId, changeByte2); }
};

// An item has come, or its stack has changed.
struct Packet_S2C_AddNewEquipment : Answer<Packet_S2C_AddNewEquipment, 2222> {
  u32 dbId{};
  u32 itemId{};
  u16 level{};
  f64 mainValue{};
  u32 subValue{};
  f64 rebuildValue1{};
  f64 rebuildValue2{};
  f64 rebuildValue3{};
  u32 newValue0{};
  u32 expireSeconds{};
  u32 etchStamp1{};
  u32 etchStamp2{};
  u32 etchStamp3{};
  u32 count{};
  std::vector<ExtraAttr> extraAttrs;
  void wire(auto& io) {
    io(dbId, itemId, level, mainValue, subValue, rebuildValue1, rebuildValue2, rebuildValue3, newValue0, expireSeconds,
       etchStamp1, etchStamp2, etchStamp3, count, list16(extraAttrs));
  }
};

// The chance of intensifying.
struct Packet_S2C_UpdateIntersifyRate : Answer<Packet_S2C_UpdateIntersifyRate, 2223> {
  u8 rate1{};
  u8 rate2{};
  void wire(auto& io) { io(rate1, rate2); }
};

// A reward has gone to the bag.
struct Packet_S2C_ReceiveReward : Answer<Packet_S2C_ReceiveReward, 2225> {
  u32 dbId{};
  u32 itemId{};
  f64 rebuildValue1{};
  f64 rebuildValue2{};
  f64 rebuildValue3{};
  u32 expireSeconds{};
  void wire(auto& io) { io(dbId, itemId, rebuildValue1, rebuildValue2, rebuildValue3, expireSeconds); }
};

// Pieces of an item are gone.
struct Packet_S2C_Equipment_Delete : Answer<Packet_S2C_Equipment_Delete, 2226> {
  u32 dbId{};
  u32 count{};  // what is left
  void wire(auto& io) { io(dbId, count); }
};

// Whether a utensil was put to use.
struct Packet_S2C_EquipGFItem : ResultAnswer<Packet_S2C_EquipGFItem, 2185> {};

// Whether a utensil was put away.
struct Packet_S2C_UnEquipGFItem : ResultAnswer<Packet_S2C_UnEquipGFItem, 2186> {};

// Whether an item went into a composite slot.
struct Packet_S2C_CompositePutInItem : ResultAnswer<Packet_S2C_CompositePutInItem, 2182> {};

// Whether an item left a composite slot.
struct Packet_S2C_CompositeTakeOutItem : ResultAnswer<Packet_S2C_CompositeTakeOutItem, 2183> {};

// Two items have become a better one.
struct Packet_S2C_CompositeItem : Answer<Packet_S2C_CompositeItem, 2184> {
  u8 result{};
  u32 dbId{};  // the new item
  void wire(auto& io) { io(result, dbId); }
};

// Whether two generals have swapped their equipment.
struct Packet_S2C_ExchangeItem : ResultAnswer<Packet_S2C_ExchangeItem, 2187> {};

// A piece was locked or unlocked.
struct Packet_S2C_EquipBind : Answer<Packet_S2C_EquipBind, 2188> {
  u32 dbId{};
  u32 bindSeconds{};
  u8 bindState{};
  void wire(auto& io) { io(dbId, bindSeconds, bindState); }
};

// A piece of the account of many composites at once.
struct Packet_S2C_UpdateOneKeyCompositeItem : Answer<Packet_S2C_UpdateOneKeyCompositeItem, 2190> {
  u8 packetNum{};  // 255 = the last piece
  std::string text;
  void wire(auto& io) { io(packetNum, Protocol::text(text, 2048)); }
};

// A battle flag was intensified.
struct Packet_S2C_LevelUpFlag : Answer<Packet_S2C_LevelUpFlag, 2191> {
  u32 outcome{};  // 0 = raised
  u32 dbId{};
  u32 newLevel{};
  void wire(auto& io) { io(outcome, dbId, newLevel); }
};

// Whether a bag slot was bought.
struct Packet_S2C_AddWareHouseNum_Result : ResultAnswer<Packet_S2C_AddWareHouseNum_Result, 2227> {};

// Pieces of an item were sold.
struct Packet_S2C_SaleEquipmentFromWareHouse_Result : Answer<Packet_S2C_SaleEquipmentFromWareHouse_Result, 2228> {
  u8 result{};
  u32 dbId{};
  u32 count{};  // what is left
  void wire(auto& io) { io(result, dbId, count); }
};

// A battle flag was sold.
struct Packet_S2C_SellItem_Ack : Answer<Packet_S2C_SellItem_Ack, 2385> {
  u32 result{};  // 0 = sold
  u32 itemKey{};
  u32 spare{};
  void wire(auto& io) { io(result, itemKey, spare); }
};

// An item was bought.
struct Packet_S2C_BuyEquipment : Answer<Packet_S2C_BuyEquipment, 2229> {
  u8 result{};
  u8 buyByte{};
  u32 dbId{};
  u32 itemId{};
  u32 count{};
  f64 rebuildValue1{};
  f64 rebuildValue2{};
  f64 rebuildValue3{};
  void wire(auto& io) { io(result, buyByte, dbId, itemId, count, rebuildValue1, rebuildValue2, rebuildValue3); }
};

// How many of an item can be bought.
struct EquipmentLimit {
  u32 itemId{};
  u32 num{};
  void wire(auto& io) { io(itemId, num); }
};

// The limits of the mall.
struct Packet_S2C_LoadEquipmentNum : Answer<Packet_S2C_LoadEquipmentNum, 2231> {
  std::vector<EquipmentLimit> limits;
  void wire(auto& io) { io(list32(limits)); }
};

// The jades held: purple, then orange.
struct Packet_S2C_ShowJadesNum : Answer<Packet_S2C_ShowJadesNum, 2232> {
  std::vector<u32> jadeCounts;
  void wire(auto& io) { io(list32(jadeCounts)); }
};

// One item of an appointment draw.
struct AppointItem {
  u32 type{};  // of reward
  u32 id{};    // for an item, its key in the bag
  u32 count{};
  u16 marker{};  // not 0 for a special result
  void wire(auto& io) { io(type, id, count, marker); }
};

// What an appointment draw gave.
struct Packet_S2C_AppointItem_Result : Answer<Packet_S2C_AppointItem_Result, 2233> {
  u32 silverDrawsUsed{};
  u32 goldDrawsUsed{};
  u32 exclusiveFreeUsed{};
  u32 exclusiveMeter{};
  u32 exclusiveDrawCount{};
  std::vector<AppointItem> items;
  void wire(auto& io) {
    io(silverDrawsUsed, goldDrawsUsed, exclusiveFreeUsed, exclusiveMeter, exclusiveDrawCount, list16(items));
  }
};

// The state of the appointment draw.
struct Packet_S2C_LoadAppointInfo : Answer<Packet_S2C_LoadAppointInfo, 2234> {
  u32 silverDrawsUsed{};
  u32 goldDrawsUsed{};
  u32 exclusiveFreeUsed{};
  u32 exclusiveMeter{};
  u32 supGeneralId{};
  u32 exclusiveDrawCount{};
  void wire(auto& io) {
    io(silverDrawsUsed, goldDrawsUsed, exclusiveFreeUsed, exclusiveMeter, supGeneralId, exclusiveDrawCount);
  }
};

// A time-limited item was taken for good.
struct Packet_S2C_DrawEquipment : Answer<Packet_S2C_DrawEquipment, 2236> {
  u8 result{};
  u32 dbId{};
  void wire(auto& io) { io(result, dbId); }
};

// The "new" mark of an item has changed.
struct Packet_S2C_EquipmentChangeNew : Answer<Packet_S2C_EquipmentChangeNew, 4388> {
  u32 dbId{};
  u8 newFlag{};
  void wire(auto& io) { io(dbId, newFlag); }
};

// Around the pieces of the whole bag.
struct Packet_S2C_EquipmentLoadAllBegin : Answer<Packet_S2C_EquipmentLoadAllBegin, 2218> {};

struct Packet_S2C_EquipmentLoadAllEnd : Answer<Packet_S2C_EquipmentLoadAllEnd, 2220> {};

}  // namespace Protocol

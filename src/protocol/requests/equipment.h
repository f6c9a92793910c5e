#pragma once

// Requests about the bag, equipment, battle flags, etching, smelting and exclusive weapons.

#include "protocol/wire.h"

namespace Protocol {

struct Packet_C2S_EquipmentAction : Request<Packet_C2S_EquipmentAction, 169, struct Packet_S2C_EquipmentAction> {
  u32 uid{};
  u8 action{};
  u8 goldAssist{};
  u32 count{};
  void wire(auto& io) { io(uid, action, goldAssist, count); }
};

BARE_QUICK(Packet_C2S_EquipmentLoadAll, 170);

struct Packet_C2S_EquipItem : Request<Packet_C2S_EquipItem, 171> {
  u32 generalId{};
  u32 uid{};
  void wire(auto& io) { io(generalId, uid); }
};

struct Packet_C2S_UnEquitItem : Request<Packet_C2S_UnEquitItem, 172> {
  u32 generalId{};
  u32 uid{};
  void wire(auto& io) { io(generalId, uid); }
};

struct Packet_C2S_LoadSingleEquipmentInfo
    : Quick<Packet_C2S_LoadSingleEquipmentInfo, 173, struct Packet_S2C_LoadSingleEquipmentInfo> {
  u32 uid{};
  void wire(auto& io) { io(uid); }
};

struct Packet_C2S_CompositePutInItem : Request<Packet_C2S_CompositePutInItem, 174> {
  u8 slot{};
  u8 reserved{255};
  u32 uid{};
  void wire(auto& io) { io(slot, reserved, uid); }
};

struct Packet_C2S_CompositeTakeOutItem : Request<Packet_C2S_CompositeTakeOutItem, 175> {
  u8 slot{};
  u32 uid{};
  void wire(auto& io) { io(slot, uid); }
};

struct Packet_C2S_CompositeItem : Request<Packet_C2S_CompositeItem, 176, struct Packet_S2C_CompositeItem> {
  u32 firstUid{};
  u32 secondUid{};
  void wire(auto& io) { io(firstUid, secondUid); }
};

struct Packet_C2S_EquipGFItem : Request<Packet_C2S_EquipGFItem, 177> {
  u8 slot{};
  u8 reserved{255};
  u32 uid{};
  void wire(auto& io) { io(slot, reserved, uid); }
};

struct Packet_C2S_UnEquipGFItem : Request<Packet_C2S_UnEquipGFItem, 178> {
  u8 slot{};
  void wire(auto& io) { io(slot); }
};

// The only request whose general ids have 16 bits.
struct Packet_C2S_ExchangeItem : Request<Packet_C2S_ExchangeItem, 179, struct Packet_S2C_ExchangeItem> {
  u16 leftGeneralId{};
  u16 rightGeneralId{};
  u16 includeBattleFlags{};
  void wire(auto& io) { io(leftGeneralId, rightGeneralId, includeBattleFlags); }
};

struct Packet_C2S_EquipBind : Request<Packet_C2S_EquipBind, 180, struct Packet_S2C_EquipBind> {
  u32 itemId{};
  u8 lockMode{};
  void wire(auto& io) { io(itemId, lockMode); }
};

BARE(Packet_C2S_OneKeyCompositeItem, 181, struct Packet_S2C_UpdateOneKeyCompositeItem);

struct Packet_C2S_LevelUpFlag : NewOffer<Packet_C2S_LevelUpFlag, 182, struct Packet_S2C_LevelUpFlag> {
  u32 uid{};
  void wire(auto& io) { io(uid); }
};

struct Packet_C2S_SellFlag : Request<Packet_C2S_SellFlag, 183, struct Packet_S2C_SellItem_Ack> {
  u32 uid{};
  void wire(auto& io) { io(uid); }
};

BARE_NEW_OFFER(Packet_C2S_AddWareHouseNum, 205);

struct Packet_C2S_SaleEquipmentFromWareHouse
    : Request<Packet_C2S_SaleEquipmentFromWareHouse, 206, struct Packet_S2C_SaleEquipmentFromWareHouse_Result> {
  u32 uid{};
  u32 count{};
  void wire(auto& io) { io(uid, count); }
};

struct Packet_C2S_BuyEquipment : Request<Packet_C2S_BuyEquipment, 207> {
  u32 itemId{};
  void wire(auto& io) { io(itemId); }
};

BARE_QUICK(Packet_C2S_LoadLimitEquipmentNum, 208);

struct Packet_C2S_DrawEquipment : Request<Packet_C2S_DrawEquipment, 213, struct Packet_S2C_DrawEquipment> {
  u32 uid{};
  void wire(auto& io) { io(uid); }
};

struct Packet_C2S_UseChest : Request<Packet_C2S_UseChest, 216, struct Packet_S2C_ActivityChest> {
  u32 uid{};
  u32 count{};
  void wire(auto& io) { io(uid, count); }
};

BARE(Packet_C2S_BuyBussinessMan, 217, struct Packet_S2C_BuyBussinessMan);

struct Packet_C2S_AttStone : Request<Packet_C2S_AttStone, 223, struct Packet_S2C_BuyBussinessMan> {
  u32 stoneId{};
  u32 count{};
  void wire(auto& io) { io(stoneId, count); }
};

BARE_QUICK(Packet_C2S_LoadRebuildInfo, 549, struct Packet_S2C_LoadRebuildInfo);

struct Packet_C2S_RebuildEquip : Request<Packet_C2S_RebuildEquip, 550, struct Packet_S2C_RebuildResult> {
  u64 mainUid{};
  u8 type{};
  u64 materialUid{};
  u32 lockA{};
  u32 lockB{};
  void wire(auto& io) { io(mainUid, type, materialUid, lockA, lockB); }
};

BARE(Packet_C2S_ResetRebuild, 551, struct Packet_S2C_ResetRebuild);
BARE(Packet_C2S_UpdateRebuildResult, 552, struct Packet_S2C_UpdateRebuild);

struct Packet_C2S_RebuildPutEquipment
    : Request<Packet_C2S_RebuildPutEquipment, 553, struct Packet_S2C_PutRebuildEquip> {
  u64 uid{};
  u8 slot{};
  void wire(auto& io) { io(uid, slot); }
};

struct Packet_C2S_RebuildEquipUnload
    : Request<Packet_C2S_RebuildEquipUnload, 554, struct Packet_S2C_UnloadRebuildEquip> {
  u8 slot{};
  void wire(auto& io) { io(slot); }
};

struct Packet_C2S_RebuildChangeType : Request<Packet_C2S_RebuildChangeType, 555, struct Packet_S2C_RebuildChangeType> {
  u8 type{};
  void wire(auto& io) { io(type); }
};

struct Packet_C2S_RebuildEqAttStone : Request<Packet_C2S_RebuildEqAttStone, 556, struct Packet_S2C_RebuildEqAttStone> {
  u32 stoneId{};
  void wire(auto& io) { io(stoneId); }
};

struct Packet_C2S_NormalRebuildEq_Req
    : Request<Packet_C2S_NormalRebuildEq_Req, 557, struct Packet_S2C_NormalRebuildEq_Ack> {
  u64 mainUid{};
  u8 typeCode{};
  u32 points{};
  void wire(auto& io) { io(mainUid, typeCode, points); }
};

struct Packet_C2S_EtchedHouseBrand : Request<Packet_C2S_EtchedHouseBrand, 873, struct Packet_S2C_EtchedHouseBrand> {
  u32 uid{};
  i32 etchType{};
  i32 etchId{};
  void wire(auto& io) { io(uid, etchType, etchId); }
};

struct Packet_C2S_EtchedHouseUnBrand
    : Request<Packet_C2S_EtchedHouseUnBrand, 874, struct Packet_S2C_EtchedHouseUnBrand> {
  u32 uid{};
  i32 notchKind{};
  void wire(auto& io) { io(uid, notchKind); }
};

BARE_QUICK(Packet_C2S_EtchedHouseInfo, 875, struct Packet_S2C_EtchedHouseMix);

struct Packet_C2S_EtchedHouseCasting
    : Request<Packet_C2S_EtchedHouseCasting, 876, struct Packet_S2C_EtchedHouseCasting> {
  u32 targetUid{};
  u32 firstMaterialUid{};
  u32 secondMaterialUid{};
  void wire(auto& io) { io(targetUid, firstMaterialUid, secondMaterialUid); }
};

struct Packet_C2S_EtchedHouseDecompose : Request<Packet_C2S_EtchedHouseDecompose, 877> {
  i32 etchType{};
  i32 etchId{};
  void wire(auto& io) { io(etchType, etchId); }
};

struct Packet_C2S_EtchedHouseStampUpgrade
    : Request<Packet_C2S_EtchedHouseStampUpgrade, 878, struct Packet_S2C_EtchedHouseStampUpgrade> {
  u32 uid{};
  i32 etchType{};
  i32 etchId{};
  void wire(auto& io) { io(uid, etchType, etchId); }
};

struct Packet_C2S_EtchedHouseStampDegrade
    : Request<Packet_C2S_EtchedHouseStampDegrade, 879, struct Packet_S2C_EtchedHouseStampDegrade> {
  i32 etchType{};
  i32 etchId{};
  void wire(auto& io) { io(etchType, etchId); }
};

struct Packet_C2S_EtchedHouseAutoUpgrade
    : Request<Packet_C2S_EtchedHouseAutoUpgrade, 880, struct Packet_S2C_EtchedHouseAutoUpgrade> {
  i32 quality{};
  void wire(auto& io) { io(quality); }
};

BARE(Packet_C2S_UseCashGift, 982, struct Packet_S2C_UseCashGift);

struct Packet_C2S_UseStoneChest : Request<Packet_C2S_UseStoneChest, 1310, struct Packet_S2C_UseStoneChest> {
  u32 uid{};
  u32 rewardIndex{};
  void wire(auto& io) { io(uid, rewardIndex); }
};

struct Packet_C2S_UseGeneralSkinChest
    : Request<Packet_C2S_UseGeneralSkinChest, 1311, struct Packet_S2C_UseGeneralSkinChest> {
  u32 uid{};
  u32 skinIndex{};
  void wire(auto& io) { io(uid, skinIndex); }
};

BARE_QUICK(Packet_C2S_LoadSmeltInfo, 1320);
BARE(Packet_C2S_SmeltSelectCrit, 1321, struct Packet_S2C_SmeltSelectCrit);
BARE(Packet_C2S_SmeltSelectGold, 1322, struct Packet_S2C_SmeltSelectGold);
BARE(Packet_C2S_DoSmelt, 1323, struct Packet_S2C_DoSmelt);
BARE_NEW_OFFER(Packet_C2S_SmeltBuy_Times, 1324, struct Packet_S2C_SmeltBuyTimes);

struct Packet_C2S_SellSmelt : Request<Packet_C2S_SellSmelt, 1325, struct Packet_S2C_SellSmelt> {
  u8 what{};
  void wire(auto& io) { io(what); }
};

BARE(Packet_C2S_Accelerate_Warehouse_Cell, 1339);
BARE(Packet_C2S_Unbind_Warehouse_Cell, 1340);
BARE_QUICK(Packet_C2S_Load_Resourece_Warehouse, 1341, struct Packet_S2C_LoadResourceWarehouse);
BARE_QUICK(Packet_C2S_ExWeaponList, 1729, struct Packet_S2C_ExclusvieWeaponInfo);
BARE_QUICK(Packet_C2S_ExWeaponMeterial, 1730, struct Packet_S2C_ExclusvieWeaponResourseNew);

struct Packet_C2S_ExWeaponCompose
    : Request<Packet_C2S_ExWeaponCompose, 1731, struct Packet_S2C_ExclusvieWeaponCompose> {
  u32 drawingId{};
  void wire(auto& io) { io(drawingId); }
};

struct Packet_C2S_WeaponUpgrade : NewOffer<Packet_C2S_WeaponUpgrade, 1732, struct Packet_S2C_ExclusvieWeaponUpgrade> {
  u32 generalId{};
  u16 rank{};
  u16 stage{};
  void wire(auto& io) { io(generalId, rank, stage); }
};

struct Packet_C2S_ExWeaponDecompose
    : Request<Packet_C2S_ExWeaponDecompose, 1733, struct Packet_S2C_ExclusvieWeaponDecompose> {
  u32 targetObject{};
  void wire(auto& io) { io(targetObject); }
};

struct Packet_C2S_ExWeaponAppoint_General : Request<Packet_C2S_ExWeaponAppoint_General, 1734> {
  u32 generalId{};
  void wire(auto& io) { io(generalId); }
};

struct Packet_C2S_ExWeaponAppointDecompsePatch
    : Request<Packet_C2S_ExWeaponAppointDecompsePatch, 1735, struct Packet_S2C_ExclusvieWeaponDecomposePatch> {
  u32 drawingId{};
  u32 quantity{};
  void wire(auto& io) { io(drawingId, quantity); }
};

struct Packet_C2S_Compose_BattleFlag_Req
    : Request<Packet_C2S_Compose_BattleFlag_Req, 2099, struct Packet_S2C_ComposeBattleFlag> {
  u32 compositionId{};
  void wire(auto& io) { io(compositionId); }
};

struct Packet_C2S_EquipmentChangeNew : Quick<Packet_C2S_EquipmentChangeNew, 2100> {
  u32 uid{};
  void wire(auto& io) { io(uid); }
};

struct Packet_C2S_EquipmentEnchanting : Request<Packet_C2S_EquipmentEnchanting, 2101> {
  u32 itemId{};
  u32 count{1};
  void wire(auto& io) { io(itemId, count); }
};

struct Packet_C2S_EquipmentWashing : Request<Packet_C2S_EquipmentWashing, 2102> {
  u32 itemId{};
  u32 count{1};
  void wire(auto& io) { io(itemId, count); }
};

struct Packet_C2S_EquipmentWashingHold : Request<Packet_C2S_EquipmentWashingHold, 2103> {
  u32 itemId{};
  void wire(auto& io) { io(itemId); }
};

struct Packet_C2S_EquipmentWashingRepalce : Request<Packet_C2S_EquipmentWashingRepalce, 2104> {
  u32 itemId{};
  void wire(auto& io) { io(itemId); }
};

struct Packet_C2S_EquipmentWashingLock
    : Request<Packet_C2S_EquipmentWashingLock, 2105, struct Packet_S2C_EquipmentWashingLock> {
  u32 itemId{};
  u32 slot{};
  void wire(auto& io) { io(itemId, slot); }
};

}  // namespace Protocol

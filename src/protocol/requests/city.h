#pragma once

// Requests about buildings, levy, conscription, market, technology, workshop, patrol and the secretary.

#include "protocol/wire.h"

namespace Protocol {

struct Packet_C2S_IncomeFind : Request<Packet_C2S_IncomeFind, 89, struct Packet_S2C_IncomeFind> {
  u32 kind{};
  u32 form{};
  void wire(auto& io) { io(kind, form); }
};

BARE_QUICK(Packet_C2S_ViewPrompt, 91);
BARE(Packet_C2S_MainCityLock, 95, struct Packet_S2C_MainCityLock);
BARE(Packet_C2S_BuyBuildList, 116, struct Packet_S2C_BuyBuildListNumsRes);
BARE_NEW_OFFER(Packet_C2S_BuyMilitryOrders, 117, struct Packet_S2C_BuyMilityOrderRes);

struct Packet_C2S_CityLvlUp : NewOffer<Packet_C2S_CityLvlUp, 127, struct Packet_S2C_CityLvlUp> {
  u32 buildingId{};
  void wire(auto& io) { io(buildingId); }
};

struct Packet_C2S_SelectCountry : Request<Packet_C2S_SelectCountry, 128, struct Packet_S2C_SelectCountryRes> {
  u8 choice{};
  void wire(auto& io) { io(choice); }
};

struct Packet_C2S_ChangePlayerFlag : Quick<Packet_C2S_ChangePlayerFlag, 129> {
  Str<9> text;
  void wire(auto& io) { io(text); }
};

struct Packet_C2S_CitySkinCost : Request<Packet_C2S_CitySkinCost, 131, struct Packet_S2C_CitySkinAdd> {
  u32 skinId{};
  void wire(auto& io) { io(skinId); }
};

struct Packet_C2S_CitySkinSelect : Request<Packet_C2S_CitySkinSelect, 132, struct Packet_S2C_CitySkinSelect> {
  u32 skinId{};
  void wire(auto& io) { io(skinId); }
};

BARE_QUICK(Packet_C2S_CitySkinInfo, 133, struct Packet_S2C_CitySkinInfo);

struct Packet_C2S_GetSkinGift : Request<Packet_C2S_GetSkinGift, 134> {
  u32 giftUid{};
  u32 chosenEntry{};
  void wire(auto& io) { io(giftUid, chosenEntry); }
};

BARE_QUICK(Packet_C2S_TechnologyLoad, 259);

struct Packet_C2S_TechnologyIntersify
    : NewOffer<Packet_C2S_TechnologyIntersify, 260, struct Packet_S2C_TechnologyIntersify> {
  u16 technologyId{};
  u16 level{};
  void wire(auto& io) { io(technologyId, level); }
};

struct Packet_C2S_Draft : Request<Packet_C2S_Draft, 314> {
  u8 kind{};
  u32 count{};
  u32 battleId{};
  void wire(auto& io) { io(kind, count, battleId); }
};

BARE_QUICK(Packet_C2S_DraftInfo, 315);
BARE_QUICK(Packet_C2S_LoadOfficialPosition, 319, struct Packet_S2C_LoadOfficialPosition);
BARE(Packet_C2S_DrawSalary, 320, struct Packet_S2C_DrawSalary);
BARE_QUICK(Packet_C2S_LoadMarketInfo, 329);

struct Packet_C2S_BuyFood : Request<Packet_C2S_BuyFood, 330, struct Packet_S2C_BuyFood> {
  u32 quantity{};
  void wire(auto& io) { io(quantity); }
};

struct Packet_C2S_SaleFood : Request<Packet_C2S_SaleFood, 331, struct Packet_S2C_SaleFood> {
  u32 quantity{};
  void wire(auto& io) { io(quantity); }
};

struct Packet_C2S_BuyIllegalMarketFood
    : Request<Packet_C2S_BuyIllegalMarketFood, 332, struct Packet_S2C_BuyIllegalMarketFood> {
  u32 quantity{};
  void wire(auto& io) { io(quantity); }
};

struct Packet_C2S_DeleteCDTime : Request<Packet_C2S_DeleteCDTime, 339, struct Packet_S2C_DeleteCDTime> {
  u8 kind{};
  u8 index{};
  void wire(auto& io) { io(kind, index); }
};

BARE_QUICK(Packet_C2S_LoadCollectionInfo, 349, struct Packet_S2C_LoadCollectionInfo);
BARE_NEW_OFFER(Packet_C2S_Collection, 350, struct Packet_S2C_Collection);
BARE_NEW_OFFER(Packet_C2S_ForceCollection, 351);

struct Packet_C2S_EventSelect : Request<Packet_C2S_EventSelect, 352, struct Packet_S2C_EventSelect> {
  u8 option{};
  u32 eventIndex{};
  void wire(auto& io) { io(option, eventIndex); }
};

BARE(Packet_C2S_FramHarvest, 353, struct Packet_S2C_FramHarvest);
BARE_QUICK(Packet_C2S_WorkShopInfo, 359);

struct Packet_C2S_WorkShopProduce : NewOffer<Packet_C2S_WorkShopProduce, 360, struct Packet_S2C_WorkShopProduceRes> {
  u8 kind{};
  u8 option{};
  void wire(auto& io) { io(kind, option); }
};

struct Packet_C2S_WorkShopForceProduce
    : NewOffer<Packet_C2S_WorkShopForceProduce, 361, struct Packet_S2C_WorkShopForceProduceRes> {
  u8 kind{};
  u8 optionCode{};
  void wire(auto& io) { io(kind, optionCode); }
};

struct Packet_C2S_WorkShopSale : Request<Packet_C2S_WorkShopSale, 362, struct Packet_S2C_WorkShopSaleRes> {
  u8 kind{};
  void wire(auto& io) { io(kind); }
};

struct Packet_C2S_WorkshopSelectCrit
    : Request<Packet_C2S_WorkshopSelectCrit, 365, struct Packet_S2C_WorkshopSelectCrit> {
  u8 option{};
  void wire(auto& io) { io(option); }
};

BARE_QUICK(Packet_C2S_LoadPatrolInfo, 469, struct Packet_S2C_PatrolInfo);

struct Packet_C2S_PatrolRefresh : NewOffer<Packet_C2S_PatrolRefresh, 470, struct Packet_S2C_PatrolRefresh> {
  u32 slot{};
  void wire(auto& io) { io(slot); }
};

BARE_NEW_OFFER(Packet_C2S_PatorlOK, 471);

struct Packet_C2S_PartolNpcReward : Request<Packet_C2S_PartolNpcReward, 472, struct Packet_S2C_PatrolReward> {
  u32 npcId{};
  u32 choice{};
  void wire(auto& io) { io(npcId, choice); }
};

BARE(Packet_C2S_EtchedHouseCaravanDispatch, 869, struct Packet_S2C_EtchedHouseCaravanDispatch);
BARE_QUICK(Packet_C2S_EtchedHouseCaravanDispatchInfo, 870, struct Packet_S2C_EtchedHouseCaravanInfo);
BARE_NEW_OFFER(Packet_C2S_EtchedHouseCaravanRefresh, 871);
BARE(Packet_C2S_EtchedHouseCaravanDispatchBuy, 883);

// How many values follow, and what they mean, depends on the chore.
struct Packet_C2S_SecretaryNew : Request<Packet_C2S_SecretaryNew, 1879, struct Packet_S2C_SecretaryNew> {
  u32 choreType{};
  std::vector<u32> choreFields;
  void wire(auto& io) { io(choreType, rest(choreFields)); }
};

struct Packet_C2S_SecretaryNewCheck : Quick<Packet_C2S_SecretaryNewCheck, 1880, struct Packet_S2C_SecretaryNewCheck> {
  std::vector<u32> choreTypes;
  void wire(auto& io) { io(list32(choreTypes)); }
};

}  // namespace Protocol

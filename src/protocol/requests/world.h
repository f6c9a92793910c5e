#pragma once

// Requests about areas, resource points, vassals and the world map.

#include "protocol/wire.h"

namespace Protocol {

struct Packet_C2S_AreaPartLoad : Quick<Packet_C2S_AreaPartLoad, 104> {
  u32 worldId{};
  u32 page{};
  void wire(auto& io) { io(worldId, page); }
};

struct Packet_C2S_AreaGetMaxSeqNo : Quick<Packet_C2S_AreaGetMaxSeqNo, 105> {
  u32 worldId{};
  void wire(auto& io) { io(worldId); }
};

// The target is an area of the world map.
struct Packet_C2S_AreaMoveCity : Request<Packet_C2S_AreaMoveCity, 107, struct Packet_S2C_MoveinRes> {
  u32 currentWorldId{};
  u32 targetWorldId{};
  void wire(auto& io) { io(currentWorldId, targetWorldId); }
};

struct Packet_C2S_AreaCityInfo : Quick<Packet_C2S_AreaCityInfo, 109> {
  u32 worldId{};
  u32 page{};
  u8 slot{};
  Str<36> ownerName;
  void wire(auto& io) { io(worldId, page, slot, ownerName); }
};

struct Packet_C2S_FollowerInfo : Quick<Packet_C2S_FollowerInfo, 110> {
  Str<36> playerName;
  void wire(auto& io) { io(playerName); }
};

struct Packet_C2S_Conquer : Request<Packet_C2S_Conquer, 111> {
  u32 worldId{};
  u32 page{};
  u8 slot{};
  Str<36> ownerName;
  void wire(auto& io) { io(worldId, page, slot, ownerName); }
};

struct Packet_C2S_AreaResInfo : Quick<Packet_C2S_AreaResInfo, 112> {
  u32 worldId{};
  u32 page{};
  void wire(auto& io) { io(worldId, page); }
};

struct Packet_C2S_ResOwnerInfo : Quick<Packet_C2S_ResOwnerInfo, 113> {
  u32 worldId{};
  u32 page{};
  u8 index{};
  void wire(auto& io) { io(worldId, page, index); }
};

struct Packet_C2S_OccupyRes : Request<Packet_C2S_OccupyRes, 114> {
  u32 worldId{};
  u32 page{};
  u8 index{};
  void wire(auto& io) { io(worldId, page, index); }
};

struct Packet_C2S_AbandonRes : Request<Packet_C2S_AbandonRes, 115, struct Packet_S2C_AreaResInfo> {
  u32 worldId{};
  u32 page{};
  u8 index{};
  void wire(auto& io) { io(worldId, page, index); }
};

struct Packet_C2S_DoubleResProduct : Request<Packet_C2S_DoubleResProduct, 118> {
  u32 worldId{};
  u32 page{};
  u8 index{};
  void wire(auto& io) { io(worldId, page, index); }
};

struct Packet_C2S_PlunderRes : Request<Packet_C2S_PlunderRes, 119> {
  u32 worldId{};
  u32 page{};
  u8 index{};
  void wire(auto& io) { io(worldId, page, index); }
};

struct Packet_C2S_PatrolRes : Request<Packet_C2S_PatrolRes, 120> {
  u32 worldId{};
  u32 page{};
  u8 index{};
  void wire(auto& io) { io(worldId, page, index); }
};

struct Packet_C2S_PLunderResTimeAdd : Request<Packet_C2S_PLunderResTimeAdd, 121> {
  u32 worldId{};
  u32 page{};
  u8 index{};
  void wire(auto& io) { io(worldId, page, index); }
};

BARE(Packet_C2S_SubCityRewardDraw, 122);

struct Packet_C2S_MajestyRewardDraw : Request<Packet_C2S_MajestyRewardDraw, 123> {
  u32 kind{};
  void wire(auto& io) { io(kind); }
};

struct Packet_C2S_GainWorldResBenefit
    : Request<Packet_C2S_GainWorldResBenefit, 149, struct Packet_S2C_GainWorldResBenefit> {
  u32 areaId{};
  void wire(auto& io) { io(areaId); }
};

struct Packet_C2S_GiveupWorldRes : Request<Packet_C2S_GiveupWorldRes, 150, struct Packet_S2C_GiveupWorldRes> {
  u32 areaId{};
  void wire(auto& io) { io(areaId); }
};

struct Packet_C2S_LoadResBenefitInfo : Quick<Packet_C2S_LoadResBenefitInfo, 151> {
  u32 areaId{};
  void wire(auto& io) { io(areaId); }
};

struct Packet_C2S_KickPlayer : Request<Packet_C2S_KickPlayer, 152, struct Packet_S2C_KickPlayer> {
  u32 worldId{};
  Str<36> ownerName;
  void wire(auto& io) { io(worldId, ownerName); }
};

struct Packet_C2S_CityDoor : Request<Packet_C2S_CityDoor, 153, struct Packet_S2C_CityDoor> {
  u32 areaId{};
  u8 doorState{};
  void wire(auto& io) { io(areaId, doorState); }
};

BARE_QUICK(Packet_C2S_WorldData, 164);

struct Packet_C2S_WorldInvest : Request<Packet_C2S_WorldInvest, 165, struct Packet_S2C_InvestRes> {
  u32 areaId{};
  u8 developmentType{};
  u8 developmentStrength{};
  void wire(auto& io) { io(areaId, developmentType, developmentStrength); }
};

struct Packet_C2S_WorldAreaInfo : Quick<Packet_C2S_WorldAreaInfo, 166, struct Packet_S2C_WorldAreaInfo> {
  u32 areaId{};
  void wire(auto& io) { io(areaId); }
};

struct Packet_C2S_RequestBattle_PVP : Request<Packet_C2S_RequestBattle_PVP, 244> {
  Str<36> targetName;
  void wire(auto& io) { io(targetName); }
};

BARE_QUICK(Packet_C2S_LoadFollowerInfoById, 322);

struct Packet_C2S_GiveUpFollower : Request<Packet_C2S_GiveUpFollower, 323> {
  u64 vassalId{};
  void wire(auto& io) { io(vassalId); }
};

BARE_QUICK(Packet_C2S_Occupancy_Info, 340);
BARE_QUICK(Packet_C2S_NewWorld_Enter, 2000);
BARE_QUICK(Packet_C2S_NewWorld_Get_Cities_List, 2001);

struct Packet_C2S_NewWorld_LegionRank : Quick<Packet_C2S_NewWorld_LegionRank, 2021> {
  u32 reserved{};
  void wire(auto& io) { io(reserved); }
};

BARE_QUICK(Packet_C2S_NewWorld_GetPersonalScoreRank, 2059);

}  // namespace Protocol

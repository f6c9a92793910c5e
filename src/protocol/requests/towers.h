#pragma once

// Requests about the trials tower and the knight tower.

#include "protocol/wire.h"

namespace Protocol {

BARE_QUICK(Packet_C2S_LoadTrialsTowerInfo, 499, struct Packet_S2C_LoadTrialsTowerInfo);

struct Packet_C2S_EnterTrialsTower : Request<Packet_C2S_EnterTrialsTower, 500, struct Packet_S2C_EnterTrialsTower> {
  u8 payWithOrders{};
  u32 floor{};
  void wire(auto& io) { io(payWithOrders, floor); }
};

struct Packet_C2S_AttackTrialsTowerNpc
    : Request<Packet_C2S_AttackTrialsTowerNpc, 501, struct Packet_S2C_AttackTrialsTowerNpc> {
  u32 floor{};
  u32 guardId{};
  void wire(auto& io) { io(floor, guardId); }
};

BARE(Packet_C2S_LeaveTrialsTower, 502);
BARE(Packet_C2S_ContinueRushTower, 503, struct Packet_S2C_ContinueRushTower);
BARE_QUICK(Packet_C2S_LoadTowerRecruitInfo, 504, struct Packet_S2C_LoadTowerRecruitInfo);

struct Packet_C2S_RecruitTowerGeneral
    : NewOffer<Packet_C2S_RecruitTowerGeneral, 505, struct Packet_S2C_RecruitTowerGeneral> {
  u32 cardId{};
  void wire(auto& io) { io(cardId); }
};

BARE_QUICK(Packet_C2S_LoadTowerMeltInfo, 506, struct Packet_S2C_LoadTowerMeltInfo);

struct Packet_C2S_MeltSoul : Request<Packet_C2S_MeltSoul, 507, struct Packet_S2C_MeltSoul> {
  u8 mode{};
  u32 pieces{};
  void wire(auto& io) { io(mode, pieces); }
};

struct Packet_C2S_TowerInspire : Request<Packet_C2S_TowerInspire, 508, struct Packet_S2C_TowerInspire> {
  u8 kind{};
  void wire(auto& io) { io(kind); }
};

// Shares its id with AutoRushTowerExchangeNew; only a real server can confirm that it takes both.
struct Packet_C2S_AutoRushTowerExchange
    : Request<Packet_C2S_AutoRushTowerExchange, 509, struct Packet_S2C_AutoRushTowerExchange> {
  u32 floor{};
  u32 floorCount{};
  void wire(auto& io) { io(floor, floorCount); }
};

struct Packet_C2S_AutoRushTowerExchangeNew : Request<Packet_C2S_AutoRushTowerExchangeNew, 509> {
  u32 chosenReward{};
  void wire(auto& io) { io(chosenReward); }
};

struct Packet_C2S_TowerNpcGuide : Quick<Packet_C2S_TowerNpcGuide, 510> {
  u32 floor{};
  u32 country{};
  void wire(auto& io) { io(floor, country); }
};

// The world map sends the number of open bosses in the place of an id; only a real server can confirm that.
struct Packet_C2S_KnightTowerTeamNum : Quick<Packet_C2S_KnightTowerTeamNum, 890, struct Packet_S2C_KnightTowerTeamNum> {
  u32 bossId{};
  void wire(auto& io) { io(bossId); }
};

struct Packet_C2S_KnightTowerTeamNumInfo
    : Quick<Packet_C2S_KnightTowerTeamNumInfo, 891, struct Packet_S2C_KnightTowerTeamInfo> {
  u32 bossId{};
  void wire(auto& io) { io(bossId); }
};

struct Packet_C2S_KnightTowerTeamCreate : Request<Packet_C2S_KnightTowerTeamCreate, 892> {
  u32 bossId{};
  u32 limitKind{};
  u8 secondOption{};
  u32 bossLevel{};
  void wire(auto& io) { io(bossId, limitKind, secondOption, bossLevel); }
};

struct Packet_C2S_KnightTowerTeamJion : Request<Packet_C2S_KnightTowerTeamJion, 893> {
  u32 bossId{};
  u64 teamId{};
  Str<30> teamServerName;
  void wire(auto& io) { io(bossId, teamId, teamServerName); }
};

BARE(Packet_C2S_KnightTowerTeamLeave, 894);

struct Packet_C2S_KnightTowerTeamKick : Request<Packet_C2S_KnightTowerTeamKick, 895> {
  Str<36> playerName;
  Str<30> playerServerName;
  void wire(auto& io) { io(playerName, playerServerName); }
};

BARE(Packet_C2S_KnightTowerTeamStart, 896);

struct Packet_C2S_KnightTowerTeamPlayerMove : Quick<Packet_C2S_KnightTowerTeamPlayerMove, 897> {
  u8 gate{};
  void wire(auto& io) { io(gate); }
};

BARE_QUICK(Packet_C2S_KnightTowerTeamPlayerInfo, 898);
// The game sends it when his walker has reached the boss.
BARE_QUICK(Packet_C2S_KnightTowerTeamAttack, 899);

}  // namespace Protocol

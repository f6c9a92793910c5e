#pragma once

// Requests about campaigns, group fights against their armies and elite stages.

#include "protocol/wire.h"

namespace Protocol {

BARE(Packet_C2S_AttackMutiNpcReward, 239, struct Packet_S2C_MutiNpcAttackInfo);

struct Packet_C2S_RequestBattle_PVE : Request<Packet_C2S_RequestBattle_PVE, 245> {
  u8 battleKind{};
  u32 instanceId{};
  u32 npcId{};
  u8 paidWithOrders{};
  u8 wantReport{};
  void wire(auto& io) { io(battleKind, instanceId, npcId, paidWithOrders, wantReport); }
};

struct Packet_C2S_EnterInstance : Quick<Packet_C2S_EnterInstance, 299> {
  u8 seaFlag{};
  u32 campaignId{};
  void wire(auto& io) { io(seaFlag, campaignId); }
};

struct Packet_C2S_LookUpInstanceNpcInfo
    : Quick<Packet_C2S_LookUpInstanceNpcInfo, 300, struct Packet_S2C_InstanceNpcInfp> {
  u32 instanceId{};
  u32 npcId{};
  void wire(auto& io) { io(instanceId, npcId); }
};

struct Packet_C2S_LookUpInstanceNpcGuide : Quick<Packet_C2S_LookUpInstanceNpcGuide, 301> {
  u32 instanceId{};
  u32 npcId{};
  u32 country{};
  void wire(auto& io) { io(instanceId, npcId, country); }
};

struct Packet_C2S_LookUpInstanceNpcReset
    : Request<Packet_C2S_LookUpInstanceNpcReset, 304, struct Packet_S2C_InstanceNpcInfp> {
  u32 instanceId{};
  u32 npcId{};
  void wire(auto& io) { io(instanceId, npcId); }
};

struct Packet_C2S_RequestBattleHard_PVE : Request<Packet_C2S_RequestBattleHard_PVE, 305> {
  u32 instanceId{};
  u32 npcId{};
  u8 sweep{};
  void wire(auto& io) { io(instanceId, npcId, sweep); }
};

struct Packet_C2S_LowestPowerStrategy : Quick<Packet_C2S_LowestPowerStrategy, 307> {
  u32 country{};
  u32 instanceId{};
  u32 npcId{};
  void wire(auto& io) { io(country, instanceId, npcId); }
};

BARE_QUICK(Packet_C2S_RequestNpcRewardInfo, 308, struct Packet_S2C_NpcRewardInfo);

struct Packet_C2S_GetNpcReward : Request<Packet_C2S_GetNpcReward, 309> {
  u32 mapId{};
  u32 stageId{};
  void wire(auto& io) { io(mapId, stageId); }
};

struct Packet_C2S_GetInstanceNpcNum : Quick<Packet_C2S_GetInstanceNpcNum, 310, struct Packet_S2C_InstanceNpcNum> {
  struct Stage {
    u32 stageId{};
    u32 npcId{};
    void wire(auto& io) { io(stageId, npcId); }
  };
  std::vector<Stage> stages;
  void wire(auto& io) { io(list32(stages)); }
};

struct Packet_C2S_FirstPassStrategy : Quick<Packet_C2S_FirstPassStrategy, 311> {
  u32 instanceId{};
  u32 npcId{};
  u32 ownServer{};
  void wire(auto& io) { io(instanceId, npcId, ownServer); }
};

struct Packet_C2S_LoadAchievement : Quick<Packet_C2S_LoadAchievement, 449, struct Packet_S2C_LoadAchievement> {
  u32 campaignId{};
  void wire(auto& io) { io(campaignId); }
};

struct Packet_C2S_DrawAchievementReward
    : Request<Packet_C2S_DrawAchievementReward, 450, struct Packet_S2C_DrawAchievementReward> {
  u32 campaignId{};
  u32 needScore{};
  void wire(auto& io) { io(campaignId, needScore); }
};

struct Packet_C2S_Repeated_Battle_PVE
    : Request<Packet_C2S_Repeated_Battle_PVE, 462, struct Packet_S2C_RepeatedPveBattleRes> {
  u8 mode{};
  u32 campaignId{};
  u32 stageId{};
  u32 count{};
  void wire(auto& io) { io(mode, campaignId, stageId, count); }
};

struct Packet_C2S_ShowMutiNpcBattle : Quick<Packet_C2S_ShowMutiNpcBattle, 559> {
  u32 instanceId{};
  u32 armyId{};
  void wire(auto& io) { io(instanceId, armyId); }
};

struct Packet_C2S_CloseMutiNpcBattle : Quick<Packet_C2S_CloseMutiNpcBattle, 560> {
  u32 armyId{};
  void wire(auto& io) { io(armyId); }
};

struct Packet_C2S_CreateNpcMutiBattle
    : Request<Packet_C2S_CreateNpcMutiBattle, 561, struct Packet_S2C_NpcMutiBattlePlayerInfo> {
  u32 armyId{};
  u32 instanceId{};
  u32 teamType{};
  u32 levelLimit{};
  u8 memberOption{};
  void wire(auto& io) { io(armyId, instanceId, teamType, levelLimit, memberOption); }
};

struct Packet_C2S_JionMutiNpcBattle
    : Request<Packet_C2S_JionMutiNpcBattle, 562, struct Packet_S2C_NpcMutiBattlePlayerInfo> {
  u32 armyId{};
  u64 teamId{};
  u32 instanceId{};
  Str<30> teamServerId;
  void wire(auto& io) { io(armyId, teamId, instanceId, teamServerId); }
};

BARE(Packet_C2S_LeaveMutiNpcBattle, 563);

struct Packet_C2S_ChangeMutiNpcBattle
    : Request<Packet_C2S_ChangeMutiNpcBattle, 564, struct Packet_S2C_NpcMutiBattlePlayerInfo> {
  Str<36> playerName;
  Str<30> playerServerId;
  u32 newPosition{};
  void wire(auto& io) { io(playerName, playerServerId, newPosition); }
};

struct Packet_C2S_KickMutiNpcBattlePlayer
    : Request<Packet_C2S_KickMutiNpcBattlePlayer, 565, struct Packet_S2C_NpcMutiBattlePlayerInfo> {
  Str<36> playerName;
  Str<30> playerServerId;
  void wire(auto& io) { io(playerName, playerServerId); }
};

struct Packet_C2S_StartMutiNpcBattle : Request<Packet_C2S_StartMutiNpcBattle, 566, struct Packet_S2C_BattleRes> {
  u32 battleKind{};
  void wire(auto& io) { io(battleKind); }
};

struct Packet_C2S_QueryMutiNpcBattle : Quick<Packet_C2S_QueryMutiNpcBattle, 567, struct Packet_S2C_QueryNpcMutiBattle> {
  u32 stageId{};
  u32 campaignId{};
  u64 teamId{};
  Str<30> teamServerId;
  void wire(auto& io) { io(stageId, campaignId, teamId, teamServerId); }
};

struct Packet_C2S_EliteInstanceEnter : Quick<Packet_C2S_EliteInstanceEnter, 999> {
  u32 layerId{};
  void wire(auto& io) { io(layerId); }
};

struct Packet_C2S_EliteInstanceAttack : Request<Packet_C2S_EliteInstanceAttack, 1000> {
  u32 instanceId{};
  u8 wantReport{};
  void wire(auto& io) { io(instanceId, wantReport); }
};

struct Packet_C2S_EliteInstanceInfo : Quick<Packet_C2S_EliteInstanceInfo, 1001> {
  u32 layerId{};
  void wire(auto& io) { io(layerId); }
};

struct Packet_C2S_EliteInstanceAutoAttack
    : Request<Packet_C2S_EliteInstanceAutoAttack, 1002, struct Packet_S2C_EliteInstanceAutoAttack> {
  u32 layerId{};
  u32 sweeps{};
  void wire(auto& io) { io(layerId, sweeps); }
};

BARE_QUICK(Packet_C2S_EliteInstanceCardInfo, 1003, struct Packet_S2C_EliteCardsInfo);

struct Packet_C2S_EliteInstanceGuide : Quick<Packet_C2S_EliteInstanceGuide, 1004> {
  u32 instanceId{};
  u32 country{};
  void wire(auto& io) { io(instanceId, country); }
};

struct Packet_C2S_EliteCardBuy : Request<Packet_C2S_EliteCardBuy, 1005, struct Packet_S2C_EliteCardBuy> {
  u32 layerId{};
  u32 count{};
  void wire(auto& io) { io(layerId, count); }
};

struct Packet_C2S_EliteCardUse : Request<Packet_C2S_EliteCardUse, 1006, struct Packet_S2C_EliteCardUse> {
  u32 layerId{};
  void wire(auto& io) { io(layerId); }
};

}  // namespace Protocol

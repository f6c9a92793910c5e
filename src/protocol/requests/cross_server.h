#pragma once

// Requests about battles, teams, plunder wars, stages and the world boss across servers.

#include "protocol/wire.h"

namespace Protocol {

BARE_QUICK(Packet_C2S_CrossServerBattleAttend, 569, struct Packet_S2C_CrossServerBattleAttendResponse);

struct Packet_C2S_CrossServerBattleMove : Quick<Packet_C2S_CrossServerBattleMove, 570> {
  u8 fromMapId{};
  u8 fromX{};
  u8 fromY{};
  u8 toMapId{};
  u8 toX{};
  u8 toY{};
  void wire(auto& io) { io(fromMapId, fromX, fromY, toMapId, toX, toY); }
};

struct Packet_C2S_CrossServerBattlePurchaseSkill : Request<Packet_C2S_CrossServerBattlePurchaseSkill, 571,
                                                           struct Packet_S2C_CrossServerBattlePurchaseSkillResponse> {
  u8 skillKind{};
  void wire(auto& io) { io(skillKind); }
};

struct Packet_C2S_CrossServerBattleUseSkill
    : Request<Packet_C2S_CrossServerBattleUseSkill, 572, struct Packet_S2C_CrossServerBattleUseSkillResponse> {
  u8 skillKind{};
  Str<20> parameter;
  void wire(auto& io) { io(skillKind, parameter); }
};

BARE(Packet_C2S_CrossServerBattleLeave, 573);

struct Packet_C2S_CrossServerBattleInspire
    : Request<Packet_C2S_CrossServerBattleInspire, 574, struct Packet_S2C_CrossServerBattleInspireResponse> {
  u8 kind{};
  void wire(auto& io) { io(kind); }
};

BARE_QUICK(Packet_C2S_CrossServerBattleDraftNOTICE, 575);
BARE_QUICK(Packet_C2S_CrossServerBattleRank, 577, struct Packet_S2C_CrossServerBattleRankResponse);
BARE_QUICK(Packet_C2S_CrossServerBattleLoadTask, 578, struct Packet_S2C_CrossServerBattleTasks);

struct Packet_C2S_CrossServerBattleTakeTaskReward : Request<Packet_C2S_CrossServerBattleTakeTaskReward, 579,
                                                            struct Packet_S2C_CrossServerBattleTakeTaskRewardResponse> {
  u8 taskNumber{};
  void wire(auto& io) { io(taskNumber); }
};

BARE_QUICK(Packet_C2S_CrossServerAllCorpsInfo, 1450);

struct Packet_C2S_CrossServerCorpsCreate
    : Request<Packet_C2S_CrossServerCorpsCreate, 1451, struct Packet_S2C_CrossServerCorpsInfo> {
  u32 requiredLevel{};
  u32 requiredPower{};
  void wire(auto& io) { io(requiredLevel, requiredPower); }
};

struct Packet_C2S_CrossServerCorpsEdit
    : Request<Packet_C2S_CrossServerCorpsEdit, 1452, struct Packet_S2C_CrossServerCorpsInfo> {
  u32 teamId{};
  u32 requiredLevel{};
  u32 requiredPower{};
  void wire(auto& io) { io(teamId, requiredLevel, requiredPower); }
};

struct Packet_C2S_CrossServerCorpsDiss
    : Request<Packet_C2S_CrossServerCorpsDiss, 1453, struct Packet_S2C_CrossServerCorpsDiss> {
  u32 teamId{};
  void wire(auto& io) { io(teamId); }
};

BARE(Packet_C2S_CrossServerCorpsRecord, 1454, struct Packet_S2C_CrossServerCorpsRecord);

struct Packet_C2S_CrossServerCorpsPlayerJion
    : Request<Packet_C2S_CrossServerCorpsPlayerJion, 1455, struct Packet_S2C_CrossServerCorpsPlayerInfo> {
  u32 teamId{};
  void wire(auto& io) { io(teamId); }
};

struct Packet_C2S_CrossServerCorpsPlayerOffice
    : Request<Packet_C2S_CrossServerCorpsPlayerOffice, 1456, struct Packet_S2C_CrossServerCorpsPlayerInfo> {
  u64 accountId{};
  u32 teamId{};
  Str<30> serverId;
  void wire(auto& io) { io(accountId, teamId, serverId); }
};

struct Packet_C2S_CrossServerCorpsPlayerPos
    : Request<Packet_C2S_CrossServerCorpsPlayerPos, 1457, struct Packet_S2C_CrossServerCorpsPlayerInfo> {
  u64 accountId{};
  u32 teamId{};
  i32 formationPosition{};
  Str<30> serverId;
  void wire(auto& io) { io(accountId, teamId, formationPosition, serverId); }
};

struct Packet_C2S_CrossServerCorpsPlayerLeave
    : Request<Packet_C2S_CrossServerCorpsPlayerLeave, 1458, struct Packet_S2C_CrossServerCorpsPlayerLeave> {
  u32 teamId{};
  void wire(auto& io) { io(teamId); }
};

struct Packet_C2S_CrossServerCorpsPlayerKick
    : Request<Packet_C2S_CrossServerCorpsPlayerKick, 1459, struct Packet_S2C_CrossServerCorpsPlayerLeave> {
  u64 accountId{};
  u32 teamId{};
  Str<30> serverId;
  void wire(auto& io) { io(accountId, teamId, serverId); }
};

struct Packet_C2S_CrossServerCorpsPlayerInfo : Quick<Packet_C2S_CrossServerCorpsPlayerInfo, 1460> {
  u32 teamId{};
  void wire(auto& io) { io(teamId); }
};

struct Packet_C2S_CrossServerCorpsBattleEnter : Quick<Packet_C2S_CrossServerCorpsBattleEnter, 1461> {
  u32 matchIndex{};
  void wire(auto& io) { io(matchIndex); }
};

struct Packet_C2S_CrossServerCorpsBattleFight
    : Request<Packet_C2S_CrossServerCorpsBattleFight, 1462, struct Packet_S2C_CrossServerCorpsBattleResult> {
  u32 matchIndex{};
  void wire(auto& io) { io(matchIndex); }
};

struct Packet_C2S_CrossServerCorpsBattleReward : Request<Packet_C2S_CrossServerCorpsBattleReward, 1463> {
  i32 value{};
  void wire(auto& io) { io(value); }
};

struct Packet_C2S_CrossServerCorpsOther : Quick<Packet_C2S_CrossServerCorpsOther, 1465> {
  u8 ownCountry{};
  i32 offset{};
  void wire(auto& io) { io(ownCountry, offset); }
};

BARE_QUICK(Packet_C2S_CrossServerPlunderWarReEnter, 1499);

struct Packet_C2S_CrossServerPlunderWarApplyBattle
    : Request<Packet_C2S_CrossServerPlunderWarApplyBattle, 1500, struct Packet_S2C_CrossServerPlunderWarApplyRes> {
  u8 applyFlag{1};
  u8 battleType{};
  void wire(auto& io) { io(applyFlag, battleType); }
};

struct Packet_C2S_CrossServerPlunderWarReleaseSkill
    : Request<Packet_C2S_CrossServerPlunderWarReleaseSkill, 1501, struct Packet_S2C_CrossServerPlunderWarReleaseSkill> {
  u32 skillId{};
  u8 skill2Lane{};
  u8 skill1Lane{};
  void wire(auto& io) { io(skillId, skill2Lane, skill1Lane); }
};

struct Packet_C2S_CrossServerPlunderWarLoadBattleRank : Quick<Packet_C2S_CrossServerPlunderWarLoadBattleRank, 1502> {
  u8 rankingType{};
  void wire(auto& io) { io(rankingType); }
};

struct Packet_C2S_CrossServerPlunderWarChangeReward : NewOffer<Packet_C2S_CrossServerPlunderWarChangeReward, 1503,
                                                               struct Packet_S2C_CrossServerPlunderWarChangeReward> {
  u8 offer{};
  u32 battleId{};
  void wire(auto& io) { io(offer, battleId); }
};

BARE_QUICK(Packet_C2S_CrossServerPlunderWarLoadStatus, 1504);
BARE_QUICK(Packet_C2S_CrossServerPlunderWarLoadChallengeNum, 1505);

struct Packet_C2S_CrossServerPlunderWarJoinBattle
    : Request<Packet_C2S_CrossServerPlunderWarJoinBattle, 1506, struct Packet_S2C_CrossServerPlunderWarJoinBattle> {
  u8 lane{};
  void wire(auto& io) { io(lane); }
};

BARE_QUICK(Packet_C2S_CrossServerPlunderWarWeekCreditRank, 1508);
BARE(Packet_C2S_CrossServerPlunderWarTakeReward, 1509);
BARE_QUICK(Packet_C2S_CrossServerPlunderWarGetServerTimer, 1511);
BARE_QUICK(Packet_C2S_CrossInstanceEnter, 1549);
BARE(Packet_C2S_CrossInstanceMatching, 1550, struct Packet_S2C_CrossInstanceMatching);
BARE(Packet_C2S_CrossInstanceLeave, 1551, struct Packet_S2C_CrossInstanceInfo);

struct Packet_C2S_CrossInstanceLookUp : Quick<Packet_C2S_CrossInstanceLookUp, 1552> {
  u32 stageIndex{};
  void wire(auto& io) { io(stageIndex); }
};

struct Packet_C2S_CrossInstanceAttack
    : Request<Packet_C2S_CrossInstanceAttack, 1553, struct Packet_S2C_CrossInstanceBattleResult> {
  u32 attackMode{};
  void wire(auto& io) { io(attackMode); }
};

BARE_NEW_OFFER(Packet_C2S_CrossInstanceBuyTimes, 1554, struct Packet_S2C_CrossInstanceBuyTimes);
BARE_QUICK(Packet_C2S_CrossServerWorldBossLoad, 1639);
BARE(Packet_C2S_CrossServerWorldBossAttack, 1640, struct Packet_S2C_CrossServerWorldBossBattle);
BARE_NEW_OFFER(Packet_C2S_CrossServerWorldBossBuyTimes, 1642, struct Packet_S2C_CrossServerWorldBossBuyTimes);
BARE(Packet_C2S_CrossServerWorldBossAutoAttack, 1643, struct Packet_S2C_CrossServerWorldBossAutoAttack);
BARE(Packet_C2S_CrossServerWorldBossSava, 1644, struct Packet_S2C_CrossServerWorldBossSava);

struct Packet_C2S_WorldBossAchieveReward
    : Request<Packet_C2S_WorldBossAchieveReward, 1645, struct Packet_S2C_CrossServerWorldBossAchieveReward> {
  u32 ident{};
  u32 doubled{};
  void wire(auto& io) { io(ident, doubled); }
};

}  // namespace Protocol

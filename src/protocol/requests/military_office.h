#pragma once

// Requests about elite forces, their training and their dispatches.

#include "protocol/wire.h"

namespace Protocol {

BARE_QUICK(Packet_C2S_ExtraEliteForceSoldierList, 1795, struct Packet_S2C_ExtraEliteForceSoldierList);
BARE_QUICK(Packet_C2S_ExtraEliteForcePosList, 1796, struct Packet_S2C_ExtraEliteForcePosList);

struct Packet_C2S_ExtraMilitaryMansionGeneral
    : Request<Packet_C2S_ExtraMilitaryMansionGeneral, 1797, struct Packet_S2C_ExtraMilitaryMansionGeneral> {
  u32 soldierId{};
  u32 generalId{};
  void wire(auto& io) { io(soldierId, generalId); }
};

struct Packet_C2S_ExtraUnlockEnemyCountry
    : Request<Packet_C2S_ExtraUnlockEnemyCountry, 1799, struct Packet_S2C_ExtraUnlockEnemyCountry> {
  u32 soldierId{};
  void wire(auto& io) { io(soldierId); }
};

struct Packet_C2S_ExtraTrainMilitaryMasion
    : Request<Packet_C2S_ExtraTrainMilitaryMasion, 1800, struct Packet_S2C_ExtraTrainMilitaryMasion> {
  u32 soldierId{};
  void wire(auto& io) { io(soldierId); }
};

struct Packet_C2S_ExtraTrainMilitaryMasionCd
    : Request<Packet_C2S_ExtraTrainMilitaryMasionCd, 1801, struct Packet_S2C_ExtraTrainMilitaryMasionCd> {
  u32 soldierId{};
  u32 cards{};
  void wire(auto& io) { io(soldierId, cards); }
};

struct Packet_C2S_ExtraMilitaryMasionSkillLevelUp
    : Request<Packet_C2S_ExtraMilitaryMasionSkillLevelUp, 1802, struct Packet_S2C_ExtraMilitaryMasionSkillLevelUp> {
  u32 soldierId{};
  u32 skillPosition{};
  void wire(auto& io) { io(soldierId, skillPosition); }
};

struct Packet_C2S_ExtraMilitaryMasionSkillLevelUpSoldierAttr
    : Request<Packet_C2S_ExtraMilitaryMasionSkillLevelUpSoldierAttr, 1803,
              struct Packet_S2C_ExtraMilitaryMasionLevelUpSoldierAttr> {
  u32 first{};
  u32 second{};
  u32 materialId{};
  void wire(auto& io) { io(first, second, materialId); }
};

struct Packet_C2S_ExtraMilitaryMasionResetSkill
    : Request<Packet_C2S_ExtraMilitaryMasionResetSkill, 1804, struct Packet_S2C_ExtraMilitaryMasionResetSkill> {
  u32 soldierId{};
  void wire(auto& io) { io(soldierId); }
};

BARE_QUICK(Packet_C2S_ExtraMilitaryMasionDispatchList, 1806);

// The tasks are asked for with it. Until they come, nobody knows who is away.
struct Packet_C2S_ExtraMilitaryMasionDispatch
    : Request<Packet_C2S_ExtraMilitaryMasionDispatch, 1807, struct Packet_S2C_ExtraMilitaryMasionDispatchList> {
  u32 taskId{};
  std::array<u32, 4> generalIds{};
  void wire(auto& io) { io(taskId, generalIds); }
};

struct Packet_C2S_ExtraMilitaryMasionCallbackDispatch : Request<Packet_C2S_ExtraMilitaryMasionCallbackDispatch, 1808,
                                                                struct Packet_S2C_ExtraMilitaryMasionCallbackDispatch> {
  u32 taskId{};
  void wire(auto& io) { io(taskId); }
};

struct Packet_C2S_ExtraMilitaryMasionRewardDispatch
    : Request<Packet_C2S_ExtraMilitaryMasionRewardDispatch, 1809, struct Packet_S2C_ExtraMilitaryMasionRewardDispatch> {
  u32 taskId{};
  u32 rewardMultiple{};
  void wire(auto& io) { io(taskId, rewardMultiple); }
};

struct Packet_C2S_ExtraMilitaryMasionGeneralDown
    : Request<Packet_C2S_ExtraMilitaryMasionGeneralDown, 1810, struct Packet_S2C_ExtraMilitaryMasionGeneralDown> {
  u32 generalId{};
  void wire(auto& io) { io(generalId); }
};

BARE(Packet_C2S_ExtraMilitaryMasionDispatchOneKey, 1811, struct Packet_S2C_ExtraMilitaryMasionDispatchList);

struct Packet_C2S_ExtraMilitaryMasionRewardDispatchOneKey
    : Request<Packet_C2S_ExtraMilitaryMasionRewardDispatchOneKey, 1812,
              struct Packet_S2C_ExtraMilitaryMasionRewardDiapatchOneKey> {
  u32 rewardMultiple{};
  void wire(auto& io) { io(rewardMultiple); }
};

struct Packet_C2S_ExtraTrainMilitaryMasionUnlockCd
    : Request<Packet_C2S_ExtraTrainMilitaryMasionUnlockCd, 1813, struct Packet_S2C_ExtraTrainMilitaryMasionUnlockCd> {
  u32 soldierId{};
  u32 cards{};
  void wire(auto& io) { io(soldierId, cards); }
};

struct Packet_C2S_ExtraTrainMilitaryMasionWish
    : Request<Packet_C2S_ExtraTrainMilitaryMasionWish, 1814, struct Packet_S2C_ExtraMilitaryMasionRewardWish> {
  u32 reserved{1};
  u32 materialId{};
  void wire(auto& io) { io(reserved, materialId); }
};

BARE_NEW_OFFER(Packet_C2S_ExtraTrainMilitaryMasionFluhsTask, 1815, struct Packet_S2C_ExtraMilitaryMasionDispatchList);

struct Packet_C2S_ExtraMilitaryMansionGeneralReset
    : Request<Packet_C2S_ExtraMilitaryMansionGeneralReset, 1819, struct Packet_S2C_ExtraMilitaryMasionMaterialReset> {
  u32 soldierId{};
  void wire(auto& io) { io(soldierId); }
};

}  // namespace Protocol

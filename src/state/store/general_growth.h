#pragma once

#include "state/store/rows.h"

namespace Protocol {
struct Packet_S2C_ExchangeJadeInfo;
struct Packet_S2C_ExchangeJadeOrange;
struct Packet_S2C_ExclusvieWeaponInfo;
struct Packet_S2C_ExclusvieWeaponResourse;
struct Packet_S2C_GeneralAllAttri;
struct Packet_S2C_GeneralAppointStageCd;
struct Packet_S2C_GeneralAppointStageDown;
struct Packet_S2C_GeneralAppointStageUp;
struct Packet_S2C_GeneralAppointStageUpgrade;
struct Packet_S2C_GeneralAppointmentStage;
struct Packet_S2C_GeneralEpiphanyInfo;
struct Packet_S2C_GeneralExtraSoldierACTIVESkin;
struct Packet_S2C_GeneralExtraSoldierAllSkinsInfo;
struct Packet_S2C_GeneralExtraSoldierSkinsInfo;
struct Packet_S2C_GeneralLimitSoldierNum;
struct Packet_S2C_GeneralSetSoldierLock;
struct Packet_S2C_GeneralSkillLevelUp;
struct Packet_S2C_GeneralSoulBattle;
struct Packet_S2C_GeneralSoulEquipInfo;
struct Packet_S2C_GeneralSoulInfo;
struct Packet_S2C_LoadRewardGeneralInfo;
struct Packet_S2C_LoadRewardGeneralResourceInfo;
struct Packet_S2C_RebuildGeneral;
struct Packet_S2C_RebuildGeneralByItem;
struct Packet_S2C_RebuildGeneralInfo;
struct Packet_S2C_ReinforcedSoldier;
struct Packet_S2C_ReinforcedSoldierInfo;
struct Packet_S2C_RewardGeneral;
struct Packet_S2C_RsetEpiphqnyMaterial;
struct Packet_S2C_SkillCardInfo;
struct Packet_S2C_SoldierSkinsChestUse;
}  // namespace Protocol

// clang-format off
#define GENERAL_GROWTH_MEMBERS(M) \
  M(g_RewardGeneralInfo,             {},   kept,  Protocol::Packet_S2C_LoadRewardGeneralInfo) \
  M(g_RewardGeneral,                 {},   kept,  Protocol::Packet_S2C_RewardGeneral) \
  M(g_RewardGeneralResourceInfo,     {},   kept,  Protocol::Packet_S2C_LoadRewardGeneralResourceInfo) \
  M(s_rebuildGeneralInfo,            {},   kept,  Protocol::Packet_S2C_RebuildGeneralInfo) \
  M(s_rebuildGeneral,                {},   kept,  Protocol::Packet_S2C_RebuildGeneral) \
  M(s_rebuildGeneralByItem,          {},   kept,  Protocol::Packet_S2C_RebuildGeneralByItem) \
  M(g_reinforcedMenu,                true, kept,  u8) \
  M(curEpiphqnyQualityType,          1,    kept,  i32) \
  M(epiphanyInfo,                    {},   kept,  Protocol::Packet_S2C_GeneralEpiphanyInfo) \
  M(s_jadeInfo,                      {},   kept,  Protocol::Packet_S2C_ExchangeJadeInfo) \
  M(s_jadeOrange,                    {},   kept,  Protocol::Packet_S2C_ExchangeJadeOrange) \
  M(allReinforcedSoliderInfo,        {},   kept,  Protocol::Packet_S2C_ReinforcedSoldierInfo) \
  M(reinforcedSolider,               {},   kept,  Protocol::Packet_S2C_ReinforcedSoldier) \
  M(reinforcedSoliderInfo,           {},   kept,  std::vector<i32>) \
  M(generalReinforcedSoliderInfo,    {},   kept,  std::map<i32, std::vector<i32>>) \
  M(generalSoulInfo,                 {},   kept,  Protocol::Packet_S2C_GeneralSoulInfo) \
  M(preGeneralSoulInfo,              {},   kept,  Protocol::Packet_S2C_GeneralSoulInfo) \
  M(generalsoulBattle,               {},   kept,  Protocol::Packet_S2C_GeneralSoulBattle) \
  M(generalSoulEquipInfo,            {},   kept,  Protocol::Packet_S2C_GeneralSoulEquipInfo) \
  M(s_isLockAttri1,                  {},   kept,  u8) \
  M(s_isLockAttri2,                  {},   kept,  u8) \
  M(s_isLockAttri3,                  {},   kept,  u8) \
  M(s_lockAttriCount,                {},   kept,  i32) \
  M(s_generalSkillLevelUp,           {},   kept,  Protocol::Packet_S2C_GeneralSkillLevelUp) \
  M(s_skillCardInfo,                 {},   kept,  Protocol::Packet_S2C_SkillCardInfo) \
  M(s_generalLimitSoldierNum,        {},   kept,  Protocol::Packet_S2C_GeneralLimitSoldierNum) \
  M(s_generalExtraSoldierSkinsInfo,  {},   kept,  Protocol::Packet_S2C_GeneralExtraSoldierSkinsInfo) \
  M(s_generalExtraSoldierAllSkins,   {},   kept,  Protocol::Packet_S2C_GeneralExtraSoldierAllSkinsInfo) \
  M(s_generalExtraSoldierActiveSkin, {},   kept,  Protocol::Packet_S2C_GeneralExtraSoldierACTIVESkin) \
  M(s_generalExtraSetSoldierLock,    {},   kept,  Protocol::Packet_S2C_GeneralSetSoldierLock) \
  M(s_soldierSkinsChestUse,          {},   kept,  Protocol::Packet_S2C_SoldierSkinsChestUse) \
  M(s_generalAllAttri,               {},   kept,  Protocol::Packet_S2C_GeneralAllAttri) \
  M(s_RsetEpiphqnyMaterial,          {},   kept,  Protocol::Packet_S2C_RsetEpiphqnyMaterial) \
  M(s_generalAppointmentStage,       {},   kept,  Protocol::Packet_S2C_GeneralAppointmentStage) \
  M(s_generalAppointStageUp,         {},   kept,  Protocol::Packet_S2C_GeneralAppointStageUp) \
  M(s_generalAppointStageUpgrade,    {},   kept,  Protocol::Packet_S2C_GeneralAppointStageUpgrade) \
  M(s_generalAppointStageDown,       {},   kept,  Protocol::Packet_S2C_GeneralAppointStageDown) \
  M(s_generalAppointStageCd,         {},   kept,  Protocol::Packet_S2C_GeneralAppointStageCd) \
  M(s_exWeaponInfo,                  {},   kept,  Protocol::Packet_S2C_ExclusvieWeaponInfo) \
  M(s_exWeaponMaterial,              {},   kept,  Protocol::Packet_S2C_ExclusvieWeaponResourse) \
  M(s_tokenGenerals,                 {},   kept,  std::vector<i32>)
// clang-format on

// What makes a general stronger: souls, skills, skins, stages and weapons of his own.
struct GeneralGrowthStore {
  GENERAL_GROWTH_MEMBERS(DECLARE_MEMBER)
};

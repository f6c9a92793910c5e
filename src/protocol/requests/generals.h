#pragma once

// Requests about recruiting, training and improving generals; the tavern; souls and skins.

#include "protocol/wire.h"

namespace Protocol {

BARE_QUICK(Packet_C2S_AllGeneralInfo, 184);

struct Packet_C2S_RebuildSoldier : NewOffer<Packet_C2S_RebuildSoldier, 185, struct Packet_S2C_RebuildSoldierIds> {
  u32 generalId{};
  void wire(auto& io) { io(generalId); }
};

struct Packet_C2S_RebuildSoldier_Res : Request<Packet_C2S_RebuildSoldier_Res, 186, struct Packet_S2C_RebuildRes> {
  u32 generalId{};
  u8 reserved{};
  void wire(auto& io) { io(generalId, reserved); }
};

struct Packet_C2S_TransferSoldier : Request<Packet_C2S_TransferSoldier, 187, struct Packet_S2C_TransferRes> {
  u32 generalId{};
  void wire(auto& io) { io(generalId); }
};

// Kind 0 is the ordinary reincarnation. Only a real server can confirm that it reads a kind.
struct Packet_C2S_Reincarnation : Request<Packet_C2S_Reincarnation, 188, struct Packet_S2C_ReincarnationRes> {
  u32 generalId{};
  u8 reincarnationKind{};
  void wire(auto& io) { io(generalId, reincarnationKind); }
};

BARE_QUICK(Packet_C2S_GetRecruitGeneral_Ids, 189, struct Packet_S2C_CruiteGeneralIds);

struct Packet_C2S_RecruitGeneral : Request<Packet_C2S_RecruitGeneral, 190> {
  u32 generalId{};
  void wire(auto& io) { io(generalId); }
};

struct Packet_C2S_DismissGeneral : Request<Packet_C2S_DismissGeneral, 191> {
  u32 generalId{};
  void wire(auto& io) { io(generalId); }
};

struct Packet_C2S_GeneralInfos : Quick<Packet_C2S_GeneralInfos, 192, struct Packet_S2C_GeneralInfo> {
  u32 generalId{};
  void wire(auto& io) { io(generalId); }
};

struct Packet_C2S_SetGenaralBattleSoldier
    : Request<Packet_C2S_SetGenaralBattleSoldier, 193, struct Packet_S2C_UpdateGeneralInfo> {
  u32 generalId{};
  u32 soldierId{};
  void wire(auto& io) { io(generalId, soldierId); }
};

struct Packet_C2S_AddTrainGeneral : Request<Packet_C2S_AddTrainGeneral, 195> {
  u32 generalId{};
  u8 kind{};
  u8 intensity{};
  u8 timeType{};
  void wire(auto& io) { io(generalId, kind, intensity, timeType); }
};

struct Packet_C2S_OverGeneralTrain : Request<Packet_C2S_OverGeneralTrain, 196> {
  u32 generalId{};
  u8 kind{};
  void wire(auto& io) { io(generalId, kind); }
};

struct Packet_C2S_SuddenFlight : Request<Packet_C2S_SuddenFlight, 197, struct Packet_S2C_SuddlenRes> {
  u32 generalId{};
  u8 navy{};
  u8 gold{};
  u32 levels{};
  void wire(auto& io) { io(generalId, navy, gold, levels); }
};

struct Packet_C2S_AddTrainSolt : NewOffer<Packet_C2S_AddTrainSolt, 198, struct Packet_S2C_AddTrainSoltRes> {
  u8 count{1};
  void wire(auto& io) { io(count); }
};

struct Packet_C2S_SetMainGeneral : Request<Packet_C2S_SetMainGeneral, 199, struct Packet_S2C_SetMainGeneral> {
  u32 generalId{};
  void wire(auto& io) { io(generalId); }
};

BARE(Packet_C2S_AddGeneralNums, 200, struct Packet_S2C_AddGeneralNums);

struct Packet_C2S_GeneralEpiphanyInfo
    : Quick<Packet_C2S_GeneralEpiphanyInfo, 201, struct Packet_S2C_GeneralEpiphanyInfo> {
  u32 generalId{};
  void wire(auto& io) { io(generalId); }
};

struct Packet_C2S_GeneralEatFood : Request<Packet_C2S_GeneralEatFood, 202, struct Packet_S2C_GeneralEatFood> {
  u32 generalId{};
  u32 foodKind{};
  void wire(auto& io) { io(generalId, foodKind); }
};

struct Packet_C2S_GeneralEpiphany : Request<Packet_C2S_GeneralEpiphany, 203, struct Packet_S2C_GeneralEpiphany> {
  u32 generalId{};
  void wire(auto& io) { io(generalId); }
};

// Draw kinds 1 to 3; `multiple` is 0 for one draw, 1 for many. Only a real server can confirm these.
struct Packet_C2S_AppointItem : NewOffer<Packet_C2S_AppointItem, 210, struct Packet_S2C_AppointItem_Result> {
  u32 drawKind{};
  u32 multiple{};
  void wire(auto& io) { io(drawKind, multiple); }
};

BARE_QUICK(Packet_C2S_LoadAppointInfo, 211, struct Packet_S2C_LoadAppointInfo);

struct Packet_C2S_StoreReward : Request<Packet_C2S_StoreReward, 214> {
  u32 generalId{};
  u32 count{1};
  void wire(auto& io) { io(generalId, count); }
};

BARE_QUICK(Packet_C2S_LoadRewardResourceInfo, 220, struct Packet_S2C_LoadRewardGeneralResourceInfo);

struct Packet_C2S_LoadRewardGeneralInfo
    : Quick<Packet_C2S_LoadRewardGeneralInfo, 221, struct Packet_S2C_LoadRewardGeneralInfo> {
  u32 generalId{};
  void wire(auto& io) { io(generalId); }
};

struct Packet_C2S_RewardGeneral : Request<Packet_C2S_RewardGeneral, 222, struct Packet_S2C_RewardGeneral> {
  u32 generalId{};
  u32 kind{};
  void wire(auto& io) { io(generalId, kind); }
};

struct Packet_C2S_ReinforcedSoldier : Request<Packet_C2S_ReinforcedSoldier, 228, struct Packet_S2C_ReinforcedSoldier> {
  u32 generalId{};
  u32 baseSoldierId{};
  void wire(auto& io) { io(generalId, baseSoldierId); }
};

struct Packet_C2S_ReinforcedSoldierInfo
    : Quick<Packet_C2S_ReinforcedSoldierInfo, 229, struct Packet_S2C_ReinforcedSoldierInfo> {
  u32 generalId{};
  void wire(auto& io) { io(generalId); }
};

struct Packet_C2S_RebuildGeneral : Request<Packet_C2S_RebuildGeneral, 233, struct Packet_S2C_RebuildGeneral> {
  u32 generalId{};
  void wire(auto& io) { io(generalId); }
};

BARE_QUICK(Packet_C2S_RebuildGeneralInfo, 234);

struct Packet_C2S_GeneralBattleDemo : Quick<Packet_C2S_GeneralBattleDemo, 236, struct Packet_S2C_BattleRes> {
  u32 generalId{};
  u32 demonstrationLevel{};
  void wire(auto& io) { io(generalId, demonstrationLevel); }
};

struct Packet_C2S_GeneralSkillLevelUp : NewOffer<Packet_C2S_GeneralSkillLevelUp, 237> {
  u32 generalId{};
  u8 cardKind{};
  void wire(auto& io) { io(generalId, cardKind); }
};

struct Packet_C2S_GeneralLimitSoldierNum
    : Request<Packet_C2S_GeneralLimitSoldierNum, 238, struct Packet_S2C_GeneralLimitSoldierNum> {
  u32 generalId{};
  i32 limit{};
  void wire(auto& io) { io(generalId, limit); }
};

struct Packet_C2S_RebuildGeneralByItem
    : Request<Packet_C2S_RebuildGeneralByItem, 240, struct Packet_S2C_RebuildGeneralByItem> {
  u32 itemId{};
  u32 generalId{};
  void wire(auto& io) { io(itemId, generalId); }
};

struct Packet_C2S_SwornConditionInfo : Quick<Packet_C2S_SwornConditionInfo, 241> {
  u32 generalId{};
  void wire(auto& io) { io(generalId); }
};

struct Packet_C2S_ONEKEY_Reincarnation
    : Request<Packet_C2S_ONEKEY_Reincarnation, 243, struct Packet_S2C_OneKeyReincarnationReturn> {
  u32 generalId{};
  u32 targetCount{};
  void wire(auto& io) { io(generalId, targetCount); }
};

BARE(Packet_C2S_Talk2Npc, 420, struct Packet_S2C_TavernTalkRes);
BARE_QUICK(Packet_C2S_loadTavernInfo, 421);
BARE_NEW_OFFER(Packet_C2S_lookForOtherCity, 422);

struct Packet_C2S_TavernTalkWithNpc : Request<Packet_C2S_TavernTalkWithNpc, 423> {
  u8 visitorKind{};
  u32 visitorId{};
  void wire(auto& io) { io(visitorKind, visitorId); }
};

BARE_NEW_OFFER(Packet_C2S_InviteForDrink, 424);

struct Packet_C2S_TavernAllocatePoints : Request<Packet_C2S_TavernAllocatePoints, 425> {
  u32 generalId{};
  u32 npcId{};
  u8 npcKind{};
  void wire(auto& io) { io(generalId, npcId, npcKind); }
};

struct Packet_C2S_TavernAttriAdd : Request<Packet_C2S_TavernAttriAdd, 427, struct Packet_S2C_TavernAttriAdd> {
  u32 generalId{};
  u32 pointKind{};
  u32 amount{};
  void wire(auto& io) { io(generalId, pointKind, amount); }
};

BARE(Packet_C2S_TavernRequestImmortal, 428);
BARE_QUICK(Packet_C2S_GeneralSoulInfo, 669, struct Packet_S2C_GeneralSoulInfo);
BARE(Packet_C2S_GeneralSoulLock, 670, struct Packet_S2C_GeneralSoulInfo);

struct Packet_C2S_GeneralSoulEquipInfo : Quick<Packet_C2S_GeneralSoulEquipInfo, 672> {
  u32 generalId{};
  void wire(auto& io) { io(generalId); }
};

struct Packet_C2S_GeneralSoulLevelUp
    : Request<Packet_C2S_GeneralSoulLevelUp, 673, struct Packet_S2C_GeneralSoulEquipInfo> {
  u32 amount{};
  void wire(auto& io) { io(amount); }
};

struct Packet_C2S_GeneralSoulReset : Request<Packet_C2S_GeneralSoulReset, 674, struct Packet_S2C_GeneralSoulEquipInfo> {
  u32 resetCode{};
  void wire(auto& io) { io(resetCode); }
};

BARE_QUICK(Packet_C2S_GeneralUsedInfo, 1609);

struct Packet_C2S_GeneralEvaluateAdd
    : Request<Packet_C2S_GeneralEvaluateAdd, 1610, struct Packet_S2C_GeneralEvaluateAdd> {
  i32 generalId{};
  i32 evaluateId{};
  void wire(auto& io) { io(generalId, evaluateId); }
};

struct Packet_C2S_GeneralEvaluateInfo : Quick<Packet_C2S_GeneralEvaluateInfo, 1611> {
  i32 generalId{};
  void wire(auto& io) { io(generalId); }
};

struct Packet_C2S_FormationEvaluate
    : Request<Packet_C2S_FormationEvaluate, 1612, struct Packet_S2C_FormationEvaluateBack> {
  u32 formationId{};
  Str<180> text;
  void wire(auto& io) { io(formationId, text); }
};

// Praise costs nothing, and is given to several at once.
struct Packet_C2S_PraiseFormationEvaluate : Quick<Packet_C2S_PraiseFormationEvaluate, 1613> {
  u32 formationId{};
  i64 evaluationId{};
  void wire(auto& io) { io(formationId, evaluationId); }
};

struct Packet_C2S_RequestFormationEvaluate
    : Quick<Packet_C2S_RequestFormationEvaluate, 1614, struct Packet_S2C_FormationEvaluateRequestBack> {
  u32 formationId{};
  u32 start{};
  void wire(auto& io) { io(formationId, start); }
};

struct Packet_C2S_GeneralExtraSoldierSkinsInfo : Quick<Packet_C2S_GeneralExtraSoldierSkinsInfo, 1779> {
  u32 generalId{};
  void wire(auto& io) { io(generalId); }
};

struct Packet_C2S_SoldierSkinsChestUse
    : Request<Packet_C2S_SoldierSkinsChestUse, 1780, struct Packet_S2C_SoldierSkinsChestUse> {
  u32 uid{};
  u32 mode{};
  u32 generalId{};
  void wire(auto& io) { io(uid, mode, generalId); }
};

struct Packet_C2S_GeneralExtraSoldierActiveSkin : Request<Packet_C2S_GeneralExtraSoldierActiveSkin, 1781> {
  u32 generalId{};
  u32 skinSoldierId{};
  void wire(auto& io) { io(generalId, skinSoldierId); }
};

struct Packet_C2S_GeneralExtraSoldierUnActiveSkin : Request<Packet_C2S_GeneralExtraSoldierUnActiveSkin, 1782> {
  u32 generalId{};
  u32 skinSoldierId{};
  void wire(auto& io) { io(generalId, skinSoldierId); }
};

struct Packet_C2S_GeneralSetWeapon : Request<Packet_C2S_GeneralSetWeapon, 1783, struct Packet_S2C_GeneralSetWeapon> {
  u32 generalId{};
  u32 skillId{};
  u32 switchOff{};
  void wire(auto& io) { io(generalId, skillId, switchOff); }
};

struct Packet_C2S_GeneralSetSoldierLock
    : Request<Packet_C2S_GeneralSetSoldierLock, 1784, struct Packet_S2C_GeneralSetSoldierLock> {
  u32 generalId{};
  u32 soldierType{};
  u32 unlock{};
  void wire(auto& io) { io(generalId, soldierType, unlock); }
};

struct Packet_C2S_RsetEpiphqnyMaterial
    : Request<Packet_C2S_RsetEpiphqnyMaterial, 1786, struct Packet_S2C_RsetEpiphqnyMaterial> {
  u32 generalId{};
  u32 foodKind{};
  void wire(auto& io) { io(generalId, foodKind); }
};

struct Packet_C2S_TokenExchangeGeneral_Req
    : Request<Packet_C2S_TokenExchangeGeneral_Req, 1787, struct Packet_S2C_TokenExchangeGeneral_Ack> {
  u32 tokenId{};
  void wire(auto& io) { io(tokenId); }
};

struct Packet_C2S_TokenSell_Req : Request<Packet_C2S_TokenSell_Req, 1788, struct Packet_S2C_TokenSell_Ack> {
  u32 tokenId{};
  u32 amount{};
  void wire(auto& io) { io(tokenId, amount); }
};

BARE_QUICK(Packet_C2S_TokenExchangeHistory_Req, 1789);
BARE_QUICK(Packet_C2S_GeneralExtraAppointmentStageEntry, 1790);

struct Packet_C2S_GeneralAppointStageUp
    : Request<Packet_C2S_GeneralAppointStageUp, 1791, struct Packet_S2C_GeneralAppointStageUp> {
  u32 posType{};
  u32 posIndex{};
  u32 generalId{};
  void wire(auto& io) { io(posType, posIndex, generalId); }
};

struct Packet_C2S_GeneralAppointStageDown
    : Request<Packet_C2S_GeneralAppointStageDown, 1792, struct Packet_S2C_GeneralAppointStageDown> {
  u32 posType{};
  u32 posIndex{};
  void wire(auto& io) { io(posType, posIndex); }
};

BARE(Packet_C2S_GeneralAppointStageUpgrade, 1793, struct Packet_S2C_GeneralAppointStageUpgrade);

struct Packet_C2S_UseTokenBox_Req : Request<Packet_C2S_UseTokenBox_Req, 1794, struct Packet_S2C_UseTokenBox_Ack> {
  u32 uid{};
  u32 choiceIndex{};
  void wire(auto& io) { io(uid, choiceIndex); }
};

struct Packet_C2S_GeneralAppointStageCd
    : Request<Packet_C2S_GeneralAppointStageCd, 1805, struct Packet_S2C_GeneralAppointStageCd> {
  u32 posType{};
  u32 posIndex{};
  void wire(auto& io) { io(posType, posIndex); }
};

struct Packet_C2S_ExtraGeneralSkinUse
    : Request<Packet_C2S_ExtraGeneralSkinUse, 1817, struct Packet_S2C_ExtraGeneralSkinUse> {
  u32 skinId{};
  u32 generalId{};
  void wire(auto& io) { io(skinId, generalId); }
};

struct Packet_C2S_ExtraGeneralSkinList : Quick<Packet_C2S_ExtraGeneralSkinList, 1818> {
  u32 generalId{};
  void wire(auto& io) { io(generalId); }
};

struct Packet_C2S_GeneralExtraAttrCompositions : Quick<Packet_C2S_GeneralExtraAttrCompositions, 1820> {
  u32 generalId{};
  void wire(auto& io) { io(generalId); }
};

struct Packet_C2S_CrossBattle_UseItem
    : Request<Packet_C2S_CrossBattle_UseItem, 1859, struct Packet_S2C_CrossBattle_UseItem> {
  u32 specialGeneralId{};
  void wire(auto& io) { io(specialGeneralId); }
};

struct Packet_C2S_CrossBattle_UsePellet
    : Request<Packet_C2S_CrossBattle_UsePellet, 1860, struct Packet_S2C_CrossBattle_UsePellet> {
  u32 generalId{};
  void wire(auto& io) { io(generalId); }
};

}  // namespace Protocol

#pragma once

// Requests about guilds and their battles for areas.

#include "protocol/wire.h"

namespace Protocol {

struct Packet_C2S_RequestJoinOrQuitMutilBattle : Request<Packet_C2S_RequestJoinOrQuitMutilBattle, 246> {
  u8 action{};
  u32 guildId{};
  u32 areaId{};
  u8 hour{};
  u8 minute{};
  void wire(auto& io) { io(action, guildId, areaId, hour, minute); }
};

struct Packet_C2S_RequestMutiBattle_PVP
    : Request<Packet_C2S_RequestMutiBattle_PVP, 247, struct Packet_S2C_BattleApplyRes> {
  u32 areaId{};
  void wire(auto& io) { io(areaId); }
};

struct Packet_C2S_RequestMutiBattleAdd
    : Request<Packet_C2S_RequestMutiBattleAdd, 250, struct Packet_S2C_MutiBattlerPVPAddRep> {
  u32 battleId{};
  void wire(auto& io) { io(battleId); }
};

struct Packet_C2S_RequestMutiBattleExit : Request<Packet_C2S_RequestMutiBattleExit, 251> {
  u32 battleId{};
  void wire(auto& io) { io(battleId); }
};

struct Packet_C2S_RequestMutiBattleInspire
    : Request<Packet_C2S_RequestMutiBattleInspire, 253, struct Packet_S2C_MutiBattleInspire> {
  u32 battleId{};
  u8 kind{};
  void wire(auto& io) { io(battleId, kind); }
};

struct Packet_C2S_SetMutilBattleLimit : Quick<Packet_C2S_SetMutilBattleLimit, 262> {
  u32 guildId{};
  u32 levelLimit{};
  u32 positionId{};
  void wire(auto& io) { io(guildId, levelLimit, positionId); }
};

struct Packet_C2S_RemoveMemberFromMutilBattle
    : Request<Packet_C2S_RemoveMemberFromMutilBattle, 263, struct Packet_S2C_DelMemberMutiBattle> {
  u64 playerId{};
  u32 guildId{};
  u32 areaId{};
  u8 hour{};
  u8 minute{};
  void wire(auto& io) { io(playerId, guildId, areaId, hour, minute); }
};

struct Packet_C2S_LoadAllMemberInfoFromMutilBattle : Quick<Packet_C2S_LoadAllMemberInfoFromMutilBattle, 264> {
  u32 guildId{};
  u32 areaId{};
  u8 hour{};
  u8 minute{};
  void wire(auto& io) { io(guildId, areaId, hour, minute); }
};

struct Packet_C2S_LoadSingleMemberFromMutilBattle : Quick<Packet_C2S_LoadSingleMemberFromMutilBattle, 265> {
  u64 playerId{};
  u32 guildId{};
  u32 areaId{};
  u8 hour{};
  u8 minute{};
  void wire(auto& io) { io(playerId, guildId, areaId, hour, minute); }
};

struct Packet_C2S_GetMutiBattleLimit : Quick<Packet_C2S_GetMutiBattleLimit, 266, struct Packet_S2C_GetMutiBattleLimit> {
  u32 guildId{};
  void wire(auto& io) { io(guildId); }
};

BARE_QUICK(Packet_C2S_LoadAllCropsMemberId, 270);
BARE_QUICK(Packet_C2S_LoadAllCropsApplyMemberId, 271);

struct Packet_C2S_LoadCropsInfoPerPage
    : Quick<Packet_C2S_LoadCropsInfoPerPage, 272, struct Packet_S2C_LoadCropsInfoPerPageEnd> {
  std::vector<u32> guildIds;
  void wire(auto& io) { io(list32(guildIds)); }
};

struct Packet_C2S_LoadCropsMemberInfoPerPage
    : Quick<Packet_C2S_LoadCropsMemberInfoPerPage, 273, struct Packet_S2C_LoadCropsMemberInfoPerPage> {
  std::vector<u64> memberIds;
  void wire(auto& io) { io(list32(memberIds)); }
};

struct Packet_C2S_LoadCropsApplyMemberInfoPerPage : Quick<Packet_C2S_LoadCropsApplyMemberInfoPerPage, 274> {
  std::vector<u64> applicantIds;
  void wire(auto& io) { io(list32(applicantIds)); }
};

struct Packet_C2S_LoadCropsTechnology
    : Quick<Packet_C2S_LoadCropsTechnology, 275, struct Packet_S2C_LoadCropsTechnology> {
  u32 guildId{};
  void wire(auto& io) { io(guildId); }
};

struct Packet_C2S_DeclareMessage : Request<Packet_C2S_DeclareMessage, 276> {
  Str<108> declaration;
  void wire(auto& io) { io(declaration); }
};

struct Packet_C2S_ApplyJoinCrops : Request<Packet_C2S_ApplyJoinCrops, 277, struct Packet_S2C_LoadCropsPersonInfo> {
  u32 guildId{};
  void wire(auto& io) { io(guildId); }
};

struct Packet_C2S_CreateCrops : Request<Packet_C2S_CreateCrops, 278, struct Packet_S2C_CreateCrops> {
  Str<30> name;
  Str<108> declaration;
  void wire(auto& io) { io(name, declaration); }
};

BARE(Packet_C2S_ExitCrops, 279);

struct Packet_C2S_UpdateBoardMessage : Quick<Packet_C2S_UpdateBoardMessage, 280> {
  Str<135> boardMessage;
  void wire(auto& io) { io(boardMessage); }
};

struct Packet_C2S_FireMember : Request<Packet_C2S_FireMember, 281, struct Packet_S2C_FireMember> {
  u64 memberId{};
  void wire(auto& io) { io(memberId); }
};

struct Packet_C2S_TransferCropsPosition
    : Request<Packet_C2S_TransferCropsPosition, 282, struct Packet_S2C_TransferCropsPosition> {
  u64 memberId{};
  void wire(auto& io) { io(memberId); }
};

struct Packet_C2S_AdvancePosition : Request<Packet_C2S_AdvancePosition, 283, struct Packet_S2C_AdvancePosition> {
  u32 guildId{};
  u64 memberId{};
  void wire(auto& io) { io(guildId, memberId); }
};

struct Packet_C2S_Contribute : Request<Packet_C2S_Contribute, 284, struct Packet_S2C_Contribute> {
  u32 technologyId{};
  u32 technologyLevel{};
  u32 silver{};
  void wire(auto& io) { io(technologyId, technologyLevel, silver); }
};

struct Packet_C2S_DefaultContribute : Request<Packet_C2S_DefaultContribute, 285, struct Packet_S2C_DefaultContribute> {
  u32 technologyId{};
  void wire(auto& io) { io(technologyId); }
};

struct Packet_C2S_ConfirmApply : Request<Packet_C2S_ConfirmApply, 286, struct Packet_S2C_ConfirmApply> {
  u64 applicantId{};
  void wire(auto& io) { io(applicantId); }
};

struct Packet_C2S_RefuseApply : Request<Packet_C2S_RefuseApply, 287, struct Packet_S2C_RefuseApply> {
  u64 applicantId{};
  void wire(auto& io) { io(applicantId); }
};

BARE(Packet_C2S_ApplyExitCrops, 288, struct Packet_S2C_ApplyExitCrops);
// Tells what he has given today.
BARE_QUICK(Packet_C2S_PerDayContribute, 289, struct Packet_S2C_PerDayContribute);
BARE_QUICK(Packet_C2S_LoadCrops, 290);
BARE(Packet_C2S_CancelDisbadnCrops, 291);

struct Packet_C2S_CropsAutoJionSetting
    : Quick<Packet_C2S_CropsAutoJionSetting, 293, struct Packet_S2C_CropsAutoJionSetting> {
  Str<210> setting;
  void wire(auto& io) { io(setting); }
};

BARE(Packet_C2S_Crops_reward_gain, 294, struct Packet_S2C_CropsRewardStatus);
BARE_QUICK(Packet_C2S_Crops_reward_status, 295, struct Packet_S2C_CropsRewardStatus);
BARE(Packet_C2S_Crops_reward_gain_by_member, 296);

struct Packet_C2S_HasJoinedMutiBattle : Quick<Packet_C2S_HasJoinedMutiBattle, 297> {
  u32 guildId{};
  u32 areaId{};
  u8 hour{};
  u8 minute{};
  void wire(auto& io) { io(guildId, areaId, hour, minute); }
};

BARE_QUICK(Packet_C2S_GetCropsName, 298);

struct Packet_C2S_GoldContribute : Request<Packet_C2S_GoldContribute, 303> {
  u32 technologyId{};
  u32 gold{};
  void wire(auto& io) { io(technologyId, gold); }
};

}  // namespace Protocol

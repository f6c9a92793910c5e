#pragma once

// Requests about ranks, medals, talents, portraits and titles.

#include "protocol/wire.h"

namespace Protocol {

struct Packet_C2S_LoadRankInfo : Quick<Packet_C2S_LoadRankInfo, 429> {
  u8 kind{};
  u8 page{};
  void wire(auto& io) { io(kind, page); }
};

BARE_QUICK(Packet_C2S_LoadRankPowerSelfInfo, 430);
BARE_QUICK(Packet_C2S_LoadRankPowerProress, 431, struct Packet_S2C_RankPowerProgress);
BARE_QUICK(Packet_C2S_LoadMedalInfo, 529, struct Packet_S2C_MedalInfo);

struct Packet_C2S_HandleMedal : Request<Packet_C2S_HandleMedal, 530, struct Packet_S2C_HandleMedal> {
  u32 medalId{};
  u32 slot{};
  void wire(auto& io) { io(medalId, slot); }
};

struct Packet_C2S_MedalCombine : Request<Packet_C2S_MedalCombine, 531, struct Packet_S2C_MedalCombine> {
  u16 firstMedalId{};
  u16 secondMedalId{};
  void wire(auto& io) { io(firstMedalId, secondMedalId); }
};

struct Packet_C2S_MedalIntensify : NewOffer<Packet_C2S_MedalIntensify, 532, struct Packet_S2C_MedalIntensify> {
  u16 medalId{};
  u8 payGold{};
  u16 count{1};
  void wire(auto& io) { io(medalId, payGold, count); }
};

struct Packet_C2S_BuyMedal : Request<Packet_C2S_BuyMedal, 533, struct Packet_S2C_BuyMedal> {
  u16 medalId{};
  void wire(auto& io) { io(medalId); }
};

BARE(Packet_C2S_BuyMedalPos, 534, struct Packet_S2C_BuyMedalPos);

struct Packet_C2S_MedalRebuild : Request<Packet_C2S_MedalRebuild, 535, struct Packet_S2C_MedalRebuild> {
  u16 medalId{};
  void wire(auto& io) { io(medalId); }
};

BARE_QUICK(Packet_C2S_MasterLoadAllInfo, 1429, struct Packet_S2C_LoadMasterInfo);

struct Packet_C2S_AllocMasterSkill : Request<Packet_C2S_AllocMasterSkill, 1430> {
  u8 pageId{};
  u16 talentKey{};
  void wire(auto& io) { io(pageId, talentKey); }
};

struct Packet_C2S_ResetMasterSkill : Request<Packet_C2S_ResetMasterSkill, 1431> {
  u8 pageId{};
  u8 resetChildren{};
  u8 resetWives{};
  void wire(auto& io) { io(pageId, resetChildren, resetWives); }
};

BARE_QUICK(Packet_C2S_MasterLoadExp, 1432);
BARE_QUICK(Packet_C2S_MasterLoadOtherSkill, 1433);
BARE_QUICK(Packet_C2S_MasterLoadHeadPortrait, 1434);

struct Packet_C2S_SetMasterHeadPortrait
    : Request<Packet_C2S_SetMasterHeadPortrait, 1435, struct Packet_S2C_SendMasterImg> {
  u16 portraitType{};
  u16 portraitId{};
  void wire(auto& io) { io(portraitType, portraitId); }
};

BARE_QUICK(Packet_C2S_MasterTitleInfo, 1436, struct Packet_S2C_MasterTitleInfo);

struct Packet_C2S_MasterTitleSelect : Request<Packet_C2S_MasterTitleSelect, 1437> {
  u32 titleKind{};
  void wire(auto& io) { io(titleKind); }
};

struct Packet_C2S_MasterBuyHeadPortrait
    : Request<Packet_C2S_MasterBuyHeadPortrait, 1438, struct Packet_S2C_MasterImgBuy> {
  u32 portraitIdent{};
  void wire(auto& io) { io(portraitIdent); }
};

struct Packet_C2S_MasterAllocTaolue : Request<Packet_C2S_MasterAllocTaolue, 1439> {
  u32 talentId{};
  void wire(auto& io) { io(talentId); }
};

struct Packet_C2S_MasterSelectTaolueSkill
    : Request<Packet_C2S_MasterSelectTaolueSkill, 1440, struct Packet_S2C_MasterSelectTaolueSkill> {
  u32 talentId{};
  void wire(auto& io) { io(talentId); }
};

struct Packet_C2S_MasterHeadChest : Request<Packet_C2S_MasterHeadChest, 1441> {
  u32 uid{};
  u32 chosenEntry{};
  void wire(auto& io) { io(uid, chosenEntry); }
};

BARE_QUICK(Packet_C2S_AskChestMasterHeadList, 1442, struct Packet_S2C_MasterHeadpicChestList);

}  // namespace Protocol

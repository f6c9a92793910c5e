#pragma once

// Requests about the war for the world's cities.

#include "protocol/wire.h"

namespace Protocol {

BARE_QUICK(Packet_C2S_WorldMapEnter, 1039);

struct Packet_C2S_WorldCityMasterChoose
    : Request<Packet_C2S_WorldCityMasterChoose, 1040, struct Packet_S2C_WorldCityMasterChoose> {
  u32 side{};
  void wire(auto& io) { io(side); }
};

struct Packet_C2S_WorldCityBaseCreate
    : Request<Packet_C2S_WorldCityBaseCreate, 1041, struct Packet_S2C_WorldCityCommonBaseCreate> {
  u32 cityId{};
  void wire(auto& io) { io(cityId); }
};

struct Packet_C2S_WorldCityArmyCreate
    : Request<Packet_C2S_WorldCityArmyCreate, 1042, struct Packet_S2C_WorldCityArmyCreate> {
  u32 cityId{};
  u32 generalId{};
  void wire(auto& io) { io(cityId, generalId); }
};

struct Packet_C2S_WorldCityBaseOccupy : Request<Packet_C2S_WorldCityBaseOccupy, 1043, struct Packet_S2C_BattleRes> {
  u32 cityId{};
  u32 resourcePointId{};
  void wire(auto& io) { io(cityId, resourcePointId); }
};

struct Packet_C2S_WorldCityBaseDrop
    : Request<Packet_C2S_WorldCityBaseDrop, 1044, struct Packet_S2C_WorldCityDropBaseNotify> {
  u32 cityId{};
  void wire(auto& io) { io(cityId); }
};

// Several armies are sent off at once.
struct Packet_C2S_WorldCityDispatchArmy : Quick<Packet_C2S_WorldCityDispatchArmy, 1045> {
  u64 reserved{};
  u32 generalId{};
  u16 pathCount{};
  std::array<u16, 256> pathCityIds{};
  void wire(auto& io) { io(reserved, generalId, pathCount, pathCityIds); }
};

struct Packet_C2S_WorldCityBattleApply
    : Request<Packet_C2S_WorldCityBattleApply, 1046, struct Packet_S2C_WorldCityBattleApply> {
  u32 cityId{};
  u32 paid{};
  void wire(auto& io) { io(cityId, paid); }
};

struct Packet_C2S_WorldCityDispatchCancel
    : Quick<Packet_C2S_WorldCityDispatchCancel, 1047, struct Packet_S2C_WorldCityArmyMove> {
  u64 reserved{};
  u32 generalId{};
  void wire(auto& io) { io(reserved, generalId); }
};

BARE_QUICK(Packet_C2S_WorldCityBaseInfo, 1048, struct Packet_S2C_WorldCityBaseInfo);
BARE_QUICK(Packet_C2S_WorldCityArmyInfo, 1049, struct Packet_S2C_WorldCityArmyInfo);
BARE_QUICK(Packet_C2S_WorldCityFieldInfo, 1050);

struct Packet_C2S_WorldCityBuyArmyStatus
    : Request<Packet_C2S_WorldCityBuyArmyStatus, 1051, struct Packet_S2C_WorldCityBuyArmyStatus> {
  u8 statusKind{};
  u32 payWithFood{};
  u32 generalId{};
  u32 amount{};
  void wire(auto& io) { io(statusKind, payWithFood, generalId, amount); }
};

struct Packet_C2S_WorldCityBuyReserveArmyStatus
    : Request<Packet_C2S_WorldCityBuyReserveArmyStatus, 1052, struct Packet_S2C_WorldCityBuyReserveArmyStatus> {
  u8 statusKind{};
  u32 payWithFood{};
  u32 generalId{};
  u32 amount{};
  void wire(auto& io) { io(statusKind, payWithFood, generalId, amount); }
};

struct Packet_C2S_WorldCityInfo : Quick<Packet_C2S_WorldCityInfo, 1053, struct Packet_S2C_WorldCityBattleApplyInfo> {
  u32 cityId{};
  void wire(auto& io) { io(cityId); }
};

struct Packet_C2S_WorldCityEnter : Quick<Packet_C2S_WorldCityEnter, 1054> {
  u32 cityId{};
  void wire(auto& io) { io(cityId); }
};

struct Packet_C2S_WorldCityBattleApplyInfo : Quick<Packet_C2S_WorldCityBattleApplyInfo, 1055> {
  u32 cityId{};
  void wire(auto& io) { io(cityId); }
};

struct Packet_C2S_WorldCityCureGeneral
    : Request<Packet_C2S_WorldCityCureGeneral, 1056, struct Packet_S2C_WorldCityCureGeneral> {
  u32 generalId{};
  void wire(auto& io) { io(generalId); }
};

struct Packet_C2S_WorldCityReserveArmyCreate
    : Request<Packet_C2S_WorldCityReserveArmyCreate, 1057, struct Packet_S2C_WorldCityReserveArmyCreate> {
  u32 cityId{};
  u32 generalId{};
  void wire(auto& io) { io(cityId, generalId); }
};

struct Packet_C2S_WorldCityReserveArmyEdit : Quick<Packet_C2S_WorldCityReserveArmyEdit, 1058> {
  u32 generalId{};
  u32 fromCityId{};
  u32 targetCityId{};
  u16 pathCount{};
  std::array<u16, 256> pathCityIds{};
  void wire(auto& io) { io(generalId, fromCityId, targetCityId, pathCount, pathCityIds); }
};

struct Packet_C2S_WorldCityReserveArmyDismiss
    : Request<Packet_C2S_WorldCityReserveArmyDismiss, 1059, struct Packet_S2C_WorldCityReserveArmyDismiss> {
  u32 generalId{};
  void wire(auto& io) { io(generalId); }
};

BARE_QUICK(Packet_C2S_WorldCityReserveArmyList, 1060);
BARE_QUICK(Packet_C2S_WorldCityBattleReportList, 1061);

struct Packet_C2S_WorldCityBattleEnter : Quick<Packet_C2S_WorldCityBattleEnter, 1062> {
  u32 cityId{};
  void wire(auto& io) { io(cityId); }
};

BARE_QUICK(Packet_C2S_WorldCityMapExit, 1063);

struct Packet_C2S_WorldCityExit : Quick<Packet_C2S_WorldCityExit, 1064> {
  u32 cityId{};
  void wire(auto& io) { io(cityId); }
};

struct Packet_C2S_WorldCityBattleExit : Quick<Packet_C2S_WorldCityBattleExit, 1065> {
  u32 cityId{};
  void wire(auto& io) { io(cityId); }
};

struct Packet_C2S_WorldCityRankList : Quick<Packet_C2S_WorldCityRankList, 1066, struct Packet_S2C_WorldCityRankList> {
  u32 side{};
  u32 page{};
  void wire(auto& io) { io(side, page); }
};

struct Packet_C2S_WorldCityMsg : Quick<Packet_C2S_WorldCityMsg, 1067> {
  u32 cityId{};
  u32 resourcePointId{};
  Str<90> text;
  void wire(auto& io) { io(cityId, resourcePointId, text); }
};

struct Packet_C2S_WorldCityMsgGet : Quick<Packet_C2S_WorldCityMsgGet, 1068, struct Packet_S2C_WorldCityMsg> {
  u32 cityId{};
  u32 resourcePointId{};
  void wire(auto& io) { io(cityId, resourcePointId); }
};

struct Packet_C2S_WorldCityArmyDismiss
    : Request<Packet_C2S_WorldCityArmyDismiss, 1069, struct Packet_S2C_WorldCityArmyDismiss> {
  u32 generalId{};
  void wire(auto& io) { io(generalId); }
};

BARE_QUICK(Packet_C2S_WorldCityCountDown, 1070, struct Packet_S2C_WorldCityCountDown);

struct Packet_C2S_WorldCityRewardGain
    : Request<Packet_C2S_WorldCityRewardGain, 1071, struct Packet_S2C_WorldCityRewardGain> {
  i32 rewardKind{};
  void wire(auto& io) { io(rewardKind); }
};

struct Packet_C2S_WorldCityDispatchKillCD
    : Request<Packet_C2S_WorldCityDispatchKillCD, 1072, struct Packet_S2C_WorldCityDispatchKillCD> {
  u32 generalId{};
  void wire(auto& io) { io(generalId); }
};

BARE_QUICK(Packet_C2S_WorldCityLeaveMsgInfo, 1073);

struct Packet_C2S_WorldCityLeaveMsgAdd : Quick<Packet_C2S_WorldCityLeaveMsgAdd, 1074> {
  u32 cityId{};
  Str<135> text;
  void wire(auto& io) { io(cityId, text); }
};

BARE_QUICK(Packet_C2S_WorldCityRewardRquest, 1075);

struct Packet_C2S_WorldCityUsePlot : Request<Packet_C2S_WorldCityUsePlot, 1076> {
  u32 plotId{};
  u32 payWithFood{};
  u32 targetCityId{};
  void wire(auto& io) { io(plotId, payWithFood, targetCityId); }
};

BARE_QUICK(Packet_C2S_WorldCityPlotList, 1077, struct Packet_S2C_WorldCityPlotList);
BARE_QUICK(Packet_C2S_WorldCityAliveMaster, 1078, struct Packet_S2C_WorldCityAliveMaster);
BARE(Packet_C2S_WorldCityBetrayalMaster, 1079, struct Packet_S2C_WorldCityBetrayalMaster);
BARE_NEW_OFFER(Packet_C2S_WorldCityBattleOrderBuy, 1080, struct Packet_S2C_WorldCityBattleOrderBuy);

struct Packet_C2S_WorldCityExchangeFood
    : Request<Packet_C2S_WorldCityExchangeFood, 1081, struct Packet_S2C_WorldCityUpdateBattleRes> {
  u32 count{};
  void wire(auto& io) { io(count); }
};

BARE(Packet_C2S_WorldCitySearchScourge, 1084, struct Packet_S2C_WorldCityScourgeInfo);

struct Packet_C2S_WorldCityBattleScourge : Request<Packet_C2S_WorldCityBattleScourge, 1085> {
  u32 cityId{};
  u32 quickFight{};
  void wire(auto& io) { io(cityId, quickFight); }
};

BARE(Packet_C2S_WorldCityBattleCellSave, 1090, struct Packet_S2C_WorldCityBattleCellSave);

}  // namespace Protocol

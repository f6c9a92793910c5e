#pragma once

// Requests about the city defence battle.

#include "protocol/wire.h"

namespace Protocol {

struct Packet_C2S_CityDefenseBattleAttend : Request<Packet_C2S_CityDefenseBattleAttend, 909> {
  u8 tier{};
  void wire(auto& io) { io(tier); }
};

BARE(Packet_C2S_CityDefenseBattleQuit, 910, struct Packet_S2C_CityDefenseBattlePlayerQuitResponse);

struct Packet_C2S_CityDefenseBattleMove
    : Quick<Packet_C2S_CityDefenseBattleMove, 911, struct Packet_S2C_CityDefenseBattleMoveResponse> {
  u8 x{};
  u8 y{};
  void wire(auto& io) { io(x, y); }
};

struct Packet_C2S_CityDefenseBattleMoveToGate
    : Quick<Packet_C2S_CityDefenseBattleMoveToGate, 912, struct Packet_S2C_CityDefenseBattleMoveToGateResponse> {
  u8 gateId{};
  void wire(auto& io) { io(gateId); }
};

struct Packet_C2S_CityDefenseBattleMoveToEnemyCamp : Quick<Packet_C2S_CityDefenseBattleMoveToEnemyCamp, 913,
                                                           struct Packet_S2C_CityDefenseBattleMoveToEnemyCampResponse> {
  u8 x{};
  u8 y{};
  void wire(auto& io) { io(x, y); }
};

struct Packet_C2S_CityDefenseBattleMoveToRobber
    : Quick<Packet_C2S_CityDefenseBattleMoveToRobber, 914, struct Packet_S2C_CityDefenseBattleMoveToRobberResponse> {
  u8 robberId{};
  void wire(auto& io) { io(robberId); }
};

BARE_QUICK(Packet_C2S_CityDefenseBattleLoadSituation, 915, struct Packet_S2C_CityDefenseBattleSituation);

struct Packet_C2S_CityDefenseBattleBuyEquip
    : Request<Packet_C2S_CityDefenseBattleBuyEquip, 916, struct Packet_S2C_CityDefenseBattleEquipRes> {
  u8 itemId{};
  void wire(auto& io) { io(itemId); }
};

struct Packet_C2S_CityDefenseBattleUpgradeEquip
    : Request<Packet_C2S_CityDefenseBattleUpgradeEquip, 917, struct Packet_S2C_CityDefenseBattleUpgradeEquipRes> {
  u8 itemId{};
  void wire(auto& io) { io(itemId); }
};

struct Packet_C2S_CityDefenseBattleSellEquip
    : Request<Packet_C2S_CityDefenseBattleSellEquip, 918, struct Packet_S2C_CityDefenseBattleSellEquipRes> {
  u8 itemId{};
  void wire(auto& io) { io(itemId); }
};

BARE(Packet_C2S_CityDefenseBattleReturnCamp, 919, struct Packet_S2C_CityDefenseBattleReturnCampResponse);
BARE(Packet_C2S_CityDefenseBattleChangeShape, 920, struct Packet_S2C_CityDefenseBattleChangeShapeRes);

struct Packet_C2S_CityDefenseBattleInspire
    : Request<Packet_C2S_CityDefenseBattleInspire, 921, struct Packet_S2C_CityDefenseBattleInspireResponse> {
  u8 inspireType{};
  void wire(auto& io) { io(inspireType); }
};

BARE_QUICK(Packet_C2S_CityDefenseBattleDraftNotice, 922);
BARE_QUICK(Packet_C2S_CityDefenseBattleReEnter, 923);
BARE_QUICK(Packet_C2S_CityDefenseBattleLoadTotalCreditRank, 924);

struct Packet_C2S_CityDefenseBattleExchangeResource : Request<Packet_C2S_CityDefenseBattleExchangeResource, 925> {
  u32 points{};
  u8 kind{};
  u32 famousId{};
  void wire(auto& io) { io(points, kind, famousId); }
};

BARE(Packet_C2S_CityDefenseBattleTakeReward, 926, struct Packet_S2C_CityDefenseBattleTakeRewardRes);

struct Packet_C2S_CityDefenseBattleExchangeEtched : Request<Packet_C2S_CityDefenseBattleExchangeEtched, 927> {
  u32 points{};
  u8 etchId{};
  u8 quality{};
  void wire(auto& io) { io(points, etchId, quality); }
};

BARE_QUICK(Packet_C2S_CityDefenseBattleLoadWeekCreditRank, 928, struct Packet_S2C_CityDefenseBattleShowCredit);
BARE_QUICK(Packet_C2S_CityDefenseBattleLoadSignupStatus, 929);
BARE_QUICK(Packet_C2S_CityDefenseBattleLoadChallengeNum, 930);

struct Packet_C2S_CityDefenseBattleChangeReward
    : NewOffer<Packet_C2S_CityDefenseBattleChangeReward, 931, struct Packet_S2C_CityDefenseBattleChangeRewardRes> {
  u32 battleId{};
  u8 changeType{};
  void wire(auto& io) { io(battleId, changeType); }
};

BARE(Packet_C2S_CityDefenseBattleDrawRewardOnce, 933, struct Packet_S2C_CityDefenseBattleDrawRewardOnce);
BARE_QUICK(Packet_C2S_CityDefenseBattleLoadStatus, 934);

}  // namespace Protocol

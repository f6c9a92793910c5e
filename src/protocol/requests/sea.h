#pragma once

// Requests about ships, sea trade and the pirate raids.

#include "protocol/wire.h"

namespace Protocol {

BARE_QUICK(Packet_C2S_ShipLoadInfo, 729, struct Packet_S2C_ShipLoadInfo);

struct Packet_C2S_ShipManufacture : Request<Packet_C2S_ShipManufacture, 730, struct Packet_S2C_ShipManufacture> {
  u32 shipId{};
  u32 buildMode{};
  void wire(auto& io) { io(shipId, buildMode); }
};

struct Packet_C2S_ShipRepair : Request<Packet_C2S_ShipRepair, 731, struct Packet_S2C_ShipRepair> {
  u32 shipId{};
  void wire(auto& io) { io(shipId); }
};

BARE_QUICK(Packet_C2S_ShipTechLoadInfo, 732, struct Packet_S2C_ShipTechLoadInfo);

struct Packet_C2S_ShipTechLevelUp : NewOffer<Packet_C2S_ShipTechLevelUp, 733, struct Packet_S2C_ShipTechLevelUp> {
  u16 technologyId{};
  void wire(auto& io) { io(technologyId); }
};

BARE_QUICK(Packet_C2S_ShipFormationLoadInfo, 734, struct Packet_S2C_ShipFormationLoadInfo);

struct Packet_C2S_ShipFormationChooseShip
    : Request<Packet_C2S_ShipFormationChooseShip, 735, struct Packet_S2C_ShipFormationChooseShip> {
  u8 position{};
  u32 shipId{};
  void wire(auto& io) { io(position, shipId); }
};

struct Packet_C2S_ShipFormationExchangeGeneral : Request<Packet_C2S_ShipFormationExchangeGeneral, 736> {
  u8 fromPosition{};
  u8 toPosition{};
  void wire(auto& io) { io(fromPosition, toPosition); }
};

struct Packet_C2S_ShipFormationSync : Quick<Packet_C2S_ShipFormationSync, 737> {
  u8 sync{};
  void wire(auto& io) { io(sync); }
};

BARE_QUICK(Packet_C2S_ShipAutoRepair, 739);
BARE_NEW_OFFER(Packet_C2S_ShipUpgrade, 740, struct Packet_S2C_ShipUpgrade);

struct Packet_C2S_SeaTradeEnterPort : Quick<Packet_C2S_SeaTradeEnterPort, 769, struct Packet_S2C_SeaTradeEnterPort> {
  u16 portIndex{};
  void wire(auto& io) { io(portIndex); }
};

// Two windows count the cargo differently. Only a real server can confirm which of them is right.
struct Packet_C2S_SeaTradeStart : Request<Packet_C2S_SeaTradeStart, 770, struct Packet_S2C_SeaTradeStart> {
  struct GoodsInfo {
    u32 goodId{};
    u32 goodNums{};
    void wire(auto& io) { io(goodId, goodNums); }
  };
  u16 portIndex{};
  u8 sailMode{};
  std::vector<GoodsInfo> goods;
  void wire(auto& io) { io(portIndex, sailMode, list16(goods)); }
};

BARE_QUICK(Packet_C2S_SeaTradeEnter, 771, struct Packet_S2C_SeaTradeEnter);

struct Packet_C2S_SeaTradeAccelerate
    : Request<Packet_C2S_SeaTradeAccelerate, 772, struct Packet_S2C_SeaTradeAccelerate> {
  u16 portIndex{};
  u64 shipId{};
  void wire(auto& io) { io(portIndex, shipId); }
};

struct Packet_C2S_SeaTradeRob : Request<Packet_C2S_SeaTradeRob, 773, struct Packet_S2C_SeaTradeRob> {
  u16 portIndex{};
  u64 shipId{};
  void wire(auto& io) { io(portIndex, shipId); }
};

struct Packet_C2S_SeaTradeLeavePort : Quick<Packet_C2S_SeaTradeLeavePort, 774> {
  u16 portIndex{};
  void wire(auto& io) { io(portIndex); }
};

struct Packet_C2S_SeaTradeLoadSelfInfo : Quick<Packet_C2S_SeaTradeLoadSelfInfo, 775> {
  u16 portIndex{};
  void wire(auto& io) { io(portIndex); }
};

struct Packet_C2S_SeaTradeOtherInfo : Quick<Packet_C2S_SeaTradeOtherInfo, 776, struct Packet_S2C_SeaTradeOtherInfo> {
  u64 shipId{};
  void wire(auto& io) { io(shipId); }
};

BARE_QUICK(Packet_C2S_SeaAggressionLoadMainInfo, 809, struct Packet_S2C_SeaAggressionLoadMainInfo);
BARE_QUICK(Packet_C2S_SeaAggressionLoadPlayerGradeRank, 810);
BARE_QUICK(Packet_C2S_SeaAggressionLoadCountryDefRank, 811);

struct Packet_C2S_SeaAggressionAttackPirate
    : Request<Packet_C2S_SeaAggressionAttackPirate, 812, struct Packet_S2C_SeaAggressionAttackBattleResult> {
  u32 row{};
  u32 lane{};
  void wire(auto& io) { io(row, lane); }
};

struct Packet_C2S_SeaAggressionInspire
    : Request<Packet_C2S_SeaAggressionInspire, 813, struct Packet_S2C_SeaAggressionInspire> {
  u8 kind{};
  void wire(auto& io) { io(kind); }
};

BARE_QUICK(Packet_C2S_SeaAggressionCloseMainInfo, 814);

struct Packet_C2S_SeaAggressionHangUp
    : Request<Packet_C2S_SeaAggressionHangUp, 815, struct Packet_S2C_SeaAggressionResult> {
  i32 option{};
  void wire(auto& io) { io(option); }
};

BARE_QUICK(Packet_C2S_SeaAggressionHangUpInfo, 816, struct Packet_S2C_SeaAggressionHangUpInfo);

}  // namespace Protocol

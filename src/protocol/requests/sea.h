#pragma once

// Requests about ships, sea trade and the pirate raids.

#include "protocol/wire.h"

namespace Protocol {

BARE(Packet_C2S_ShipLoadInfo, 729);

struct Packet_C2S_ShipManufacture : Request<Packet_C2S_ShipManufacture, 730> {
  u32 shipId{};
  u32 buildMode{};
  void wire(auto& io) { io(shipId, buildMode); }
};

struct Packet_C2S_ShipRepair : Request<Packet_C2S_ShipRepair, 731> {
  u32 shipId{};
  void wire(auto& io) { io(shipId); }
};

BARE(Packet_C2S_ShipTechLoadInfo, 732);

struct Packet_C2S_ShipTechLevelUp : Request<Packet_C2S_ShipTechLevelUp, 733> {
  u16 technologyId{};
  void wire(auto& io) { io(technologyId); }
};

BARE(Packet_C2S_ShipFormationLoadInfo, 734);

struct Packet_C2S_ShipFormationChooseShip : Request<Packet_C2S_ShipFormationChooseShip, 735> {
  u8 position{};
  u32 shipId{};
  void wire(auto& io) { io(position, shipId); }
};

struct Packet_C2S_ShipFormationExchangeGeneral : Request<Packet_C2S_ShipFormationExchangeGeneral, 736> {
  u8 fromPosition{};
  u8 toPosition{};
  void wire(auto& io) { io(fromPosition, toPosition); }
};

struct Packet_C2S_ShipFormationSync : Request<Packet_C2S_ShipFormationSync, 737> {
  u8 sync{};
  void wire(auto& io) { io(sync); }
};

BARE(Packet_C2S_ShipAutoRepair, 739);
BARE(Packet_C2S_ShipUpgrade, 740);

struct Packet_C2S_SeaTradeEnterPort : Request<Packet_C2S_SeaTradeEnterPort, 769> {
  u16 portIndex{};
  void wire(auto& io) { io(portIndex); }
};

// Two windows count the cargo differently. Only a real server can confirm which of them is right.
struct Packet_C2S_SeaTradeStart : Request<Packet_C2S_SeaTradeStart, 770> {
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

BARE(Packet_C2S_SeaTradeEnter, 771);

struct Packet_C2S_SeaTradeAccelerate : Request<Packet_C2S_SeaTradeAccelerate, 772> {
  u16 portIndex{};
  u64 shipId{};
  void wire(auto& io) { io(portIndex, shipId); }
};

struct Packet_C2S_SeaTradeRob : Request<Packet_C2S_SeaTradeRob, 773> {
  u16 portIndex{};
  u64 shipId{};
  void wire(auto& io) { io(portIndex, shipId); }
};

struct Packet_C2S_SeaTradeLeavePort : Request<Packet_C2S_SeaTradeLeavePort, 774> {
  u16 portIndex{};
  void wire(auto& io) { io(portIndex); }
};

struct Packet_C2S_SeaTradeLoadSelfInfo : Request<Packet_C2S_SeaTradeLoadSelfInfo, 775> {
  u16 portIndex{};
  void wire(auto& io) { io(portIndex); }
};

struct Packet_C2S_SeaTradeOtherInfo : Request<Packet_C2S_SeaTradeOtherInfo, 776> {
  u64 shipId{};
  void wire(auto& io) { io(shipId); }
};

BARE(Packet_C2S_SeaAggressionLoadMainInfo, 809);
BARE(Packet_C2S_SeaAggressionLoadPlayerGradeRank, 810);
BARE(Packet_C2S_SeaAggressionLoadCountryDefRank, 811);

struct Packet_C2S_SeaAggressionAttackPirate : Request<Packet_C2S_SeaAggressionAttackPirate, 812> {
  u32 row{};
  u32 lane{};
  void wire(auto& io) { io(row, lane); }
};

struct Packet_C2S_SeaAggressionInspire : Request<Packet_C2S_SeaAggressionInspire, 813> {
  u8 kind{};
  void wire(auto& io) { io(kind); }
};

BARE(Packet_C2S_SeaAggressionCloseMainInfo, 814);

struct Packet_C2S_SeaAggressionHangUp : Request<Packet_C2S_SeaAggressionHangUp, 815> {
  i32 option{};
  void wire(auto& io) { io(option); }
};

BARE(Packet_C2S_SeaAggressionHangUpInfo, 816);

}  // namespace Protocol

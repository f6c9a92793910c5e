#pragma once

// The player's ships, their technologies and their formation.

#include "protocol/wire.h"

namespace Protocol {

struct ShipInfo {
  u32 shipId{};
  u32 durability{};  // out of 2000
  void wire(auto& io) { io(shipId, durability); }
};

// A ship technology.
struct ShipTech {
  u16 techId{};
  u32 level{};
  void wire(auto& io) { io(techId, level); }
};

// A place of the ship formation.
struct ShipFormationPosInfo {
  u8 position{};
  u32 generalId{};
  u32 shipId{};
  void wire(auto& io) { io(position, generalId, shipId); }
};

// All ships.
struct Packet_S2C_ShipLoadInfo : Answer<Packet_S2C_ShipLoadInfo, 2927> {
  std::vector<ShipInfo> ships;
  void wire(auto& io) { io(list16(ships)); }
};

// A ship was built.
struct Packet_S2C_ShipManufacture : Answer<Packet_S2C_ShipManufacture, 2929> {
  u8 result{};
  u32 shipId{};
  u32 buildExtra{};
  void wire(auto& io) { io(result, shipId, buildExtra); }
};

// A ship was repaired.
struct Packet_S2C_ShipRepair : Answer<Packet_S2C_ShipRepair, 2930> {
  u8 result{};
  u32 shipId{};
  void wire(auto& io) { io(result, shipId); }
};

// All ship technologies.
struct Packet_S2C_ShipTechLoadInfo : Answer<Packet_S2C_ShipTechLoadInfo, 2931> {
  std::vector<ShipTech> techs;
  void wire(auto& io) { io(list16(techs)); }
};

// A ship technology rose.
struct Packet_S2C_ShipTechLevelUp : Answer<Packet_S2C_ShipTechLevelUp, 2932> {
  u16 techId{};
  u32 level{};
  void wire(auto& io) { io(techId, level); }
};

// The ship formation.
struct Packet_S2C_ShipFormationLoadInfo : Answer<Packet_S2C_ShipFormationLoadInfo, 2933> {
  u8 syncOff{};
  std::vector<ShipFormationPosInfo> positions;
  void wire(auto& io) { io(syncOff, list16(positions)); }
};

// A ship took a place.
struct Packet_S2C_ShipFormationChooseShip : Answer<Packet_S2C_ShipFormationChooseShip, 2934> {
  u8 chooseA{};
  u8 position{};
  u32 shipId{};
  void wire(auto& io) { io(chooseA, position, shipId); }
};

// Two places were swapped.
struct Packet_S2C_ShipFormationExchangeGeneral : Answer<Packet_S2C_ShipFormationExchangeGeneral, 2935> {
  u8 result{};
  void wire(auto& io) { io(result); }
};

// The ships were upgraded.
struct Packet_S2C_ShipUpgrade : Answer<Packet_S2C_ShipUpgrade, 2937> {
  u32 level{};
  void wire(auto& io) { io(level); }
};

}  // namespace Protocol

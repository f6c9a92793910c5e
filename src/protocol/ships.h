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

// 2927: All ships.
struct Packet_S2C_ShipLoadInfo : Answer<Packet_S2C_ShipLoadInfo> {
  std::vector<ShipInfo> ships;
  void wire(auto& io) { io(list16(ships)); }
};

// 2929: A ship was built.
struct Packet_S2C_ShipManufacture : Answer<Packet_S2C_ShipManufacture> {
  u8 result{};
  u32 shipId{};
  u32 buildExtra{};
  void wire(auto& io) { io(result, shipId, buildExtra); }
};

// 2930: A ship was repaired.
struct Packet_S2C_ShipRepair : Answer<Packet_S2C_ShipRepair> {
  u8 result{};
  u32 shipId{};
  void wire(auto& io) { io(result, shipId); }
};

// 2931: All ship technologies.
struct Packet_S2C_ShipTechLoadInfo : Answer<Packet_S2C_ShipTechLoadInfo> {
  std::vector<ShipTech> techs;
  void wire(auto& io) { io(list16(techs)); }
};

// 2932: A ship technology rose.
struct Packet_S2C_ShipTechLevelUp : Answer<Packet_S2C_ShipTechLevelUp> {
  u16 techId{};
  u32 level{};
  void wire(auto& io) { io(techId, level); }
};

// 2933: The ship formation.
struct Packet_S2C_ShipFormationLoadInfo : Answer<Packet_S2C_ShipFormationLoadInfo> {
  u8 syncOff{};
  std::vector<ShipFormationPosInfo> positions;
  void wire(auto& io) { io(syncOff, list16(positions)); }
};

// 2934: A ship took a place.
struct Packet_S2C_ShipFormationChooseShip : Answer<Packet_S2C_ShipFormationChooseShip> {
  u8 chooseA{};
  u8 position{};
  u32 shipId{};
  void wire(auto& io) { io(chooseA, position, shipId); }
};

// 2935: Two places were swapped.
struct Packet_S2C_ShipFormationExchangeGeneral : Answer<Packet_S2C_ShipFormationExchangeGeneral> {
  u8 result{};
  void wire(auto& io) { io(result); }
};

// 2937: The ships were upgraded.
struct Packet_S2C_ShipUpgrade : Answer<Packet_S2C_ShipUpgrade> {
  u32 level{};
  void wire(auto& io) { io(level); }
};

}  // namespace Protocol

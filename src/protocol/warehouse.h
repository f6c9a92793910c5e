#pragma once

// The resource warehouse, the wallet, and the materials that are counted beside the bag.

#include "protocol/wire.h"

namespace Protocol {

// How much of one material is held.
struct MaterialCount {
  u16 materialId{};
  u32 materialCount{};
  void wire(auto& io) { io(materialId, materialCount); }
};

// The ship materials.
struct Packet_S2C_MaterialsCount : Answer<Packet_S2C_MaterialsCount, 2947> {
  std::vector<MaterialCount> materials;
  void wire(auto& io) { io(list16(materials)); }
};

struct Packet_S2C_SkillCardInfo : Answer<Packet_S2C_SkillCardInfo, 2949> {
  std::vector<MaterialCount> cards;
  void wire(auto& io) { io(list16(cards)); }
};

struct Packet_S2C_MaterialsDeityStonesInfo : Answer<Packet_S2C_MaterialsDeityStonesInfo, 2951> {
  std::vector<MaterialCount> stones;
  void wire(auto& io) { io(list16(stones)); }
};

// The state of the next warehouse cell.
struct Packet_S2C_LoadWarehouseCellInfo : Answer<Packet_S2C_LoadWarehouseCellInfo, 3637> {
  u32 cellId{};  // the cell that opens by time, 1 to 50
  u32 elapsedSeconds{};
  u32 fullCost{};   // gold for skipping the whole wait
  i64 startTime{};  // device clock
  void wire(auto& io) { io(cellId, elapsedSeconds, fullCost); }
};

// The wait for a cell was bought off.
struct Packet_S2C_AccelerateWarehouseCell : Answer<Packet_S2C_AccelerateWarehouseCell, 3638> {
  u32 accelerated{};
  void wire(auto& io) { io(accelerated); }
};

// A cell was opened.
struct Packet_S2C_UnbindWarehouseCell : Answer<Packet_S2C_UnbindWarehouseCell, 3639> {
  u32 nextCellId{};
  void wire(auto& io) { io(nextCellId); }
};

// All that the resource warehouse holds.
struct Packet_S2C_LoadResourceWarehouse : Answer<Packet_S2C_LoadResourceWarehouse, 3640> {
  Str<2000> warehouseText;
  void wire(auto& io) { io(warehouseText); }
};

// One reward of the wallet.
struct WalletEntry {
  u32 walletId{};
  u8 walletState{};
  void wire(auto& io) { io(walletId, walletState); }
};

// The state of the wallet.
struct Packet_S2C_LoadWalletInfo : Answer<Packet_S2C_LoadWalletInfo, 3641> {
  u32 walletElapsed{};
  std::vector<WalletEntry> wallets;
  i64 walletStartTime{};  // device clock
  void wire(auto& io) { io(walletElapsed, list16(wallets)); }
};

// A reward of the wallet was taken.
struct Packet_S2C_GetWalletReward : Answer<Packet_S2C_GetWalletReward, 3642> {
  std::array<u32, 4> rewardValues{};
  void wire(auto& io) { io(rewardValues); }
};

// The pellets and like items held.
struct Packet_S2C_CrossBattle_AddPellet : Answer<Packet_S2C_CrossBattle_AddPellet, 3643> {
  static constexpr size_t kAwardPellets = 0;     // for senior award levels; only a real server can confirm the place
  static constexpr size_t kTrainingPellets = 2;  // what trains special generals
  std::array<u32, 9> pelletValues{};             // the eighth counts the quench stones
  void wire(auto& io) { io(pelletValues); }
};

// A super general item was used.
struct Packet_S2C_CrossBattle_UseItem : Answer<Packet_S2C_CrossBattle_UseItem, 4128> {
  i16 specialGeneralId{};
  void wire(auto& io) { io(specialGeneralId); }
};

// A training pellet was used.
struct Packet_S2C_CrossBattle_UsePellet : Answer<Packet_S2C_CrossBattle_UsePellet, 4129> {
  u16 useValue{};
  void wire(auto& io) { io(useValue); }
};

}  // namespace Protocol

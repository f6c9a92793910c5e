#pragma once

// The looks of generals and soldiers.

#include "protocol/wire.h"

namespace Protocol {

// What a skin adds to one attribute.
struct skinEffect {
  u32 effectType{};
  u32 effectValue{};
  void wire(auto& io) { io(effectType, effectValue); }
};

// The soldier skins that a general wears.
struct Packet_S2C_GeneralExtraSoldierSkinsInfo : Answer<Packet_S2C_GeneralExtraSoldierSkinsInfo, 4017> {
  u32 ownerValue{};
  std::vector<u32> soldierSkinIds;
  void wire(auto& io) { io(ownerValue, list16(soldierSkinIds)); }
};

// A soldier skin chest was opened.
struct Packet_S2C_SoldierSkinsChestUse : Answer<Packet_S2C_SoldierSkinsChestUse, 4018> {
  u32 spare{};
  i32 mode{};   // as asked: 0 = give the skin, -1 = sell the chest
  u32 given{};  // 0 = the general has it already
  void wire(auto& io) { io(spare, mode, given); }
};

// A soldier skin was put on or taken off.
struct Packet_S2C_GeneralExtraSoldierACTIVESkin : Answer<Packet_S2C_GeneralExtraSoldierACTIVESkin, 4019> {
  u32 generalId{};
  u32 newSoldierId{};
  u32 oldSoldierId{};
  u32 oldActiveSoldierId{};
  u32 action{};  // 0 off, 1 on
  void wire(auto& io) { io(generalId, newSoldierId, oldSoldierId, oldActiveSoldierId, action); }
};

// All soldier skins owned.
struct Packet_S2C_GeneralExtraSoldierAllSkinsInfo : Answer<Packet_S2C_GeneralExtraSoldierAllSkinsInfo, 4021> {
  u32 ownerValue{};
  std::vector<u32> soldierSkinIds;
  void wire(auto& io) { io(ownerValue, list16(soldierSkinIds)); }
};

// A general skin was gained.
struct Packet_S2C_ExtraGeneralSkinActivite : Answer<Packet_S2C_ExtraGeneralSkinActivite, 4057> {
  u32 skinId{};
  u8 isNew{};  // 0 = already owned, and turned into rewards
  void wire(auto& io) { io(skinId, isNew); }
};

// A general wears another skin.
struct Packet_S2C_ExtraGeneralSkinUse : Answer<Packet_S2C_ExtraGeneralSkinUse, 4058> {
  u32 skinId{};
  u32 generalId{};
  void wire(auto& io) { io(skinId, generalId); }
};

// What a general's skins add.
struct Packet_S2C_ExtraGeneralSkinList : Answer<Packet_S2C_ExtraGeneralSkinList, 4059> {
  u32 value{};
  u32 generalId{};
  std::vector<skinEffect> effects;
  void wire(auto& io) { io(value, generalId, list32(effects)); }
};

// The skins whose link is complete.
struct Packet_S2C_ExtraGeneralSkinLink : Answer<Packet_S2C_ExtraGeneralSkinLink, 4060> {
  std::vector<u32> skinIds;
  void wire(auto& io) { io(list32(skinIds)); }
};

// All general skins owned.
struct Packet_S2C_ExtraGeneralAllSkinList : Answer<Packet_S2C_ExtraGeneralAllSkinList, 4061> {
  std::vector<u32> skinIds;
  void wire(auto& io) { io(list32(skinIds)); }
};

}  // namespace Protocol

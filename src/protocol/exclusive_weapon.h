#pragma once

// The weapons that belong to particular generals.

#include "protocol/wire.h"

namespace Protocol {

// One weapon.
struct exclusiveWeaponInfo {
  u32 generalId{};
  u16 rank{};
  u16 stage{};
  u32 skillId1{};
  u32 skillId2{};
  void wire(auto& io) { io(generalId, rank, stage, skillId1, skillId2); }
};

// One kind of drawing.
struct exclusiveWeaponObject {
  u32 materialId{};
  u32 materialCount{};
  void wire(auto& io) { io(materialId, materialCount); }
};

// One line of the draw's log.
struct AppointExWeaponInfo {
  std::string playerName;
  u32 weaponId{};
  u32 count{};
  void wire(auto& io) { io(text(playerName, 99), weaponId, count); }
};

// The weapons owned.
struct Packet_S2C_ExclusvieWeaponInfo : Answer<Packet_S2C_ExclusvieWeaponInfo, 3977> {
  std::vector<exclusiveWeaponInfo> weapons;
  void wire(auto& io) { io(list16(weapons)); }
};

// A part of the material list.
struct Packet_S2C_ExclusvieWeaponResourseNew : Answer<Packet_S2C_ExclusvieWeaponResourseNew, 3978> {
  std::vector<exclusiveWeaponObject> materials;
  void wire(auto& io) { io(list16(materials)); }
};

// The end of the material list.
struct Packet_S2C_ExclusvieWeaponResourseEnd : Answer<Packet_S2C_ExclusvieWeaponResourseEnd, 3983> {
  u32 quenchStones{};
  void wire(auto& io) { io(quenchStones); }
};

// The whole material list, as the client puts it together.
struct Packet_S2C_ExclusvieWeaponResourse : Answer<Packet_S2C_ExclusvieWeaponResourse> {
  u32 quenchStones{};
  u16 materialCount{};  // entries when the list was last complete
  std::vector<exclusiveWeaponObject> materials;
  void wire(auto& io) { io(quenchStones, listOf(materialCount, materials)); }
};

// A drawing was composed.
struct Packet_S2C_ExclusvieWeaponCompose : Answer<Packet_S2C_ExclusvieWeaponCompose, 3979> {
  u32 result{};  // 0 = failed
  u32 drawingId{};
  u32 composeValue1{};
  u32 composeValue2{};
  u32 composeValue3{};
  u32 composeValue4{};
  void wire(auto& io) { io(result, drawingId, composeValue1, composeValue2, composeValue3, composeValue4); }
};

// A weapon was raised.
struct Packet_S2C_ExclusvieWeaponUpgrade : Answer<Packet_S2C_ExclusvieWeaponUpgrade, 3980> {
  u32 result{};  // 0 = failed
  u32 generalId{};
  u16 rank{};
  u16 stage{};
  void wire(auto& io) { io(result, generalId, rank, stage); }
};

// A drawing was taken apart.
struct Packet_S2C_ExclusvieWeaponDecompose : Answer<Packet_S2C_ExclusvieWeaponDecompose, 3981> {
  u32 result{};  // 0 = failed
  u32 decomposeValue{};
  u32 drawingId{};
  void wire(auto& io) { io(result, decomposeValue, drawingId); }
};

// The skills of a weapon that are switched on.
struct Packet_S2C_GeneralSetWeapon : Answer<Packet_S2C_GeneralSetWeapon, 4022> {
  u32 generalId{};
  std::vector<u32> skillIds;
  void wire(auto& io) { io(generalId, list32(skillIds)); }
};

// What the weapon draw gave.
struct Packet_S2C_AppointExWeapon : Answer<Packet_S2C_AppointExWeapon, 3547> {
  std::vector<AppointExWeaponInfo> appointments;
  void wire(auto& io) { io(list32(appointments)); }
};

// The general of the weapon draw.
struct Packet_S2C_AppointExWeapon_General : Answer<Packet_S2C_AppointExWeapon_General, 3548> {
  u32 appointGeneralValue{};
  void wire(auto& io) { io(appointGeneralValue); }
};

}  // namespace Protocol

#pragma once

// Who stands where: the formations of generals and those of beauties.

#include "protocol/wire.h"

namespace Protocol {

// One place of a formation.
struct FormationMember {
  u8 position{};    // 1 to 9
  u32 generalId{};  // in a formation of beauties, the beauty
  void wire(auto& io) { io(position, generalId); }
};

inline constexpr size_t kFormationPlaces = 5;

// One formation.
struct Formation_Info {
  u32 formationId{};
  u16 formationLevel{};
  u8 formationByte{};  // the level that screens show
  std::vector<FormationMember> members;
  void wire(auto& io) { io(formationId, formationLevel, formationByte, list8(members, kFormationPlaces)); }
};

// The player's formations.
struct Packet_S2C_AllFormationInfo : Answer<Packet_S2C_AllFormationInfo, 2247> {
  u32 defaultFormationId{};
  std::vector<Formation_Info> formationList;
  void wire(auto& io) { io(defaultFormationId, list8(formationList)); }
};

// A general was placed, moved or taken out.
struct Packet_S2C_FormationGenaralChangeRes : Answer<Packet_S2C_FormationGenaralChangeRes, 2248> {
  u32 formationId{};
  u8 result{};  // 1 = refused
  u32 generalId{};
  u8 position{};         // 255 = taken out
  u32 otherGeneralId{};  // all bits set = nobody
  u8 otherPosition{};
  void wire(auto& io) { io(formationId, result, generalId, position, otherGeneralId, otherPosition); }
};

// The default formation was chosen.
struct Packet_S2C_SetDefaultFormationRes : Answer<Packet_S2C_SetDefaultFormationRes, 2249> {
  u8 result{};
  u32 formationId{};
  void wire(auto& io) { io(result, formationId); }
};

// The beauties of one formation.
struct BosomFriendBattleInfo {
  u32 formationId{};
  u16 formationLevel{};
  u8 formationByte{};  // the level that screens show
  std::vector<FormationMember> members;
  void wire(auto& io) { io(formationId, formationLevel, formationByte, list8(members)); }
};

// All formations of beauties.
struct Packet_S2C_LoadAllBosomFriendBattle : Answer<Packet_S2C_LoadAllBosomFriendBattle, 2372> {
  std::vector<BosomFriendBattleInfo> formations;
  void wire(auto& io) { io(list8(formations)); }
};

// The beauties of a formation have changed.
struct Packet_S2C_BosomFriendBattle : Answer<Packet_S2C_BosomFriendBattle, 2373> {
  u8 result{};
  u32 formationId{};
  std::vector<FormationMember> members;
  void wire(auto& io) { io(result, formationId, list8(members)); }
};

}  // namespace Protocol

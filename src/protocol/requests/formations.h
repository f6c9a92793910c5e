#pragma once

// Requests about formations.

#include "protocol/wire.h"

namespace Protocol {

BARE_QUICK(Packet_C2S_AllFormationInfo, 224);

struct Packet_C2S_FormationGenaralBattle
    : Request<Packet_C2S_FormationGenaralBattle, 225, struct Packet_S2C_FormationGenaralChangeRes> {
  u32 formationId{};
  u32 generalId{};
  u8 position{};
  void wire(auto& io) { io(formationId, generalId, position); }
};

struct Packet_C2S_FormationRemoveGenaral
    : Request<Packet_C2S_FormationRemoveGenaral, 226, struct Packet_S2C_FormationGenaralChangeRes> {
  u32 formationId{};
  u32 generalId{};
  u32 reserved{0xFFFFFFFF};
  void wire(auto& io) { io(formationId, generalId, reserved); }
};

struct Packet_C2S_SetDafaultFormation
    : Request<Packet_C2S_SetDafaultFormation, 227, struct Packet_S2C_SetDefaultFormationRes> {
  u32 formationId{};
  void wire(auto& io) { io(formationId); }
};

BARE_QUICK(Packet_C2S_LoadAllBosomFriendBattle, 230);

// At most five members go out.
struct Packet_C2S_BosomFriendBattle : Request<Packet_C2S_BosomFriendBattle, 231> {
  struct Member {
    u8 position{};
    u32 bosomFriendId{};
    void wire(auto& io) { io(position, bosomFriendId); }
  };
  u32 formationId{};
  std::vector<Member> members;
  void wire(auto& io) { io(formationId, list8(members, 5)); }
};

struct Packet_C2S_AutoBosomFriendBattle
    : Request<Packet_C2S_AutoBosomFriendBattle, 232, struct Packet_S2C_BosomFriendBattle> {
  u32 formationId{};
  void wire(auto& io) { io(formationId); }
};

}  // namespace Protocol

#pragma once

// The blessing and the wish lantern.

#include "protocol/wire.h"

namespace Protocol {

// 4247: The player's blessing.
struct Packet_S2C_Bless_Infos : Answer<Packet_S2C_Bless_Infos> {
  u32 level{};
  u32 valueB{};
  u32 valueC{};
  u32 valueD{};
  u32 valueE{};
  std::vector<u32> values;
  void wire(auto& io) { io(level, valueB, valueC, valueD, valueE, list16(values)); }
};

// 4249: The week's award was drawn.
struct Packet_S2C_Bless_Week_Award : Answer<Packet_S2C_Bless_Week_Award> {
  u32 valueA{};
  u32 valueB{};
  u32 valueC{};
  u32 valueD{};
  void wire(auto& io) { io(valueA, valueB, valueC, valueD); }
};

// 4250: A level's award was drawn.
struct Packet_S2C_Bless_Lvl_Award : Answer<Packet_S2C_Bless_Lvl_Award> {
  u32 valueA{};
  u32 valueB{};
  void wire(auto& io) { io(valueA, valueB); }
};

// 4419: A player asks for help with his wish.
struct Packet_S2C_WishRequestHelp : Answer<Packet_S2C_WishRequestHelp> {
  u64 roleId{};
  Str<36> roleName;
  Str<30> serverId;  // sent back unchanged with the help
  Str<48> guildName;
  u32 helpType{};
  u32 valueB{};
  u32 helpTime{};  // server time from which he may ask again
  void wire(auto& io) { io(roleId, roleName, serverId, guildName, helpType, valueB, helpTime); }
};

// 4420: The player's help was answered.
struct Packet_S2C_WishHelp : Answer<Packet_S2C_WishHelp> {
  u32 result{};  // 0 = success
  u32 count{};   // helps given today
  void wire(auto& io) { io(result, count); }
};

// 4421: Who has helped the player.
struct Packet_S2C_WishHelpPlayerInfo : Answer<Packet_S2C_WishHelpPlayerInfo> {
  Str<36> roleName;
  Str<48> guildName;
  void wire(auto& io) { io(roleName, guildName); }
};

}  // namespace Protocol

#pragma once

// The blessing and the wish lantern.

#include "protocol/wire.h"

namespace Protocol {

// The player's blessing.
struct Packet_S2C_Bless_Infos : Answer<Packet_S2C_Bless_Infos, 4247> {
  u32 level{};  // from 0; ten make a tier
  u32 experience{};
  u32 weekExperience{};
  u32 weekAwardClaimed{};
  u32 awardedLevel{};
  std::vector<u32> values;
  void wire(auto& io) { io(level, experience, weekExperience, weekAwardClaimed, awardedLevel, list16(values)); }
};

// The week's award was drawn.
struct Packet_S2C_Bless_Week_Award : Answer<Packet_S2C_Bless_Week_Award, 4249> {
  u32 coins{};
  u32 jade{};
  u32 itemId{};
  u32 itemCount{};
  void wire(auto& io) { io(coins, jade, itemId, itemCount); }
};

// A level's award was drawn.
struct Packet_S2C_Bless_Lvl_Award : Answer<Packet_S2C_Bless_Lvl_Award, 4250> {
  u32 awardedLevel{};
  u32 upToLevel{};
  void wire(auto& io) { io(awardedLevel, upToLevel); }
};

// A player asks for help with his wish.
struct Packet_S2C_WishRequestHelp : Answer<Packet_S2C_WishRequestHelp, 4419> {
  u64 roleId{};
  Str<36> roleName;
  Str<30> serverId;  // sent back unchanged with the help
  Str<48> guildName;
  u32 helpType{};
  u32 valueB{};
  u32 helpTime{};  // server time from which he may ask again
  void wire(auto& io) { io(roleId, roleName, serverId, guildName, helpType, valueB, helpTime); }
};

// The player's help was answered.
struct Packet_S2C_WishHelp : Answer<Packet_S2C_WishHelp, 4420> {
  u32 result{};  // 0 = success
  u32 count{};   // helps given today
  void wire(auto& io) { io(result, count); }
};

// Who has helped the player.
struct Packet_S2C_WishHelpPlayerInfo : Answer<Packet_S2C_WishHelpPlayerInfo, 4421> {
  Str<36> roleName;
  Str<48> guildName;
  void wire(auto& io) { io(roleName, guildName); }
};

}  // namespace Protocol

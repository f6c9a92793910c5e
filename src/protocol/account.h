#pragma once

// Logging in, choosing and naming a role, and the servers that the game meets.

#include "protocol/result.h"

namespace Protocol {

// The server's word on a login.
struct Packet_S2C_LoginResult : Answer<Packet_S2C_LoginResult, 2113> {
  u8 failed{};
  u8 accountState{};  // 0 no role yet, 2 several roles, else one role
  Str<36> resultText;
  void wire(auto& io) { io(failed, accountState, resultText); }
};

// The player's name and VIP standing.
struct Packet_S2C_AccountInfo : Answer<Packet_S2C_AccountInfo, 2122> {
  Str<36> roleName;
  u32 rechargeTotal{};  // gold recharged in all
  u8 vipLevel{};
  u32 reportValue{};  // passed on to the platform with the role data
  void wire(auto& io) { io(roleName, rechargeTotal, vipLevel, reportValue); }
};

// One row of the role list.
struct AccountInfo {
  Str<30> label;
  u64 roleId{};
  Str<36> roleName;  // one that holds "--" must be changed before entering
  u8 country{};
  u16 eq2Value{};
  u32 soulValue{};
  u32 officialValue{};
  u16 vipLevel{};
  u32 intensifyValue{};
  u8 isDefault{};  // 1 marks the default role
  void wire(auto& io) {
    io(label, roleId, roleName, country, eq2Value, soulValue, officialValue, vipLevel, intensifyValue, isDefault);
  }
};

// The roles of an account that has several.
struct Packet_S2C_AccountMultiInfo : Answer<Packet_S2C_AccountMultiInfo, 2126> {
  std::vector<AccountInfo> roles;
  void wire(auto& io) { io(list16(roles, 20)); }
};

// Whether a new role's name can be had.
struct Packet_S2C_CreateNameResult : ResultAnswer<Packet_S2C_CreateNameResult, 2123> {};

// Whether the role was created.
struct Packet_S2C_CreateResult : Answer<Packet_S2C_CreateResult, 2124> {
  u8 result{};  // 1 = created
  u32 value{};
  void wire(auto& io) { io(result, value); }
};

// A name that the server suggests.
struct Packet_S2C_RandName : Answer<Packet_S2C_RandName, 2125> {
  Str<36> name;
  void wire(auto& io) { io(name); }
};

// Whether a role of the role list was renamed.
struct Packet_S2C_ChangeNameResult : ResultAnswer<Packet_S2C_ChangeNameResult, 2127> {};

// Whether the chosen role may enter.
struct Packet_S2C_EnterGame : ResultAnswer<Packet_S2C_EnterGame, 2128> {};

// Whether the chosen role became the account's default.
struct Packet_S2C_UpdateDefaultAccount : ResultAnswer<Packet_S2C_UpdateDefaultAccount, 2130> {};

// Whether the role was renamed during play.
struct Packet_S2C_ModifyAccountName : ResultAnswer<Packet_S2C_ModifyAccountName, 2119> {};

// The price of a new name.
struct Packet_S2C_ModifyAccNameCost : Answer<Packet_S2C_ModifyAccNameCost, 2120> {
  u32 cost{};
  void wire(auto& io) { io(cost); }
};

// Whether a compensation for all players waits.
struct Packet_S2C_GlobalCompensationInfo : Answer<Packet_S2C_GlobalCompensationInfo, 2131> {
  u32 value{};
  void wire(auto& io) { io(value); }
};

// What the compensation gave.
struct Packet_S2C_GlobalCompensationDraw : Answer<Packet_S2C_GlobalCompensationDraw, 2141> {
  std::array<i32, 24> amounts{};
  void wire(auto& io) { io(amounts); }
};

// How long the role has played, for the play-time rules.
struct Packet_S2C_AvoidSystemTip : Answer<Packet_S2C_AvoidSystemTip, 2457> {
  u8 kind{};
  u32 playTime{};
  void wire(auto& io) { io(kind, playTime); }
};

// What a gift code gave.
struct Packet_S2C_ExternalAccountGiftPay : Answer<Packet_S2C_ExternalAccountGiftPay, 2469> {
  u8 result{};  // 0 = redeemed
  std::array<u32, 19> amounts{};
  void wire(auto& io) { io(result, amounts); }
};

// Another server that takes part in cross-server play.
struct Packet_S2C_PeerState : Answer<Packet_S2C_PeerState, 2527> {
  u8 kind{};  // 3 = it hosts the corps battle
  Str<30> serverId;
  Str<48> serverName;
  Str<60> reportAddress;
  void wire(auto& io) { io(kind, serverId, serverName, reportAddress); }
};

// The player's own server, as other servers know it.
struct Packet_S2C_PeerLocalServerId : Answer<Packet_S2C_PeerLocalServerId, 2528> {
  Str<30> serverId;
  Str<48> serverName;
  Str<60> reportAddress;
  void wire(auto& io) { io(serverId, serverName, reportAddress); }
};

}  // namespace Protocol

#pragma once

// Requests about the link, the account and its roles, saved settings.

#include "protocol/wire.h"

namespace Protocol {

BARE_QUICK(Packet_C2S_KeepActive, 0);

struct Packet_C2S_Login : Quick<Packet_C2S_Login, 64> {
  u64 loginId{};
  Str<60> account;
  Str<30> extra1{"1"};
  Str<30> extra2;
  u32 code1{1234};
  u8 authFlag{};
  std::string sign;
  u32 code2{1111};
  void wire(auto& io) { io(loginId, account, extra1, extra2, code1, authFlag, chars<32>(sign), code2); }
};

struct Packet_C2S_AccountCreateName : Request<Packet_C2S_AccountCreateName, 66, struct Packet_S2C_CreateNameResult> {
  Str<36> name;
  void wire(auto& io) { io(name); }
};

struct Packet_C2S_AccountCreate : Request<Packet_C2S_AccountCreate, 67, struct Packet_S2C_CreateResult> {
  Str<36> name;
  u32 choice{};
  u8 reserved{1};
  void wire(auto& io) { io(name, choice, reserved); }
};

BARE_QUICK(Packet_C2S_LoadCharInfo, 71, struct Packet_S2C_CharLoadEnd);
BARE_QUICK(Packet_C2S_RandName, 72, struct Packet_S2C_RandName);

struct Packet_C2S_AccountChangeName : Request<Packet_C2S_AccountChangeName, 74, struct Packet_S2C_ChangeNameResult> {
  u64 roleId{};
  Str<36> name;
  void wire(auto& io) { io(roleId, name); }
};

struct Packet_C2S_EnterGame : Request<Packet_C2S_EnterGame, 75, struct Packet_S2C_EnterGame> {
  Str<36> roleName;
  void wire(auto& io) { io(roleName); }
};

BARE_QUICK(Packet_C2S_LoadMultiAccount, 76);

struct Packet_C2S_AssistantSetting : Quick<Packet_C2S_AssistantSetting, 77> {
  Str<1800> settings;
  void wire(auto& io) { io(settings); }
};

BARE_QUICK(Packet_C2S_LOGOUT, 78);

struct Packet_C2S_UpdateDefaultAccount
    : Request<Packet_C2S_UpdateDefaultAccount, 79, struct Packet_S2C_UpdateDefaultAccount> {
  Str<36> roleName;
  void wire(auto& io) { io(roleName); }
};

struct Packet_C2S_ModifyAccountName : Request<Packet_C2S_ModifyAccountName, 83, struct Packet_S2C_ModifyAccountName> {
  Str<36> name;
  void wire(auto& io) { io(name); }
};

struct Packet_C2S_GameConfig : Quick<Packet_C2S_GameConfig, 90> {
  Str<2048> text;
  void wire(auto& io) { io(text); }
};

}  // namespace Protocol

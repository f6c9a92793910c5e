#pragma once

// Requests about the challenge cup.

#include "protocol/wire.h"

namespace Protocol {

struct Packet_C2S_EnterChallengeCup : Quick<Packet_C2S_EnterChallengeCup, 479, struct Packet_S2C_EnterChallengeCup> {
  u8 mode{};
  void wire(auto& io) { io(mode); }
};

struct Packet_C2S_JoinChallengeCup : Request<Packet_C2S_JoinChallengeCup, 480, struct Packet_S2C_JoinChallengeCup> {
  u8 mode{};
  void wire(auto& io) { io(mode); }
};

struct Packet_C2S_ChipMoney : Request<Packet_C2S_ChipMoney, 481, struct Packet_S2C_ChipMoney> {
  u8 mode{};
  u32 position{};
  void wire(auto& io) { io(mode, position); }
};

struct Packet_C2S_GetChallengeCupReward
    : Request<Packet_C2S_GetChallengeCupReward, 482, struct Packet_S2C_GetChallengeCupReward> {
  u8 mode{};
  void wire(auto& io) { io(mode); }
};

struct Packet_C2S_CloseChallenge : Quick<Packet_C2S_CloseChallenge, 483> {
  u8 mode{};
  void wire(auto& io) { io(mode); }
};

struct Packet_C2S_LoadCupBattle : Quick<Packet_C2S_LoadCupBattle, 484> {
  u8 mode{};
  u8 roundMask{};
  void wire(auto& io) { io(mode, roundMask); }
};

struct Packet_C2S_RequestTop64 : Quick<Packet_C2S_RequestTop64, 485> {
  u8 mode{};
  void wire(auto& io) { io(mode); }
};

struct Packet_C2S_DareChallenger : Request<Packet_C2S_DareChallenger, 486, struct Packet_S2C_DareChallenger> {
  u8 mode{};
  u8 position{};
  void wire(auto& io) { io(mode, position); }
};

BARE(Packet_C2S_AUTOCHIPMONEY, 487, struct Packet_S2C_AutoChipMoneyState);

}  // namespace Protocol

#pragma once

// What the screens of the challenge cup and the king's war share.

#include "protocol/challenge_cup.h"
#include "pvp/parts.h"
#include "state/cups.h"
#include "state/globel_value.h"
#include "ui/kit/replay.h"

namespace pvp::cup {

// In phase p the rounds before p are decided.
enum Phase { kSignUp = 0, kLastEight = 3, kLastFour = 4, kLastTwo = 5, kNoCup = 255 };

inline constexpr int kPlaces = 64, kNoPlace = 255;
inline constexpr u32 kBattlesLoaded = Protocol::Packet_S2C_CupBattleInfoEnd::kId,
                     kListAnswer = Protocol::Packet_S2C_RequestTop64::kId;

inline Protocol::Packet_S2C_EnterChallengeCup& calendar() { return GlobelValue::challengeCupInfo; }

inline Cup ofMode(int mode) { return *Cup::of(mode == Cup::kChallenge ? Cup::kChallenge : Cup::kKing); }

inline void replay(const Cup& cup, i64 battle) {
  playReport({.id = reportId(battle), .kind = cup.type == Cup::kKing ? Replay::Personal : Replay::Challenge});
}

inline Action blink() { return act::blink(1, 2); }

}  // namespace pvp::cup

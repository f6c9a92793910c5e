#pragma once

#include "state/store/challenge_cup.h"

// The members of GlobelValue that belong to one of the two cups, so that handlers and screens are written once.
struct Cup {
  enum Type : u8 { kChallenge = 0, kKing = 1 };

  // Nothing for a type that is neither.
  static std::optional<Cup> of(int type);

  Type type;
  u8& running;
  u8& knockedOut;                                                     // the player has lost a fight
  u8& roundsFought;                                                   // a bit for each level of the bracket
  std::array<std::vector<Protocol::ChallengeBattleInfo>*, 5> rounds;  // last 32 to last 2
  Protocol::ChallengeBattleInfo& final;

  Protocol::Packet_S2C_RequestTop64& top64;
  std::map<i32, Protocol::ChallengerInfo*>& players;  // by place; null once its holder is out
  std::map<std::string, i32>& places;
  std::map<i32, i32>& placeWaits;  // seconds, counted from the stamp
  std::map<i32, i32>& placeWaitStamps;

  Protocol::Packet_S2C_DareChallenger& dare;
  i8& daredPlace;
  i32& dareWait;
  i32& dareStamp;

  std::map<std::string, Protocol::ChipChallengeInfo>& chips;  // the bets, by whom they are on
  Protocol::Packet_S2C_GetChallengeCupReward& reward;
};

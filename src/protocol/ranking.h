#pragma once

// Rankings, the player's fighting power, and achievements.

#include "protocol/result.h"

namespace Protocol {

// One row of a ranking.
struct RankEntry {
  Str<36> name;
  u32 country{};
  u32 value{};
  void wire(auto& io) { io(name, country, value); }
};

// One page of a ranking.
struct Packet_S2C_LoadRankInfo : Answer<Packet_S2C_LoadRankInfo, 2447> {
  u8 type{};
  u32 total{};  // players ranked
  std::vector<RankEntry> entries;
  void wire(auto& io) { io(type, total, list16(entries)); }
};

// The player's own place.
struct Packet_S2C_RankSelfInfo : Answer<Packet_S2C_RankSelfInfo, 2448> {
  u32 rank{};
  u32 value{};
  void wire(auto& io) { io(rank, value); }
};

// The player's fighting power.
struct Packet_S2C_RankPowerSelfInfo : Answer<Packet_S2C_RankPowerSelfInfo, 2449> {
  u32 fighting_power{};
  u32 value{};
  void wire(auto& io) { io(fighting_power, value); }
};

// What one general adds to the fighting power.
struct GeneralPower {
  u32 generalId{};
  i32 power{};
  void wire(auto& io) { io(generalId, power); }
};

// What the fighting power is made of.
struct Packet_S2C_RankPowerAttriInfo : Answer<Packet_S2C_RankPowerAttriInfo, 2450> {
  i32 power{};  // the total
  i32 medalValue{};
  i32 bosomFriendValue{};
  i32 soulValue{};
  i32 horseEffect27{};
  i32 horseEffect28{};
  i32 horseEffect29{};
  i32 horseAttrSum{};
  i32 horseEffects8To10{};
  f64 medalRate{};
  f64 techRate{};
  f64 bosomFriendRate{};
  f64 prestigeRate{};
  f64 spareRate{};
  std::vector<GeneralPower> generals;
  void wire(auto& io) {
    io(power, medalValue, bosomFriendValue, soulValue, horseEffect27, horseEffect28, horseEffect29, horseAttrSum,
       horseEffects8To10, medalRate, techRate, bosomFriendRate, prestigeRate, spareRate, list16(generals));
  }
};

// How far each source of power has grown.
struct Packet_S2C_RankPowerProgress : Answer<Packet_S2C_RankPowerProgress, 2451> {
  std::array<i32, 14> values{};
  void wire(auto& io) { io(values); }
};

// One achievement.
struct AchievementState {
  u32 id{};
  u8 state{};  // its grade, or for a challenge the times done
  void wire(auto& io) { io(id, state); }
};

// The player's achievements.
struct Packet_S2C_LoadAchievement : Answer<Packet_S2C_LoadAchievement, 2477> {
  u32 score{};
  u8 percent{};
  u16 gradedCount{};
  std::array<AchievementState, 10> graded{};
  u16 challengeCount{};
  std::array<AchievementState, 16> challenges{};
  std::vector<u32> takenScores;  // the score rewards already drawn
  void wire(auto& io) { io(score, percent, gradedCount, graded, challengeCount, challenges, list16(takenScores)); }
};

// Whether a score reward was drawn.
struct Packet_S2C_DrawAchievementReward : ResultAnswer<Packet_S2C_DrawAchievementReward, 2478> {};

}  // namespace Protocol

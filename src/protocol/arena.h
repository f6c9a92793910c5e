#pragma once

// The arena, local and cross-server alike.

#include "protocol/wire.h"

namespace Protocol {

// Names a player of the arena. Requests send it back as it came.
struct AthleticsPlayerId {
  u64 playerId{};
  Str<48> serverName;
  Str<36> playerName;
  void wire(auto& io) { io(playerId, serverName, playerName); }
};

// An opponent's card.
struct AthleticsPlayerInfo : AthleticsPlayerId {
  u32 power{};
  u32 rank{};
  u16 headType{};  // 3 to 6 a master portrait, else a general's
  u16 headId{};
  u8 country{};  // 0 none, 1 Shu, 2 Wu, 3 Wei
  u16 level{};
  void wire(auto& io) {
    AthleticsPlayerId::wire(io);
    io(power, rank, headType, headId, country, level);
  }
};

// A line of the player's history.
struct AthleticsBattleInfo {
  u32 time{};
  i16 duelNumber{};  // told when the duel was won
  i32 placesGained{};
  u8 attacked{};  // 1: the player was the attacker
  u8 won{};
  u8 duelResult{};  // of the fighters before the battle: 3 won, 4 lost, 5 none
  u8 hadDuel{};
  u64 challengeReport{};
  u64 personalReport{};
  AthleticsPlayerId opponent;
  void wire(auto& io) {
    io(time, duelNumber, placesGained, attacked, won, duelResult, hadDuel, challengeReport, personalReport, opponent);
  }
};

// A finished fight among the top three.
struct AthleticsBattleResult {
  u64 personalReport{};
  u64 challengeReport{};
  u32 place{};  // that the attacker took
  u32 time{};
  u64 attackerId{};
  Str<36> attackerName;
  Str<48> attackerServerName;
  u64 defenderId{};
  Str<36> defenderName;
  Str<48> defenderServerName;
  void wire(auto& io) {
    io(personalReport, challengeReport, place, time, attackerId, attackerName, attackerServerName, defenderId,
       defenderName, defenderServerName);
  }
};

// An arena achievement.
struct AthleticsAchievementInfo {
  u32 kind{};  // 1 with progress, 2 without
  u32 index{};
  u32 target{};
  u32 reward{};  // points
  u32 state{};   // 1 not reached, 2 to be claimed, 3 claimed
  void wire(auto& io) { io(kind, index, target, reward, state); }
};

// A general in the line-up of a ranked player.
struct AthleticsTipEntry {
  u8 place{};  // 1 to 9
  u32 generalId{};
  u32 skinId{};
  void wire(auto& io) { io(place, generalId, skinId); }
};

// All that the arena window shows.
struct Packet_S2C_LoadAthleticsInfo : Answer<Packet_S2C_LoadAthleticsInfo, 3667> {
  u16 boughtTimes{};  // challenges bought today
  u16 usedTimes{};    // challenges used today
  u32 rank{};
  u32 coolDownEnd{};  // server time
  u32 integral{};
  u32 fightGeneralId{};  // 0 while none is saved
  i32 bonus{};           // added to the fighter's strength
  std::vector<AthleticsPlayerInfo> opponents;
  std::vector<AthleticsBattleInfo> battles;
  void wire(auto& io) {
    io(boughtTimes, usedTimes, rank, coolDownEnd, integral, fightGeneralId, bonus, list16(opponents, 3),
       list16(battles));
  }
};

// A page of the rank list.
struct Packet_S2C_LoadAthleticsRank : Answer<Packet_S2C_LoadAthleticsRank, 3668> {
  u32 value{};
  u16 pageCount{};
  u16 page{};  // counted from 1
  std::vector<AthleticsPlayerInfo> players;
  void wire(auto& io) { io(value, pageCount, page, list16(players)); }
};

// Other opponents.
struct Packet_S2C_AthleticsChangePlayer : Answer<Packet_S2C_AthleticsChangePlayer, 3669> {
  std::vector<AthleticsPlayerInfo> players;
  void wire(auto& io) { io(list16(players)); }
};

// A challenge was answered.
struct Packet_S2C_AthleticsChallengePlayer : Answer<Packet_S2C_AthleticsChallengePlayer, 3670> {
  u8 usedTimes{};  // unchanged if it was refused
  u8 refusal{};
  u32 value{};
  void wire(auto& io) { io(usedTimes, refusal, value); }
};

// Challenges were bought.
struct Packet_S2C_AthleticsBuyTimes : Answer<Packet_S2C_AthleticsBuyTimes, 3671> {
  u8 usedTimes{};
  u32 coolDownEnd{};
  void wire(auto& io) { io(usedTimes, coolDownEnd); }
};

// The wait before the next challenge.
struct Packet_S2C_AthleticsCoolDown : Answer<Packet_S2C_AthleticsCoolDown, 3672> {
  u32 coolDownEnd{};
  void wire(auto& io) { io(coolDownEnd); }
};

// A new line of the history.
struct Packet_S2C_AthleticsBattleData : Answer<Packet_S2C_AthleticsBattleData, 3673> {
  u32 value{};
  AthleticsBattleInfo battle;
  void wire(auto& io) { io(value, battle); }
};

// The fighter was saved.
struct Packet_S2C_AthleticsSave : Answer<Packet_S2C_AthleticsSave, 3674> {
  u32 generalId{};
  void wire(auto& io) { io(generalId); }
};

// The rank reward was drawn.
struct Packet_S2C_DrawReward : Answer<Packet_S2C_DrawReward, 3675> {
  u8 result{};
  void wire(auto& io) { io(result); }
};

// A ranked player's card.
struct Packet_S2C_LoadAthleticsRankPlayerInfo : Answer<Packet_S2C_LoadAthleticsRankPlayerInfo, 3676> {
  Str<30> guildName;
  AthleticsPlayerId player;
  u32 rank{};
  u32 generalId{};  // his fighter
  u32 formationId{};
  u32 power{};
  u16 level{};
  u16 value{};
  std::vector<AthleticsTipEntry> entries;
  void wire(auto& io) { io(guildName, player, rank, generalId, formationId, power, level, value, list8(entries, 5)); }
};

// The arena server's clock.
struct Packet_S2C_AthleticsGetServerTime : Answer<Packet_S2C_AthleticsGetServerTime, 3677> {
  u32 serverTime{};
  void wire(auto& io) { io(serverTime); }
};

// Points were exchanged.
struct Packet_S2C_AthleticsExchangeItem : Answer<Packet_S2C_AthleticsExchangeItem, 3678> {
  u32 pointsLeft{};
  void wire(auto& io) { io(pointsLeft); }
};

// The rewards by rank.
struct Packet_S2C_AthleticsViewReward : Answer<Packet_S2C_AthleticsViewReward, 3679> {
  Str<1000> rewardText;  // "first,last:a,b,flag;a,b,flag#..."
  void wire(auto& io) { io(rewardText); }
};

// The player's own rank.
struct Packet_S2C_AthleticsSelfRank : Answer<Packet_S2C_AthleticsSelfRank, 3680> {
  u32 rank{};
  void wire(auto& io) { io(rank); }
};

// The arena's tiers and points.
struct Packet_S2C_GetAthleticsConfig : Answer<Packet_S2C_GetAthleticsConfig, 3681> {
  Str<1000> configJson;  // has "integral", "reward" and "free_integral"
  void wire(auto& io) { io(configJson); }
};

// The saved fighter.
struct Packet_S2C_GetAthleticsFightGeneral : Answer<Packet_S2C_GetAthleticsFightGeneral, 3682> {
  u32 generalId{};
  void wire(auto& io) { io(generalId); }
};

// Whether the local or the cross-server arena runs.
struct Packet_S2C_AthleticsStatus : Answer<Packet_S2C_AthleticsStatus, 3683> {
  u8 kind{};  // 1 local, else cross-server
  u8 value{};
  Str<60> serverText;  // the master server
  void wire(auto& io) { io(kind, value, serverText); }
};

// Points were won.
struct Packet_S2C_AthleticsGetIntegral : Answer<Packet_S2C_AthleticsGetIntegral, 3684> {
  u32 points{};
  u32 exchangesToday{};
  void wire(auto& io) { io(points, exchangesToday); }
};

// The generals already exchanged.
struct Packet_S2C_AthleticsGetExchangedGeneral : Answer<Packet_S2C_AthleticsGetExchangedGeneral, 3685> {
  u16 count{};  // as announced, which may be more than the ids held
  std::vector<u32> generalIds;
  void wire(auto& io) { io(count, items(generalIds, count, 500)); }
};

// A top-three fight has ended.
struct Packet_S2C_AthleticsBattleResult : Answer<Packet_S2C_AthleticsBattleResult, 3686>, AthleticsBattleResult {
  using AthleticsBattleResult::wire;
};

// The saved top-three fights.
struct Packet_S2C_AthleticsBattleSaveList : Answer<Packet_S2C_AthleticsBattleSaveList, 3687> {
  std::vector<AthleticsBattleResult> results;
  void wire(auto& io) { io(list16(results)); }
};

// The arena achievements.
struct Packet_S2C_LoadAthleticsAchievementInfo : Answer<Packet_S2C_LoadAthleticsAchievementInfo, 3688> {
  u32 progress{};
  u32 value{};
  std::vector<AthleticsAchievementInfo> achievements;
  void wire(auto& io) { io(progress, value, list16(achievements)); }
};

// An achievement was rewarded.
struct Packet_S2C_RewardAthleticsAchievement : Answer<Packet_S2C_RewardAthleticsAchievement, 3689> {
  u32 valueA{};
  u32 valueB{};
  u32 integral{};  // the player's points afterwards
  void wire(auto& io) { io(valueA, valueB, integral); }
};

}  // namespace Protocol

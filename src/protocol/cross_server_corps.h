#pragma once

// The hall in which corps of several servers are matched against each other. Only a real server can confirm the
// sizes of its records.

#include "protocol/wire.h"

namespace Protocol {

struct CorpsInfo {
  u64 value{};
  u32 teamId{};
  Str<36> teamLeader;
  Str<48> serverName;
  Str<30> serverId;
  u32 teamJoinLevel{};
  u32 teamJoinEfficiency{};
  u32 teamCombatEfficiency{};
  u32 country{};
  u32 teamNumber{};
  u32 teamScore{};
  u32 teamRank{};
  void wire(auto& io) {
    io(value, teamId, teamLeader, serverName, serverId, teamJoinLevel, teamJoinEfficiency, teamCombatEfficiency,
       country, teamNumber, teamScore, teamRank);
  }
};

// A member of a corps.
struct CorpsPlayerInfo {
  u64 accid{};
  u32 teamId{};
  u32 level{};
  Str<36> username;
  Str<48> serverName;
  Str<30> serverId;
  u32 efficiency{};
  i32 position{};  // in the formation; negative for none
  u32 office{};    // 1 for the leader, 2 for a deputy
  void wire(auto& io) { io(accid, teamId, level, username, serverName, serverId, efficiency, position, office); }
};

// A scheduled match.
struct CorpsMatchInfo {
  u64 reportId{};  // 0 until it is fought
  u32 matchIndex{};
  u32 value2{};
  u32 beginTimestamp{};
  u32 winnerTeamId{};
  u32 teamIdA{};
  u32 teamIdB{};
  Str<36> leaderNameA;
  Str<48> serverNameA;
  Str<36> leaderNameB;
  Str<48> serverNameB;
  void wire(auto& io) {
    io(reportId, matchIndex, value2, beginTimestamp, winnerTeamId, teamIdA, teamIdB, leaderNameA, serverNameA,
       leaderNameB, serverNameB);
  }
};

// A fighter of a match.
struct CorpsBattlePlayerInfo {
  u64 playerId{};
  Str<36> userName;
  Str<48> serverName;
  i32 position{};  // in the formation
  void wire(auto& io) { io(playerId, userName, serverName, position); }
};

// A page of corps.
struct Packet_S2C_CrossServerAllCorpsInfo : Answer<Packet_S2C_CrossServerAllCorpsInfo, 3718> {
  i32 marker{};  // -1 on the last page
  std::vector<CorpsInfo> corps;
  void wire(auto& io) { io(marker, list32(corps)); }
};

// The player's corps and the event's stage.
struct Packet_S2C_CrossServerCorpsPlayerState : Answer<Packet_S2C_CrossServerCorpsPlayerState, 3719> {
  u32 teamId{};  // 0 for none
  u32 stage{};
  void wire(auto& io) { io(teamId, stage); }
};

// One corps changed.
struct Packet_S2C_CrossServerCorpsInfo : Answer<Packet_S2C_CrossServerCorpsInfo, 3720>, CorpsInfo {
  using CorpsInfo::wire;
};

// A corps was dissolved.
struct Packet_S2C_CrossServerCorpsDiss : Answer<Packet_S2C_CrossServerCorpsDiss, 3721> {
  u32 teamId{};
  void wire(auto& io) { io(teamId); }
};

// The corps' record.
struct Packet_S2C_CrossServerCorpsRecord : Answer<Packet_S2C_CrossServerCorpsRecord, 3722> {
  u32 result{};  // 0 if it failed
  void wire(auto& io) { io(result); }
};

// One member changed.
struct Packet_S2C_CrossServerCorpsPlayerInfo : Answer<Packet_S2C_CrossServerCorpsPlayerInfo, 3723>, CorpsPlayerInfo {
  using CorpsPlayerInfo::wire;
};

// A member left.
struct Packet_S2C_CrossServerCorpsPlayerLeave : Answer<Packet_S2C_CrossServerCorpsPlayerLeave, 3724> {
  u32 value{};
  u64 playerId{};
  Str<30> serverId;
  void wire(auto& io) { io(value, playerId, serverId); }
};

// A page of members.
struct Packet_S2C_CrossServerAllCorpsPlayerInfo : Answer<Packet_S2C_CrossServerAllCorpsPlayerInfo, 3725> {
  i32 marker{};  // -1 on the last page
  std::vector<CorpsPlayerInfo> players;
  void wire(auto& io) { io(marker, list32(players)); }
};

// One match changed.
struct Packet_S2C_CrossServerCorpsMatchInfo : Answer<Packet_S2C_CrossServerCorpsMatchInfo, 3726>, CorpsMatchInfo {
  using CorpsMatchInfo::wire;
};

// A page of matches.
struct Packet_S2C_CrossServerCorpsMatchList : Answer<Packet_S2C_CrossServerCorpsMatchList, 3727> {
  i32 marker{};  // -1 on the last page
  std::vector<CorpsMatchInfo> matches;
  void wire(auto& io) { io(marker, list32(matches)); }
};

// The two corps of a match.
struct Packet_S2C_CrossServerCorpsBattleTitle : Answer<Packet_S2C_CrossServerCorpsBattleTitle, 3728> {
  u32 attacker{};  // 1 if it is corps A
  u32 teamCountryA{};
  u32 teamCountryB{};
  u32 teamAddA{};
  u32 teamAddB{};
  u32 teamNumberA{};
  u32 teamNumberB{};
  Str<36> teamLeaderA;
  Str<48> serverNameA;
  Str<36> teamLeaderB;
  Str<48> serverNameB;
  void wire(auto& io) {
    io(attacker, teamCountryA, teamCountryB, teamAddA, teamAddB, teamNumberA, teamNumberB, teamLeaderA, serverNameA,
       teamLeaderB, serverNameB);
  }
};

// A page of a match's fighters.
struct Packet_S2C_CrossServerCorpsBattlePlayerInfo : Answer<Packet_S2C_CrossServerCorpsBattlePlayerInfo, 3729> {
  u32 side{};    // 1 or 2
  i32 marker{};  // -1 on the last page
  std::vector<CorpsBattlePlayerInfo> players;
  void wire(auto& io) { io(side, marker, list32(players)); }
};

// The fighter who challenges now.
struct Packet_S2C_CrossServerCorpsBattleChallenger : Answer<Packet_S2C_CrossServerCorpsBattleChallenger, 3730> {
  i32 position{};
  u32 power{};
  void wire(auto& io) { io(position, power); }
};

// A fight's report is ready.
struct Packet_S2C_CrossServerCorpsBattleResult : Answer<Packet_S2C_CrossServerCorpsBattleResult, 3731> {
  u64 reportId{};
  u32 kind{};  // 2 a group battle, else a single challenge
  u32 value{};
  void wire(auto& io) { io(reportId, kind, value); }
};

// The rank of the corps.
struct Packet_S2C_CrossServerCorpsBattleRank : Answer<Packet_S2C_CrossServerCorpsBattleRank, 3732> {
  std::vector<CorpsInfo> corps;
  void wire(auto& io) { io(list32(corps)); }
};

// The hall's waits.
struct Packet_S2C_CrossServerCorpsCdInfo : Answer<Packet_S2C_CrossServerCorpsCdInfo, 3733> {
  u32 kind{};
  u32 seconds{};
  u32 valueC{};
  void wire(auto& io) { io(kind, seconds, valueC); }
};

// The stage and the seconds it has left.
struct Packet_S2C_CrossServerCorpsBattleDownTime : Answer<Packet_S2C_CrossServerCorpsBattleDownTime, 3734> {
  u32 stage{};
  Countdown countdown;
  void wire(auto& io) { io(stage, countdown); }
};

// The player's reward.
struct Packet_S2C_CrossServerCorpsBattleReward : Answer<Packet_S2C_CrossServerCorpsBattleReward, 3735> {
  i32 kind{};  // 0: on offer; -1 in the store until a reward has come
  u32 rank{};
  u32 score{};
  u32 leader{};  // 1 if he led his corps
  void wire(auto& io) { io(kind, rank, score, leader); }
};

// Further corps.
struct Packet_S2C_CrossServerCorpsOther : Answer<Packet_S2C_CrossServerCorpsOther, 3736> {
  u8 ownCountry{};
  u32 offset{};
  u32 total{};
  std::vector<CorpsInfo> corps;
  void wire(auto& io) { io(ownCountry, offset, total, list32(corps)); }
};

}  // namespace Protocol

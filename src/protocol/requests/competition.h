#pragma once

// Requests about the competition, on the own server and across servers.

#include "protocol/wire.h"

namespace Protocol {

BARE(Packet_C2S_CompetitionSignup, 1219, struct Packet_S2C_CompetitionSignupRes);
BARE_QUICK(Packet_C2S_CompetitionGetFightPair, 1220);
BARE(Packet_C2S_CompetitionSave, 1221, struct Packet_S2C_CompetitionSaveRes);
// A cheer or a taken first move is settled once the duel has been shown anew.
BARE(Packet_C2S_CompetitionRobAttackSide, 1222, struct Packet_S2C_CompetitionFightPair);

struct Packet_C2S_CompetitionCheer
    : Request<Packet_C2S_CompetitionCheer, 1223, struct Packet_S2C_CompetitionFightPair> {
  Str<48> server;
  u64 playerId{};
  void wire(auto& io) { io(server, playerId); }
};

struct Packet_C2S_CompetitionGet32FightPair : Quick<Packet_C2S_CompetitionGet32FightPair, 1224> {
  u8 zoneType{};
  void wire(auto& io) { io(zoneType); }
};

// Shows another player's duel.
struct Packet_C2S_CompetitionChangeFightPair : Quick<Packet_C2S_CompetitionChangeFightPair, 1225> {
  Str<48> server;
  u64 playerId{};
  void wire(auto& io) { io(server, playerId); }
};

BARE_QUICK(Packet_C2S_CompetitionGetCheerHistory, 1227);

struct Packet_C2S_CompetitionGetSignupNum : Quick<Packet_C2S_CompetitionGetSignupNum, 1228> {
  u8 value{1};
  void wire(auto& io) { io(value); }
};

BARE_QUICK(Packet_C2S_CompetitionGetServerTime, 1229);
BARE_QUICK(Packet_C2S_CompetitionGetCheerPair, 1230);

struct Packet_C2S_CompetitionGetBattleRecord : Quick<Packet_C2S_CompetitionGetBattleRecord, 1232> {
  u8 zoneType{};
  void wire(auto& io) { io(zoneType); }
};

BARE_QUICK(Packet_C2S_CompetitionGetSelfFightHistory, 1233);

struct Packet_C2S_CompetitionPointExchange
    : Request<Packet_C2S_CompetitionPointExchange, 1234, struct Packet_S2C_CompetitionExchange> {
  u32 groupKey{};
  u32 index{};
  void wire(auto& io) { io(groupKey, index); }
};

struct Packet_C2S_CompetitionGetConfig : Quick<Packet_C2S_CompetitionGetConfig, 1235> {
  u32 isLocal{};
  void wire(auto& io) { io(isLocal); }
};

BARE_QUICK(Packet_C2S_CompetitionPointsInfo, 1236);
BARE_QUICK(Packet_C2S_CompetitionAutoSignUpInfo, 1237);
BARE(Packet_C2S_CompetitionAutoSignUpReq, 1238, struct Packet_S2C_CompetitionAutoSignUpAck);
BARE_QUICK(Packet_C2S_CompetitionExchangeInfo, 1239);
BARE_QUICK(Packet_C2S_CrossServerCompetitionGetFightPair, 1259);

struct Packet_C2S_CrossServerCompetitionGet32FightPair : Quick<Packet_C2S_CrossServerCompetitionGet32FightPair, 1260> {
  u8 zoneType{};
  void wire(auto& io) { io(zoneType); }
};

BARE(Packet_C2S_CrossServerCompetitionSave, 1261, struct Packet_S2C_CompetitionSaveRes);
BARE(Packet_C2S_CrossServerCompetitionRobAttackSide, 1262, struct Packet_S2C_CompetitionFightPair);

struct Packet_C2S_CrossServerCompetitionCheer
    : Request<Packet_C2S_CrossServerCompetitionCheer, 1263, struct Packet_S2C_CompetitionFightPair> {
  Str<48> server;
  u64 playerId{};
  void wire(auto& io) { io(server, playerId); }
};

struct Packet_C2S_CrossServerCompetitionChangeFightPair
    : Quick<Packet_C2S_CrossServerCompetitionChangeFightPair, 1264> {
  Str<48> server;
  u64 playerId{};
  void wire(auto& io) { io(server, playerId); }
};

BARE_QUICK(Packet_C2S_CrossServerCompetitionGetCheerHistory, 1265);

struct Packet_C2S_CrossServerCompetitionGetSignupNum : Quick<Packet_C2S_CrossServerCompetitionGetSignupNum, 1266> {
  u8 value{1};
  void wire(auto& io) { io(value); }
};

BARE_QUICK(Packet_C2S_CrossServerCompetitionGetCheerPair, 1267);

struct Packet_C2S_CrossServerCompetitionGetBattleRecord
    : Quick<Packet_C2S_CrossServerCompetitionGetBattleRecord, 1268> {
  u8 zoneType{};
  void wire(auto& io) { io(zoneType); }
};

BARE_QUICK(Packet_C2S_CrossServerCompetitionGetSelfFightHistory, 1269);

struct Packet_C2S_CompetitionChallenge16Fight
    : Request<Packet_C2S_CompetitionChallenge16Fight, 1270, struct Packet_S2C_CompetitionChallenge> {
  Str<48> server;
  u64 playerId{};
  void wire(auto& io) { io(server, playerId); }
};

struct Packet_C2S_CrossServerCompetitionChallenge16Fight
    : Request<Packet_C2S_CrossServerCompetitionChallenge16Fight, 1270, struct Packet_S2C_CompetitionChallenge> {
  Str<48> server;
  u64 playerId{};
  void wire(auto& io) { io(server, playerId); }
};

struct Packet_C2S_CompetitionLike16Fight
    : Request<Packet_C2S_CompetitionLike16Fight, 1271, struct Packet_S2C_CompetitionLike> {
  u64 playerId{};
  u32 goldLike{};
  Str<48> server;
  void wire(auto& io) { io(playerId, goldLike, server); }
};

struct Packet_C2S_CrossServerCompetitionLike16Fight
    : Request<Packet_C2S_CrossServerCompetitionLike16Fight, 1271, struct Packet_S2C_CompetitionLike> {
  u64 playerId{};
  u32 goldLike{};
  Str<48> server;
  void wire(auto& io) { io(playerId, goldLike, server); }
};

struct Packet_C2S_CompetitionChallenge16FightInfo : Quick<Packet_C2S_CompetitionChallenge16FightInfo, 1272> {
  u64 playerId{};
  Str<48> server;
  void wire(auto& io) { io(playerId, server); }
};

struct Packet_C2S_CrossServerCompetitionChallenge16FightInfo
    : Quick<Packet_C2S_CrossServerCompetitionChallenge16FightInfo, 1272> {
  u64 playerId{};
  Str<48> server;
  void wire(auto& io) { io(playerId, server); }
};

BARE_QUICK(Packet_C2S_CompetitionChallenge16FightID, 1273);
BARE_QUICK(Packet_C2S_CrossServerCompetitionChallenge16FightID, 1273);
BARE_QUICK(Packet_C2S_CompetitionExchangeIntergralInfo, 1274);

struct Packet_C2S_CompetitionIntergralExchange
    : Request<Packet_C2S_CompetitionIntergralExchange, 1275, struct Packet_S2C_CompetitionExchange> {
  u32 groupKey{};
  u32 index{};
  void wire(auto& io) { io(groupKey, index); }
};

}  // namespace Protocol

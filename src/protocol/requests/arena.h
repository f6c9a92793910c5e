#pragma once

// Requests about the arena, on the own server and across servers.

#include "protocol/wire.h"

namespace Protocol {

BARE_QUICK(Packet_C2S_EnterAthletics, 1369, struct Packet_S2C_LoadAthleticsInfo);

struct Packet_C2S_LoadAthleticsRank : Quick<Packet_C2S_LoadAthleticsRank, 1370> {
  u16 page{};
  void wire(auto& io) { io(page); }
};

BARE_NEW_OFFER(Packet_C2S_AthleticsChangePlayer, 1371);

struct Packet_C2S_AthleticsChallengePlayer : Request<Packet_C2S_AthleticsChallengePlayer, 1372> {
  u64 playerId{};
  Str<48> server;
  Str<36> name;
  void wire(auto& io) { io(playerId, server, name); }
};

BARE_NEW_OFFER(Packet_C2S_AthleticsBuyTimes, 1373, struct Packet_S2C_AthleticsBuyTimes);
BARE(Packet_C2S_AthleticsCoolDown, 1374);

struct Packet_C2S_AthleticsSave : Request<Packet_C2S_AthleticsSave, 1375> {
  u32 generalId{};
  void wire(auto& io) { io(generalId); }
};

BARE(Packet_C2S_AthleticsDrawReward, 1376);

struct Packet_C2S_AthleticsLoadRankPlayerInfo : Quick<Packet_C2S_AthleticsLoadRankPlayerInfo, 1377> {
  u64 playerId{};
  Str<48> server;
  Str<36> name;
  void wire(auto& io) { io(playerId, server, name); }
};

BARE_QUICK(Packet_C2S_AthleticsGetServerTime, 1378);

struct Packet_C2S_AthleticsExchangeItem
    : Request<Packet_C2S_AthleticsExchangeItem, 1379, struct Packet_S2C_AthleticsExchangeItem> {
  u32 goodId{};
  u32 count{1};
  void wire(auto& io) { io(goodId, count); }
};

BARE_QUICK(Packet_C2S_AthleticsViewReward, 1380);
BARE_QUICK(Packet_C2S_AthleticsGetConfig, 1382);
BARE_QUICK(Packet_C2S_AthleticsGetIntegral, 1383);
BARE_QUICK(Packet_C2S_AthleticsGetExchangedGeneral, 1384);
BARE_QUICK(Packet_C2S_AthleticsIntergralSystem, 1385, struct Packet_S2C_LoadAthleticsAchievementInfo);

struct Packet_C2S_AthleticsRewardAchievement
    : Request<Packet_C2S_AthleticsRewardAchievement, 1386, struct Packet_S2C_RewardAthleticsAchievement> {
  u32 kind{};
  u32 index{};
  void wire(auto& io) { io(kind, index); }
};

BARE_QUICK(Packet_C2S_EnterCrossServerAthletics, 1399);

struct Packet_C2S_LoadCrossServerAthleticsRank : Quick<Packet_C2S_LoadCrossServerAthleticsRank, 1400> {
  u16 page{};
  void wire(auto& io) { io(page); }
};

BARE_NEW_OFFER(Packet_C2S_CrossServerAthleticsChangePlayer, 1401);

struct Packet_C2S_CrossServerAthleticsChallengePlayer : Request<Packet_C2S_CrossServerAthleticsChallengePlayer, 1402> {
  u64 playerId{};
  Str<48> server;
  Str<36> name;
  void wire(auto& io) { io(playerId, server, name); }
};

BARE_NEW_OFFER(Packet_C2S_CrossServerAthleticsBuyTimes, 1403);
BARE(Packet_C2S_CrossServerAthleticsCoolDown, 1404);

struct Packet_C2S_CrossServerAthleticsSave : Request<Packet_C2S_CrossServerAthleticsSave, 1405> {
  u32 generalId{};
  void wire(auto& io) { io(generalId); }
};

BARE(Packet_C2S_CrossServerAthleticsDrawReward, 1406);

struct Packet_C2S_CrossServerAthleticsLoadRankPlayerInfo
    : Quick<Packet_C2S_CrossServerAthleticsLoadRankPlayerInfo, 1407> {
  u64 playerId{};
  Str<48> server;
  Str<36> name;
  void wire(auto& io) { io(playerId, server, name); }
};

BARE_QUICK(Packet_C2S_CrossServerAthleticsGetServerTime, 1408);
BARE_QUICK(Packet_C2S_CrossServerAthleticsViewReward, 1410);
BARE_QUICK(Packet_C2S_CrossServerAthleticsGetConfig, 1412);

}  // namespace Protocol

#pragma once

// Exploring the ancient cities.

#include "protocol/wire.h"

namespace Protocol {

// How far the player got in one city.
struct PassCityInfo {
  u32 cityId{};
  u8 floorReached{};
  u8 firstPassState{};  // 1: its reward can be claimed
  void wire(auto& io) { io(cityId, floorReached, firstPassState); }
};

// A player who has passed.
struct AncientCityGuide {
  Str<36> playerName;
  u16 level{};
  u64 reportId{};
  void wire(auto& io) { io(playerName, level, reportId); }
};

// A reward found in a city.
struct AncientCityReward {
  u16 rewardType{};
  u32 rewardId{};
  u32 count{};
  void wire(auto& io) { io(rewardType, rewardId, count); }
};

// The cities and the player's progress.
struct Packet_S2C_EnterAncientCity : Answer<Packet_S2C_EnterAncientCity, 3468> {
  u32 usedToday{};
  u32 boughtToday{};
  std::vector<PassCityInfo> cities;
  void wire(auto& io) { io(usedToday, boughtToday, list16(cities)); }
};

// The player stepped into a city.
struct Packet_S2C_EnterAncientCityScene : Answer<Packet_S2C_EnterAncientCityScene, 3469> {
  i16 detours{};
  u8 floor{};
  void wire(auto& io) { io(detours, floor); }
};

// A step was made.
struct Packet_S2C_AncientCityMove : Answer<Packet_S2C_AncientCityMove, 3470> {
  u8 moveResult{};
  void wire(auto& io) { io(moveResult); }
};

// An NPC blocks the way.
struct Packet_S2C_AncientCityMeetNpc : Answer<Packet_S2C_AncientCityMeetNpc, 3471> {
  u8 troopIndex{};
  void wire(auto& io) { io(troopIndex); }
};

// Another player blocks the way.
struct Packet_S2C_AncientCityMeetPlayer : Answer<Packet_S2C_AncientCityMeetPlayer, 3472> {
  Str<36> playerName;
  u16 level{};
  u32 power{};
  u32 generalId{};
  void wire(auto& io) { io(playerName, level, power, generalId); }
};

// A merchant was met.
struct Packet_S2C_AncientCityMeetMerchant : Answer<Packet_S2C_AncientCityMeetMerchant, 3473> {};

// A treasure was found; this is all that the run has brought so far.
struct Packet_S2C_AncientCityMeetTreasure : Answer<Packet_S2C_AncientCityMeetTreasure, 3474> {
  std::vector<AncientCityReward> rewards;
  void wire(auto& io) { io(list16(rewards)); }
};

// A secret room was found.
struct Packet_S2C_AncientCityMeetSecretRoom : Answer<Packet_S2C_AncientCityMeetSecretRoom, 3475> {
  u8 state{};  // 1: it can be entered
  void wire(auto& io) { io(state); }
};

// The player went round an enemy.
struct Packet_S2C_DetourAncientCity : Answer<Packet_S2C_DetourAncientCity, 3476> {
  u32 detourValue{};
  void wire(auto& io) { io(detourValue); }
};

// Reports of players who have passed.
struct Packet_S2C_LookUpAncientCityGuide : Answer<Packet_S2C_LookUpAncientCityGuide, 3477> {
  std::vector<AncientCityGuide> guides;
  void wire(auto& io) { io(list16(guides)); }
};

// Inspiration was bought.
struct Packet_S2C_AncientCityInspire : Answer<Packet_S2C_AncientCityInspire, 3478> {
  u8 result{};
  u8 kind{};
  u8 value{};
  void wire(auto& io) { io(result, kind, value); }
};

// Rewards were drawn.
struct Packet_S2C_AncientCityGetReward : Answer<Packet_S2C_AncientCityGetReward, 3479> {
  u8 kind{};  // 3 won from a player, 4 a floor's chest
  std::vector<AncientCityReward> rewards;
  void wire(auto& io) { io(kind, list16(rewards)); }
};

// A reward was found.
struct Packet_S2C_AncientCityFindReward : Answer<Packet_S2C_AncientCityFindReward, 3480> {};

// An exchange was made.
struct Packet_S2C_AncientCityExchange : Answer<Packet_S2C_AncientCityExchange, 3481> {
  u32 goodId{};
  u32 exchangeValue2{};
  void wire(auto& io) { io(goodId, exchangeValue2); }
};

// The outcome of a fight.
struct Packet_S2C_AncientCityBattleRes : Answer<Packet_S2C_AncientCityBattleRes, 3482> {
  u8 opponent{};  // 0 a troop, 1 a player
  u8 outcome{};   // 1 won, 0 lost
  void wire(auto& io) { io(opponent, outcome); }
};

// The secret room was repaired.
struct Packet_S2C_RepairSecretRoom : Answer<Packet_S2C_RepairSecretRoom, 3483> {};

// The explorations made and left.
struct Packet_S2C_AncientCityQuestTimes : Answer<Packet_S2C_AncientCityQuestTimes, 3484> {
  u32 questValue1{};
  u32 questValue2{};
  void wire(auto& io) { io(questValue1, questValue2); }
};

// The reward for a first pass was drawn.
struct Packet_S2C_GetFirstPassReward : Answer<Packet_S2C_GetFirstPassReward, 3485> {
  u32 cityId{};
  void wire(auto& io) { io(cityId); }
};

// The winner of a challenge took one piece from the bag.
struct Packet_S2C_GetLoseJade : Answer<Packet_S2C_GetLoseJade, 3486> {
  u16 rewardType{};
  void wire(auto& io) { io(rewardType); }
};

// The reward on offer was changed.
struct Packet_S2C_AncientCityChangeReward : Answer<Packet_S2C_AncientCityChangeReward, 3490> {
  u32 grade{};
  void wire(auto& io) { io(grade); }
};

// Explorations were bought.
struct Packet_S2C_AncientCityBuyTimes : Answer<Packet_S2C_AncientCityBuyTimes, 3491> {
  u32 boughtToday{};
  void wire(auto& io) { io(boughtToday); }
};

struct Packet_S2C_AncientCityGoldMerchantBuyAll : Answer<Packet_S2C_AncientCityGoldMerchantBuyAll, 3487> {};

struct Packet_S2C_AncientCityMeetGoldMerchant : Answer<Packet_S2C_AncientCityMeetGoldMerchant, 3488> {};

struct Packet_S2C_AncientCitySweep : Answer<Packet_S2C_AncientCitySweep, 3489> {};

}  // namespace Protocol

#pragma once

// Exploring the ancient cities.

#include "protocol/wire.h"

namespace Protocol {

// How far the player got in one city.
struct PassCityInfo {
  u32 cityId{};
  u8 passFlag{};
  u8 passFlag2{};
  void wire(auto& io) { io(cityId, passFlag, passFlag2); }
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
  u32 rewardValue{};
  void wire(auto& io) { io(rewardType, rewardId, rewardValue); }
};

// 3468: The cities and the player's progress.
struct Packet_S2C_EnterAncientCity : Answer<Packet_S2C_EnterAncientCity> {
  u32 cityValue1{};
  u32 cityValue2{};
  std::vector<PassCityInfo> cities;
  void wire(auto& io) { io(cityValue1, cityValue2, list16(cities)); }
};

// 3469: The player stepped into a city.
struct Packet_S2C_EnterAncientCityScene : Answer<Packet_S2C_EnterAncientCityScene> {
  u16 sceneValue{};
  u8 sceneFlag{};
  void wire(auto& io) { io(sceneValue, sceneFlag); }
};

// 3470: A step was made.
struct Packet_S2C_AncientCityMove : Answer<Packet_S2C_AncientCityMove> {
  u8 moveResult{};
  void wire(auto& io) { io(moveResult); }
};

// 3471: An NPC blocks the way.
struct Packet_S2C_AncientCityMeetNpc : Answer<Packet_S2C_AncientCityMeetNpc> {
  u8 npcResult{};
  void wire(auto& io) { io(npcResult); }
};

// 3472: Another player blocks the way.
struct Packet_S2C_AncientCityMeetPlayer : Answer<Packet_S2C_AncientCityMeetPlayer> {
  Str<36> playerName;
  u16 playerValue{};
  u32 playerValue1{};
  u32 playerValue2{};
  void wire(auto& io) { io(playerName, playerValue, playerValue1, playerValue2); }
};

// 3473: A merchant was met.
struct Packet_S2C_AncientCityMeetMerchant : Answer<Packet_S2C_AncientCityMeetMerchant> {};

// 3474: A treasure was found.
struct Packet_S2C_AncientCityMeetTreasure : Answer<Packet_S2C_AncientCityMeetTreasure> {
  std::vector<AncientCityReward> rewards;
  void wire(auto& io) { io(list16(rewards)); }
};

// 3475: A secret room was found.
struct Packet_S2C_AncientCityMeetSecretRoom : Answer<Packet_S2C_AncientCityMeetSecretRoom> {
  u8 roomResult{};
  void wire(auto& io) { io(roomResult); }
};

// 3476: The player went round an enemy.
struct Packet_S2C_DetourAncientCity : Answer<Packet_S2C_DetourAncientCity> {
  u32 detourValue{};
  void wire(auto& io) { io(detourValue); }
};

// 3477: Reports of players who have passed.
struct Packet_S2C_LookUpAncientCityGuide : Answer<Packet_S2C_LookUpAncientCityGuide> {
  std::vector<AncientCityGuide> guides;
  void wire(auto& io) { io(list16(guides)); }
};

// 3478: Inspiration was bought.
struct Packet_S2C_AncientCityInspire : Answer<Packet_S2C_AncientCityInspire> {
  u8 result{};
  u8 inspireValue1{};
  u8 inspireValue2{};
  void wire(auto& io) { io(result, inspireValue1, inspireValue2); }
};

// 3479: Rewards were drawn.
struct Packet_S2C_AncientCityGetReward : Answer<Packet_S2C_AncientCityGetReward> {
  u8 rewardResult{};
  std::vector<AncientCityReward> rewards;
  void wire(auto& io) { io(rewardResult, list16(rewards)); }
};

// 3480: A reward was found.
struct Packet_S2C_AncientCityFindReward : Answer<Packet_S2C_AncientCityFindReward> {};

// 3481: An exchange was made.
struct Packet_S2C_AncientCityExchange : Answer<Packet_S2C_AncientCityExchange> {
  u32 exchangeValue1{};
  u32 exchangeValue2{};
  void wire(auto& io) { io(exchangeValue1, exchangeValue2); }
};

// 3482: The outcome of a fight.
struct Packet_S2C_AncientCityBattleRes : Answer<Packet_S2C_AncientCityBattleRes> {
  u8 battleResult{};
  u8 battleValue{};
  void wire(auto& io) { io(battleResult, battleValue); }
};

// 3483: The secret room was repaired.
struct Packet_S2C_RepairSecretRoom : Answer<Packet_S2C_RepairSecretRoom> {};

// 3484: The explorations made and left.
struct Packet_S2C_AncientCityQuestTimes : Answer<Packet_S2C_AncientCityQuestTimes> {
  u32 questValue1{};
  u32 questValue2{};
  void wire(auto& io) { io(questValue1, questValue2); }
};

// 3485: The reward for a first pass was drawn.
struct Packet_S2C_GetFirstPassReward : Answer<Packet_S2C_GetFirstPassReward> {
  u32 firstPassValue{};
  void wire(auto& io) { io(firstPassValue); }
};

// 3486: Lost jade was won back.
struct Packet_S2C_GetLoseJade : Answer<Packet_S2C_GetLoseJade> {
  u16 jade{};
  void wire(auto& io) { io(jade); }
};

// 3490: The reward on offer was changed.
struct Packet_S2C_AncientCityChangeReward : Answer<Packet_S2C_AncientCityChangeReward> {
  u32 changeType{};
  void wire(auto& io) { io(changeType); }
};

// 3491: Explorations were bought.
struct Packet_S2C_AncientCityBuyTimes : Answer<Packet_S2C_AncientCityBuyTimes> {
  u32 buyValue{};
  void wire(auto& io) { io(buyValue); }
};

}  // namespace Protocol

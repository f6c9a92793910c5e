#pragma once

// Making generals stronger: training, epiphany and awards.

#include "protocol/wire.h"

namespace Protocol {

// A training has begun.
struct Packet_S2C_AddGeneralRes : Answer<Packet_S2C_AddGeneralRes, 2238> {
  static constexpr u32 kTrainingSeconds = 7 * 24 * 3600;  // only a real server can confirm how long it lasts
  u32 generalId{};
  u8 trainKind{};  // 0 normal, 1 navy
  u8 trainByte{};
  u8 trainingCount{};
  void wire(auto& io) { io(generalId, trainKind, trainByte, trainingCount); }
};

// A training has ended.
struct Packet_S2C_OverGeneralRes : Answer<Packet_S2C_OverGeneralRes, 2239> {
  u32 generalId{};
  u8 trainKind{};
  u8 result{};
  void wire(auto& io) { io(generalId, trainKind, result); }
};

// A training slot was bought.
struct Packet_S2C_AddTrainSoltRes : Answer<Packet_S2C_AddTrainSoltRes, 2240> {
  u8 result{};
  u8 trainSlots{};
  void wire(auto& io) { io(result, trainSlots); }
};

// A general can now be recruited.
struct Packet_S2C_AddCruitedGenaral : Answer<Packet_S2C_AddCruitedGenaral, 2241> {
  u32 generalId{};
  void wire(auto& io) { io(generalId); }
};

// A training was pushed ahead.
struct Packet_S2C_SuddlenRes : Answer<Packet_S2C_SuddlenRes, 2242> {
  u8 result{};
  u32 suddenValue{};
  u32 coolDownSeconds{};
  u32 suddenValue2{};
  void wire(auto& io) { io(result, suddenValue, coolDownSeconds, suddenValue2); }
};

// The main general was chosen.
struct Packet_S2C_SetMainGeneral : Answer<Packet_S2C_SetMainGeneral, 2243> {
  u8 result{};
  u32 generalId{};
  void wire(auto& io) { io(result, generalId); }
};

// Room for more generals was bought.
struct Packet_S2C_AddGeneralNums : Answer<Packet_S2C_AddGeneralNums, 2244> {
  u32 extraGeneralSlots{};
  void wire(auto& io) { io(extraGeneralSlots); }
};

// What a general has eaten towards his epiphany.
struct Packet_S2C_GeneralEpiphanyInfo : Answer<Packet_S2C_GeneralEpiphanyInfo, 2245> {
  u32 generalId{};
  std::array<u32, 12> count{};  // what the player holds, by kind of food
  std::array<u32, 12> progress{};
  void wire(auto& io) { io(generalId, count, progress); }
};

// A general has eaten one epiphany material.
struct Packet_S2C_GeneralEatFood : Answer<Packet_S2C_GeneralEatFood, 2246> {
  u32 generalId{};
  u32 foodKind{};
  u32 count{};
  u32 progress{};
  void wire(auto& io) { io(generalId, foodKind, count, progress); }
};

// Epiphany materials were taken back.
struct Packet_S2C_RsetEpiphqnyMaterial : Answer<Packet_S2C_RsetEpiphqnyMaterial, 4025> {
  u32 result{};
  u32 materialType{};
  u32 count{};
  void wire(auto& io) { io(result, materialType, count); }
};

// The terms of the jade exchange.
struct Packet_S2C_ExchangeJadeInfo : Answer<Packet_S2C_ExchangeJadeInfo, 2278> {
  u32 exchangeScale{};
  u32 goldcost{};
  void wire(auto& io) { io(exchangeScale, goldcost); }
};

// Orange jade was exchanged.
struct Packet_S2C_ExchangeJadeOrange : Answer<Packet_S2C_ExchangeJadeOrange, 2277> {
  u32 goldcost{};
  void wire(auto& io) { io(goldcost); }
};

// The award level of a general.
struct Packet_S2C_LoadRewardGeneralInfo : Answer<Packet_S2C_LoadRewardGeneralInfo, 2331> {
  u32 generalId{};
  u32 level{};
  u32 exp{};
  void wire(auto& io) { io(generalId, level, exp); }
};

// A general was awarded.
struct Packet_S2C_RewardGeneral : Answer<Packet_S2C_RewardGeneral, 2335> {
  u32 generalId{};
  u32 level{};
  u32 exp{};
  u32 kind{};  // of what he was given
  u32 countLeft{};
  void wire(auto& io) { io(generalId, level, exp, kind, countLeft); }
};

// What the player holds to award generals with.
struct Packet_S2C_LoadRewardGeneralResourceInfo : Answer<Packet_S2C_LoadRewardGeneralResourceInfo, 2336> {
  std::array<u32, 10> counts{};
  void wire(auto& io) { io(counts); }
};

}  // namespace Protocol

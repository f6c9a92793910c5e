#pragma once

// The travel dice board.

#include "protocol/wire.h"

namespace Protocol {

// A hotel that has an owner.
struct TravelHotelInfo {
  u32 hotelId{};
  u32 ownedUntil{};  // by the device clock
  u32 income{};
  u16 level{};  // rises with every change of owner
  Str<36> ownerName;
  void wire(auto& io) { io(hotelId, ownedUntil, income, level, ownerName); }
};

// A reward at the end of the board.
struct TravelRewardInfo {
  u32 rewardType{};
  u32 rewardValue{};
  void wire(auto& io) { io(rewardType, rewardValue); }
};

// A line of the black shop's log.
struct BlackShopMsgInfo {
  Str<36> playerName;
  u8 defended{};
  u8 lost{};
  u32 loss{};
  u64 reportKey{};
  void wire(auto& io) { io(playerName, defended, lost, loss, reportKey); }
};

// A reward of an animal cell.
struct AnimalRewardInfo {
  u32 rewardType{};
  u32 rewardValue{};
  void wire(auto& io) { io(rewardType, rewardValue); }
};

// The board as the player enters.
struct Packet_S2C_EnterTravelWorld : Answer<Packet_S2C_EnterTravelWorld, 3267> {
  u16 position{};
  u32 buff{};  // its type in the low four bits, the steps used above them
  i16 diceLeft{};
  u32 boughtThrows{};
  u32 forceForwardCount{};
  u8 cellDecided{};  // the offer of the inn has been answered
  u32 houseDice{};   // three dice in its bytes
  u32 playerDice{};
  i32 gambleAmount{};
  u8 gambleState{};      // 1 in the middle of a game
  u8 terminalPending{};  // the reward of a lap is still due
  std::vector<TravelHotelInfo> hotels;
  void wire(auto& io) {
    auto hotelCount = static_cast<u16>(hotels.size());
    io(position, buff, diceLeft, hotelCount, boughtThrows, forceForwardCount, cellDecided, houseDice, playerDice,
       gambleAmount, gambleState, terminalPending, items(hotels, hotelCount));
  }
};

// The die was cast.
struct Packet_S2C_PlayDice : Answer<Packet_S2C_PlayDice, 3268> {
  u8 diceValue{};
  u32 value{};
  void wire(auto& io) { io(diceValue, value); }
};

// A treasure cell.
struct Packet_S2C_MeetTreasure : Answer<Packet_S2C_MeetTreasure, 3269> {
  u32 rewardType{};
  u32 rewardValue{};
  void wire(auto& io) { io(rewardType, rewardValue); }
};

// The end of the board.
struct Packet_S2C_ArriveTerminal : Answer<Packet_S2C_ArriveTerminal, 3270> {
  std::vector<TravelRewardInfo> rewards;
  void wire(auto& io) { io(list16(rewards)); }
};

// Three dice were cast in the gambling house.
struct Packet_S2C_Gamble : Answer<Packet_S2C_Gamble, 3271> {
  u8 turn{};  // 0 the house, 1 the player
  std::array<u8, 3> faces{};
  u32 value{};
  void wire(auto& io) { io(turn, faces, value); }
};

// A forced move.
struct Packet_S2C_ForceFoward : Answer<Packet_S2C_ForceFoward, 3272> {
  u8 diceValue{};
  void wire(auto& io) { io(diceValue); }
};

// The gamble was settled.
struct Packet_S2C_WinGamble : Answer<Packet_S2C_WinGamble, 3273> {
  u8 result{};
  i32 amount{};  // may be negative
  void wire(auto& io) { io(result, amount); }
};

// A stage of the board was reached.
struct Packet_S2C_ArriveStage : Answer<Packet_S2C_ArriveStage, 3274> {
  u32 extraThrows{};
  void wire(auto& io) { io(extraThrows); }
};

// A cell with a lasting effect.
struct Packet_S2C_MeetBuff : Answer<Packet_S2C_MeetBuff, 3275> {
  u8 buffType{};
  void wire(auto& io) { io(buffType); }
};

// Taxes were paid to a hotel's owner.
struct Packet_S2C_PayTaxes : Answer<Packet_S2C_PayTaxes, 3276> {
  u8 kind{};  // 0 an inn may be bought, 1 a black inn taken
  u32 innCellId{};
  i32 innLevel{};
  i32 tax{};  // may be negative
  Str<36> ownerName;
  void wire(auto& io) { io(kind, innCellId, innLevel, tax, ownerName); }
};

// An adventure cell.
struct Packet_S2C_MeetAdventrue : Answer<Packet_S2C_MeetAdventrue, 3277> {
  u32 npcId{};
  void wire(auto& io) { io(npcId); }
};

// The purchase of a hotel was answered.
struct Packet_S2C_BuyHotel : Answer<Packet_S2C_BuyHotel, 3278> {
  u8 result{};
  void wire(auto& io) { io(result); }
};

// A cell that gives orders.
struct Packet_S2C_MeetRewardOrder : Answer<Packet_S2C_MeetRewardOrder, 3279> {
  u32 value{};
  void wire(auto& io) { io(value); }
};

// A hotel changed hands.
struct Packet_S2C_TravelChangeOwner : Answer<Packet_S2C_TravelChangeOwner, 3280> {
  u32 hotelId{};
  Str<36> ownerName;  // empty when it was given up
  Stamp changedAt;
  void wire(auto& io) { io(hotelId, ownerName, changedAt); }
};

// The black shop's log.
struct Packet_S2C_TravelBlackShopMsg : Answer<Packet_S2C_TravelBlackShopMsg, 3281> {
  std::vector<BlackShopMsgInfo> entries;
  void wire(auto& io) { io(list16(entries)); }
};

// The purchase of dice was answered.
struct Packet_S2C_TravelBuyTimes : Answer<Packet_S2C_TravelBuyTimes, 3282> {
  u8 result{};
  void wire(auto& io) { io(result); }
};

// The rewards of an animal cell.
struct Packet_S2C_GetAnimalReward : Answer<Packet_S2C_GetAnimalReward, 3284> {
  std::vector<AnimalRewardInfo> rewards;
  void wire(auto& io) { io(list16(rewards)); }
};

struct Packet_S2C_TravelGetRobberResult : Answer<Packet_S2C_TravelGetRobberResult, 3286> {};

}  // namespace Protocol

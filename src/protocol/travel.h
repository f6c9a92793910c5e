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

// 3267: The board as the player enters.
struct Packet_S2C_EnterTravelWorld : Answer<Packet_S2C_EnterTravelWorld> {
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

// 3268: The die was cast.
struct Packet_S2C_PlayDice : Answer<Packet_S2C_PlayDice> {
  u8 diceValue{};
  u32 value{};
  void wire(auto& io) { io(diceValue, value); }
};

// 3269: A treasure cell.
struct Packet_S2C_MeetTreasure : Answer<Packet_S2C_MeetTreasure> {
  u32 rewardType{};
  u32 rewardValue{};
  void wire(auto& io) { io(rewardType, rewardValue); }
};

// 3270: The end of the board.
struct Packet_S2C_ArriveTerminal : Answer<Packet_S2C_ArriveTerminal> {
  std::vector<TravelRewardInfo> rewards;
  void wire(auto& io) { io(list16(rewards)); }
};

// 3271: Three dice were cast in the gambling house.
struct Packet_S2C_Gamble : Answer<Packet_S2C_Gamble> {
  u8 turn{};  // 0 the house, 1 the player
  std::array<u8, 3> faces{};
  u32 value{};
  void wire(auto& io) { io(turn, faces, value); }
};

// 3272: A forced move.
struct Packet_S2C_ForceFoward : Answer<Packet_S2C_ForceFoward> {
  u8 diceValue{};
  void wire(auto& io) { io(diceValue); }
};

// 3273: The gamble was settled.
struct Packet_S2C_WinGamble : Answer<Packet_S2C_WinGamble> {
  u8 result{};
  i32 amount{};  // may be negative
  void wire(auto& io) { io(result, amount); }
};

// 3274: A stage of the board was reached.
struct Packet_S2C_ArriveStage : Answer<Packet_S2C_ArriveStage> {
  u32 extraThrows{};
  void wire(auto& io) { io(extraThrows); }
};

// 3275: A cell with a lasting effect.
struct Packet_S2C_MeetBuff : Answer<Packet_S2C_MeetBuff> {
  u8 buffType{};
  void wire(auto& io) { io(buffType); }
};

// 3276: Taxes were paid to a hotel's owner.
struct Packet_S2C_PayTaxes : Answer<Packet_S2C_PayTaxes> {
  u8 kind{};  // 0 an inn may be bought, 1 a black inn taken
  u32 innCellId{};
  i32 innLevel{};
  i32 tax{};  // may be negative
  Str<36> ownerName;
  void wire(auto& io) { io(kind, innCellId, innLevel, tax, ownerName); }
};

// 3277: An adventure cell.
struct Packet_S2C_MeetAdventrue : Answer<Packet_S2C_MeetAdventrue> {
  u32 npcId{};
  void wire(auto& io) { io(npcId); }
};

// 3278: The purchase of a hotel was answered.
struct Packet_S2C_BuyHotel : Answer<Packet_S2C_BuyHotel> {
  u8 result{};
  void wire(auto& io) { io(result); }
};

// 3279: A cell that gives orders.
struct Packet_S2C_MeetRewardOrder : Answer<Packet_S2C_MeetRewardOrder> {
  u32 value{};
  void wire(auto& io) { io(value); }
};

// 3280: A hotel changed hands.
struct Packet_S2C_TravelChangeOwner : Answer<Packet_S2C_TravelChangeOwner> {
  u32 hotelId{};
  Str<36> ownerName;  // empty when it was given up
  Stamp changedAt;
  void wire(auto& io) { io(hotelId, ownerName, changedAt); }
};

// 3281: The black shop's log.
struct Packet_S2C_TravelBlackShopMsg : Answer<Packet_S2C_TravelBlackShopMsg> {
  std::vector<BlackShopMsgInfo> entries;
  void wire(auto& io) { io(list16(entries)); }
};

// 3282: The purchase of dice was answered.
struct Packet_S2C_TravelBuyTimes : Answer<Packet_S2C_TravelBuyTimes> {
  u8 result{};
  void wire(auto& io) { io(result); }
};

// 3284: The rewards of an animal cell.
struct Packet_S2C_GetAnimalReward : Answer<Packet_S2C_GetAnimalReward> {
  std::vector<AnimalRewardInfo> rewards;
  void wire(auto& io) { io(list16(rewards)); }
};

}  // namespace Protocol

#pragma once

// The boat that borrows arrows.

#include "protocol/wire.h"

namespace Protocol {

// How often a good of the store was exchanged.
struct BorrowArrowExChangeInfo {
  u32 exchangeId{};
  u32 count{};
  void wire(auto& io) { io(exchangeId, count); }
};

// A row of the rank.
struct CrossRankInfo {
  u32 rank{};
  i32 points{};  // -1 shows no number
  Str<36> roleName;
  Str<48> label;
  void wire(auto& io) { io(rank, points, roleName, label); }
};

// The player's boat.
struct Packet_S2C_Borrow_Arrows_Infos : Answer<Packet_S2C_Borrow_Arrows_Infos, 4177> {
  u32 sailCount{};     // of 3 + boughtTimes
  u32 sailingValue{};  // 0 while the boat is in
  u32 forecast{};      // 1 while one is in force
  u32 boatExp{};
  u32 points{};  // merit to spend in the store
  u32 boughtTimes{};
  void wire(auto& io) { io(sailCount, sailingValue, forecast, boatExp, points, boughtTimes); }
};

// A forecast was made, if the value is 1.
struct Packet_S2C_Borrow_Arrows_Calcul : Answer<Packet_S2C_Borrow_Arrows_Calcul, 4178> {
  u32 value{};
  void wire(auto& io) { io(value); }
};

// The boat sailed.
struct Packet_S2C_Borrow_Arrows_Sail : Answer<Packet_S2C_Borrow_Arrows_Sail, 4179> {
  u32 sailingValue{};
  u32 valueB{};
  void wire(auto& io) { io(sailingValue, valueB); }
};

// The boat is back.
struct Packet_S2C_Borrow_Arrows_Back : Answer<Packet_S2C_Borrow_Arrows_Back, 4180> {
  u32 sailType{};  // 0 to 2, words the record's line
  u32 sailCount{};
  u32 points{};
  u32 boatExp{};
  u32 arrows{};
  u32 rewardType{};
  u32 rewardId{};
  u32 rewardCount{};  // 0 without a special award
  void wire(auto& io) { io(sailType, sailCount, points, boatExp, arrows, rewardType, rewardId, rewardCount); }
};

// Sails were bought.
struct Packet_S2C_Borrow_Arrows_Buy_Times : Answer<Packet_S2C_Borrow_Arrows_Buy_Times, 4181> {
  u32 boughtTimes{};
  void wire(auto& io) { io(boughtTimes); }
};

// The exchanges made so far.
struct Packet_S2C_Borrow_Arrows_ExchangeInfo : Answer<Packet_S2C_Borrow_Arrows_ExchangeInfo, 4182> {
  u32 points{};
  std::vector<BorrowArrowExChangeInfo> exchanges;
  void wire(auto& io) { io(points, list16(exchanges)); }
};

// A good was exchanged.
struct Packet_S2C_Borrow_Arrows_Exchange_Award : Answer<Packet_S2C_Borrow_Arrows_Exchange_Award, 4183> {
  u32 exchangeId{};
  u32 count{};
  u32 points{};
  void wire(auto& io) { io(exchangeId, count, points); }
};

// The cross-server rank.
struct Packet_S2C_Borrow_Arrows_Rank : Answer<Packet_S2C_Borrow_Arrows_Rank, 4184> {
  u32 myRank{};  // 0 without one
  u32 myPoints{};
  std::vector<CrossRankInfo> ranks;
  void wire(auto& io) { io(myRank, myPoints, list32(ranks)); }
};

}  // namespace Protocol

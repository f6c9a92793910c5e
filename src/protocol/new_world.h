/*
 * Lays out the messages of the new world: its status, entering it, its cities and two rankings. As
 * wire() fixes the order of the fields, both ends must change together.
 */
#pragma once

// Answers of the new world, the map that legions fight over.

#include "protocol/wire.h"

namespace Protocol {

struct NationalWarCity : Record<NationalWarCity> {
  i32 ident{};
  i32 country{};  // its owner, 0 to 3
  i32 value1{};
  i32 value2{};
  void wire(auto& io) { io(ident, country, value1, value2); }
};

struct NationalWarLegion : Record<NationalWarLegion> {
  std::array<u32, 4> values{};
  Str<18> textA;
  Str<36> textB;
  Str<48> textC;
  void wire(auto& io) { io(values, textA, textB, textC); }
};

// Its texts differ in size and order from those of NationalWarLegion, so the two records cannot
// stand in for each other.
struct NationalWarPlayerRank : Record<NationalWarPlayerRank> {
  u64 playerId{};
  std::array<u32, 4> values{};
  Str<36> textA;
  Str<30> textB;
  Str<18> textC;
  void wire(auto& io) { io(playerId, values, textA, textB, textC); }
};

struct Packet_S2C_NewWorld_Status : Answer<Packet_S2C_NewWorld_Status, 4290> {
  u32 status{};  // 3 = open
  std::array<u32, 5> values{};
  void wire(auto& io) { io(status, values); }
};

struct Packet_S2C_NewWorld_Enter : Answer<Packet_S2C_NewWorld_Enter, 4291> {
  u32 result{};  // 3 = entered
  std::array<u32, 4> values{};
  // Unsigned, while NationalWarCity::ident is signed, so comparing them needs a cast.
  u32 cityIdent{};  // where the map starts, 0 = nowhere special
  std::array<u32, 8> moreValues{};
  void wire(auto& io) { io(result, values, cityIdent, moreValues); }
};

struct Packet_S2C_NewWorld_CityList : Answer<Packet_S2C_NewWorld_CityList, 4292> {
  std::vector<NationalWarCity> cities;
  void wire(auto& io) { io(list16(cities)); }
};

struct Packet_S2C_NewWorld_LegionRank : Answer<Packet_S2C_NewWorld_LegionRank, 4319> {
  // Entry i stands at firstIndex + i: with 11 here, the third legion has place 13.
  u32 firstIndex{};  // the place of the first legion listed
  u32 value1{};
  u32 value2{};
  std::vector<NationalWarLegion> legions;
  void wire(auto& io) { io(firstIndex, value1, value2, list16(legions)); }
};

// Carries no first index, so the order of the list is all it tells about places.
struct Packet_S2C_NewWorld_PersonalScoreRank : Answer<Packet_S2C_NewWorld_PersonalScoreRank, 4365> {
  std::vector<NationalWarPlayerRank> players;
  void wire(auto& io) { io(list16(players)); }
};

}  // namespace Protocol

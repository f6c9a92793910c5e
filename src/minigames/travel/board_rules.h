#pragma once

#include "config/xml_data.h"
#include "engine/geometry.h"
#include "protocol/travel.h"

// The travel board without its nodes: where things lie, and who owns which inn.

namespace minigames {

enum CellKind { kInn = 2, kBlackInn, kRobber, kTreasure, kAdventure, kAnimal, kCasino, kRelay, kBuff, kMerchant };
enum Facing { kUpRight = 1, kDownRight, kDownLeft, kUpLeft };

inline constexpr Colour kTravelYellow{255, 247, 28};
inline constexpr Vec kCellOffset{60, -430};  // from a tile's pixel to the middle of its picture

struct TravelPathStep {
  Vec pixel;
  int cellId = 0, kind = 0;
};

XmlRecord boardTable();
XmlRecord cellRecord(int id);
std::vector<TravelPathStep> readPath();

Vec getTileXYByPos(int x, int y);
std::optional<Vec> pixelOf(XmlRecord cell);
Facing getDirectByPoint(Vec from, Vec to);
Vec getRealPoint(Facing facing, Vec pixel);  // where the hero stands

inline bool isDieFace(int value) { return value >= 1 && value <= 6; }
i64 doubled(i64 amount, i64 times);  // 0 for a number of times outside 0 to 31

Protocol::Packet_S2C_EnterTravelWorld& journey();
Protocol::TravelHotelInfo* hotelAt(int cellId);
Protocol::TravelHotelInfo* hotelOfBuilding(int buildingId);
bool isOwnInn(int cellId);
bool ownsBlackInn();
inline i64 innToll(int size) { return 50000 * size; }  // of an inn whose size is 1 to 3
inline i64 innPrice(i64 level) { return doubled(20000, level); }
inline i64 throwPrice(i64 bought) { return std::min<i64>(5 * (bought + 1), 20); }  // also of choosing its face

}  // namespace minigames

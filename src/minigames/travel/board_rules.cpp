#include "minigames/travel/board_rules.h"

#include "config/lookups/store_lookups.h"
#include "config/texts.h"
#include "config/xml_config.h"
#include "state/containers.h"
#include "state/player.h"
#include "state/store/minigame.h"

namespace minigames {

using Protocol::TravelHotelInfo;

namespace {

std::vector<int> numbersIn(std::string_view text) {
  std::vector<int> numbers;
  for (const std::string& part : TextTools::mySplit(text, ',')) numbers.push_back(config::toInt(part));
  return numbers;
}

}  // namespace

XmlRecord boardTable() { return config::table(XML_NAME::RichMap142); }
XmlRecord cellRecord(int id) { return StoreLookups::getTravelInfoById(id); }

std::vector<TravelPathStep> readPath() {
  std::vector<TravelPathStep> path;
  for (const std::string& step : TextTools::mySplit(boardTable().child("Movable").content(), '|')) {
    std::vector<int> numbers = numbersIn(step);
    numbers.resize(4);
    path.push_back({getTileXYByPos(numbers[0], numbers[1]), numbers[2], numbers[3]});
  }
  return path;
}

// Tiles are diamonds of 120 x 60 that lie a pixel apart.
Vec getTileXYByPos(int x, int y) { return {60 * (x + y + 1) + x, 30 * (x - y) + 840 + y}; }

std::optional<Vec> pixelOf(XmlRecord cell) {
  const std::vector<int> tile = numbersIn(cell.content());
  return tile.size() == 2 ? std::optional(getTileXYByPos(tile[0], tile[1])) : std::nullopt;
}

Facing getDirectByPoint(Vec from, Vec to) {
  const Vec way = to - from;
  if (way.x >= 0) return way.y >= 0 ? kUpRight : kDownRight;
  return way.y <= 0 ? kDownLeft : kUpLeft;
}

Vec getRealPoint(Facing facing, Vec pixel) {
  constexpr Vec kOffsets[] = {{68, -410}, {65, -403}, {52, -403}, {56, -410}};
  return pixel + kOffsets[facing - kUpRight];
}

i64 doubled(i64 amount, i64 times) { return times >= 0 && times < 32 ? amount << times : 0; }

Protocol::Packet_S2C_EnterTravelWorld& journey() { return MinigameStore::s_enterTravelWorld; }

TravelHotelInfo* hotelAt(int cellId) { return findBy(journey().hotels, &TravelHotelInfo::hotelId, cellId); }

TravelHotelInfo* hotelOfBuilding(int buildingId) {
  return findIf(journey().hotels,
                [=](const auto& hotel) { return cellRecord(hotel.hotelId).integer("bid") == buildingId; });
}

bool isOwnInn(int cellId) {
  const TravelHotelInfo* hotel = hotelAt(cellId);
  return hotel && hotel->ownerName == player::name();
}

bool ownsBlackInn() {
  return findIf(journey().hotels, [](const auto& hotel) {
    return hotel.ownerName == player::name() && cellRecord(hotel.hotelId).tag() == "BlackInn";
  });
}

}  // namespace minigames

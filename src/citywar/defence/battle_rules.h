#pragma once

#include "protocol/city_defense.h"
#include "ui/flows/auto_play.h"
#include "ui/kit/kit.h"

// What the screens of the city defence battle share.
namespace citywar::defence {

using autoplay::Cell;

inline constexpr int kColumns = 28, kRows = 16;
inline constexpr int kTopSoldierLevel = 5, kEquipmentSlots = 4, kLevelsPerChain = 10, kReturnCost = 20,
                     kTopInspiration = 5;
inline constexpr Colour kBrightYellow{255, 255, 0}, kCyan{0, 255, 255};

constexpr bool onField(Cell cell) { return cell.x >= 0 && cell.x < kColumns && cell.y >= 0 && cell.y < kRows; }
constexpr Cell homeOf(int side) { return side == 1 ? Cell{0, 5} : Cell{27, 10}; }
inline Cell cellOf(const Protocol::Player& fighter) { return {fighter.x, fighter.y}; }
std::vector<Cell> campOf(int side);

// Null for somebody who is not in the line-up. The next answer may refill it.
const Protocol::Player* fighterOf(u64 playerId, std::string_view serverName);
const Protocol::Player* ownFighter();
std::string nameOf(u64 playerId, std::string_view serverName);
bool isOnOwnCampCell();
bool isOnOwnRebornCell();

i64 battlePoints();                       // they grow by one a second
i64 oneKeyPrice(int vip, int cityLevel);  // in gold, of the day's reward without a battle
int sellValue(int itemId);                // of equipment, by what all its levels have cost
int gateHealth(int gateId);

struct FightNews {
  std::string text;  // empty for an unknown result
  const char* colour = kToastYellow;
};
FightNews newsOf(const Protocol::Packet_S2C_CityDefenseBattleFightResult& fight);

std::string numberedText(int number);  // "cities.battle.text" and the number
std::string equipmentPicture(int itemId);

void leaveForCity();
void askToEndGame(Object* owner);

}  // namespace citywar::defence

#pragma once

#include "engine/geometry.h"
#include "platform/types.h"

namespace Protocol {
struct Packet_S2C_BattleDropedInfo;
}

// The toasts that stand for the replay of a battle won: the merit, and what dropped.
namespace loot {

inline constexpr Vec kPlace{400, 320};
inline constexpr const char* kLineColour = "0x33cc00";

// Without a name there is none.
struct Loot {
  std::string name{}, colour = "0xffffff";
};
Loot ofItem(int id);
Loot ofReward(int type, const std::string& suffix = "");

void show(i64 merit, const Loot& found);

struct Style {
  int rewardTimes = 1;  // how many of a reward one battle brings
  bool cardInBrackets = false;
};
void show(const Protocol::Packet_S2C_BattleDropedInfo& outcome, Style style);

}  // namespace loot

#pragma once

#include <regex>

#include "support/tour_tools.h"
#include "ui/kit/catalogue.h"

// The windows that a search takes: WINDOWS='CCRankDialog|CCArmy.*' names some.
inline std::vector<const Door*> chosenDoors() {
  const char* some = std::getenv("WINDOWS");
  std::vector<const Door*> doors = catalogue::doors();
  std::erase_if(doors, [some](const Door* door) {
    return tour::isOutsideTheGame(*door) || (some && !std::regex_match(door->name, std::regex(some)));
  });
  return doors;
}

#pragma once

#include <string>
#include <vector>

// Where the player's armies can march in the world city war.
struct WarRoutes {
  // The cities of his side, and those next to them where a battle is on.
  static std::vector<int> getCanMovetoCities(int leftOut);
  // The ids of the cities on a shortest way, both ends included; empty when there is none. All cities between the ends
  // are held by his side.
  static std::vector<std::string> getWorldBattlePath(int from, int to);
};

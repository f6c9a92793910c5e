#pragma once

#include <string>

// A meeting of person, area and location that earns a reward on patrol.
struct PatrolCombie {
  int costType{};  // the kind of reward
  std::string area;
  std::string location;
  std::string person;
  std::string rewardText;
  std::string rewardValue;  // its amount, or its colour
};

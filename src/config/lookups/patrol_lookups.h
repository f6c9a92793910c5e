#pragma once

#include "config/patrol_combination.h"

// The patrol: who can be met where, and what that earns.
struct PatrolLookups {
  // The names, in the order of the table.
  static std::vector<std::string> getPatrolAllArea();
  static std::vector<std::string> getPatrolAllLocation();
  static std::vector<std::string> getPatrolAllPerson();

  static std::string getPatrolAreaName(int area);
  static std::string getPatrolLocationName(int location);
  static std::vector<PatrolCombie> getPatrolCombInfos();
};

#pragma once

#include "state/store/task.h"

// The search for missed income needs the state of these features. Each is an entry of s_findInfoState.
enum class Found {
  Jar = 4,
  Beauties = 6,
  AncientCity = 7,
  CityDefense = 8,
  WorldCity = 9,
  DailyTask = 10,
  FirstElite = 11,
  SecondElite = 12,
  Smelting = 13,
  Patrol = 14,
};

// Notes that the server has told the feature's state.
inline void markFound(Found feature) { TaskStore::s_findInfoState[static_cast<size_t>(feature)] = 1; }

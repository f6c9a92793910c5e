#pragma once

#include "host/server/sample.h"

// What the server knows of a general beside his record. It follows him into his next stage, and ends when he is taken
// apart.
struct Upbringing {
  // Training on land or in the navy. What the building promises for an hour comes in minutes.
  struct Drill {
    i64 since = 0, minutes = 0;
    double effect = 1;

    i64 earnedIn(i64 minutes, int groundLevel) const { return i64(minutes * effect * groundLevel * 1.1 + 1e-6); }
  };

  struct Army {
    u32 level = 1, exp = 0;
  };

  Army army;                      // how well it has been feasted
  std::string reinforced;         // "kind,result|kind,result"
  std::vector<u32> soldierSkins;  // that his soldiers wear
  std::array<u32, 12> eaten{};    // towards his next stage
  Drill drill, navyDrill;
  int soldiersAdded = 0;  // of those in his record, by his equipment, the lord's talents and his roc
};

struct Upbringings {
  std::map<u32, Upbringing> byGeneral;
};

inline Upbringing& upbringingOf(Lord& lord, u32 generalId) { return lord.kept<Upbringings>().byGeneral[generalId]; }

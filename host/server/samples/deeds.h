#pragma once

#include "host/server/sample.h"

// What the lord has done today, as far as his daily tasks count it.
enum class Deed {
  Levy,
  Battle,
  Training,
  Forging,
  Journey,
  Drink,
  Inspection,
  Exploring,
  Talk,
  BossFight,
  PirateFight
};

struct Deeds {
  std::map<Deed, u8> done;
};

void count(Reply& reply, Deed deed);

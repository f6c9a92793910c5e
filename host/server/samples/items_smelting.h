#pragma once

#include "protocol/smelting.h"

struct Furnace : Protocol::Packet_S2C_LoadSmeltInfo {
  Furnace() {
    runsLeft = 3;
    buyCost = 20;
    quality = 60;
    amounts = {0, 0};
  }
};

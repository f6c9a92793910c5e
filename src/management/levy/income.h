#pragma once

#include "protocol/levy.h"

namespace management {

// The silver that the next levy is expected to bring.
double expectedLevyIncome();
// The same for anybody. `festive` is what a festival makes of the plain income.
double levyIncome(const Protocol::Packet_S2C_LoadCollectionInfo& levy, int cityLevel, double prosperityFactor = 0,
                  int collected = 1, const std::function<int(int)>& festive = {});

}  // namespace management

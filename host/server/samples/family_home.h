#pragma once

#include "host/server/sample.h"
#include "protocol/beauties.h"

// The lord's beauties and wife. A newcomer has none.
struct Home {
  Home() { search.highSearchesLeft = 50; }

  struct Love {
    u32 level = 0, points = 0;
  };

  u32 wifeId = 0;
  u32 children = 0, greeterId = 0;
  std::map<u32, Love> loves;
  std::vector<u32> intimates;
  Packet_S2C_BosomFriendInfo search;  // without the intimates
  u32 searches = 0, courted = 0;
};

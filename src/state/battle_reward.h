#pragma once

#include "platform/types.h"

// What one player gains from a group battle.
struct BattleReward {
  struct Entry {
    u8 kind = 0;  // a kind of cost or reward
    u32 amount = 0;
  };

  u8 count() const { return entries.size(); }

  u8 firstByte = 0;  // as it stands in the report
  std::vector<Entry> entries;
  u16 extraId = 0;      // 0 for none
  u16 extraAmount = 0;  // shown from 1 on
};

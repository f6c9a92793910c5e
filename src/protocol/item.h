#pragma once

#include "protocol/wire.h"

// One item that the player owns: a piece of equipment, a battle flag, a utensil, or a stack of materials.
struct ItemData : Protocol::Record<ItemData> {
  u32 dbId{};           // its key in the bag
  u16 itemId{};         // its kind in the item table
  u16 generalId{};      // who wears it, 0 for nobody
  u32 expireSeconds{};  // of life left at `receivedTime`, 0 for an item without a time limit
  u8 bindState{};
  u16 level{};
  u8 newFlag{};  // 1 until the player has looked at it
  u32 count{};
  Protocol::Stamp receivedTime;

  // Seconds of life left; 0 also for an item without a time limit.
  int getExpireTime() const {
    return static_cast<int>(
        std::min<i64>(Protocol::Countdown{expireSeconds, receivedTime}.left(), std::numeric_limits<int>::max()));
  }

  void wire(auto& io) { io(dbId, itemId, generalId, expireSeconds, bindState, level, newFlag, count, receivedTime); }
};

#pragma once

// Keeps the character's counts of used bag places and battle flags in step when an item comes or goes.
struct WarehouseCounters {
  // False, and nothing changes, for an item that the table doesn't know.
  static bool increaseWareHouse(int itemId);
  static bool reduceWareHouse(int itemId);
};

#pragma once

#include "host/server/sample.h"
#include "protocol/children.h"

// The lord's children, in the order of the list. One who is on its way is the last.
struct Children {
  std::vector<Protocol::GeneralSchoolChild> all;
  u32 dueAt = 0;

  Protocol::GeneralSchoolChild* at(u32 position) { return position < all.size() ? &all[position] : nullptr; }
};

void expectChild(Reply& reply);  // unless one is on its way, or the house is full
void bearChild(Reply& reply);    // once it is due

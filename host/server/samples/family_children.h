#pragma once

#include "protocol/children.h"

// The lord's children, in the order of the list.
struct Children {
  std::vector<Protocol::GeneralSchoolChild> all;

  Protocol::GeneralSchoolChild* at(u32 position) { return position < all.size() ? &all[position] : nullptr; }
};

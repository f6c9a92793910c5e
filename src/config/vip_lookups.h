#pragma once

#include "config/xml_data.h"

// What a VIP level allows.
struct VipLookups {
  static int getVipFunc(int vip);  // military orders to buy a day; -1 for a level that is not listed
};

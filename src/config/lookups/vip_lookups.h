#pragma once

#include "config/xml_data.h"

// What a VIP level allows and brings.
struct VipLookups {
  static XmlRecord getVipConfig(int vip);
  static XmlRecord getVipGiftInfo(int vip);                // the gift for reaching it
  static XmlRecord getVipShopGiftByVipLevelConf(int vip);  // the gift that it may buy
  static int getVipFunc(int vip);  // military orders to buy a day; -1 for a level that is not listed
};

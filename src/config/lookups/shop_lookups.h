#pragma once

#include "config/xml_data.h"

// What the mall sells and the exchange takes.
struct ShopLookups {
  static XmlRecord getShopItemInfoById(int ident);
  static XmlRecords getMaterialExchangeInfo(bool materials);  // else the deity stones
  static XmlRecord getSingleMaterialExchangeInfo(int ident, bool materials);
};

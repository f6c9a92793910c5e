/*
 * Finds records of the shop and the exchange; a flag picks which of the exchange's two lists is
 * read.
 */
#include "config/lookups/shop_lookups.h"

#include "config/xml_config.h"

XmlRecord ShopLookups::getShopItemInfoById(int ident) {
  return config::table(XML_NAME::ShopItem).children("Item").byIdent(ident);
}
XmlRecords ShopLookups::getMaterialExchangeInfo(bool materials) {
  return config::table(XML_NAME::Exchange).section(materials ? "Materials" : "DeityStones", "Item");
}
// The flag must name the list that the ident comes from, as the other isn't searched.
XmlRecord ShopLookups::getSingleMaterialExchangeInfo(int ident, bool materials) {
  return getMaterialExchangeInfo(materials).byIdent(ident);
}

/*
 * Finds the records of a VIP level in separate tables, matching "level" in one and "viplevel" in
 * the gift tables. The daily order purchases are instead read from a comma-separated list.
 */
#include "config/lookups/vip_lookups.h"

#include "config/texts.h"
#include "config/xml_config.h"

using config::table;

XmlRecord VipLookups::getVipConfig(int vip) { return table(XML_NAME::VipCfg).children("Vip").find("level", vip); }
XmlRecord VipLookups::getVipGiftInfo(int vip) {
  return table(XML_NAME::VipGift).children("VipGift").find("viplevel", vip);
}
XmlRecord VipLookups::getVipShopGiftByVipLevelConf(int vip) {
  return table(XML_NAME::VipShopGift).children("VipGift").find("viplevel", vip);
}

int VipLookups::getVipFunc(int vip) {
  constexpr int kOrderPurchases = 4;
  const XmlRecord function = table(XML_NAME::VipFunc).children("VipFunc").where("ident", kOrderPurchases).last();
  const auto byLevel = TextTools::mySplit(function.content(), ',');
  int value = -1;
  // Level 1 reads the first entry: from "2,3,5", level 2 gives 3. Levels 0 and 4 fall outside the
  // list and keep the -1 set above. Testing for at least 1 first keeps a negative level from
  // becoming a huge size_t.
  if (vip >= 1 && size_t(vip) <= byLevel.size()) TextTools::str2int(value, byLevel[vip - 1]);
  return value;
}

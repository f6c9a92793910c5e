#pragma once

#include "campaign/ancient_city/parts.h"

namespace campaign::ancient {

XmlRecords merchantGoods(bool forGold);
// Of that many pieces of a good, which is priced by the batch.
i64 priceOfGoods(XmlRecord good, i64 count);

// A merchant's counter: his goods, the chosen one, and the player's purse. Each meeting starts with a full stock.
class Shop : public Node {
 public:
  enum Kind { kOnTheWalk, kMerchant, kGoldMerchant };

  Shop(Kind kind, TapCallback leave);

  bool sellsForGold() const { return kind_ == kGoldMerchant; }
  i64 purse() const;
  i64 stockOf(i64 ident) const;
  void changeGoodPanelInfo(int ident);
  void sendAncientCityExchangeMsg(int ident, i64 count);

  void waitAncientCityExchangeMsg(float);
  void waitShowJadeNumMsg(float);

 private:
  XmlRecord goodOf(int ident) const { return merchantGoods(sellsForGold())[i64(ident) - 1]; }
  void addPurse();
  void createGoodsPanel(XmlRecord good);
  void createGoodsIntroductionInfo(float y, const char* caption, const std::string& value);
  void sendShowJadeNumMsg();
  void refreshPurse();
  void exchangeButtonCallback();
  void offerAll();
  void showPurchase();

  const Kind kind_;
  std::vector<i64> stock_;  // in the table's order
  int chosen_ = 0;
  i64 askedFor_ = 0;
  bool buying_ = false;
  Sprite *counter_, *goodPanel_;
  TextNode *price_, *purse_ = nullptr, *purpleJade_ = nullptr;
};

}  // namespace campaign::ancient

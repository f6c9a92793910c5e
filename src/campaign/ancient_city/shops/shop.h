#pragma once

#include "campaign/ancient_city/parts.h"

namespace campaign::ancient {

XmlRecords merchantGoods(bool forGold);
// Of that many pieces of a good, which is priced by the batch.
i64 priceOfGoods(XmlRecord good, i64 count);

// How a merchant sells one of his goods: so many pieces for so many coins. The player chooses a number of pieces, or of
// batches where a piece costs less than a coin.
struct Offer {
  int ident, cost, pieces;

  bool byTheBatch() const;
  i64 affordable(i64 purse, i64 stock) const;  // in pieces
  i64 chosenOf(i64 count) const;               // that many pieces
  i64 piecesOf(i64 chosen) const;
  i64 priceOf(i64 chosen) const;
  i64 asked(i64 chosen) const;  // as the request names them
};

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
  Sprite *counter_, *goodPanel_;
  TextNode *price_, *purse_ = nullptr, *purpleJade_ = nullptr;
};

}  // namespace campaign::ancient

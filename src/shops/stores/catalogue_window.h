#pragma once

#include "shops/parts.h"
#include "ui/dialog/window_bases.h"
#include "ui/kit/list.h"

namespace shops {

// What the shop and the limited mall share: a fixed catalogue, the chosen item's card and price, and its purchase.
class CatalogueWindow : public CCDialogBase1 {
 public:
  void menuBuyCallback();
  void waitRes(float);

 protected:
  struct Entry {
    int itemId;
    std::string picture;
  };

  CatalogueWindow();
  // `remembered` is the place that is chosen at first, and follows the choice.
  ListView* addCatalogue(std::vector<Entry> entries, List shape, i32& remembered);
  Sprite* addPlate(const char* caption, float x);
  static Vec valuePlace(const Node* plate) { return plate->contentSize().centre() + Vec{35, 0}; }

  virtual void showChoice() = 0;
  virtual bool mayBuy() = 0;  // tells the player why not
  virtual void afterAnswer() {}

  XmlRecord chosen;

 private:
  ItemInfoPanel* panel_;
};

}  // namespace shops

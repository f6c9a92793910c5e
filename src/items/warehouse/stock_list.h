#pragma once

#include "items/warehouse/stock.h"
#include "ui/kit/kept.h"
#include "ui/widgets/scroll_views.h"

namespace items {

// What the warehouse holds, category under category.
class ResStorageList : public CCScrollViewFix {
 public:
  ResStorageList();

  void fill(const Stock& stock);  // the same thing stays selected, and the player where he had scrolled to
  void select(int index);         // nothing for one outside the list
  const StockEntry* selected() const { return selected_ < 0 ? nullptr : &entries_[selected_]; }

  Callback<> whenSelected, whenDoubleTapped;

 private:
  void refill(const Stock& stock);
  void addBlock(int category, const std::vector<StockEntry>& entries, float top);
  void menuCallBack(Object* sender);

  std::vector<StockEntry> entries_;
  Choice choice_{false};
  Node* headers_;
  Menu* menu_;
  int selected_ = -1, taps_ = 0;
};

}  // namespace items

#pragma once

#include "items/warehouse/stock.h"
#include "ui/widgets/scroll_views.h"

namespace items {

// What the warehouse holds, category under category.
class ResStorageList : public CCScrollViewFix {
 public:
  ResStorageList();

  void fill(const Stock& stock);  // shows the top, with nothing selected
  void select(int index);         // nothing for one outside the list
  const StockEntry* selected() const { return selected_ < 0 ? nullptr : &entries_[selected_]; }

  Callback<> whenSelected, whenDoubleTapped;

 private:
  void addBlock(int category, const std::vector<StockEntry>& entries, float top);
  void menuCallBack(Object* sender);

  std::vector<StockEntry> entries_;
  Node* headers_;
  Menu* menu_;
  int selected_ = -1, taps_ = 0;
};

}  // namespace items

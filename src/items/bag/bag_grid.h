#pragma once

#include "ui/kit/list.h"
#include "ui/kit/screen_name.h"

struct ItemData;
class ItemInfoPanel;
class ItemTimeLeft;

namespace items {

// The cells of the bag: its items, its free places, and the next cell to open.
class ItemScroll1 : public Layer {
 public:
  static constexpr u32 kNoItem = ~u32{0};

  ItemScroll1(Vec origin, int selectedIndex);

  void setItemInfoPanel(ItemInfoPanel* panel) { infoPanel = panel; }
  ItemInfoPanel* getItemInfoPanel() const { return infoPanel; }
  void updateItemList(const std::vector<ItemData*>& items);
  void updateItem();  // after the selected item has changed

  u32 selectedItemId = kNoItem;  // its key in the bag
  int selectedIndex;
  Callback<> whenSelected, whenNextCellTapped;

 private:
  Node* cellAt(int index);
  Node* nextCell();
  u64 idAt(int index) const;
  void select(int index);
  void show(u32 uid);

  std::vector<u32> uids_;
  int cellCount_ = 0;
  u32 awaited_ = kNoItem;  // the item whose detail has been asked for
  ListView* list_;
  ItemInfoPanel* infoPanel = nullptr;
  ItemTimeLeft* timeLeft_;
  ScreenName name_{"ItemScroll1", this};
};

// For the windows over the bag that change what is in it. Nothing happens while the bag is shut.
void refreshBagGrid();

}  // namespace items

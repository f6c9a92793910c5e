#pragma once

#include "ui/kit/list.h"

class ItemInfoPanel;
struct ItemData;

namespace items {

class IntensifyPanel;

// The pieces that the player can work on, four to a row, of which one is chosen.
class IntensifyItemScroll : public Layer {
 public:
  IntensifyItemScroll(Vec position, int index);

  void setItemInfoPanel(ItemInfoPanel* panel) { popup_ = panel; }
  void setIntensifyPanel(IntensifyPanel* panel) { intensify_ = panel; }

  void updateItemList(const std::vector<ItemData*>& pieces);
  void updateItem();  // shows the chosen piece, once its detail is there
  void leavePopupAlone();
  void RefreshSingleItem(u32 uid);
  u32 getSelectItem() const;  // the piece under the finger; 0 for none

  int selectedIndex;
  u32 selectedUid = 0;
  bool busy = false;  // the chosen piece's detail is on its way

 private:
  void choose(int index);
  void chooseNone();

  std::vector<u32> uids_;
  ListView* grid_;
  ItemInfoPanel* popup_ = nullptr;
  IntensifyPanel* intensify_ = nullptr;
};

}  // namespace items

#pragma once

#include "ui/kit/list.h"

class ItemInfoPanel;
class ItemTimeLeft;
struct ItemData;

namespace items {

// The spare utensils, three to a row, of which one is chosen and shown in the pop-up.
class UtensilsScroll : public Layer {
 public:
  explicit UtensilsScroll(Vec origin);

  void setItemInfoPanel(ItemInfoPanel* panel);
  void updateUtensilsList(const std::vector<ItemData*>& utensils);  // keeps the place of the choice and the scrolling
  void updateItem();
  u32 getSelectMenulId() const;  // the utensil under the finger; 0 for none

  u32 selectedUid = 0;  // 0 for none

 private:
  std::vector<u32> uids_;
  ListView* list_;
  ItemTimeLeft* timeLeft_;
  Weak<ItemInfoPanel> popup_;
};

}  // namespace items

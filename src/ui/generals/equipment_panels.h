#pragma once

// To embed them:
//
//   places_ = add(make<MenuLayer>(), {301, 59});
//   bag_ = add(make<EqItemScroll1>(Vec{510, 59}), {510, 59});
//   places_->setItemInfoPanel(details_);  bag_->setItemInfoPanel(details_);
//   places_->setItemScrollPanel(bag_);
//   generals_->setEqPanel(places_);
//
// Putting on and taking off are the window's business; afterwards it calls `updateGeneralItems` and `updateItemList`.

#include "engine/label.h"
#include "engine/menu.h"
#include "ui/generals/side_panel.h"
#include "ui/kit/kept.h"
#include "ui/widgets/scroll_views.h"

class EqItemList;
class ItemInfoPanel;
struct ItemData;

// A panel in which the player picks a piece of equipment to read about.
class EquipmentPicker : public Layer {
 public:
  void setItemInfoPanel(ItemInfoPanel* panel);
  void updateItem();  // shows the chosen piece, once the server has told all about it
  void loadSingleItem(float);

  u32 selectItemId = 0;  // its key in the bag; 0 for none

 protected:
  Weak<ItemInfoPanel> itemInfoPanel;
};

// The pieces of the bag that the player may put on, in a grid.
class EqItemScroll1 : public EquipmentPicker {
 public:
  EqItemScroll1(Vec pos, int startIndex);

  // A list of another kind, 0 for all, begins at its top with the first piece chosen. The same list again keeps what is
  // chosen and its place; if that piece has gone, as when it was put on, none is chosen.
  void updateItemList(const std::vector<ItemData*>& items, int kind);
  void beginAnew() { kind_ = -1; }  // the next list is another one in any case
  int getOnSelectItem() const;      // the piece under the finger; -1 for none
  void setIsInRect(bool inside);    // false: lifting the finger chooses nothing
  Rect touchRect() const;           // of the grid, in screen points

  int startIndex;  // the place in the grid of the last choice; a new list begins with it
  const Vec panelPos;

 private:
  std::optional<int> kind_;
  EqItemList* itemList;
};

// The grid itself.
class EqItemList : public CCScrollViewFix {
 public:
  explicit EqItemList(EqItemScroll1* owner);

  // Another list begins at its top, with the piece at `startIndex` chosen.
  void showItems(const std::vector<ItemData*>& items, int startIndex);
  void renewItems(const std::vector<ItemData*>& items);
  void menuCallBack(Object* sender);
  int getOnSelectItemId() const;

 private:
  void fill(const std::vector<ItemData*>& items);
  void choose(size_t index);

  EqItemScroll1* owner;
  Choice choice_;
  Menu* menu;
  std::vector<MenuItem*> cells_;
  Weak<MenuItem> selectItem;
};

// The eight places in which a general wears his equipment.
class MenuLayer : public EquipmentPicker, public GeneralSidePanel {
 public:
  MenuLayer();

  void setItemScrollPanel(EqItemScroll1* panel) { itemScrollPanel = panel; }
  void updateGeneralItems(int id);
  void onGeneralChosen(u32 id, CCGeneralsPanel&) override;
  void menuCallBack(Object* sender);
  void choosePlace(int type);  // and shows what he wears there; the grid stays as it is
  bool isDressed() const;
  int getOnSelectItem() const;  // the worn piece under the finger; 0 for none

  int selectType = 0;  // the item type of the chosen place; 0 while none is chosen
  u32 generalId = 0;
  Callback<> placeChosen;                                     // for the window's "all" and "same kind" buttons
  std::function<std::vector<ItemData*>(int type)> piecesFor;  // what the grid offers; by default all of that type

 private:
  void markPlace(int type);

  std::vector<MenuItem*> slots;
  Weak<MenuItem> selectSlot;
  Weak<EqItemScroll1> itemScrollPanel;
  Label *nameLabel, *levelLabel;
};

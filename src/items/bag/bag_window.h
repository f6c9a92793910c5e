#pragma once

#include "items/bag/bag_cells.h"
#include "ui/dialog/window_bases.h"
#include "ui/kit/kit.h"
#include "ui/kit/sounds.h"

struct ItemData;

namespace items {

class ItemScroll1;
enum class Use;

// The bag: what the player owns and nobody wears, to use, to sell or to strip of its levels; and more room for it.
class CCStorageDialog : public CCDialogBase1, public LiveInstance<CCStorageDialog>, public BagCells {
 public:
  CCStorageDialog();
  static CCStorageDialog* Self() { return pThis; }

  void loadItems(float);
  void refreshItems();
  void waitRes(float);
  void doAddCell();

  // For the windows over the bag, whose answers it shows.
  void userItem(u32 uid);  // opens a level gift
  void useItem(u32 uid, u32 count);
  void sellItem(u32 uid, u32 count);

  void onLeave() override;

 private:
  void initUI();
  void showSelected();

  const ItemData* selected() const;
  Use selectedUse() const;
  bool isTimed() const;
  bool mayDegrade() const;

  void offerBoughtCell();
  void offerAcceleration();
  void onCellBought();
  void onAccelerated();

  void onGet();
  void onOneKeyGet();
  void takeIn(u32 uid, bool thenTheNext);

  void onSell();
  void sellOne(u32 uid);
  void onDegrade();
  void onDegraded(int itemId);
  void onUse();
  void usePlainly(u32 uid);
  void onPassUpgraded();

  ItemScroll1* itemScroll;
  Label *priceLabel, *capacityLabel, *useLabel;
  bool takingIn_ = false;  // "take all in" goes on by itself
  ScreenSound coins_{"Sound/5-Collect.mp3"};
  ScreenName name_{"CCStorageDialog", this};
};

}  // namespace items

#pragma once

#include "items/warehouse/stock.h"
#include "state/for_player.h"
#include "state/window_statics.h"
#include "ui/dialog/window_bases.h"
#include "ui/kit/screen_name.h"

class ResStorageItemInfoPanel;

namespace items {

class ResStorageList;

// The warehouse: all that is counted beside the bag, each with the way to where it is spent.
class CCResStorageDialog : public CCDialogBase1, public ResStorageStatics, public LiveInstance<CCResStorageDialog> {
 public:
  CCResStorageDialog();
  static CCResStorageDialog* Self() { return pThis; }

  void loadRes(bool ok, int code);
  void waitRes(float);
  void waitResourceInfo(float);
  void waitUseVipExp(float);
  void lookAgain(float);  // after a window over the warehouse has closed: he may have spent something there

  static inline ForPlayer<std::optional<Vec>> lastPoint;  // where the list stood at the last selection

 private:
  const StockEntry* selected() const;
  void updateList();
  void showSelected();
  void onDoubleTap();

  void JumpToUse();
  void useMaterial(const StockEntry& entry);
  void useResource(int rewardType);
  void JumpToExUse();

  ResStorageList* list_ = nullptr;
  ResStorageItemInfoPanel* panel_;
  MenuItem* useButton_;
  bool covered_ = false;
};

}  // namespace items

#pragma once

#include "engine/label.h"
#include "items/smithy/bench.h"

class ItemInfoPanel;

namespace items {

i64 goldPrice(int kind);  // of one rebuild of that kind

// Rolls the three attributes of the piece on the bench anew; the player then takes the result or keeps what he had.
class CCRebuildEqPanel : public Layer {
 public:
  // `slotBusy` is the window's: a piece is on its way onto the bench or off it.
  CCRebuildEqPanel(ItemInfoPanel* popup, Callback<> refillGrid, const bool* slotBusy);

  void updateInfo();
  void updateItem(u32 uid);
  void menuEqPutCallback(bench::Slot slot);
  void menuCZChooseCallback(int kind);
  void updateChooseType(int kind);
  bool isBusy() const { return busy_; }  // its answer is about the piece on the bench
  bool takesMaterial() const { return materialButton_->enabled(); }

  void rebuildEQCallback();
  void rebuildEQ();
  void remainCallback();
  void updateCallback();

  void flushShowRzOrNot(float);
  void waitChooseTypeRes(float);
  void waitRebuildRes(float);
  void waitRemainRes(float);
  void waitUpdateRes(float);

  bench::Slot chosenSlot = bench::kMain;

 private:
  void addKinds(Menu* menu, float middle);
  void addActions(Menu* menu, float middle);
  void addSlots();
  void redraw();
  int shownKind() const;
  void markKind(int kind);
  bool mayRebuild() const;

  ItemInfoPanel* popup_;
  Callback<> refillGrid_;
  const bool* slotBusy_;
  std::map<int, MenuItem*> kindButtons_;
  MenuItem *mainButton_, *materialButton_;
  Node *mainMarker_, *materialMarker_;
  Label* nameLabel_;
  int pendingType_ = 0;
  bool busy_ = false, typeBusy_ = false;
};

}  // namespace items

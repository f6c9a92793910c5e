#pragma once

#include "config/xml_data.h"
#include "items/smithy/bench.h"

class ItemInfoPanel;

namespace items {

// Raises one attribute of the piece on the bench by a point, for a stone.
class CCEquipAppend : public Layer {
 public:
  explicit CCEquipAppend(ItemInfoPanel* popup);
  ~CCEquipAppend() override;

  void updateInfo();
  void updateItem();
  void updateStoneInfo();
  void menuChoosCallback(int attribute);
  void synthesisCallback();
  void rebuildEQCallback();
  void waitUpdateRes(float);
  void updateCallback();  // takes the appended point into the piece

  bool pointPending() const { return pointPending_; }
  bool slotCovers(Vec screenPoint) const { return mainButton_->containsWorldPoint(screenPoint); }

 private:
  int takePointIn();  // gives the change of the fight power

  ItemInfoPanel* popup_;
  std::vector<MenuItem*> tabs_;
  std::array<XmlRecord, bench::kAttributes> stones_;  // that each attribute needs next
  MenuItem* mainButton_;
  Node* tabMarker_;
  int chosen_ = 0;
  bool pointPending_ = false;
};

}  // namespace items

#pragma once

#include "engine/label.h"
#include "engine/layer.h"
#include "state/store/shop.h"

// Tells of something that is counted beside the bag: its picture, name, amount and, for an attribute stone, what it
// does. Placed by its lower left corner.
class ResStorageItemInfoPanel : public Layer {
 public:
  ResStorageItemInfoPanel();

  void updateLocalInfos(const ShopStore::LoadResWareHouseItem& entry);
  void updateLocalInfos(const std::string& iconPath, const std::string& name, i64 count);
  void updateLocalInfosExt(const std::string& iconPath, const std::string& name, i64 count, int attStoneId);

 private:
  Node* frame_;
  Label *name_, *count_, *description_;
};

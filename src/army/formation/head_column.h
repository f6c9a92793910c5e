#pragma once

#include "engine/layer.h"

class ListView;
class MenuItem;

namespace army {

// The generals or beauties whom the player can drag onto the battlefield.
class GeneralListPanel : public Layer {
 public:
  GeneralListPanel();

  void updateGeneralInfo(int type, bool keepOffset);
  int getTouchGeneral(const Touch& touch) const;  // -1 for none
  MenuItem* CreateGeneralItem(int generalId);
  static Node* CreateBeautyItem(int id);
  void ItemGeneralCallBack(Object* sender);

 private:
  int type_ = 0;
  std::vector<int> ids_;
  ListView* list_;
};

}  // namespace army

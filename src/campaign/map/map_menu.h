#pragma once

#include "engine/menu.h"

namespace campaign {

class CCGameCampainLayer;

// The buttons over a campaign's map: to the one before, the next, its hard form, and what its enemies field.
class CCGameCampaginMenuLayer : public Layer {
 public:
  explicit CCGameCampaginMenuLayer(CCGameCampainLayer* map);

  void checkCampagin(float);
  void menuPreCallback(Object*);
  void menuNextCallback(Object*);
  void gotoHardCampaginCallback(Object*);
  void gotoEnemyInfoCallBack(Object*);

 private:
  int otherForm() const;  // the hard form of a normal campaign and the reverse; 0 for none
  void leaveBy(MenuItem* item);

  CCGameCampainLayer* map_;  // its sibling on the scene
  MenuItem *preItem, *nextItem, *otherForm_;
  int enemyInfoKind;
  std::vector<int> nextCampaigns;
};

}  // namespace campaign

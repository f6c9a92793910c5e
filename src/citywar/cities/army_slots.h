#pragma once
#include "citywar/war_map/war_pieces.h"

namespace citywar {

class WarFightCityArmyNode;

// The row of the player's armies in a city's window, one slot a base.
class WarFightCityArmyInfoView : public CCScrollViewFix {
 public:
  WarFightCityArmyInfoView(int cityId, TickBox* allBox);  // which follows the ticks
  void updateArmyInfoView();
  void chooseAll(bool chosen);
  std::vector<u32> getAttackArmysMap() const;  // the chosen ones, by rising id

 private:
  void infoUpdate(float);
  void showWhetherAllChosen();

  int cityId;
  Node* slots;
  TickBox* allBox;
  Menu* buttons;           // outlasts a rebuild, so that it never comes before a window that lies over the row
  std::vector<u32> shown;  // by slot; 0 for one without an army
  std::map<u32, WarFightCityArmyNode*> nodes;
};

}  // namespace citywar

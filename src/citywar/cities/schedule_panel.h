#pragma once
#include "citywar/war_map/war_pieces.h"

namespace citywar {

// Who has applied for a battle on a city, and when it is fought. A touch beside it closes it.
class WarFightCityBattleTimeInfoPanel : public Layer {
 public:
  // A touch on `toggle` is left to that button, which would otherwise open the panel anew.
  WarFightCityBattleTimeInfoPanel(Vec at, const Packet_S2C_WorldCityBattleApplyInfo& applications, Node* toggle);
  bool onTouchBegan(const Touch& touch) override;

 private:
  Node *background, *toggle;
};

}  // namespace citywar

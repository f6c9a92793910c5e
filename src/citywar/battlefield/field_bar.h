#pragma once
#include "citywar/battlefield/field_army.h"

namespace citywar {

// The titles, the clock and the duels of a city's battle.
class WarFightBattleFieldUILayer : public Layer {
 public:
  WarFightBattleFieldUILayer();

  void updateTitleLabel(const Packet_S2C_WorldCityBattlePlayer& side, u32 playersLeft);
  void updatePlayerNum(const Packet_S2C_WorldCityBattleResult& result);
  void showReportLink(const Packet_S2C_WorldCityBattleResult& result);
  void showOutcome(u32 outcome);
  std::string serverLabelOf(BattleSide side, const std::string& serverId) const;

 private:
  void waitBattleStartCurTime(float);
  void listner(float);
  void showEffect(const std::string& name);

  Label *leftTitle, *rightTitle, *timeLabel, *cityLabel;
  bool defendersNeutral = false;
};

}  // namespace citywar

#pragma once

#include "engine/menu.h"

namespace battle {

class CCGroupBattleSence;

// A team's wins so far.
struct CCWinnerInfo {
  bool isSameTeam(const CCWinnerInfo& other) const { return slot == other.slot && attacking == other.attacking; }

  int slot;
  std::string name;
  int wins;
  int country;
  bool attacking;
};

// The panel of the five teams with the most wins.
class BattleWinNumLayer : public Layer {
 public:
  BattleWinNumLayer();

  void resetItemInfo(const CCWinnerInfo& winner);
  void showWinNumResult(CCGroupBattleSence& battle);  // as it stands after the last duel
  void clearItemInfo();
  void close();
  const std::vector<CCWinnerInfo>& winners() const { return winners_; }

  Callback<> whenClosed;

 private:
  void showRows();

  std::vector<CCWinnerInfo> winners_;  // most wins first; among equals the latest
  Node* rows_;
};

// The handle that opens or closes the panel.
MenuItem* streaksHandle(Menu* menu, const char* arrow, Vec at, TapCallback tapped);

}  // namespace battle

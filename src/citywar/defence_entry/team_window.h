#pragma once

#include "ui/kit/kit.h"

namespace citywar::defence {

inline constexpr int kTeamSize = 20;

// The players who wait for a battle, and the way into it. The entry's buttons stay in reach beneath it.
class BattleTeamDialog : public ModalLayer {
 public:
  static constexpr int kSignedUp = 0;  // in place of a tier

  explicit BattleTeamDialog(int tier);

  void resourceCheck(bool ok, int);
  void cityBattleFightResource(bool ok, int);
  void updateTeamInfos();

  void waitAttendRes(float);
  void refreshTeams(float);
  void waitBattleBegin(float);
  void waitReEnterCityBattle(float);

 private:
  using Plates = std::array<Sprite*, kTeamSize / 2>;

  Plates addPlaces(float left, const char* plate);
  void showTeams();
  void offerBattle();
  void enterBattle();

  int tier;
  TextNode* countLabel = nullptr;
  Plates leftSlotMarks{}, rightSlotMarks{};
};

}  // namespace citywar::defence

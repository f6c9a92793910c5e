#pragma once

#include "engine/sprite.h"
#include "ui/kit/kit.h"

namespace citywar::defence {

// Where the player signs up for one of the three tiers of the city defence battle.
class CityEnterLayer : public Layer {
 public:
  static constexpr int kTiers = 3;

  CityEnterLayer();

  void menuItemEnter(Object* sender);
  void waitMeunAutoBattle();  // signs him up for the tier of his level, unless he waits in a team

  void menuChatCallback();
  void menuYaoQingCallback();
  void meunDHCallback();
  void meunOneKeyBattleCallback();
  void meunAutoBattle();
  void menuShuoMingCallback();
  void menuCancelBook();
  void menuExitCallback();
  void menuPHCallback();
  void onBackKey() override;

  bool isInTeam() const { return inTeam; }
  bool isAlone() const { return !inTeam; }
  bool maySignUp() const { return isOpen && !inTeam; }
  bool hidesRanks() const { return !ranksShown; }

  void enterBegin(float);
  void closeTeamAfterBattle();
  void signup_status(float);
  void nextSignTime(float);
  void waitCancelRes(float);
  void waitCityDefenseBattleDrawRewardOnce(float);

 private:
  void addBanner();
  void addTier(int tier);
  void addBottomMenu();
  void showCount(int tier, int players);
  void joinInvitation();
  void enter(int tier);
  void openTeam(int tier);
  void drawReward(bool ticked);

  int selectedTier = 0;
  bool isOpen = false, inTeam = false, ranksShown = false, inviteReady = true;
  Weak<Node> teamDialog;
  Menu* bottomMenu = nullptr;
  Sprite *phaseIcon = nullptr, *rankArrow = nullptr;
  Label* tierCountLabels[kTiers] = {};
  TextNode* countdownLabel = nullptr;
};

}  // namespace citywar::defence

#pragma once

#include "engine/label.h"
#include "engine/menu.h"
#include "state/window_statics.h"

namespace citywar::defence {

class CityBattleFightLayer;

// The buttons, figures and equipment slots over the field of the city defence battle.
class CityBattleMenuLayer : public Layer, public CityBattleMenuStatics {
 public:
  enum Deal { kSell = 1, kUpgrade, kBuy, kReplace };

  explicit CityBattleMenuLayer(CityBattleFightLayer* fightLayer);

  void buyEq(int value, Deal op);  // the item's id; of a replacement, the old one's << 16 beside the new one's
  void reloadItemMenu();

  void menuItemCallback(Object* sender);
  void menuBuyEqCallback(Object* sender);
  void menuExitCallback();
  void autoBattle();
  void onBackKey() override;

  void updateTimer(float);
  void listenerLianSha(float);
  void waitInfoLoad(float);
  void waitGWRes(float);
  void waitBuyRes(float);

 private:
  void addButtons();
  void addFigures();
  void raiseSoldiers();
  void inspire(int type);
  void showInspiration();
  void showSoldiers();

  Weak<CityBattleFightLayer> fightLayer;
  Menu* slots_ = nullptr;
  TextNode *pointsLabel = nullptr, *cooldownLabel = nullptr, *cooldownReadyLabel = nullptr, *timeLeftLabel = nullptr,
           *soldierLabel = nullptr, *inspireLabel0 = nullptr, *inspireLabel1 = nullptr, *gateBonusLabel = nullptr,
           *scoreLabel = nullptr;
  i64 shownSoldierCount = 0;
  int inspireType = 0, inspirationBefore_ = 0;
  u32 dealAnswer_ = 0;
};

}  // namespace citywar::defence

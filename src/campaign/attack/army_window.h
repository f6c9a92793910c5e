#pragma once

#include "battle/report/downloads.h"
#include "campaign/attack/army.h"
#include "ui/dialog/window_bases.h"
#include "ui/kit/kit.h"

namespace campaign {

class ArmySheet;

// The army that the player has tapped on a campaign map, and all that he can do against it.
// Its door also carries the troop record, as a Boxed<XmlRecord>.
class CCArmyDialog : public CCDialogBase2 {
 public:
  enum Tag { kAttack = 1, kStrategy = 2, kGoldAttack = 3, kReset = 4, kSweep = 5, kFormation = 7, kRepeat = 8 };

  CCArmyDialog(int instanceId, int battleKind, XmlRecord npcArmy);

  void onEnter() override;
  bool onTouchBegan(const Touch& touch) override;
  void onTouchEnded(const Touch& touch) override;
  void onTouchCancelled(const Touch& touch) override { onTouchEnded(touch); }

  void menuCallback(Object* sender);
  void selectCallback(Object* sender);
  void menuBuffCallback(Object* sender);
  void loadStep(float);

  // These stand in army_attack.cpp.
  void enterBattle();
  void waitBattle(float);
  void waitDownLoad(float);
  void dropBattle(float);
  void autoBattle(float);
  void stopAutoBattle() { autoBattleOn = false; }

 private:
  void addButtons();
  void addBuffs();
  void refresh();
  void askForState(int instance);
  void offerReset();
  void openRepeatedBattles();
  void reset(bool ticked);
  bool isOpen() const;
  bool isCounted() const;     // so many attacks a day, of which the server tells
  bool isStateKnown() const;  // and with it the price of a gold attack
  bool mayAttack() const;
  bool maySkipReplay() const;
  bool attacksFromFormation() const;
  Json::Value stage() const;

  void attack();
  void goldAttack();
  void sweep();
  void offerGoldAttack();
  void passChecks(int ordersNeeded, std::function<void()> then);
  void sendAttack(const Protocol::Packet& request, MenuItem* pressed, bool reported);
  void waitRefusal(float);
  void offerLostReplay(const std::string& enemy);
  void replay(bool downloaded);
  bool wantReport() const;

  i64 goldAttackPrice() const { return (i64(state_->paidCount) + 3) * 2; }

  const int instanceId, battleKind;
  const XmlRecord army_;
  const bool groupArmy;
  std::optional<Protocol::Packet_S2C_InstanceNpcInfp> state_;  // a copy: other windows ask for other armies
  bool goldAttackMode = false, autoBattleOn = false;
  std::map<int, std::string> buffTips;

  ArmySheet* sheet_;
  MenuItem *attack_, *goldAttack_;
  TickBox* skipBox_;
  std::optional<battle::ReportDownload> download_;
  ScreenName name_{"CCArmyDialog", this};
};

}  // namespace campaign

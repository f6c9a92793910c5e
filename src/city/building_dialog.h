#pragma once

#include "city/building_rules.h"
#include "config/xml_data.h"
#include "ui/dialog/receivers.h"
#include "ui/kit/modal_layer.h"
#include "ui/kit/with_files.h"

class CCNoticeLayer;
class CCOKDialog;

namespace city {

// The pop-up of one building: what it is for, its functions, and raising it. The farm harvests here, the barracks draft
// for free, and the main building can be locked. By name: openWindow("CCMainCtiyDialog", {.p = jsonOf({{"id", 0}})}).
class CCMainCtiyDialog : public ModalLayer, public OnOk {
 public:
  static constexpr int kUnlockTag = 411, kLockTag = 412;
  enum Pending { kNothing, kFinishQueue, kSwitchLock, kMoveCity };  // what `onOk` confirms

  explicit CCMainCtiyDialog(int buildingId);
  static void open(int buildingId);

  void onEnter() override;
  void onLeave() override;
  void onOk(bool checked) override;

  // ---- What it shows.
  static int getTradeFoodNum(int level);
  static int getLv5NeedCost(float level, float coefficient, float cost) {
    return fiveLevelCost(level, coefficient, cost);
  }
  static void buildDescription(Label* label, int buildingId);
  // The function button of an item, at a place of the grid. Its tag is the item's index plus 1.
  static MenuItem* getMenuItem(Menu* menu, int position, int index, const std::string& text, TapCallback callback);

  // ---- Functions.
  virtual void menuCallback(Object* sender);
  void waitRes(float);
  void updateTimer(float);
  void animCallback(Node* animation) { animation->removeFromParent(); }

  // ---- Raising.
  void menuLvlupCallback(Object* sender = nullptr);
  void menuLvlup5Callback(Object* sender = nullptr);
  void updateLv5State(float);
  void waitLvUp(float);
  void waitMoveInRes(float);

  // ---- The city's lock.
  void setMainCityLockUi(Node* back);
  void mainCityLockCallback(Object* sender = nullptr);
  void updateMainCityLock(float);
  void updateMainCityLockTime(float);

  Pending pendingKind = kNothing;

 private:
  void addFunctions();
  void addDescription(Node* panel);
  void addUpgrade(Node* panel);
  MenuItem* addUpgradeButton(const char* key, float belowTop, TapCallback tap, Label*& cost);
  TextNode* addCountdown(Vec at);
  void showLevel();

  void openFunction(XmlRecord item);
  void harvest();
  void harvested();
  void draftForFree();

  bool raisingIsUnderWay() const;
  bool requestLevel();
  bool getQueueFree();
  bool payForQueue();
  void offerMove();
  void confirm(Pending kind, CCOKDialog* box);
  void say(const Text& text, std::string_view colour = "0xff0000");

  const int buildingId_;
  const XmlRecord record_;
  Sheets sheets_;
  UpgradeCosts costs_;
  int levelBefore_ = 0, levelAsked_ = 0;
  i64 soldiersBefore_ = 0;
  int moveTarget_ = 0;
  int levelsToGo_ = 0;  // of a run of five

  CCNoticeLayer* toasts_;
  Label *levelLabel_{}, *costLabel_{}, *fiveCostLabel_{}, *timeLabel_{}, *noteLabel_{}, *lockLabel_{};
  MenuItem* fiveLevelsItem_ = nullptr;
  TextNode *farmCountdown_, *barracksCountdown_;
};

}  // namespace city

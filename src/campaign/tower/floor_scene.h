#pragma once

#include "config/xml_data.h"
#include "state/for_player.h"
#include "ui/kit/kit.h"
#include "ui/kit/sounds.h"
#include "ui/kit/with_files.h"

namespace campaign {

// One floor of the trials tower: the hero walks up a line of guards, of whom the last is the boss.
class CTowerLayer : public Layer {
 public:
  static inline ForPlayer<bool> isAutoEnter;  // the next guard is attacked as soon as one falls
  static inline ForPlayer<bool> isAutoNext;   // and the next floor entered after the boss
  static inline ForPlayer<bool> isPlaying;    // from an attack until it is decided

  CTowerLayer(u32 floor, bool afterFloorBelow);
  void resCheck(bool ok, int);
  void preloadRes(float);
  void loadInfo(float);
  void onEnter() override;
  void onLeave() override;

  void menuGuardCallBack(Object* sender);
  void runBattleAction();
  void waitBattleRes(float);
  void runPassAction();
  void runNotPassAction();
  void waitPass();
  void setFinishDialog() { finishDialog_ = nullptr; }
  void onReportClick(Object* sender);

  void waitGoToNextFloor(float);
  void waitEnterNextFloor(float);

  void menuAutoEnterCallBack();
  void playTip(bool shown);
  void menuEncCallBack() { inspire(false); }
  void menuGlodEncCallBack() { inspire(true); }
  void waitInspireRes(float);
  void menuExitCallBack();

 private:
  void addGuards(Menu* menu);
  void addControls(Menu* menu);
  void openChat();
  void setAutomatic(bool on);
  void attack(int guard);
  void announceFight(const char* outcome);
  void finishFloor();
  void inspire(bool withGold);

  const u32 floor_;
  const bool afterFloorBelow_;
  const XmlRecords guardRecords_;
  const std::string backName_;
  Sheets sheets_;
  ScreenSound moveSound_{"Sound/39-Move.mp3"}, fightSound_{"Sound/40-Fight.mp3"};

  std::vector<SpriteItem*> guards_;
  Sprite *hero_ = nullptr, *marker_ = nullptr, *glow_ = nullptr;
  Label *normalLevel_ = nullptr, *goldLevel_ = nullptr, *countdownLabel_ = nullptr;
  CCNoticeLayer* fightLog_ = nullptr;
  Weak<Node> finishDialog_;

  int current_ = -1;  // the guard under attack, or the last one beaten
  int defeats_ = 0, countdown_ = 0;
  std::vector<u64> reports_;
  int scenesOnEntering_ = 0;
  bool inTower_ = true;  // the server has the player on this floor
};

// Holds the floor that the player is on.
class CTowerScene : public Scene {
 public:
  explicit CTowerScene(u32 floor);
};

}  // namespace campaign

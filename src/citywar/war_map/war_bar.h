#pragma once
#include "citywar/war_map/war_pieces.h"
#include "state/for_player.h"

namespace citywar {

// The counters and buttons that lie over the war map and over a city's resource map.
class WarFightUILayer : public Layer {
 public:
  static inline ForPlayer<bool> s_warRewardShown;  // on a scene above the map

  explicit WarFightUILayer(bool onWarMap);
  static void backToMainCity() { go(kCityScene, {.unlessThere = true}); }
  void loadNewBieGuide();
  void onBackKey() override;
  void onLeave() override;

 private:
  void addButtons();
  void addCounters();
  void showStrength();
  void menuItemRightCallback(Object* sender);
  void menuItemExitCallback();
  void menuItemSaveCallback();
  void menuItemMasterInfoCallback();
  void listener(float);
  void updateCounters();
  void updateLeaveMsgInfo();
  bool ownSideFell();

  bool m_onWarMap;
  Menu *m_menu, *m_msgMenu;
  TextNode *m_goldLabel = nullptr, *m_armyLabel = nullptr;
  Node *m_goldIcon = nullptr, *m_armyIcon = nullptr, *m_battleAlert = nullptr, *m_strengthArrow = nullptr;
  int m_strengthWay = 0;  // -1 if his side is too strong, 1 if it is weak
  size_t m_msgCount = 0;
};

SpriteItem* addWarChatButton(Menu* menu);

}  // namespace citywar

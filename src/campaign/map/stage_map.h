#pragma once

#include "config/campaign_map.h"
#include "ui/kit/map_layer.h"
#include "ui/kit/map_scene.h"

namespace campaign {

class StageIcon;

inline constexpr int kNoStage = -1;

// The land of a campaign, to pan and pinch, and its stages as far as the player has come.
class CCGameCampainLayer : public GuidedMap {
 public:
  CCGameCampainLayer(int campaignId, int kind);

  void onEnter() override;
  void resourceCheck(bool ok, int code);
  void loadArmy(float);
  void myListener(float);
  void getShowArmyItems();
  void updateCampagin();
  void menuArmyCallback(Object* sender);

  const int campaignId, kind;
  int stageToOpen = kNoStage;

 private:
  bool isElite() const;
  u32 stagesAnswer() const;
  void askForStages();
  std::vector<u32> passedStages() const;
  void addIcons();
  void focusOn(const Node* icon);
  void followInvitation();
  void showProgress();

  GameCampaginMapInfo mapInfo;
  MapPicture picture_;
  Sheets sheets_;
  Menu* stageMenu_;
  Node* arrows_;
  std::vector<StageIcon*> icons_;
  bool focusPending = true;
};

}  // namespace campaign

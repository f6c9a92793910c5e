#pragma once

#include "campaign/prison/prison_page.h"

namespace campaign {

// The millennium prison's first screen: choose a boss, see what he costs, and go to his team hall.
class CCMilleniumPrisonLayer : public PrisonPage {
 public:
  CCMilleniumPrisonLayer();

  void waitDownloadBackImageRes(bool ok, int);
  void waitLoadTeamNumRes(float);
  void waitCostLabrefresh(float);
  void waitLoadTeamInfoRes(float);
  void menuCrossCallback(Object* sender);
  void menuAttackCallback(Object*);
  void askForCounts();

 private:
  void build();
  void addArrow(int tag, const char* sign, const char* caption, Vec at);
  void showBoss();
  void askForTeams();

  Sheets sheets_;
  Sprite* portrait_ = nullptr;
  Label *bossLine_ = nullptr, *costLine_ = nullptr, *teamsLine_ = nullptr;
};

}  // namespace campaign

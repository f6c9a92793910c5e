#pragma once

#include "campaign/ancient_city/parts.h"

namespace campaign::ancient {

// The treasure of a run, with the buttons that raise its grade for gold and take it. Places are the screen's.
class TreasurePanel : public Node {
 public:
  struct Places {
    Vec panel, cheapChange, dearChange, take;
    float cellScale;
  };

  TreasurePanel(const Places& places, TapCallback take);

  void updateRightPanelInfo(int grade);
  void showGrade(int grade);
  void setRewardRateVisiable(bool visible);

  void waitChangeRewardMsg(float);

 private:
  void menuChangeReward(GradeChange change);
  bool mayRaiseCheaply() const { return grade_ <= 1; }
  bool mayRaise() const { return grade_ != kBestGrade; }

  float cellScale_;
  Node *cells_, *gradeSigns_;
  Sprite* gradePicture_;
  Menu* buttons_;
  int grade_ = 0;
};

}  // namespace campaign::ancient

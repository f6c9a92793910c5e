#pragma once

#include "activity/season_pass/pass_data.h"
#include "ui/kit/kit.h"

namespace activity {

class PassportBoxLayer;

// The season pass's first tab: the player's level, and the rewards of five levels on both tracks.
class PassportAwardLayer : public Layer {
 public:
  PassportAwardLayer();

  void ReShowLvAndExp();
  void ScrollToNowLv();
  void waitGetReward(float);

 private:
  void turnPage(int by);
  void refreshRewards();
  static Node* createSingleLvAward(int key);
  void ItemSideLayerCallback();

  Sprite* background_;
  Node *info_, *strip_;
  MenuItem *openButton_, *closeButton_;
  PassportBoxLayer* box_ = nullptr;
  int page_ = 0;
};

}  // namespace activity

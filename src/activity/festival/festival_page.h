#pragma once

#include "activity/festival/festival_gifts.h"

namespace activity {

// The festival in the list-style centre: its bonuses, and one button that opens all gifts in turn.
class FestivalActivityContent : public Layer {
 public:
  explicit FestivalActivityContent(CCNoticeLayer* notices);

  void loadInfo(float);
  void waitGift(float);

 private:
  void showBonuses();
  void buttonCallback();

  Weak<CCNoticeLayer> notices_;
  FestivalStanding standing_;
  Node* bonuses_;
};

}  // namespace activity

#pragma once

#include "ui/kit/kit.h"

namespace daily {

// The day's check-in, and what the next one brings.
class CCDailyCheckinLayer : public ModalLayer {
 public:
  static constexpr const char* kName = "CCDailyCheckinLayer";

  CCDailyCheckinLayer();

  void CheckINCallBack();
  void SetRewards();

  bool onTouchBegan(const Touch& touch) override;
  void onTouchEnded(const Touch& touch) override;
  void onTouchCancelled(const Touch& touch) override { onTouchEnded(touch); }

 private:
  Label* days_;
  Node* gifts_;  // each tagged with its reward group
  ScreenName name_{kName, this};
};

}  // namespace daily

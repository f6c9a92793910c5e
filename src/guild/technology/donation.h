#pragma once

#include "ui/kit/count_field.h"

namespace guild {

inline constexpr i64 kPointsPerGold = 3000;

i64 dailyGoldCap();
// What takes a technology from its level, with that many points gathered, to the ceiling.
i64 goldToReach(i64 ceiling, i64 level, u32 points);

class OnDonateOk : public virtual Alive {
 public:
  virtual void onDonateOk(int amount) {}

 protected:
  ~OnDonateOk() = default;
};

// How much silver to give today. It can also count gold.
class CCCropsDonationDialog : public ModalLayer {
 public:
  CCCropsDonationDialog(OnDonateOk* callback, bool gold);

  void updateInfo();
  void menuCallback(Object* sender);
  void waitRes(float);

 private:
  Weak<OnDonateOk> callback_;
  bool gold_;
  i64 amount_ = 0;
  TextNode *amountLabel_, *daily_, *conversion_;
};

// How much gold to give, up to what the technology can still use today.
class CCGoldCropsDonationDialog : public ModalLayer {
 public:
  CCGoldCropsDonationDialog(OnDonateOk* page, std::function<i64()> maximum);

  void makeSure(Object* sender);
  void waitRes(float);

 private:
  Weak<OnDonateOk> page_;
  CountField* amount_;
  Label* daily_;
};

}  // namespace guild

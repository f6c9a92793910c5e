#pragma once

#include "protocol/activity_kinds.h"
#include "ui/items/rewards.h"

// The reward for recharging a set amount on one day: its terms, its cells and its two buttons. A screen adds it as a
// child, so that its waits end with the screen.
class DailyRecharge : public Node {
 public:
  static constexpr u32 kActivity = Protocol::ActivityKind::kDailyRecharge;
  // What the first number of a lone pair is, for a reward that does not scale with the city.
  enum class LonePair { Amount, Id };

  DailyRecharge(Callback<> recharge, int boxZ) : recharge_(std::move(recharge)), boxZ_(boxZ) {}

  void setRewardInfo(const std::string& content, LonePair lonePair);
  const std::vector<RewardRow>& items() const { return items_; }
  std::string amountText() const;
  static u32 rechargedToday();

  static Node* cellOf(const RewardRow& item, float captionBelow);
  void addButtons(Menu* menu, Vec rechargeAt, Vec claimAt, float captionSize, Colour ink);

 private:
  void claim();
  void waitGetReward(float);
  void showClaimed();

  Callback<> recharge_;
  int boxZ_;
  int amount_ = 0;
  std::vector<RewardRow> items_;
  MenuItem* claimButton_ = nullptr;
};

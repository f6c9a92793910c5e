#pragma once

#include "ui/items/rewards.h"

// The rewards for recharging on several days: a box for each day, and a super reward.
class ChargeDays {
 public:
  enum State { kClaimed = 1, kClaimable, kNotDue };
  static constexpr int kMostBoxes = 16;  // that have a claimed flag

  struct Box {
    i32 key;
    std::vector<RewardRow> rewards;  // one that can't be read is empty, and keeps its place
  };

  // `value` is the schedule's: the days charged in its lowest byte, a claimed flag for each box in its upper half.
  ChargeDays(std::string_view content, const i32& value);

  int count() const { return boxes.size(); }
  int getPayDays() const { return value_ & 0xff; }
  bool isGetActivityReward(int box) const { return box < kMostBoxes && (claimedFlags() >> box & 1); }
  State getRewardState(int box) const;
  std::string getNumImgByNum() const;  // the picture of the number of boxes

  MenuItem* createSingleBox(int box, float captionSize, TapCallback tap) const;

  bool beginClaim(int box);  // false if the box is not claimable; else the caller sends it
  // Once `value` is the answer's. Tells the rewards that it has brought.
  void finishClaim(bool lastBringsSuperReward);
  static void toastRewards(const std::vector<RewardRow>& rewards);

  int money = 0;           // that makes a day count
  std::vector<Box> boxes;  // in the order of their keys as texts
  std::vector<RewardRow> superReward;
  std::array<RewardRow, 3> choices;  // where the player picks the super reward

 private:
  u32 claimedFlags() const { return u32(value_) >> 16; }

  const i32& value_;
  u32 flagsBefore_ = ~0u;  // until he claims one, none is new
};

#pragma once

#include "protocol/activity_centre.h"
#include "protocol/pay_activities.h"
#include "ui/kit/rules.h"

namespace recharge {

// An amount to recharge, and what it brings.
struct RewardTier {
  u32 amount = 0;
  std::vector<std::string> written;  // its rewards, as the server wrote them
  bool claimed = false;              // of the total recharge
  std::optional<int> claims{};       // of single payments: how often it may be claimed, if it is listed

  std::vector<Reward> rewards() const;
};

// What the server last told of one of the two recharge rewards.
struct RechargeRewards {
  enum Kind { Total, ByOne };
  static constexpr u32 kLoaded[] = {Protocol::Packet_S2C_PayActivityLoad::kId,
                                    Protocol::Packet_S2C_ActivityPayReward::kId},
                       kClaimed[] = {Protocol::Packet_S2C_PayActivityDrawReward::kId,
                                     Protocol::Packet_S2C_ActivityPayRewardReceive::kId};

  explicit RechargeRewards(Kind kind);
  const char* message() const { return kind == Total ? "chargereward.activity_msg" : "chargerewardbyone.activity_msg"; }

  Kind kind;
  u32 startTime = 0, endTime = 0;
  u32 totalGold = 0;
  int paymentPieces = 0;
  std::vector<RewardTier> tiers;  // those of single payments in the order of their amounts as texts
};

}  // namespace recharge

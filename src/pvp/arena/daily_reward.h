#pragma once

#include "pvp/arena/arena.h"

namespace pvp {

// The time until the evening's settlement, and the button that claims what the rank has earned.
class ArenaDailyReward : public Node {
 public:
  ArenaDailyReward(Node* clockPanel, Callback<> explain, Callback<> pointsChanged);

 private:
  struct rewardStu {
    int rank = 0, points = 0;
    std::vector<arena::rewardItem> items;
    bool operator==(const rewardStu&) const = default;
  };

  static std::vector<rewardStu> parse(std::string_view text);

  void tick(float);
  void askWhatWaits(AskOpt how);
  void offer();
  void claim(const rewardStu& reward);
  void announce(const rewardStu& reward);

  Callback<> pointsChanged_;
  std::vector<rewardStu> pending_;
  Label* timeLeft_;
  CCNoticeLayer* toasts_;
};

}  // namespace pvp

#pragma once

#include "activity/looked_up.h"
#include "protocol/window_answers.h"
#include "state/activity_data.h"
#include "state/for_player.h"

namespace activity {

enum WishKind { kNoWish, kOrdinaryWish, kSeniorWish };

// What can be wished for, and how the player's wishing stands.
class ActivityWishLanterData : public ActivityDataBaseEx<ActivityWishLanterData> {
 public:
  struct Lists {
    std::vector<RewardData> choices;
    std::vector<RewardData> fixed;  // given with every wish
  };
  static constexpr u32 kOrdinaryPerDay = 4;
  static i64 ordinaryPrice(u32 used) { return used == 0 ? 0 : used == 1 ? 50 : 100; }  // of the next one, in gold

  void initData() override;
  const Lists& listsOf(int kind) const { return kind == kSeniorWish ? senior_ : ordinary_; }

  static inline ForPlayer<Protocol::Packet_S2C_WishInfo> wishInfo;

 private:
  Lists ordinary_, senior_;
};

}  // namespace activity

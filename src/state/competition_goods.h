#pragma once

#include "platform/types.h"
#include "state/for_player.h"

namespace JsonType {

// What a page of the competition's exchange offers.
struct Goods {
  i32 price{};
  i32 repeatNum{};  // exchanges allowed
  i32 rank{};       // that the player needs; 0 for none
  i32 rewardType{};
  i32 rewardId{};
  i32 rewardCount{};
  i32 groupKey{};  // the page
  i32 position{};  // in the page as the server lists it
};

}  // namespace JsonType

// The competition's two shops, filled from activity content. CompetitionMgr inherits them.
struct CompetitionGoods {
  using Pages = std::map<i32, std::vector<JsonType::Goods>>;
  static inline ForPlayer<Pages> integralGoods;  // activity 69
  static inline ForPlayer<Pages> pointGoods;     // activity 70
};

#pragma once

#include "protocol/requests/city.h"
#include "protocol/secretary.h"
#include "state/for_player.h"
#include "state/window_statics.h"

namespace management {

struct GameAssistantDataNew : AssistantResults {
  // In the order in which they are shown and run.
  static constexpr int AssistTypes[] = {5,  21, 18, 26, 19, 23, 28, 30, 10, 8,  22, 31,
                                        29, 0,  1,  7,  16, 32, 33, 34, 35, 27, 4,  36};
  static inline ForPlayer<std::map<int, u32>> assistStats;  // not 0: done for today

  static std::vector<int> choresOfHisLevel();
};

// From the saved settings; none if there is nothing to ask for.
std::optional<Protocol::Packet_C2S_SecretaryNew> choreRequest(int type);

struct SReward {
  int type;
  i64 amount;     // of an item, its id
  i64 count = 0;  // 0 if the amount is the quantity
};

// What an answer says that the chore has brought; by default the last one.
std::vector<SReward> rewardsIn(const Protocol::Packet_S2C_SecretaryNew& answer, int type, int cityLevel);
std::vector<SReward> getRewards(int type);

}  // namespace management

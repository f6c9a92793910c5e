#pragma once

// The season pass.

#include "protocol/wire.h"

namespace Protocol {

// A daily or weekly task.
struct PassPortTaskInfo {
  u32 taskId{};
  i32 state{};  // its progress, and -1 once the reward is taken
  void wire(auto& io) { io(taskId, state); }
};

// Experience was gained.
struct Packet_S2C_PassportAddexp : Answer<Packet_S2C_PassportAddexp, 4217> {
  u32 exp{};
  void wire(auto& io) { io(exp); }
};

// The daily tasks.
struct Packet_S2C_PassportDaylyTaskInfo : Answer<Packet_S2C_PassportDaylyTaskInfo, 4218> {
  std::vector<PassPortTaskInfo> tasks;
  void wire(auto& io) { io(list16(tasks)); }
};

// The weekly tasks.
struct Packet_S2C_PassportWeekTaskInfo : Answer<Packet_S2C_PassportWeekTaskInfo, 4219> {
  std::vector<PassPortTaskInfo> tasks;
  void wire(auto& io) { io(list16(tasks)); }
};

// A task was rewarded.
struct Packet_S2C_PassportGetTaskReward : Answer<Packet_S2C_PassportGetTaskReward, 4220> {
  u8 daily{};  // 0 for a weekly task
  u32 taskId{};
  void wire(auto& io) { io(daily, taskId); }
};

// Level rewards were drawn.
struct Packet_S2C_PassportGetLevelReward : Answer<Packet_S2C_PassportGetLevelReward, 4221> {
  u32 rewardMark{};
  void wire(auto& io) { io(rewardMark); }
};

// The pass was paid for.
struct Packet_S2C_PassportRecharge : Answer<Packet_S2C_PassportRecharge, 4222> {
  u32 value{};
  void wire(auto& io) { io(value); }
};

// The player's pass.
struct Packet_S2C_PassportInfo : Answer<Packet_S2C_PassportInfo, 4223> {
  u32 level{};
  u32 exp{};  // towards the next level
  u32 levelsBought{};
  u32 upgraded{};    // not 0 once the paid track is open
  u32 rewardMark{};  // half of it is the level rewarded so far
  u32 secretOrders{};
  void wire(auto& io) { io(level, exp, levelsBought, upgraded, rewardMark, secretOrders); }
};

// An item opened the paid track.
struct Packet_S2C_PassportUpgradeByItem : Answer<Packet_S2C_PassportUpgradeByItem, 4224> {
  u32 value{};
  void wire(auto& io) { io(value); }
};

// A secret order settled a task.
struct Packet_S2C_PassportUseSecretorder : Answer<Packet_S2C_PassportUseSecretorder, 4225> {
  u32 taskId{};
  u32 daily{};         // 0 for a weekly task
  u32 secretOrders{};  // held afterwards
  void wire(auto& io) { io(taskId, daily, secretOrders); }
};

}  // namespace Protocol

#pragma once

// The main task line, the daily task, target tasks and the new daily tasks.

#include "protocol/wire.h"

namespace Protocol {

// A task of the main line.
struct TaskInfo {
  u16 taskId{};
  u8 finished{};   // 1 when its reward can be drawn
  u8 taskState{};  // 1 or 2
  void wire(auto& io) { io(taskId, finished, taskState); }
};

// A target task.
struct NewTaskInfo {
  u16 taskId{};
  u8 taskState{};
  void wire(auto& io) { io(taskId, taskState); }
};

// One of the new daily tasks.
struct NewDayTask {
  u32 taskType{};
  u32 progress{};  // done once it reaches the row's "targetNum"
  void wire(auto& io) { io(taskType, progress); }
};

// All open main tasks.
struct Packet_S2C_LoadMainTask : Answer<Packet_S2C_LoadMainTask, 2397> {
  std::vector<TaskInfo> tasks;
  void wire(auto& io) { io(list8(tasks)); }
};

// A main task was rewarded, and these follow it.
struct Packet_S2C_DrawMainTaskReward : Answer<Packet_S2C_DrawMainTaskReward, 2399> {
  u16 taskId{};
  std::vector<TaskInfo> newTasks;
  void wire(auto& io) { io(taskId, list8(newTasks)); }
};

// The one running daily task.
struct Packet_S2C_LoadDayTask : Answer<Packet_S2C_LoadDayTask, 2398> {
  u8 taskGrade{};  // 1 to 10
  u16 taskId{};
  u8 targetCount{};
  u8 progress{};
  u8 leftTimes{};  // daily tasks left today
  u8 freeRefreshes{};
  void wire(auto& io) { io(taskGrade, taskId, targetCount, progress, leftTimes, freeRefreshes); }
};

// The daily task's reward, and the next task.
struct Packet_S2C_DrawDayTaskReward : Answer<Packet_S2C_DrawDayTaskReward, 2400> {
  u8 rewardCostType{};
  u32 rewardValue{};
  u8 etchedRewardCostType{};
  u32 etchedRewardValue{};
  u16 taskId{};
  u8 targetCount{};
  u8 taskGrade{};
  void wire(auto& io) {
    io(rewardCostType, rewardValue, etchedRewardCostType, etchedRewardValue, taskId, targetCount, taskGrade);
  }
};

// The daily task was bought done.
struct Packet_S2C_CompleteTaskImmediately : Answer<Packet_S2C_CompleteTaskImmediately, 2401> {
  u8 result{};  // 0 is success
  u8 taskGrade{};
  void wire(auto& io) { io(result, taskGrade); }
};

// The daily task was swapped for another.
struct Packet_S2C_RefreshDayTask : Answer<Packet_S2C_RefreshDayTask, 2402> {
  u16 taskId{};
  u8 targetCount{};
  void wire(auto& io) { io(taskId, targetCount); }
};

// The target tasks.
struct Packet_S2C_LoadNewTask : Answer<Packet_S2C_LoadNewTask, 2405> {
  std::vector<NewTaskInfo> tasks;
  void wire(auto& io) { io(list8(tasks)); }
};

// A target task was rewarded.
struct Packet_S2C_DrawNewTaskReward : Answer<Packet_S2C_DrawNewTaskReward, 2406> {
  u16 taskId{};
  void wire(auto& io) { io(taskId); }
};

// The new daily tasks.
struct Packet_S2C_LoadNewDayTask : Answer<Packet_S2C_LoadNewDayTask, 2407> {
  u8 doubleReward{};  // 1 when the double reward is chosen
  std::vector<NewDayTask> tasks;
  void wire(auto& io) { io(doubleReward, list16(tasks)); }
};

// A new daily task was rewarded.
struct Packet_S2C_DrawNewDayTaskReward : Answer<Packet_S2C_DrawNewDayTaskReward, 2408> {
  u32 taskType{};
  u8 result{};
  void wire(auto& io) { io(taskType, result); }
};

// A new daily task made progress.
struct Packet_S2C_NewDayTaskNotice : Answer<Packet_S2C_NewDayTaskNotice, 2409> {
  u32 taskType{};
  u16 progress{};
  void wire(auto& io) { io(taskType, progress); }
};

// The double reward was switched.
struct Packet_S2C_SelectTaskDoubleReward : Answer<Packet_S2C_SelectTaskDoubleReward, 2410> {
  u8 doubleReward{};
  void wire(auto& io) { io(doubleReward); }
};

}  // namespace Protocol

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

// 2397: All open main tasks.
struct Packet_S2C_LoadMainTask : Answer<Packet_S2C_LoadMainTask> {
  std::vector<TaskInfo> tasks;
  void wire(auto& io) { io(list8(tasks)); }
};

// 2399: A main task was rewarded, and these follow it.
struct Packet_S2C_DrawMainTaskReward : Answer<Packet_S2C_DrawMainTaskReward> {
  u16 taskId{};
  std::vector<TaskInfo> newTasks;
  void wire(auto& io) { io(taskId, list8(newTasks)); }
};

// 2398: The one running daily task.
struct Packet_S2C_LoadDayTask : Answer<Packet_S2C_LoadDayTask> {
  u8 taskGrade{};  // 1 to 10
  u16 taskId{};
  u8 targetCount{};
  u8 progress{};
  u8 leftTimes{};  // daily tasks left today
  u8 freeRefreshes{};
  void wire(auto& io) { io(taskGrade, taskId, targetCount, progress, leftTimes, freeRefreshes); }
};

// 2400: The daily task's reward, and the next task.
struct Packet_S2C_DrawDayTaskReward : Answer<Packet_S2C_DrawDayTaskReward> {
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

// 2401: The daily task was bought done.
struct Packet_S2C_CompleteTaskImmediately : Answer<Packet_S2C_CompleteTaskImmediately> {
  u8 result{};  // 0 is success
  u8 taskGrade{};
  void wire(auto& io) { io(result, taskGrade); }
};

// 2402: The daily task was swapped for another.
struct Packet_S2C_RefreshDayTask : Answer<Packet_S2C_RefreshDayTask> {
  u16 taskId{};
  u8 targetCount{};
  void wire(auto& io) { io(taskId, targetCount); }
};

// 2405: The target tasks.
struct Packet_S2C_LoadNewTask : Answer<Packet_S2C_LoadNewTask> {
  std::vector<NewTaskInfo> tasks;
  void wire(auto& io) { io(list8(tasks)); }
};

// 2406: A target task was rewarded.
struct Packet_S2C_DrawNewTaskReward : Answer<Packet_S2C_DrawNewTaskReward> {
  u16 taskId{};
  void wire(auto& io) { io(taskId); }
};

// 2407: The new daily tasks.
struct Packet_S2C_LoadNewDayTask : Answer<Packet_S2C_LoadNewDayTask> {
  u8 doubleReward{};  // 1 when the double reward is chosen
  std::vector<NewDayTask> tasks;
  void wire(auto& io) { io(doubleReward, list16(tasks)); }
};

// 2408: A new daily task was rewarded.
struct Packet_S2C_DrawNewDayTaskReward : Answer<Packet_S2C_DrawNewDayTaskReward> {
  u32 taskType{};
  u8 result{};
  void wire(auto& io) { io(taskType, result); }
};

// 2409: A new daily task made progress.
struct Packet_S2C_NewDayTaskNotice : Answer<Packet_S2C_NewDayTaskNotice> {
  u32 taskType{};
  u16 progress{};
  void wire(auto& io) { io(taskType, progress); }
};

// 2410: The double reward was switched.
struct Packet_S2C_SelectTaskDoubleReward : Answer<Packet_S2C_SelectTaskDoubleReward> {
  u8 doubleReward{};
  void wire(auto& io) { io(doubleReward); }
};

}  // namespace Protocol

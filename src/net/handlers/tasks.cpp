#include "protocol/tasks.h"

#include "config/lookups/city_lookups.h"
#include "config/lookups/type_lookups.h"
#include "config/texts.h"
#include "net/handlers/rows.h"
#include "state/containers.h"
#include "state/events.h"
#include "state/find_marks.h"
#include "state/globel_value.h"
#include "state/player.h"

namespace Handlers {

namespace {

constexpr u8 kHighestTaskGrade = 10, kClaimed = 1;

void indexAndSortMainTasks() {
  GlobelValue::taskInfoMap.clear();
  for (const TaskInfo& task : GlobelValue::taskInfos) GlobelValue::taskInfoMap[task.taskId] = task;
  std::stable_sort(GlobelValue::taskInfos.begin(), GlobelValue::taskInfos.end(), GlobelValue::taskCmp);
}

void startDayTask(u16 taskId, u8 targetCount) {
  GlobelValue::dayTask.taskId = taskId;
  GlobelValue::dayTask.targetCount = targetCount;
  GlobelValue::dayTask.progress = 0;
}

}  // namespace

ON(load_main_task, Packet_S2C_LoadMainTask) {
  GlobelValue::taskInfos = std::move(m.tasks);
  indexAndSortMainTasks();
}

ON(draw_main_task_reward, Packet_S2C_DrawMainTaskReward) {
  auto& tasks = GlobelValue::taskInfos;
  std::erase_if(tasks, [&](const TaskInfo& task) { return task.taskId == m.taskId; });
  tasks.insert(tasks.end(), m.newTasks.begin(), m.newTasks.end());
  indexAndSortMainTasks();
}

EMPTY(2403, accept_main_task)
EMPTY(2404, cancel_main_task)

KEEP_THEN(load_day_task, dayTask) { markFound(Found::DailyTask); }

ON(draw_day_task_reward, Packet_S2C_DrawDayTaskReward) {
  GlobelValue::daylyTaskRewardCostType = m.rewardCostType;
  GlobelValue::daylyTaskRewardValue = m.rewardValue;
  GlobelValue::daylyTaskEtchedRewardCostType = m.etchedRewardCostType;
  GlobelValue::daylyTaskEtchedRewardValue = m.etchedRewardValue;
  startDayTask(m.taskId, m.targetCount);
  GlobelValue::dayTask.taskGrade = m.taskGrade;
  countDown(GlobelValue::dayTask.leftTimes);
}

ON(complete_task_immediately, Packet_S2C_CompleteTaskImmediately) {
  if (m.result != 0) return;
  GlobelValue::dayTask.progress = GlobelValue::dayTask.targetCount;
  if (m.taskGrade >= 1 && m.taskGrade <= kHighestTaskGrade) GlobelValue::dayTask.taskGrade = m.taskGrade;
}

ON(refresh_day_task, Packet_S2C_RefreshDayTask) {
  startDayTask(m.taskId, m.targetCount);
  countDown(GlobelValue::dayTask.freeRefreshes);
}

KEEP(load_new_task, targetTask)
ON(draw_new_task_reward, Packet_S2C_DrawNewTaskReward) { GlobelValue::targetTask.tasks.clear(); }

KEEP(loadNewDayTask, s_LoadNewDayTask)

// He may have left the tasks by now, or claimed another one.
KEEP_THEN(drawNewDayTaskReward, s_DrawNewDayTaskReward) {
  if (m.result != kClaimed)
    return events::post(events::kToast, events::Toast{gameText("day.task.text104"), "0xff0000"});
  const XmlRecords tasks = CityLookups::getTaskInfoByTypeAndLevel(player::cityLevel());
  const XmlRecord reward = tasks.find("taskType", int(m.taskType)).child("Reward");
  const std::string name = TypeLookups::getRewardInfo(reward.integer("costType")).text("name");
  const i64 value = i64{reward.integer("value")} * (GlobelValue::s_LoadNewDayTask.doubleReward == 1 ? 2 : 1);
  if (value == 0 || name.empty()) return;
  events::post(events::kToast,
               events::Toast{gameText("day.task.text102", name + "*" + std::to_string(value)), "0x00ff00"});
}

KEEP(newDayTaskNotice, s_NewDayTaskNotice)
KEEP_THEN(selectTaskDoubleReward, s_SelectTaskDoubleReward) {
  GlobelValue::s_LoadNewDayTask.doubleReward = m.doubleReward;
}

}  // namespace Handlers

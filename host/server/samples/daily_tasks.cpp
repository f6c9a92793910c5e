// Main, daily and target tasks.

#include "host/server/samples/daily_tasks.h"

#include "config/xml_config.h"
#include "protocol/requests/tasks.h"
#include "protocol/tasks.h"

namespace {

constexpr int kSilver = 1, kGold = 2, kOfToday = 2, kFavourGold = 10;

struct Tasks {
  std::vector<TaskInfo> story{{101, 0, 1}, {102, 0, 2}, {103, 0, 1}};
  std::vector<NewDayTask> today{{7, 3}, {10, 1}, {6, 9}, {1, 0}, {62, 0}, {63, 0}, {66, 0}, {67, 0}};
  std::vector<NewTaskInfo> goals{{201, 0}, {202, 1}, {203, 0}};
  u8 doubled = 0;
  u16 single = 301;
  u8 freeRefreshes = 1;  // of the single one
};

XmlRecords allTasks() { return config::table(XML_NAME::Task).children("Task"); }

void setStanding(Reply& reply, u16 id, u8 finished, u8 state) {
  for (TaskInfo& task : reply.kept<Tasks>().story) {
    if (task.taskId == id) task = {id, finished, state};
  }
}

void tellGoals(Reply& reply) {
  Packet_S2C_LoadNewTask goals;
  goals.tasks = reply.kept<Tasks>().goals;
  reply(goals);
}

}  // namespace

int timesRewarded(Reply& reply) {
  constexpr int kDoublingGold = 20;
  const u8 doubled = reply.kept<Tasks>().doubled;
  reply.pay(kGold, kDoublingGold * doubled);
  return 1 + doubled;
}

SAMPLE(Packet_C2S_LoadMainTask) {
  Packet_S2C_LoadMainTask story;
  story.tasks = reply.kept<Tasks>().story;
  reply(story);
}

// What is accepted is achieved by the next look.
SAMPLE(Packet_C2S_AcceptMainTask) { setStanding(reply, request.taskId, 1, 2); }
SAMPLE(Packet_C2S_CancelMainTask) { setStanding(reply, request.taskId, 0, 1); }

SAMPLE(Packet_C2S_DrawMainTaskReward) {
  auto& story = reply.kept<Tasks>().story;
  Packet_S2C_DrawMainTaskReward drawn;
  drawn.taskId = request.taskId;
  if (request.taskId == 101) drawn.newTasks = {{104, 0, 1}, {105, 0, 1}};
  std::erase_if(story, [&](const TaskInfo& task) { return task.taskId == request.taskId; });
  story.insert(story.end(), drawn.newTasks.begin(), drawn.newTasks.end());
  reply.grantOne(allTasks().byIdent(request.taskId).child("Reward"), Show::Plain);
  reply(drawn);
}

SAMPLE(Packet_C2S_LoadNewDayTask) {
  Packet_S2C_LoadNewDayTask today;
  today.doubleReward = reply.kept<Tasks>().doubled;
  today.tasks = reply.kept<Tasks>().today;
  reply(today);
}

SAMPLE(Packet_C2S_TaskSelectDoubleReward) { reply(request, u8(reply.kept<Tasks>().doubled ^= 1)); }

SAMPLE(Packet_C2S_DrawNewDayTaskReward) {
  const int times = timesRewarded(reply);
  std::erase_if(reply.kept<Tasks>().today, [&](const NewDayTask& task) { return task.taskType == request.taskType; });
  const XmlRecord reward = allTasks().find("taskType", request.taskType, "type", kOfToday).child("Reward");
  for (int time = 0; time < times; ++time) reply.grantOne(reward, Show::Plain);
  reply(request, request.taskType, u8{1});
}

AT_LOGIN { tellGoals(reply); }

SAMPLE(Packet_C2S_DrawNewTaskReward) {
  std::erase_if(reply.kept<Tasks>().goals, [&](const NewTaskInfo& goal) { return goal.taskId == request.taskId; });
  reply.grant(allTasks().byIdent(request.taskId));
  reply(request, request.taskId);
  tellGoals(reply);
}

// ---- The older single task: grade, task, target, progress, tasks left, free refreshes.

SAMPLE(Packet_C2S_LoadDayTask) {
  reply.answer<Packet_S2C_LoadDayTask>(u8{4}, reply.kept<Tasks>().single, u8{3}, u8{1}, u8{10},
                                       reply.kept<Tasks>().freeRefreshes);
}

SAMPLE(Packet_C2S_RefreshDayTask) {
  Tasks& tasks = reply.kept<Tasks>();
  tasks.freeRefreshes > 0 ? void(--tasks.freeRefreshes) : reply.pay(kGold, kFavourGold);
  reply.answer<Packet_S2C_RefreshDayTask>(tasks.single = 302, u8{3});
}

SAMPLE(Packet_C2S_CompleteTaskImmediately) {
  reply.pay(kGold, kFavourGold);
  reply.answer<Packet_S2C_CompleteTaskImmediately>(u8{0}, u8{5});
}

SAMPLE(Packet_C2S_DrawDayTaskReward) {
  u16& task = reply.kept<Tasks>().single;
  const XmlRecord silver = allTasks().byIdent(task).children("Reward").find("costType", kSilver);
  reply(request, u8{kSilver}, u32(reply.grantOne(silver, Show::Levy).count), u8{0}, u32{0}, task = 302, u8{3}, u8{2});
}

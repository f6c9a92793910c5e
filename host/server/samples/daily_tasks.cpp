// Main, daily and target tasks.

#include "host/server/samples/daily_tasks.h"

#include "config/xml_config.h"
#include "host/server/samples/deeds.h"
#include "protocol/requests/account.h"
#include "protocol/requests/tasks.h"
#include "protocol/tasks.h"

namespace {

constexpr int kSilver = 1, kGold = 2, kOfToday = 2, kFavourGold = 10;
constexpr u8 kOffered = 1, kAccepted = 2;

struct Tasks {
  std::vector<TaskInfo> story{{101, 0, 1}, {102, 0, 1}, {103, 0, 1}};
  std::vector<NewDayTask> today{{7, 3}, {10, 1}, {6, 9}, {1, 0}, {62, 0}, {63, 0}, {66, 0}, {67, 0}};
  std::vector<NewTaskInfo> goals{{201, 0}, {202, 0}, {203, 0}};
  u8 doubled = 0;
  u16 single = 301;
  u8 freeRefreshes = 1;  // of the single one
};

XmlRecords allTasks() { return config::table(XML_NAME::Task).children("Task"); }

bool hasBeaten(const Lord& lord, u32 campaign, u32 stage) {
  const auto passed = lord.passed.find(campaign);
  return passed != lord.passed.end() && std::count(passed->second.begin(), passed->second.end(), stage) > 0;
}

bool hasResearched(const Lord& lord) {
  return std::any_of(lord.technologies.begin(), lord.technologies.end(), [](auto& art) { return art.second > 0; });
}

// What the task's text asks for.
bool isDone(const Lord& lord, u16 task) {
  switch (task) {
    case 101: return lord.cityLevel() >= 10;
    case 102: return lord.generals.size() >= 3;
    case 103: return hasBeaten(lord, 1, 83);
    case 104: return hasBeaten(lord, 2, 205);
    case 201: return lord.character.trainingCount > 0;
    case 202: return !lord.passed.empty();
    default: return hasResearched(lord);
  }
}

void setStanding(Reply& reply, u16 id, u8 state) {
  for (TaskInfo& task : reply.kept<Tasks>().story) {
    if (task.taskId == id) task.taskState = state;
  }
}

u8 timesDone(Reply& reply, u32 dailyTask) {
  auto& done = reply.kept<Deeds>().done;
  switch (dailyTask) {
    case 1: return done[Deed::Battle];
    case 6: return done[Deed::Forging];
    case 7: return done[Deed::Levy];
    case 10: return done[Deed::Training];
    default: return 0;
  }
}

bool judgeGoals(Reply& reply) {
  bool reached = false;
  for (NewTaskInfo& goal : reply.kept<Tasks>().goals) {
    if (goal.taskState == 0 && isDone(reply.lord, goal.taskId)) goal.taskState = reached = true;
  }
  return reached;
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
  for (TaskInfo& task : story.tasks) task.finished = task.taskState == kAccepted && isDone(reply.lord, task.taskId);
  reply(story);
}

SAMPLE(Packet_C2S_AcceptMainTask) { setStanding(reply, request.taskId, kAccepted); }
SAMPLE(Packet_C2S_CancelMainTask) { setStanding(reply, request.taskId, kOffered); }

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
  for (NewDayTask& task : today.tasks) {
    if (!reply.lord.isVeteran) task.progress = timesDone(reply, task.taskType);
  }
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

AT_EVERY_LOGIN {
  judgeGoals(reply);
  tellGoals(reply);
}

// What he has reached meanwhile.
SAMPLE(Packet_C2S_KeepActive) {
  if (judgeGoals(reply)) tellGoals(reply);
}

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

// Main, daily and target tasks.

#include "host/server/samples/daily_tasks.h"

#include "config/xml_config.h"
#include "host/server/samples/deeds.h"
#include "protocol/requests/account.h"
#include "protocol/requests/tasks.h"
#include "protocol/tasks.h"
#include "state/containers.h"

namespace {

constexpr int kOfToday = 2, kFavourGold = 10;
constexpr u8 kOffered = 1, kAccepted = 2;

// Which main task opens which.
constexpr std::pair<u16, u16> kFollowing[] = {{101, 104}, {101, 105}, {102, 106}, {104, 107}, {105, 108},
                                              {103, 109}, {106, 110}, {107, 111}, {109, 112}};

struct Tasks {
  std::vector<TaskInfo> story{{101, 0, 1}, {102, 0, 1}, {103, 0, 1}};
  std::vector<NewDayTask> today{{7}, {10}, {6}, {1}, {62}, {63}, {66}, {67}};
  std::vector<NewTaskInfo> goals{{201, 0}, {202, 0}, {203, 0}};
  u8 doubled = 0;
  Packet_S2C_LoadDayTask single;

  Tasks() {
    single.taskGrade = 4;
    single.taskId = 301;
    single.targetCount = 3;
    single.progress = 1;
    single.leftTimes = 10;
    single.freeRefreshes = 1;
  }
};

XmlRecords allTasks() { return config::table(XML_NAME::Task).children("Task"); }

bool hasBeaten(const Lord& lord, u32 campaign, u32 stage) {
  const auto passed = lord.passed.find(campaign);
  return passed != lord.passed.end() && std::count(passed->second.begin(), passed->second.end(), stage) > 0;
}

bool hasResearched(const Lord& lord, int arts = 1, u16 level = 1) {
  return std::ranges::count_if(lord.technologies, [level](auto& art) { return art.second >= level; }) >= arts;
}

bool hasTrained(const Lord& lord, int generals, u16 level) {
  return std::ranges::count_if(lord.generals, [level](auto& general) { return general.level >= level; }) >= generals;
}

bool hasReached(const Lord& lord, u32 campaign) {
  return std::ranges::count(lord.character.openInstanceIds, campaign) > 0;
}

// What the task's text asks for.
bool isDone(const Lord& lord, u16 task) {
  switch (task) {
    case 101: return lord.cityLevel() >= 10;
    case 102: return lord.generals.size() >= 3;
    case 103: return hasBeaten(lord, 1, 83);
    case 104: return hasBeaten(lord, 2, 205);
    case 106: return hasTrained(lord, 3, 10);
    case 107: return hasReached(lord, 7);
    case 108: return hasResearched(lord, 3, 5);
    case 109: return lord.cityLevel() >= 30;
    case 110: return hasTrained(lord, 5, 20);
    case 111: return hasReached(lord, 13);
    case 112: return lord.cityLevel() >= 60;
    case 201: return lord.character.trainingCount > 0;
    case 202: return std::ranges::any_of(lord.passed, [](auto& campaign) { return !campaign.second.empty(); });
    default: return hasResearched(lord, 2) || hasResearched(lord, 1, 2);  // the first level of one art is his by birth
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
    case 62: return done[Deed::Exploring];
    case 63: return done[Deed::Talk];
    case 66: return done[Deed::BossFight];
    default: return done[Deed::PirateFight];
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

VETERAN { lord.kept<Tasks>().today[2].progress = 9; }  // pieces forged

int timesRewarded(Reply& reply) {
  constexpr int kDoublingGold = 20;
  const u8 doubled = reply.kept<Tasks>().doubled;
  reply.pay(kGold, kDoublingGold * doubled);
  return 1 + doubled;
}

SAMPLE(Packet_C2S_LoadMainTask) {
  Packet_S2C_LoadMainTask story;
  story.tasks = reply.kept<Tasks>().story;
  for (TaskInfo& task : story.tasks) task.finished = isDone(reply.lord, task.taskId);
  reply(story);
}

SAMPLE(Packet_C2S_AcceptMainTask) { setStanding(reply, request.taskId, kAccepted); }
SAMPLE(Packet_C2S_CancelMainTask) { setStanding(reply, request.taskId, kOffered); }

SAMPLE(Packet_C2S_DrawMainTaskReward) {
  auto& story = reply.kept<Tasks>().story;
  Packet_S2C_DrawMainTaskReward drawn;
  drawn.taskId = request.taskId;
  for (const auto& [before, task] : kFollowing) {
    if (before == request.taskId) drawn.newTasks.push_back({task, isDone(reply.lord, task), kOffered});
  }
  std::erase_if(story, [&](const TaskInfo& task) { return task.taskId == request.taskId; });
  story.insert(story.end(), drawn.newTasks.begin(), drawn.newTasks.end());
  reply.grantOne(allTasks().byIdent(request.taskId).child("Reward"), Show::Plain);
  reply(drawn);
}

SAMPLE(Packet_C2S_LoadNewDayTask) {
  Packet_S2C_LoadNewDayTask today;
  today.doubleReward = reply.kept<Tasks>().doubled;
  today.tasks = reply.kept<Tasks>().today;
  for (NewDayTask& task : today.tasks) task.progress += timesDone(reply, task.taskType);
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

// ---- The older single task

SAMPLE(Packet_C2S_LoadDayTask) { reply(reply.kept<Tasks>().single); }

SAMPLE(Packet_C2S_RefreshDayTask) {
  Packet_S2C_LoadDayTask& task = reply.kept<Tasks>().single;
  if (task.freeRefreshes == 0) reply.pay(kGold, kFavourGold);
  countDown(task.freeRefreshes);
  task.progress = 0;
  reply.answer<Packet_S2C_RefreshDayTask>(task.taskId = 302, task.targetCount);
}

SAMPLE(Packet_C2S_CompleteTaskImmediately) {
  reply.pay(kGold, kFavourGold);
  Packet_S2C_LoadDayTask& task = reply.kept<Tasks>().single;
  task.progress = task.targetCount;
  reply.answer<Packet_S2C_CompleteTaskImmediately>(u8{0}, task.taskGrade = 5);
}

SAMPLE(Packet_C2S_DrawDayTaskReward) {
  Packet_S2C_LoadDayTask& task = reply.kept<Tasks>().single;
  const XmlRecord silver = allTasks().byIdent(task.taskId).children("Reward").find("costType", kSilver);
  const u32 paid = reply.grantOne(silver, Show::Levy).count;
  countDown(task.leftTimes);
  task.progress = 0;
  reply(request, u8{kSilver}, paid, u8{0}, u32{0}, task.taskId = 302, task.targetCount, task.taskGrade = 2);
}

// The tasks of the military office. They take a minute here.

#include "config/lookups/store_lookups.h"
#include "host/server/samples/army_office.h"
#include "host/server/samples/generals_recruit.h"
#include "protocol/general.h"
#include "protocol/requests/military_office.h"
#include "state/military_office.h"
#include "state/player.h"

namespace {

using Rules = CMilitaryMgr;

constexpr u32 kTaskSeconds = 60, kBooksPerNeed = 25;
constexpr u32 kHisTypes[] = {1, 2, 3, 5};  // that the veteran can bring

struct Board {
  std::vector<SingleDispatchTask> tasks;
  u32 wish = 0, dealt = 0;

  // The first is of the best quality.
  SingleDispatchTask deal() { return deal(4 - dealt % 4); }

  SingleDispatchTask deal(u32 quality) {
    SingleDispatchTask task{.taskId = ++dealt, .quality = quality, .kind = quality};
    for (u32 slot = 0; slot < quality; ++slot) task.slots[slot].soldierType = kHisTypes[(dealt - 1 + slot) % 4];
    return task;
  }

  SingleDispatchTask* find(u32 id) {
    const auto found = std::find_if(tasks.begin(), tasks.end(), [&](const auto& task) { return task.taskId == id; });
    return found == tasks.end() ? nullptr : &*found;
  }
};

// Each of a general's two types of soldier meets one need.
void start(Reply& reply, SingleDispatchTask& task, const std::array<u32, 4>& generals, u32 end) {
  task.state = Rules::kRunning;
  task.endTime = end;
  task.fulfilled = 0;
  for (size_t slot = 0; slot < generals.size(); ++slot) {
    task.slots[slot].generalId = generals[slot];
    task.slots[slot].fulfilled = false;
  }
  for (u32 id : generals) {
    const SGeneralInfo* general = reply.lord.general(id);
    if (!general) continue;
    for (u32 soldier : {general->soldierId1, general->soldierId2}) {
      const u32 type = StoreLookups::getSoldierInfo(soldier).integer("type");
      const auto need = std::ranges::find_if(
          task.slots, [type](const DispatchSlot& slot) { return !slot.fulfilled && slot.soldierType == type; });
      if (type != 0 && need != task.slots.end()) task.fulfilled += need->fulfilled = true;
    }
  }
}

void tellTasks(Reply& reply) {
  Board& board = reply.kept<Board>();
  for (SingleDispatchTask& task : board.tasks) {
    for (DispatchSlot& slot : task.slots) slot.generalId = presentNumber(reply.lord, slot.generalId);
    if (task.state != Rules::kRunning || task.endTime > reply.now()) continue;
    task.state = Rules::kFinished;
    task.endTime = 0;
  }
  reply.answer<Packet_S2C_ExtraMilitaryMasionDispatchList>(u32{0}, board.wish, list16(board.tasks));
}

std::vector<DispatchRewardItem> collect(Reply& reply, u32 multiple,
                                        const std::function<bool(const SingleDispatchTask&)>& isMeant) {
  Board& board = reply.kept<Board>();
  u32 met = 0, books = 0;
  i64 price = 0;
  for (const SingleDispatchTask& task : board.tasks) {
    if (!isMeant(task)) continue;
    met += task.fulfilled * multiple;
    books += kBooksPerNeed * task.fulfilled * (1000 + reply.lord.levels[player::kMilitaryOffice]) / 1000 * multiple;
    price += Rules::getTaskRewardMultiCostByQuality(task.quality, multiple);
  }
  reply.pay(kGold, price);
  for (SingleDispatchTask& task : board.tasks) {
    if (isMeant(task)) task = board.deal(task.quality);
  }
  const std::vector<DispatchRewardItem> rewards{{.itemId = kTacticsBook, .count = books},
                                                {.itemId = board.wish ? board.wish : 73, .count = met}};
  for (const DispatchRewardItem& item : rewards) reply.lord.gain(practice::stock::kMaterial, item.count, item.itemId);
  tellOfficeMaterials(reply);
  return rewards;
}

}  // namespace

AT_LOGIN {
  Board& board = reply.kept<Board>();
  if (board.dealt == 0) {
    for (int i = 0; i < 4; ++i) board.tasks.push_back(board.deal());
    start(reply, board.tasks[1], {2, 12}, reply.now() + 5400);
    start(reply, board.tasks[3], {8}, reply.now());
  }
  tellTasks(reply);
}

SAMPLE(Packet_C2S_ExtraMilitaryMasionDispatchList) { tellTasks(reply); }
SAMPLE(Packet_C2S_ExtraTrainMilitaryMasionWish) {
  reply.answer<Packet_S2C_ExtraMilitaryMasionRewardWish>(u32{1}, reply.kept<Board>().wish = request.materialId);
}

SAMPLE(Packet_C2S_ExtraMilitaryMasionDispatch) {
  if (auto* task = reply.kept<Board>().find(request.taskId))
    start(reply, *task, request.generalIds, reply.now() + kTaskSeconds);
  reply.answer<Packet_S2C_ExtraMilitaryMasionDispatch>(request.taskId, u32{0});
}

SAMPLE(Packet_C2S_ExtraMilitaryMasionDispatchOneKey) {
  u32 general = 0;
  for (SingleDispatchTask& task : reply.kept<Board>().tasks) {
    if (task.state == Rules::kWaiting) start(reply, task, {++general}, reply.now() + kTaskSeconds);
  }
  tellTasks(reply);
}

SAMPLE(Packet_C2S_ExtraMilitaryMasionCallbackDispatch) {
  if (auto* task = reply.kept<Board>().find(request.taskId)) {
    start(reply, *task, {}, 0);
    task->state = Rules::kWaiting;
  }
  reply.answer<Packet_S2C_ExtraMilitaryMasionCallbackDispatch>(request.taskId);
}

SAMPLE(Packet_C2S_ExtraMilitaryMasionRewardDispatch) {
  auto rewards = collect(reply, request.rewardMultiple,
                         [&](const SingleDispatchTask& task) { return task.taskId == request.taskId; });
  reply(request, request.taskId, request.rewardMultiple, list16(rewards));
  tellTasks(reply);
}

SAMPLE(Packet_C2S_ExtraMilitaryMasionRewardDispatchOneKey) {
  auto rewards = collect(reply, request.rewardMultiple,
                         [](const SingleDispatchTask& task) { return task.state == Rules::kFinished; });
  reply.answer<Packet_S2C_ExtraMilitaryMasionRewardDiapatchOneKey>(request.rewardMultiple, list16(rewards));
  tellTasks(reply);
}

SAMPLE(Packet_C2S_ExtraTrainMilitaryMasionFluhsTask) {
  Board& board = reply.kept<Board>();
  reply.pay(kGold, 5 * std::ranges::count(board.tasks, Rules::kWaiting, &SingleDispatchTask::state));
  for (SingleDispatchTask& task : board.tasks) {
    if (task.state == Rules::kWaiting) task = board.deal();
  }
  tellTasks(reply);
}

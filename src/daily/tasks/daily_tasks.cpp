#include "config/lookups/city_lookups.h"
#include "daily/parts.h"
#include "daily/tasks/daily_task_list.h"
#include "daily/tasks/task_tables.h"
#include "protocol/requests/tasks.h"
#include "protocol/tasks.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/dialog/window_bases.h"
#include "ui/kit/list.h"

using namespace Protocol;

namespace daily {
namespace {

constexpr u8 kClaimed = 1;

// The day's tasks, and the choice of doubled rewards for gold.
class CCNewDaylyTaskDialog : public CCDialogBase1 {
  using Self = CCNewDaylyTaskDialog;

 public:
  CCNewDaylyTaskDialog() { ask(this, Packet_C2S_LoadNewDayTask(), &Self::waitRes, {.layer = true}); }

  void waitRes(float) {
    if (!take<Packet_S2C_LoadNewDayTask>(this)) return;
    withTaskTables(this, [this] {
      if (records().empty()) return;
      addDoubleChoice();
      list_ = add(make<CCNewDaylyTaskList>(this, Callback<>{this, &Self::refreshList}), {}, 1);
      refreshList();
    });
  }

  void refreshList() { list_->showTasks(records()); }

  void menuButtonCallback() { askThen(this, Packet_C2S_TaskSelectDoubleReward(), nullptr, {.layer = true}); }

 private:
  static XmlRecords records() { return CityLookups::getTaskInfoByTypeAndLevel(player::cityLevel()); }

  void addDoubleChoice() {
    MenuItem* box =
        button(addMenuTo<MyMenu>(this, 1), {"c206_1.png", {}, {435, 455}}, {this, &Self::menuButtonCallback});
    box->setScale(0.7f);
    picture(box, "d603.png", box->contentSize().centre())->showWhile({this, [] { return doubleRewardChosen(); }});
    label(box, "day.task.text101", {150, box->height() / 2}, 20, {255, 255, 0});
  }

  CCNewDaylyTaskList* list_ = nullptr;
};

const Door kDoor = door<CCNewDaylyTaskDialog>("CCNewDaylyTaskDialog");

}  // namespace

CCNewDaylyTaskList::CCNewDaylyTaskList(CCDialogBase1* owner, Callback<> reloaded)
    : list_(list(this, {.pos = {45, 10},
                        .view = {700, 420},
                        .grid = {1, 0, 120, 350, 55},
                        .id = [this](int i) { return rows_[i].first.integer("taskType"); },
                        .cell = [this](int i) { return createItem(rows_[i].first, rows_[i].second); }})),
      owner_(owner),
      reloaded_(std::move(reloaded)) {
  watchAnswers<Packet_S2C_DrawNewDayTaskReward>(this, &CCNewDaylyTaskList::waitRewardRes);
}

void CCNewDaylyTaskList::showTasks(XmlRecords records) {
  records_ = std::move(records);
  rows_.clear();
  for (const NewDayTask& task : GlobelValue::s_LoadNewDayTask.tasks) {
    const XmlRecord record = records_.find("taskType", int(task.taskType));
    if (!record) continue;
    const bool finished = task.progress >= record.integer64("targetNum");
    rows_.emplace(finished ? rows_.begin() : rows_.end(), record, task.progress);
  }
  list_->reload(rows_.size());
}

Node* CCNewDaylyTaskList::createItem(XmlRecord record, i64 progress) {
  constexpr int kHomeTask = 63, kHomeText = 93;
  constexpr Size kRow{685, 117};
  constexpr Colour kCaption{255, 204, 102};
  const int type = record.integer("taskType");
  const i64 target = record.integer64("targetNum");
  const bool finished = progress >= target;

  Node* row = make<Node>();
  row->setAnchor(kCentre);
  row->setContentSize(kRow);
  picture(row, finished ? "UI/a/a668_2.png" : "UI/a/a668_1.png", kRow.centre())->stretchTo(kRow);
  picture(row, "UI/a/a669.png", {270, 80})->stretchTo({284, 46});
  label(row, taskTitle(record), {273, 80}, 20, {102, 255, 0});
  label(row, std::to_string(std::min(progress, target)) + "/" + std::to_string(target), {510, 55}, 20, kWhite, kRight);
  fittedIcon(row, "Image/" + record.text("taskIcon"), 96, {85, 60});
  label(row, gameText(strf("day.task.text%d", type == kHomeTask ? kHomeText : type), target), {155, 45}, 18, kWhite,
        kLeft);
  if (const std::string reward = taskRewardText(record); !reward.empty()) {
    label(row, gameText("day.task.text100", reward), {155, 25}, 20, {255, 255, 176}, kLeft);
  }
  button(listMenu(row, 2),
         {finished ? kClaimLooks : Looks("c47"),
          finished ? "dialog.mail.text10" : "fight.force.text20",
          {600, 55},
          type,
          18,
          kCaption},
         {this, finished ? &CCNewDaylyTaskList::menuGetRewardCallback : &CCNewDaylyTaskList::menuGoToCallback});
  return row;
}

void CCNewDaylyTaskList::menuGetRewardCallback(Object* sender) {
  if (lacksGoldForDoubleReward()) return toast("rider.label.goldNotEnough");
  claimButton_ = static_cast<MenuItem*>(sender);
  askThen(this, Packet_C2S_DrawNewDayTaskReward::of(claimButton_->tag()), nullptr, {.layer = true});
}

void CCNewDaylyTaskList::waitRewardRes(float) {
  if (!take<Packet_S2C_DrawNewDayTaskReward>(this)) return;
  if (GlobelValue::s_DrawNewDayTaskReward.result != kClaimed) return;
  if (claimButton_) {  // a list that came late may have replaced it
    setCaption(claimButton_, gameText("day.task.text103"));
    claimButton_->setEnabled(false);
  }
  ask(this, Packet_C2S_LoadNewDayTask(), &CCNewDaylyTaskList::waitRes, {.layer = true});
}

void CCNewDaylyTaskList::waitRes(float) {
  if (take<Packet_S2C_LoadNewDayTask>(this)) reloaded_();
}

}  // namespace daily

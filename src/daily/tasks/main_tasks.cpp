/*
 * Builds the dialog for the story's tasks, with the titles on the left and one task's details on
 * the right. Both panels are added only when the server's answer to the load request has come.
 * Picking a row hands the task's id to the info panel, whose buttons send requests and then have
 * the list reloaded. The panels share GlobelValue's task list and map, which a tap on accept or
 * cancel changes as well. The info panel must get its list through setListPanel before a button is
 * tapped.
 */
#include "config/cost_types.h"
#include "config/lookups/store_lookups.h"
#include "daily/parts.h"
#include "daily/tasks/task_tables.h"
#include "protocol/requests/tasks.h"
#include "protocol/tasks.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "ui/dialog/window_bases.h"
#include "ui/kit/list.h"
#include "ui/kit/sounds.h"

using namespace Protocol;

namespace daily {
namespace {

constexpr u8 kAvailable = 1, kAccepted = 2;
constexpr int kMostStars = 10;
// The toast is placed relative to the info panel, here at {472, 148}, so it moves along when the
// panel does.
constexpr Vec kInfoPanelAt{172, 18}, kToastAt = kInfoPanelAt + Vec{300, 130};

// What the player can do with a task; also the tag of that button.
enum Step { kNoStep, kDraw, kAccept, kCancel };

// The finished flag counts only for an accepted task. Any other state than these two gives
// kNoStep, whose value 0 matches none of the button tags 1 to 3.
Step stepOf(const TaskInfo& task) {
  if (task.taskState == kAccepted) return task.finished ? kDraw : kCancel;
  return task.taskState == kAvailable ? kAccept : kNoStep;
}

// The titles of the open tasks.
class TaskListPanel : public Node {
 public:
  // The callback also gets 0 when no row is picked, so it must cope with an id that stands for no
  // row.
  explicit TaskListPanel(std::function<void(int id)> show) : show_(std::move(show)) {
    const Sprite* back = picture(this, "UI/a/a185.png", {}, kBottomLeft);
    label(this, "dialog.maintask.title1", {back->width() / 2, back->height() - 11}, 14, kPaleYellow);
    rows_ = list(this, {.pos = {0, 12},
                        .view = {back->width(), 370},
                        .grid = {1, 0, 51, back->width() / 2, 27},
                        .mark = nullptr,
                        .disableChosen = true,
                        .id = [this](int row) { return tasks_[row].taskId; },
                        .cell = [this](int row) { return createSingleTask(row); },
                        .picked = [this](int row) { show_(tasks_[row].taskId); },
                        .nonePicked = [this] { show_(0); }});
  }

  // Takes a fresh copy of the shared list, so a row number is an index into tasks_ and not into
  // the global list. Each task is looked up in the task tables, which is why loadTask makes the
  // first call through withTaskTables.
  void updateList() {
    tasks_ = GlobelValue::taskInfos;
    std::erase_if(tasks_, [](const TaskInfo& task) { return !StoreLookups::getTaskInfo(task.taskId); });
    // Tasks the player can act on come first. The partition is stable, so the global list's order
    // is kept within both groups.
    std::stable_partition(tasks_.begin(), tasks_.end(), [](const TaskInfo& task) { return stepOf(task) != kNoStep; });
    rows_->reload(tasks_.size());
    // An empty list has no row to pick, so the details of the last task are cleared here.
    if (tasks_.empty()) show_(0);
  }

 private:
  Node* createSingleTask(int row) {
    // The order must follow the Step enum, as the step is the index. The null for kNoStep draws no
    // mark.
    constexpr const char* kMarks[] = {nullptr, "d470.png", "d466.png", "d469.png"};  // by step
    MenuItem* item = button(nullptr, {.looks = {"c75_1.png", "c75_2.png", "c75_2.png"}}, {});
    const float middle = item->height() / 2;
    label(item, taskTitle(StoreLookups::getTaskInfo(tasks_[row].taskId)), {18, middle}, 16, kPaleYellow, kLeft);
    if (const char* mark = kMarks[stepOf(tasks_[row])]) picture(item, mark, {item->width() - 20, middle});
    return item;
  }

  std::function<void(int id)> show_;
  std::vector<TaskInfo> tasks_;
  ListView* rows_;
};

// The chosen task, and the one button that fits its state.
class TaskInfoPanel : public Node {
 public:
  TaskInfoPanel() {
    static constexpr Piece kHeadings[] = {
        label("dialog.maintask.label1", {50, 350}, 18), label("dialog.maintask.label2", {50, 300}, 18),
        label("dialog.maintask.label3", {50, 250}, 18), label("dialog.maintask.label4", {50, 100}, 18)};
    const Sprite* back = picture(this, "UI/a/a183.png", {}, kBottomLeft);
    addPieces(this, kHeadings);
    title_ = addField(350);
    stars_ = picture(this, "UI/a/a181.png", {320, 300});
    Sprite* story = picture(this, "UI/a/a182.png", {320, 200});
    description_ = textBlock(story, {}, {15, 128}, 18, kWhite, {450, 0, Align::Left}, kTopLeft);
    reward_ = addField(100);
    menu_ = addMenuTo(this);
    // The step's number picks the text, from label5 for kDraw to label7 for kCancel, and is the
    // tag that the other methods go by. The buttons share one spot and start hidden, because
    // updateTaskInfo shows at most one.
    for (Step step : {kDraw, kAccept, kCancel}) {
      button(menu_, {"c48", gameText(strf("dialog.maintask.label%d", step + 4)), {back->width() / 2, 40}, step},
             {this, &TaskInfoPanel::menuCallback})
          ->setVisible(false);
    }
    scheduleOnce("preLoadVoice", 0.1f, [this] { coins_.preload(); });
  }

  void setListPanel(TaskListPanel* tasks) { tasks_ = tasks; }

  void updateTaskInfo(int id) {
    shownId_ = id;
    const XmlRecord task = StoreLookups::getTaskInfo(id);
    title_->setText(taskTitle(task));
    description_->setText(taskDescription(task));
    reward_->setText(taskRewardText(task));
    // The old stars go first, or a task of level 2 shown after one of level 5 would keep five.
    stars_->removeAllChildren();
    for (int i = 0; i < std::min(task.integer("level"), kMostStars); ++i) {
      picture(stars_, "d468.png", {20 + 24 * i, stars_->height() / 2});
    }
    const auto state = GlobelValue::taskInfoMap.find(id);
    // An id without a record or without an entry in the map gets kNoStep, which hides the buttons.
    const Step step = task && state != GlobelValue::taskInfoMap.end() ? stepOf(state->second) : kNoStep;
    for (Node* item : menu_->children()) item->setVisible(item->tag() == step);
  }

  void menuCallback(Object* sender) {
    const int step = static_cast<Node*>(sender)->tag();
    if (step == kDraw) return drawReward();
    step == kAccept ? Packet_C2S_AcceptMainTask::of(shownId_).send() : Packet_C2S_CancelMainTask::of(shownId_).send();
    // Neither request has an answer.
    auto& tasks = GlobelValue::taskInfos;
    // The list and the map hold separate copies of a task, so both are changed: the list decides
    // the mark on the row, the map the button in this panel.
    if (TaskInfo* task = findBy(tasks, &TaskInfo::taskId, shownId_)) {
      task->taskState = step == kAccept ? kAccepted : kAvailable;
      GlobelValue::taskInfoMap[shownId_] = *task;
    }
    // Sorting moves the elements, so the pointer found above must not be used from here on.
    std::stable_sort(tasks.begin(), tasks.end(), GlobelValue::taskCmp);
    tasks_->updateList();
  }

  void waitRes(float) {
    if (!take<Packet_S2C_DrawMainTaskReward>(this)) return;
    toast(taskRewardText(StoreLookups::getTaskInfo(drawnId_)), kToastLeafGreen, kToastAt);
    coins_.play();
    tasks_->updateList();
  }

 private:
  Label* addField(float y) {
    Sprite* box = picture(this, "UI/a/a181.png", {320, y});
    return label(box, {}, {15, box->height() / 2}, 18, kWhite, kLeft);
  }

  // Silver that would overflow the store is refused before anything is sent. Only the first Reward
  // child is looked at, the same one that taskRewardText names.
  void drawReward() {
    const XmlRecord reward = StoreLookups::getTaskInfo(shownId_).child("Reward");
    if (reward.integer("costType") == cost_type::kSilver && tooMuchSilver(reward.integer64("value"))) {
      return toast("dialog.maintask.error1", kToastRed, kToastAt);
    }
    // Kept apart from shownId_, since the player may pick another task before the answer comes and
    // the toast must still name this one.
    drawnId_ = shownId_;
    ask(this, Packet_C2S_DrawMainTaskReward::of(drawnId_), &TaskInfoPanel::waitRes);
  }

  TaskListPanel* tasks_ = nullptr;
  Label *title_, *description_, *reward_;
  Node* stars_;
  Menu* menu_;
  u16 shownId_ = 0, drawnId_ = 0;
  ScreenSound coins_{"Sound/5-Collect.mp3"};
};

// The story's tasks: accept one, give it up, or draw its reward.
class CCMainTaskDialog : public CCDialogBase1 {
 public:
  CCMainTaskDialog() { ask(this, Packet_C2S_LoadMainTask(), &CCMainTaskDialog::loadTask, {.layer = true}); }

  void loadTask(float) {
    if (!take<Packet_S2C_LoadMainTask>(this)) return;
    auto* info = add(make<TaskInfoPanel>(), kInfoPanelAt);
    auto* tasks = add(make<TaskListPanel>([info](int id) { info->updateTaskInfo(id); }), {13, 18});
    info->setListPanel(tasks);
    withTaskTables(this, [tasks] { tasks->updateList(); });
  }
};

const Door kDoor = door<CCMainTaskDialog>("CCMainTaskDialog");

}  // namespace
}  // namespace daily

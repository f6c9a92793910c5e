/*
 * Shows one daily task with its progress and rewards, and lets the player draw the reward, finish
 * the task at a price or swap it for another. The task lies in GlobelValue::dayTask, and the
 * panels read it there and keep no copy. After each answer showTask redraws both panels and the
 * refresh price. The three action buttons stay disabled until the first answer sets told_. That
 * first request waits for the task tables, since the titles and rewards come from them.
 */
#include "config/cost_types.h"
#include "config/fixed_rules.h"
#include "config/lookups/store_lookups.h"
#include "daily/parts.h"
#include "daily/tasks/task_tables.h"
#include "protocol/requests/tasks.h"
#include "protocol/tasks.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/dialog/window_bases.h"
#include "ui/kit/figures.h"

using namespace Protocol;

namespace daily {
namespace {

constexpr u32 kTaskLoaded = Packet_S2C_LoadDayTask::kId, kTaskCompleted = Packet_S2C_CompleteTaskImmediately::kId,
              kTaskRefreshed = Packet_S2C_RefreshDayTask::kId;
constexpr int kFirstEtch = 29, kLastEtch = 31, kMostStars = 10;
constexpr Vec kToastAt{411, 205};

const Packet_S2C_LoadDayTask& task() { return GlobelValue::dayTask; }
XmlRecord taskRecord() { return StoreLookups::getTaskInfo(task().taskId); }
// Progress beyond the target still counts as done: 5 of 5 and 6 of 5 both pass.
bool taskDone() { return task().progress >= task().targetCount; }

// What gold can do to the task.
struct Favour {
  int discount, question;
  const char *ask, *spent;

  // Worked out on each call, because the favours are compile-time constants and can't hold a price
  // that is known only at run time.
  i64 price() const { return GlobelValue::s_getDiscountedValue(discount, 10); }
};
constexpr Favour kComplete{18, 31, "dialog.task.text5", "sysset.notice.text31"};
constexpr Favour kRefresh{17, 30, "dialog.task.text6", "sysset.notice.text30"};

// The amount is per city level: a value of 200 at level 30 gives the name, a star and 6000. Merit
// is first converted by FixedRules. The product is an i64, so a large value times the level
// doesn't overflow an int.
std::string rewardText(XmlRecord reward) {
  const int type = reward.integer("costType"), value = reward.integer("value");
  const i64 each = type == cost_type::kMerit ? FixedRules::getBuildRewardValue(cost_type::kMerit, value) : value;
  return costName(type) + "*" + std::to_string(each * player::cityLevel());
}

// The running task and how far it has come.
class TaskDailyInfoPanel : public Node {
 public:
  // Starts from an empty node each time, so repeated calls don't pile texts and stars on top of
  // each other.
  void showTask() {
    static constexpr Piece kHeadings[] = {
        label("dialog.task.info0", {20, 145}, 18, kGold, kLeft),
        label("dialog.task.info1", {20, 110}, 18, kGold, kLeft),
        label("dialog.task.info2", {20, 75}, 18, kGold, kLeft),
        label("dialog.task.info3", {20, 40}, 18, kGold, kLeft),
        label("dialog.task.text1", {450, 145}, 16, kCream, kLeft),
        label("dialog.task.text2", {450, 110}, 16, kCream, kLeft),
        label("dialog.task.text3", {450, 75}, 16, kCream, kLeft),
    };
    removeAllChildren();
    addPieces(this, kHeadings);
    label(this, taskTitle(taskRecord()), {120, 145}, 18, kWhite, kLeft);
    // At most ten stars are drawn, so the last one stands at 130 + 24 * 9 = 346, left of the texts
    // at 450.
    for (int i = 0; i < std::min<int>(task().taskGrade, kMostStars); ++i)
      picture(this, "d468.png", {130 + 24 * i, 110});
    label(this, strf("%d/%d", task().progress, task().targetCount), {120, 75}, 18, kWhite, kLeft);
    label(this, taskDescription(taskRecord()), {120, 40}, 18, kWhite, kLeft);
  }
};

// What the task may bring, and the button that draws it.
class TaskDailyItem : public Node {
 public:
  // Headings and button are built once, and showTask later changes only the two labels. The
  // condition is handed in because the dialog, not this panel, knows whether an answer has come.
  TaskDailyItem(TapCallback draw, Condition mayDraw) {
    static constexpr Piece kHeadings[] = {
        label("dialog.task.rewardbellow", {20, 150}, 18, kCream, kLeft),
        label("dialog.task.reward", {20, 110}, 18, kGold, kLeft),
        label("dialog.task.reward1", {20, 75}, 18, kGold, kLeft),
        label("dialog.task.rewardbellow1", {120, 75}, 18, kWhite, kLeft),
        label("dialog.task.nums", {20, 30}, 18, kGold, kLeft),
    };
    addPieces(this, kHeadings);
    rewards_ = label(this, {}, {120, 110}, 18, kWhite, kLeft);
    tasksLeft_ = label(this, {}, {120, 30}, 18, kWhite, kLeft);
    button(addMenuTo(this), {kClaimLooks, "dialog.maintask.label5", {679, 30}}, std::move(draw))
        ->enableWhile(std::move(mayDraw));
  }

  void showTask() {
    std::string rewards;
    // A task can have several rewards; they are joined on one line with two spaces after each.
    for (XmlRecord reward : taskRecord().children("Reward")) rewards += rewardText(reward) + "  ";
    rewards_->setText(rewards);
    tasksLeft_->setText(std::to_string(task().leftTimes));
  }

 private:
  Label *rewards_, *tasksLeft_;
};

// The older daily tasks: one at a time, to be done, swapped or bought.
class CCDaylyTaskDialog : public CCDialogBase1 {
  using Self = CCDaylyTaskDialog;

 public:
  CCDaylyTaskDialog() {
    info_ = add(make<TaskDailyInfoPanel>(), {11, 260});
    rewards_ =
        add(make<TaskDailyItem>(TapCallback{this, &Self::drawReward}, Condition{this, &Self::mayDraw}), {11, 80});
    // The price for finishing is written once here, while the refresh price waits for showTask
    // because it depends on the free refreshes left.
    label(this, gameText("dialog.task.cost", kComplete.price()), {147, 40}, 18);
    button(menu, {kPlainLooks, "dialog.task.finish", {300, 40}, 1}, {this, &Self::completeAtOnce})
        ->enableWhile({this, &Self::mayComplete});
    button(menu, {"c48", "dialog.task.updata", {690, 40}, 2}, {this, &Self::swapTask})
        ->enableWhile({this, &Self::isTold});
    refreshPrice_ = label(this, {}, {530, 40}, 18);
    freeRefreshes_ = figureLabel(this, "", {600, 40});
    withTaskTables(this, [this] { send(Packet_C2S_LoadDayTask(), kTaskLoaded); });
  }

 private:
  // For requests whose answer needs nothing but a redraw. drawReward goes its own way, as it has a
  // toast to show first.
  void send(const Packet& request, u32 answer) {
    askThen(this, request, {answer}, [this] { showTask(); });
  }

  bool isTold() const { return told_; }
  // Drawing and finishing exclude each other: at 3 of 5 only finishing is open, at 5 of 5 only
  // drawing. Both close when leftTimes reaches 0.
  bool mayDraw() const { return told_ && taskDone() && task().leftTimes > 0; }
  bool mayComplete() const { return told_ && !taskDone() && task().leftTimes > 0; }

  void showTask() {
    told_ = true;
    info_->showTask();
    rewards_->showTask();
    // With free refreshes left the label names no price and their number stands beside it. At 0
    // the price comes back and the number goes blank.
    const bool free = task().freeRefreshes > 0;
    refreshPrice_->setText(free ? gameText("dialog.task.freeupdata")
                                : gameText("dialog.task.freeupdata2", kRefresh.price()));
    freeRefreshes_->setText(free ? std::to_string(task().freeRefreshes) : "");
  }

  void completeAtOnce() {
    buy(kComplete, [this] {
      if (!taskDone()) send(Packet_C2S_CompleteTaskImmediately(), kTaskCompleted);  // it may be by now
    });
  }

  // A free refresh is sent without a question. Otherwise the same request becomes the paying step
  // of buy.
  void swapTask() {
    auto swap = [this] { send(Packet_C2S_RefreshDayTask(), kTaskRefreshed); };
    task().freeRefreshes > 0 ? swap() : buy(kRefresh, swap);
  }

  // The favour is captured by value, since the functions handed to spend can be called after buy
  // has returned. The price is passed as a function, so it can be asked for again instead of being
  // fixed here.
  void buy(const Favour& favour, std::function<void()> pay) {
    spend(this, {.kind = favour.question,
                 .price = [favour] { return favour.price(); },
                 .pay = std::move(pay),
                 .fill = [favour](CCOKDialog& box) { box.buyNotice(favour.ask, favour.price()); },
                 .lack = Spend::Box,
                 .lackText = "dialog.task.text7",
                 .spent = favour.spent});
  }

  void drawReward() {
    // The record is taken before the request goes out. The answer may put another task into
    // dayTask, and the toast must still name the rewards of the one just done.
    auto drawn = [this, done = taskRecord()] {
      toastRewards(done);
      showTask();
    };
    askThen(this, Packet_C2S_DrawDayTaskReward(), drawn);
  }

  // GlobelValue tells which kind of reward was paid, and the old task's record gives its amount.
  // An extra reward follows in brackets, as in name*6000[extra]. If neither is found the line
  // stays empty and the first toast is left out.
  static void toastRewards(XmlRecord done) {
    const int extraType = GlobelValue::daylyTaskEtchedRewardCostType;
    const XmlRecord paid = done.children("Reward").find("costType", GlobelValue::daylyTaskRewardCostType);
    std::string line = paid ? rewardText(paid) : "";
    if (const RewardRow extra = oneOrAmount(extraType, GlobelValue::daylyTaskEtchedRewardValue)) {
      line += "[" + extra.name + "]";
    }
    if (!line.empty()) toast(gameText("dialog.task.text4") + line, kToastLeafGreen, kToastAt);
    // Types 29 to 31 get a second toast with a text of their own: 29 leads to dialog.task.text8
    // and 31 to dialog.task.text10.
    if (extraType >= kFirstEtch && extraType <= kLastEtch) {
      toast(gameText(strf("dialog.task.text%d", 8 + extraType - kFirstEtch)), kToastLeafGreen, kToastAt);
    }
  }

  TaskDailyInfoPanel* info_;
  TaskDailyItem* rewards_;
  TextNode *refreshPrice_, *freeRefreshes_;
  bool told_ = false;
};

const Door kDoor = door<CCDaylyTaskDialog>("CCDaylyTaskDialog");

}  // namespace
}  // namespace daily

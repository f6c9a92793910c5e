/*
 * Lists the tasks that wait, run or are finished, one row each, with a countdown and a button to
 * send generals or collect. The rows are thrown away and rebuilt from military().tasks by
 * refresh(), on kTasksChanged and when a running task comes due. Between rebuilds updateTime()
 * only moves the countdowns, once a second, through the pointers in timers_. Collecting and
 * recalling store the task in taskId_ and the action in pending_, which onOk() reads after a yes.
 */
#include "army/dispatch/task_list.h"

#include "army/dispatch/dispatch_window.h"
#include "army/dispatch/task_pieces.h"
#include "protocol/requests/military_office.h"
#include "state/player.h"
#include "ui/generals/heads.h"
#include "ui/kit/animations.h"
#include "ui/kit/countdown.h"
#include "ui/kit/kept.h"
#include "ui/kit/list.h"

using namespace Protocol;

namespace army {
namespace {

constexpr int kTaskHours = 2, kPopUpZ = 255;
constexpr Vec kNameAt{20, 80}, kTimerAt{30, 40};

Colour getTaskColor(u32 quality) {
  constexpr Colour kColours[] = {{51, 204, 255}, {102, 255, 51}, {226, 51, 51}};
  // The subtraction is unsigned, so quality 0 wraps to a huge number and takes the last colour, as
  // do 4 and above; 1 to 3 index the table.
  return quality - 1 < std::size(kColours) ? kColours[quality - 1] : Colour{198, 0, 255};
}

void addNameAndNeeds(Node* row, const SingleDispatchTask& task) {
  const Label* name =
      label(row, CMilitaryMgr::getDispatchTaskName(task.kind), kNameAt, 18, getTaskColor(task.quality), kLeft);
  Vec at = kNameAt + Vec{name->width() + 20, 0};
  for (const DispatchSlot& slot : task.slots) {
    if (slot.soldierType == 0) continue;
    row->add(getSoldierTypeSprite(slot.soldierType), at)->setColour(slot.fulfilled ? kWhite : kUnfulfilled);
    at.x += 25;
  }
}

void addParty(Node* row, const SingleDispatchTask& task) {
  std::set<u32> shown;
  Vec at{395, row->height() / 2 - 5};
  for (const DispatchSlot& slot : task.slots) {
    // A general can fill two slots, one for each of his soldier types, but his head is shown once:
    // slots of 12, 12 and 7 give heads at 395 and 451.
    if (slot.generalId == 0 || !shown.insert(slot.generalId).second) continue;
    row->add(generalHead(slot.generalId, {.fit = 56, .nameSize = 12}), at);
    at.x += 56;
  }
  Sprite* banner = picture(row, "d1437.png", {470, row->height()}, kTop);
  label(banner, rewardShareText(task.quality, task.fulfilled), banner->contentSize().centre(), 18);
}

}  // namespace

CMilitaryDispatchList::CMilitaryDispatchList(Size viewSize) : PBScrollView(viewSize) {
  addNode();
  setDirection(kVertical);
  withFiles(this, {{"UI/a/a1380_{1..4}.png"}}, &CMilitaryDispatchList::resCheck);
}

void CMilitaryDispatchList::resCheck(bool ok, int) {
  if (!loaded(this, ok, Fail::Remove)) return;
  sheets_.load("Image/Anim/QT093QT094.plist");
  // Observing comes before the request, so that the answer finds a listener. The first rows appear
  // only with that event.
  notifications::observe(events::kTasksChanged, {this, &CMilitaryDispatchList::refresh});
  Packet_C2S_ExtraMilitaryMasionDispatchList().send();
}

void CMilitaryDispatchList::refresh() {
  schedule(&CMilitaryDispatchList::updateTime, 1);
  // While the player is choosing generals the rows stay as they are. stale_ remembers the missed
  // rebuild, and updateTime() tries again each second until the window is closed.
  stale_ = catalogue::isOpen("DiapatchChooseGeneralDialog");
  if (stale_) return;
  military().finishDueTasks();
  // Taken before the rows are removed, as it has to note the scroll position while there still is
  // one.
  const KeptPlace place(this);
  CleanContents();
  // These point at labels and bars in the rows that were just removed.
  timers_.clear();
  for (const SingleDispatchTask& task : military().tasks) {
    // A range test that relies on the order of the states, with kWaiting lowest and kFinished
    // highest.
    if (task.state < CMilitaryMgr::kWaiting || task.state > CMilitaryMgr::kFinished) continue;
    addBottomContent(createSingleTask(task));
  }
  showTimes();
}

Node* CMilitaryDispatchList::createSingleTask(const SingleDispatchTask& task) {
  // The pictures are numbered against the quality: 1 takes a1380_4 and 4 takes a1380_1. The clamp
  // keeps other values on files that exist.
  Sprite* row = spriteOf("UI/a/a1380_" + std::to_string(5 - std::clamp<u32>(task.quality, 1, 4)) + ".png");
  addNameAndNeeds(row, task);
  if (task.endTime != 0) {
    addTimer(row, task);
  } else if (task.state == CMilitaryMgr::kWaiting) {
    label(row, gameText("MilitaryDispatch.needTime", kTaskHours), kTimerAt, 18, kTaskInk, kLeft);
  }
  addTaskRewards(row, task.quality, {250, row->height() / 2}, {330, row->height() / 2});
  if (task.state == CMilitaryMgr::kRunning) {
    addParty(row, task);
  } else {
    createDispatchItem(row, task);
  }
  return row;
}

void CMilitaryDispatchList::addTimer(Node* row, const SingleDispatchTask& task) {
  picture(row, "d1338.png", kTimerAt);
  Sprite* groove = picture(row, "b58_1.png", kTimerAt + Vec{20, 0}, kLeft);
  Sprite* fill = picture(groove, "b58_2.png", {}, kLeft);
  // Centred at full width but anchored at its left edge, so scaling in showTimes() shortens the
  // bar from the right.
  fill->setPosition({(groove->width() - fill->width()) / 2, groove->height() / 2});
  timers_[task.taskId] = {label(groove, {}, groove->contentSize().centre(), 14, kWhite, kCentre, 2), fill};
}

void CMilitaryDispatchList::createDispatchItem(Node* row, const SingleDispatchTask& task) {
  // The callbacks keep the id and not the task, which may be gone from the list by the time of the
  // tap.
  const int id = task.taskId;
  const Vec at{520, row->height() / 2};
  Menu* menu = listMenu(row, kPopUpZ);
  if (task.state == CMilitaryMgr::kWaiting) {
    button(menu, {"c48", "MilitaryDispatch.Diapatch1", at, id}, {this, [this, id] { ItemDispatchCallback(id); }});
    return;
  }
  MenuItem* collect = button(menu, {"c235", "MilitaryDispatch.getReward", at, id, 18, kYellow},
                             {this, [this, id] { ItemGetRewardCallback(id); }});
  playForever(collect, {"QT093_00%02d.png", 12, 2.4f}, collect->contentSize().centre())->setScaleXY(1.6f, 0.65f);
}

void CMilitaryDispatchList::updateTime(float) {
  // finishDueTasks() stands first so that it runs every second, even while a rebuild is
  // outstanding.
  if (military().finishDueTasks() || stale_) refresh();
  showTimes();
}

void CMilitaryDispatchList::showTimes() {
  for (auto [id, timer] : timers_) {
    const SingleDispatchTask* task = military().getTaskInfo(id);
    // Measured by the server's clock and held at 0 once the time is past; a task that is no longer
    // known shows 0 too.
    const i64 left = task ? std::max<i64>(task->endTime - now(Clock::Server), 0) : 0;
    timer.text->setText(shortClockText(left));
    // The share of two hours that is left: 5400 seconds fill 0.75 of the bar. Longer times stay at
    // full width.
    timer.fill->setScaleX(std::min(left / (kTaskHours * 3600.f), 1.f));
  }
}

void CMilitaryDispatchList::ItemDispatchCallback(int taskId) {
  openWindow("DiapatchChooseGeneralDialog", {.z = kPopUpZ, .p = jsonOf({{"taskId", taskId}})});
}

void CMilitaryDispatchList::ItemGetRewardCallback(int taskId) {
  // The multiple belongs to the page, so the list can collect only while it sits inside one.
  const auto* page = ancestor<CMilitaryDispatch>();
  if (!page) return;
  pending_ = Pending::Collect;
  taskId_ = taskId;
  multiple_ = page->getRewardMultiNum();
  // Cost and multiple are fixed before the question, so the player pays for what the box told him
  // even if the page's choice changes meanwhile.
  cost_ = military().getTaskRewardMultiCost(taskId, multiple_);
  multiple_ == 1 ? GetReward() : confirm(gameText("MilitaryDispatch.mul.get", cost_, multiple_));
}

void CMilitaryDispatchList::GetReward() {
  if (player::gold() < cost_) return toast("goldNotEnough", kToastGreen);
  Packet_C2S_ExtraMilitaryMasionRewardDispatch::of(taskId_, multiple_).send();
}

void CMilitaryDispatchList::ItemBackCallback(int taskId) {
  pending_ = Pending::Recall;
  taskId_ = taskId;
  confirm("MilitaryDispatch.getback.notice");
}

void CMilitaryDispatchList::confirm(const Text& text) {
  question(this, {.text = text, .z = kPopUpZ, .yes = [this](bool ticked) { onOk(ticked); }});
}

void CMilitaryDispatchList::onOk(bool) {
  if (pending_ == Pending::Collect) return GetReward();
  Packet_C2S_ExtraMilitaryMasionCallbackDispatch::of(taskId_).send();
}

void CMilitaryDispatchList::ItemShowRewardCallback(int quality) {
  openWindow("CDispatchRewardInfoLayer", {.z = kPopUpZ, .p = jsonOf({{"quality", quality}})});
}

}  // namespace army

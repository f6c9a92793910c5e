#include "config/lookups/activity_lookups.h"
#include "daily/seven_days/seven_day_event.h"
#include "protocol/daily_rewards.h"
#include "protocol/requests/tasks.h"
#include "state/answers.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/entries/shortcuts.h"
#include "ui/kit/animations.h"
#include "ui/kit/list.h"

using namespace Protocol;

namespace daily {
namespace {

using Dialog = CDrawSevenRewardDialog;

constexpr u32 kTaskRewarded = Packet_S2C_DrawSevenReward::kId, kCountRewarded = Packet_S2C_DrawSevenTaskNumReward::kId;
constexpr Colour kPale{254, 254, 154}, kCaption{255, 255, 176};

// What the two lists share: a claim, after which the whole event is asked for anew.
class SevenDayList : public CCDialogViewUiExt {
 protected:
  explicit SevenDayList(Dialog* dialog) : m_dialog(dialog) {}

  void claim(const Packet& request, u32 answer, TimerId poll) {
    ask(this, request, {answer}, poll, {.every = 1});
    Packet_C2S_DrawSevenTaskInfo().send();
    Answers::clear(Dialog::kTasksTold);
  }

  static void toastRewards(const std::vector<Reward>& rewards) {
    if (rewards.empty()) return;
    toast("draw.seven.reward.text18", kToastGreen);
    rewardToasts(rewards, Show::Event, {}, {.shorten = Shorten::Never});
  }

  Dialog* m_dialog;
};

// The tasks of the chosen day.
class CDrawSevenDayTasks : public SevenDayList {
 public:
  explicit CDrawSevenDayTasks(Dialog* dialog) : SevenDayList(dialog) {}

  void OnInit(float& extent, bool&) override {
    m_day = m_dialog->m_selectedDay;
    for (XmlRecord task : sortedByStanding(ActivityLookups::getDrawSevenDayRewardByDay(m_day), Dialog::standingOf)) {
      addTask(picture(m_pContentNode, "UI/a/a668_3.png", {465, -20 - extent}), task);
      extent += 81;
    }
  }

  void OnClick(int ident) override {
    if (Dialog::currentDay() < m_day) return toast("draw.seven.reward.text15");
    claim(Packet_C2S_DrawSevenReward::of(m_day, ident), kTaskRewarded, &CDrawSevenDayTasks::updateTaskState);
  }

  void updateTaskState(float) {
    if (!take(this, {kTaskRewarded})) return;
    showRewardmsg(int(GlobelValue::s_drawSevenReward.rewardId));
    m_dialog->refreshList();
  }

  void showRewardmsg(int ident) {
    if (auto found = m_taskRewards.find(ident); found != m_taskRewards.end()) toastRewards({found->second});
  }

  void goMenuCallBack(XmlRecord task) {
    constexpr int kAwardsTask = 84, kGeneralsTask = 19;
    const int level = task.integer("level"), type = task.integer("taskId");
    if (player::cityLevel() < level) return toast(gameText("draw.seven.reward.text16", level));
    auto* way = make<CGotoGamePanleTask>();
    showOnScene(way, 0);
    way->GotoGamePanleByTaskId(m_dialog, type == kAwardsTask ? kGeneralsTask : type);
    m_dialog->closeMySelf();
  }

 private:
  void addTask(Node* row, XmlRecord task) {
    const float middle = row->height() / 2;
    const std::string type = task.text("taskId");
    const int target = task.integer("taskData"), progress = Dialog::getSevenDayTaskProgressValueByIdent(task.ident());
    const XmlRecord title = ActivityLookups::getSeveDaySimpleTextByIdent("sevenDayRegister.label.taskId." + type);
    const std::string story = ActivityLookups::getSevenDayHyperTextByIdent("sevenDayRegister.desc.taskId." + type);
    label(row, title.content(), {20, middle + 15}, 14, kWhite, kLeft);
    label(row, strf("(%d/%d)", progress == Dialog::kRewardTaken ? target : progress, target), {90, middle + 15}, 14,
          {98, 245, 1}, kLeft);
    label(row, config::fillMarkers(story, {task.text("taskData")}), {20, middle - 15}, 14, kPale, kLeft);
    if (!task.child("Reward")) return;

    const Reward reward = m_taskRewards[task.ident()] = rewardOf(task.child("Reward"));
    label(row, "draw.seven.reward.text14", {200, middle}, 14, kWhite, kLeft);
    if (const RewardRow shown = rewardRow(reward, Show::Event, Shorten::Never)) {
      fittedIcon(row, shown.picture, 63, {280, middle});
      label(row, shown.text(), {280, middle - 20}, 14);
    }
    addButton(listMenu(row), task, {430, middle});
  }

  void addButton(Menu* menu, XmlRecord task, Vec at) {
    auto put = [&](Looks looks, const char* key, TapCallback tap) {
      return button(menu, {looks, key, at, task.ident(), 18, kCaption}, std::move(tap));
    };
    const Standing standing = Dialog::standingOf(task);
    if (m_day > Dialog::currentDay()) {
      put(kClaimLooks, "draw.seven.reward.text19", {})->setEnabled(false);
    } else if (standing == Standing::Taken) {
      put(kClaimLooks, "draw.seven.reward.text13", {})->setEnabled(false);
    } else if (standing == Standing::InProgress) {
      put(kPlainLooks, "draw.seven.reward.text11", {this, [this, task] { goMenuCallBack(task); }});
    } else {
      runHaveStateAction(put(kClaimLooks, "draw.seven.reward.text12", getHandler()));
    }
  }

  static void runHaveStateAction(Node* item) {
    playForever(item, {"QT162_%04d.png", 12, 2}, item->contentSize().centre() - Vec{5, 0})->setScale(1.2f);
  }

  int m_day = 0;
  std::map<int, Reward> m_taskRewards;
};

// The rewards for so many finished tasks.
class CDrawSevenTaskRewards : public SevenDayList {
  static constexpr int kThresholdTag = 110;  // plus the threshold
  static constexpr const char *kDue = "c337_1.png", *kTaken = "c337_2.png", *kOutOfReach = "c337_3.png";

 public:
  explicit CDrawSevenTaskRewards(Dialog* dialog) : SevenDayList(dialog) {}

  void OnInit(float& extent, bool&) override {
    for (XmlRecord record : ActivityLookups::getDrawSevenTaskRewards()) {
      const int threshold = record.integer("taskNum");
      Sprite* row = picture(m_pContentNode, "UI/a/a939.png", {120, -70 - extent});
      const Vec middle = row->contentSize().centre();
      button(listMenu(row), {"d745.png", {}, middle, threshold + kThresholdTag}, getHandler());
      m_stateSprites[threshold] = picture(row, stateOf(threshold), middle, kCentre, 2);
      label(row, gameText("draw.seven.reward.text10", threshold), {middle.x, 12}, 16, kPale);
      m_rewardLists[threshold] = rewardsOf(record);
      extent += 135;
    }
  }

  void OnClick(int tag) override {
    const int threshold = tag - kThresholdTag;
    m_dialog->showRwardTask(m_rewardLists[threshold]);
    if (stateOf(threshold) != kDue) return;
    m_clickedThreshold = threshold;
    claim(Packet_C2S_LoginReward::of(threshold), kCountRewarded, &CDrawSevenTaskRewards::updateRewardState);
  }

  void updateRewardState(float) {
    if (!take(this, {kCountRewarded})) return;
    showRewardmsg(m_clickedThreshold);
    granted_ = int(GlobelValue::s_drawSevenTaskNumReward.ident);
    m_stateSprites[m_clickedThreshold]->setFrameNamed(stateOf(m_clickedThreshold));
  }

  void showRewardmsg(int threshold) { toastRewards(m_rewardLists[threshold]); }

 private:
  const char* stateOf(int threshold) const {
    if (threshold == granted_ || Dialog::getSevenDayTaskRewardStateByIdent(threshold)) return kTaken;
    return threshold <= m_dialog->m_finishedCount ? kDue : kOutOfReach;
  }

  std::map<int, std::vector<Reward>> m_rewardLists;
  std::map<int, Sprite*> m_stateSprites;
  int m_clickedThreshold = 0;
  std::optional<int> granted_;  // before the server lists it as taken
};

}  // namespace

CCDialogViewUiExt* makeSevenDayTasks(Dialog* dialog) { return make<CDrawSevenDayTasks>(dialog); }
CCDialogViewUiExt* makeSevenDayRewards(Dialog* dialog) { return make<CDrawSevenTaskRewards>(dialog); }

}  // namespace daily

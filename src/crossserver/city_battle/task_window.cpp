#include "config/lookups/cross_server_lookups.h"
#include "config/lookups/type_lookups.h"
#include "protocol/cross_server_battle.h"
#include "protocol/requests/cross_server.h"
#include "state/globel_value.h"
#include "ui/kit/kit.h"
#include "ui/resources/resource_manager.h"

namespace crossserver {
namespace {

constexpr int kTasks = 4, kDone = 100;

std::string getCSBattleTaskReward(int taskNumber) {
  std::string gains;
  for (XmlRecord reward : CrossServerLookups::getCSBattleTask()[taskNumber - 1].children("Reward")) {
    const XmlRecord kind = TypeLookups::getRewardInfo(reward.integer("costType"));
    if (kind) gains += (gains.empty() ? "" : ",") + kind.text("name") + "*" + reward.text("value");
  }
  return gains.empty() ? gains : gameText("cs.battle.text62", gains);
}

void addPercent(Node* row, int percent) {
  picture(row, "UI/b39.png", {489, 418});
  row->add(make<ProgressTimer>(spriteOf("UI/b40.png")), {489, 418})->setPercent(percent);
  const std::string digits = std::to_string(percent);
  for (float x = 650 - 21.f * digits.size(); char digit : digits) {
    picture(row, strf("d740_%d.png", digit == '0' ? 10 : digit - '0'), {x, 418});
    x += 21;
  }
  picture(row, "d740_11.png", {650, 418});
}

// The four tasks of the city battle, with their progress and rewards.
class CSBattleTaskPanel : public ModalLayer {
 public:
  CSBattleTaskPanel()
      : ModalLayer({.back = "UI/a/a507.png", .closeAt = {700, 449}}), tasks_(GlobelValue::s_csTask.tasks) {
    label(this, "cs.battle.text7", {370, 455}, 20, kPaleYellow, kLeft);
    tasks_.resize(kTasks);
    rows_ = add(make<Node>(), {});
    showRows();
  }

 private:
  void showRows() {
    rows_->removeAllChildren();
    for (int number = 1; number <= kTasks; ++number) addRow(number);
  }

  void addRow(int number) {
    const XmlRecord task = CrossServerLookups::getCSBattleTask()[number - 1];
    if (!task) return;
    const auto& progress = tasks_[number - 1];
    const bool done = progress.percent == kDone;
    Node* row = rows_->add(make<Node>(), {0, -100 * (number - 1)});
    row->add(resources().spriteWithFile(strf("UI/a/a510_%d.png", number)), {207, 390});
    row->add(resources().spriteWithFile("UI/a/a511.png"), {483, 386});
    done ? picture(row, "d879.png", {270, 386}) : picture(row, "d881.png", {162, 411});
    addPercent(row, progress.percent);
    label(row, task.text("name"), {287, 418}, 18, kPaleYellow, kLeft);
    textBlock(row, task.text("desc"), {305, 370}, 14, kWhite, {260, 60, Align::Left}, kLeft);
    if (done && !progress.rewardTaken) {
      button(addMenuTo(row), {"c235", "cs.battle.text9", {620, 374}, number}, {this, [=, this] { drawReward(number); }})
          ->setScale(0.8f);
      return;
    }
    picture(row, "d878.png", {616, 373});
    if (!done) label(row, "cs.battle.text8", {616, 373}, 16);
  }

  void drawReward(int number) {
    askThen(this, Protocol::Packet_C2S_CrossServerBattleTakeTaskReward::of(number), [this] { updateTaskPanel(); });
  }

  void updateTaskPanel() {
    const auto& answer = GlobelValue::taskRewardResponse;
    if (answer.ret != 0 || answer.taskId < 1 || answer.taskId > kTasks) return;
    tasks_[answer.taskId - 1].rewardTaken = 1;
    showRows();
    if (const std::string gains = getCSBattleTaskReward(answer.taskId); !gains.empty()) toast(gains, kToastGreen);
  }

  std::vector<Protocol::CrossServerBattleTask> tasks_;
  Node* rows_;
};

const Door kDoor = door<CSBattleTaskPanel>("CSBattleTaskPanel");

}  // namespace
}  // namespace crossserver

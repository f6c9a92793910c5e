#include "activity/steps/step_board.h"

#include "config/lookups/reward_lookups.h"
#include "protocol/activity_schedule.h"
#include "protocol/pay_activities.h"
#include "protocol/requests/activities.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "state/step_orders.h"
#include "ui/dialog/tips.h"
#include "ui/items/item_cells.h"
#include "ui/items/item_popup.h"
#include "ui/kit/countdown.h"
#include "ui/kit/kit.h"

namespace activity {

namespace {

using G = GlobelValue;

constexpr int kStepQuestion = 58;
constexpr int kMostSteps = 31;  // the bits of the schedule's value, which is negative for a closed activity
constexpr int kIconTag = 1024, kGlitterTag = 2048, kEffectZ = 4096;
constexpr u8 kOpenedOpacity = 100;

std::vector<std::string> pictureAndName(const Reward& reward) {
  return RewardLookups::getRewardIconPathAndNameAndCount(reward.type, reward.id);
}

std::string rewardName(const Reward& reward, bool withAmount) {
  return pictureAndName(reward)[1] + (withAmount ? "*" + std::to_string(reward.count) : "");
}

}  // namespace

StepBoard::StepBoard(const Activity& activity) : activity_(activity) {
  watchAnswers<Protocol::Packet_S2C_ActivityDrawReward>(this, &StepBoard::revActivityDrawRewardMsg);
  logDebug("infoThings=%s", activity.info.content.c_str());
  const Json::Value content = parseJson(activity.info.content);
  if (const int cost = jsonInt(content, "cost_golden", -1); cost >= 0) goldCost_ = cost;
  vipLimit_ = jsonInt(content, "vip_limit", 1);
  const Json::Value& list = jsonList(content, "reward");
  for (int step = 0; step < std::min<int>(list.size(), kMostSteps); ++step) {
    if (!list[step].isArray()) continue;
    ++steps_;
    for (const Json::Value& number : list[step]) rewards_[step].push_back(intIn(number));
  }
}

bool StepBoard::taken(int step) const { return activity_.schedule.value >> step & 1; }

int StepBoard::getLeftBattleNum() const {
  int left = 0;
  for (int step = 0; step < steps_; ++step) left += !taken(step);
  return left;
}

void StepBoard::showTimeIn(Label* label, std::function<void()> atEnd) {
  if (activity_.info.getLeftTime() < 1) return;
  countdown(
      label, [&info = activity_.info] { return info.getLeftTime(); },
      [](i64 seconds) { return spanText("dialog.everyStep.text4", seconds); }, std::move(atEnd));
}

MenuItem* StepBoard::addRewardButton(Menu* menu, int step, Vec at, float size) {
  auto* item = menu->add(make<MenuItem>(TapCallback{this, [=, this] { showRewardInfo(step); }}), at, 1, step + 1);
  item->setAnchor(kCentre);
  item->setContentSize({size, size});
  const auto reward = rewards_.find(step);
  Sprite* icon = reward == rewards_.end() ? make<Sprite>() : iconOf(pictureAndName(stepReward(reward->second))[0]);
  item->add(icon, item->contentSize().centre(), 1, kIconTag)->stretchTo({size, size});
  return item;
}

void StepBoard::takeStep() {
  if (getLeftBattleNum() == 0) return toast("dialog.everyStep.text9");
  if (playing_ || !goldCost_) return;
  if (player::vip() < vipLimit_) return toast(gameText("dialog.everyStep.text10", vipLimit_));
  if (player::gold() < goldCost()) return toast("train.auto.train.text4");
  auto pay = [this] {
    ordering_ = this;
    StepOrders::latest = activity_.schedule.type;
    askThen(this, Protocol::Packet_C2S_ActivityDrawReward(), nullptr, {.layer = true});
  };
  spend(this,
        {.kind = kStepQuestion,
         .price = [this] { return goldCost(); },
         .pay = pay,
         .box = {.text = [this] { return gameText(activity_.question, goldCost()); }, .form = questionForm, .z = 1024},
         .lackText = "train.auto.train.text4",
         .assignsTick = true});
}

void StepBoard::revActivityDrawRewardMsg(float) {
  if (!take<Protocol::Packet_S2C_ActivityDrawReward>(this) || ordering_ != this) return;
  const u32 step = G::s_activityDrawReward.step;
  if (step >= u32(steps_)) return;
  playing_ = true;
  playStep(step, {this, [=, this](Node* effect) {
                    effect->removeFromParent();
                    changeButtonState(step);
                  }});
}

void StepBoard::changeButtonState(int step) {
  playing_ = false;
  showTaken(step);
  if (!rewards_.contains(step)) return;
  const Reward reward = stepReward(rewards_[step]);
  toast(gameText(activity_.gained, rewardName(reward, reward.type != kItemReward)), kToastGreen);
}

void StepBoard::showRewardInfo(int step) {
  if (playing_) return;
  menuPanelCloseCallBack();
  if (!rewards_.contains(step)) return;
  const std::vector<int>& numbers = rewards_[step];
  if (const Reward reward = stepReward(numbers); reward.type != kItemReward)
    return parent()->addChild(make<CTipsNoticeLayer>(rewardName(reward, details.tipHasAmount), details.tipAt),
                              details.z);
  if (numbers.size() < 6) return;
  itemPanel_ = details.panelOn->add(make<ItemInfoPanel>(), details.panelAt, details.z);
  itemPanel_->setIsShopUse(true);
  itemPanel_->showItem(numbers[1], numbers[2], numbers[3], numbers[4], numbers[5], 0, 0, 0, 0);
  itemPanel_->setVisible(true);
}

void StepBoard::menuPanelCloseCallBack() {
  if (itemPanel_) std::exchange(itemPanel_, nullptr)->removeFromParent();
}

// ---- The ring.

StepRing::StepRing()
    : StepBoard({G::s_everyStepInfo, G::s_everyStep, "dialog.everyStep.text6", "dialog.everyStep.text8"}) {}

void StepRing::addCells(Node* parent, Vec start) {
  constexpr float kPitch = 85;
  Menu* menu = addMenuTo(parent, 1);
  Vec at = start;
  for (int step = 0; step < steps(); ++step) {
    at = at + (step < 4 ? Vec{kPitch, 0} : step < 7 ? Vec{0, -kPitch} : step < 10 ? Vec{-kPitch, 0} : Vec{0, kPitch});
    picture(parent, "UI/a/a579.png", at);
    MenuItem* cell = cells_.emplace_back(addRewardButton(menu, step, at, 70));
    if (taken(step)) {
      showTaken(step);
    } else {
      playForever(cell, {"QT093_00%02d.png", 12, 0.9f}, {35, 35}, kGlitterTag)->setTag(kGlitterTag);
    }
  }
}

void StepRing::playStep(int step, Callback<Node*> done) {
  playOnce(cells_[step], {"QT094_00%02d.png", 9, 0.45f}, {30, 25}, kEffectZ, std::move(done));
}

void StepRing::showTaken(int step) {
  cells_[step]->childByTag(kIconTag)->setOpacity(kOpenedOpacity);
  cells_[step]->removeChildByTag(kGlitterTag);
}

// ---- The battles.

StepBattles::StepBattles()
    : StepBoard({G::s_newEveryStepInfo, G::s_newEveryStep, "dialog.newEveryStep.text9", "day.task.text102"}) {}

void StepBattles::addRewards(const Rows& rows, float size) {
  Menu* menu = addMenuTo(rows.parent, 1);
  for (int step = 0; step < steps(); ++step) {
    picture(rows.parent, "UI/a/a579.png", rows.at(step))->stretchTo({size, size});
    cells_.push_back(addRewardButton(menu, step, rows.at(step), size));
    if (taken(step)) markClaimed(step);
  }
}

void StepBattles::addArmies(const Rows& rows) {
  armyRows_ = rows;
  for (int step = 0; step < steps(); ++step) armies_.push_back(createArmy(step));
}

Sprite* StepBattles::createArmy(int step) {
  Sprite* army = picture(armyRows_.parent, taken(step) ? "FBicon_03.png" : "FBicon_02.png", armyRows_.at(step));
  picture(army, taken(step) ? "FBicon_07.png" : "FBicon_06.png", army->contentSize().centre() + Vec{5, 10});
  return army;
}

void StepBattles::markClaimed(int step) {
  picture(cells_[step], "d954.png", cells_[step]->contentSize().centre() + Vec{15, -15}, kCentre, 5);
}

void StepBattles::showLeftIn(Label* label, std::string prefix) {
  leftLabel_ = label;
  leftPrefix_ = std::move(prefix);
  updateLeftNum();
}

void StepBattles::updateLeftNum() { leftLabel_->setText(leftPrefix_ + std::to_string(getLeftBattleNum()) + "/12"); }

void StepBattles::playStep(int step, Callback<Node*> done) {
  playOnce(armies_[step], {"slt_zd_%02d.png", 8, 0.4f}, {65, 60}, kEffectZ, std::move(done));
}

void StepBattles::showTaken(int step) {
  markClaimed(step);
  std::exchange(armies_[step], createArmy(step))->removeFromParent();
  updateLeftNum();
}

}  // namespace activity

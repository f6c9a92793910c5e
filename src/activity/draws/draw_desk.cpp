#include "activity/draws/draw_desk.h"

#include "protocol/activity_schedule.h"
#include "protocol/requests/activities.h"
#include "state/draw_run.h"
#include "state/globel_value.h"
#include "ui/kit/kit.h"

using namespace Protocol;

namespace activity {

namespace {

using G = GlobelValue;

constexpr u32 kLuckyState = Packet_S2C_ActivityRotaryDrawLoad::kId, kLuckyResult = Packet_S2C_ActivityRotaryDraw::kId,
              kLuckyContent = Packet_S2C_ActivityRotaryInfo::kId, kContent = Packet_TEMP_ActivityInfo::kId,
              kState = Packet_S2C_ActivityRotaryDrawThirdLoad::kId, kResult = Packet_S2C_ActivityRotaryDrawThird::kId;

const Packet_S2C_ActivityInfo& storedContent(DrawActivity activity) {
  switch (activity) {
    case kSevenWheel: return G::g_activitySevenSpinWinInfo;
    case kSevenStarChest: return G::s_SevenStarChestActivityInfo;
    case kRebels: return G::g_activityNewSevenSpinWinInfo;
    default: return G::activityInfo;
  }
}

// Of the seven-day activities it is the one whose state was told last.
bool runIsOf(DrawActivity activity) {
  return G::s_isAutoOpenBox ? isLuckyDial(activity) : G::g_activityRotaryDrawThirdLoad.activityId == activity;
}

u32 stateAnswerOf(DrawActivity activity) { return isLuckyDial(activity) ? kLuckyState : kState; }

}  // namespace

void buyDraws(DrawActivity activity, i64 draws) {
  askThen(runningScene(), Packet_C2S_ActivityRotaryDrawTimes::of(activity, draws), {stateAnswerOf(activity)}, {});
}

u32 DrawDesk::stateAnswer() const { return stateAnswerOf(activity_); }
u32 DrawDesk::resultAnswer() const { return isLuckyDial(activity_) ? kLuckyResult : kResult; }

void DrawDesk::load() {
  comeToFront();
  watchAnswers(this, {kContent, kLuckyContent}, &DrawDesk::getRewardVector);
  watchAnswers(this, {stateAnswer()}, &DrawDesk::getInfo);
  Packet_C2S_ActivityInfo::of(activity_).send();
  const auto request = Packet_C2S_ActivityRotaryDrawLoad::of(activity_);
  askThen(this, request, {stateAnswer()}, {}, {.layer = isLuckyDial(activity_)});
}

// What he has spent meanwhile counts for the chests. And a draw names no activity, so the count that this page shows
// may have been used up on another.
void DrawDesk::comeBack() {
  if (!inFront()) comeToFront();
  Packet_C2S_ActivityRotaryDrawLoad::of(activity_).send();
}

// A run that was begun for one activity must not use up the draws of the next.
void DrawDesk::comeToFront() {
  if (!runIsOf(activity_)) draw_run::end();
  DrawDesk* former = std::exchange(front_, this);
  if (former && former->onStage()) former->displaced();
  publish();
}

void DrawDesk::publish() {
  if (!inFront()) return;
  if (hasContent_) content_.publish(activity_, state_);
  if (hasState_) storeDrawState(activity_, state_);
}

void DrawDesk::getRewardVector(float) {
  const u32 answer = take(this, {kContent, kLuckyContent}, {.any = true});
  const auto& info = storedContent(activity_);
  if (answer == kLuckyContent && isLuckyDial(activity_)) takeContent(DrawContent::ofDialInfo());
  if (answer == kContent && info.activityType == activity_) takeContent(DrawContent::read(activity_, info));
}

void DrawDesk::takeContent(DrawContent content) {
  content_ = std::move(content);
  if (!std::exchange(hasContent_, true)) onContent();
  refresh(0);
}

void DrawDesk::getInfo(float) {
  if (!take(this, {stateAnswer()})) return;
  DrawState state = storedDrawState(activity_);
  if (state.activityId != activity_) return publish();
  // It may have been on its way when he chose.
  if (std::exchange(hasChosen_, false)) state.rewardChoices = state_.rewardChoices;
  const int before = drawsLeft();
  state_ = state;
  refresh(std::exchange(hasState_, true) ? drawsLeft() - before : 0);
}

void DrawDesk::refresh(int gained) {
  publish();
  if (!ready()) return;
  const bool chestWaits = ChestProgress(content_, state_).anyWaits();
  if (isLuckyDial(activity_)) G::isHaveRewardSpinBox = chestWaits;
  showState(gained);
}

void DrawDesk::sendDraw() {
  drawing_ = this;
  const AskOpt options{.busy = &drawOut_};
  if (isLuckyDial(activity_)) {
    ask(this, Packet_C2S_ActivityRotaryDraw::of(activity_), &DrawDesk::getResult, options);
  } else {
    ask(this, Packet_C2S_activity_rotary_draw_info(), &DrawDesk::getResult, options);
  }
  schedule(&DrawDesk::noticeLostDraw);
}

void DrawDesk::noticeLostDraw(float) {
  if (drawOut_) return;
  drawing_ = nullptr;
  unschedule(&DrawDesk::noticeLostDraw);
  unschedule(&DrawDesk::getResult);
  drawFailed();
  if (inFront()) Packet_C2S_ActivityRotaryDrawLoad::of(activity_).send();  // the server may have counted the draw
}

void DrawDesk::getResult(float) {
  if (!take(this, {resultAnswer()})) return;
  drawing_ = nullptr;
  unschedule(&DrawDesk::noticeLostDraw);
  const bool lucky = isLuckyDial(activity_);
  const auto& result = G::g_activityRotaryDrawThird;
  const u32 slot = lucky ? G::spinRotaryDraw.index : result.slot;
  state_.ordersLeft = std::max(drawsLeft() - 1, 0);
  if (!lucky) state_.shopPoints = result.shopPoints;
  refresh(0);
  const RewardRow* prize = content_.prize(slot, lucky ? 0 : result.option);
  prize ? showResult(slot, *prize) : drawFailed();
}

void DrawDesk::buyOneDraw() {
  askThen(this, Packet_C2S_ActivityRotaryDrawTimes::of(activity_, 1), {stateAnswer()}, {}, {.busy = &buying_});
}

void DrawDesk::openChest(int chest, std::function<void()> opened) {
  const bool forRecharges = content_.table == DrawContent::kRechargeTable;
  askThen(this, Packet_C2S_ActivityRotaryOpenChest::of(activity_, chest, forRecharges), {stateAnswer()},
          std::move(opened));
}

bool DrawDesk::choose(int slot, int option) {
  if (!ready() || !content_.prize(slot, option)) return false;
  return std::exchange(state_.rewardChoices[slot], option) != u32(option);
}

void DrawDesk::sendChoices() {
  Packet_C2S_ActivityRotaryDrawThirdCfg request;
  request.slotChoices = state_.rewardChoices;
  request.send();
  hasChosen_ = true;
  refresh(0);
  toast("lucydial.seven.text5", kToastGreen);
}

}  // namespace activity

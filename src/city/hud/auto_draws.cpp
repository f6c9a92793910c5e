// Automatic runs of the lucky dials and of the shake lottery go on under the HUD after their windows have closed.

#include "city/hud/parts.h"
#include "config/lookups/reward_lookups.h"
#include "net/my_thread.h"
#include "protocol/activity_centre.h"
#include "protocol/activity_schedule.h"
#include "protocol/pay_activities.h"
#include "protocol/requests/activities.h"
#include "state/activity_logs.h"
#include "state/draw_run.h"

using namespace Protocol;

namespace city {

using namespace hud;

namespace {

constexpr u32 kShaken = Packet_S2C_ActivityShake::kId, kShakeRefused = Packet_S2C_ShakeFailed::kId;

// The newest winning, and before it one for each fixed reward of a draw.
void toastDialWinnings() {
  const auto& winnings = G::spinRewardTextVector;
  const size_t count = std::min(winnings.size(), 1 + G::s_getRewardExt.size());
  for (auto won = winnings.rbegin(); won != winnings.rbegin() + count; ++won) {
    if (won->size() < 2) continue;
    const std::string text = gameText("lucydial.getreward") + (*won)[0] + " * " + (*won)[1];
    toast(text, kToastGreen);
    SevenStarChestLog::rewards_get.push_back(text);
    SevenSpinLog::spin_logs.push_back(text);
    YellowTurbanLog::rewardsGet.push_back(text);
  }
}

void toastShakeReward(int type, u32 idOrAmount, int multiple) {
  const auto texts = RewardLookups::getRewardIconPathAndNameAndCount(type, idOrAmount, true);
  const i64 count = i64{texts[3] == "1" ? 1 : idOrAmount} * std::max(multiple, 1);
  if (texts[1].empty() || count == 0) return;
  toast(gameText("rider.label.rewardInfo", texts[1] + "*" + std::to_string(count)), kToastGreen);
}

}  // namespace

// While the window of a run is open, the run is its own. What the city has ordered before is told all the same.
void CCGamePublicWidget::showOpenBoxReward(float) {
  if (G::s_isInLucyDialog) dialDrawPending = false;
  if (G::s_autoOpenBoxTimes <= 0 || G::s_isInLucyDialog || dialDrawPending || !MyThread::isSocketOk) return;
  const auto draw = [this](const Packet& request, u32 answer) {
    draw_run::countDraw();
    dialDrawPending = true;
    askThen(this, request, {answer}, [this] { waitOpenBoxRewardResponse(0); });
  };
  if (G::s_isAutoOpenBox) {
    draw(Packet_C2S_ActivityRotaryDraw::of(G::g_activitySpinWin.type), Packet_S2C_ActivityRotaryDraw::kId);
  } else if (G::s_isAutoOpenSevenBox) {
    draw(Packet_C2S_activity_rotary_draw_info(), Packet_S2C_ActivityRotaryDrawThird::kId);
  }
}

void CCGamePublicWidget::waitOpenBoxRewardResponse(float) {
  dialDrawPending = false;
  toastDialWinnings();
}

void CCGamePublicWidget::joystickSendCmd(float) {
  if (G::s_isInRiderDialog) shakeDrawPending = false;
  const bool due = G::s_isAutoRider && G::s_autoRiderTimes > 0 && !G::s_isInRiderDialog && !shakeDrawPending;
  if (!due || !MyThread::isSocketOk) return;
  --G::s_autoRiderTimes;  // now, since the answer may be lost after the server has taken the gold
  shakeDrawPending = true;
  ask(this, Packet_C2S_ACTIVITY_SHAKE(), {kShaken, kShakeRefused}, &Hud::waitAutoJoystickCmd);
}

void CCGamePublicWidget::waitAutoJoystickCmd(float) {
  const u32 answer = take(this, {kShaken, kShakeRefused}, {.any = true});
  if (!answer) return;
  shakeDrawPending = false;
  if (answer == kShakeRefused) {
    G::s_isAutoRider = false, G::s_autoRiderTimes = 0;
    return;
  }
  const auto& won = G::activeShakeReward.won;
  for (const auto& prize : won.prizes) toastShakeReward(prize.type, prize.value, won.multiple);
}

}  // namespace city

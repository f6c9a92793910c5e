// Automatic runs of the lucky dials and of the shake lottery go on under the HUD after their windows have closed.

#include "city/hud/parts.h"
#include "config/lookups/reward_lookups.h"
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
  }
}

void toastShakeReward(int type, u32 idOrAmount, int multiple) {
  const auto texts = RewardLookups::getRewardIconPathAndNameAndCount(type, idOrAmount, true);
  const i64 count = i64{texts[3] == "1" ? 1 : idOrAmount} * std::max(multiple, 1);
  if (texts[1].empty() || count == 0) return;
  toast(gameText("rider.label.rewardInfo", texts[1] + "*" + std::to_string(count)), kToastGreen);
}

}  // namespace

void CCGamePublicWidget::showOpenBoxReward(float) {
  auto draw = [this](const Packet& request, u32 answer) {
    if (G::s_autoOpenBoxTimes <= 0 || G::s_isInLucyDialog || dialDrawPending || !request.send()) return;
    draw_run::countDraw();
    dialDrawPending = true;
    // Both, since a flag left by the other dial would pass for this answer.
    Answers::clear(Packet_S2C_ActivityRotaryDraw::kId);
    Answers::clear(Packet_S2C_ActivityRotaryDrawThird::kId);
    Answers::shared().expect(this, answer);  // a dial that he opens meanwhile leaves it alone
    schedule(&Hud::waitOpenBoxRewardResponse);
  };
  if (G::s_isAutoOpenBox)
    draw(Packet_C2S_ActivityRotaryDraw::of(G::g_activitySpinWin.type), Packet_S2C_ActivityRotaryDraw::kId);
  if (std::exchange(G::s_showOpenBoxReward, false)) {
    toastDialWinnings();
  } else if (G::s_isAutoOpenSevenBox) {
    draw(Packet_C2S_activity_rotary_draw_info(), Packet_S2C_ActivityRotaryDrawThird::kId);
  }
}

void CCGamePublicWidget::waitOpenBoxRewardResponse(float) {
  if (!G::s_isInLucyDialog) {
    if (!dialDrawPending ||
        !(takeNews(Packet_S2C_ActivityRotaryDraw::kId) || takeNews(Packet_S2C_ActivityRotaryDrawThird::kId)))
      return;
    G::s_showOpenBoxReward = true;
  }
  dialDrawPending = false;
  unschedule(&Hud::waitOpenBoxRewardResponse);
}

void CCGamePublicWidget::joystickSendCmd(float) {
  const bool due = G::s_isAutoRider && G::s_autoRiderTimes > 0 && !G::s_isInRiderDialog && !shakeDrawPending;
  if (due && Packet_C2S_ACTIVITY_SHAKE().send()) {
    --G::s_autoRiderTimes;  // now, since the answer may be lost after the server has taken the gold
    shakeDrawPending = true;
    Answers::clear(Packet_S2C_ActivityShake::kId);
    Answers::clear(Packet_S2C_ShakeFailed::kId);
    schedule(&Hud::waitAutoJoystickCmd);
  }
  if (std::exchange(G::s_showOpenRiderReward, false)) {
    const auto& won = G::activeShakeReward.won;
    for (const auto& prize : won.prizes) toastShakeReward(prize.type, prize.value, won.multiple);
  }
}

void CCGamePublicWidget::waitAutoJoystickCmd(float) {
  const bool won = !G::s_isInRiderDialog && takeNews(Packet_S2C_ActivityShake::kId);
  const bool refused = !G::s_isInRiderDialog && !won && takeNews(Packet_S2C_ShakeFailed::kId);
  if (!G::s_isInRiderDialog && !won && !refused) return;
  unschedule(&Hud::waitAutoJoystickCmd);
  G::s_showOpenRiderReward = won;
  if (refused) G::s_isAutoRider = false, G::s_autoRiderTimes = 0;
  shakeDrawPending = false;
}

}  // namespace city

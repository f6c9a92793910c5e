// The HUD's icons that hand out a reward themselves.

#include "city/hud/parts.h"
#include "protocol/account.h"
#include "protocol/character.h"
#include "protocol/city_defense.h"
#include "protocol/country.h"
#include "protocol/cross_server_corps.h"
#include "protocol/cross_server_plunder_war.h"
#include "protocol/daily_rewards.h"
#include "protocol/requests/city_defense.h"
#include "protocol/requests/country.h"
#include "protocol/requests/cross_server.h"
#include "protocol/requests/tasks.h"
#include "protocol/requests/world_city.h"
#include "protocol/world_city_battle.h"
#include "state/open_requests.h"
#include "ui/data_tools.h"
#include "ui/items/rewards.h"

using namespace Protocol;

namespace city {

using namespace hud;

namespace {

constexpr HudWindow kTeamBattleReward{"CCMultiBattleRewardDialog"_door};

constexpr int kNoticeZ = 55;
enum WarReward { kLH, kTY, kSL };  // also the tags of their icons
constexpr int kFirstWarConfirmation = 3;

// The icon shows until the poll after the server's answer, and a second tap meanwhile must not claim again.
void claimOnce(MenuItem* icon, const Packet& claim) {
  if (OpenRequests::shared().isOut({claim.answeredBy()}) || !claim.send()) return;
  icon->setEnabled(false);
  icon->scheduleOnce("rest", 3, [icon] { icon->setEnabled(true); });
}

std::string warName(int type) { return CCDataTools::getWorldFightType(type).text("name"); }

std::pair<int, int> contributionAmounts(int rank) {
  static constexpr struct {
    int lastRank, first, second;
  } kBands[] = {{3, 300, 20000},  {10, 285, 18500}, {20, 260, 17000},
                {30, 250, 15500}, {40, 240, 14000}, {50, 230, 13000}};
  if (rank < 1 || rank > 100) return {70, 5000};
  for (const auto& band : kBands) {
    if (rank <= band.lastRank) return {band.first, band.second};
  }
  return {370 - 3 * rank, 19000 - 140 * rank};
}

std::string warRewardText(int kind, const Packet_S2C_WorldCityRewardIndex& reward) {
  const int rank = reward.rank;
  const bool ranked = rank >= 1 && rank <= 100;
  const std::string war = warName(G::s_worldCityPrepare.masterId);
  if (kind == kTY) {
    return ranked ? gameText("worldfight.label.text326", war, rank, 4030 - 30 * rank)
                  : gameText("worldfight.label.text325", war, 1000);
  }
  if (kind == kSL) {
    return gameText("worldfight.label.text328", war, warName(reward.warType), ranked ? 1512 - 12 * rank : 300,
                    ranked ? 10080 - 80 * rank : 2000);
  }
  constexpr int kLeastContribution = 49;
  const auto [first, second] =
      i32(reward.contribution) >= kLeastContribution ? contributionAmounts(rank) : std::pair(0, 0);
  return gameText("worldfight.label.text327", first, second);
}

Packet_S2C_WorldCityRewardIndex& warReward(int kind) {
  return *std::array{&G::s_worldCityLHReward, &G::s_worldCityTYReward, &G::s_worldCitySLReward}[kind];
}

}  // namespace

void CCGamePublicWidget::menuFengshangCallback(Object*) { claimOnce(fengshangItem, Packet_C2S_DrawLargessReward()); }

void CCGamePublicWidget::menuGolbaleRewardCallback(Object*) {
  claimOnce(globalRewardItem, Packet_C2S_GlobalCompensationDraw());
}

void CCGamePublicWidget::waitGolbaleRewardCallback(float) {
  constexpr int kLeadText = 20;  // names no goods
  if (!takeNews(Packet_S2C_GlobalCompensationDraw::kId)) return;
  int key = 0;
  for (int count : G::s_globalCompensationDraw.amounts) {
    if (++key == kLeadText) ++key;
    showGolableRewardInfo(std::to_string(key), count);
  }
}

void CCGamePublicWidget::showGolableRewardInfo(std::string key, int count) {
  if (count <= 0) return;
  toast(gameText("golbale.reward.text20") + gameText("golbale.reward.text" + key) + "*" + std::to_string(count),
        kToastGreen);
}

void CCGamePublicWidget::vipLvlGiftCallback(Object*) {
  ask(this, Packet_C2S_DrawVipReward(), &Hud::waitGetVipLvlGift, {.layer = true});
}

void CCGamePublicWidget::waitGetVipLvlGift(float) {
  if (!answered(this, Packet_S2C_DrawOnlineVipReward::kId, &Hud::waitGetVipLvlGift)) return;
  toast("lvl.gift.text3", kToastGreen);
  for (i64 vip = i64{G::charInfo.levelGiftValue} + 1; vip <= player::vip(); ++vip) {
    rewardToasts(rewardsOf(CCDataTools::getVipGiftInfo(vip)), Show::Record, "lvl.gift.text4",
                 {.shorten = Shorten::Never});
  }
  G::charInfo.levelGiftValue = player::vip();
  vipGiftItem->setVisible(false);
}

void CCGamePublicWidget::menuCityBattleReward(Object*) {
  ask(this, Packet_C2S_CityDefenseBattleTakeReward(), &Hud::waitBattleReward, {.layer = true});
}

void CCGamePublicWidget::waitBattleReward(float) {
  const auto& reward = G::s_cityBattleTakeRewardRes;
  if (!answered(this, Packet_S2C_CityDefenseBattleTakeRewardRes::kId, &Hud::waitBattleReward) || reward.result != 0)
    return;
  notice(gameText("cities.battle.text142", i32(reward.secondAmount), i32(reward.firstAmount)), kNoticeZ);
  cityBattleRewardItem->setVisible(false);
}

void CCGamePublicWidget::menuWarFightReward(Object* sender) {
  auto* icon = dynamic_cast<Node*>(sender);
  if (!icon || icon->tag() < kLH || icon->tag() > kSL) return;
  auto& reward = warReward(icon->tag());
  reward.rewardType = -1;
  icon->setVisible(false);
  confirmKind = kFirstWarConfirmation + icon->tag();
  notice(warRewardText(icon->tag(), reward), kNoticeZ, this);
}

void CCGamePublicWidget::onComfirm() {
  const int kind = confirmKind - kFirstWarConfirmation;
  if (kind < kLH || kind > kSL) return;
  ask(this, Packet_C2S_WorldCityRewardGain::of(kind), &Hud::waitWarFightRewardNotice, {.layer = true});
}

void CCGamePublicWidget::waitWarFightRewardNotice(float) {
  if (!answered(this, Packet_S2C_WorldCityRewardGain::kId, &Hud::waitWarFightRewardNotice)) return;
  warReward(confirmKind - kFirstWarConfirmation).rewardType = -1;  // it may have been told again before he said OK
  toast("worldfight.label.text351", kToastYellow);
}

void CCGamePublicWidget::menuCrossPlunderBattleRewardCallback(Object*) {
  notice(gameText("crossplunder.text11", std::exchange(G::s_crossServerPlunderWarSendWeekReward.value, 0)), kNoticeZ);
  crossPlunderRewardItem->setVisible(false);
  Packet_C2S_CrossServerPlunderWarTakeReward().send();
}

void CCGamePublicWidget::menuMultiBattleRewardCallback(Object*) {
  const auto& reward = G::s_crossServerCorpsBattleReward;
  kTeamBattleReward.open(
      jsonOf({{"is_leader", reward.leader == 1}, {"rank", i32(reward.rank)}, {"score", i32(reward.score)}}));
  forgetTeamBattleReward();
  multiBattleRewardItem->setVisible(false);
  Packet_C2S_CrossServerCorpsBattleReward::of(1).send();
}

}  // namespace city

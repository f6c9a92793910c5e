// The HUD's fixed buttons and counters, and the poll that keeps them current.

#include "city/building_rules.h"
#include "city/hud/head_icon.h"
#include "city/hud/parts.h"
#include "config/xml_config.h"
#include "protocol/activity_centre.h"
#include "protocol/character.h"
#include "protocol/city.h"
#include "protocol/city_defense.h"
#include "protocol/daily_rewards.h"
#include "protocol/festival.h"
#include "protocol/tasks.h"
#include "protocol/world_city_battle.h"
#include "state/entry_hints.h"
#include "ui/data_tools.h"

namespace city {

using namespace hud;

namespace {

constexpr HudWindow kCityBattleResult{"CityBattleResultDialog"_door};

constexpr Vec kVipTipAt{55, 25};

Vec middleOf(const Node* item) { return item->contentSize().centre(); }
Vec badgePlaceOn(const Node* item) { return item->contentSize().corner() - Vec{10, 10}; }

// A stage is named "chapter-place"; the button has room for the place only.
void showStage(Hud& hud, int id) {
  hud.currentCampaignId = id;
  const XmlRecord stage = CCDataTools::getCampaginCfg(id);
  if (!stage) return;
  const auto pieces = CCDataTools::mySplit(stage.text("name"), '-');
  hud.campaignNameLabel->setText(pieces.empty() ? "" : pieces[pieces.size() > 1 ? 1 : 0]);
  logDebug("当前副本：%s", stage.chars("name"));
}

void buildCampaignButton(Hud& hud) {
  SpriteItem* item = hud.campaignItem = cornerButton("f49", {705, 463}, {&hud, &Hud::menuFBDialogCallback});
  const Vec middle = middleOf(item);
  picture(item, "f96.png", middle + Vec{0, 10});
  hud.campaignNameLabel = label(item, "", middle - Vec{0, 15}, 10, kCream, kCentre, 0);
  showStage(hud, player::lastStage());

  // Beginners are drawn to it.
  const int level = player::cityLevel();
  if (level < 20 && hud.inCity) playForever(item, {"QT012_1_%02d.png", 13, 0.8f}, middle + Vec{0, 20})->setScale(0.5f);
  if (level <= 40) playForever(item, {"QT172_00%02d.png", 12, 0.8f}, middle)->setScale(1.8f);
}

void buildLeftColumn(Hud& hud) {
  hud.headIcon = MyHeadIcon::create();
  hud.headIcon->setAnchor(kTopLeft);
  hud.headIcon->setPosition({9, 478});

  SpriteItem* power = hud.fightPowerItem = cornerButton("c308", {15, 409}, {&hud, &Hud::menuFightForceCallback});
  picture(power, "d924.png", middleOf(power));
  hud.shownFightPower = player::power();
  hud.fightPowerLabel =
      textBlock(power, std::to_string(hud.shownFightPower), middleOf(power) - Vec{0, 11}, 20, kYellow, {200, 21});

  hud.buildQueueItem = cornerButton("f50", {70, 343}, {&hud, &Hud::menuBuildingDialogCallback});
  Sprite* badge = picture(hud.buildQueueItem, "f52.png", badgePlaceOn(hud.buildQueueItem));
  hud.freeQueueLabel = digits(badge, "0", kSmallDigits, 1, middleOf(badge));
  hud.freeQueueCount = idleBuildQueues();

  hud.ordersItem = cornerButton("f51", {15, 343}, {&hud, &Hud::menuPlayerOrdersCallback});
  hud.ordersBadge = picture(hud.ordersItem, "f53.png", badgePlaceOn(hud.ordersItem));
  hud.ordersBadge->setVisible(false);

  hud.targetItem = cornerButton("f150", {15, 277}, {&hud, &Hud::targetCallBack});
}

// The row is placed by `showPurse`, since it follows the width of the numbers.
void buildPurse(Hud& hud) {
  hud.vipItem = cornerButton("f89", {75, 483}, {&hud, &Hud::menuTestCallback});
  hud.vipLabel = digits(hud.vipItem, "", kYellowDigits, 0.35f, middleOf(hud.vipItem));
  hud.vipGlow = playForever(hud.vipItem, {"QT234_%04d.png", 18, 0.9f}, middleOf(hud.vipItem) + Vec{2, 0});

  hud.goldIcon = picture(&hud, "f69.png", {137, 475}, kTopLeft);
  hud.goldLabel = digits(&hud, "", kYellowDigits, 0.3f, hud.goldIcon->position() + Vec{hud.goldIcon->width(), 0});
  hud.goldLabel->setColour(kYellow);
  hud.chargeItem = button(nullptr, {.looks = "c223", .text = "public.layer.charge", .size = 15, .colour = kCream},
                          {&hud, &Hud::menuChargeCallback});
  hud.silverIcon = picture(&hud, "f70.png", {}, kTopLeft);
  hud.silverLabel = digits(&hud, "", kMoneyDigits, 0.3f, {});
  for (Node* part : std::initializer_list<Node*>{hud.goldLabel, hud.chargeItem, hud.silverLabel}) {
    part->setAnchor(kTopLeft);
  }
  hud.shownGold = player::gold();
  hud.shownSilver = player::silver();
}

void placeAfter(Node* part, const Node* before, float up) {
  part->setPosition(before->position() + Vec{before->width() * before->scale(), up});
}

void showPurse(Hud& hud) {
  showAmount(hud.goldLabel, hud.shownGold, player::gold(), kYellow);
  showAmount(hud.silverLabel, hud.shownSilver, player::silver(), kWhite);
  placeAfter(hud.chargeItem, hud.goldLabel, 6);
  placeAfter(hud.silverIcon, hud.chargeItem, -6);
  placeAfter(hud.silverLabel, hud.silverIcon, 0);
  hud.vipLabel->setText(strf("V%d", player::vip()));
}

void showIdleQueues(Hud& hud) {
  const int idle = idleBuildQueues();
  if (idle < std::exchange(hud.freeQueueCount, idle)) flash(hud.freeQueueLabel, kWhite);
  hud.freeQueueLabel->setText(std::to_string(idle));
}

void showOrders(Hud& hud) {
  const auto& wait = G::charTimeInfo.slots[size_t(Slot::Fight)];
  const i64 left = player::left(Slot::Fight);
  if ((left > 0) != hud.ordersBadge->visible()) {
    hud.ordersBadge->setVisible(left > 0);
    hud.ordersItem->removeChildByTag(Hud::ordersCoolDownTag);
    if (left > 0) {
      hud.ordersItem->setVisible(true);
      hud.ordersItem->add(make<ProgressTimer>(spriteOf("UI/f126.png"), ProgressTimer::Kind::Clockwise),
                          middleOf(hud.ordersItem), 0, Hud::ordersCoolDownTag);
    }
  }
  // By the clock, since an action would stand still during a battle.
  if (auto* dial = hud.ordersItem->child<ProgressTimer>(Hud::ordersCoolDownTag))
    dial->setPercent(100.f * left / std::max(wait.seconds, 1u));
  CCDataTools::addRedPoint(hud.ordersItem, player::ordersBought() == 0, badgePlaceOn(hud.ordersItem));
}

std::optional<int> stageToShow(const Hud& hud) {
  switch (campaignKindUnder(hud).value_or(CampaignSceneKind::kNormal)) {
    case CampaignSceneKind::kNormal: return player::lastStage();
    case CampaignSceneKind::kActivity: return G::activity_cam_info.value;
    case CampaignSceneKind::kSea: return player::lastSeaStage();
    default: return std::nullopt;
  }
}

void toastRewards(Hud& hud) {
  constexpr u32 kSuperFirstPay = 5;  // its own window waits for that answer
  auto say = [&] { hud.noticeLayer->showMsg("dialog.reward.text2", kToastGreen); };
  if (G::s_onlineRewardOK.rewardType != kSuperFirstPay && takeNews(Protocol::Packet_S2C_OnlineRewardOK::kId)) say();
  if (takeNews(Protocol::Packet_S2C_FestivalActivityDrawReward::kId)) say();
}

}  // namespace

void hud::buildTopBar(Hud& hud) {
  if (!hud.reducedHud) buildCampaignButton(hud);
  hud.collapseIconsItem = cornerButton("f197", {637, 459}, {&hud, &Hud::menuHideTopMenuCallback});
  hud.expandIconsItem = cornerButton("f198", {637, 464}, {&hud, &Hud::menuHideTopMenuCallback});
  hud.expandIconsItem->setVisible(false);
  buildLeftColumn(hud);
  buildPurse(hud);
  hud.mainMenu = MyMenuNotPass::menuWithItems(hud.headIcon, hud.buildQueueItem, hud.ordersItem, hud.targetItem,
                                              hud.vipItem, hud.chargeItem, hud.collapseIconsItem, hud.expandIconsItem,
                                              hud.fightPowerItem, hud.campaignItem);
  hud.add(hud.mainMenu, {}, 3, 21);
}

void CCGamePublicWidget::myListener(float) {
  showPurse(*this);
  showIdleQueues(*this);
  showOrders(*this);
  targetItem->setVisible(inCity && !G::targetTask.tasks.empty() && player::cityLevel() <= 100);
  if (reducedHud) {
    buildQueueItem->setVisible(false);
    ordersItem->setVisible(false);
  }
  if (const auto stage = stageToShow(*this); campaignNameLabel && stage && *stage != currentCampaignId) {
    showStage(*this, *stage);
  }
  toastRewards(*this);
  checkInGlow->setVisible(G::isHasNewMail || G::vitalityInfo.canCheckIn == 1 || CheckHasDailyReward());
  vipGlow->setVisible(isShowVip);
  CCDataTools::CheckVipLvlTip(vipItem, kVipTipAt);
  competitionGlow->setVisible(CompetitionStanding::canCheer());

  // While the HUD is being built, the running scene is the one that is about to go.
  if (!parent()) return;
  if (takeNews(Protocol::Packet_S2C_CityDefenseBattleFinalResult::kId)) {
    G::s_isStartCityBattleHangUp = false;
    kCityBattleResult.open(jsonOf({{"value", false}}));
  }
  if (takeNews(Protocol::Packet_S2C_WorldCityStart::kId)) {
    CCOKDialog* box = answeredAs(kWorldWar, make<CCOKDialog>(nullptr, false));
    box->setStr(gameText("worldfight.label.text331"));
    openDialog(box);
  }
}

bool CCGamePublicWidget::CheckHasDailyReward() {
  constexpr int kScoreRewards = 6, kRewardDrawn = 255, kUnlisted = 2;
  for (int i = 1; i <= kScoreRewards; ++i) {
    const XmlRecord reward = CCDataTools::getVitalityScoreReward(i);
    const bool drawn = G::vitalityInfo.scoreRewardBits >> (i - 1) & 1;
    if (reward && !drawn && i64{G::vitalityInfo.vitality} >= reward.integer("credit")) return true;
  }
  for (XmlRecord task : config::table(XML_NAME::Liveness).section("ItemList", "LivenessTask")) {
    if (task.integer("type") == kUnlisted) continue;  // he could not claim it
    const auto found = G::vitalityOnDo.find(task.ident());
    const int done = found != G::vitalityOnDo.end() && found->second ? found->second->doneCount : 0;
    if (done != kRewardDrawn && done >= task.integer("total") && player::cityLevel() >= task.integer("needlevel")) {
      return true;
    }
  }
  return false;
}

}  // namespace city

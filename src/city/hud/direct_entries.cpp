// The HUD's buttons that need no files before they open something.

#include "city/hud/parts.h"
#include "protocol/activity_schedule.h"
#include "protocol/requests/city.h"
#include "protocol/tasks.h"
#include "recharge/payment.h"
#include "state/client_records.h"
#include "ui/data_tools.h"
#include "ui/entries/entries.h"
#include "ui/sys_tools.h"

namespace city {

using namespace hud;

// clang-format off
void Hud::menuActivityTotalCallback(Object*)         { openWindow("NewActivityDialog"_door, {.z = 255}); }
void Hud::menuLoginRewardCallback(Object*)           { openWindow("CCLoginRewardDialog"_door); }
void Hud::menuSupperFirstPayRewardCallback(Object*)  { openWindow("CSupperFirstRechargeDialog"_door); }
void Hud::menuFirstPayRewardCallback(Object*)        { openWindow("FirstRechargeDialog"_door); }
void Hud::menuPlunderWarCallback(Object*)            { openWindow("CCPlunderWarDialog"_door); }
void Hud::menuZaguanCallback(Object*)                { openWindow("CCPlayJarDialog"_door); }
void Hud::menuFightForceCallback(Object*)            { openWindow("CCFightForceDialog"_door); }
void Hud::menuPlayerOrdersCallback(Object*)          { openWindow("CCPlayerOrdersInfoDialog"_door); }
void Hud::sevenLoginCallback(Object*)                { openWindow("CCSevenLoginDialog"_door); }
void Hud::signInCallback(Object*)                    { openWindow("CCSignInDialog"_door); }
void Hud::menuOnceRewardCallback(Object*)            { openWindow("CRewardDialogNew"_door); }
void Hud::menuGameSimpleCallback(Object*)            { openWindow("GameAssistantDialogNew"_door, {.z = 255}); }
void Hud::menuPassportCallback(Object*)              { openWindow("PassportTZDialog"_door); }
void Hud::menuEightMatrixCallback(Object*)           { openWindow("CCEightMatrixDialog"_door); }
void Hud::menuTuanZhanCallback(Object*)              { openWindow("CCPVPBattleDialog"_door); }
void Hud::menuCheckInCallback(Object*)               { openWindow("CCCheckInDialog"_door); }
void Hud::menuBuildingDialogCallback(Object*)        { openWindow("CCBuildingTeamDialog"_door); }
void Hud::menuMonthCardCallback(Object*)             { openWindow("CCMonthCardDialog"_door); }
void Hud::enterHandBookDialog(Object*)               { openWindow("CCNewHandBookDialog"_door); }
void Hud::menuOnlineRewardExtCallback(Object*)       { openWindow("CCOnlineRewardDialog"_door); }
// clang-format on

namespace {

constexpr HudWindow kMissedIncome{"CCFindSysDialog"_door}, kTimedReward{"CCRewardDialog"_door}, kVip{"CVIPPay"_door},
    kTargetTasks{"TargetTaskDialog"_door, 55, 23}, kDailyMission{"CCDailyMissionIcon"_door},
    kAllActivities{"allActivityDialog"_door, 45}, kLuckyDial{"LucyDialDialog"_door, 56},
    kVipGifts{"CCVipUpLvlInfoDlg"_door}, kSuperCampaign{"CCSuperCampaignDialog"_door, 56},
    kCup{"CCChallengeCupDialog"_door}, kEnvelopeRain{"RedEnvelopeLayer"_door, 52},
    kCampaignMap{"CCGameCampainSence"_door};
constexpr HudTab kAchievements{28, 24}, kResourceStorage{63, 9};

enum CupKind { kChallengeCup = 0, kKingsWar = 1 };
enum TimedReward { kOnline = 1, kOffline = 2 };

Json::Value kind(int number) { return jsonOf({{"kind", number}}); }
Json::Value value(int number) { return jsonOf({{"value", number}}); }

void goToActivityCampaign(int campaign) {
  if (CampaignSceneStatics::isInActivity) return;
  go(kCampaignMap.name,
     {.open = {.p = jsonOf({{"campaignId", campaign}, {"type", CampaignSceneKind::kActivity}, {"value", -1}})}});
}

}  // namespace

void ChallengeOkDioalog::onOk(bool) { kCup.open(value(kChallengeCup)); }

void CCGamePublicWidget::openDialog(Node* layer) {
  if (layer) showOnScene(layer, 50);
}

void CCGamePublicWidget::menuFindSysCallback(Object*) { kMissedIncome.openOn(parent()); }

void CCGamePublicWidget::menuOfflineRewardCallback(Object*) { kTimedReward.open(kind(kOffline)); }

void CCGamePublicWidget::menuOnlineRewardCallback(Object*) { kTimedReward.open(kind(kOnline)); }

void CCGamePublicWidget::enterDailyMission(Object*) {
  if (parent() == runningScene()) {
    kDailyMission.open();
  } else {
    // The window would land on the scene that is about to go. Timers start when this one has come.
    scheduleOnce("daily missions", 0, [] { kDailyMission.open(); });
  }
}

void CCGamePublicWidget::spinWinCallback(Object*) {
  kLuckyDial.openOn(this, jsonOf({{"background", "UI/a/a468.png"}}));
}

void CCGamePublicWidget::popResStorageDialog() { kResourceStorage.open(); }

void CCGamePublicWidget::menuChargeCallback(Object*) { recharge::PayGoods::getInstance()->Charge(); }

void CCGamePublicWidget::menuNineYearCallback(Object*) { CCGameSysTools::getToolInfo("toUrl", G::nineYearInfo.url); }

void CCGamePublicWidget::menuCamActivityCallback(Object*) { goToActivityCampaign(G::camActivity.value); }

void CCGamePublicWidget::enterSkillBookCampaign(Object*) { goToActivityCampaign(G::skillBookCamActivity.value); }

void CCGamePublicWidget::menuLTCallback(Object*) { enter(Feature::ChallengeCup, this); }

void CCGamePublicWidget::menuTestCallback(Object*) {
  isShowVip = false;
  kVip.open();
}

void CCGamePublicWidget::targetCallBack(Object*) {
  Boxed<std::vector<Protocol::NewTaskInfo>> tasks(G::targetTask.tasks);
  kTargetTasks.open(Open{.p = jsonOf({{"count", int(tasks.value.size())}}), .with = &tasks});
}

void CCGamePublicWidget::allActivityCallback(Object*) {
  G::activityIsCanGet = false;
  kAllActivities.openOn(this);
}

void CCGamePublicWidget::vipLvlGiftShowCallback(Object*) {
  Protocol::Packet_C2S_ViewPrompt().send();
  G::s_isShowVipUPLvl = false;
  kVipGifts.open();
}

void CCGamePublicWidget::menuCJCallback(Object*) { kAchievements.open(); }

void CCGamePublicWidget::superCampaginCallback(Object*) {
  if (campaignKindUnder(*this) == CampaignSceneKind::kSuper) {
    notice("dialog.supercampaign.text36", 55);
  } else {
    kSuperCampaign.open(value(0));
  }
}

void CCGamePublicWidget::menuGuoWangzhanCallback(Object*) {
  if (player::cityLevel() >= 75) {
    kCup.open(value(kKingsWar));
  } else {
    notice("dialog.challenge.error5", 60);
  }
}

void CCGamePublicWidget::menuHaveRedEnvelope(Object*) {
  int wave = -1;
  if (CCDataTools::getRedEnvelopeState(wave) == kEnvelopeOpen && wave != -1) {
    kEnvelopeRain.open(jsonOf({{"id", wave}}));
  } else {
    toast("redEnvelopeList:text12");
  }
  redEnvelopeRainItem->setVisible(false);
  redEnvelopeRainItem->setEnabled(false);
}

}  // namespace city

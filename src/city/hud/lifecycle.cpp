// What the HUD does each time the player arrives on its map, and the boxes that it answers itself.

#include "city/hud/parts.h"
#include "protocol/beauties.h"
#include "protocol/city_defense.h"
#include "protocol/cross_server_plunder_war.h"
#include "protocol/requests/city_defense.h"
#include "protocol/requests/family.h"
#include "protocol/world_boss.h"
#include "state/channel.h"
#include "state/for_player.h"
#include "state/play_time.h"
#include "ui/entries/entries.h"
#include "ui/sys_tools.h"

using namespace Protocol;

namespace city {

using namespace hud;

namespace {

constexpr int kWarningTag = 744355998, kAssistantTag = 190114, kTargetLayerTag = 23;
constexpr int kGuideTag = GuideWaitingForLoad::kGuideTag;
constexpr char kCrossPlunder[] = "CCCrossPlunderDialog";

constexpr HudWindow kAssistant{"CAssistantListennerLayer"_door, 1, kAssistantTag},
    kGuide{"NewBieGuideDialog"_door, 1010}, kTargetLayer{"TargetTaskControl"_door, 1, kTargetLayerTag},
    kTimeLimit{"GameTimeLimitDialog"_door}, kBeautyWelcome{"RedBeautyWelcomeLayer"_door};

const Files kCityBattleFiles{{"UI/f/CCZDZ.jpg", "UI/f/CCZDZ_2.jpg", "UI/a/a497.png", "Image/CityBattle/GZ{001..009}*",
                              "Image/CityBattle/ZD06_{1..4}_01.png", "Image/CityBattle/ZD{101..105}*",
                              "Image/CityBattle/ZD{201..205}*", "Image/CityBattle/citybattle_zd*"}};

ForPlayer<bool> beautyHasWelcomed;  // she does so once

bool cityBattleRuns() { return G::s_cityDefenseBattleStatus.status == 0; }
bool mayJoinCityBattle() { return player::cityLevel() > 80 && cityBattleRuns(); }
bool sdkHandlesQuitting() { return CCGameSysTools::getToolInfo("isSdkLogoutEnd") == "true"; }

bool plunderIsAboutToStart() {
  return G::s_crossServerPlunderWarGetServerTimer.battleEnd > player::serverNow() &&
         G::s_crossServerPlunderWarStatus.status == 0;
}

bool worldBossIsNear() {
  const u32 status = G::s_crossServerWorldBossStatus.status;
  return player::cityLevel() >= 125 && (status == 1 || status == 2);
}

}  // namespace

void CCGamePublicWidget::onEnter() {
  setBackKeyEnabled(true);
  Layer::onEnter();
  CCGameSysTools::resetFloaticon(1);
  if (std::exchange(ResStorageStatics::shouldAutoPopUp, false)) schedule(&Hud::autoPopResStorageDialog);
}

void CCGamePublicWidget::onEntranceFinished() {
  Layer::onEntranceFinished();
  for (auto poll : {&Hud::showOpenBoxReward, &Hud::joystickSendCmd, &Hud::loadGuideLayer, &Hud::loadTargetLayer}) {
    schedule(poll);
  }
  schedule(&Hud::recriutListener, 0.3f);

  if (mayJoinCityBattle()) {
    unschedule(&Hud::waitCityBattle);
    Answers::clear(Packet_S2C_CityDefenseBattleFormation::kId);
    Answers::clear(Packet_S2C_CityDefenseBattleField::kId);
    Packet_C2S_CityDefenseBattleReEnter().send();
    schedule(&Hud::getRemainTime);
    if (standsOn(*this, kCityScene) && std::exchange(G::s_isFirstInGame, false)) offerCityBattle();
  } else {
    schedule(&Hud::waitCityBattle, 0.1f);
  }

  if (player::cityLevel() >= 110 && !childByTag(kAssistantTag)) kAssistant.openOn(this);
  G::s_isNeedUpdateExp = true;
  if (plunderIsAboutToStart()) warnOfPlunder();
  if (G::s_crossServerWorldBossNeedShowTip && worldBossIsNear()) warn(kWorldBossWarning, "world.boss.battle.text26");
  if (PlayTimeStatics::isTimeLimit) {
    kTimeLimit.open(Open{.p = jsonOf({{"kind", PlayTimeStatics::kDailyLimit}}), .opener = ancestor<Scene>()});
  }
  if (player::cityLevel() >= 20 && !std::exchange(beautyHasWelcomed, true)) kBeautyWelcome.queueOn(ancestor<Scene>());
}

void CCGamePublicWidget::autoPopResStorageDialog(float) {
  unschedule(&Hud::autoPopResStorageDialog);
  popResStorageDialog();
}

void CCGamePublicWidget::loadGuideLayer(float) {
  unschedule(&Hud::loadGuideLayer);
  if (std::exchange(G::s_isLeave, false)) {
    for (const std::string& sheet : crossBattleSheets()) frames::unloadSheet(sheet);
  }
  Scene* scene = runningScene();
  if (!scene || scene->childByTag(kGuideTag)) return;
  if (winSize().width <= 480 || winSize().height <= 320) {
    logDebug("phone screen size : %f*%f", winSize().width, winSize().height);
  } else {
    kGuide.openOn(scene);
  }
}

void CCGamePublicWidget::loadTargetLayer(float) {
  unschedule(&Hud::loadTargetLayer);
  if (runningScene() && !runningScene()->childByTag(kTargetLayerTag)) kTargetLayer.open(Open{.opener = targetItem});
}

void CCGamePublicWidget::waitCityBattle(float) {
  if (!takeNews(Packet_S2C_CityDefenseBattleFormation::kId)) return;
  unschedule(&Hud::waitCityBattle);
  Answers::clear(Packet_S2C_CityDefenseBattleField::kId);
  if (mayJoinCityBattle() && standsOn(*this, kCityScene)) offerCityBattle();
  G::s_isFirstInGame = false;
}

void CCGamePublicWidget::getRemainTime(float) {
  if (Answers::isRaised(Packet_S2C_CityDefenseBattleField::kId)) unschedule(&Hud::getRemainTime);
}

void CCGamePublicWidget::loadWifeInfos(float) {
  const bool mayMarry = player::cityLevel() >= 120;
  if (!takeNews(Packet_S2C_BosomFriendSysInfo::kId) && mayMarry) return;
  unschedule(&Hud::loadWifeInfos);
  u32& wife = G::bosomFriendSysInfo.wifeId;
  if (!mayMarry) wife = 0;
  if (wife != 0) ask(this, Packet_C2S_BosomFriendPersonalInfo::of(wife), &Hud::loadWifeInfos1);
}

void CCGamePublicWidget::loadWifeInfos1(float) {
  answered(this, Packet_S2C_BosomFriendPersonalInfo::kId, &Hud::loadWifeInfos1);
}

// Several boxes may be open at once, so each brings its own kind along.
CCOKDialog* CCGamePublicWidget::answeredAs(DialogKind kind, CCOKDialog* box) {
  dialogKind = kind;
  box->whenOk = {this, [this, kind](bool ticked) {
                   dialogKind = kind;
                   onOk(ticked);
                 }};
  box->whenCancelled = {this, [this, kind] {
                          dialogKind = kind;
                          onCancel();
                        }};
  return box;
}

void CCGamePublicWidget::warn(DialogKind kind, const char* textKey, const char* okKey, const char* cancelKey) {
  CCOKDialog* box = answeredAs(kind, make<CCOKDialog>(nullptr, std::string(), gameText(okKey), gameText(cancelKey)));
  box->setStr(gameText(textKey));
  if (parent()) parent()->addChild(box, 50, kWarningTag);
}

bool CCGamePublicWidget::warnOfPlunder() {
  if (!G::s_crossServerPlunderNeedShowTip || catalogue::isOpen(kCrossPlunder)) return false;
  warn(kPlunderWarning, "crossplunder.warn1");
  return true;
}

void CCGamePublicWidget::offerCityBattle() {
  dialogKind = kCityBattle;
  if (G::s_isAutoEnterCityBattle) return onOk(true);
  warn(kCityBattle, "cities.battle.text90", "cities.battle.text90_1", "cities.battle.text90_2");
}

void CCGamePublicWidget::onBackKey() {
  if (G::current_chanel_flag == "360tg" || G::current_chanel_flag == "ZADdhor360") {
    CCGameSysTools::reportRole(CCGameSysTools::kBackKeyPressed);
  }
  if (sdkHandlesQuitting()) return CCGameSysTools::logoutFromSdk();
  if (!runningScene() || runningScene()->childByTag(quitBoxTag)) return;
  CCOKDialog* box = answeredAs(kQuit, make<CCOKDialog>(nullptr, false));
  box->setStr(gameText("notice.end.game"));
  runningScene()->addChild(box, 1011, quitBoxTag);
}

void CCGamePublicWidget::onOk(bool) {
  switch (dialogKind) {
    case kQuit: sdkHandlesQuitting() ? CCGameSysTools::logoutFromSdk() : director().end(); break;
    case kCityBattle:
      if (cityBattleRuns()) withFiles(this, kCityBattleFiles, &Hud::cityBattleFightResource);
      break;
    case kWorldWar: withFiles(this, filesOf(Feature::WorldWar), &Hud::worldFightresCheck); break;
    case kPlunderWarning:
      G::s_crossServerPlunderNeedShowTip = false;
      if (!catalogue::isOpen(kCrossPlunder)) loadCrossPlunderRes();
      break;
    case kWorldBossWarning:
      G::s_crossServerWorldBossNeedShowTip = false;
      withFiles(this, filesOf(Feature::WorldBoss), &Hud::EnterWorldBossBattle);
      break;
  }
}

void CCGamePublicWidget::onCancel() {
  if (dialogKind == kPlunderWarning) G::s_crossServerPlunderNeedShowTip = false;
  if (dialogKind == kWorldBossWarning) G::s_crossServerWorldBossNeedShowTip = false;
}

}  // namespace city

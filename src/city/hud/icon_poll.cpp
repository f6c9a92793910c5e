// The poll that keeps the icons in step with the state: their clocks and lights, and the pop-ups that they bring.

#include "city/hud/icons.h"
#include "protocol/activity_centre.h"
#include "protocol/activity_kinds.h"
#include "protocol/activity_schedule.h"
#include "protocol/character.h"
#include "protocol/cross_server_plunder_war.h"
#include "protocol/daily_rewards.h"
#include "protocol/npc_teams.h"
#include "protocol/ranking.h"
#include "protocol/world_city.h"
#include "protocol/world_city_battle.h"
#include "state/contest_status.h"
#include "state/data_utils.h"
#include "state/entry_hints.h"
#include "state/for_player.h"
#include "ui/data_tools.h"
#include "ui/kit/countdown.h"
#include "ui/resources/resource_download.h"
#include "ui/sys_tools.h"

namespace city {

using namespace hud;

namespace {

constexpr HudWindow kAnnouncement{"NewGameAccouncementDialog"_door, 255}, kPictureNotices{"PatFaceDialog"_door},
    kWorldWarReward{"WarFightReward"_door};

ForPlayer<bool> announcementPending{true};  // it shows once to each player

// ---- News.

void toastBroadcast() {
  if (!takeNews(Protocol::Packet_S2C_ActivityBroadCast::kId)) return;
  std::string lead = gameText("lucydial.newseven.text4");
  for (const auto& item : G::s_activityBroadCast.items) {
    const auto name = CCDataTools::getRewardIconPathAndNameAndCount(item.rewardType, item.rewardId, false)[1];
    // Reward id 1 is multiplied by the city level: a count of 500 at level 30 shows as 15000. The
    // i64 widens the count before the product is taken.
    const i64 amount = i64{item.rewardCount} * (item.rewardId == 1 ? player::cityLevel() : 1);
    // The exchange empties the lead, so only the first toast carries it.
    toast(std::exchange(lead, "") + name + "*" + std::to_string(amount), kToastDarkGreen);
  }
}

void showFightPower(Hud& hud) {
  // While this is -1 the label is left alone, and nothing in this function ends that state.
  if (hud.shownFightPower == -1) return;
  hud.shownFightPower = G::rankPowerAtriInfo.power;
  hud.fightPowerLabel->setText(std::to_string(hud.shownFightPower));
}

// ---- Clocks under icons.

// Only on an activity's last day.
void showTimeLeft(Node* icon, i64 seconds) {
  constexpr i64 kDay = 86400;
  auto* clock = icon->child<Label>(kTimeLeftTag);
  // 86399 seconds shows as 23:59:59, while 86400 shows nothing. The label is hidden and not
  // removed, so a later poll finds it again by its tag.
  if (seconds <= 0 || seconds >= kDay) {
    if (clock) clock->setVisible(false);
    return;
  }
  if (!clock) clock = icon->add(labelOf("", 12, kRed), {icon->width() / 2, -3}, 1, kTimeLeftTag);
  // The parts are not padded: 3725 seconds reads 1:2:5.
  clock->setText(strf("%d:%d:%d", int(seconds / 3600), int(seconds / 60 % 60), int(seconds % 60)));
}

// The icon counts down, and then glows.
void showOnlineWait(Node* icon, BitmapLabel* clock, i64 seconds) {
  // At zero seconds the clock goes and the glow comes. The icon's visibility has to be settled
  // before this, which is why applyIconRules runs earlier in the poll.
  clock->setVisible(icon->visible() && seconds > 0);
  if (clock->visible()) clock->setText(CCDataUitls::getTimeMiniteStr(seconds));
  icon->childByTag(kOnlineGlowTag)->setVisible(seconds <= 0);
}

void showClocks(Hud& hud) {
  const auto& online = G::onlineRewardStatus;
  // The elapsed time is as old as the answer, so the time since then comes off too: 10 minutes
  // required, 120 seconds elapsed and an answer 30 seconds old leave 600 - 120 - 30 = 450.
  showOnlineWait(hud.onlineRewardExtItem, hud.onlineRewardExtTimeLabel,
                 i64{online.requiredMinutes} * 60 - online.elapsedSeconds - (now() - online.receivedAt));
  showOnlineWait(hud.onlineRewardItem, hud.onlineRewardTimeLabel, G::onlineReward.left());

  const i64 untilPlunder = G::s_crossServerPlunderWarGetServerTimer.battleEnd - player::serverNow();
  hud.crossPlunderLabel->setVisible(untilPlunder > 0 && !G::s_crossServerPlunderWarStatus.status);
  if (hud.crossPlunderLabel->visible()) hud.crossPlunderLabel->setText(CCDataUitls::getTimeHourStr(untilPlunder, true));

  if (hud.skillBookItem->visible()) showTimeLeft(hud.skillBookItem, G::skillBookCamActivity.getLeftTime());
  if (hud.drawSevenItem->visible()) {
    showTimeLeft(hud.drawSevenItem, G::s_drawSevenTaskInfo.endTime - player::serverNow());
  }
}

// ---- Lights.

void showLights(Hud& hud) {
  const auto& logins = G::s_ActivityNewLoginDaysInfo;
  // Once the list holds as many days as the value, say 3 of 3, the glow is removed, and no step of
  // the poll adds it again.
  if (hud.onceRewardItem->visible() && logins.value > 0 && logins.days.size() >= logins.value) {
    hud.onceRewardItem->removeChildByTag(kOnceGlowTag);
  }
  for (SpriteItem* icon : {hud.riderItem, hud.investmentItem}) {
    if (icon->visible()) hud.showCircling(icon);
  }
  // The cast reads the difference as signed: 2 earned and 3 claimed give -1 and no light, even if
  // the subtraction wraps.
  if (i32(G::m_mutiNpcAttackInfo.giftsEarned - G::m_mutiNpcAttackInfo.giftsClaimed) > 0) {
    hud.showCircling(hud.cropsBattleGiftItem);
  } else {
    hud.cropsBattleGiftItem->removeChildByTag(Hud::circlingLightTag);
  }
  hud.allActivityItem->childByTag(kLightTag)->setVisible(G::activityIsCanGet);
  if (hud.drawSevenItem->visible()) {
    hud.drawSevenItem->childByTag(kDrawSevenGlowTag)->setVisible(SevenDayTasks::hasFinishedTask());
  }
}

// ---- Icons that need more than a rule.

void followDial(Hud& hud) {
  if (G::spinWinState) {
    hud.setSpinWinBtnState();
  } else if (hud.spinWinItem) {
    hud.spinWinItem->setVisible(false);
  }
}

void followCompetition(Hud& hud) {
  auto& status = G::s_competitionStatus;
  const u32 end = (CompetitionStanding::isLocal ? status.local : status.master).closeTime;
  // Past the closing time of the contest that isLocal picks, both stages become 2 without waiting
  // for word from the server.
  if (now() + G::s_competitionFixServerTimeDelta > end) status.local.stage = status.master.stage = 2;
  // The tag works as a flag: addExtras marks the icon unknown, and the first poll that finds the
  // contest open dresses it and marks it known, so the pictures are not set again on each poll.
  if (CompetitionStanding::isOpen() && hud.competitionItem->tag() == kCompetitionUnknownTag) {
    hud.competitionItem->setTag(kCompetitionKnownTag);
    dressCompetitionIcon(hud);
  }
}

void followDiscounts(Hud& hud) {
  if (!G::activityIsOpen || !G::s_isDiscountActivity) return;
  if (!G::s_isGetDiscountInfo) hud.sendGetDiscountActivityInfoPackage();
  if (G::s_activityDiscount.getLeftTime() <= 0) G::s_isDiscountActivity = false;
}

// The icon stays when the tavern's activity ends; only its light goes.
void followTavern(Hud& hud) {
  if (G::g_tavernActivityState && player::cityLevel() > 10) {
    hud.showCircling(hud.tavernItem);
    // The flag falls after the light has been handled, so the light goes on the next poll.
    if (G::s_travelActivityInfo.getLeftTime() <= 0) G::g_tavernActivityState = false;
  } else {
    hud.tavernItem->removeChildByTag(Hud::circlingLightTag);
  }
}

void followSuperFirstPay(Hud& hud) {
  const bool offered = G::s_supperFirstPay.type == Protocol::ActivityKind::kSuperFirstRecharge;
  // A limit of -1 means not read yet. If the content has no limit it stays -1, which keeps the
  // icon hidden, and the next poll tries again.
  if (offered && hud.superFirstPayLevelLimit == -1) readSuperFirstPayLimit(hud);
  const u32 state = G::s_supperFirstPay.value;
  // Taken needs a low byte of 2 and the second bit of the byte above it: 0x0202 counts as taken,
  // 0x0102 does not.
  const bool taken = (state & 0xff) == 2 && (state >> 8 & 2);
  hud.superFirstPayItem->setVisible(offered && !taken && player::cityLevel() <= hud.superFirstPayLevelLimit);
}

void followActivityCampaign(Hud& hud) {
  const int stage = G::camActivity.value;
  const bool runs = stage > 0 && CCDataTools::getCampaginCfg(stage);
  // The icon is made when a stage first runs, with the look of that stage, and is only shown or
  // hidden afterwards. The clock below needs no null check because a running stage has made the
  // icon by then.
  if (runs && !hud.camActivityItem) makeActivityCampaignIcon(hud, stage);
  if (hud.camActivityItem) hud.camActivityItem->setVisible(runs);
  if (runs) showTimeLeft(hud.camActivityItem, G::camActivity.getLeftTime());
}

void followRedEnvelopeRain(Hud& hud) {
  int wave = -1;
  const bool rains =
      G::s_activityRedEnvelopeInfo.getLeftTime() != 0 && CCDataTools::getRedEnvelopeState(wave) == kEnvelopeOpen;
  hud.redEnvelopeRainItem->setVisible(rains);
  if (rains) hud.redEnvelopeRainItem->setEnabled(true);
}

void fetchNineYearPictures(Hud& hud) {
  if (!hud.nineYearItem->visible() || G::s_activityNineYearInfo.activityType != Protocol::ActivityKind::kAnniversary)
    return;
  // The files are checked once for each HUD. The flag is set only after the test above, so a poll
  // that comes too early does not use up the one check.
  if (std::exchange(hud.nineYearChecked, true)) return;
  hud.nineYearItem->setTag(Protocol::ActivityKind::kAnniversary);
  // Not through `withFiles`, which would read patterns into a name that comes from the server.
  auto* check = CCResourceDownload::sharedResourceDownload();
  for (const char* suffix : {"", "_1", "_2"}) check->addCheckFile(nineYearPicture(suffix));
  check->beginCheck({&hud, &Hud::menuNineYearResource});
}

void followActivityCentre(Hud& hud) {
  const auto& title = G::s_activityTotal;
  const bool named = title.type == Protocol::ActivityKind::kTitle && title.getLeftTime() > 0;
  hud.activityTotalItem->child<Label>(kTitleTag)->setText(named ? std::string(title.name)
                                                                : gameText("activity.new.name"));
  hud.activityTotalItem->setVisible(hud.checkNewActivityStatus());
}

// Visible icons close up in slot order: if only slots 0, 2 and 6 show, they take places 0, 1 and
// 2. Each place is recorded with slot + 1, the same number that the tap handler in addIcon asks
// about.
void layOutIcons(Hud& hud) {
  int shown = 0;
  for (int slot = 0; slot < Hud::kIconSlots; ++slot) {
    SpriteItem* icon = hud.iconSlots[slot];
    if (!icon || !icon->visible()) continue;
    hud.iconPlaces.put(shown, slot + 1);
    icon->setPosition(Hud::getRandPos(shown++));
  }
}

// ---- Pop-ups.

void announce(Hud& hud) {
  const bool runs = G::s_announcement.type == Protocol::ActivityKind::kAnnouncement && G::s_announcement.value == 0;
  if (!announcementPending || !runs || G::s_announcementInfo.getLeftTime() <= 0) return;
  if (player::cityLevel() <= 1 && CCGameSysTools::jniGetValue("guideIding") <= 1) return;
  // Cleared only after the level test, so a beginner still in the guide gets the announcement on a
  // later poll.
  announcementPending = false;
  kAnnouncement.openOn(hud.parent());
}

void remindOfChallengeCup(Hud& hud) {
  constexpr int kReminderTag = 987654;
  if (!CitySceneStatics::m_isEnterFinish || !G::isAutoRemind || !G::s_isChallenge || G::isRemided) return;
  // Set before the scene is looked at, so a missing scene or a reminder already on it also uses up
  // the reminder.
  G::isRemided = true;
  if (!runningScene() || runningScene()->childByTag(kReminderTag)) return;
  auto* box = make<CCOKDialog>(&hud.challengeOk, false);
  box->setOkStr(gameText("dailyactive.text8"));
  box->setCancelStr(gameText("dialog.epiphqny.text6"));
  box->setStr2(gameText("dialog.challenge.text53"));
  runningScene()->addChild(box, 100, kReminderTag);
}

void showPictureNotices(Hud& hud) {
  const auto& notices = G::s_activityPatFaceInfo;
  if (notices.activityType != Protocol::ActivityKind::kPictureNotices || notices.getLeftTime() <= 0 ||
      !PictureNoticeStatics::checkShowStatus())
    return;
  // Marked as shown when the window is queued, not when it appears.
  PictureNoticeStatics::thisLoginHasShow = true;
  kPictureNotices.queueOn(hud.ancestor<Scene>());
}

}  // namespace

void CCGamePublicWidget::rewardListener(float dt) {
  toastBroadcast();
  if (std::exchange(G::s_isNeedShowTip, false)) {
    toast("playerinfo.masterAttNotice", kToastGreen);
    masterInfoItem->setVisible(true);
  }
  showFightPower(*this);

  // The order matters. The table's rules come first, the steps then settle the icons that need
  // more, RefreshIcons hides what beginners may not see, and the layout comes last because it
  // gives places only to icons that are still visible.
  applyIconRules(*this);
  updateFindSysNoice();
  for (auto step :
       {showClocks, showLights, followDial, followCompetition, followDiscounts, followTavern, followSuperFirstPay,
        followActivityCampaign, followRedEnvelopeRain, fetchNineYearPictures, followActivityCentre}) {
    step(*this);
  }
  RefreshIcons();
  layOutIcons(*this);

  // While the HUD is being built, the running scene is the one that is about to go.
  if (!parent()) return;
  announce(*this);
  // The answer stays raised until the warning succeeds, so a HUD outside the city scene, or a
  // warning that returns false, leaves it for a later poll.
  if (Answers::isRaised(Protocol::Packet_S2C_CrossServerPlunderWarBattleStart::kId) && standsOn(*this, kCityScene) &&
      warnOfPlunder())
    Answers::clear(Protocol::Packet_S2C_CrossServerPlunderWarBattleStart::kId);
  if (takeNews(Protocol::Packet_S2C_WorldCityOver::kId) && G::s_worldCityPlayerInfo.masterId != 0)
    kWorldWarReward.open();
  remindOfChallengeCup(*this);
  // A call with a dt of zero does everything but the picture notices.
  if (dt != 0) showPictureNotices(*this);
}

}  // namespace city

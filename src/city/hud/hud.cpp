// The HUD as a whole: what it is made of, and what it asks the server for when it is built.

#include "city/hud/icons.h"
#include "city/hud/marquee.h"
#include "city/hud/phone_status.h"
#include "city/tool_bar.h"
#include "protocol/beauties.h"
#include "protocol/campaign.h"
#include "protocol/city_defense.h"
#include "protocol/country.h"
#include "protocol/cross_server_corps.h"
#include "protocol/cross_server_plunder_war.h"
#include "protocol/daily_rewards.h"
#include "protocol/master.h"
#include "protocol/medals.h"
#include "protocol/requests/campaign.h"
#include "protocol/requests/city.h"
#include "protocol/requests/city_defense.h"
#include "protocol/requests/cross_server.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/family.h"
#include "protocol/requests/formations.h"
#include "protocol/requests/generals.h"
#include "protocol/requests/player.h"
#include "protocol/requests/tasks.h"

using namespace Protocol;

namespace city {

using namespace hud;

namespace {

const Door kDoor = door(
    "CCGamePublicWidget",
    [](const Open& open) -> Node* { return make<Hud>(jsonBool(open.p, "inCity"), jsonBool(open.p, "reducedHud")); },
    R"({"inCity": true})");

// Whoever needs the answer later finds its flag raised only by the new one.
void refresh(const Packet& request, u32 answer) {
  Answers::clear(answer);
  request.send();
}

void askWhatIconsShow(Hud& hud) {
  if (G::s_crossServerPlunderWarState.state == 1) {
    Packet_C2S_CrossServerPlunderWarLoadStatus().send();
    Packet_C2S_CrossServerPlunderWarGetServerTimer().send();
  }
  if (G::s_isClassicVersion) Packet_C2S_CityDefenseBattleLoadWeekCreditRank().send();
  refresh(Packet_C2S_DrawSevenTaskInfo(), Packet_S2C_DrawSevenTaskInfo::kId);
  // He may have done a daily task since. Awaited, or the page of these tasks would take this answer for its own, and
  // what he takes there would look untaken again when that one comes.
  askThen(&hud, Packet_C2S_LoadVitality(), nullptr);
}

void buildPopups(Hud& hud) {
  hud.popupMenu = addMenuTo(&hud, 4);
  hud.masterInfoItem =
      button(hud.popupMenu, {.looks = "c317", .at = {400, 170}, .z = 10}, {&hud, &Hud::showMasterInfo});
  hud.redEnvelopeRainItem =
      button(hud.popupMenu, {.looks = "c329", .at = kScreenCentre, .z = 10}, {&hud, &Hud::menuHaveRedEnvelope});
  hud.masterInfoItem->setVisible(false);
  hud.redEnvelopeRainItem->setVisible(false);
}

}  // namespace

void askWhatWindowsNeed() {
  const int level = player::cityLevel();
  if (level >= 20) Packet_C2S_TechnologyLoad().send();
  if (level >= 80) refresh(Packet_C2S_LoadMedalInfo(), Packet_S2C_MedalInfo::kId);
  if (level >= 120) Packet_C2S_BosomFriendSysInfo().send();
  Answers::clear(Packet_S2C_BosomFriendSysInfo::kId);
  if (!G::isloadGenerals) Packet_C2S_AllGeneralInfo().send();
  if (!G::isloadFormationInfo) Packet_C2S_AllFormationInfo().send();
  refresh(Packet_C2S_MasterLoadAllInfo(), Packet_S2C_LoadMasterInfo::kId);
  Packet_C2S_MasterLoadExp().send();
  Packet_C2S_LoadSmeltInfo().send();
  forgetTeamBattleReward();
  Packet_C2S_CrossServerCorpsBattleReward::of(0).send();
  refresh(Packet_C2S_EnterInstance::of(0, player::lastStage()), Packet_S2C_InstanceInfo::kId);
  refresh(Packet_C2S_CityDefenseBattleLoadWeekCreditRank(), Packet_S2C_CityDefenseBattleShowCredit::kId);
}

void hud::forgetTeamBattleReward() {
  G::s_crossServerCorpsBattleReward = {};
  G::s_crossServerCorpsBattleReward.kind = -1;
}

CCGamePublicWidget::CCGamePublicWidget(bool inCity, bool reducedHud) : inCity(inCity), reducedHud(reducedHud) {
  add(MobilePhoneInfoLayer::create(), {400, 468});
  buildIcons(*this);
  askWhatIconsShow(*this);
  buildTopBar(*this);
  if (reducedHud) {
    iconMenu->setVisible(false);
    collapseIconsItem->setVisible(false);
  }
  toolBar = add(MainToolsBarBottom::create(MainToolsBarBottom::kInHud, true), {}, 2);
  noticeLayer = add(make<CCNoticeLayer>(false), {});
  Answers::clear(Packet_S2C_LargessBenifit::kId);
  addChild(make<CCPublicNoticeLayer>());
  if (!G::s_isTopWidgetShow) openTopMenu(false);
  buildPopups(*this);
  fitToScreen(this);

  schedule(&Hud::myListener, 0.5f);
  schedule(&Hud::rewardListener, 0.5f);
  myListener(0);
  rewardListener(0);
  askWhatWindowsNeed();
  schedule(&Hud::loadWifeInfos);
  schedule(&Hud::waitGolbaleRewardCallback);  // an earlier scene may have asked
}

void CCGamePublicWidget::openTopMenu(bool open) {
  G::s_isTopWidgetShow = open;
  collapseIconsItem->setVisible(open);
  expandIconsItem->setVisible(!open);
  iconMenu->setVisible(open);
}

void CCGamePublicWidget::menuHideTopMenuCallback(Object*) { openTopMenu(!G::s_isTopWidgetShow); }

void CCGamePublicWidget::openMenu() { toolBar->openMenu(); }

void CCGamePublicWidget::closeMenu() { toolBar->closeMenu(); }

void CCGamePublicWidget::updateMenuBar1() {
  if (toolBar->isOpen()) toolBar->updateMenuBar1();
}

}  // namespace city

// The HUD's buttons that fetch a feature's files first. The steps themselves stand in ui/entries.

#include "city/hud/hud.h"
#include "engine/director.h"
#include "protocol/city.h"
#include "protocol/cross_server_battle.h"
#include "protocol/general.h"
#include "protocol/requests/cross_server.h"
#include "state/globel_value.h"
#include "ui/entries/entries.h"
#include "ui/kit/asking.h"

namespace city {

using Hud = CCGamePublicWidget;

// clang-format off
void Hud::loadArenaRes(Object*)                { enter(Feature::Arena, this, {this, &Hud::enterArenaDialog}); }
// A button and its callback form a pair that must name the same feature: loadTavernRes enters
// Feature::Tavern and hands over enterTavernDialog, which passes Feature::Tavern on to afterFiles.
// A new button needs both halves, and its callback has to take (bool ok, int).
void Hud::loadCropsBattleGiftRes(Object*)      { enter(Feature::CorpsBattleGift, this, {this, &Hud::enterCropsBattleGiftDialog}); }
void Hud::loadTavernRes(Object*)               { enter(Feature::Tavern, this, {this, &Hud::enterTavernDialog}); }
void Hud::loadInvestmentRes(Object*)           { enter(Feature::Investment, this, {this, &Hud::getInvestmentConfig}); }
void Hud::menuHaveDailyActivityIcon(Object*)   { enter(Feature::DailyMission, this, {this, &Hud::enterDailyMissionIcon}); }
void Hud::menuRedEnvelope(Object*)             { enter(Feature::RedEnvelope, this, {this, &Hud::enterRedEnvelope}); }
void Hud::loadCrossPlunderRes(Object*)         { enter(Feature::CrossPlunder, this, {this, &Hud::enterCrossPlunder}); }
void Hud::loadMultiBattleRes(Object*)          { enter(Feature::MultiBattle, this, {this, &Hud::enterMultiBattle}); }
void Hud::loadCompetitionRes(Object*)          { enter(Feature::Competition, this, {this, &Hud::enterCompetition}); }
void Hud::loadAncientBattleRes(Object*)        { enter(Feature::AncientBattle, this, {this, &Hud::sendAncientBattleMsg}); }
void Hud::loadAncientCityRes(Object*)          { enter(Feature::AncientCity, this, {this, &Hud::sendAncientCityMsg}); }
void Hud::loadPlayerBackRes(Object*)           { enter(Feature::PlayerBack, this, {this, &Hud::enterPlayerBackDialog}); }
void Hud::loadRiderRes(Object*)                { enter(Feature::Rider, this, {this, &Hud::riderCallback}); }
void Hud::loadTravelRes(Object*)               { enter(Feature::Travel, this, {this, &Hud::travelCallback}); }
void Hud::menuFBDialogCallback(Object*)        { enter(Feature::CampaignOrChoice, this, {this, &Hud::menuFBResource}); }
void Hud::menuWarFight(Object*)                { enter(Feature::WorldWar, this, {this, &Hud::worldFightresCheck}); }
void Hud::menuDrawSevenRewardCallback(Object*) { enter(Feature::SevenDayDraw, this, {this, &Hud::enterDrwaSevenRewardResource}); }
void Hud::menuHomeCallback(Object*)            { enter(Feature::Home, this, {this, &Hud::homeresCheck}); }
// Politics goes straight to afterFiles with a fixed true instead of through enter, so no result of
// a fetch decides what follows. The tool bar's politics button does the same with a politicsRes of
// its own.
void Hud::menuPoliticsCallback(Object*)        { afterFiles(Feature::Politics, this, true, &Hud::politicsRes); }

void Hud::enterArenaDialog(bool ok, int)             { afterFiles(Feature::Arena, this, ok); }
void Hud::enterCropsBattleGiftDialog(bool ok, int)   { afterFiles(Feature::CorpsBattleGift, this, ok); }
void Hud::enterTavernDialog(bool ok, int)            { afterFiles(Feature::Tavern, this, ok); }
// A method given as the fourth argument adds one more step, which calls afterAnswer. Investment
// runs through loadInvestmentRes, getInvestmentConfig and enterInvestment, whereas Tavern ends
// with its call of afterFiles. The value of ok is passed on untested, so a failed fetch has to be
// dealt with in there.
void Hud::getInvestmentConfig(bool ok, int)          { afterFiles(Feature::Investment, this, ok, &Hud::enterInvestment); }
void Hud::enterDailyMissionIcon(bool ok, int)        { afterFiles(Feature::DailyMission, this, ok); }
void Hud::enterRedEnvelope(bool ok, int)             { afterFiles(Feature::RedEnvelope, this, ok); }
void Hud::enterCrossPlunder(bool ok, int)            { afterFiles(Feature::CrossPlunder, this, ok); }
void Hud::enterMultiBattle(bool ok, int)             { afterFiles(Feature::MultiBattle, this, ok); }
void Hud::enterCompetition(bool ok, int)             { afterFiles(Feature::Competition, this, ok); }
void Hud::sendAncientBattleMsg(bool ok, int)         { afterFiles(Feature::AncientBattle, this, ok, &Hud::ancientBattleCallBack); }
void Hud::sendAncientCityMsg(bool ok, int)           { afterFiles(Feature::AncientCity, this, ok, &Hud::ancientCityCallBack); }
void Hud::enterPlayerBackDialog(bool ok, int)        { afterFiles(Feature::PlayerBack, this, ok); }
void Hud::riderCallback(bool ok, int)                { afterFiles(Feature::Rider, this, ok, &Hud::riderSendCmdCallback); }
void Hud::travelCallback(bool ok, int)               { afterFiles(Feature::Travel, this, ok, &Hud::travelEnter); }
void Hud::worldFightresCheck(bool ok, int)           { afterFiles(Feature::WorldWar, this, ok); }
void Hud::enterDrwaSevenRewardResource(bool ok, int) { afterFiles(Feature::SevenDayDraw, this, ok); }
void Hud::homeresCheck(bool ok, int)                 { afterFiles(Feature::Home, this, ok); }
void Hud::cityBattleResource(bool ok, int)           { afterFiles(Feature::CityBattle, this, ok); }
void Hud::cityBattleFightResource(bool ok, int)      { afterFiles(Feature::CityBattleFight, this, ok, &Hud::waitReEnterCityBattle); }
void Hud::EnterWorldBossBattle(bool ok, int)         { afterFiles(Feature::WorldBoss, this, ok); }

// These last steps take the float of a scheduled method and don't use it. Each must name the same
// feature as the callback that handed it over, as CityBattleFight in both cityBattleFightResource
// and waitReEnterCityBattle.
void Hud::enterInvestment(float)       { afterAnswer(Feature::Investment, this); }
void Hud::ancientBattleCallBack(float) { afterAnswer(Feature::AncientBattle, this); }
void Hud::ancientCityCallBack(float)   { afterAnswer(Feature::AncientCity, this); }
void Hud::riderSendCmdCallback(float)  { afterAnswer(Feature::Rider, this); }
void Hud::travelEnter(float)           { afterAnswer(Feature::Travel, this); }
void Hud::politicsRes(float)           { afterAnswer(Feature::Politics, this); }
void Hud::waitReEnterCityBattle(float) { afterAnswer(Feature::CityBattleFight, this); }
// clang-format on

void Hud::menuFBResource(bool ok, int) {
  // Noted before afterFiles runs, because only the comparison afterwards tells whether that call
  // has set a change of scene going. If the next scene is still the same one, for whatever reason,
  // the folding below is skipped.
  const Scene* before = director().nextScene();
  afterFiles(Feature::CampaignOrChoice, this, ok);
  if (director().nextScene() == before) return;

  // The campaign map starts with its icons and its tool bar folded away.
  auto* hud = director().nextScene()->child<Hud>(kTag);
  // The HUD to fold is the one in the coming scene, and a scene without a HUD under kTag is left
  // as it is.
  if (!hud) return;
  // The flag must be set before the call that follows. The tool bar's goToCity makes the same call
  // after setting it to false, and there the icons end up unfolded.
  GlobelValue::s_isTopWidgetShow = true;
  hud->menuHideTopMenuCallback();
  hud->closeMenu();
}

// Leaves the cross-server battle and attends it again, in that order. When ok is false neither
// message goes out.
void Hud::csBattleFightResource(bool ok, int) {
  if (!ok) return;
  Protocol::Packet_C2S_CrossServerBattleLeave().send();
  // Answers stay raised until they are cleared, so both are lowered before the new request.
  // Otherwise one left from the earlier attendance could pass for a result of this one.
  Answers::clear(Protocol::Packet_S2C_DraftRes::kId);
  Answers::clear(Protocol::Packet_S2C_UpdateGeneralInfo::kId);
  ask(this, Protocol::Packet_C2S_CrossServerBattleAttend(), &Hud::waitAttendResponseAgain, {.layer = true});
}

void Hud::menuNineYearResource(bool ok, int) {
  // Unlike the callbacks above, this one tests the result itself through loaded, and the activity
  // changes only if that returns true.
  if (loaded(this, ok, Fail::Say)) changeActivityNine();
}

}  // namespace city

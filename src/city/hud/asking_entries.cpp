// The HUD's entries that ask a server first and go by its answer.

#include <json/value.h>

#include "city/hud/hang_up_panel.h"
#include "city/hud/parts.h"
#include "config/xml_data.h"
#include "net/web/game_http.h"
#include "net/web/transfer.h"
#include "platform/settings.h"
#include "platform/utf8.h"
#include "protocol/activity_kinds.h"
#include "protocol/activity_schedule.h"
#include "protocol/city.h"
#include "protocol/cross_server_battle.h"
#include "protocol/general.h"
#include "protocol/master.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/cross_server.h"
#include "protocol/requests/player.h"
#include "protocol/requests/sea.h"
#include "protocol/sea_aggression.h"
#include "state/user_data.h"
#include "ui/kit/web_asking.h"
#include "ui/kit/with_files.h"
#include "ui/sys_tools.h"

using namespace Protocol;

namespace city {

using namespace hud;

namespace {

constexpr HudWindow kCrossBattle{"CSBattleEnterScene"_door};
constexpr HudTab kTalentPages[] = {{64}, {65}, {66}, {67}};

constexpr int kNoticeZ = 55;

Files crossBattleFiles() {
  Files files{{"UI/a/a508.png", "UI/a/a509.png", "UI/b38.png", "UI/b40.png", "UI/xx3.png", "UI/xx4.png"}};
  for (const std::string& sheet : crossBattleSheets()) files.list.push_back(sheet.substr(0, sheet.rfind('.')) + "*");
  files.list.push_back("Image/CrossBattle/GZSmallBgPic*");
  return files;
}

// Tells the player if not.
bool admittedToCrossBattle() {
  const int result = G::s_csAttendResponse.ret;
  if (result != 0) notice(result == 2 ? "cs.battle.text49" : "cs.battle.text18", kNoticeZ);
  return result == 0;
}

}  // namespace

std::vector<std::string> hud::crossBattleSheets() {
  Files sheets{{"Image/CityBattle/GZ{001..009}.plist", "Image/CityBattle/citybattle_zd.plist"}};
  for (const char* name : {"armyRun", "gateArrow", "ship", "taskGood", "observe", "skillTX"}) {
    sheets.list.push_back(strf("Image/CrossBattle/%s.plist", name));
  }
  return sheets.paths();
}

void CCGamePublicWidget::menuGZCallback(Object*) {
  if (player::cityLevel() < 100) {
    notice("cs.battle.text0_1", kNoticeZ);
    return;
  }
  Answers::clear(Packet_S2C_DraftRes::kId);
  Answers::clear(Packet_S2C_UpdateGeneralInfo::kId);
  ask(this, Packet_C2S_CrossServerBattleAttend(), &Hud::waitAttendResponse, {.layer = true});
}

void CCGamePublicWidget::waitAttendResponse(float) {
  if (!answered(this, Packet_S2C_CrossServerBattleAttendResponse::kId, &Hud::waitAttendResponse)) return;
  Answers::clear(Packet_S2C_DraftRes::kId);
  Answers::clear(Packet_S2C_UpdateGeneralInfo::kId);
  if (admittedToCrossBattle()) withFiles(this, crossBattleFiles(), &Hud::csBattleFightResource);
}

void CCGamePublicWidget::waitAttendResponseAgain(float) {
  if (!answered(this, Packet_S2C_CrossServerBattleAttendResponse::kId, &Hud::waitAttendResponseAgain) ||
      !admittedToCrossBattle())
    return;
  G::s_isChangeMap = G::s_isFirstLoadTask = true;
  for (const std::string& sheet : crossBattleSheets()) frames::loadSheet(sheet);
  go(kCrossBattle.name, {.fade = 0, .open = {.p = jsonOf({{"fieldId", G::s_csAttendResponse.mapId}})}});
}

void CCGamePublicWidget::menuKjhdCallback(Object*) { ask(this, Packet_C2S_SeaAggressionHangUpInfo(), &Hud::waitKjhd); }

void CCGamePublicWidget::waitKjhd(float) {
  if (!answered(this, Packet_S2C_SeaAggressionHangUpInfo::kId, &Hud::waitKjhd)) return;
  logDebug("GlobelValue::hangUpInfo.pirate_aggression_state=%d", G::hangUpInfo.hangUp);
  if (G::hangUpInfo.hangUp != 0) {
    notice("kjhd.text11", kNoticeZ);
  } else if (runningScene()) {
    runningScene()->addChild(make<KjhdLayer>(), 100);
  }
}

void CCGamePublicWidget::showMasterInfo(Object*) {
  ask(this, Packet_C2S_MasterLoadAllInfo(), &Hud::waitloadMasterInfos);
}

void CCGamePublicWidget::waitloadMasterInfos(float) {
  if (!answered(this, Packet_S2C_LoadMasterInfo::kId, &Hud::waitloadMasterInfos)) return;
  const auto& master = G::s_loadMasterInfo;
  const std::array points{master.attackPoints, master.defensePoints, master.economyPoints, master.universalPoints};
  const auto first = std::find_if(points.begin(), points.end(), [](u16 left) { return i16(left) > 0; });
  kTalentPages[first == points.end() ? 0 : first - points.begin()].open();
  masterInfoItem->setVisible(false);
}

void CCGamePublicWidget::sendGetDiscountActivityInfoPackage() {
  ask<Packet_TEMP_ActivityInfo>(this, Packet_C2S_ActivityInfo::of(ActivityKind::kDiscounts),
                                &Hud::waitGetDiscountActivityInfoPackage);
  G::s_isGetDiscountInfo = true;
}

void CCGamePublicWidget::waitGetDiscountActivityInfoPackage(float) {
  // Every activity's content comes under this id, and at login many come in a row.
  if (G::activityInfo.activityType != ActivityKind::kDiscounts) return;
  if (!answered(this, Packet_TEMP_ActivityInfo::kId, &Hud::waitGetDiscountActivityInfoPackage)) return;
  G::s_isGetDiscountInfo = true;
  logDebug("infoThings=%s", G::activityInfo.content.c_str());
  const Json::Value discounts = parseJson(G::activityInfo.content);
  if (!discounts.isObject()) return;
  for (const std::string& id : discounts.getMemberNames()) {
    if (discounts[id].isInt()) G::s_activityIdAndDiscount[config::toInt(id)] = {true, discounts[id].asInt()};
  }
}

void CCGamePublicWidget::gotoQuestionnare(Object*) {
  G::s_isGetQuestionnareOpen = 0;
  const auto request = [] { return CCGameHttp::sharedGameHttp()->getPelmar_Questionnare(GameUserData::s_pelmarId); };
  askWeb(this, request, &Hud::waitQuestionnare);
}

void CCGamePublicWidget::waitQuestionnare(float) {
  constexpr size_t kLongestAddress = 299;
  if (G::s_isGetQuestionnareOpen != 1) return;
  G::s_isGetQuestionnareOpen = 0;
  unschedule(&Hud::waitQuestionnare);
  if (G::s_isQuestionnareOpen != 1) return questionnaireItem->setVisible(false);
  const std::string address = settings::text("hud.questionnaireHost") +
                              "/zad/zhuanti/wjdt/mobile.html?uid=" + web::escapeValue(GameUserData::s_pelmarId);
  CCGameSysTools::toPay(std::string(utf8::cutToBytes(address, kLongestAddress)));
}

}  // namespace city

/*
 * Builds the fields of a forum post about a battle and runs the two dialogs that share one. The
 * first dialog hands the post to CCGameHttp, then polls a static flag there until the request is
 * over, and closes itself. On closing it turns the touches of the result dialog's menu back on.
 * The second dialog maps a button's tag either to the result dialog's own chat handling or to a
 * link that is passed to the Java side. Both read the report through a pointer they don't own, so
 * it must outlive them.
 */
#include "battle/controls/share_dialogs.h"

#include <json/json.h>

#include "battle/controls/result_dialog.h"
#include "battle/report/personal_report.h"
#include "net/my_thread.h"
#include "net/web/game_http.h"
#include "platform/java_tools.h"
#include "protocol/master.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/kit/kit.h"
#include "ui/widgets/text_input.h"

namespace battle {
namespace {

// The skill from the configuration wins. Where that is 0, the bits of generalId above the lowest
// 16 are used instead: 458755 is 7 * 65536 + 3, so it gives skill 7.
Json::Value generalJson(const GeneralInfo& general) {
  const XmlRecord record = CCDataTools::getGeneralInfo(general.configId());
  const int skill = record.integer("skillId");
  return jsonOf({{"generalId", general.configId()},
                 {"lvl", general.level},
                 {"skill", skill ? skill : int(general.generalId >> 16)},
                 {"skillLvl", general.skillLevel},
                 {"pos", general.position},
                 {"maxSoldierNum", general.maxSoldiers},
                 {"iconPath", record.text("icon")}});
}

std::string lineUpText(const PersonalBattleData& report) {
  const auto& head = GlobelValue::s_sendMasterImg;
  Json::Value lineUp = jsonOf({{"generalInfo", Json::arrayValue},
                               {"headImgId", head.headId},
                               {"headImgType", head.headType},
                               {"serverName", MyThread::SERVER_NAME},
                               {"username", player::name()},
                               {"reporturl", "http://" + MyThread::REPORT_SEA_IP}});
  // The array was created with the object, so a report without attacking generals still sends an
  // empty list and not a missing key.
  for (const GeneralInfo& general : report.attackerGenerals) lineUp["generalInfo"].append(generalJson(general));
  // Without a portrait record the iconPath key is left out altogether.
  if (XmlRecord portrait = CCDataTools::getMasterHead(head.headType, head.headId))
    lineUp["iconPath"] = portrait.text("icon");

  // An empty indentation puts the JSON on one line, and emitUTF8 keeps names in other scripts as
  // they are instead of turning them into escapes.
  Json::StreamWriterBuilder compact;
  compact["indentation"] = "";
  compact["emitUTF8"] = true;
  std::string text = Json::writeString(compact, lineUp);
  // It goes into the query as it is, so the signs that have a meaning there are written as JSON escapes.
  for (char sign : {'&', '#', '%', '+'}) TextTools::replaceStr(text, std::string(1, sign), strf("\\u%04x", sign));
  return text;
}

}  // namespace

std::map<std::string, std::string> forumPost(const PersonalBattleData& report, const std::string& message) {
  using std::to_string;
  // Names, formation, rounds and grade come from the report, while level, country and power are
  // read from the player at this moment. The subject joins country, player and opponent with
  // nothing between them.
  return {
      {"subject", CCDataTools::getCountryType(player::country()) + player::name() + report.defenderName},
      {"name", report.defenderName},
      {"serverid", MyThread::SERVER_ID},
      {"formation", to_string(report.attackerFormation)},
      {"level", to_string(player::cityLevel())},
      {"country", to_string(player::country())},
      {"playformation", lineUpText(report)},
      {"sword", to_string(player::power())},
      {"attack", to_string(report.hasRoundMarks)},
      {"swordscore", config::types("BattleRank").byIdent(report.grade).text("name")},
      {"attackhh", to_string(report.roundCount)},
      {"warid", report.reportId},
      {"warurl", "http://" + MyThread::REPORT_IP + "/?bid=" + report.reportId},
      {"npcid", to_string(report.npcId)},
      {"countryid", to_string(player::country())},
      {"message", message},
  };
}

BattleShareDialog::BattleShareDialog(PersonalBattleData* report) : report(report) {
  Sprite* background = picture(this, "UI/a/share_bg.png", {400, 215});
  picture(background, "UI/a/share_11.png", {90, 263});
  textBlock(background, "battle.label.jiebao", {285, 250}, 18, kWhite, {288});

  Sprite* paper = picture(background, "UI/a/share_111.jpg", {234, 135});
  auto* input = paper->add(make<TextFieldTTFDefaultTest>(18, ""), {});
  input->setTextCount(30);
  input->place({10, 100}, kTopLeft, {20, 10, 300, 60});
  // The inner field is kept because its text is read when the player presses share, not before.
  messageField = input->field();
  messageField->setColour({250, 170, 40});

  Menu* menu = addMenuTo<Menu>(this);
  shareButton = button(menu, {"c47", "battle.menuitem.share", {340, 70}, kNoTag, 16, kWhite, 1},
                       {this, &BattleShareDialog::menuShareCallback});
  backButton = button(menu, {"c47", "battle.menuitem.back", {460, 70}, kNoTag, 16, kWhite, 1},
                      {this, &BattleShareDialog::menuExitCallback});
}

// When the request isn't accepted, nothing changes: the button stays usable and no polling starts,
// so the player can press it again.
void BattleShareDialog::menuShareCallback(Object*) {
  if (!CCGameHttp::sharedGameHttp()->getbattleShare(forumPost(*report, messageField->text()))) return;
  // A battle is posted once.
  shareButton->setEnabled(false);
  // The result dialog may have no share item, as the pointer starts out null, so both are tested.
  if (auto* result = ancestor<BattleResultDialog>(); result && result->shareItem) result->shareItem->setEnabled(false);
  schedule(&BattleShareDialog::waitReportShare);
}

// Polls the flag that ends the request. The polling stops before the toast, so the message and the
// closing happen once.
void BattleShareDialog::waitReportShare(float) {
  if (!CCGameHttp::getbattleShareEnd) return;
  unschedule(&BattleShareDialog::waitReportShare);
  toast("report.over", "0x33cc00");
  menuExitCallback(nullptr);
}

// Looks for the result dialog before leaving the tree, since the way up to it is gone after the
// removal. The sender isn't used, which lets waitReportShare pass null.
void BattleShareDialog::menuExitCallback(Object*) {
  if (auto* result = ancestor<BattleResultDialog>()) result->menu->setTouchEnabled(true);
  removeFromParent();
}

BattleShareDialogNew::BattleShareDialogNew(PersonalBattleData* report, BattleResultDialog* opener)
    : report(report), resultDialog(opener) {
  // The index in this table is also the button's tag, the end of its text key and, added to 75,
  // the end of its picture's name: target 6 gives c481 and battle.share.type6. A change of order
  // therefore changes what the Java side is told.
  constexpr Vec kTargets[] = {{45, 210}, {110, 210}, {44, 140}, {107, 140}, {170, 140}, {233, 140}, {296, 140}};
  picture(this, "UI/a/a1233.png", {10, 85}, kBottomLeft);
  Menu* menu = addMenuTo<Menu>(this);
  for (int target = 0; target < std::ssize(kTargets); ++target) {
    const std::string looks = strf("c4%d", 75 + target);
    MenuItem* item = button(menu, {.looks = looks, .at = kTargets[target], .tag = target, .z = 1},
                            {this, &BattleShareDialogNew::menuCallback});
    label(item, gameText(strf("battle.share.type%d", target)), {item->width() / 2, 0}, 14, {255, 255, 176});
  }
}

void BattleShareDialogNew::menuCallback(Object* sender) {
  constexpr int kChatTarget = 1;
  const auto* item = dynamic_cast<Node*>(sender);
  if (!item) return;
  // The chat needs no link, so the result dialog handles it with the same sender.
  if (item->tag() == kChatTarget) return resultDialog->reportItemCallback(sender);
  // Cuts the port off: host:8080 becomes host. Without a colon, find returns npos and substr keeps
  // the whole string.
  const std::string host = MyThread::REPORT_SEA_IP.substr(0, MyThread::REPORT_SEA_IP.find(':'));
  JavaTools::setInfo("battleShare",
                     strf("%d|http://%s/h5/?bid=%s", item->tag(), host.c_str(), report->reportId.c_str()));
}

}  // namespace battle

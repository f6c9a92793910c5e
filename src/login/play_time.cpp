/*
 * Decides whether a minor may go on playing, and shows the dialog that ends the game if not. The
 * hour reported by the server and the result of the real-name check lead to the night rule, while
 * a role's play time leads to the daily limit. Play time is kept in device storage as a JSON
 * object of seconds by role, which starts anew when the day number changes.
 */
#include "login/play_time.h"

#include <json/writer.h>

#include "config/xml_data.h"
#include "net/cmd_manager.h"
#include "net/web/results.h"
#include "platform/java_tools.h"
#include "protocol/requests/account.h"
#include "state/events.h"
#include "state/user_data.h"
#include "ui/kit/countdown.h"
#include "ui/kit/kit.h"
#include "ui/kit/rules.h"

namespace login {
namespace {

constexpr int kOldestMinor = 17, kFirstHour = 8, kLastHour = 21;
constexpr int kSecondsADay = 86400;
constexpr char kDayKey[] = "LastLoginTime";
constexpr char kRecordKey[] = "";  // devices hold their record under the empty key
constexpr int kDialogPriority = -90;

const UserAuthInfo& person() { return WebResults::m_authInfo; }

// A person is exempt when the check succeeded and xzflag is 0, or when the age is 18 or more. A
// flag of 0 without a successful check doesn't count.
bool exempt() { return (person().xzflag == 0 && WebResults::s_checkAuthenticationSuc) || person().age > kOldestMinor; }

int allowedMinutes() { return person().isholiday ? 180 : 90; }

// Seconds by role, as texts.
Json::Value todaysRecord() {
  // Whole days of server time: 86399 seconds give day 0 and 86400 give day 1. A stored day that
  // differs from this one drops the record.
  const std::string today = std::to_string(now(Clock::Server) / kSecondsADay);
  if (JavaTools::jniGetStrValue(kDayKey) != today) {
    JavaTools::jniSetStrValue(kDayKey, today);
    JavaTools::jniRemoveStrValue(kRecordKey);
  }
  const Json::Value record = parseJson(JavaTools::jniGetStrValue(kRecordKey));
  // Missing or broken text gives an empty object, which setRolePlayTime() can index by role.
  // JsonCpp refuses such an index on arrays, strings and numbers.
  return record.isObject() ? record : Json::objectValue;
}

std::string compact(const Json::Value& value) {
  Json::StreamWriterBuilder writer;
  writer["indentation"] = "";
  return Json::writeString(writer, value);
}

std::string messageOf(int kind) {
  // Tips held in m_authInfo come before the built-in texts. A night message without tips1 falls
  // through to the last line, which picks the text by number: kind 4 gives certification.tip4.
  if (kind == GameTimeLimit::kNight && !person().tips1.empty()) return person().tips1;
  if (kind == GameTimeLimit::kDailyLimit) {
    return person().tips2.empty() ? gameText("certification.tip2", allowedMinutes()) : person().tips2;
  }
  return gameText(strf("certification.tip%d", kind));
}

// The initialiser is there for its side effect of hooking up the hour and play-time reports; the
// value itself isn't read.
[[maybe_unused]] const bool kListensToTheServer = [] {
  CCCmdManager::onServerHour = GameTimeLimit::limitTime1;
  notifications::observe(events::kRolePlayTime, Callback<Object*>::unowned([](Object* seconds) {
                           GameTimeLimit::setRolePlayTime(events::payload<u32>(seconds));
                         }));
  return true;
}();

const Door kDoor = door(
    "GameTimeLimitDialog",
    [](const Open& open) -> Node* {
      return GameTimeLimitDialog::addToScene(jsonInt(open.p, "kind"), dynamic_cast<Scene*>(open.opener));
    },
    R"({"kind": 4})");

}  // namespace

void GameTimeLimit::limitTime1(int hour) {
  // Hours 8 to 21 are allowed, both included, so play lasts until 21:59 and hour 22 is refused.
  if (!exempt() && (hour < kFirstHour || hour > kLastHour)) GameTimeLimitDialog::addToScene(kNight);
}

void GameTimeLimit::limitTime() {
  if (!exempt() && person().isendtime == 1) GameTimeLimitDialog::addToScene(kNight);
}

void GameTimeLimit::setRolePlayTime(u32 seconds) {
  logDebug("setRolePlayTime %d", int(seconds));
  Json::Value record = todaysRecord();
  if (!GameUserData::s_loginname.empty()) {
    // Replaces the role's earlier figure instead of adding to it, so repeated reports don't count
    // twice.
    record[GameUserData::s_serverInfo.id() + GameUserData::s_loginname] = std::to_string(seconds);
  }
  i64 played = 0;
  for (const Json::Value& ofRole : record) played = cappedSum(played, config::toInt64(textIn(ofRole)));
  // Two roles with 3000 and 2400 seconds make 5400, which already meets a limit of 90 minutes.
  if (played >= allowedMinutes() * 60) {
    isTimeLimit = true;
    Protocol::Packet_C2S_LOGOUT().send();
    GameTimeLimitDialog::addToScene(kDailyLimit);
  }
  // Written after a reached limit as well, so a later report for another role still counts this
  // one.
  JavaTools::jniSetStrValue(kRecordKey, compact(record));
}

void GameTimeLimit::onComfirm() { director().end(); }

GameTimeLimitDialog* GameTimeLimitDialog::addToScene(int kind, Node* scene) {
  if (!scene) scene = runningScene();
  if (!scene) return nullptr;
  // A dialog already up keeps its own kind and message, and the new kind is dropped.
  if (scene->childByTag(kTag)) return scene->child<GameTimeLimitDialog>(kTag);
  auto* dialog = make<GameTimeLimitDialog>(kind);
  dialog->initUI();
  scene->addChild(dialog, kTag, kTag);
  return dialog;
}

void GameTimeLimitDialog::initUI() {
  addFrame({.back = "UI/a/a1273.png", .touch = kDialogPriority, .close = nullptr});
  const Vec middle = background->contentSize().centre();
  textBlock(background, messageOf(m_kind), middle + Vec{0, 20}, 16, {184, 255, 227}, {400});
  button(addMenuTo<MyMenuHighProperty>(background), {.looks = "c47", .text = "comfirm", .at = {middle.x, 50}, .z = 1},
         {this, &GameTimeLimitDialog::ItemMenuCallback});
}

void GameTimeLimitDialog::ItemMenuCallback(Object*) {
  const bool outOfTime = m_kind == GameTimeLimit::kNight || m_kind == GameTimeLimit::kDailyLimit;
  outOfTime ? director().end() : removeFromParent();
}

}  // namespace login

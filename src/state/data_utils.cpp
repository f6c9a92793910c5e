#include "state/data_utils.h"

#include "config/lookups/type_lookups.h"
#include "config/texts.h"
#include "platform/clock.h"
#include "platform/log.h"
#include "platform/settings.h"
#include "platform/utf8.h"
#include "protocol/chat.h"
#include "protocol/requests/chat.h"
#include "state/chat_lines.h"
#include "state/containers.h"
#include "state/contest_status.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "state/report_hosts.h"

namespace {

constexpr i64 kMinute = 60;
constexpr i64 kHour = 60 * kMinute;
constexpr i64 kDay = 24 * kHour;

// Records of the table of limits.
constexpr int kStrideExperience = 11;
constexpr int kStrideMerit = 12;
constexpr int kLevelExperience = 13;

// Kinds of chat content.
constexpr u16 kArenaReport = 27;
constexpr u16 kTitledReport = 28;

// How many of the ascending thresholds the value has reached.
int stepsReached(int value, std::initializer_list<int> thresholds) {
  return static_cast<int>(std::upper_bound(thresholds.begin(), thresholds.end(), value) - thresholds.begin());
}

std::string reportUrl(const std::string& host, const std::string& reportId) {
  return "http://" + host + "/BattleReport/" + reportId;
}

// An arena battle has two reports, and the link names both.
std::string arenaReportLinks(const std::string& reportId) {
  const auto& pairs = GlobelValue::s_athleticsReportIdMap;
  const std::string otherId = pairs.contains(reportId) ? pairs.at(reportId) : "";
  if (GlobelValue::s_athleticsStatus.isLocal()) return "/" + otherId + ",/" + reportId;
  const std::string host = GlobelValue::s_athleticsStatus.getMasterServer() + ":" + settings::text("link.report_port");
  return reportUrl(host, otherId) + "," + reportUrl(host, reportId);
}

void addLine(u8 channel, u16 kind, const std::string& sender, const std::string& text) {
  if (holds(GlobelValue::disabledChatTypes, channel)) return;
  auto line = chat::makeLine(channel, kind, text);
  line.senderName = sender;
  chat::pushChat(line);
}

}  // namespace

std::string CCDataUitls::convertReportIdToStr(i64 reportId) {
  const auto byte = [&](int n) { return static_cast<int>(reportId >> 8 * n & 0xff); };
  return strf("%02d%02x%02d%02d%02d%02d%d", byte(7), byte(6), byte(5), byte(4), byte(3), byte(2),
              byte(1) * 256 + byte(0));
}

std::string CCDataUitls::getTimeYearStr(i64 time) {
  const std::tm at = clocks::local(time);
  return strf("%d-%d-%d %02d:%02d", at.tm_year + 1900, at.tm_mon + 1, at.tm_mday, at.tm_hour, at.tm_min);
}

std::string CCDataUitls::getTimeDayStr(i64 seconds) {
  const auto part = [](i64 amount, const char* unit) { return std::to_string(amount) + gameText(unit); };
  return part(seconds / kDay, "dialog.activity.activityleft.day") +
         part(seconds % kDay / kHour, "dialog.activity.activityleft.hour") +
         part(seconds % kHour / kMinute, "dialog.activity.activityleft.minute") +
         part(seconds % kMinute, "dialog.activity.activityleft.second");
}

std::string CCDataUitls::getTimeHourStr(i64 seconds, bool withSeconds) {
  const int hours = seconds / kHour, minutes = seconds % kHour / kMinute;
  return withSeconds ? strf("%02d:%02d:%02d", hours, minutes, int(seconds % kMinute))
                     : strf("%02d:%02d", hours, minutes);
}

std::string CCDataUitls::getTimeMiniteStr(i64 seconds) {
  return strf("%02d:%02d", int(seconds / kMinute), int(seconds % kMinute));
}

i64 CCDataUitls::getTimeStampByDay(int year, int month, int day, int hour, int minute, int second) {
  std::tm at{second, minute, hour, day, month, year};
  at.tm_isdst = -1;
  return std::mktime(&at);
}

i64 CCDataUitls::getGeneralLvlUpExp(int level) {
  return i64{level} * level * TypeLookups::GetMaxLimitBase(kLevelExperience);
}

i64 CCDataUitls::StrideNeedExploit(int n) { return i64{n} * TypeLookups::GetMaxLimitBase(kStrideMerit); }

i64 CCDataUitls::StrideGainExperience(int n) { return i64{n} * TypeLookups::GetMaxLimitBase(kStrideExperience); }

i64 CCDataUitls::getMaxCoin1(i64 level) {
  level = std::min<i64>(level, 10'000);  // far above any real one; a fourth power follows
  if (level <= 100) return 700'000 * level + 30'000'000;
  if (level <= 130) return 3'000'000 * level - 200'000'000;
  if (level <= 150) return 15'500'000 * level - 1'825'000'000;
  const i64 square = level * level;
  return 2 * (level - 750) * square * level + 485'000 * square - 45'000'000 * level + 387'500'000;
}

i64 CCDataUitls::getMaxCoin(int level) {
  const bool harbour = player::hasBuilding(player::kHarbour);
  return getMaxCoin1(level) + (harbour ? getMaxCoin1(player::buildingLevel(player::kHarbour)) : 0);
}

i64 CCDataUitls::getMaxFood(int level) {
  if (level <= 100) return (level + 25) * i64{160'000};
  const i64 counted = level + (level > 130 ? player::buildingLevel(player::kHarbour) : 0);
  return (level <= 200 ? 200 * counted - 18'000 : 300 * counted - 38'000) * 10'000;
}

i64 CCDataUitls::getMaxArmyCount(int level) { return 225'000 * (i64{level} + 1); }

int CCDataUitls::getEnlargeStoreCost(int n) { return static_cast<int>(std::min<i64>(5 * i64{n} - 45, 50)); }

int CCDataUitls::getOrderCost(i64 boughtToday) {
  constexpr i64 kOrdersPerStep = 3, kPriceStep = 50, kHighestPrice = 500;
  return static_cast<int>(std::min((boughtToday + kOrdersPerStep - 1) / kOrdersPerStep * kPriceStep, kHighestPrice));
}

int CCDataUitls::getRecruitNums(int prestige) {
  return stepsReached(prestige, {-1, -1, 0, 100, 12'000, 36'000, 90'000, 300'000, 480'000, 640'000});
}

int CCDataUitls::getVassalNums(int prestige) { return stepsReached(prestige, {0, 3000, 28'000, 120'000, 360'000}); }

int CCDataUitls::getFieldNums(int prestige) { return stepsReached(prestige, {0, 68'000}); }

int CCDataUitls::getOreNums(int prestige) { return stepsReached(prestige, {0, 180'000}); }

int CCDataUitls::getVipBuildTeamNum(int vip) { return stepsReached(vip, {0, 0, 0, 1, 3, 5, 7, 9}); }

int CCDataUitls::killCDGold(int cdType, int seconds) {
  const i64 secondsPerGold = kMinute * std::max(1, TypeLookups::GetCDGoldInfo(cdType).integer("value"));
  return static_cast<int>(seconds / secondsPerGold + (seconds % secondsPerGold != 0));
}

void CCDataUitls::addSystemChatMsg(const std::string& text) { addLine(chat::kSystem, chat::kPlainText, "", text); }

void CCDataUitls::addAthleticsChatMsg(const Protocol::AthleticsBattleResult& result) {
  const std::string text = strf("/%s,/%s,%s,%s,%d", convertReportIdToStr(result.challengeReport).c_str(),
                                convertReportIdToStr(result.personalReport).c_str(), result.attackerName.c_str(),
                                result.defenderName.c_str(), result.place);
  logDebug("addAthleticsChatMsg content = %s", text.c_str());
  addLine(chat::kAll, kArenaReport, "top3", text);
}

void CCDataUitls::addSelfBattleReport(int, int kind, const std::string& reportId, const std::string& name1,
                                      const std::string& name2) {
  if (reportId.empty() || name1.empty() || name2.empty()) return;
  addLine(chat::kArea, kind, player::name(),
          strf("http://%s/BattleReport/%s,%s,%s", ReportHosts::SERVER_IP_STR.c_str(), reportId.c_str(), name1.c_str(),
               name2.c_str()));
}

void CCDataUitls::sendReportChat(int channel, int kind, const std::string& reportId, std::string name1,
                                 std::string name2) {
  for (std::string* name : {&name1, &name2}) {
    if (name->empty()) *name = gameText("chat.no_athletics_general");
    if (kind == kTitledReport) *name += gameText("dialog.pvp.text19");
  }
  const bool arena = GlobelValue::s_isAthleticsReportSending;
  const std::string link = arena ? arenaReportLinks(reportId) : reportUrl(ReportHosts::REPORT_SEA_IP, reportId);

  Protocol::Packet_C2S_ChatMsg request;
  request.channel = channel;
  request.content = {
      {arena ? kArenaReport : u16(kind),
       std::string(utf8::cutToBytes(link + "," + name1 + "," + name2, decltype(Protocol::ChatContent::text)::kRoom))}};
  request.send();
}

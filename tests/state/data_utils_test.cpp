#include "state/data_utils.h"

#include "net/my_thread.h"
#include "protocol/account.h"
#include "protocol/chat.h"
#include "protocol/requests/chat.h"
#include "state/contest_status.h"
#include "support/own_city.h"
#include "support/robot_link.h"
#include "support/tables.h"

using namespace Protocol;
using G = GlobelValue;
using U = CCDataUitls;

namespace {

TEST(DataUtils, WritesTimesAndReportIds) {
  for (const char* unit : {"day", "hour", "minute", "second"})
    tables::putText(std::string("dialog.activity.activityleft.") + unit, std::string(1, *unit));
  EXPECT_EQ(U::getTimeDayStr(90061), "1d1h1m1s");
  EXPECT_EQ(U::getTimeDayStr(59), "0d0h0m59s");
  EXPECT_EQ(U::getTimeHourStr(90061, true), "25:01:01");
  EXPECT_EQ(U::getTimeHourStr(90061, false), "25:01");
  EXPECT_EQ(U::getTimeMiniteStr(3605), "60:05");
  EXPECT_EQ(U::getTimeYearStr(U::getTimeStampByDay(124, 2, 9, 8, 5, 0)), "2024-3-9 08:05");
  EXPECT_EQ(U::convertReportIdToStr(i64(0xc8'0b'01'02'03'ff'01'02)), "2000b010203255258");
}

TEST(DataUtils, CapsGrowWithCityAndHarbour) {
  for (auto [level, cap] : {std::pair{100, 100'000'000}, {130, 190'000'000}, {150, 500'000'000}, {151, 526'329'702}})
    EXPECT_EQ(U::getMaxCoin(level), cap) << level;
  EXPECT_GT(U::getMaxCoin(std::numeric_limits<u16>::max()), U::getMaxCoin(1000));
  EXPECT_EQ(U::getMaxFood(201), 223'000'000);
  setBuildingLevel(21, 100);
  EXPECT_EQ(U::getMaxCoin(100), 200'000'000);
  for (auto [level, cap] : {std::pair{100, 20'000'000}, {130, 80'000'000}, {131, 282'000'000}, {201, 523'000'000}})
    EXPECT_EQ(U::getMaxFood(level), cap) << level;
}

TEST(DataUtils, StepsChangeAtTheirThresholds) {
  const std::tuple<int (*)(int), int, int> cases[] = {
      {U::getRecruitNums, -2, 0},      {U::getRecruitNums, -1, 2},       {U::getRecruitNums, 99, 3},
      {U::getRecruitNums, 100, 4},     {U::getRecruitNums, 640'000, 10}, {U::getVassalNums, -1, 0},
      {U::getVassalNums, 2999, 1},     {U::getVassalNums, 360'000, 5},   {U::getFieldNums, 67'999, 1},
      {U::getOreNums, 180'000, 2},     {U::getVipBuildTeamNum, -1, 0},   {U::getVipBuildTeamNum, 0, 3},
      {U::getVipBuildTeamNum, 2, 4},   {U::getVipBuildTeamNum, 3, 5},    {U::getVipBuildTeamNum, 11, 8},
      {U::getEnlargeStoreCost, 10, 5}, {U::getEnlargeStoreCost, 20, 50}};
  for (auto [steps, value, expected] : cases) EXPECT_EQ(steps(value), expected) << value;
}

TEST(DataUtils, EveryStartedBlockOfAWaitCostsOneGold) {
  tables::put(XML_NAME::Types, R"(<Types><CDGold><Type ident="1" value="2"/></CDGold></Types>)");
  for (auto [seconds, gold] : {std::pair{0, 0}, {1, 1}, {120, 1}, {121, 2}}) EXPECT_EQ(U::killCDGold(1, seconds), gold);
  EXPECT_EQ(U::killCDGold(99, 61), 2);
}

TEST(DataUtils, AnnouncesReportsInTheOwnChat) {
  AthleticsBattleResult result;
  result.personalReport = 1;
  result.challengeReport = 2;
  result.attackerName = "Liu%s";
  result.defenderName = "Cao";
  result.place = 3;
  U::addAthleticsChatMsg(result);
  EXPECT_EQ(G::chatMsg.content.text, "/0000000000002,/0000000000001,Liu%s,Cao,3");
  EXPECT_EQ(G::chatMsg.senderName, "top3");
  EXPECT_EQ(G::chatMsg.content.contentType, 27);

  MyThread::SERVER_IP_STR = "game";
  U::addSelfBattleReport(0, 5, "77", "Liu", "");
  U::addSelfBattleReport(0, 5, "77", "Liu", "Cao");
  EXPECT_EQ(G::chatMsgs.size(), 2u);
  EXPECT_EQ(G::chatMsg.channel, 4);
  EXPECT_EQ(G::chatMsg.content.text, "http://game/BattleReport/77,Liu,Cao");
  EXPECT_TRUE(G::s2c_msg[2132] && G::newChatMsg);
}

TEST(DataUtils, SharesALinkToWhereTheReportLies) {
  RobotLink link;
  const auto share = [&](int kind, const std::string& name) {
    U::sendReportChat(2, kind, "77", name, "");
    const auto part = link.sent<Packet_C2S_ChatMsg>().content.at(0);
    return std::to_string(part.kind) + " " + part.text;
  };
  tables::putText("chat.no_athletics_general", "nobody");
  tables::putText("dialog.pvp.text19", "'s team");
  MyThread::REPORT_SEA_IP = "reports:1";
  EXPECT_EQ(share(28, "Liu"), "28 http://reports:1/BattleReport/77,Liu's team,nobody's team");
  EXPECT_EQ(share(5, std::string(2000, 'x')).size(), 2u + 906);

  G::s_isAthleticsReportSending = true;
  G::s_athleticsReportIdMap["77"] = "76";
  EXPECT_EQ(share(5, "Liu"), "27 /76,/77,Liu,nobody");
  G::s_athleticsStatus.master.value = 0;
  G::s_athleticsStatus.master.serverText = "m";
  EXPECT_EQ(share(5, "Liu"), "27 http://m:5280/BattleReport/76,http://m:5280/BattleReport/77,Liu,nobody");
}

}  // namespace

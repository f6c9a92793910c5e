#include "battle/report/downloads.h"

#include "battle/report/curl_tools.h"
#include "net/my_thread.h"
#include "platform/settings.h"
#include "platform/threads.h"
#include "state/globel_value.h"
#include "support/report_service.h"
#include "support/robot.h"

using namespace battle;
using namespace reports;

class Downloads : public testing::Test {
 protected:
  std::unique_ptr<ReportDownload> begin(ReportKind kind, const std::string& id) {
    GlobelValue::reportId = id;
    auto download = std::make_unique<ReportDownload>(kind);
    download->start();
    GlobelValue::reportId = "changed meanwhile";
    return download;
  }
  bool fetch(ReportKind kind, const std::string& id) {
    auto download = begin(kind, id);
    return r.until([&] { return download->ended(); });
  }

  Robot r{{.world = false}};
  ReportService service;
};

TEST_F(Downloads, APersonalReportArrivesPackedOrNot) {
  for (const std::string& id : {service.put(fight()), service.putBytes(bytes(fight()))}) {
    ASSERT_TRUE(fetch(ReportKind::Personal, id));
    EXPECT_EQ(service.last().target, "/BattleReport/262b60/" + id + ".dat");
    ASSERT_TRUE(GlobelValue::data);
    EXPECT_EQ(GlobelValue::data->reportId, id);
    EXPECT_EQ(bytes(*GlobelValue::data), bytes(fight()));
  }
}

TEST_F(Downloads, EveryFailureLeavesNoReport) {
  const std::string good = bytes(fight());
  const WebServer::Response failures[] = {{good, {}, 404}, {good, {}, 206},     {""},
                                          {"<html>"},      {good, {}, 200, 40}, {good + std::string(2 << 20, '\0')}};
  for (const auto& failure : failures) {
    ASSERT_TRUE(fetch(ReportKind::Personal, service.putBytes(good)) && GlobelValue::data);
    service.answer("broken", failure);
    ASSERT_TRUE(fetch(ReportKind::Personal, "broken"));
    EXPECT_FALSE(GlobelValue::data) << failure.status << " " << failure.body.size();
  }
}

TEST_F(Downloads, AStalledServerAndALackOfThreadsEndTheWait) {
  settings::set("battle.report_seconds", "0.2");
  service.hold();
  EXPECT_TRUE(fetch(ReportKind::Personal, service.put(fight())));
  threads::refuseToStart(true);
  EXPECT_TRUE(fetch(ReportKind::Challenge, service.put(challenge())));
  EXPECT_FALSE(GlobelValue::data || GlobelValue::challengeBattle);
}

TEST_F(Downloads, ALinkCannotNameAnotherFile) {
  CCMyCurlTools::getPersonalBattleData(service.host() + "/admin?", "262b607700057");
  CCMyCurlTools::getPersonalBattleData(service.host(), "..");
  EXPECT_TRUE(service.requests().empty());
  CCMyCurlTools::getPersonalBattleData(service.host(), "../../x?");
  EXPECT_EQ(service.last().target, "/BattleReport/..%2F..%2F/..%2F..%2Fx%3F.dat");
}

TEST_F(Downloads, TheNewestOneWinsAndTheOlderStartsAgain) {
  const std::string first = service.put(fight()), second = service.put(fight());
  service.hold();
  auto older = begin(ReportKind::Personal, first), newer = begin(ReportKind::Personal, second);
  service.release();
  ASSERT_TRUE(r.until([] { return threads::alive() == 0; }));
  r.frame();
  EXPECT_EQ(GlobelValue::data->reportId, second);
  ASSERT_TRUE(r.until([&] { return older->ended(); }));
  EXPECT_EQ(GlobelValue::data->reportId, first);
}

TEST_F(Downloads, AGroupBringsItsDuelsWithGapsForMissingOnes) {
  auto made = group({.result = kBattleWon});
  const std::string id = service.put(made);
  service.answer(made.duels[1].reportId, {"", {}, 404});
  ASSERT_TRUE(fetch(ReportKind::Group, id));
  EXPECT_TRUE(MyThread::GroupBattleDownSuc);
  ASSERT_EQ(GlobelValue::groupData.size(), 3);
  EXPECT_FALSE(GlobelValue::groupData[1]);
  EXPECT_EQ(GlobelValue::groupData[2]->defenderName, "张辽");

  ASSERT_TRUE(fetch(ReportKind::GroupNew, service.put(groupNew())));
  EXPECT_EQ(GlobelValue::groupDataNew.size(), GlobelValue::groupBattleDataNew->duelCount);
  EXPECT_EQ(GlobelValue::groupBattleDataType, 5);
  ASSERT_TRUE(fetch(ReportKind::GroupNew, id));
  EXPECT_FALSE(MyThread::GroupBattleDownSuc || GlobelValue::groupBattleDataNew || GlobelValue::groupBattleDataType);
}

TEST_F(Downloads, AJobWithoutAnOrderReadsTheGlobals) {
  GlobelValue::reportId = service.put(challenge());
  MyThread::startThread(MyThread::DownLoadChallengeBattle);
  ASSERT_TRUE(r.until([] { return MyThread::ChallengeDownLoading.load(); }));
  EXPECT_EQ(GlobelValue::challengeBattle->nameB, "曹操");
}

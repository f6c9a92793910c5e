#include "platform/json_values.h"
#include "support/web_server.h"
#include "support/window_tour.h"

TOUR_WINDOWS("src/army/line_ups");

TEST(LineUps, ThePlayerLooksThroughOthersLineUpsAndReplaysOne) {
  Robot r;
  ASSERT_TRUE(r.logIn().open("CReportDialog").untilSees("锦官城主"));
  r.tap("report.biaoti.wu").tap("report.biaoti.wei");  // while the first is still out
  ASSERT_TRUE(r.untilSees("许都令"));

  EXPECT_TRUE(r.snapshot("rows").tap("report.menu.xiangqing").snapshot("detail").sees("3400"));
  r.tap("c52_1.png").tap("report.menu.tucao");
  EXPECT_EQ(r.java().timesCalled("toPay"), 1);

  r.tap("report.menu.report").settle();
  EXPECT_EQ(director().sceneCount(), 2);
}

TEST(LineUps, BrokenAddressesOpenNothing) {
  Robot r;
  r.logIn();
  WebServer web;
  const Json::Value formation = jsonOf({{"username", "路人甲"}, {"reporturl", "nowhere"}});
  const Json::Value data = jsonOf({{"warid", "1"}, {"playformation", formation.toStyledString()}});
  Json::Value posts;
  posts.append(jsonOf({{"id", "5"}, {"tid", "1/../../x"}, {"data", data.toStyledString()}}));
  web.answer("action=getform", {posts.toStyledString()});

  ASSERT_TRUE(r.open("CReportDialog").untilSees("路人甲"));
  r.tap("report.menu.report").tap("report.menu.tucao").settle();
  EXPECT_EQ(director().sceneCount(), 1);
  EXPECT_EQ(r.java().timesCalled("toPay"), 0);
}

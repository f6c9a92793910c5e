#include "login/game_entry.h"
#include "services.h"
#include "support/window_tour.h"

using namespace login;

namespace {

// The folders below have tours of their own.
std::vector<TourStop> stops() {
  const Tour tour{.serve =
                      [](Robot& r, const std::string&) {
                        EXPECT_TRUE(r.until([] { return director().ended() || !CCGameHttp::s_isHttpBusyNow; }));
                      },
                  .veteran = false};
  std::vector<TourStop> all = TourStop::inFolder("src/login", tour);
  std::erase_if(all, [](const TourStop& stop) {
    const std::string_view file = catalogue::find(stop.window)->file;
    return !file.substr(0, file.rfind('/')).ends_with("src/login");
  });
  return all;
}

class WindowTour : public testing::TestWithParam<TourStop> {};

TEST_P(WindowTour, Visit) {
  WebServer web;
  const std::string server = ServerRow{"s1", "双线1区"}.json(GamePort().number);
  web.answer("recommond=0", {"[" + server + "]"}).answer("recommond=1", {server});
  web.answer("idcard", {R"({"status": 1})"});
  web.answer("newstop", {R"([{"subject": "新区开启", "date": "06-15", "link": "news/1"}])"});
  settings::set("link.retry_wait", "0.01");
  GetParam().visit();
}

INSTANTIATE_TEST_SUITE_P(Tour, WindowTour, testing::ValuesIn(stops()),
                         [](const auto& stop) { return stop.param.testName(); });

using SmallWindows = LoginWorld;

TEST_F(SmallWindows, ALongNoticeStartsAtItsTop) {
  std::string text;
  for (int line = 0; line < 60; ++line) text += "告示\n";
  r.open("CCGameStateNotice", {.p = jsonOf({{"text", text}})});
  for (Label* words : r.all<Label>()) {
    if (words->text() == text) EXPECT_NEAR(words->worldBox().top() / screenScale().y, 115 + 295 - 10, 1);
  }
  EXPECT_TRUE(r.sees("告示"));
}

TEST_F(SmallWindows, NewsAreCutAndOpenTheirLinks) {
  web.answer("newstop", {R"([{"subject": "一二三四五六七八九十甲乙丙丁戊己", "date": "06-15", "link": "news/1"}])"});
  ASSERT_TRUE(r.open("TopNews").untilSees("06-15"));
  r.tap("一二三四五六七八九十甲乙丙丁...");
  EXPECT_EQ(r.java().lastTexts("toPay"), std::vector<std::string>{"news/1"});
}

TEST_F(SmallWindows, TheAgreementTickIsRememberedByTheNextStrip) {
  r.open("VornAgreement").tap("newlogin.license.tip.privacy").tap("c206_1.png");
  EXPECT_EQ(r.java().lastTexts("toPay").at(0), "file:///android_asset/zadPrivacy.html");
  EXPECT_FALSE(r.open("VornAgreement").sees("d603.png"));
}

TEST_F(SmallWindows, TheDebugFormConnectsWhereItIsTold) {
  settings::set("login.debug_server", "");
  auto* entry = make<CCGameEnter>();
  web.hold();
  r.show(entry);
  entry->debugLogin();
  r.tapAt({290, 315}).type("127.0.0.2\n").snapshot("debug_form").tap("login");
  EXPECT_EQ(MyThread::SERVER_IP_STR, "127.0.0.2");
  EXPECT_EQ(MyThread::username, settings::text("login.debug_account"));
  EXPECT_TRUE(r.untilSees("pretext.login.text13"));
}

}  // namespace

#include "net/web/transfer.h"

#include <fstream>

#include "support/paths.h"
#include "support/web_server.h"

using web::Outcome;

namespace {

std::string contentOf(const std::string& path) {
  std::ifstream file(path);
  return {std::istreambuf_iterator<char>(file), {}};
}

}  // namespace

TEST(Transfer, KeepsHeadersByTheirExactName) {
  WebServer server;
  server.answer("", {"body", {{"ErrorCode", "1000"}, {"lower", "1"}, {"Twice", "a: b"}}});
  const web::Reply reply = web::perform({server.url() + "/a b"});
  EXPECT_TRUE(reply.ok());
  EXPECT_EQ(server.last().target, "/a%20b");
  EXPECT_EQ(reply.body, "body");
  EXPECT_EQ(reply.header("ErrorCode"), "1000");
  EXPECT_EQ(reply.header("Lower") + reply.header("Twice"), "");
}

TEST(Transfer, TellsHowItWentWrong) {
  WebServer server;
  const std::string large(100'000, 'x');
  server.answer("/large", {large}).answer("/cut", {.body = large, .breakOffAfter = 10});
  EXPECT_EQ(web::perform({.url = server.url() + "/large", .maxBytes = 99'999}).outcome, Outcome::tooLarge);
  EXPECT_EQ(web::perform({.url = server.url() + "/large", .progress = [](auto, auto) { return false; }}).outcome,
            Outcome::cancelled);
  EXPECT_EQ(web::perform({server.url() + "/cut"}).outcome, Outcome::cut);
  EXPECT_EQ(web::perform({"http://127.0.0.1:1/"}).outcome, Outcome::noAnswer);
  EXPECT_FALSE(web::perform({server.url() + "/unknown"}).ok());
}

TEST(Transfer, ARedirectTakesTheBodyToNoOtherHost) {
  WebServer server;
  const std::string own = server.url(), other = "http://localhost" + own.substr(own.rfind(':'));
  const std::tuple<int, std::string, const char*> cases[] = {
      {307, "/there", "POST"},         {308, own + "/there", "POST"},      {302, other + "/there", "GET"},
      {307, other + "/there", "none"}, {308, "//localhost/there", "none"}, {307, "https://localhost:1", "none"}};
  for (const auto& [status, location, verb] : cases) {
    server.forgetRequests().answer("/here", {"", {{"Location", location}}, status}).answer("/there", {"moved"});
    const web::Reply reply =
        web::perform({.url = own + "/here", .verb = web::Verb::post, .body = "password=x", .followRedirects = true});
    EXPECT_EQ(reply.ok() ? server.last().verb : "none", verb) << status << " " << location;
    EXPECT_EQ(reply.status, reply.ok() ? 200 : status);
    EXPECT_EQ(server.requests().size(), reply.ok() ? 2u : 1u);
  }
}

TEST(Transfer, ReadsNoLocalFile) { EXPECT_EQ(web::perform({"file://" + paths::source() + "settings.ini"}).body, ""); }

TEST(Download, ContinuesWhereItBrokeOff) {
  WebServer server;
  const std::string path = paths::scratch() + "package";
  server.answer("", {.body = "0123456789", .breakOffAfter = 4});
  EXPECT_EQ(web::download({server.url()}, path).outcome, Outcome::cut);
  EXPECT_EQ(contentOf(path), "0123");

  server.answer("", {"0123456789"});
  std::pair<std::int64_t, std::int64_t> told;
  const auto progress = [&](std::int64_t received, std::int64_t expected) { return told = {received, expected}, true; };
  EXPECT_TRUE(web::download({.url = server.url(), .progress = progress}, path).ok());
  EXPECT_EQ(contentOf(path), "0123456789");
  EXPECT_EQ(told, (std::pair<std::int64_t, std::int64_t>{6, 6}));

  EXPECT_EQ(web::download({server.url()}, path).outcome, Outcome::rangeRefused);
  EXPECT_EQ(contentOf(path), "0123456789");
}

TEST(Download, WritesNothingButTheFile) {
  WebServer server;
  server.answer("/error", {"error page", {}, 500}).answer("/whole", {.body = "0123456789", .honoursRange = false});
  const std::string path = paths::scratch() + "package";
  for (const std::string before : {"", "0123"}) {
    std::ofstream(path) << before;
    const web::Reply reply = web::download({server.url() + "/error"}, path);
    EXPECT_FALSE(reply.ok());
    EXPECT_NE(reply.outcome, Outcome::rangeRefused);
    EXPECT_EQ(contentOf(path), before);
  }
  EXPECT_EQ(web::download({server.url() + "/whole"}, path).outcome, Outcome::rangeRefused);
  EXPECT_EQ(contentOf(path), "0123");
  EXPECT_EQ(web::download({server.url() + "/whole"}, "/dev/full").outcome, Outcome::cannotWrite);
  EXPECT_EQ(web::download({server.url() + "/whole"}, path + "/below").outcome, Outcome::cannotWrite);
}

#pragma once

#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>

#include "config/xml_config.h"
#include "login/login_tools.h"
#include "net/my_thread.h"
#include "net/socket.h"
#include "platform/java_tools.h"
#include "platform/settings.h"
#include "protocol/account.h"
#include "state/globel_value.h"
#include "support/robot.h"
#include "support/web_server.h"
#include "ui/kit/kit.h"

using namespace login;

// A game server's port on loopback. It takes links and cuts them; the robot gives the answers.
class GamePort {
 public:
  GamePort() {
    sockaddr_in address{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
    socklen_t size = sizeof address;
    EXPECT_EQ(bind(listener_.fd(), reinterpret_cast<sockaddr*>(&address), size), 0);
    getsockname(listener_.fd(), reinterpret_cast<sockaddr*>(&address), &size);
    number = ntohs(address.sin_port);
  }

  void open() { listen(listener_.fd(), 4); }  // until then connects are refused
  void close() { listener_.shutdown(); }
  // Whether a new link has come; it becomes the one that `cut` ends.
  bool accepted() {
    pollfd watched{listener_.fd(), POLLIN, 0};
    if (poll(&watched, 1, 0) <= 0) return false;
    link_ = std::make_unique<Socket>(accept(listener_.fd(), nullptr, nullptr));
    return true;
  }
  void cut() { link_.reset(); }

  int number;

 private:
  Socket listener_;
  std::unique_ptr<Socket> link_;
};

struct ServerRow {
  std::string id, name, state = "0", open = "1", refusal = "", classic = "0", walled = "0";

  GameServerInfo at(int port) const {
    return GameServerInfo({id, name, "127.0.0.1", std::to_string(port), "zad", "", walled, "9.9", "", state, open,
                           refusal, "", "", classic});
  }
  std::string json(int port) const {
    std::string text;
    const GameServerInfo server = at(port);
    for (const std::string& field : server.fields()) text += (text.empty() ? "[\"" : ",\"") + field + "\"";
    return text + "]";
  }
};

// A phone without a link, the web services, and a game server.
struct LoginWorld : testing::Test {
  Robot r;
  WebServer web;
  GamePort game;

  explicit LoginWorld(RobotSetup setup = {}) : r(setup) {
    r.offline();
    settings::set("link.retry_wait", "0.01");
    if (setup.world) CCGameXmlConfig::loadSteps = 100;
    web.answer("/Updol", {R"({"version": "0.1"})"});
    offer({{"s1", "双线1区"}, {"s2", "双线2区"}});
  }

  // The first is the recommended one.
  void offer(const std::vector<ServerRow>& servers) {
    std::string list;
    for (const ServerRow& server : servers) list += (list.empty() ? "" : ",") + server.json(game.number);
    web.answer("recommond=0", {"[" + list + "]"});
    web.answer("recommond=1", {servers.empty() ? "[]" : servers.front().json(game.number)});
  }

  void storeAccount() {
    JavaTools::setInfo("setVornId", "liubei");
    JavaTools::setInfo("setVornPw", "peach-garden");
  }

  void giveRoles(const std::string& serverId, const std::string& rows) {
    web.answer("server_id=" + serverId + "&", WebServer::confirmed(rows));
  }

  bool linked() {
    return r.until([&] { return game.accepted(); }) && r.until([] { return MyThread::isConnectedEnd.load(); });
  }
  bool reaches(const char* scene) {
    return r.until([&] { return runningSceneIs(scene); });
  }
  bool cardsShown() {
    return r.until([&] { return r.sees("c54_1.png") && !r.waiting(); });
  }
  bool webIsFree() {
    return r.until([] { return !CCGameHttp::s_isHttpBusyNow; });
  }
};

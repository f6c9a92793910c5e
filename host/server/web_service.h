#pragma once

#include <json/value.h>

#include <thread>

#include "host/server/faults.h"
#include "host/server/world.h"

namespace httplib {
class Server;
struct Request;
struct Response;
}  // namespace httplib

namespace practice {

// The web services, all on one loopback port: accounts, servers, notices, updates, battle reports and files.
// What the features ask of the web is left to the samples.
class WebService {
 public:
  WebService(World& world, Faults& faults);
  ~WebService();

  // Port 0 takes a free one. Gives the port, or 0 if it can't be had.
  int listen(int port);
  void start(int gamePort);
  // From now on players are sent to that game server.
  void listServer(const std::string& host, int port);

  // The code that was last sent to a phone. There are no phones here, so it goes to the log as well.
  std::string codeSentTo(const std::string& phone);

  std::atomic<bool> offersUpdate = false;  // a newer package that may be skipped

 private:
  using Request = const httplib::Request&;
  using Response = httplib::Response&;

  void serve(Request, Response);
  void route(Request, Response);
  bool serveFromSamples(Request, Response);
  Account* authorised(Request, Response);

  void version(Request, Response);
  void package(Request, Response);
  void servers(Request, Response);
  void notices(Request, Response);
  void file(Request, Response);
  void report(Request, Response);
  void count(Request, Response) {}
  void sendCode(Request, Response);
  void registerPhone(Request, Response);
  void logIn(Request, Response);
  void realName(Request, Response);
  void roleCreated(Request, Response);
  void tieRole(Request, Response);  // a guest's, to the account that he has registered
  void rolesOfAccount(Request, Response);
  void roleOfGuest(Request, Response);

  World& world_;
  Faults& faults_;
  std::unique_ptr<httplib::Server> server_;
  std::thread listener_;
  Json::Value listed_;                        // the one row of the list of servers; guarded by the world's lock
  std::map<std::string, std::string> codes_;  // by phone; guarded by the world's lock
};

// Points all web hosts of the settings at such a service.
void directServicesTo(int port);
// The same, and what each game server offers on the web.
void directWebTo(int port);

}  // namespace practice

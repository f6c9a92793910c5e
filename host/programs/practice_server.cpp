// practice_server <package folder> [<game port> <web port>]
//
// A server to play against, on loopback. It prints its two ports, takes orders, and ends when its input does, so it
// never outlives whoever started it. An order is a line and is answered with a line:
//
//   cut                           ends all game links
//   at REQUEST cut|lose|stall     plans a fault; REQUEST is a command id or the beginning of a web path
//   pending                       1 while a planned fault has not been met
//   resume                        ends the stalls
//   reverse                       answers come last first from now on
//   seen REQUEST                  how many have arrived
//   list HOST PORT                sends the players to that game server
//   offer-update                  offers a newer package, the skipping of which leads to the account forms
//   veterans                      whoever logs in without a role gets a veteran
//   pay GOLD [WHAT]               credits a payment to the lord who entered last, and what it has bought: 1 or 2 for a
//                                 month card, 3 for the season pass
//   quiet                         ends the log
//   code PHONE                    what was sent to that phone

#include <unistd.h>

#include <csignal>
#include <iostream>
#include <sstream>

#include "engine/files.h"
#include "host/server/game_service.h"
#include "host/server/web_service.h"
#include "net/command_table.h"
#include "platform/log.h"
#include "platform/settings.h"

using namespace practice;

namespace {

struct Server {
  World world;
  Faults faults;
  GameService game{world, faults};
  WebService web{world, faults};

  std::string obey(const std::string& line) {
    static const std::map<std::string, Faults::Kind> kKinds = {
        {"cut", Faults::kCut}, {"lose", Faults::kLose}, {"stall", Faults::kStall}};
    std::string order, subject, kind;
    std::istringstream(line) >> order >> subject >> kind;
    if (order == "pending") return std::to_string(faults.pending());
    if (order == "seen") return std::to_string(faults.timesSeen(subject));
    if (order == "code") return web.codeSentTo(subject);

    if (order == "cut") {
      game.cutLinks();
    } else if (order == "at" && kKinds.contains(kind)) {
      faults.plan(subject, kKinds.at(kind));
    } else if (order == "resume") {
      faults.resume();
    } else if (order == "reverse") {
      faults.reversed = true;
    } else if (order == "list") {
      web.listServer(subject, std::atoi(kind.c_str()));
    } else if (order == "offer-update") {
      web.offersUpdate = true;
    } else if (order == "veterans") {
      const std::lock_guard guard(world.lock);
      world.makesVeterans = true;
    } else if (order == "pay") {
      game.creditPayment(std::max(0, std::atoi(subject.c_str())), std::atoi(kind.c_str()));
    } else if (order == "quiet") {
      logs::setSink([](logs::Level, const std::string&) {});
    } else {
      return "unknown order";
    }
    return "ok";
  }
};

int fail(const char* reason) {
  std::cerr << "practice_server: " << reason << '\n';
  return 1;
}

}  // namespace

int main(int argc, char** argv) {
  if (argc != 2 && argc != 4) return fail("usage: practice_server <package folder> [<game port> <web port>]");
  std::signal(SIGPIPE, SIG_IGN);
  files::setPackageRoot(argv[1]);
  settings::load(files::readFromPackage("settings.ini").value_or(""));
  if (!World::loadTables()) return fail("that is no packed sample world");
  CCCmdS_2_CProcess::init();

  Server server;
  const int gamePort = server.game.listen(argc == 4 ? std::atoi(argv[2]) : 0);
  const int webPort = server.web.listen(argc == 4 ? std::atoi(argv[3]) : 0);
  if (gamePort == 0 || webPort == 0) return fail("a port can't be had");
  server.game.start();
  server.web.start(gamePort);

  std::cout << gamePort << ' ' << webPort << std::endl;
  for (std::string line; std::getline(std::cin, line);) std::cout << server.obey(line) << std::endl;
  _exit(0);  // with its threads, wherever they wait
}

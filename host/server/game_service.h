#pragma once

#include "host/server/faults.h"
#include "host/server/world.h"
#include "net/socket.h"

namespace practice {

// The game server's end of the link, on loopback. It serves until the process ends, each link on a thread of its own.
class GameService {
 public:
  GameService(World& world, Faults& faults) : world_(world), faults_(faults) {}

  // Port 0 takes a free one. Gives the port, or 0 if it can't be had.
  int listen(int port);
  void start();
  void cutLinks();
  void creditPayment(u32 gold, int what);  // to the lord who entered last, on the newest link

 private:
  void serve(Socket& link);
  bool send(Socket& link, const std::vector<std::string>& answers);

  World& world_;
  Faults& faults_;
  Socket listener_;
  std::mutex linksLock_, writing_;
  std::vector<std::weak_ptr<Socket>> links_;
};

}  // namespace practice

#pragma once

#include <sys/types.h>

#include "net/socket.h"

// Starts the program `practice_server` and keeps it for as long as this lives. It is a process of its own, since it
// shares code with the game and must not share its state and clock.
class PracticeServer {
 public:
  // `buildFolder` holds bin/ and world/. Throws if the server does not come up.
  explicit PracticeServer(std::string buildFolder);
  PracticeServer(const PracticeServer&) = delete;
  ~PracticeServer() { stop(); }

  // Points all hosts and ports of the settings at it.
  void directGame() const;
  // Serves the web alone, and sends the players to another game server.
  void directGameTo(const std::string& host, int port);
  int gamePort() const { return gamePort_; }

  // Gives its answer. The orders are listed in the program's source.
  std::string order(const std::string& line);
  void stop();
  void start();  // again: on the same ports, with an empty world

 private:
  std::string readLine();

  const std::string buildFolder_;
  std::unique_ptr<Socket> orders_;
  pid_t process_ = 0;
  int gamePort_ = 0, webPort_ = 0;
};

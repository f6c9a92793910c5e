#include "host/server/practice_server.h"

#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include "host/server/web_service.h"
#include "platform/log.h"
#include "platform/settings.h"

PracticeServer::PracticeServer(std::string buildFolder) : buildFolder_(std::move(buildFolder)) { start(); }

void PracticeServer::start() {
  int ends[2];
  if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) != 0) throw std::runtime_error("no socket pair");
  orders_ = std::make_unique<Socket>(ends[0]);

  std::string words[] = {buildFolder_ + "/bin/practice_server", buildFolder_ + "/world", std::to_string(gamePort_),
                         std::to_string(webPort_)};
  char* arguments[] = {words[0].data(), words[1].data(), words[2].data(), words[3].data(), nullptr};
  posix_spawn_file_actions_t wiring;
  posix_spawn_file_actions_init(&wiring);
  for (int stream : {STDIN_FILENO, STDOUT_FILENO}) posix_spawn_file_actions_adddup2(&wiring, ends[1], stream);
  if (posix_spawn(&process_, arguments[0], &wiring, nullptr, arguments, environ) != 0) process_ = 0;
  posix_spawn_file_actions_destroy(&wiring);
  close(ends[1]);

  if (std::sscanf(readLine().c_str(), "%d %d", &gamePort_, &webPort_) == 2) return;
  stop();
  throw std::runtime_error(words[0] + " did not come up");
}

void PracticeServer::stop() {
  if (process_ == 0) return;
  orders_->shutdown();
  waitpid(std::exchange(process_, 0), nullptr, 0);
}

void PracticeServer::directGame() const {
  practice::directWebTo(webPort_);
  for (const char* port : {"link.port", "older_login.debug_port"}) settings::set(port, std::to_string(gamePort_));
}

void PracticeServer::directGameTo(const std::string& host, int port) {
  practice::directServicesTo(webPort_);
  order(strf("list %s %d", host.c_str(), port));
}

std::string PracticeServer::order(const std::string& line) { return orders_->writeAll(line + "\n") ? readLine() : ""; }

std::string PracticeServer::readLine() {
  std::string line;
  for (std::string letter; !(letter = orders_->readSome(1)).empty() && letter != "\n";) line += letter;
  return line;
}

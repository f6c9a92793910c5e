#pragma once

#include "net/socket.h"

// One connection to the game server, with the bodies of its read thread and its send thread. When either fails, both
// end and MyThread::isSocketOk turns false.
class Connection : public std::enable_shared_from_this<Connection> {
 public:
  // `gatewayTarget` is "host:port" for a connection through a gateway.
  Connection(std::unique_ptr<Socket> socket, std::optional<std::string> gatewayTarget, std::string account)
      : socket_(std::move(socket)), gatewayTarget_(std::move(gatewayTarget)), account_(std::move(account)) {}

  // The connection whose threads run, if any.
  static std::shared_ptr<Connection> current();

  // Makes it the current one and starts its threads.
  void start();
  // Makes both threads end. Gives the result of shutting the socket down.
  int close();
  // Queues the login request, once, when the server has greeted and the tables are loaded. Main thread.
  void logInIfReady();

 private:
  void startReadThread();
  void startSendThread();
  void SocketReadThread();
  void SocketSendThread();
  void startThread(void (Connection::*body)(), std::atomic<bool>& endFlag);

  bool passGateway();
  bool readGreeting();
  bool readFrame();
  bool sendPreamble();
  // Waits for the next request, or gives a keep-alive after the silence. Nothing once the connection is closed.
  std::optional<std::string> nextPayload();

  const std::unique_ptr<Socket> socket_;
  const std::optional<std::string> gatewayTarget_;
  const std::string account_;
  std::atomic<bool> closed_ = false;
  std::atomic<bool> throughGateway_ = false;
  std::atomic<bool> greeted_ = false;
  bool loginQueued_ = false;  // main thread
  bool loginTaken_ = false;   // send thread
};

#pragma once

#include "protocol/buffer.h"

// The hand-over between the game and the link: requests go on the send list, answers go to their handlers.
class CCCmdManager {
 public:
  using SendList = std::list<std::unique_ptr<Dedude::Buffer>>;

  // Queues a written request. False when it was dropped because the link is down. Any thread.
  static bool addSendCmd(std::unique_ptr<Dedude::Buffer> buf);
  // Signs the login request and queues it ahead of everything else.
  static void login(std::string_view account);

  // Runs the handler of one answer, posts "__CMD_ID__" if there was one, and then posts the id in decimal with the
  // buffer, which observers may read but not keep. Main thread only.
  static void processCmd(Dedude::Buffer& buf);

  // Set by the play-time rule for minors: gets the local hour of each keep-alive from the server.
  static inline void (*onServerHour)(int hour) = nullptr;

  static SendList& sendCmdArray;  // guarded by MyThread::mutex

  // What the last link left unsent. It follows the request that loads the role, if that is the same one. Any thread.
  static void holdUnsent();
  static void forgetHeld();
};

#pragma once

#include "net/my_thread.h"

// Whom the link serves: server and account as they are chosen when this is made. Main thread.
struct ServerAccount {
  std::string name = MyThread::username, serverId = MyThread::SERVER_ID, announcedHost = MyThread::SERVER_IP_STR;
  int port = MyThread::SERVER_PORT;
  bool operator==(const ServerAccount&) const = default;
};

// Called right before a role's data is asked for. Unless the same player is back, all that the last one left is
// forgotten. An account's only role needs no id.
void roleEnters(u64 roleId = 0);
void newRoleEnters();

#include "net/role_entry.h"

#include "net/cmd_manager.h"
#include "net/deferred_queues.h"
#include "state/reset.h"

namespace {

struct Player {
  ServerAccount account;
  u64 roleId = 0;
  bool operator==(const Player&) const = default;
};

std::optional<Player> lastPlayer;

void forgetAll() {
  MyThread::s_ProcessFix.clear();
  CCCmdManager::forgetHeld();
  forgetLastPlayer();
}

}  // namespace

void roleEnters(u64 roleId) {
  const Player next{{}, roleId};
  if (std::exchange(lastPlayer, next).value_or(next) != next) forgetAll();
}

void newRoleEnters() {
  lastPlayer = Player();
  forgetAll();
}

#include "net/login_trouble.h"

#include "platform/log.h"

namespace {

// Never destroyed: detached workers may still tell something when the process ends.
auto& lineLock = *new std::mutex;
auto& lastLine = *new std::string;  // guarded by it

}  // namespace

void tellLoginTrouble(const std::string& line) {
  {
    const std::lock_guard lock(lineLock);
    if (std::exchange(lastLine, line) == line) return;
  }
  logInfo("%s", line.c_str());
  if (onLoginTrouble) onLoginTrouble(line);
}

void loginWorks() {
  const std::lock_guard lock(lineLock);
  lastLine.clear();
}

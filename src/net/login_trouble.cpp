#include "net/login_trouble.h"

#include "platform/log.h"

namespace {

std::mutex lineLock;
std::string lastLine;  // guarded by it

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

#include "net/login_trouble.h"

#include "platform/log.h"

void tellLoginTrouble(const std::string& line) {
  logInfo("%s", line.c_str());
  if (onLoginTrouble) onLoginTrouble(line);
}

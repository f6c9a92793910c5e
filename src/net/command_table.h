#pragma once

#include "protocol/buffer.h"

// Which handler reads which answer, and what the commands are called. Made from the rows of net/handlers/.
class CCCmdS_2_CProcess {
 public:
  using Handler = void (*)(unsigned int cmd, Dedude::Buffer& buf);

  // Fills the maps, unless they are filled, and logs the named answers that have no handler. Any thread.
  static void init();
  // Null for an id without a handler.
  static Handler handlerOf(u32 id);
  // Empty for an id without a name.
  static const char* nameOf(u32 id);

  static std::map<u32, Handler> cmdP;
  static std::map<u32, std::string> cmdName;

 private:
  static void fillOnce();
};

// The way of a request from its layout to the send list.

#include "net/cmd_manager.h"
#include "protocol/wire.h"

namespace Protocol {

bool Packet::send() const {
  auto buffer = std::make_unique<Dedude::Buffer>();
  *this >> *buffer;
  return CCCmdManager::addSendCmd(std::move(buffer));
}

bool sendBare(u32 id) {
  auto buffer = std::make_unique<Dedude::Buffer>();
  write(*buffer, id);
  return CCCmdManager::addSendCmd(std::move(buffer));
}

}  // namespace Protocol

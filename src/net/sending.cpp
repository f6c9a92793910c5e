// The way of a request from its layout to the send list.

#include "net/cmd_manager.h"
#include "net/my_thread.h"
#include "protocol/wire.h"
#include "state/open_requests.h"

namespace Protocol {

bool Packet::send() const {
  OpenRequests& requests = OpenRequests::shared();
  if (requests.isMet(*this)) return false;
  // Without a link it is dropped, and whoever sends it has to know.
  if (!MyThread::isSocketOk || !requests.standsStalled(*this)) {
    auto buffer = std::make_unique<Dedude::Buffer>();
    *this >> *buffer;
    if (!CCCmdManager::addSendCmd(std::move(buffer))) return false;
  }
  requests.sent(*this);
  return true;
}

bool sendBare(u32 id) {
  auto buffer = std::make_unique<Dedude::Buffer>();
  write(*buffer, id);
  return CCCmdManager::addSendCmd(std::move(buffer));
}

}  // namespace Protocol

// The way of a request from its layout to the send list.

#include "engine/menu.h"
#include "net/cmd_manager.h"
#include "net/my_thread.h"
#include "net/stalled_orders.h"
#include "platform/clock.h"
#include "state/patience.h"

namespace Protocol {

namespace {

constexpr double kStalled = 5;  // seconds

struct Order {
  std::string request;
  double at, heardAt;
};
auto& orders = *new std::vector<Order>;  // that went out since the server's last word

bool standsStalled(std::string_view request) {
  std::erase_if(orders, [](const Order& order) { return order.heardAt != patience::heardAt(); });
  if (!MyThread::isSocketOk) return false;  // it is dropped, and whoever sends it has to know
  return std::any_of(orders.begin(), orders.end(), [&](const Order& order) {
    return order.request == request && clocks::steady() - order.at >= kStalled;
  });
}

}  // namespace

bool standsStalled(const Packet& order) {
  if (!order.isOrder()) return false;
  Dedude::Buffer buffer;
  order >> buffer;
  return standsStalled(buffer.bytes());
}

bool Packet::send() const {
  auto buffer = std::make_unique<Dedude::Buffer>();
  *this >> *buffer;
  if (!isOrder()) return CCCmdManager::addSendCmd(std::move(buffer));
  const std::string request(buffer->bytes());
  if (!standsStalled(std::string_view(request))) {
    if (!CCCmdManager::addSendCmd(std::move(buffer))) return false;
    orders.push_back({request, clocks::steady(), patience::heardAt()});
  }
  if (Menu::tapping() && whenTapSends) whenTapSends(*this);
  return true;
}

bool sendBare(u32 id) {
  auto buffer = std::make_unique<Dedude::Buffer>();
  write(*buffer, id);
  return CCCmdManager::addSendCmd(std::move(buffer));
}

}  // namespace Protocol

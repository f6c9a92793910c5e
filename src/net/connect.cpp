// Getting a connection, ending it, and loading the tables that the login waits for.

#include <cerrno>

#include "config/loading.h"
#include "engine/scheduler.h"
#include "net/cmd_manager.h"
#include "net/command_table.h"
#include "net/connection.h"
#include "net/login_trouble.h"
#include "net/receive_queue.h"
#include "net/role_entry.h"
#include "platform/clock.h"
#include "platform/log.h"
#include "platform/settings.h"
#include "platform/threads.h"
#include "protocol/account.h"
#include "protocol/character.h"
#include "protocol/requests/account.h"

namespace {

constexpr int kConnectAttempts = 5;
constexpr double kThreadEndPoll = 0.02;
constexpr double kChoicePoll = 0.1;

// A connect's own copy of what the main thread has chosen.
struct Choice {
  ServerAccount account;
  std::string host = MyThread::SERVER_IP;
  bool walled = MyThread::isWalled;
};

// Counts connects and disconnects. A connect that is no longer the latest of them gives up.
std::atomic<u32> latestOrder = 0;
// Held to give an order, and by a connect from finding that it is still the latest until it has acted on that.
std::mutex orderLock;
u32 latestConnect = 0;  // guarded by orderLock

// A connect as it is asked for. Made on the main thread, so that a disconnect right behind it counts as later.
struct Order {
  Order() {
    const std::lock_guard lock(orderLock);
    number = latestConnect = ++latestOrder;
    MyThread::isConnectedEnd = false;
  }

  Choice choice;
  u32 number;
};

// One connect runs at a time. Never destroyed: detached threads may still use them while the process ends.
auto& connectLock = *new std::mutex;
auto& lastAccount = *new std::optional<ServerAccount>;  // guarded by connectLock

// What was queued survives a reconnect, but is nothing to another account or server.
void sortOutQueues(const ServerAccount& account) {
  const bool changed = std::exchange(lastAccount, account).value_or(account) != account;
  // How the new login goes, only the new link can tell.
  MyThread::s_readBuffBank.drop({Protocol::Packet_S2C_LoginResult::kId, Protocol::Packet_S2C_AccountMultiInfo::kId,
                                 Protocol::Packet_S2C_CharLoadEnd::kId});
  CCCmdManager::holdUnsent();
  if (!changed) return;
  MyThread::s_readBuffBank.clear();
  CCCmdManager::forgetHeld();
}

std::string lookUp(const Choice& choice) {
  logDebug("Connect Server:%s", choice.host.c_str());
  const auto dotted = Socket::resolve(choice.host);
  if (!dotted) {
    logDebug("服务器IP地址转换失败:%s", choice.host.c_str());
    return choice.host;
  }
  logDebug("服务器IP地址:%s", dotted->c_str());
  logInfo("Server Ip Addr:%s", dotted->c_str());
  logDebug("loginname:%s", choice.account.name.c_str());
  threads::onMain([host = choice.host, address = *dotted] {
    if (MyThread::SERVER_IP == host && host != address) MyThread::SERVER_IP = address;
  });
  return *dotted;
}

std::unique_ptr<Socket> dial(const std::string& address, int port, u32 order) {
  for (int attempt = 0; attempt < kConnectAttempts && order == latestOrder; ++attempt) {
    auto socket = std::make_unique<Socket>();
    if (socket->fd() < 0) {
      logDebug("create socket failed!");
      break;
    }
    if (socket->connect(address, port)) return socket;
    const int error = errno;
    logDebug("create socket connect failed! error is %s ,error_no=%d", std::strerror(error), error);
    if (attempt == 0) {
      const char* reason = error == EADDRNOTAVAIL ? "no such host" : std::strerror(error);
      tellLoginTrouble(strf("%s:%d can't be reached: %s", address.c_str(), port, reason));
    }
    socket.reset();
    ++MyThread::connectTimes;
    clocks::sleep(settings::number("link.retry_wait"));
  }
  return nullptr;
}

void open(std::unique_ptr<Socket> socket, const Choice& choice) {
  CCCmdS_2_CProcess::init();
  logDebug("Connect socket success");
  threads::onMain(MyThread::prepareReceiving);
  MyThread::sockfd = socket->fd();
  MyThread::isConnected = MyThread::threadRun = MyThread::isSocketOk = true;
  if (xml_load_status == kXmlNotLoaded) MyThread::startRequestThread();
  MyThread::connectTimes = 0;
  logDebug("%s", choice.walled ? "Has Walled" : "Not Has Walled");

  std::optional<std::string> gatewayTarget;
  if (choice.walled) gatewayTarget = strf("%s:%d", choice.account.announcedHost.c_str(), choice.account.port);
  std::make_shared<Connection>(std::move(socket), gatewayTarget, choice.account.name)->start();
}

bool oldThreadsRun() { return !MyThread::isReadThreadEnd || !MyThread::isSendThreadEnd; }

void connect(const Choice& choice, u32 order) {
  // Polled, since the connect before may be asleep between two attempts.
  std::unique_lock lock(connectLock, std::defer_lock);
  while (order == latestOrder && (!(lock || lock.try_lock()) || oldThreadsRun())) clocks::sleep(kThreadEndPoll);
  if (order != latestOrder) return;

  MyThread::isConnected = false;
  if (choice.host.empty()) return logDebug("ip is empty");
  sortOutQueues(choice.account);
  auto socket = dial(lookUp(choice), choice.account.port, order);
  const std::lock_guard noNewOrder(orderLock);
  if (socket && order == latestOrder) open(std::move(socket), choice);
}

}  // namespace

void MyThread::startConnect() {
  if (startJob([order = Order()]() mutable { initSocket(&order); })) return;
  isConnected = false;
  isConnectedEnd = true;
}

void* MyThread::initSocket(void* given) {
  const Order order = given ? *static_cast<Order*>(given) : Order();
  connect(order.choice, order.number);
  // Only the last of several connects says that connecting is over.
  const std::lock_guard lock(orderLock);
  if (order.number == latestConnect) isConnectedEnd = true;
  return nullptr;
}

void MyThread::initSocket() {
  if (!isGetServerInfoAndUserInfo) {
    return scheduler().schedule(&s_readBuffBank, "waitForChoice", kChoicePoll, [](float) { initSocket(); });
  }
  scheduler().unschedule(&s_readBuffBank, "waitForChoice");
  startConnect();
}

void MyThread::disConnectSocket() {
  const std::lock_guard lock(orderLock);
  ++latestOrder;
  threadRun = false;
  const auto connection = Connection::current();
  logDebug("Socket关闭结果=%d", connection ? connection->close() : -1);
}

void MyThread::reInit() {
  disConnectSocket();
  scheduler().schedule(&s_readBuffBank, "reInit", settings::number("link.reconnect_wait"), [](float) {
    scheduler().unschedule(&s_readBuffBank, "reInit");
    reSetData();
    initSocket();
  });
}

void MyThread::startRequestThread() {
  if (!isLoadingTables.exchange(true) && !startJob([] { LoadXmlThread(nullptr); })) isLoadingTables = false;
}

void* MyThread::LoadXmlThread(void*) {
  config::loadStartUpTables();
  config::runProgressToEnd();
  isLoadingTables = false;
  threads::onMain([] {
    if (const auto connection = Connection::current()) connection->logInIfReady();
  });
  return nullptr;
}

#include "net/connection.h"

#include <cerrno>

#include "config/loading.h"
#include "net/cmd_manager.h"
#include "net/command_table.h"
#include "net/frames.h"
#include "net/my_thread.h"
#include "net/receive_queue.h"
#include "platform/log.h"
#include "platform/settings.h"
#include "platform/threads.h"
#include "protocol/requests/account.h"

namespace {

// Guarded by the send lock. Never destroyed: detached threads may still use it while the process ends.
auto& currentConnection = *new std::weak_ptr<Connection>;

// The text and number of the last system error, as the log lines end.
std::string lastError() {
  const int number = errno;
  return strf("error=%s,errorno=%d", std::strerror(number), number);
}

std::string keepAlive() {
  logDebug("KEEP_ACTIVE");
  Dedude::Buffer request;
  Protocol::Packet_C2S_KeepActive() >> request;
  return std::string(request.bytes());
}

}  // namespace

std::shared_ptr<Connection> Connection::current() {
  const std::lock_guard lock(MyThread::mutex);
  return currentConnection.lock();
}

void Connection::start() {
  {
    const std::lock_guard lock(MyThread::mutex);
    currentConnection = weak_from_this();
  }
  startReadThread();
  startSendThread();
}

void Connection::startReadThread() { startThread(&Connection::SocketReadThread, MyThread::isReadThreadEnd); }

void Connection::startSendThread() { startThread(&Connection::SocketSendThread, MyThread::isSendThreadEnd); }

// The end flag is cleared here, not in the thread: a connect that follows at once must not slip through in between.
void Connection::startThread(void (Connection::*body)(), std::atomic<bool>& endFlag) {
  endFlag = false;
  const bool started = MyThread::startJob([self = shared_from_this(), body, &endFlag]() mutable {
    ((*self).*body)();
    self->close();
    self.reset();
    endFlag = true;
  });
  if (started) return;
  close();
  endFlag = true;
}

int Connection::close() {
  const std::lock_guard lock(MyThread::mutex);
  if (!closed_.exchange(true)) {
    MyThread::isSocketOk = false;
    MyThread::sockfd = -1;
  }
  MyThread::cond.notify_all();
  return socket_->shutdown();
}

void Connection::logInIfReady() {
  if (closed_ || !greeted_ || xml_load_status == kXmlNotLoaded || std::exchange(loginQueued_, true)) return;
  logDebug("Login Name=%s", account_.c_str());
  CCCmdManager::login(account_);
}

void Connection::SocketReadThread() {
  logDebug("MyThread::SocketReadThread Begin");
  if (gatewayTarget_ && !passGateway()) return;
  if (!readGreeting()) return;
  greeted_ = true;
  // The request is made from the account's record and the channel, which belong to the main thread.
  threads::onMain([self = weak_from_this()] {
    if (const auto connection = self.lock()) connection->logInIfReady();
  });
  while (MyThread::threadRun && readFrame()) {
  }
}

bool Connection::passGateway() {
  logDebug("isWalled MyThread::SocketReadThread");
  const auto length = frames::readLength(*socket_);
  if (length) logDebug("Try Get Wall Status");
  const auto answer = length ? frames::readBody(*socket_, *length) : std::nullopt;
  if (!answer) {
    logDebug("read error 1 maybe wall is to strong");
    return false;
  }
  const u8 status = answer->front();
  logDebug("Read Wall Status %d", status);
  if (status != frames::kGatewayConnected) {
    logDebug("walled failed");
    return false;
  }
  logDebug("walled success");
  if (!socket_->writeAll(frames::kPreamble)) {
    logInfo("readerror %s", lastError().c_str());
    return false;
  }
  throughGateway_ = true;
  return true;
}

bool Connection::readGreeting() {
  logDebug("len=%d", 0);
  const std::string greeting = socket_->readSome(frames::kGreetingSize);
  const std::string error = lastError();
  const int length = static_cast<int>(greeting.size());
  logDebug("len=%d", length);
  if (length == 0) logDebug("readerror %s", error.c_str());
  for (int i = 0; i < length; ++i) logDebug("recv%d=%2.2x", i, static_cast<u8>(greeting[i]));
  return length > 0;
}

bool Connection::readFrame() {
  const auto length = frames::readLength(*socket_);
  if (!length) {
    logDebug("获取消息长度出错 readerror %s", lastError().c_str());
    return false;
  }
  const auto body = frames::readBody(*socket_, *length);
  if (!body) {
    logInfo("获取消息内容出错 readerror %s", lastError().c_str());
    return false;
  }
  MyThread::s_readBuffBank.addBuffer(frames::openFromServer(*body));
  return true;
}

void Connection::SocketSendThread() {
  if (!sendPreamble()) return;
  logDebug("MyThread::threadRun=%d", MyThread::threadRun.load());
  while (const auto payload = nextPayload()) {
    if (!socket_->writeAll(frames::fromClient(*payload))) return logInfo("senderror %s", lastError().c_str());
  }
}

bool Connection::sendPreamble() {
  if (gatewayTarget_) {
    logDebug("isWalled send Flag=0x02");
    socket_->writeAll(frames::gatewayRequest(*gatewayTarget_));  // a failure shows as an error of the read thread
    logDebug("isWalled send Flag=0x02 End");
    return true;
  }
  logDebug("not Walled connect the server");
  if (!socket_->writeAll(frames::kPreamble)) {
    logInfo("%s", lastError().c_str());
    return false;
  }
  logDebug("not Walled connect the server Success");
  return true;
}

std::optional<std::string> Connection::nextPayload() {
  auto& list = CCCmdManager::sendCmdArray;
  const auto ended = [this] { return closed_ || !MyThread::threadRun; };
  // Requests that were carried over from the last connection, or came early, wait for the login request.
  const auto requestDue = [&] {
    return !list.empty() && (loginTaken_ || list.front()->commandId() == Protocol::Packet_C2S_Login::kId);
  };
  // The server's patience runs by the real time, so this wait does too. Its silence means nothing here: that it
  // answers every keep-alive, only a real server can confirm.
  const std::chrono::duration<double> silence(settings::number("link.keep_alive_wait"));

  std::unique_lock lock(MyThread::mutex);
  {
    const threads::Idle idle;
    while (!MyThread::cond.wait_for(lock, silence, [&] { return ended() || requestDue(); })) {
      if (!gatewayTarget_ || throughGateway_) return keepAlive();
    }
  }
  if (ended()) return {};
  const std::unique_ptr<Dedude::Buffer> request = std::move(list.front());
  list.pop_front();
  lock.unlock();

  loginTaken_ = true;
  if (const u32 id = request->commandId()) logDebug("SEND %s id=%d", CCCmdS_2_CProcess::nameOf(id), id);
  logDebug("CCCmdManager::sendCmdArray.pop_front");
  return std::string(request->bytes());
}

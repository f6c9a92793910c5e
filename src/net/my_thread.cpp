#include "net/my_thread.h"

#include "net/deferred_queues.h"
#include "net/receive_queue.h"
#include "platform/cipher.h"
#include "platform/settings.h"
#include "platform/threads.h"
#include "state/open_requests.h"
#include "state/reset.h"

std::string MyThread::SERVER_IP;
int MyThread::SERVER_PORT = 0;
std::string MyThread::SERVER_ID = "1";
std::string MyThread::SERVER_NAME;
std::string MyThread::username;
bool MyThread::isWalled = false;
std::string MyThread::REPORT_IP;

// Never destroyed: detached threads may still use them while the process ends.
std::mutex& MyThread::mutex = *new std::mutex;
std::condition_variable& MyThread::cond = *new std::condition_variable;
std::mutex& MyThread::s_mutexBattle = *new std::mutex;
ReadBufferBank& MyThread::s_readBuffBank = *new ReadBufferBank;
CCCmdS_2_CProcessFix& MyThread::s_ProcessFix = *new CCCmdS_2_CProcessFix;

void MyThread::useDefaultServer() {
  SERVER_IP = REPORT_IP = settings::text("link.host");
  SERVER_PORT = static_cast<int>(settings::number("link.port"));
}

void MyThread::startThread(Body fn, void* arg) {
  startJob([=] { fn(arg); });
}

bool MyThread::startJob(std::function<void()> job) {
  const bool started = threads::start(std::move(job));
  if (!started) std::puts("create thread error");
  return started;
}

void MyThread::prepareReceiving() {
  s_readBuffBank.init();
  s_ProcessFix.init();
  OpenRequests::shared().linkIsNew();
}

void MyThread::reSetData() { forgetLastLogin(); }

u32 MyThread::getCount() { return Cipher::nextSequenceNumber(); }

std::string MyThread::reportAddress() {
  const std::string port = ":" + settings::text("link.report_port");
  if (REPORT_SEA_IP.empty()) REPORT_SEA_IP = REPORT_IP;
  if (REPORT_SEA_IP.find(port) == std::string::npos) REPORT_SEA_IP += port;
  return REPORT_SEA_IP;
}

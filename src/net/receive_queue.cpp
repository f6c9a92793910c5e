#include "net/receive_queue.h"

#include "config/loading.h"
#include "engine/scheduler.h"
#include "net/cmd_manager.h"
#include "net/my_thread.h"
#include "protocol/keep_alive.h"
#include "state/store/session.h"

namespace {

std::vector<void (*)()>& hubs() {
  static std::vector<void (*)()> all;
  return all;
}

}  // namespace

bool ReadBufferBank::addHub(void (*registMsgHandle)()) {
  hubs().push_back(registMsgHandle);
  return true;
}

void ReadBufferBank::addBuffer(std::unique_ptr<Dedude::Buffer> buf) {
  const std::lock_guard lock(readMutex);
  queue_.push_back(std::move(buf));
}

size_t ReadBufferBank::size() const {
  const std::lock_guard lock(readMutex);
  return queue_.size();
}

void ReadBufferBank::clear() {
  const std::lock_guard lock(readMutex);
  queue_.clear();
}

std::unique_ptr<Dedude::Buffer> ReadBufferBank::takeFirst() {
  const std::lock_guard lock(readMutex);
  if (queue_.empty()) return nullptr;
  auto first = std::move(queue_.front());
  queue_.pop_front();
  return first;
}

void ReadBufferBank::init() {
  if (std::exchange(prepared_, true)) return;
  scheduler().scheduleUpdate(this, kUpdatePriority, [this](float dt) { update(dt); });
  for (const auto registMsgHandle : hubs()) registMsgHandle();
}

void ReadBufferBank::update(float dt) {
  updateServerTime(dt);
  // Handlers look things up, and a server may speak before the login, while the loading thread still fills the tables.
  if (MyThread::isLoadingTables && xml_load_status == kXmlNotLoaded) return;
  if (const auto message = takeFirst()) CCCmdManager::processCmd(*message);
}

void ReadBufferBank::updateServerTime(float dt) {
  u32& serverTime = SessionStore::s_keepActive.serverTime;
  if (serverTime == 0) return;
  sinceWholeSecond_ += dt;
  if (sinceWholeSecond_ <= 1) return;
  const float whole = std::floor(sinceWholeSecond_);
  serverTime += static_cast<u32>(whole);
  sinceWholeSecond_ -= whole;
}

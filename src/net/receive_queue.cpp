#include "net/receive_queue.h"

#include "config/loading.h"
#include "engine/quick_taps.h"
#include "engine/scheduler.h"
#include "net/cmd_manager.h"
#include "net/my_thread.h"
#include "platform/clock.h"
#include "protocol/chat.h"
#include "protocol/keep_alive.h"
#include "state/chat_lines.h"
#include "state/store/session.h"

namespace {

// While he drags a map in a war, news must not pile up.
constexpr size_t kMostWhileTouching = 30;

std::vector<void (*)()>& hubs() {
  static std::vector<void (*)()> all;
  return all;
}

}  // namespace

bool ReadBufferBank::addHub(void (*registMsgHandle)()) {
  hubs().push_back(registMsgHandle);
  return true;
}

// The player may have switched a channel off, or the other servers. Their lines push no others out.
ReadBufferBank::Sort ReadBufferBank::sortOf(Dedude::Buffer& answer) {
  constexpr u32 kChatLine = Protocol::Packet_S2C_ChatMsg::kId;
  const u32 id = answer.commandId();
  if (id == Protocol::Packet_S2C_KeepActive::kId) return {id, 1};
  if (id != kChatLine) return {};
  answer.rewindToFields();
  const auto line = Protocol::read<Protocol::Packet_S2C_ChatMsg>(answer);
  answer.idx = 0;
  return {id, chat::kLinesKept, line.channel, !line.serverId.empty()};
}

void ReadBufferBank::addBuffer(std::unique_ptr<Dedude::Buffer> buf) {
  const Sort sort = sortOf(*buf);
  const auto alike = [&](const Waiting& other) { return other.sort == sort; };
  const std::lock_guard lock(readMutex);
  if (sort.kept && size_t(std::count_if(queue_.begin(), queue_.end(), alike)) >= sort.kept) {
    queue_.erase(std::find_if(queue_.begin(), queue_.end(), alike));
  }
  queue_.push_back({std::move(buf), sort, clocks::now()});
}

size_t ReadBufferBank::size() const {
  const std::lock_guard lock(readMutex);
  return queue_.size();
}

void ReadBufferBank::clear() {
  const std::lock_guard lock(readMutex);
  queue_.clear();
}

void ReadBufferBank::drop(std::initializer_list<u32> ids) {
  const std::lock_guard lock(readMutex);
  std::erase_if(queue_, [&](const Waiting& each) {
    return std::find(ids.begin(), ids.end(), each.answer->commandId()) != ids.end();
  });
}

ReadBufferBank::Waiting ReadBufferBank::takeFirst() {
  const std::lock_guard lock(readMutex);
  if (queue_.empty()) return {};
  Waiting first = std::move(queue_.front());
  queue_.pop_front();
  return first;
}

void ReadBufferBank::init() {
  if (std::exchange(prepared_, true)) return;
  scheduler().scheduleUpdate(this, kUpdatePriority, [this](float dt) { update(dt); });
  for (const auto registMsgHandle : hubs()) registMsgHandle();
}

void ReadBufferBank::update(float) {
  updateServerTime();
  // Handlers look things up, and a server may speak before the login, while the loading thread still fills the tables.
  if (MyThread::isLoadingTables && xml_load_status == kXmlNotLoaded) return;
  if (quickTaps::isTouching() && size() < kMostWhileTouching) return;
  // Chat and notices that came while no frame ran, as in another application, don't hold up what he asks for now.
  for (bool late = true; late;) {
    const Waiting next = takeFirst();
    if (!next.answer) return;
    const u32 id = next.answer->commandId();
    late = (next.sort.kept || id == Protocol::Packet_S2C_BroadMsg::kId) && clocks::now() - next.arrivedAt > 1;
    const clocks::Arrival then(next.arrivedAt);
    CCCmdManager::processCmd(*next.answer);
  }
}

void ReadBufferBank::updateServerTime() {
  u32& serverTime = SessionStore::s_keepActive.serverTime;
  if (serverTime != 0) serverTime = static_cast<u32>(clocks::now() + SessionStore::s_serverTimeDeltaT);
}

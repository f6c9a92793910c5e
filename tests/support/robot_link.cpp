#include "support/robot_link.h"

#include <thread>

#include "net/cmd_manager.h"
#include "net/command_table.h"
#include "net/my_thread.h"
#include "net/receive_queue.h"
#include "support/odd_delivery.h"
#include "support/robot.h"

namespace {

std::vector<std::string>* keptBack = nullptr;

std::unique_ptr<Dedude::Buffer> bufferOf(std::string_view message) {
  auto buffer = std::make_unique<Dedude::Buffer>();
  buffer->copyIn(message.data(), message.size());
  return buffer;
}

}  // namespace

void deliverBytes(std::string_view message) {
  if (keptBack) return void(keptBack->emplace_back(message));
  const bool outer = std::exchange(misfitsAllowed, true);
  CCCmdManager::processCmd(*bufferOf(message));
  misfitsAllowed = outer;
}

std::vector<std::string> answersDuring(const std::function<void()>& work) {
  std::vector<std::string> answers;
  keptBack = &answers;
  work();
  keptBack = nullptr;
  return answers;
}

RobotLink::RobotLink() {
  MyThread::useDefaultServer();
  MyThread::prepareReceiving();
  MyThread::isSocketOk = true;
}

RobotLink::~RobotLink() { hangUp(); }

void RobotLink::hangUp() {
  constexpr int kMostMilliseconds = 5000;
  const auto ended = [] { return MyThread::isReadThreadEnd && MyThread::isSendThreadEnd; };
  MyThread::disConnectSocket();
  for (int i = 0; i < kMostMilliseconds && !ended(); ++i) std::this_thread::sleep_for(std::chrono::milliseconds(1));
  EXPECT_TRUE(ended()) << "the threads of the link do not end";
}

const std::vector<std::string>& RobotLink::sentBytes() {
  const size_t known = sent_.size();
  if (const std::lock_guard lock(MyThread::mutex); MyThread::isSendThreadEnd) {  // else they belong to a real server
    for (const auto& request : CCCmdManager::sendCmdArray) sent_.emplace_back(request->bytes());
    CCCmdManager::sendCmdArray.clear();
  }
  for (size_t i = known; i < sent_.size() && loggedIn(); ++i) serve(sent_[i]);
  return sent_;
}

std::vector<u32> RobotLink::sentIds() {
  std::vector<u32> ids;
  for (const std::string& request : sentBytes()) ids.push_back(bufferOf(request)->commandId());
  return ids;
}

int RobotLink::timesSent(u32 id) { return static_cast<int>(sentWithId(id).size()); }

std::vector<std::unique_ptr<Dedude::Buffer>> RobotLink::sentWithId(u32 id) {
  std::vector<std::unique_ptr<Dedude::Buffer>> found;
  for (const std::string& request : sentBytes()) {
    auto buffer = bufferOf(request);
    buffer->rewindToFields();
    if (buffer->commandId() == id) found.push_back(std::move(buffer));
  }
  return found;
}

void RobotLink::failNotSent(u32 id) {
  ADD_FAILURE() << "request " << id << " " << CCCmdS_2_CProcess::nameOf(id)
                << " was not sent; these were: " << testing::PrintToString(sentIds());
}

Robot& RobotLink::forgetSent() {
  sentBytes();
  sent_.clear();
  return robot();
}

Robot& RobotLink::queue(std::string_view message) {
  MyThread::s_readBuffBank.addBuffer(bufferOf(message));
  return robot();
}

Robot& RobotLink::offline() {
  MyThread::isSocketOk = false;
  return robot();
}

Robot& RobotLink::online() {
  MyThread::isSocketOk = true;
  return robot();
}

Robot& RobotLink::robot() { return static_cast<Robot&>(*this); }

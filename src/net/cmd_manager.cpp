#include "net/cmd_manager.h"

#include "net/my_thread.h"
#include "net/protocol/requests/account.h"
#include "platform/log.h"

CCCmdManager::SendList& CCCmdManager::sendCmdArray = *new SendList;

bool CCCmdManager::addSendCmd(std::unique_ptr<Dedude::Buffer> buf) {
  if (!MyThread::isSocketOk) return false;
  const u32 id = buf->commandId();
  logDebug("addSendCmd id=%d", id);
  const std::lock_guard lock(MyThread::mutex);
  const bool isLogin = id == Protocol::Packet_C2S_Login::kId;
  sendCmdArray.insert(isLogin ? sendCmdArray.begin() : sendCmdArray.end(), std::move(buf));
  MyThread::cond.notify_all();
  return true;
}

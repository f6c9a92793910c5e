#include "net/cmd_manager.h"

#include "net/command_table.h"
#include "net/handlers/rows.h"
#include "net/my_thread.h"
#include "net/observer_param.h"
#include "platform/clock.h"
#include "platform/log.h"
#include "protocol/keep_alive.h"
#include "protocol/requests/account.h"
#include "state/open_requests.h"
#include "state/store/session.h"

namespace {

auto& held = *new CCCmdManager::SendList;  // guarded by MyThread::mutex

void takeServerTime(Dedude::Buffer& buf) {
  const auto keepAlive = Protocol::read<Protocol::Packet_S2C_KeepActive>(buf);
  if (SessionStore::s_loginTime == 0) SessionStore::s_loginTime = static_cast<i32>(keepAlive.serverTime);
  SessionStore::s_serverTimeDeltaT = static_cast<i32>(keepAlive.serverTime - clocks::arrival());
  SessionStore::s_keepActive = keepAlive;
  const i64 serverNow = clocks::now() + SessionStore::s_serverTimeDeltaT;
  if (CCCmdManager::onServerHour) CCCmdManager::onServerHour(clocks::local(serverNow).tm_hour);
}

}  // namespace

CCCmdManager::SendList& CCCmdManager::sendCmdArray = *new SendList;

void CCCmdManager::holdUnsent() {
  const std::lock_guard lock(MyThread::mutex);
  sendCmdArray.remove_if([](const auto& request) {
    const u32 id = request->commandId();
    return id == Protocol::Packet_C2S_Login::kId || id == Protocol::Packet_C2S_LoadCharInfo::kId;
  });
  held.splice(held.end(), sendCmdArray);
}

void CCCmdManager::forgetHeld() {
  const std::lock_guard lock(MyThread::mutex);
  held.clear();
}

bool CCCmdManager::addSendCmd(std::unique_ptr<Dedude::Buffer> buf) {
  if (!MyThread::isSocketOk) return false;
  const u32 id = buf->commandId();
  logDebug("addSendCmd id=%d", id);
  const std::lock_guard lock(MyThread::mutex);
  const bool isLogin = id == Protocol::Packet_C2S_Login::kId;
  sendCmdArray.insert(isLogin ? sendCmdArray.begin() : sendCmdArray.end(), std::move(buf));
  if (id == Protocol::Packet_C2S_LoadCharInfo::kId) sendCmdArray.splice(sendCmdArray.end(), held);
  MyThread::cond.notify_all();
  return true;
}

void CCCmdManager::processCmd(Dedude::Buffer& buf) {
  u32 id = 0;
  buf.copyOut(&id, sizeof id);
  OpenRequests::shared().heard(id);
  if (id == Protocol::Packet_S2C_KeepActive::kId) return takeServerTime(buf);

  const char* name = CCCmdS_2_CProcess::nameOf(id);
  logDebug("GET %s id=%d", name, id);
  if (const auto handler = CCCmdS_2_CProcess::handlerOf(id)) {
    handler(id, buf);
    const auto param = Ref<ObserverParamStu>::adopt(new ObserverParamStu(kCmdIdNotification, static_cast<int>(id)));
    notifications::post(kCmdIdNotification, param);
  } else {
    logDebug("HAS NO PROCESS %s id=%d", name, id);
    if (!Handlers::layouts().contains(id)) logInfo("nothing is known of answer %u %s", id, name);
  }
  const u32 readByHandler = buf.idx;
  notifications::post(std::to_string(id), &buf);
  const u32 read = std::max(readByHandler, buf.idx);
  // Where nobody reads anything, the coming of the answer is all that counts.
  if (read > sizeof id && read < buf.bufLen) logInfo("%u bytes are left of answer %u %s", buf.bufLen - read, id, name);
  logDebug("END %s id=%d", name, id);
}

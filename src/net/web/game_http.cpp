#include "net/web/game_http.h"

#include "net/web/service.h"
#include "net/web/signing.h"
#include "platform/cipher.h"
#include "platform/log.h"
#include "platform/settings.h"
#include "platform/threads.h"

using namespace web;

CCGameHttp::CCGameHttp() : m_slot(std::make_shared<Slot>()) { s_http_gameCode = settings::text("web.gameCode"); }

CCGameHttp* CCGameHttp::sharedGameHttp() {
  static auto* const s_gameHttp = new CCGameHttp;
  return s_gameHttp;
}

bool CCGameHttp::checkStatus() {
  if (s_isHttpBusyNow) {
    logDebug("s_isHttpBusyNow");
    return false;
  }
  s_isHttpBusyNow = true;
  s_retcode = 0;
  return true;
}

void CCGameHttp::resetDatas() {
  s_isHttpBusyNow = false;
  m_slot->end = nullptr;
}

bool CCGameHttp::start(Service service) {
  if (!checkStatus()) return false;
  m_slot->end = std::move(service.end);
  std::optional<Transfer> transfer = service.ask();
  if (!transfer) {
    threads::onMain([this] { finish(); });
  } else if (!startThread(std::move(*transfer), std::move(service.read))) {
    resetDatas();
    return false;
  }
  return true;
}

void CCGameHttp::startWhenFree(Service service) {
  if (s_isHttpBusyNow)
    m_slot->waiting.push_back(std::move(service));
  else if (!start(service) && service.end)
    service.end();
}

bool CCGameHttp::startThread(Transfer transfer, Reader read) {
  m_slot->read = std::move(read);
  m_slot->transferring = threads::start([this, transfer = std::move(transfer)] {
    Answer answer{perform(transfer)};
    if (answer.status == kHttpOk) answer.json = parseJson(answer.body);
    threads::onMain([this, answer = std::move(answer)] { waitHttpBack(answer); });
  });
  if (!m_slot->transferring) std::puts("create thread error");
  return m_slot->transferring;
}

void CCGameHttp::followWith(Transfer transfer, Reader read) {
  s_retcode = 0;
  startThread(std::move(transfer), std::move(read));
}

void CCGameHttp::waitHttpBack(const Answer& answer) {
  m_slot->transferring = false;
  m_slot->lastAnswer = answer;
  s_retcode = answer.status;
  const Reader read = std::exchange(m_slot->read, nullptr);
  if (read && answer.status == kHttpOk) read(answer);
  if (!m_slot->transferring) finish();
}

void CCGameHttp::finish() {
  const auto end = std::move(m_slot->end);
  resetDatas();
  if (end) end();
  while (!s_isHttpBusyNow && !m_slot->waiting.empty()) {
    Service next = std::move(m_slot->waiting.front());
    m_slot->waiting.pop_front();
    startWhenFree(std::move(next));
  }
}

std::string CCGameHttp::getAuthBasic(Text user, Text password) {
  return "Authorization:Basic " + Cipher::base64(user + ":" + password);
}

std::string CCGameHttp::replaceSpace(std::string text) {
  std::replace(text.begin(), text.end(), ' ', '-');
  return text;
}

std::string CCGameHttp::testAppAuth(Text key, Text text) { return game_http_getHmacSha1(key, text); }

Transfer CCGameHttp::httpGet(Text path, Text user, Text password, Text signParams, bool isFullUrl) {
  return signedTransfer(Verb::get, isFullUrl ? "" : s_IP_Addr(), replaceSpace(path), {}, signParams, user, password);
}

Transfer CCGameHttp::httpPost(Text path, Text body, Text signParams, Text user, Text password) {
  return signedTransfer(Verb::post, s_IP_Addr(), path, body, signParams, user, password);
}

Transfer CCGameHttp::httpPut(Text path, Text body, Text user, Text password) {
  Transfer transfer = bareTransfer(Verb::put, s_IP_Addr() + path, body);
  if (user.empty() || password.empty())
    addSignature(transfer, path, {});
  else
    addLogin(transfer, user, password);
  return transfer;
}

Transfer CCGameHttp::httpGetServers(Text path, Text user, Text password, Text signParams) {
  Transfer transfer = signedTransfer(Verb::get, s_IP_Addr(), path, {}, signParams, user, password);
  transfer.verbose = logs::debugging();
  return transfer;
}

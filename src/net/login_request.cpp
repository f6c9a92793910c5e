#include "net/login_request.h"

#include "net/cmd_manager.h"
#include "net/web/game_http.h"
#include "platform/cipher.h"
#include "platform/log.h"
#include "platform/settings.h"
#include "platform/utf8.h"
#include "protocol/requests/account.h"
#include "state/store/device.h"

namespace {

constexpr int kOldestMinor = 17;
constexpr std::string_view kUnrestrictedChannel = "360tg";

AuthFlag decideAuthFlag() {
  UserAuthInfo& person = CCGameHttp::m_authInfo;
  if (DeviceStore::current_chanel_flag == kUnrestrictedChannel) {
    CCGameHttp::s_checkAuthenticationSuc = true;
    person.xzflag = 0;
  }
  const bool minor = person.xzflag != 0 && person.age <= kOldestMinor;
  return minor || !CCGameHttp::s_checkAuthenticationSuc ? AuthFlag::Restricted : AuthFlag::Free;
}

}  // namespace

std::string loginSignature(std::string_view account, u8 authFlag) {
  const Protocol::Packet_C2S_Login fixed;
  return Cipher::getMD5String(std::to_string(fixed.loginId).append(account) + fixed.extra1 +
                              std::to_string(fixed.code1) + std::to_string(authFlag) +
                              settings::text("link.signing_constant"));
}

void CCCmdManager::login(std::string_view account) {
  Protocol::Packet_C2S_Login request;
  request.account = utf8::cutToBytes(account, request.account.kRoom);
  request.authFlag = static_cast<u8>(decideAuthFlag());
  request.sign = loginSignature(request.account, request.authFlag);
  logDebug("login MD5=");  // without the signature, which anybody could replay
  request.send();
}

#include "login/accounts/platform_logins.h"

#include "login/accounts/account_checks.h"
#include "login/login_tools.h"
#include "platform/java_tools.h"
#include "platform/settings.h"
#include "state/channel.h"
#include "ui/kit/kit.h"

namespace login {
namespace {

using User = GameUserData;

struct PlatformRow {
  SdkLogin login;
  void (PlatformLoginLayer::*poll)(float);
};

// In the order of PlatformLoginLayer::Platform. The 360 SDK answers through Sina's keys.
constexpr PlatformRow kPlatforms[] = {
    {{User::kQqLogin, "getQqCurOpenId", "isGetQqOpenEnd", "getQqOpenIdString", "QQLogin", false},
     &PlatformLoginLayer::waitQQloginRes},
    {{User::kSinaLogin, "sinaLogin", "getIsGetSinaUserIdEnd", "getSinaUserId", "SinaLogin", true},
     &PlatformLoginLayer::waitSinaloginRes},
    {{User::kOtherLogin, "login360", "getIsGetSinaUserIdEnd", "getSinaUserId", "360Login", true},
     &PlatformLoginLayer::wait360LoginRes},
    {{User::kWeiXinLogin, "getWeiXinCurOpenId", "isGetWeiXinOpenEnd", "getWeiXinOpenIdString", "WeiXinLogin", false},
     &PlatformLoginLayer::waitWeiXinLoginRes},
};

const PlatformRow& rowOf(int platform) { return kPlatforms[platform - PlatformLoginLayer::kQq]; }

}  // namespace

std::string SdkLogin::password() const { return settings::text(strf("web.passwordOfLoginType%d", int(type))); }

void PlatformLoginLayer::tell(const Text& text, OnComfirm* receiver) { notice(text, boxZ(), receiver); }

void PlatformLoginLayer::startPlatformLogin(int platform) {
  if (platform < kQq || platform > kWeiXin || (platform == k360 && !on360Channel())) return;
  JavaTools::getInfo(rowOf(platform).login.startKey);
  schedule(rowOf(platform).poll);
}

void PlatformLoginLayer::waitQQloginRes(float) { poll(kQq); }
void PlatformLoginLayer::waitSinaloginRes(float) { poll(kSina); }
void PlatformLoginLayer::wait360LoginRes(float) { poll(k360); }
void PlatformLoginLayer::waitWeiXinLoginRes(float) { poll(kWeiXin); }

void PlatformLoginLayer::poll(Platform platform) {
  const auto& [sdk, timer] = rowOf(platform);
  if (!javaSays(sdk.endKey)) return;
  unschedule(timer);
  const std::string identity = JavaTools::getInfo(sdk.identityKey);
  if (platform == k360 && identity.empty()) return removeFromParent();

  CCProgress::openProgress();
  trial_.begin();
  User::s_loginType = sdk.type;
  if (sdk.identityIsAccount) User::s_vornId = identity;
  platformAnswered(sdk);
  if (platform == k360) {
    trial_.accept();
    return platformAccountKnown();
  }
  loginManager().getOtherLoginUsername({this, &PlatformLoginLayer::waitGetOtherLoginNameRes});
}

void PlatformLoginLayer::waitGetOtherLoginNameRes(bool ok, int) {
  if (ok) {
    trial_.accept();
    User::ClearData();
    return platformAccountKnown();
  }
  CCProgress::closeProgress();
  trial_.giveBack();
  tell(serviceMessageOr(CCGameHttp::s_loginGameInfo, "newlogin.loginfaith"));
}

void PlatformLoginLayer::onLeave() {
  ModalLayer::onLeave();
  trial_.giveBack();
}

}  // namespace login

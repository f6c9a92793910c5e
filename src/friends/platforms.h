#pragma once

#include "net/sdk_calls.h"
#include "platform/java_tools.h"

namespace friends {

// A microblog that the phone may be bound to.
struct Platform {
  const char* token;     // the Java getter that gives something once it is bound
  const char* loginEnd;  // ... and "true" once its login is through; null where there is none
  const char* bind;
  const char* agent;
  const char* looks;
  void (*share)(const std::string& text);

  bool bound() const { return !JavaTools::getInfo(token).empty(); }
  bool loggedIn() const { return bound() && (!loginEnd || JavaTools::getInfo(loginEnd) == "true"); }
};

inline constexpr Platform kPlatforms[] = {
    {"getQqWeiboAccessToken", "isGetQqOpenEnd", "qqShared", "qq", "c257", SdkCalls::shareQQNode},
    {"getSinaWeiboAccessToken", "getIsGetSinaUserIdEnd", "sinaShared", "sina", "c259", SdkCalls::shareSinaNode},
    {"isRenrenOk", nullptr, "renrenShared", "renren", "c258", SdkCalls::shareRenrenNode},
};
inline constexpr int kPlatformCount = std::size(kPlatforms);

inline int boundPlatforms() {
  return std::count_if(std::begin(kPlatforms), std::end(kPlatforms), [](const Platform& each) { return each.bound(); });
}

}  // namespace friends

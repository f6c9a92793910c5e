#pragma once

#include "engine/scheduler.h"
#include "net/web/game_http.h"

namespace login {

// Asks the update service whether this version may run, as soon as the web client is free.
class CCGameVersionManager : public Object {
 public:
  static inline CCGameVersionManager* s_versionManager = nullptr;
  static CCGameVersionManager* sharedVersionManager();
  static void releaseVersionManager();

  void checkGameVersion(CCGameHttp::UpdateCallback then);
  void waitHttpRes(float);

 private:
  CCGameHttp::UpdateCallback then_;
};

}  // namespace login

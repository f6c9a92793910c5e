#include "login/version_manager.h"

namespace login {

CCGameVersionManager* CCGameVersionManager::sharedVersionManager() {
  if (!s_versionManager) s_versionManager = new CCGameVersionManager;
  return s_versionManager;
}

void CCGameVersionManager::releaseVersionManager() {
  if (!s_versionManager) return;
  scheduler().unscheduleAll(s_versionManager);
  std::exchange(s_versionManager, nullptr)->autorelease();
}

void CCGameVersionManager::checkGameVersion(CCGameHttp::UpdateCallback then) {
  then_ = std::move(then);
  scheduler().schedule(this, &CCGameVersionManager::waitHttpRes);
}

void CCGameVersionManager::waitHttpRes(float) {
  if (!CCGameHttp::sharedGameHttp()->getGameUpdateInfo(then_)) return;
  scheduler().unschedule(this, &CCGameVersionManager::waitHttpRes);
}

}  // namespace login

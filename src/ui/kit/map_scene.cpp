#include "ui/kit/map_scene.h"

#include "platform/java_tools.h"
#include "state/store/device.h"
#include "ui/dialog/socket_error_layer.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"
#include "ui/resources/get_file.h"
#include "ui/resources/optional_download_dialog.h"

namespace {

constexpr float kWatchSeconds = 0.2f, kAskAfterSeconds = 2;
constexpr int kQuestionZ = 60;

}  // namespace

MapBackground::MapBackground(MapPicture picture) : picture_(std::move(picture)) {
  setAnchor(kBottomLeft);
  logDebug("动态加载 %s", picture_.full.c_str());
  logDebug("动态加载 %s", GetFile::textureOfSheet(picture_.full).c_str());
  hiResLoaded_ = picture_.small.empty() || fullIsThere();
  logDebug(hiResLoaded_ ? "both exist" : "缺少资源");
  show(hiResLoaded_ ? picture_.full : picture_.small);
  if (hiResLoaded_) return;

  const bool onWifi = JavaTools::isInWifiStaus();
  if (!onWifi && picture_.mayAsk && DeviceStore::isShowDownloadComfirm) {
    schedule(&MapBackground::downloadChoose, kAskAfterSeconds);
  } else if (onWifi || DeviceStore::isAllowedDownload) {
    MapBackground::onOk(false);
  }
}

void MapBackground::downloadChoose(float) {
  unschedule(&MapBackground::downloadChoose);
  showOnScene(make<CCDynamicDownloadDialog>(this), kQuestionZ);
}

void MapBackground::onOk(bool) {
  GetFile::checkPlistExistAndDownLoad(picture_.full);
  schedule(&MapBackground::downloadListener, kWatchSeconds);
}

void MapBackground::downloadListener(float) {
  if (!fullIsThere()) return;
  unschedule(&MapBackground::downloadListener);
  sheets_.unload(picture_.small);
  show(picture_.full);
  hiResLoaded_ = true;
  logDebug("下载完成！！！");
}

bool MapBackground::fullIsThere() const { return GetFile::checkPlistExist(picture_.full); }

void MapBackground::show(const std::string& sheet) {
  sheets_.load(sheet);
  setFrameNamed(picture_.frame);
  stretchTo(picture_.size);
}

HudControls* addMapSceneParts(Scene* scene, const MapSceneParts& parts) {
  Node* hud = makeWindow("CCGamePublicWidget"_door, {.p = jsonOf({{"inCity", parts.inCity}})});
  if (hud) scene->addChild(hud, parts.hudZ, parts.hudTag);
  addLinkWatchAndChat(scene);
  return dynamic_cast<HudControls*>(hud);
}

void addLinkWatchAndChat(Scene* scene) {
  scene->addChild(make<CCSocketErrorLayer>());
  if (Node* chat = makeWindow("CCPublicChatLayer"_door)) {
    scene->addChild(chat, MapSceneParts::kChatZ, MapSceneParts::kChatTag);
  }
}

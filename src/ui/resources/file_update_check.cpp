#include "ui/resources/file_update_check.h"

#include "config/texts.h"
#include "config/xml_config.h"
#include "config/xml_parser.h"
#include "engine/director.h"
#include "platform/java_tools.h"
#include "platform/log.h"
#include "state/store/device.h"
#include "ui/resources/get_file.h"
#include "ui/resources/resource_download.h"

namespace {

constexpr const char* kUpdateList = "UI/updateFiles.xml";
constexpr const char* kAppliedVersionKey = "fileVersionCode";

std::string updatedCopy(std::string path) {
  TextTools::replaceStr(path, "%20", " ");
  return files::storageRoot() + "Update/" + path;
}

}  // namespace

MyCheckFilesUpdate* MyCheckFilesUpdate::getInstance() {
  if (!mThis) mThis = new MyCheckFilesUpdate;
  return mThis;
}

void MyCheckFilesUpdate::checkFilesNeedUpdate(Node* scene) {
  auto* check = CCResourceDownload::sharedResourceDownload(scene, true);
  check->addForceCheckFile(kUpdateList);
  check->beginCheck({this, &MyCheckFilesUpdate::resCheck});
  check->setVisible(false);
}

void MyCheckFilesUpdate::resCheck(bool ok, int) {
  if (!ok || !CCMyXmlParser().initAndBeginWithFilePath(XML_NAME::UpdateList, files::storageRoot() + kUpdateList)) {
    return launchGame();
  }
  auto* check = CCResourceDownload::sharedResourceDownload(nullptr, true);
  config::updatedFiles().clear();
  fileVersionCode_ = config::toInt(JavaTools::jniGetStrValue(kAppliedVersionKey));
  XmlRecords entries = config::loadedTable(XML_NAME::UpdateList).children("GameVersion");
  listFiles(entries.find("name", DeviceStore::gameVersionName), *check);
  check->beginCheck({this, &MyCheckFilesUpdate::filesUpdate});
}

void MyCheckFilesUpdate::listFiles(XmlRecord gameVersion, CCResourceDownload& check) {
  const int applied = fileVersionCode_;
  for (XmlRecord version : gameVersion.children("version")) {
    fileVersionCode_ = version.integer("name");
    for (const std::string& path : version.children("File").texts("name")) {
      config::updatedFiles()[path] = gameVersion.text("name");
      if (applied >= fileVersionCode_) {
        if (files::staysInside(path) && files::exists(updatedCopy(path))) continue;
        logInfo("%s not exist", path.c_str());
      }
      check.addUpdateFiles(path);
    }
  }
}

void MyCheckFilesUpdate::filesUpdate(bool ok, int) {
  if (ok) {
    JavaTools::jniSetStrValue(kAppliedVersionKey, std::to_string(fileVersionCode_));
  } else {
    config::updatedFiles().clear();
  }
  launchGame();
}

void MyCheckFilesUpdate::launchGame() {
  if (makeLaunchLayer && runningScene()) runningScene()->addChild(makeLaunchLayer());
}

void MyCheckFilesUpdate::checkGameSoUpdate() {
  for (auto& [path, gameVersion] : config::updatedFiles()) {
    auto correct = GetFile::s_gameFileMd5.find(path);
    if (!path.ends_with(".so") || correct == GetFile::s_gameFileMd5.end() || correct->second.empty()) continue;
    if (JavaTools::getToolInfo("getFileMd5", updatedCopy(path)) != correct->second) continue;
    JavaTools::getToolInfo("updateGameSo", updatedCopy(path));
  }
}

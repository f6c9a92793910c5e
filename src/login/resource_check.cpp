/*
 * Has the configuration tables and listed resources checked by the downloader, then loads the
 * sprite sheets and connects to the server. The constructor registers the resource versions and
 * starts a timer that queues one file a tick. When the lists run out, beginCheck() takes over and
 * reports to resCheck(). A failed check or connection shows a message and removes the layer.
 */
#include "login/resource_check.h"

#include "config/xml_config.h"
#include "login/login_tools.h"
#include "state/channel.h"
#include "state/store/login.h"
#include "ui/kit/kit.h"
#include "ui/resources/get_file.h"
#include "ui/resources/resource_download.h"

namespace login {
namespace {

constexpr XML_NAME kResourceList{827};  // has no file of its own; empty unless something has registered it
// The pause between two queued files: 50 files take about five seconds to queue.
constexpr float kSecondsAFile = 0.1f;
constexpr int kFailureZ = 1005;

// The small package starts without them.
constexpr const char* kSheets[] = {
    "UI/MainUI.plist",
    "Image/Anim/ProcessBar.plist",
    "UI/c_1.plist",
    "UI/c_2.plist",
    "UI/d_1.plist",
    "UI/d_2.plist",
    "UI/d_3.plist",
    "UI/b.plist",
    "Image/BattleUI/BattleUI.plist",
    "Image/CropsIcon.plist",
    "UI/loading1.plist",
    "Image/AreaMap/AreaItemEffect.plist",
    "Image/CampaignIcon.plist",
    "Image/Campaign/slt.plist",
    "UI/Guide_JT.plist",
    "Image/Anim/tsfg.plist",
    "Image/Anim/NewMail.plist",
    "Image/Anim/qt172.plist",
    "Image/QT234.plist",
};

const char* backdrop() {
  if (isSmallPackage()) return "a415.png";
  return LoginStore::s_randomNum == 1 ? "UI/i22.png" : "UI/i21.png";
}

const Door kDoor = door<CCResourceCheck>("CCResourceCheck");

}  // namespace

CCResourceCheck::CCResourceCheck()
    : tables_(config::table(XML_NAME::XmlFiles).children("File")),
      resources_(config::loadedTable(kResourceList).children("File")) {
  fitToScreen(this);
  claimTouches(0, true);
  if (CCProgress::getProgress()) CCProgress::closeProgress();
  picture(this, backdrop(), {}, kBottomLeft);
  // Done before the timer starts, so the versions are in place when the resources are queued.
  for (XmlRecord file : resources_) GetFile::s_gameFileMd5[file.text("name")] = file.text("version");
  check_ = CCResourceDownload::sharedResourceDownload(runningScene(), false);
  check_->setTotalNum(tables_.size() + resources_.size());
  schedule(&CCResourceCheck::checkTimer, kSecondsAFile);
}

void CCResourceCheck::checkTimer(float) {
  // Without the downloader the check can't go on, so this counts as a failed one.
  if (!check_) return resCheck(false, 0);
  const int next = queued_++;
  // One index runs through both lists and relies on an empty record past the end. With 3 tables
  // and 2 resources, 0 to 2 are tables, 3 and 4 are resources, and 5 starts the check.
  if (const XmlRecord table = tables_[next]) {
    check_->addCheckFile(table.text("name"), false, "XmlConfig/1210/", true, true);
    GetFile::s_gameFileMd5Checked[table.text("name")] = true;
  } else if (const XmlRecord resource = resources_[next - tables_.count()]) {
    check_->addCheckFile(resource.text("name"), false, "", true, true);
  } else {
    unschedule(&CCResourceCheck::checkTimer);
    check_->beginCheck({this, &CCResourceCheck::resCheck}, "resdownload.text6");
  }
}

void CCResourceCheck::resCheck(bool ok, int) {
  if (!ok) {
    removeCover();
    notice(std::string("download failed"), kFailureZ);
    return removeFromParent();
  }
  if (covered()) CCProgress::openProgress();
  // Loaded after the check, because a small package may lack the sheets until then.
  for (const char* sheet : kSheets) frames::loadSheet(sheet);
  loginManager().connectServer({this, &CCResourceCheck::waitConnectRes});
}

void CCResourceCheck::waitConnectRes(bool ok, int code) {
  afterConnect(ok, connectFailureKey(code), kFailureZ);
  // After a failure the layer goes too; after a success it stays.
  if (!ok) removeFromParent();
}

}  // namespace login

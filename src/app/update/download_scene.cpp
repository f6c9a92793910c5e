/*
 * Shows the download of a new game package and decides what follows it. The scene adds a layer,
 * which starts the worker and then looks at the worker's static results every half second. A
 * finished download leads to the installation or to a notice about the digest, a failed one to a
 * question whose answer may replace the layer with a fresh one.
 */
#include "app/update/download_scene.h"

#include "app/update/package_download.h"
#include "platform/java_tools.h"
#include "state/client_records.h"
#include "state/store/device.h"
#include "ui/kit/kit.h"

namespace {

constexpr float kPollSeconds = 0.5f;
constexpr int kBoxTag = 19891004;
constexpr double kAsGoodAsDone = 99.999;
constexpr Vec kBarAt{400, 99};

constexpr Piece kLayout[] = {
    picture("UI/i_09_normal.png", kScreenCentre),
    picture("b20.png", kBarAt).atZ(1),
    label("pretext.updategame.download", {400, 77}, 16).atZ(3),
};

void addDownloadTo(Node* scene) {
  auto* layer = make<CDownloadLayer>();
  layer->download(DeviceStore::gameUpdateInfo.file_path, DeviceStore::gameApkDownLoadPath);
  scene->addChild(layer, 2);
}

const Door kDoor = door<CCGameUpdate>("CCGameUpdate");

}  // namespace

CCGameUpdate::CCGameUpdate() { addDownloadTo(this); }

bool CDownloadLayer::download(const std::string& remote, const std::string& local) {
  CDownloadThread::remote = remote;
  CDownloadThread::local = local;
  // This resets the result flags, so it has to come before the first poll, which could otherwise
  // see the failure of an earlier attempt.
  CDownloadThread::startDownload();

  addPieces(this, kLayout);
  bar_ = add(make<ProgressTimer>(spriteOf("UI/b21.png")), kBarAt, 2);
  percentLabel_ = add(make<BitmapLabel>("0.0%", "fonts/arial16.fnt"), kBarAt, 4);
  percentLabel_->setColour(kPaleYellow);
  schedule(&CDownloadLayer::downloadSchedule, kPollSeconds);
  fitToScreen(this);
  setBackKeyEnabled(true);
  return true;
}

void CDownloadLayer::downloadSchedule(float) {
  const double percent = CCurl::downloadPercentage;
  percentLabel_->setText(strf("%.2f%%", percent));
  bar_->setPercent(percent);
  if (isCheckMD5Ok) return finish();
  if (!CCurl::DownFileOK) ask(kRetry, "pretext.updategame.downloaderror", 50, kBoxTag);
}

void CDownloadLayer::finish() {
  // The poll must stop first: it would start the installation again every half second, or write to
  // the bar and label removed below.
  unschedule(&CDownloadLayer::downloadSchedule);
  if (CCurl::MD5Right) return JavaTools::installGameAPK();
  removeAllChildren();
  notice("pretext.updategame.md5checkerror", 55, this);
}

// Each box remembers its own question, since the back key can put a second one over it.
void CDownloadLayer::ask(Asked what, const char* key, int z, int tag) {
  // While a failure lasts, each poll asks again; the tag keeps the boxes from piling up.
  if (tag != kNoTag && runningScene()->childByTag(tag)) return;
  const auto yes = [this, what](bool ticked) {
    asked_ = what;
    onOk(ticked);
  };
  asked_ = what;
  question(this, {.text = key, .form = Question::CentredBlock, .z = z, .tag = tag, .yes = yes})->setOnCancel(this);
}

void CDownloadLayer::onOk(bool) {
  switch (asked_) {
    case kQuit: return director().end();
    case kRetry: return retry();
    // The failure flag is still set, so the resumed poll brings back the retry question, and the
    // player can try again once connected.
    case kWifi: JavaTools::gotoWIFISetting(); return schedule(&CDownloadLayer::downloadSchedule, kPollSeconds);
  }
}

void CDownloadLayer::retry() {
  if (JavaTools::isConnectWIFI()) {
    // The layer may be gone after this call, so the next line uses none of its members.
    removeFromParent();
    return addDownloadTo(runningScene());
  }
  unschedule(&CDownloadLayer::downloadSchedule);
  ask(kWifi, "pretext.updategame.wifistate", 52, kNoTag);
}

void CDownloadLayer::onCancel() { director().end(); }
void CDownloadLayer::onComfirm() { director().end(); }

void CDownloadLayer::onBackKey() {
  if (CCurl::downloadPercentage >= kAsGoodAsDone) return director().end();
  ask(kQuit, "pretext.updategame.downloadexit", 160, kBoxTag);
}

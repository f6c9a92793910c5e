#include "ui/resources/resource_download.h"

#include "config/texts.h"
#include "engine/director.h"
#include "platform/log.h"
#include "state/channel.h"
#include "ui/kit/figures.h"
#include "ui/kit/pieces.h"
#include "ui/resources/get_file.h"
#include "ui/widgets/builders.h"

namespace {

constexpr int kPriority = -128;
constexpr int kFetchFailed = 1;
constexpr float kPollSeconds = 0.1f;
constexpr float kCreep = 0.1f;  // percent a poll, so that the bar moves while one file takes long
constexpr float kTextY = 20;
constexpr int kFontSize = 16;
constexpr double kKilo = 1024;

// The small package brings these pictures along, outside any folder.
Sprite* panelPicture(const std::string& name) { return fileOrEmpty(isSmallPackage() ? name : "UI/" + name); }

Label* addFigure(Node* panel, float x, int z) {
  Vec at{x, kTextY};
  Label* figure = panel->add(UiBuilders::createLab("", kPaleYellow, at, kFontSize), at, z);
  figure->setVisible(false);
  return figure;
}

}  // namespace

CCResourceDownload::CCResourceDownload(bool compact) : compact_(compact) {
  fitToScreen(this);
  setTouchEnabled(true);
  panel_ = add(panelPicture("a361.png"), {400, compact ? 240 : 160});
  if (compact) panel_->setScale(0.7f);
  Sprite* groove = panel_->add(panelPicture("b09.png"), {panel_->width() / 2, 45});
  bar_ = groove->add(make<ProgressTimer>(panelPicture("b10.png")), groove->contentSize().centre());

  title_ = UiBuilders::addLabel(panel_, gameText("resdownload.text2"), {}, kFontSize, kPaleYellow);
  title_->setAnchor(kLeft);
  count_ = figureLabel(panel_, "", {}, 400);
  count_->setColour(kPaleYellow);
  count_->setAnchor(kLeft);
  centreTitle();
  speed_ = addFigure(panel_, 540, 392);
  size_ = addFigure(panel_, 80, 396);
}

CCResourceDownload* CCResourceDownload::sharedResourceDownload(Node* scene, bool compact) {
  auto* check = make<CCResourceDownload>(compact);
  check->setTag(kTag);
  if (!scene) scene = runningScene();
  if (scene) scene->addChild(check, kZ);
  return check;
}

void CCResourceDownload::registerTouches() { claimTouches(kPriority, true); }

void CCResourceDownload::centreTitle() {
  float x = (panel_->width() - title_->width() - count_->width()) / 2;
  title_->setPosition({x, kTextY});
  count_->setPosition({x + title_->width() + 10, kTextY});
}

void CCResourceDownload::addCheckFile(const std::string& path, bool allowPackage, const std::string& remote,
                                      bool countNow, bool checkMd5) {
  bool stored = GetFile::FileExist(path, files::storageRoot(), checkMd5);
  bool present = stored || (allowPackage && GetFile::FileExistInApk(path));
  if (present && !countNow) return;
  countOneMore();
  if (!present || (stored && expected_ <= 0)) checkFiles_[path] = remote + path;
}

void CCResourceDownload::countOneMore() {
  ++counted_;
  if (expected_ <= 0) return;
  advancePercent(counted_, expected_);
  count_->setText(strf("%1.1f%%", percent_));
}

void CCResourceDownload::advancePercent(float done, float total) {
  float reached = done * 100 / total, next = (done + 1) * 100 / total;
  percent_ = done < total ? std::clamp(percent_ + kCreep, reached, next) : 100;
  bar_->setPercent(percent_);
}

void CCResourceDownload::beginCheck(CheckCallback callback, std::string_view titleKey) {
  callback_ = std::move(callback);
  hasOpener_ = bool(callback_);
  percent_ = 0;
  if (!titleKey.empty()) {
    title_->setText(gameText(titleKey));
    centreTitle();
  }
  if (checkFiles_.empty() && forceCheckFiles_.empty() && updateFiles_.empty()) return finish(true);

  GetFile::resetStatistics();
  for (auto& [path, address] : checkFiles_) GetFile::DownloadFile(path, address, false, false);
  for (auto& [path, address] : forceCheckFiles_) GetFile::DownloadFile(path, address, true, false);
  for (auto& [path, address] : updateFiles_) GetFile::DownloadFile(path, address, true, true);
  speed_->setVisible(true);
  size_->setVisible(true);
  self_ = this;
  scheduler().schedule(&clock_, "poll", kPollSeconds, [this](float seconds) { scheduleTimer(seconds); });
  if (!compact_) scheduler().schedule(&clock_, "figures", 1, [this](float seconds) { secTimer(seconds); });
}

void CCResourceDownload::scheduleTimer(float) {
  if (hasOpener_ && !callback_) return close();
  if (runningScene() && parent() != runningScene()) {
    removeFromParent();
    runningScene()->addChild(this, kZ);
  }
  GetFile::StartThread();

  float done = 0, total = 0;
  for (Addresses* list : {&checkFiles_, &forceCheckFiles_, &updateFiles_}) {
    for (auto& [path, address] : *list) {
      GetFile::State state = GetFile::state(path);
      if (state == GetFile::kFailed) {
        if (list == &checkFiles_) director().alert("Download File(" + path + ") failed!", "Error");
        return finish(false);
      }
      if (state == GetFile::kUnknown) GetFile::DownloadFile(path, address);  // found broken and discarded meanwhile
      done += state == GetFile::kPresent;
      ++total;
    }
  }
  advancePercent(done, total);
  count_->setText(strf("%1.0f/%1.0f", done, total));
  if (done < total) return;
  logDebug("CCResourceDownload downloadEnd");
  finish(true);
}

void CCResourceDownload::secTimer(float) {
  speed_->setText(strf("%1.0f KB/S", GetFile::s_downloadSpeed.load()));
  double kilobytes = GetFile::s_downloadTotalSize / kKilo;
  std::string caption = gameText("resdownload.text7");
  size_->setText(kilobytes > kKilo ? strf("[%s %1.1fM]", caption.c_str(), kilobytes / kKilo)
                                   : strf("[%s %1.0fKB]", caption.c_str(), kilobytes));
}

void CCResourceDownload::finish(bool ok) {
  close();
  std::exchange(callback_, nullptr)(ok, ok ? 0 : kFetchFailed);
}

void CCResourceDownload::close() {
  retain();
  autorelease();
  self_ = nullptr;
  scheduler().unscheduleAll(&clock_);
  removeFromParent();
}

DownloadHelper* DownloadHelper::getInstance() {
  static auto* helper = new DownloadHelper;
  return helper;
}

void DownloadHelper::addMission(std::vector<std::string> files, CheckCallback callback) {
  missions_.push_back({std::move(files), std::move(callback)});
  tryStart();
}

void DownloadHelper::removeMission(const Object* target) {
  for (DLMission& mission : missions_) {
    if (mission.callback.target() == target) mission.live = false;
  }
}

void DownloadHelper::tryStart() {
  if (busy_ || missions_.empty()) return;
  busy_ = true;
  auto* check = CCResourceDownload::sharedResourceDownload();
  for (const std::string& path : missions_.front().files) check->addCheckFile(path);
  check->beginCheck({this, &DownloadHelper::onBack});
}

void DownloadHelper::onBack(bool ok, int code) {
  lastOk_ = ok;
  lastCode_ = code;
  scheduler().schedule(this, &DownloadHelper::delayBack);
}

void DownloadHelper::delayBack(float) {
  scheduler().unschedule(this, &DownloadHelper::delayBack);
  if (!std::exchange(busy_, false)) return;
  DLMission mission = std::move(missions_.front());
  missions_.pop_front();
  if (mission.live) mission.callback(lastOk_, lastCode_);
  tryStart();
}

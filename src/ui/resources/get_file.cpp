#include "ui/resources/get_file.h"

#include "config/texts.h"
#include "net/web/transfer.h"
#include "platform/clock.h"
#include "platform/java_tools.h"
#include "platform/log.h"
#include "platform/settings.h"
#include "platform/threads.h"

namespace {

constexpr int kHttpOk = 200;
constexpr int kSpeedWindowSeconds = 2;
constexpr double kShortestWindow = 0.001;
constexpr std::string_view kSheetEnding = "plist";
constexpr const char* kMirrors[] = {"resources.first_mirror", "resources.second_mirror"};

// Shared with the worker. Never destroyed: it may still run when the process ends.
auto& mutex = *new std::mutex;
auto& downloadFile = *new std::map<std::string, GetFile::State>;
auto& downloadFileFlag = *new std::set<std::string>;  // queued, or being fetched
auto& task = *new std::vector<Path>;
bool threadExist = false;

std::atomic<double> s_timeStamp;         // when the speed window began
std::atomic<double> s_lastDownLoadSize;  // bytes in the speed window
std::atomic<double> s_sizeTemp;          // bytes of this transfer at the last report

std::string withBlanks(std::string path) {
  TextTools::replaceStr(path, "%20", " ");
  return path;
}

bool hasStandIn(std::string_view path) {
  constexpr std::string_view kEndings[] = {".png", ".jpg", ".plist", ".pvr.ccz", ".fnt", ".mp3", ".ogg", ".wav"};
  return files::standIns() &&
         std::any_of(std::begin(kEndings), std::end(kEndings), [&](auto ending) { return path.ends_with(ending); });
}

// The path comes from a list on the server, so it must not choose the host.
std::string addressOf(const Path& file, const char* mirror) {
  bool complete =
      file.remote != file.path && (file.remote.starts_with("http://") || file.remote.starts_with("https://"));
  return complete ? file.remote : settings::text(mirror) + file.remote;
}

// A mirror's error page, or the login page of somebody's Wi-Fi, comes with status 200 too. No resource is a page.
bool isWebPage(std::string_view body) {
  constexpr size_t kLongestProlog = 1000;
  std::string start(body.substr(0, kLongestProlog));
  start.erase(0, start.find_first_not_of("\xef\xbb\xbf \t\r\n"));
  if (!start.starts_with('<')) return false;
  std::transform(start.begin(), start.end(), start.begin(), [](unsigned char letter) { return std::tolower(letter); });
  constexpr const char* kTags[] = {"<!doctype html", "<html", "<head", "<meta", "<script", "<body"};
  return std::any_of(std::begin(kTags), std::end(kTags), [&](auto tag) { return start.find(tag) != start.npos; });
}

void restartSpeedWindow() {
  s_timeStamp = clocks::steady();
  s_lastDownLoadSize = 0;
  GetFile::s_downloadSpeed = 0;
}

}  // namespace

GetFile::State GetFile::state(Text path) {
  std::lock_guard lock(mutex);
  auto known = downloadFile.find(path);
  return known == downloadFile.end() ? kUnknown : known->second;
}

bool GetFile::FileExist(Text path, Text root, bool checkMd5) {
  if (state(path) == kPresent) return true;
  if (!files::staysInside(path)) return false;
  std::string fullName = root + withBlanks(path);
  bool stored = !root.empty() && files::exists(fullName);
  if (stored ? checkMd5 && !hasRightDigest(path, fullName) : !hasStandIn(path)) return false;
  std::lock_guard lock(mutex);
  // The old copy of a file that is being replaced must not pass for the new one.
  if (!downloadFileFlag.contains(path)) downloadFile[path] = kPresent;
  return true;
}

bool GetFile::hasRightDigest(Text path, Text fullName) {
  auto correct = s_gameFileMd5.find(path);
  if (correct == s_gameFileMd5.end() || correct->second.empty() || s_gameFileMd5Checked[path]) return true;
  std::string found = JavaTools::getToolInfo("getFileMd5", fullName);
  if (found == correct->second) return s_gameFileMd5Checked[path] = true;
  logInfo("Local File %s Md5 is %s Correct Md5 is %s", path.c_str(), found.c_str(), correct->second.c_str());
  files::remove(fullName);
  return false;
}

bool GetFile::FileExistInApk(Text path, Text) { return files::inPackage(path); }

void GetFile::discard(Text path) {
  if (files::staysInside(path)) files::remove(withBlanks(path));
  std::lock_guard lock(mutex);
  downloadFile.erase(path);
}

std::string GetFile::textureOfSheet(Text plist) {
  return plist.substr(0, plist.size() - std::min(plist.size(), kSheetEnding.size())) + "pvr.ccz";
}

bool GetFile::checkPlistExistPvr(Text plist, Text root) { return FileExist(textureOfSheet(plist), root); }
bool GetFile::checkPlistExist(Text plist, Text root) {
  return FileExist(plist, root) && checkPlistExistPvr(plist, root);
}

bool GetFile::checkPlistExistAndDownLoadPvr(Text plist, Text root) {
  if (checkPlistExistPvr(plist, root)) return true;
  DownloadFile(textureOfSheet(plist));
  return false;
}

bool GetFile::checkPlistExistAndDownLoad(Text plist, Text root) {
  bool listPresent = FileExist(plist, root);
  if (!listPresent) DownloadFile(plist);
  return checkPlistExistAndDownLoadPvr(plist, root) && listPresent;
}

void GetFile::DownloadFile(Text path, Text remote, bool force, bool update) {
  {
    std::lock_guard lock(mutex);
    State& state = downloadFile[path];
    if (downloadFileFlag.contains(path) || (state == kPresent && !force)) {
      logDebug("file %s is in downloading stack", path.c_str());
    } else if (!files::staysInside(path)) {
      logInfo("refused to download to %s", path.c_str());
      state = kFailed;
    } else {
      state = kQueued;
      downloadFileFlag.insert(path);
      task.push_back({path, remote, force, update});
    }
  }
  StartThread();
}

void GetFile::StartThread() {
  std::lock_guard lock(mutex);
  if (threadExist || task.empty()) return;
  threadExist = threads::start(CurlDownload);
  if (!threadExist) logInfo("could not start the download thread");
}

void GetFile::CurlDownload() {
  std::unique_lock lock(mutex);
  while (!task.empty()) {
    Path file = std::move(task.back());
    task.pop_back();
    lock.unlock();
    bool present = (!file.force && FileExist(file.path)) || fetch(file);
    lock.lock();
    downloadFile[file.path] = present ? kPresent : kFailed;
    downloadFileFlag.erase(file.path);
  }
  threadExist = false;
}

bool GetFile::fetch(const Path& file) {
  s_isStorageFull = false;
  web::Transfer transfer;
  transfer.timeoutSeconds = 0;
  transfer.connectTimeoutSeconds = transfer.stallSeconds = settings::number("resources.stall_seconds");
  transfer.maxBytes = files::kLargestFile;
  transfer.progress = [](i64 received, i64) {
    progressHandle(received);
    return true;
  };
  for (size_t mirror = 0; mirror < std::size(kMirrors); ++mirror) {
    restartOldSpeedWindow();
    s_sizeTemp = 0;
    transfer.url = addressOf(file, kMirrors[mirror]);
    web::Reply reply = web::perform(transfer);
    if (!reply.ok() || reply.status != kHttpOk || reply.body.empty() || isWebPage(reply.body)) {
      logInfo("REMOTE_ADDR%zu download failed retcode=%d", mirror + 1, reply.status);
      continue;
    }
    bool written = files::write((file.update ? "Update/" : "") + withBlanks(file.path), reply.body, true);
    s_isStorageFull = !written;
    logInfo(written ? "file %s write success" : "Write file %s failed", file.path.c_str());
    return written;
  }
  return false;
}

void GetFile::resetStatistics() {
  s_downloadTotalSize = 0;
  restartSpeedWindow();
}

void GetFile::restartOldSpeedWindow() {
  if (i64(clocks::steady()) - i64(s_timeStamp) > kSpeedWindowSeconds) restartSpeedWindow();
}

void GetFile::progressHandle(double downloaded) {
  double elapsed = clocks::steady() - s_timeStamp;
  if (downloaded == 0 || downloaded == s_sizeTemp) return;
  double added = downloaded - s_sizeTemp.exchange(downloaded);
  s_lastDownLoadSize = s_lastDownLoadSize + added;
  s_downloadTotalSize = s_downloadTotalSize + added;
  if (elapsed > kShortestWindow) s_downloadSpeed = s_lastDownLoadSize / elapsed / 1000;
}

/*
 * Fetches the new package on a worker thread, checks its MD5 digest and leaves the outcome in
 * static fields that the download screen polls. startDownload resets these fields and starts the
 * worker; the worker fetches and checks the file, then posts the final flags to the main thread.
 */
#include "app/update/package_download.h"

#include <filesystem>
#include <fstream>

#include "app/update/download_scene.h"
#include "net/web/transfer.h"
#include "platform/cipher.h"
#include "platform/log.h"
#include "platform/settings.h"
#include "platform/threads.h"
#include "state/client_records.h"
#include "state/store/device.h"

// Notes the size of what is already at the path, or -1 if there is nothing, because the progress
// and the decision about a second attempt depend on it.
bool CCurl::download(const std::string& url, const std::string& path) {
  std::error_code missing;
  const auto size = std::filesystem::file_size(path, missing);
  local_file_len = missing ? -1 : i64(size);
  judge = false;

  const auto progress = [](i64 received, i64 expected) {
    judge = received > 0;
    progressHandle(expected, received);
    return true;
  };
  const web::Reply reply = web::download({.url = url,
                                          .timeoutSeconds = 0,
                                          .connectTimeoutSeconds = settings::number("update.connect_seconds"),
                                          .stallSeconds = int(settings::number("update.stall_seconds")),
                                          .maxBytes = u64(settings::number("update.max_bytes")),
                                          .progress = progress},
                                         path);
  if (reply.outcome == web::Outcome::cannotWrite) logDebug("本地文件打开失败");
  // A server refuses to continue a file that is complete. Whether it is, the digest tells.
  const bool ok = reply.ok() || reply.outcome == web::Outcome::rangeRefused;
  logDebug(ok ? "新版本下载完毕 resulr=%d" : "新版本下载失败 resulr=%d", reply.curlCode);
  return ok;
}

// The total covers only what is still to come. With 300 bytes present, 700 expected and 100
// received, the result is 100 * 400 / 1000 = 40. Without a known total it jumps to 100 with the
// first bytes.
void CCurl::progressHandle(double total, double now) {
  constexpr double kJustBegun = 0.001;
  const double before = std::max<i64>(local_file_len, 0);
  if (total <= 0) {
    downloadPercentage = judge ? 100 : kJustBegun;
  } else {
    downloadPercentage = 100 * (now + before) / (total + before);
  }
}

std::string CCurl::File_MD5(const std::string& path, const std::string&) {
  std::string digest = Cipher::md5OfFile(path);
  // The comparison is exact, so the expected digest must be in capitals too.
  for (char& digit : digest) digit = std::toupper(digit);
  return digest;
}

// Compares with the last word in the file; a missing or blank file never matches.
bool CCurl::Equal_MD5(const std::string& digest, const std::string& path) {
  std::ifstream file(path);
  std::string last;
  for (std::string word; file >> word;) last = word;
  return !last.empty() && last == digest;
}

void CDownloadThread::startDownload() {
  if (running_) return;
  CCurl::DownFileOK = true;
  CCurl::MD5Right = CDownloadLayer::isCheckMD5Ok = false;
  CCurl::downloadPercentage = 0;
  // bind copies the three strings, so later changes to the static fields do not reach a running
  // worker.
  running_ = threads::start(std::bind(DownloadThread, remote, local, DeviceStore::gameUpdateInfo.file_md5));
  if (running_) return;
  logDebug("创建下载进程失败");
  CCurl::DownFileOK = false;
}

void CDownloadThread::DownloadThread(const std::string& url, const std::string& path, const std::string& digest) {
  bool fetched = false, intact = false;
  // An empty expected digest counts as a mismatch. A mismatched file is deleted, so a second fetch
  // starts from nothing.
  const auto fetch = [&] {
    fetched = CCurl::download(url, path);
    intact = fetched && !digest.empty() && CCurl::File_MD5(path) == digest;
    if (fetched && !intact) std::remove(path.c_str());
  };
  fetch();
  // What it has continued may have been an older package, which stays after its installation.
  if (fetched && !intact && CCurl::local_file_len > 0) fetch();
  if (intact) CCurl::downloadPercentage = 100;
  if (!fetched) logDebug("新版本下载失败");
  // Set together on the main thread, so a poll there never sees half a result. A wrong digest
  // still counts as compared; only MD5Right tells the difference.
  threads::onMain([fetched, intact] {
    running_ = false;
    CCurl::DownFileOK = CDownloadLayer::isCheckMD5Ok = fetched;
    CCurl::MD5Right = intact;
  });
}

#pragma once

#include "engine/files.h"

// One file to fetch.
struct Path {
  std::string path;     // below the storage root
  std::string remote;   // below a mirror, or a complete address
  bool force = false;   // fetch it even if it is there
  bool update = false;  // keep it under "Update/"
};

// Knows which files are on the storage, and fetches the others from the resource mirrors on one worker, the newest
// request first. While stand-ins are on, every picture, sheet and sound counts as present.
class GetFile {
 public:
  using Text = const std::string&;
  enum State { kUnknown, kPresent, kFailed, kQueued };

  // A file whose digest is known and wrong is deleted, if `checkMd5` asks for the test.
  static bool FileExist(Text path, Text root = files::storageRoot(), bool checkMd5 = false);
  static bool FileExistInApk(Text path, Text root = {});
  // Nothing for a file that is queued, or present and not forced.
  static void DownloadFile(Text path, Text remote, bool force = false, bool update = false);
  static void DownloadFile(Text path) { DownloadFile(path, path); }
  static State state(Text path);
  static void discard(Text path);  // deletes a broken file, so that the next request fetches it again

  // A sheet is "x.plist" with the texture "x.pvr.ccz". The last two queue what is missing.
  static std::string textureOfSheet(Text plist);
  static bool checkPlistExistPvr(Text plist, Text root = files::storageRoot());
  static bool checkPlistExist(Text plist, Text root = files::storageRoot());
  static bool checkPlistExistAndDownLoadPvr(Text plist, Text root = files::storageRoot());
  static bool checkPlistExistAndDownLoad(Text plist, Text root = files::storageRoot());

  static void StartThread();  // if tasks wait and no worker runs
  static void resetStatistics();

  // Main thread only: the correct digests, where known, and the files that have passed the test in this run.
  static inline std::map<std::string, std::string> s_gameFileMd5;
  static inline std::map<std::string, bool> s_gameFileMd5Checked;

  static inline std::atomic<double> s_downloadTotalSize;  // bytes since the statistics were reset
  static inline std::atomic<double> s_downloadSpeed;      // in 1000 bytes a second
  static inline std::atomic<bool> s_isStorageFull;        // the last file arrived and could not be kept

 private:
  static bool hasRightDigest(Text path, Text fullName);
  static void CurlDownload();
  static bool fetch(const Path& file);
  static void restartOldSpeedWindow();
  static void progressHandle(double downloaded);
};

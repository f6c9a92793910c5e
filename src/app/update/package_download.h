#pragma once

#include <atomic>

#include "platform/types.h"

// Fetches the game's new package. The first two flags belong to the main thread, the rest to the transfer.
struct CCurl {
  // Continues the file if a part of it is there. Blocks.
  static bool download(const std::string& url, const std::string& path);
  static void progressHandle(double total, double now);  // in bytes of this transfer; a total of 0 is unknown

  // 32 upper-case digits; empty if the file can't be read.
  static std::string File_MD5(const std::string& path, const std::string& name = {});
  // Whether `digest` is the last word of that text file.
  static bool Equal_MD5(const std::string& digest, const std::string& path);

  static inline bool DownFileOK = true;  // false once the transfer has failed
  static inline bool MD5Right = false;
  static inline std::atomic<double> downloadPercentage = 0;
  static inline std::atomic<i64> local_file_len = -1;  // what was there before; -1 without a file
  static inline std::atomic<bool> judge = false;       // the answer has begun
};

// Downloads the package and checks its digest, on a worker.
struct CDownloadThread {
  // Nothing while a download runs: two writers would ruin the file.
  static void startDownload();

  static inline std::string remote, local;

 private:
  static void DownloadThread(const std::string& url, const std::string& path, const std::string& digest);

  static inline bool running_ = false;
};

#pragma once

#include "engine/layer.h"

class BitmapLabel;
class Label;
class ProgressTimer;

// Gets (true, 0) when all files are there, and (false, 1) when neither mirror delivered one.
using CheckCallback = Callback<bool, int>;

// Makes sure that files are on the device before a screen opens, and blocks the screen with a progress bar while it
// fetches the missing ones. A check that has begun outlives its scene, but not its opener.
// Screens use `withFiles` of ui/kit/with_files.h.
class CCResourceDownload : public Layer {
 public:
  static constexpr int kTag = 1004, kZ = 10041004;

  explicit CCResourceDownload(bool compact);
  // A new layer each time, on the given scene or else the running one. Compact is small and shows no speed.
  static CCResourceDownload* sharedResourceDownload(Node* scene = nullptr, bool compact = true);

  // `remote` is the folder on the mirrors that stands before the path. With `countNow` a present file counts too.
  void addCheckFile(const std::string& path, bool allowPackage = false, const std::string& remote = "",
                    bool countNow = false, bool checkMd5 = false);
  void addForceCheckFile(const std::string& path) { forceCheckFiles_[path] = path; }
  void addUpdateFiles(const std::string& path) { updateFiles_[path] = path; }
  void setTotalNum(float count) { expected_ = count; }  // of files to be added, so that the bar moves meanwhile
  // With nothing to fetch it calls back at once.
  void beginCheck(CheckCallback callback, std::string_view titleKey = {});

  void scheduleTimer(float);
  void secTimer(float);

  void registerTouches() override;
  bool onTouchBegan(const Touch&) override { return true; }

 private:
  using Addresses = std::map<std::string, std::string>;  // by path

  void centreTitle();
  void countOneMore();
  void advancePercent(float done, float total);
  void finish(bool ok);
  void close();

  Addresses checkFiles_, forceCheckFiles_, updateFiles_;
  CheckCallback callback_;
  Object clock_;                  // owns the timers, which must run off stage too
  Ref<CCResourceDownload> self_;  // while the check runs
  Node* panel_;
  ProgressTimer* bar_;
  Label *title_, *speed_, *size_;
  BitmapLabel* count_;
  float expected_ = 0, counted_ = 0, percent_ = 0;
  bool compact_, hasOpener_ = false;
};

struct DLMission {
  std::vector<std::string> files;
  CheckCallback callback;
  bool live = true;
};

// Runs checks one after the other.
class DownloadHelper : public Object {
 public:
  static DownloadHelper* getInstance();

  void addMission(std::vector<std::string> files, CheckCallback callback);  // never calls back at once
  void removeMission(const Object* target);                                 // its files are still fetched
  void tryStart();
  void onBack(bool ok, int code);
  void delayBack(float);

 private:
  std::deque<DLMission> missions_;
  bool busy_ = false, lastOk_ = false;
  int lastCode_ = 0;
};

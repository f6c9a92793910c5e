#pragma once

#include "engine/layer.h"
#include "ui/dialog/receivers.h"

class BitmapLabel;
class ProgressTimer;

// The progress bar of the new package. It ends in the installation, a new attempt or the end of the game.
class CDownloadLayer : public Layer, public OnOk, public OnComfirm, public OnCancel {
 public:
  static inline bool isCheckMD5Ok = false;  // the digest has been compared, with whatever result

  bool download(const std::string& remote, const std::string& local);
  void downloadSchedule(float);

  void onOk(bool) override;
  void onCancel() override;
  void onComfirm() override;
  void onBackKey() override;

 private:
  enum Asked { kQuit = 1, kRetry, kWifi };

  void ask(Asked what, const char* key, int z, int tag);
  void finish();
  void retry();

  Asked asked_ = kQuit;
  ProgressTimer* bar_ = nullptr;
  BitmapLabel* percentLabel_ = nullptr;
};

// The scene of the package download.
class CCGameUpdate : public Scene {
 public:
  CCGameUpdate();
};

#pragma once

#include "engine/layer.h"
#include "ui/dialog/receivers.h"

// The channel's splash pictures between the logo and the login entry. Some channels log in through their SDK here.
class CCGameLanch : public Layer, public OnComfirm {
 public:
  CCGameLanch();

  void changeBackMap1(float = 0);
  void changeBackMap2(float);
  void loginsdk(float = 0);
  void check_loginsdk(float);
  void changeSence(float = 0);

  // Steps for channels with a page of tips or a service check; no channel of this build schedules them.
  void changeShowTips(float);
  void changeBackMap(float);
  void checkService(float);
  void onComfirm() override;

 private:
  void addSplash(const char* file);
};

#pragma once

#include "engine/layer.h"
#include "ui/dialog/receivers.h"

class CCSocketErrorLayer;
class Sprite;

namespace login {

// The loading bar with its running figure. Hidden until the first step.
class CCEnterProgress : public Layer {
 public:
  CCEnterProgress();

  void setStep(float percent, bool secondPhase);  // only the second phase fills it to the end

 private:
  void placeRunner(float barWidth, float rise);

  Sprite *bar_, *runner_;
  Size fullSize_;
};

// Shown from the connect until the tables are loaded and the server has answered the login.
class CCGameResLoading : public Layer, public OnOk, public OnComfirm {
 public:
  CCGameResLoading();

  void loadingStep(float);
  void connectCallback(bool ok, int code);
  void fileCheck(float);
  void waitGetPayType(float);

  void onBackKey() override;
  void onOk(bool) override;
  void onComfirm() override;

 private:
  void followTables();
  void watchLink();
  void followLogin();

  CCEnterProgress* bar_;
  Weak<CCSocketErrorLayer> watcher_;
  float shownStep_ = 0;
  int fileIndex_ = 0;
  bool linkChecked_ = false;
};

}  // namespace login

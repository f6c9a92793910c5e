#include "login/start_logo.h"

#include "ui/kit/kit.h"
#include "ui/resources/file_update_check.h"

namespace login {
namespace {

constexpr int kPictures = 36;
constexpr float kSecondsAPicture = 0.083f;

const Door kDoor = sceneDoor("StartLogo", [](const Open&) -> Node* { return StartLogo::node(); });

}  // namespace

StartLogo::StartLogo() : logo_(add(make<Sprite>(), kScreenCentre)) {
  fitToScreen(this);
  schedule(&StartLogo::showNextPicture, kSecondsAPicture);
}

void StartLogo::showNextPicture(float) {
  director().dropUnusedTextures();  // each picture fills the screen and is shown once
  if (logo_->setFile(strf("UI/i28_logo/%d.jpg", pictureNumber_++)) && pictureNumber_ <= kPictures) return;
  unschedule(&StartLogo::showNextPicture);
  actionCallBack(this);
}

void StartLogo::actionCallBack(Node*) {
  MyCheckFilesUpdate::getInstance()->checkFilesNeedUpdate(runningScene());
  removeFromParent();
}

void StartLogo::delayClear(float) {
  unschedule(&StartLogo::delayClear);
  actionCallBack(this);
}

}  // namespace login

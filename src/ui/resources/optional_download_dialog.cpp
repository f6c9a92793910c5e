#include "ui/resources/optional_download_dialog.h"

#include "state/store/device.h"
#include "ui/widgets/builders.h"

namespace {

constexpr int kTickTag = 325;
constexpr float kFontSize = 18;

}  // namespace

CCDynamicDownloadDialog::CCDynamicDownloadDialog(OnOk* listener)
    : ModalLayer({.back = "UI/a/a386.png", .close = nullptr}), listener_(listener) {
  textBlock(this, "dialog.dynamic.text4", {215, 315}, kFontSize, kCream, {370, 60}, kTopLeft);
  label(this, "dialog.dynamic.text1", {280, 240}, kFontSize, kCream, kLeft);
  tickBox_ = button(menu, {.looks = "c206", .at = {260, 240}}, {this, &CCDynamicDownloadDialog::menuSelectCallback});
  button(menu, {.looks = "c47", .text = "dialog.dynamic.text2", .at = {320, 190}},
         {this, &CCDynamicDownloadDialog::menuOkCallback});
  button(menu, {.looks = "c47", .text = "dialog.dynamic.text3", .at = {480, 190}},
         {this, &CCDynamicDownloadDialog::menuCloseCallback});
}

void CCDynamicDownloadDialog::menuSelectCallback(Object*) {
  neverAgain_ = !neverAgain_;
  tickBox_->removeChildByTag(kTickTag);
  if (neverAgain_) tickBox_->add(frameOrEmpty("d603.png"), tickBox_->contentSize().centre(), 1, kTickTag);
}

void CCDynamicDownloadDialog::menuOkCallback(Object*) {
  if (listener_) listener_->onOk(false);
  closeWith(true);
}

void CCDynamicDownloadDialog::menuCloseCallback(Object*) { closeWith(false); }

void CCDynamicDownloadDialog::closeWith(bool allowed) {
  DeviceStore::isShowDownloadComfirm = !neverAgain_;
  DeviceStore::isAllowedDownload = allowed;
  removeFromParent();
}

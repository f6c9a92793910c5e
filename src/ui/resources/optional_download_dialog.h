#pragma once

#include "ui/dialog/receivers.h"
#include "ui/kit/modal_layer.h"

// Asks whether optional files may be downloaded, and notes the answer in GlobelValue::isAllowedDownload and
// isShowDownloadComfirm. The listener hears only of a yes.
class CCDynamicDownloadDialog : public ModalLayer {
 public:
  explicit CCDynamicDownloadDialog(OnOk* listener);

  void menuSelectCallback(Object* sender);
  void menuOkCallback(Object* sender);
  void menuCloseCallback(Object* sender) override;

 private:
  void closeWith(bool allowed);

  Weak<OnOk> listener_;
  MenuItem* tickBox_;
  bool neverAgain_ = false;
};

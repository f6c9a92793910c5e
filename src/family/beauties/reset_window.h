#pragma once

#include "family/talk/beauty.h"
#include "ui/dialog/file_checked_dialog.h"

namespace family {

// What the player gets back for taking a woman down to level 15.
class BeautyResetDialog : public PBDialogBase {
 public:
  // The caller adds it. It resets the wife itself; for anybody else it calls `resetIntimate`.
  static BeautyResetDialog* create(int womanId, Callback<> resetIntimate = {});

  BeautyResetDialog(int womanId, Callback<> resetIntimate);
  void addDownloadFiles() override;
  void initUI() override;
  void ItemResetCallback();

 private:
  void addLevels();

  Beauty beauty_;
  Callback<> resetIntimate_;
};

}  // namespace family

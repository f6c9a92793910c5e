#pragma once

#include "ui/kit/count_field.h"

namespace campaign {

class CCTowerFightDialog;

// Clears the chosen floor a number of times at once, without the fights.
class CAutoEnterTowerDialog : public ModalLayer {
 public:
  static inline Weak<Label> labelLayerNoValue;
  static void showFloor();  // on the open one, if any

  explicit CAutoEnterTowerDialog(CCTowerFightDialog* towerWindow);

  void inputListener(i64 count);
  void menuOkCallBack();
  void menuExitCallBack() { removeFromParent(); }
  void onOk(bool);

 private:
  CCTowerFightDialog* towerWindow_;
  CountField* count_;
  Label *priceLabel_, *meritLabel_;
  MenuItem* okButton_;
};

}  // namespace campaign

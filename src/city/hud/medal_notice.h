#pragma once

#include "ui/dialog/receivers.h"
#include "ui/kit/modal_layer.h"

class XmlRecord;

namespace city {

// Announces the medal that the player has just earned, and offers the way to the medal page.
class CCMedalGetNotice : public ModalLayer, public OnOk, public OnCancel {
 public:
  CCMedalGetNotice();
  ~CCMedalGetNotice() override;

  void resCheck(bool ok, int code);
  void menuOkCallBack(Object* sender);
  void menuCloseCallBack(Object* sender);
  void onOk(bool ticked) override;
  void onCancel() override;
  void changeToMaincityMedal();

 private:
  void showMedal(XmlRecord medal);

  const int medalId_;  // the next one may be there before the pictures of this one
  bool sheetsLoaded_ = false;
};

}  // namespace city

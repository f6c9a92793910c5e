#pragma once

#include "login/form_rows.h"
#include "ui/dialog/receivers.h"
#include "ui/kit/modal_layer.h"

namespace login {

// The road that all creation screens share: check the name, reserve it, create the role, load it, report it, and go
// into the city.
class RoleCreationLayer : public ModalLayer, public OnOk {
 public:
  void menuRandomCallBack(Object* sender = nullptr);
  void enterGameCallBack(Object* sender = nullptr);
  void createCharacter();

  void waitRandNameRes(float);
  void waitChatCheckRes(float);  // for a platform that checks the kept name in its own time
  void waitInfo(float);
  void waitCreateCharacter(float);
  void waitCharInfoRes(float);
  void waitCharInfoResExt(float);

  void onBackKey() override;
  void onOk(bool) override;  // of the question whether to quit

 protected:
  virtual void nameReserved() { createCharacter(); }
  virtual void roleLoaded();
  // For a screen that has more to say of the account: before the channel's report, and before each try of the web's.
  virtual void beforeChannelReport() {}
  virtual void beforeWebReport() {}
  void enterCity();

  Weak<InputField> nameField_;
  std::string nameBefore_;  // as drawn last; what he has typed since stays
  Weak<MenuItem> nextButton_;  // if there is one, it is disabled while an answer is out
  std::string name_;           // as it was checked
  u32 choice_ = 0;             // a country or a head

 private:
  void reserveName();
};

}  // namespace login

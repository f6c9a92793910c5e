#pragma once

#include "ui/dialog/receivers.h"
#include "ui/kit/modal_layer.h"

class TextFieldTTFDefaultTest;

namespace login {

// For whoever wants to hear that a role is gone.
class OnDeleteRoleOK {
 public:
  virtual ~OnDeleteRoleOK() = default;
  virtual void onDeleteRoleOK() {}
};

// Before a role is deleted the player must type the word "delete". The receiver's `onCancel` then does it.
class CCDeleteRoleConfirm : public ModalLayer {
 public:
  explicit CCDeleteRoleConfirm(OnCancel* receiver);

  void menuMenuItemCallback(Object* sender);

 private:
  TextFieldTTFDefaultTest* field_;
  Weak<OnCancel> receiver_;
};

}  // namespace login

#pragma once

#include "login/form_rows.h"
#include "ui/kit/modal_layer.h"

namespace login {

class CCMultiLoginDialog;

// Gives a new name to a role that a merge of servers has renamed, and then enters the game with it.
class NameChangeDialog : public ModalLayer {
 public:
  NameChangeDialog(u64 roleId, CCMultiLoginDialog* owner, const std::string& currentName);

  void makeSure(Object* sender);
  void menuRandomCallBack(Object* sender);
  void dialogCloseCallback(Object* sender);
  void waitInfo(float);
  void waitRandNameRes(float);

  u64 roleId;

 private:
  Weak<CCMultiLoginDialog> owner_;
  InputField* field_;
  std::string nameBefore_;  // when a random one was asked for; what he has typed since stays
  std::string sentName_;
};

}  // namespace login

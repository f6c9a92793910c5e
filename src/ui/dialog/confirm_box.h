#pragma once

#include "ui/dialog/box.h"

// The box that only tells, with one button. The caller fills it and adds it to the running scene; `notice`
// (ui/kit/notices.h) does both.
class CCComfirmDialog : public FramedBox {
 public:
  explicit CCComfirmDialog(OnComfirm* receiver = nullptr);
  CCComfirmDialog(OnComfirm* receiver, const std::string& title);

  // Each adds a label.
  void setStr(const std::string& text);   // one line
  void setStr1(const std::string& text);  // a block of fixed height
  void setStr2(const std::string& text);  // a block as high as its text
  void setStr3(const std::string& text, float fontSize);
  void showGroupBattleReward();  // defined with the group battle

  void menuOkCallBack(Object* sender);

  Weak<OnComfirm> onComfirmReceiver;
  Callback<> whenConfirmed;  // called besides the receiver

 private:
  CCComfirmDialog(OnComfirm* receiver, const Text& title, int touchPriority, Menu* menu);
  void addMessage(const std::string& text, float fontSize, TextBox box);
};

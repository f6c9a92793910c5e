#include "ui/dialog/confirm_box.h"

constexpr int kTouchPriority = -131;
constexpr float kBlockWidth = 445;

CCComfirmDialog::CCComfirmDialog(OnComfirm* receiver)
    : CCComfirmDialog(receiver, "notice", kTouchPriority, make<MyMenuHighProperty>()) {}

CCComfirmDialog::CCComfirmDialog(OnComfirm* receiver, const std::string& title)
    : CCComfirmDialog(receiver, title, Menu::kPriority, make<Menu>()) {}

CCComfirmDialog::CCComfirmDialog(OnComfirm* receiver, const Text& title, int touchPriority, Menu* menu)
    : FramedBox(touchPriority), onComfirmReceiver(receiver) {
  addTitle(title);
  addChild(menu, 1);
  addButton(menu, "comfirm", {400, 170}, kOkTag, {this, &CCComfirmDialog::menuOkCallBack});
}

void CCComfirmDialog::setStr(const std::string& text) { addMessage(text, 20, {}); }
void CCComfirmDialog::setStr1(const std::string& text) { addMessage(text, 20, {kBlockWidth, 100}); }
void CCComfirmDialog::setStr2(const std::string& text) { setStr3(text, 20); }
void CCComfirmDialog::setStr3(const std::string& text, float fontSize) { addMessage(text, fontSize, {kBlockWidth}); }

void CCComfirmDialog::addMessage(const std::string& text, float fontSize, TextBox box) {
  textBlock(this, text, {400, 270}, fontSize, kPaleYellow, box);
}

void CCComfirmDialog::menuOkCallBack(Object* sender) {
  if (tagOf(sender) == kOkTag) {
    if (onComfirmReceiver) onComfirmReceiver->onComfirm();
    whenConfirmed();
  }
  removeFromParent();
}

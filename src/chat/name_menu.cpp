#include "chat/chat_window.h"

namespace chat {
namespace {

enum Entry { kFirstEntry = 0, kWhisperEntry = 1 };

// What the player can do with a speaker's name. It hangs down from its position.
class ChatNameFuncDialog : public Layer {
 public:
  explicit ChatNameFuncDialog(std::string name) : name_(std::move(name)) {
    back_ = picture(this, "UI/a/a144_10.png", {}, kTopLeft);
    Menu* menu = addMenuTo(back_);
    const TapCallback tap{this, &ChatNameFuncDialog::menuCallback};
    button(menu, {"c47", "chat.text.sendplayer", {back_->width() / 2, 95}, kFirstEntry}, tap);
    button(menu, {"c47", "chat.text.shield", {back_->width() / 2, 40}, kWhisperEntry}, tap);
    claimTouches(0, false);
  }

  void menuCallback(Object* sender) {
    const auto* entry = dynamic_cast<Node*>(sender);
    CCChatDialog* dialog = CCChatDialog::sharedChatDialog();
    if (dialog && entry && entry->tag() == kWhisperEntry) dialog->whisperTo(name_);
  }

  void closeDialog() { removeFromParent(); }

  bool onTouchBegan(const Touch& touch) override {
    if (!back_->containsWorldPoint(touch.location)) closeDialog();
    return false;
  }

 private:
  std::string name_;
  Sprite* back_;
};

const Door kDoor = door(
    "ChatNameFuncDialog",
    [](const Open& open) -> Node* {
      auto* entries = make<ChatNameFuncDialog>(jsonText(open.p, "name"));
      fitToScreen(entries);
      entries->setPosition(kScreenCentre * screenScale());
      return entries;
    },
    R"({"name": "孙仲谋"})");

}  // namespace
}  // namespace chat

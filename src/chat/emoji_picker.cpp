#include "chat/emoji_picker.h"

#include "chat/chat_window.h"

namespace chat {
namespace {

constexpr int kEmojiCount = 20, kFirstCode = 10, kColumns = 6, kNameTag = 19910912;

}  // namespace

ChatEmojiLayer::ChatEmojiLayer(CCChatDialog* dialog) : dialog_(dialog) {
  Menu* menu = addMenuTo(picture(this, "UI/a/a612.png", {315, 70}, kBottomLeft));
  for (int i = 0; i < kEmojiCount; ++i) {
    const std::string name = gameText("chat.emoji.text" + std::to_string(i + 1));
    Label* caption = labelOf(name, 25, {255, 255, 160});
    caption->setTag(kNameTag);
    menu->add(make<LabelItem>(caption, TapCallback(this, [this, name] { choose(name); })),
              {i % kColumns * 80 + 40, 270 - i / kColumns * 70}, 0, kFirstCode + i);
  }
  claimTouches(0, true);
}

void ChatEmojiLayer::choose(const std::string& name) {
  if (dialog_) dialog_->addEmoji("[" + name + "]");
  removeFromParent();
}

}  // namespace chat

#include "config/lookups/chat_lookups.h"
#include "engine/label.h"
#include "engine/sprite.h"
#include "platform/log.h"
#include "state/globel_value.h"

namespace {
constexpr int kEmojiTag = 19900107;
constexpr float kLoopSeconds = 3;
}  // namespace

void GlobelValue::createChatEmoji(Label* label) {
  if (!label) return;
  for (const auto& [id, at] : label->emojis()) {
    const std::string file = strf("UI/emoji/emoji_%d.png", id);
    const int width = ChatLookups::getEmojiCfg(id).integer("width");
    Texture* strip = width > 0 ? textures::load(file) : nullptr;
    if (!strip) continue;
    const int count = strip->size().width / width, height = strip->size().height;
    logDebug("id:%d,count:%d, w:%d, h:%d, name:%s", id, count, width, height, file.c_str());
    if (count == 0) continue;

    auto* animation = make<Animation>();
    for (int i = 0; i < count; ++i)
      animation->frames.emplace_back(make<SpriteFrame>(strip, Rect(i * width, 0, width, height)));
    auto* face = make<Sprite>(animation->frames.front());
    face->setAnchor(kTopLeft);  // the label tells the top of the room that it has left
    label->add(face, {at.x, label->contentSize().height - at.y}, 0, kEmojiTag);
    face->runAction(act::forever(act::animateOver(kLoopSeconds, animation)));
  }
}

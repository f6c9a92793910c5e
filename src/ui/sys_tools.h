#pragma once

#include "engine/menu.h"
#include "net/sdk_calls.h"
#include "platform/cipher.h"
#include "platform/java_tools.h"

/// The phone, the channel's SDK and the ciphers under one name, for screens. Lower rooms include the base they need.
struct CCGameSysTools : JavaTools, SdkCalls, Cipher {
  using Text = const std::string&;
  static constexpr int kCaptionTag = 20180717;

  /// Adds a button of sprite frames with a caption to `menu`; `z` 0 stands for 10. Null without the normal frame.
  static SpriteItem* createItem(Text normalFrame, Text selectedFrame, TapCallback tap, float x, float y, Text caption,
                                Node* menu, Text disabledFrame = {}, int z = 0);
  /// The same with a picture in place of the caption.
  static SpriteItem* createItemBySprite(Text normalFrame, Text selectedFrame, TapCallback tap, float x, float y,
                                        Node* picture, Node* menu);
};

#pragma once

#include "engine/menu.h"
#include "engine/sprite.h"

// A button without a picture: only a hit area.
class TransparentMenuItem : public MenuItem {
 public:
  static TransparentMenuItem* create(Size size, TapCallback callback);
  bool init(Size size, TapCallback callback);
  void setDebugArea(Colour colour, u8 opacity);  // shows the area, while laying out a screen
};

// A button of sheet frames.
class CCMenuItemFrameImage : public SpriteItem {
 public:
  // Null without the normal frame. The other names may be null.
  static CCMenuItemFrameImage* itemFromFrameImage(const char* normal, const char* selected, TapCallback callback = {});
  static CCMenuItemFrameImage* itemFromFrameImage(const char* normal, const char* selected, const char* disabled,
                                                  TapCallback callback = {});
  bool initFromFrameImage(const char* normal, const char* selected, const char* disabled, TapCallback callback);
};

enum TouchEventType { kTouchEventBegan = 0, kTouchEventEnded = 1 };

// A picture that reports touches on it and lets them go on.
class MySprite : public Sprite {
 public:
  explicit MySprite(SpriteFrame* frame = nullptr);
  static MySprite* create(std::string_view file = {});                // null if a named file is missing
  static MySprite* createWithSpriteFrameName(std::string_view name);  // null if the frame is missing

  void setTouchEvent(Callback<Node*, TouchEventType> callback) { callback_ = std::move(callback); }
  void executeEvent(TouchEventType type) { callback_(this, type); }
  void checkLongPress(float);

  bool onTouchBegan(const Touch& touch) override;
  void onTouchEnded(const Touch& touch) override;

 private:
  Callback<Node*, TouchEventType> callback_;
};

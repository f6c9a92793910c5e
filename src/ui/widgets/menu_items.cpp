#include "ui/widgets/menu_items.h"

TransparentMenuItem* TransparentMenuItem::create(Size size, TapCallback callback) {
  auto* item = make<TransparentMenuItem>();
  item->init(size, std::move(callback));
  return item;
}

bool TransparentMenuItem::init(Size size, TapCallback callback) {
  setContentSize(size);
  setCallback(std::move(callback));
  return true;
}

void TransparentMenuItem::setDebugArea(Colour colour, u8 opacity) {
  addChild(make<ColourLayer>(colour, opacity, contentSize()));
}

CCMenuItemFrameImage* CCMenuItemFrameImage::itemFromFrameImage(const char* normal, const char* selected,
                                                               TapCallback callback) {
  return itemFromFrameImage(normal, selected, nullptr, std::move(callback));
}

CCMenuItemFrameImage* CCMenuItemFrameImage::itemFromFrameImage(const char* normal, const char* selected,
                                                               const char* disabled, TapCallback callback) {
  auto* item = make<CCMenuItemFrameImage>();
  return item->initFromFrameImage(normal, selected, disabled, std::move(callback)) ? item : nullptr;
}

bool CCMenuItemFrameImage::initFromFrameImage(const char* normal, const char* selected, const char* disabled,
                                              TapCallback callback) {
  auto look = [](const char* name) { return name ? Sprite::fromFrame(name) : nullptr; };
  Sprite* normalLook = look(normal);
  if (!normalLook) return false;
  setNormalImage(normalLook);
  setSelectedImage(look(selected));
  setDisabledImage(look(disabled));
  setCallback(std::move(callback));
  return true;
}

MySprite::MySprite(SpriteFrame* frame) : Sprite(frame) { claimTouches(0, false); }

MySprite* MySprite::create(std::string_view file) {
  auto* sprite = make<MySprite>();
  return file.empty() || sprite->setFile(file) ? sprite : nullptr;
}

MySprite* MySprite::createWithSpriteFrameName(std::string_view name) {
  auto* sprite = make<MySprite>();
  return sprite->setFrameNamed(name) ? sprite : nullptr;
}

void MySprite::checkLongPress(float) { unschedule(&MySprite::checkLongPress); }

bool MySprite::onTouchBegan(const Touch& touch) {
  if (!containsWorldPoint(touch.location)) return false;
  executeEvent(kTouchEventBegan);
  return true;
}

void MySprite::onTouchEnded(const Touch&) { executeEvent(kTouchEventEnded); }

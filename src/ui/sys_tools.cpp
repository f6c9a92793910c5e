/*
 * Builds menu buttons from sprite frames, with a caption or a picture lying on them. Both makers
 * pass their item to addItem, which places it, centres the face on it and adds it to the menu.
 */
#include "ui/sys_tools.h"

#include "engine/label.h"
#include "engine/sprite.h"

namespace {

constexpr int kItemZ = 10, kFaceZ = 2;
constexpr float kCaptionSize = 20;

SpriteItem* addItem(SpriteItem* item, Vec at, Node* face, Node* menu, int z) {
  // Returns before face and menu are touched, so nothing is added to the menu for a missing item.
  if (!item) return nullptr;
  item->setPosition(at);
  if (face) {
    face->setPosition({item->width() / 2, item->height() / 2});
    item->addChild(face, kFaceZ);
  }
  // With a null menu the item comes back without a parent, and the caller has to add it.
  if (menu) menu->addChild(item, z);
  return item;
}

}  // namespace

SpriteItem* CCGameSysTools::createItem(Text normalFrame, Text selectedFrame, TapCallback tap, float x, float y,
                                       Text caption, Node* menu, Text disabledFrame, int z) {
  SpriteItem* item = SpriteItem::create(Sprite::fromFrame(normalFrame), Sprite::fromFrame(selectedFrame),
                                        disabledFrame.empty() ? nullptr : Sprite::fromFrame(disabledFrame), tap);
  auto* label = make<Label>(caption, kCaptionSize);
  // By this tag a caller can find the caption among the item's children; a picture from
  // createItemBySprite gets no tag here.
  label->setTag(kCaptionTag);
  return addItem(item, {x, y}, label, menu, z == 0 ? kItemZ : z);
}

SpriteItem* CCGameSysTools::createItemBySprite(Text normalFrame, Text selectedFrame, TapCallback tap, float x, float y,
                                               Node* picture, Node* menu) {
  SpriteItem* item = SpriteItem::create(Sprite::fromFrame(normalFrame), Sprite::fromFrame(selectedFrame), nullptr, tap);
  return addItem(item, {x, y}, picture, menu, kItemZ);
}

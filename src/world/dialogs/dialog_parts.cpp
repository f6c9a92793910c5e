#include "world/dialogs/dialog_parts.h"

#include "config/lookups/master_lookups.h"
#include "ui/kit/countdown.h"
#include "ui/kit/figures.h"
#include "ui/kit/follow.h"
#include "ui/resources/resource_manager.h"

namespace world {
namespace {

constexpr int kPortraitFrameTag = 55;
constexpr Size kPortraitSize{70, 70};

}  // namespace

SpriteItem* cornerButton(Menu* menu, Looks looks, const Text& caption, Vec at, TapCallback tap) {
  SpriteItem* item = button(menu, {.looks = looks, .text = caption, .at = at, .size = 22}, std::move(tap));
  item->setAnchor(kTopLeft);
  return item;
}

PropertyRows addPropertyRows(Node* parent, const RowLayout& layout, std::initializer_list<const char*> nameKeys) {
  PropertyRows rows;
  for (const char* key : nameKeys) {
    const int index = rows.size();
    CDialogProPertyWidget& row = rows.emplace_back();
    layout.fontSize ? row.setSprite(layout.strip, layout.fontSize, 100, 50) : row.setSprite(layout.strip);
    row.setPropertyName(gameText(key));
    row.getPropertyName()->setColour(layout.nameColour);
    parent->add(row.getSprite(), layout.first - Vec{0, layout.step * index}, layout.z + index);
  }
  return rows;
}

Sprite* addPortraitFrame(Node* parent, Vec at) {
  return parent->add(spriteOf("UI/a/a168.png"), at, 66, kPortraitFrameTag);
}

void showPortrait(Sprite* frame, int headKind, int headId) {
  frame->removeAllChildren();
  const XmlRecord head = MasterLookups::getMasterHead(headKind, headId);
  if (!head) return;
  Sprite* face = resources().spriteWithFile("Image/" + head.text("icon"), CCReourceManager::kStandByPicture);
  face->width() > 0 ? face->stretchTo(kPortraitSize) : face->setContentSize(kPortraitSize);
  frame->add(face, frame->contentSize().centre());
}

LabelItem* addNameLink(Menu* menu, const std::string& text, Vec at, TapCallback tap, Colour colour) {
  return menu->add(make<LabelItem>(labelOf(text, 18, colour), std::move(tap)), at, 100);
}

void openPlayerCard(const std::string& name, int z) {
  openWindow("CFeudatoryInfoDialog", {.z = z, .p = jsonOf({{"name", name}})});
}

TextNode* addRowClock(const CDialogProPertyWidget& row) {
  Sprite* strip = row.getSprite();
  auto* clock = figureLabel(strip, "", strip->contentSize().centre() + Vec{45, 0}, 10);
  clock->setScale(1.2f);
  clock->setColour(kClockColour);
  return clock;
}

Node* waitLine(const char* captionKey, Slot slot) {
  Node* line = make<Node>();
  label(line, captionKey, {}, 15, kClockColour);
  TextNode* time = figureLabel(line, "", {58, 0});
  time->setColour(kClockColour);
  follow(time, [slot] { return shortClockText(cooldownLeft(slot)); });
  line->showWhile({line, [slot] { return cooldownLeft(slot) > 0; }});
  return line;
}

}  // namespace world

/*
 * Makes the small parts of screens: labels, sprites, buttons, red dots and flowing coloured text.
 * Functions that take a parent attach the new node to it, while the create functions leave that to
 * the caller. A missing picture gives an empty sprite in frameOrEmpty and fileOrEmpty, but null
 * from the button makers and createSpriteSize. The red dot checks read their state from
 * EventStore, and the last two functions show a notice to the player.
 */
#include "ui/widgets/builders.h"

#include "config/texts.h"
#include "platform/utf8.h"
#include "protocol/character.h"
#include "protocol/daily_rewards.h"
#include "state/player.h"
#include "state/store/event.h"
#include "ui/dialog/notice_layer.h"

namespace {

constexpr float kLabelBoxWidth = 700;
constexpr int kBoxedLabelZ = 5;
constexpr int kFlowFontSize = 14, kFlowLineHeight = 18;
constexpr int kVipGiftBits = 32;

// `look` turns a picture name into a sprite or null. Without the normal or the selected look there
// is no button; a missing disabled look is passed on as null.
template <class Maker>
SpriteItem* itemOf(Maker look, std::string_view normal, std::string_view selected, const char* disabled,
                   TapCallback tap) {
  Sprite* normalLook = look(normal);
  Sprite* selectedLook = look(selected);
  if (!normalLook || !selectedLook) return nullptr;
  return SpriteItem::create(normalLook, selectedLook, disabled ? look(disabled) : nullptr, std::move(tap));
}

}  // namespace

Sprite* frameOrEmpty(std::string_view frame) {
  Sprite* sprite = Sprite::fromFrame(frame);
  return sprite ? sprite : make<Sprite>();
}

Sprite* fileOrEmpty(std::string_view file) {
  Sprite* sprite = Sprite::fromFile(file);
  return sprite ? sprite : make<Sprite>();
}

Label* UiBuilders::createLab(std::string text, Colour colour, Vec at, int fontSize) {
  auto* label = make<Label>(std::move(text), fontSize);
  label->setColour(colour);
  label->setPosition(at);
  return label;
}

Label* UiBuilders::addLabel(Node* parent, std::string text, int fontSize) {
  // The centre is worked out once, so give the parent its size before adding the label.
  return addLabel(parent, std::move(text), parent->contentSize().centre(), fontSize, kWhite);
}

Label* UiBuilders::addLabel(Node* parent, std::string text, Vec at, int fontSize, Colour colour) {
  return parent->add(createLab(std::move(text), colour, at, fontSize), at);
}

Label* UiBuilders::addLabel(Node* parent, std::string text, Vec at, Colour colour, Align align, float fontSize) {
  auto* label = make<Label>(std::move(text), fontSize, Size{kLabelBoxWidth, 0}, align);
  label->setColour(colour);
  return parent->add(label, at, kBoxedLabelZ);
}

Sprite* UiBuilders::addSpriteFrame(Node* parent, std::string_view frame, Vec at) {
  return parent->add(frameOrEmpty(frame), at);
}

SpriteItem* UiBuilders::createMenuItem(std::string_view normalFrame, std::string_view selectedFrame, TapCallback tap,
                                       const char* disabledFrame) {
  return itemOf(Sprite::fromFrame, normalFrame, selectedFrame, disabledFrame, std::move(tap));
}

SpriteItem* UiBuilders::createMenuItem1(std::string_view normalFile, std::string_view selectedFile, TapCallback tap,
                                        const char* disabledFile) {
  return itemOf(Sprite::fromFile, normalFile, selectedFile, disabledFile, std::move(tap));
}

SpriteItem* UiBuilders::createMenuItemSize(std::string_view normalFrame, std::string_view selectedFrame,
                                           TapCallback tap, Size size, const char* disabledFrame) {
  auto sized = [size](std::string_view frame) { return createSpriteSize(frame, size); };
  return itemOf(sized, normalFrame, selectedFrame, disabledFrame, std::move(tap));
}

Sprite* UiBuilders::createSpriteSize(std::string_view frame, Size size) {
  Sprite* sprite = Sprite::fromFrame(frame);
  if (!sprite) return nullptr;
  sprite->stretchTo(size);
  sprite->setContentSize(size);
  return sprite;
}

void UiBuilders::setSize(Node* sprite, int width, int height) {
  if (sprite) sprite->stretchTo({width, height});
}

bool UiBuilders::getTouchInNode(const Node* node, const Touch& touch) {
  // The touch is brought into the node's own coordinates, where its area starts at 0, 0.
  // Visibility is not considered, so a hidden node can be hit too.
  return node && Rect({}, node->contentSize()).contains(node->fromWorld(touch.location));
}

void UiBuilders::addRedPoint(Node* node, bool show, Vec at) {
  if (!node) return;
  // The dot is found again by its tag, so repeated calls move or hide the same one. No other child
  // of the node may use that tag.
  Node* dot = node->childByTag(kRedPointTag);
  if (!dot && !show) return;
  if (!dot) dot = node->add(frameOrEmpty("d1049.png"), at, 1, kRedPointTag);
  dot->setPosition(at);
  dot->setVisible(show);
}

void UiBuilders::CheckRedpointTip(Node* node, int redPointId, Vec at) {
  auto tip = EventStore::s_redpointtips.find(redPointId);
  // An id without an entry counts as no tip and hides a dot shown earlier.
  addRedPoint(node, tip != EventStore::s_redpointtips.end() && tip->second.value == 1, at);
}

void UiBuilders::CheckVipLvlTip(Node* node, Vec at) {
  u32 bought = EventStore::s_buyVipRewardGift.result;
  bool giftLeft = false;
  // Bit n of `bought` stands for level n, and the levels from 1 to below accountVip() are tested.
  // With accountVip() at 4 and `bought` at 6 (binary 110), levels 1 and 2 are set and 3 is not, so
  // the dot shows; with 14 it doesn't. The cap of 32 matters because shifting a 32 bit value by 32
  // or more is undefined.
  for (int level = 1; level < std::min(player::accountVip(), kVipGiftBits); ++level) giftLeft |= !(bought >> level & 1);
  addRedPoint(node, giftLeft, at);
}

Label* UiBuilders::textAddStroke(const std::string& text, std::string_view font, float fontSize, Colour textColour,
                                 Colour strokeColour, float strokeWidth) {
  auto inColour = [&](Colour colour) {
    auto* label = make<Label>(text, fontSize, Size{}, Align::Centre, font);
    label->setColour(colour);
    return label;
  };
  Label* label = inColour(textColour);
  for (Vec side : {Vec{0, 1}, Vec{0, -1}, Vec{-1, 0}, Vec{1, 0}}) {
    // The outline is four copies, each shifted to one side and drawn behind the text. They are
    // labels of their own, so a later change of the text has to be made in them as well.
    label->add(inColour(strokeColour), label->contentSize().centre() + side * strokeWidth, -1);
  }
  return label;
}

// Each text goes on where the one before it ended, at x on the current line, and is cut where the
// line is full. Texts beyond the end of `colours` are white.
Node* UiBuilders::createLabels(const std::vector<std::string>& texts, const std::vector<Colour>& colours, int,
                               int maxWidth) {
  Node* container = make<Node>();
  Node* inner = container->add(make<Node>(), {});
  int x = 0, lines = texts.empty() ? 0 : 1;
  for (size_t i = 0; i < texts.size(); ++i) {
    auto put = [&](std::string_view piece) {
      // Lines are laid downwards from 0, with middles at -9, -27 and so on. Raising `inner` by the
      // full height at the end puts those of two lines at 27 and 9.
      Vec at{x, kFlowLineHeight / 2 - kFlowLineHeight * lines};
      addLabel(inner, std::string(piece), at, kFlowFontSize, i < colours.size() ? colours[i] : kWhite)
          ->setAnchor(kLeft);
    };
    std::string_view rest = texts[i];
    float width = measureText(rest, kFlowFontSize).width;
    while (width > 0 && x + width > maxWidth) {
      // Estimates the bytes that fit from the average width: 40 bytes that are 200 wide, with 50
      // left on the line, give 10. The max keeps a negative remainder from turning into a huge
      // unsigned number.
      size_t cut = TextTools::cutStrSize(rest, std::max(maxWidth - x, 0) * rest.size() / width);
      // Taking one character here keeps the loop moving. A cut of 0 further along the line just
      // starts a new line.
      if (cut == 0 && x == 0) cut = utf8::substr(rest, 0, 1).size();  // a line too narrow for one character
      // The whole rest would fit by this estimate, so it is left to the put after the loop.
      if (cut >= rest.size()) break;
      put(rest.substr(0, cut));
      rest.remove_prefix(cut);
      width = measureText(rest, kFlowFontSize).width;
      ++lines;
      x = 0;
    }
    put(rest);
    x += int(width);
  }
  inner->setY(kFlowLineHeight * lines);
  // A single line is as wide as its text, several take the full maxWidth, and no texts give a size
  // of 0 x 0.
  container->setContentSize({lines > 1 ? maxWidth : x, kFlowLineHeight * lines});
  return container;
}

void UiBuilders::showVipLvlRequire(int level) {
  CCNoticeLayer::sharedNoticeLayer()->showMsgCont(gameText("vip.error.text1", level), "0xff0000");
}

// Nothing is deducted here. A false answer has already shown the notice, so the caller only has to
// stop.
bool UiBuilders::CheckGoldIsEnough(i64 cost) {
  if (player::gold() >= cost) return true;
  CCNoticeLayer::sharedNoticeLayer()->showMsg("goldNotEnough", "0x00ff00");
  return false;
}

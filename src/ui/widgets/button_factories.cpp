/*
 * Builds menu buttons from picture names, with or without a caption, along with helpers for
 * quality marks, frame animations and boxed labels. The buttons get their pictures joined in
 * itemOf. Those of CDialogButtonWidget then get a tagged caption from captioned, while ViewCreate
 * sets the callback and position itself and leaves its label to UiBuilders. The shorter variants
 * fill in arguments and pass on to a fuller one.
 */
#include "ui/widgets/button_factories.h"

#include "platform/log.h"
#include "ui/kit/text.h"
#include "ui/widgets/builders.h"

namespace {

constexpr int kUsualFontSize = 18;
constexpr u8 kFaint = 100;
constexpr int kBestMarkedQuality = 5, kSharedMark = 3;

// A missing normal frame becomes an empty sprite, so the item still has a normal picture to be
// built on. An empty disabled name means no disabled picture, and no frame is looked up for it.
SpriteItem* itemOf(std::string_view normal, std::string_view selected, std::string_view disabled) {
  return make<SpriteItem>(frameOrEmpty(normal), Sprite::fromFrame(selected),
                          disabled.empty() ? nullptr : Sprite::fromFrame(disabled));
}

// The caption is a child placed from the middle of the button's content size, so it moves along
// with the button. Its tag lets a caller find it again.
SpriteItem* captioned(SpriteItem* item, std::string text, int fontSize, Colour colour, Vec shift = {}) {
  Vec at = item->contentSize().centre() + shift;
  item->addChild(UiBuilders::createLab(std::move(text), colour, at, fontSize), 1, CDialogButtonWidget::kCaptionTag);
  return item;
}

}  // namespace

// dx and dy shift the caption from the middle, not the button.
SpriteItem* CDialogButtonWidget::getButtonItem(Frame normal, Frame selected, Frame disabled, std::string text, float dx,
                                               float dy, int fontSize) {
  SpriteItem* item = captioned(itemOf(normal, selected, disabled), std::move(text), fontSize, kPaleYellow, {dx, dy});
  item->setAnchor(kTopLeft);
  return item;
}

SpriteItem* CDialogButtonWidget::getButtonItem1(Frame normal, Frame selected, Frame disabled, std::string text) {
  return getButtonItem(normal, selected, disabled, std::move(text), 0, 0, kUsualFontSize);
}

SpriteItem* CDialogButtonWidget::getSButtonItem(Frame normal, Frame selected, Frame disabled, std::string text,
                                                int fontSize) {
  return getButtonItem(normal, selected, disabled, std::move(text), 0, 0, fontSize);
}

SpriteItem* CDialogButtonWidget::getSCButtonItem(Frame normal, Frame selected, Frame disabled, std::string text,
                                                 int fontSize, int r, int g, int b) {
  return captioned(itemOf(normal, selected, disabled), std::move(text), fontSize, {r, g, b});
}

SpriteItem* CDialogButtonWidget::getSCButtonItemExt(Frame normal, Frame selected, Frame disabled, std::string text,
                                                    int fontSize, int r, int g, int b) {
  SpriteItem* item = getSCButtonItem(normal, selected, disabled, std::move(text), fontSize, r, g, b);
  // A button made without a disabled name has no picture to fade here.
  if (Node* look = item->disabledImage()) look->setOpacity(kFaint);
  return item;
}

SpriteItem* CDialogButtonWidget::getSCButtonItemColor(Frame normal, Frame selected, Frame disabled, std::string text,
                                                      int fontSize, Colour colour) {
  if (text.empty()) return itemOf(normal, selected, {});
  return captioned(itemOf(normal, selected, disabled), std::move(text), fontSize, colour);
}

void CDialogButtonWidget::addGeneralTag(Node* portrait, int quality) {
  if (!portrait || quality < 1 || quality > kBestMarkedQuality) return;
  // Qualities 3 and 4 share a mark: 1 to 5 give the marks 1, 2, 3, 3, 4.
  int mark = quality <= kSharedMark ? quality : quality - 1;
  UiBuilders::addSpriteFrame(portrait, strf("d1008_%d.png", mark), portrait->contentSize().centre());
}

// The format must take a string and then an int: "%s%04d.png" with the prefix "run" and number 2
// gives "run0002.png". Numbers without a frame are skipped, so the animation can be shorter than
// count, or even empty, without being null.
Ref<Animation> CDialogButtonWidget::createAnimal(int count, const std::string& prefix, const char* format) {
  if (count < 1) return nullptr;
  auto animation = Ref<Animation>::adopt(new Animation);
  for (int i = 1; i <= count; ++i) {
    if (SpriteFrame* frame = frames::find(strf(format, prefix.c_str(), i))) animation->frames.emplace_back(frame);
  }
  return animation;
}

SpriteItem* ViewCreate::createItem(Frame normal, Frame selected, Frame disabled, TapCallback tap, Vec at,
                                   std::string text, int fontSize, Colour colour) {
  SpriteItem* item = itemOf(normal, selected, disabled);
  item->setCallback(std::move(tap));
  item->setPosition(at);
  // This addLabel takes no colour, so it is set on the label that comes back.
  if (!text.empty()) UiBuilders::addLabel(item, std::move(text), fontSize)->setColour(colour);
  return item;
}

SpriteItem* ViewCreate::createItem(Frame normal, Frame selected, TapCallback tap, Vec at, std::string text,
                                   int fontSize, Colour colour) {
  return createItem(normal, selected, {}, std::move(tap), at, std::move(text), fontSize, colour);
}

Label* ViewCreate::addLabel(Node* parent, std::string text, Vec at, Colour colour, int fontSize, Align align) {
  return UiBuilders::addLabel(parent, std::move(text), at, colour, align, fontSize);
}

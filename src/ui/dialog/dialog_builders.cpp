#include "config/texts.h"
#include "config/xml_data.h"
#include "platform/log.h"
#include "ui/dialog/dialog_tools.h"
#include "ui/dialog/window_bases.h"
#include "ui/widgets/animation_maker.h"
#include "ui/widgets/builders.h"
#include "ui/widgets/text_input.h"

namespace {

using Tools = CCDialogUiExtTools;

template <class T>
T* place(Node* parent, T* node, Vec at, Vec anchor, int z = 0) {
  node->setAnchor(anchor);
  return parent->add(node, at, z);
}

// One stretch of a line in several colours.
Label* addRun(Node* line, const std::vector<std::string>& texts, const std::vector<Colour>& colours, size_t i, Vec at,
              float fontSize) {
  const Colour colour = i < colours.size() ? colours[i] : kWhite;
  return textBlock(line, texts[i], at, fontSize, colour, {kDesignSize.width, 0, Align::Left}, kLeft, 0);
}

}  // namespace

Sprite* Tools::addSprite(Node* parent, Str file, Vec at, Vec anchor, int z) {
  return place(parent, fileOrEmpty(file), at, anchor, z);
}

Sprite* Tools::addSpriteFrame(Node* parent, Str frame, Vec at, Vec anchor, int z) {
  return place(parent, frameOrEmpty(frame), at, anchor, z);
}

ProgressTimer* Tools::addProgress(Node* parent, Str picture, Vec at, ProgressTimer::Kind kind, float percent,
                                  bool isFrame) {
  auto* timer = make<ProgressTimer>(frameOrFile(picture, isFrame), kind);
  timer->setPercent(percent);
  return parent->add(timer, at);
}

Sprite* Tools::addAnimation(Node* parent, Str sheet, Vec at, Str prefix, int frameCount, int tag, bool loop, int z) {
  constexpr float kFrameDelay = 0.05f, kLoopSeconds = 0.9f;
  frames::loadSheet(sheet);
  const std::string fileName = sheet.substr(sheet.rfind('/') + 1);
  Animation* animation = AnimationMaker::getAnimationByFrame(prefix, fileName, frameCount, kFrameDelay);
  Sprite* sprite = parent->add(frameOrEmpty(prefix + "01.png"), at, z == -1 ? 0 : z, tag);
  m_mapAnimations[tag] = sprite;
  sprite->runAction(loop ? act::forever(act::animateOver(kLoopSeconds, animation))
                         : act::sequence({act::animate(animation), act::call(getAnimationHandler())}));
  return sprite;
}

void Tools::removeAnimation(int tag) {
  if (Node* sprite = std::exchange(m_mapAnimations[tag], nullptr)) sprite->removeFromParent();
}

Label* Tools::addLabel(Node* parent, Str text, Vec at, Colour colour, Align align, float fontSize) {
  return addMultiLineLabel(parent, text, 700, at, colour, align, fontSize);
}

Label* Tools::addRightLabel(Node* parent, Str text, Vec at, Colour colour, float fontSize) {
  return addMultiLineLabel(parent, text, text.size() * fontSize, at, colour, Align::Right, fontSize);
}

Label* Tools::addMultiLineLabel(Node* parent, Str text, float width, Vec at, Colour colour, Align align, float fontSize,
                                Vec anchor) {
  return addMultiLineLabel(parent, text, width, 0, at, colour, align, fontSize, anchor);
}

Label* Tools::addMultiLineLabel(Node* parent, Str text, float width, float height, Vec at, Colour colour, Align align,
                                float fontSize, Vec anchor) {
  return textBlock(parent, text, at, fontSize, colour, {width, height, align}, anchor);
}

Node* Tools::labelWithString(const std::vector<std::string>& texts, const std::vector<Colour>& colours,
                             std::string_view fontName, float fontSize) {
  Node* line = make<Node>();
  Size size;
  for (size_t i = 0; i < texts.size(); ++i) {
    addRun(line, texts, colours, i, {size.width, 0}, fontSize)->setTag(i + 1);
    const Size measured = measureText(texts[i], fontSize, fontName);
    size = {size.width + measured.width, size.height == 0 ? measured.height : size.height};
  }
  line->setContentSize(size);
  return line;
}

Node* Tools::addLabelLine(Node* parent, Vec at, float fontSize, Vec anchor, Str text1, Colour colour1, Str text2,
                          Colour colour2, Str text3, Colour colour3, Str text4, Colour colour4) {
  std::vector<std::string> texts{text1};
  std::vector<Colour> colours{colour1};
  for (const auto& [text, colour] : {std::pair{text2, colour2}, {text3, colour3}, {text4, colour4}}) {
    if (text.empty()) continue;
    texts.push_back(text);
    colours.push_back(colour);
  }
  return place(parent, labelWithString(texts, colours, kBoldFont, fontSize), at, anchor);
}

Node* Tools::addLabels(Node* parent, const std::vector<std::string>& texts, const std::vector<Colour>& colours, Vec at,
                       float maxWidth, float fontSize) {
  constexpr float kLineGap = 5;
  const bool wraps = maxWidth != 0;
  Node* lines = make<Node>();
  float x = 0, drop = 0;
  for (size_t i = 0; i < texts.size(); ++i) {
    if (wraps && x >= maxWidth) x = 0, drop += fontSize + kLineGap;
    addRun(lines, texts, colours, i, {x, wraps ? -drop : 0}, fontSize);
    const Size measured = measureText(texts[i], fontSize);
    if (!wraps && drop == 0) drop = measured.height;
    x += measured.width;
  }
  lines->setContentSize({x, drop});
  return parent->add(lines, at);
}

DigitLabel* Tools::addLabelAtlas(Node* parent, Vec at, Vec anchor, Str text, Str picture, int itemWidth, int itemHeight,
                                 char first) {
  return place(parent, make<DigitLabel>(text, picture, Size{itemWidth, itemHeight}, first), at, anchor);
}

SpriteItem* Tools::addTextBtn(Menu* menu, Str normal, Str pressed, Str caption, Vec at, Colour colour, int tag,
                              float fontSize, bool areFrames, Vec captionOffset) {
  return addTextBtn(menu, normal, pressed, "", caption, at, colour, tag, fontSize, areFrames, captionOffset);
}

SpriteItem* Tools::addTextBtn(Menu* menu, Str normal, Str pressed, Str disabled, Str caption, Vec at, Colour colour,
                              int tag, float fontSize, bool areFrames, Vec captionOffset) {
  auto* item = make<SpriteItem>(frameOrFile(normal, areFrames), frameOrFile(pressed, areFrames),
                                disabled.empty() ? nullptr : frameOrFile(disabled, areFrames), getHandler());
  item->add(labelOf(caption, fontSize, colour), item->contentSize().centre() + captionOffset, 1, kCaptionTag);
  return menu->add(item, at, 1, tag);
}

Label* Tools::getTextBtnLabel(const Node* item) { return item ? item->child<Label>(kCaptionTag) : nullptr; }

LabelItem* Tools::addLabelBtn(Menu* menu, Str text, Vec at, Colour colour, int tag, float fontSize) {
  return menu->add(make<LabelItem>(labelOf(text, fontSize, colour), getHandler()), at, 1, tag);
}

BlockTouchLayer* Tools::addBlockTouchLayer(Node* parent, Vec at, float width, float height, Rect touchArea,
                                           Colour colour, u8 opacity, bool showArea, Vec anchor, int z) {
  auto* layer = make<BlockTouchLayer>(colour, opacity, Size{width, height}, touchArea);
  if (showArea) place(layer, make<ColourLayer>(kRed, 255, touchArea.size()), touchArea.origin(), kBottomLeft);
  return place(parent, layer, at, anchor, z);
}

TextField* Tools::addTextField(Node* parent, Str text, Vec at, Rect touchArea, Vec anchor, bool digitsOnly,
                               float fontSize, Callback<int> closed, Str placeholder, int limit) {
  auto* input = make<TextFieldTTFDefaultTest>(fontSize, placeholder);
  input->setIsOnlyNum(digitsOnly);
  input->setTextFieldDetachCallback(std::move(closed));
  input->place(at, anchor, {touchArea.origin(), {int(touchArea.width), int(touchArea.height)}});
  input->setText(text);
  input->setTextCount(limit);
  parent->addChild(input);
  return input->field();
}

std::string Tools::filledText(std::string_view key, std::initializer_list<std::string> values) {
  std::string text = TextTools::getGameString(key);
  int index = 0;
  for (Str value : values) {
    if (!value.empty()) TextTools::replaceStr(text, strf("{%d}", index), value);
    ++index;
  }
  return text;
}

std::string Tools::fractionText(double number) { return strf("%g", number); }

i64 Tools::to_ll(std::string_view text) { return config::toInt64(text); }

int Tools::getASCIICharCount(std::string_view text) {
  return std::count_if(text.begin(), text.end(), [](char byte) { return u8(byte) < 0x80; });
}

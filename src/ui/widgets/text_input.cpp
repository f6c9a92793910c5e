#include "ui/widgets/text_input.h"

#include "config/texts.h"
#include "engine/director.h"
#include "engine/notifications.h"
#include "platform/java_tools.h"
#include "platform/log.h"
#include "platform/utf8.h"
#include "ui/kit/pieces.h"
#include "ui/widgets/scroll_views.h"

namespace {

constexpr int kTapTolerance = 5;
constexpr Vec kTouchMargin{150, 30};

std::string usualPlaceholder() { return TextTools::getGameString("area.input.prompt"); }

}  // namespace

KeyboardNotificationLayer::KeyboardNotificationLayer() {
  setTouchEnabled(true);
  auto willShow = [this](Object* posted) {
    auto* area = dynamic_cast<Boxed<Rect>*>(posted);
    if (area && onStage()) keyboardWillShow(area->value);
  };
  notifications::observe(keyboard::kWillShow, {this, willShow});
}

void KeyboardNotificationLayer::registerTouches() { claimTouches(0, false); }

bool KeyboardNotificationLayer::onTouchBegan(const Touch& touch) {
  beginPos = touch.location;
  return true;
}

void KeyboardNotificationLayer::onTouchEnded(const Touch& touch) {
  if (!trackNode) return;
  Vec moved = inDesignPoints(touch.location - beginPos);
  if (std::abs(int(moved.x)) > kTapTolerance || std::abs(int(moved.y)) > kTapTolerance) {
    beginPos = {-1, -1};
    return;
  }
  onClickTrackNode(rect.contains(fromWorld(touch.location)) && shownByScrollViews(*this, touch.location));
}

void KeyboardNotificationLayer::keyboardWillShow(Rect keyboard) {
  Rect covered = toWorldTransform().inverse()(keyboard);
  if (!trackNode || !rect.intersects(covered)) return;
  float lift = covered.top() - rect.y;
  for (Node* child : children()) child->setY(child->position().y + lift);
  rect.y += lift;
}

TextFieldTTFDefaultTest::TextFieldTTFDefaultTest(float fontSize)
    : TextFieldTTFDefaultTest(fontSize, usualPlaceholder()) {}

TextFieldTTFDefaultTest::TextFieldTTFDefaultTest(float fontSize, std::string placeholder) {
  adopt(make<TextField>(std::move(placeholder), fontSize));
}

TextFieldTTFDefaultTest::TextFieldTTFDefaultTest(Size box, Align align, float fontSize) {
  adopt(make<TextField>(usualPlaceholder(), fontSize, box, align));
}

void TextFieldTTFDefaultTest::adopt(TextField* field) {
  trackNode = add(field, winSize().centre() + Vec{-100, 50}, 0, kFieldTag);
  field->setDelegate(this);
  Vec size = field->contentSize().corner() + kTouchMargin;
  rect = {field->position() - size / 2, {size.x, size.y}};
}

TextFieldTTFDefaultTest* TextFieldTTFDefaultTest::create(int value, float fontSize, Vec pos, Size rectSize) {
  auto* input = make<TextFieldTTFDefaultTest>(fontSize);
  input->setIsOnlyNum(true);
  input->place(pos + Vec{10, 27}, kLeft, {pos, {int(rectSize.width), int(rectSize.height)}});
  input->field()->setColour({198, 195, 117});
  input->setText(std::to_string(value));
  return input;
}

void TextFieldTTFDefaultTest::place(Vec textAt, Vec anchor, Rect touchArea) {
  field()->setAnchor(anchor);
  field()->setPosition(textAt);
  rect = touchArea;
}

int TextFieldTTFDefaultTest::number() const {
  constexpr long long kMost = std::numeric_limits<int>::max();
  return std::clamp(std::strtoll(text().c_str(), nullptr, 10), -kMost, kMost);
}

void TextFieldTTFDefaultTest::setTextCount(int characters) {
  textCount = characters;
  field()->setCharacterLimit(characters);
}

void TextFieldTTFDefaultTest::setIsOnlyNum(bool digitsOnly) {
  isOnlyNum = digitsOnly;
  field()->setDigitsOnly(digitsOnly);
}

std::string TextFieldTTFDefaultTest::subtitle() const { return "Text input"; }

void TextFieldTTFDefaultTest::onClickTrackNode(bool inside) {
  if (inside) {
    field()->attachKeyboard();
  } else {
    field()->detachKeyboard();
  }
  isKeyboardOn = inside;
}

void TextFieldTTFDefaultTest::onTextFieldAttach(TextField& field) {
  if (isPassWordMode && !passWordStr.empty()) {
    field.setEditBuffer(passWordStr);
    field.setText(std::string(passWordStr.size(), '*'));
  }
  JavaTools::setEditNum(textCount == TextField::kNoLimit ? JavaTools::kUnlimitedInput : textCount);
  JavaTools::setIsNumOnly(isOnlyNum);
}

void TextFieldTTFDefaultTest::onTextFieldDetach(TextField&) {
  isKeyboardOn = false;
  detachCallback(number());
}

void TextFieldTTFDefaultTest::onTextFieldInsert(TextField& field, std::string& text) {
  logDebug("aaaaaaaaaaaaaaa %d", textCount);
  logDebug("ssssssssssssssss %d", field.charCount());
  logDebug("nLen %d", int(text.size()));
  if (!isPassWordMode || text == "\n") return;
  if (textCount >= 0) text.resize(utf8::cutToBytes(text, textCount).size());
  passWordStr += text;
  text.assign(text.size(), '*');
}

void TextFieldTTFDefaultTest::onTextFieldDelete(TextField&, std::string_view deleted) {
  if (isPassWordMode) passWordStr.resize(passWordStr.size() - std::min(deleted.size(), passWordStr.size()));
}

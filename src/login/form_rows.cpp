#include "login/form_rows.h"

#include "ui/kit/kit.h"

namespace login {
namespace {

constexpr float kStripCaptionX = 50, kStripTextX = 105;
constexpr float kWideFontSize = 28;
constexpr Size kWideTouchSize{430, 55};
constexpr float kSlideSeconds = 0.3f;

}  // namespace

void MyTxField::registerTouches() { claimTouches(Menu::kPriority, false); }

InputField* addField(Node* parent, InputField* field, const FieldSpec& spec, int z) {
  field->place(spec.textAt, spec.anchor, spec.touch);
  field->setTextCount(spec.limit);
  field->setIsPassWordMode(spec.typing == Typing::Password);
  field->setIsOnlyNum(spec.typing == Typing::Digits);
  return parent->add(field, {}, z);
}

InputField* addStripRow(Node* frame, const StripRow& row) {
  Sprite* strip = picture(frame, "UI/a/a1352.png", {frame->width() / 2, row.y});
  const float middle = strip->height() / 2;
  const float touchWidth = row.touchWidth > 0 ? row.touchWidth : strip->width() - kStripTextX;
  label(strip, row.caption, {kStripCaptionX, middle}, 18, kPaleYellow);
  const Rect touch{{kStripTextX, 0}, {touchWidth, strip->height()}};
  return addField(strip, make<InputField>(row.fontSize, ""), {{kStripTextX, middle}, touch, row.limit, row.typing});
}

InputField* addWideRow(Node* dialog, Node* background, const WideRow& row) {
  picture(background, row.box, row.boxAt);
  return addField(dialog, make<InputField>(kWideFontSize, ""),
                  {row.textAt, {row.touchAt, kWideTouchSize}, row.limit, row.typing});
}

void slideIn(Node* dialog) {
  dialog->setPosition({0, -kDesignSize.height * screenScale().y});
  dialog->runAction(act::moveTo(kSlideSeconds, {}));
}

SpriteItem* accountButton(Menu* menu, const char* caption, Vec at, int tag, TapCallback tap) {
  SpriteItem* item = button(menu, {.looks = "c61", .at = at, .tag = tag}, std::move(tap));
  picture(item, caption, item->contentSize().centre(), kCentre, 1);
  return item;
}

int senderTag(Object* sender) {
  auto* node = dynamic_cast<Node*>(sender);
  return node ? node->tag() : Node::kNoTag;
}

void noticeBlock(const Text& text, int z) {
  auto* box = make<CCComfirmDialog>();
  box->setStr1(text.str());
  runningScene()->addChild(box, z);
}

std::string readTrimmed(InputField* field) {
  std::string text = field->text();
  field->setText(TextTools::trim(text));
  return text;
}

std::string inLowerCase(std::string text) {
  for (char& letter : text) {
    if (letter >= 'A' && letter <= 'Z') letter += 'a' - 'A';
  }
  return text;
}

std::string readAccountName(InputField* field) {
  const std::string name = inLowerCase(readTrimmed(field));
  field->setText(name);
  return name;
}

std::string readPassword(const InputField* field) {
  std::string password = field->getPassWord();
  return TextTools::trim(password);
}

void clearFields(std::initializer_list<InputField*> fields) {
  for (InputField* field : fields) {
    field->setText("");
    field->setPassWord("");
  }
}

}  // namespace login

#include "ui/kit/count_field.h"

#include "engine/quick_taps.h"
#include "ui/kit/asking.h"
#include "ui/kit/navigation.h"
#include "ui/widgets/text_input.h"

namespace {

constexpr float kLongestTap = 0.4f, kRepeatSeconds = 0.1f;

// The rule's closures may outlive what they use by a frame, in which they must not run.
void tieTo(Weak<Object> owner, Count& rule) {
  auto guard = [owner]<class Result, class... Args>(std::function<Result(Args...)>& function) {
    if (!function) return;
    function = [owner, inner = function](Args... args) { return owner ? inner(args...) : Result(); };
  };
  guard(rule.most);
  guard(rule.line);
  guard(rule.ok);
}

}  // namespace

CountField::CountField(Count rule) : rule_(std::move(rule)), count_(std::min(rule_.start, rule_.clamp(rule_.start))) {
  if (rule_.hold) schedule(&CountField::repeatHeld);
}

i64 CountField::value() {
  if (input_ && input_->text() != taken_) {
    taken_ = input_->text().empty() ? "" : std::to_string(leadingDigits(input_->text()));
    input_->setText(taken_);  // a 0 that stood there would take a digit's place
    count_ = whenTyped ? whenTyped(leadingDigits(taken_)) : rule_.typed(taken_);
    tell();
  }
  // Too much is put right at once. The rest waits for the keyboard to close: on the way to 25 he types 2, which a least
  // of 10 must not replace.
  const i64 limit = rule_.clamp(kLargestAmount);
  if (std::max(count_, leadingDigits(taken_)) > limit) show(std::min(count_, limit));
  return count_;
}

void CountField::set(i64 count) { show(rule_.clamp(count)); }

void CountField::clear() {
  count_ = 0;
  taken_.clear();
  if (input_) input_->setText({});
  tell();
}

void CountField::show(i64 count) {
  count_ = count;
  taken_ = std::to_string(count);
  if (input_) input_->setText(taken_);
  if (label_) label_->setText(taken_);
  tell();
}

void CountField::tell() {
  if (line_ && rule_.line) line_->setText(told_ = rule_.line(count_));
  changed_(count_);
}

void CountField::onChange(Callback<i64> changed) {
  changed_ = std::move(changed);
  changed_(count_);
}

TextFieldTTFDefaultTest* CountField::addInput(Vec textAt, Rect touchArea, float size, Vec anchor) {
  input_ = add(make<TextFieldTTFDefaultTest>(size), {});
  input_->setIsOnlyNum(true);
  input_->setTextCount(rule_.digits);
  input_->place(textAt, anchor, touchArea);
  input_->setText(taken_ = std::to_string(count_));
  input_->setTextFieldDetachCallback({this, [this] { show(value()); }});
  schedule("read", 0, [this](float) { value(); });
  return input_;
}

void CountField::showIn(TextNode* label) {
  label_ = label;
  label->setText(std::to_string(count_));
}

void CountField::showLineIn(TextNode* label) {
  line_ = label;
  if (rule_.line) label->setText(told_ = rule_.line(count_));
}

bool CountField::lineHolds() {
  value();
  if (!line_ || !rule_.line || rule_.line(count_) == told_) return true;
  line_->setText(told_ = rule_.line(count_));
  quickTaps::cameUp();
  return false;
}

SpriteItem* CountField::addPlus(Menu* menu, const Button& look, const char* sign) {
  return addStep(menu, look, rule_.step, sign);
}

SpriteItem* CountField::addMinus(Menu* menu, const Button& look, const char* sign) {
  return addStep(menu, look, -rule_.step, sign);
}

SpriteItem* CountField::addMost(Menu* menu, const Button& look) {
  return button(menu, look, {this, &CountField::most});
}

SpriteItem* CountField::addStep(Menu* menu, const Button& look, i64 by, const char* sign, i64 heldBy) {
  SpriteItem* item = button(menu, look, {this, [this, by] { set(cappedSum(value(), by)); }});
  if (sign) picture(item, sign, item->contentSize().centre(), kCentre, 1);
  repeats_.push_back({item, heldBy ? heldBy : by});
  return item;
}

void CountField::repeatHeld(float seconds) {
  for (Repeat& repeat : repeats_) {
    repeat.held = repeat.item && repeat.item->isSelected() ? repeat.held + seconds : 0;
    if (repeat.held < kLongestTap) continue;
    repeat.held -= kRepeatSeconds;
    return set(cappedSum(value(), repeat.by));
  }
}

CountField* countField(Node* parent, Count rule, int z) {
  return parent->add(make<CountField>(std::move(rule)), {}, z);
}

CountDialog::CountDialog(Count rule, const Text& title)
    : ModalLayer(
          {.back = "UI/a/a145.png", .title = title, .titleAt = Vec{400, 363}, .titleSize = 16, .close = nullptr}),
      count(countField(this, std::move(rule))) {
  picture(this, "UI/a/a318.png", {300, 270});
  count->addInput({185, 270}, {141, 240, 250, 50});
  count->showLineIn(textBlock(this, {}, {400, 220}, 18, {255, 255, 0}, {520}));
  button(menu, {"c48", "dialog.appoint.autosell.text2", {300, 175}, 1}, {this, &CountDialog::confirm});
  button(menu, {"c47", "dialog.appoint.autosell.text10", {500, 175}, 2}, {this, &ModalLayer::menuCloseCallback});
  count->addPlus(menu, {.looks = "c63", .at = {480, 270}, .tag = 3});
  count->addMinus(menu, {.looks = "c63", .at = {550, 270}, .tag = 4});
  count->addMost(menu, {"c62", "dialog.supercampaign.text20", {630, 270}, 5});
}

void CountDialog::confirm() {
  if (!count->lineHolds()) return;
  if (count->rule().ok) count->rule().ok(count->value());
  removeFromParent();
}

CountDialog* countDialog(Object* owner, Count rule, const Text& title, int z) {
  if (owner) tieTo(owner, rule);
  auto* dialog = make<CountDialog>(std::move(rule), title);
  if (owner)
    pollUntil(
        dialog, [alive = Weak(owner)] { return !alive; }, [dialog] { dialog->removeFromParent(); });
  showOnScene(dialog, z);
  return dialog;
}

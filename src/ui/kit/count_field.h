#pragma once

#include "ui/kit/modal_layer.h"
#include "ui/kit/rules.h"

class TextFieldTTFDefaultTest;

// A number that the player chooses. It has no look of its own: the window puts the parts that it wants where it wants.
//
//   count_ = countField(this, {.least = 0, .most = [this] { return player::gold() / price_; }, .hold = true});
//   count_->addInput({185, 270}, {141, 240, 250, 50});
//   count_->addPlus(menu, {.looks = "c63", .at = {480, 270}});
//   count_->addMinus(menu, {.looks = "c63", .at = {550, 270}});
//   count_->addMost(menu, {"c62", "shop.most", {630, 270}});
//   count_->onChange({this, &Shop::showPrice});
//   …
//   buy(count_->value());
class CountField : public Node {
 public:
  explicit CountField(Count rule);

  // Takes over what has been typed, and never lies above the limit of this moment. Call it on OK.
  i64 value();
  void set(i64 count);  // within the limits
  void clear();         // an empty field, which counts 0 until the player acts
  void plus() { set(cappedSum(value(), rule_.step)); }
  void minus() { set(cappedSum(value(), -rule_.step)); }
  void most() { set(kLargestAmount); }
  const Count& rule() const { return rule_; }

  // ---- The parts; places are the parent's. The box behind the digits is the window's own picture.
  TextFieldTTFDefaultTest* addInput(Vec textAt, Rect touchArea, float size = 20, Vec anchor = kLeft);
  void showIn(TextNode* label);      // for a count that can't be typed
  void showLineIn(TextNode* label);  // keeps it showing the rule's `line`
  // False if the line, such as a price, has changed since he read it. It then shows the new one. Ask on OK, and wait
  // for another OK.
  bool lineHolds();
  // `sign` is a picture on the button's middle, or null.
  SpriteItem* addPlus(Menu* menu, const Button& look, const char* sign = "d388.png");
  SpriteItem* addMinus(Menu* menu, const Button& look, const char* sign = "d386.png");
  SpriteItem* addMost(Menu* menu, const Button& look);
  // A button with a step of its own; while held it moves by `heldBy`, if that is given.
  SpriteItem* addStep(Menu* menu, const Button& look, i64 by, const char* sign = nullptr, i64 heldBy = 0);

  // Called at once, and after every button, `set` and typed change.
  void onChange(Callback<i64> changed);
  // What a typed number becomes, where that is not the clamp: a 0 that passes, a toast at the limit.
  std::function<i64(i64 typed)> whenTyped;

 private:
  struct Repeat {
    Weak<MenuItem> item;
    i64 by;
    float held = 0;
  };

  void repeatHeld(float seconds);
  void show(i64 count);
  void tell();

  Count rule_;
  i64 count_;
  std::string taken_;  // the field's text that `count_` stands for
  std::string told_;   // the line
  Weak<TextFieldTTFDefaultTest> input_;
  Weak<TextNode> label_, line_;
  std::vector<Repeat> repeats_;
  Callback<i64> changed_;
};

CountField* countField(Node* parent, Count rule, int z = kLabelZ);

// The usual small window round a count: field, plus, minus, maximum, the rule's line, OK and cancel.
class CountDialog : public ModalLayer {
 public:
  CountDialog(Count rule, const Text& title);

 protected:
  virtual void confirm();  // the rule's `ok`, then the window closes

  CountField* count;
};

// Opens it on the running scene. It closes when `owner` dies, so the rule's closures may use the owner freely.
CountDialog* countDialog(Object* owner, Count rule, const Text& title = {}, int z = 60);

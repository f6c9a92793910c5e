#pragma once

#include "engine/layer.h"
#include "engine/text_field.h"

// Tells a tap on a text field from a tap beside it and from a drag, and lifts the field above the keyboard.
class KeyboardNotificationLayer : public Layer {
 public:
  KeyboardNotificationLayer();

  virtual std::string subtitle() const = 0;
  virtual void onClickTrackNode(bool inside) = 0;
  virtual void keyboardWillShow(Rect keyboard);  // in screen points

  void registerTouches() override;
  bool onTouchBegan(const Touch& touch) override;
  void onTouchEnded(const Touch& touch) override;

  Weak<TextField> trackNode;
  Vec beginPos;
  Rect rect;  // where a tap opens the keyboard, in the layer's own points
};

// The widget for all text entry. Place the inner field and the touch rectangle, or do both with `place`.
// The layer itself stays at (0,0) and draws no box. It listens at priority 0: a window with a lower number mutes it.
class TextFieldTTFDefaultTest : public KeyboardNotificationLayer, public TextFieldDelegate {
 public:
  static constexpr int kFieldTag = 5;

  explicit TextFieldTTFDefaultTest(float fontSize = 24);
  TextFieldTTFDefaultTest(float fontSize, std::string placeholder);
  TextFieldTTFDefaultTest(Size box, Align align, float fontSize);
  // A field for digits that shows a number. `pos` is the lower left corner of the touch rectangle; the text starts 10
  // to the right of it, with its middle 27 above.
  static TextFieldTTFDefaultTest* create(int value, float fontSize, Vec pos, Size rectSize);

  TextField* field() const { return trackNode; }
  const std::string& text() const { return field()->text(); }  // stars in password mode
  void setText(std::string text) { field()->setText(std::move(text)); }
  int number() const;  // the leading digits, at most the largest int; 0 without any

  void place(Vec textAt, Vec anchor, Rect touchArea);
  void setRect(int width, int height) { rect = {rect.origin(), {width, height}}; }
  void setRectOrigin(Vec origin) { rect = {origin, rect.size()}; }
  void setTextCount(int characters);  // -1 for no limit
  void setIsOnlyNum(bool digitsOnly);
  void setIsPassWordMode(bool on) { isPassWordMode = on; }
  std::string getPassWord() const { return passWordStr; }
  void setPassWord(std::string password) { passWordStr = std::move(password); }
  // Called with `number()` when the keyboard closes.
  void setTextFieldDetachCallback(Callback<int> callback) { detachCallback = std::move(callback); }

  std::string subtitle() const override;
  void onClickTrackNode(bool inside) override;
  void onTextFieldAttach(TextField& field) override;
  void onTextFieldDetach(TextField& field) override;
  void onTextFieldInsert(TextField& field, std::string& text) override;
  void onTextFieldDelete(TextField& field, std::string_view deleted) override;

  std::string passWordStr;
  bool isKeyboardOn = false;  // from a tap on the field until the keyboard closes

 private:
  void adopt(TextField* field);

  int textCount = TextField::kNoLimit;
  bool isOnlyNum = false, isPassWordMode = false;
  Callback<int> detachCallback;
};

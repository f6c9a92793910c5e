#pragma once

#include "engine/keyboard.h"
#include "engine/label.h"

class TextField;

// Told of each step of the editing, just before it happens.
class TextFieldDelegate : public Alive {
 public:
  virtual void onTextFieldAttach(TextField&) {}
  virtual void onTextFieldDetach(TextField&) {}
  // May change the text. Return comes as "\n", which is not added and closes the keyboard.
  virtual void onTextFieldInsert(TextField&, std::string& text) {}
  virtual void onTextFieldDelete(TextField&, std::string_view deleted) {}

 protected:
  ~TextFieldDelegate() = default;
};

// A label that the keyboard edits. While its text is empty it shows the placeholder.
class TextField : public Label, public KeyboardClient {
 public:
  static constexpr int kNoLimit = -1;

  TextField(std::string placeholder, float fontSize, Size box = {}, Align align = Align::Centre);
  ~TextField() override;

  const std::string& placeholder() const { return placeholder_; }
  void setPlaceholder(std::string placeholder);
  int charCount() const;
  void setDelegate(TextFieldDelegate* delegate) { delegate_ = delegate; }

  // These two hold for what is typed, not for `setText`.
  void setCharacterLimit(int characters) { limit_ = characters; }
  void setDigitsOnly(bool digitsOnly) { digitsOnly_ = digitsOnly; }
  // What the platform's editor starts with at the next opening, in place of the shown text.
  void setEditBuffer(std::string text) { editBuffer_ = std::move(text); }

  void attachKeyboard();
  void detachKeyboard();  // nothing unless it has the keyboard
  bool hasKeyboard() const { return attached_; }

  void insertText(std::string text) override;
  void deleteBackward() override;
  void keyboardTaken() override;
  void onLeave() override;  // closes the keyboard without telling the delegate

 protected:
  const std::string& shownText() const override { return text_.empty() ? placeholder_ : text_; }

 private:
  std::string acceptable(std::string_view typed) const;

  std::string placeholder_;
  std::optional<std::string> editBuffer_;
  Weak<TextFieldDelegate> delegate_;
  int limit_ = kNoLimit;
  bool digitsOnly_ = false, attached_ = false;
};

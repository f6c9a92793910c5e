/*
 * Edits a label's text for the keyboard. attachKeyboard opens it, then insertText and
 * deleteBackward tell the delegate before they set the text. attached_ is cleared as it is read,
 * so one opening is not reported closed twice.
 */
#include "engine/text_field.h"

#include "platform/utf8.h"

TextField::TextField(std::string placeholder, float fontSize, Size box, Align align) : Label("", fontSize, box, align) {
  setPlaceholder(std::move(placeholder));
}

TextField::~TextField() {
  if (std::exchange(attached_, false)) keyboard::close(this);
}

void TextField::setPlaceholder(std::string placeholder) {
  placeholder_ = std::move(placeholder);
  layOut();
}

int TextField::charCount() const { return utf8::length(text_); }

void TextField::attachKeyboard() {
  if (delegate_) delegate_->onTextFieldAttach(*this);
  // The delegate has been told by now, so a buffer it sets still counts. The buffer serves one
  // opening.
  keyboard::open(this, std::exchange(editBuffer_, std::nullopt).value_or(text_));
  attached_ = true;
}

void TextField::detachKeyboard() {
  KeepAlive self(this);
  keyboardTaken();
  // The delegate may have attached the field again when told of the end; then the keyboard stays.
  if (!attached_) keyboard::close(this);
}

void TextField::keyboardTaken() {
  if (std::exchange(attached_, false) && delegate_) delegate_->onTextFieldDetach(*this);
}

void TextField::onLeave() {
  if (std::exchange(attached_, false)) keyboard::close(this);
  Label::onLeave();
}

std::string TextField::acceptable(std::string_view typed) const {
  std::string text(typed);
  if (digitsOnly_) std::erase_if(text, [](char c) { return c < '0' || c > '9'; });
  if (limit_ < 0) return text;
  // With digits only, a limit of 5 and 3 characters present, "1a23" becomes "123", then "12".
  return std::string(utf8::substr(text, 0, std::max(limit_ - charCount(), 0)));
}

void TextField::insertText(std::string text) {
  KeepAlive self(this);
  size_t lineEnd = text.find('\n');
  std::string added = acceptable(std::string_view(text).substr(0, lineEnd));
  if (!added.empty()) {
    if (delegate_) delegate_->onTextFieldInsert(*this, added);
    setText(text_ + added);
  }
  // Text after the first line feed is dropped: "ab\ncd" adds "ab" and closes the keyboard.
  if (lineEnd == text.npos) return;
  std::string lineFeed = "\n";
  if (delegate_) delegate_->onTextFieldInsert(*this, lineFeed);
  detachKeyboard();
}

void TextField::deleteBackward() {
  if (text_.empty()) return;
  KeepAlive self(this);
  std::string kept(utf8::substr(text_, 0, charCount() - 1));
  if (delegate_) delegate_->onTextFieldDelete(*this, text_.substr(kept.size()));
  setText(std::move(kept));
}

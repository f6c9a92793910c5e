/*
 * Hands the on-screen keyboard to one client at a time and passes the platform's input to it.
 */
#include "engine/keyboard.h"

#include "engine/notifications.h"

namespace keyboard {

static auto& current = *new Weak<KeyboardClient>;
static auto& buffer = *new std::string;

void open(KeyboardClient* client, const std::string& editBuffer) {
  // Cleared before the old client is told, so that a close() called from keyboardTaken() does
  // nothing.
  KeyboardClient* before = std::exchange(current, nullptr);
  if (before && before != client) before->keyboardTaken();
  current = client;
  buffer = editBuffer;
  if (onToggle) onToggle(true);
}

void close(KeyboardClient* client) {
  // A client that has lost the keyboard can't close it for its successor.
  if (current != client) return;
  current = nullptr;
  buffer.clear();
  if (onToggle) onToggle(false);
}

KeyboardClient* client() { return current; }
const std::string& editBuffer() { return buffer; }

void type(std::string text) {
  if (current) current->insertText(std::move(text));
}

void backspace() {
  if (current) current->deleteBackward();
}

void dismissed() {
  if (KeyboardClient* before = std::exchange(current, nullptr)) before->keyboardTaken();
}

void willShow(Rect screenPoints) {
  Boxed<Rect> area(screenPoints);
  notifications::post(kWillShow, &area);
}

}  // namespace keyboard

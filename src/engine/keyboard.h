#pragma once

#include "engine/geometry.h"
#include "engine/object.h"

// What the on-screen keyboard types into.
class KeyboardClient : public Alive {
 public:
  virtual void insertText(std::string text) = 0;  // "\n" for Return
  virtual void deleteBackward() = 0;
  virtual void keyboardTaken() = 0;  // another client took it, or the platform closed it

 protected:
  ~KeyboardClient() = default;
};

// The on-screen keyboard, between one client and the platform.
namespace keyboard {

// The notification posted before the keyboard shows, where the platform tells it, with a Boxed<Rect>.
inline constexpr const char* kWillShow = "keyboard.willShow";

// `editBuffer` is the text that the platform's own editor starts with.
void open(KeyboardClient* client, const std::string& editBuffer);
void close(KeyboardClient* client);  // nothing unless it has the keyboard
KeyboardClient* client();
const std::string& editBuffer();

// From the platform, on the main thread.
void type(std::string text);
void backspace();
void dismissed();
void willShow(Rect screenPoints);

// Filled in by the platform.
inline std::function<void(bool shown)> onToggle;

}  // namespace keyboard

#include "host/window/window.h"

#include <GLES2/gl2.h>
#include <SDL.h>

#include "engine/director.h"
#include "engine/keyboard.h"
#include "engine/painter.h"
#include "platform/clock.h"

using Phase = TouchDispatcher::Phase;

Window::Window(Size size, bool shown) : surface_(size, shown), size_(size), shown_(shown) {
  if (!surface_) return;
  SDL_Window* window = surface_.window();
  SDL_SetWindowTitle(window, "三国");
  SDL_StopTextInput();
  keyboard::onToggle = [](bool on) { on ? SDL_StartTextInput() : SDL_StopTextInput(); };
  if (!shown) return;
  director().showAlert = [window](const std::string& text, const std::string& title) {
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_WARNING, title.c_str(), text.c_str(), window);
  };
}

bool Window::closed() const { return director().ended(); }

void Window::runFrame() {
  for (SDL_Event event; SDL_PollEvent(&event);) takeEvent(event);
  director().frame(paintsFrames);
  // No display holds a hidden window back, so frames would pile up in the driver, each with its memory.
  if (!shown_) glFinish();
  surface_.present();
  double now = clocks::steady();
  nextFrameAt_ = std::max(now, nextFrameAt_ + director().frameInterval());
  SDL_Delay((nextFrameAt_ - now) * 1000);
}

bool Window::shoot(const std::string& pngPath) {
  director().draw();
  return painter().savePicture(pngPath);
}

void Window::postFingers(Phase phase, Vec mouse) {
  std::vector<TouchDispatcher::Finger> fingers{{0, mouse}};
  if (pinching_) fingers.push_back({1, size_.corner() - mouse});
  director().postTouches(phase, fingers);
}

void Window::takeEvent(const SDL_Event& event) {
  Application* game = director().application();
  switch (event.type) {
    case SDL_QUIT: return director().end();
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
      if (event.button.button != SDL_BUTTON_LEFT) return;
      pressed_ = event.type == SDL_MOUSEBUTTONDOWN;
      if (pressed_) pinching_ = SDL_GetModState() & KMOD_CTRL;
      return postFingers(pressed_ ? Phase::Began : Phase::Ended, {event.button.x, event.button.y});
    case SDL_MOUSEMOTION:
      if (pressed_) postFingers(Phase::Moved, {event.motion.x, event.motion.y});
      return;
    case SDL_TEXTINPUT: return keyboard::type(event.text.text);
    case SDL_KEYDOWN:
      if (event.key.keysym.sym == SDLK_BACKSPACE) keyboard::backspace();
      if (event.key.keysym.sym == SDLK_RETURN) keyboard::type("\n");
      // As on a phone, the back key first puts the keyboard away.
      if (event.key.keysym.sym == SDLK_ESCAPE) keyboard::client() ? keyboard::dismissed() : director().postBackKey();
      return;
    case SDL_WINDOWEVENT:
      if (game && event.window.event == SDL_WINDOWEVENT_MINIMIZED) game->enteredBackground();
      if (game && event.window.event == SDL_WINDOWEVENT_RESTORED) game->returnedToForeground();
      return;
  }
}

#include "host/window/surface.h"

#include <SDL.h>

#include "platform/log.h"

Surface::Surface(Size size, bool shown) {
  if (!shown) SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) == 0) {
    // The driver stays loaded from one surface to the next, since it leaves threads and memory behind.
    [[maybe_unused]] static const int kept = SDL_GL_LoadLibrary(nullptr);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    window_ = SDL_CreateWindow("", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.width, size.height,
                               SDL_WINDOW_OPENGL | (shown ? 0 : SDL_WINDOW_HIDDEN));
  }
  if (window_) context_ = SDL_GL_CreateContext(window_);
  if (!context_) logInfo("no surface: %s", SDL_GetError());
  SDL_GL_SetSwapInterval(shown);
}

Surface::~Surface() {
  if (context_) SDL_GL_DeleteContext(context_);
  if (window_) SDL_DestroyWindow(window_);
}

void Surface::present() { SDL_GL_SwapWindow(window_); }

void ensureSurface(Size size) {
  static auto& kept = *new std::optional<Surface>;
  if (!SDL_GL_GetCurrentContext()) kept.emplace(size, false);
}

#pragma once

#include "engine/geometry.h"

struct SDL_Window;

// What the phone's view gives the game: a surface, and an OpenGL ES 2 context that is current on this thread while the
// surface exists. One that is not `shown` needs no display.
class Surface {
 public:
  Surface(Size size, bool shown);
  Surface(const Surface&) = delete;
  ~Surface();

  explicit operator bool() const { return context_; }
  SDL_Window* window() const { return window_; }
  void present();

 private:
  SDL_Window* window_ = nullptr;
  void* context_ = nullptr;
};

// Makes a hidden one that stays, unless this thread has a context already.
void ensureSurface(Size size);

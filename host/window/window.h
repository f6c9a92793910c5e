#pragma once

#include "engine/touch.h"
#include "host/window/surface.h"

// Stands in for the phone's screen: the mouse is a finger, Escape the back key, and the keyboard types.
// With Ctrl held, a second finger mirrors the first about the middle of the window, which pinches.
class Window {
 public:
  // One that is not `shown` needs no display.
  Window(Size size, bool shown);

  bool opened() const { return bool(surface_); }
  void runFrame();      // takes input, runs and shows one frame, and waits until the next is due
  bool closed() const;  // by the player or by the game
  bool shoot(const std::string& pngPath);

  bool paintsFrames = true;  // else only what is shot is painted

 private:
  void takeEvent(const union SDL_Event& event);
  void postFingers(TouchDispatcher::Phase phase, Vec mouse);

  Surface surface_;
  Size size_;
  bool shown_;
  bool pressed_ = false, pinching_ = false;
  double nextFrameAt_ = 0;
};

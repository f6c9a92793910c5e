#pragma once

#include "host/phone/java_side.h"
#include "host/player/player.h"
#include "host/window/window.h"

struct Door;

// A phone on the desktop, with the sample world as its package and stand-ins for the art.
class Desktop {
 public:
  Desktop(Window& window, Size size, const std::string& storageFolder, std::string packageFolder,
          std::function<void(int gold, int what)> pay = {});

  JavaSide& phone() { return phone_; }
  void startGame();
  void showSample();
  // Lets a Player go there. False if the game ended, or a minute was not enough.
  bool playUntil(Stage goal);
  bool open(const Door& door);  // with its example parameters and its tabs
  void awaitAnswers();          // until the server has been quiet for a moment
  void run(double seconds);     // or until the window is closed

 private:
  Window& window_;
  const Size size_;
  const std::string packageFolder_;
  JavaSide phone_;
};

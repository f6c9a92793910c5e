#pragma once

#include "engine/director.h"

// The game as the engine knows it: its start-up, its pauses and its end.
class GameApplication : public Application {
 public:
  // For some answers, "has not come yet" is not all zeros.
  static void presetAnswers();

  void launched() override;
  void enteredBackground() override;
  void returnedToForeground() override;
  void ending() override;

 private:
  // Has the core sprite sheets copied from the package to the storage.
  static void gameFileInits();
};

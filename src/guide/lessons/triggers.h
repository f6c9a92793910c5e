#pragma once

#include "engine/layer.h"

namespace guide {

// Lies unseen in a scene, and starts a lesson when the player has come far enough.
class NewBieGuideDialog : public Layer {
 public:
  NewBieGuideDialog();

  static void groups1Step(const std::string& ident, int lesson);  // only for a guide of the first game's chain

 private:
  void initSchedule(float);
  void mainSchedule(float);
  void campainSchedule(float);
  void worldSchedule(float);
};

}  // namespace guide

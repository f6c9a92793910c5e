#pragma once
#include "engine/geometry.h"
#include "engine/object.h"

// A walkthrough that a screen shows by itself. The door "CCNewBieGuide" gets it as what it carries.
struct GuideScript {
  struct Mark {
    enum Kind { Rectangle, Circle, Arrow } kind;
    Vec at;
    Vec scale{1, 1};
    bool clickable = false;  // of a rectangle or circle
    float angle = 0;         // of an arrow
  };
  struct Step {
    int step;  // of the guide's lesson 0
    std::vector<Mark> marks{};
    Vec talkAt{400, 240};
  };

  std::string guide;
  bool scaleToScreen = false;
  int z = 50;
  std::vector<Step> steps{};
  float talkScale = 1;
  Callback<> then{};  // after the last step
};

#pragma once

#include "engine/texture.h"

// Makes frame animations from pictures numbered from 1, and keeps each for good under its prefix alone: a later
// request gets the first animation whatever else it asks for. Missing frames are skipped. Load the sheet beforehand;
// `sheet` only tells the reader where the frames are.
struct AnimationMaker {
  static Animation* getAnimationByFrame(const std::string& prefix, std::string_view sheet, int count,
                                        float delay);  // prefix01.png
  static Animation* getAnimationByFrame4(const std::string& prefix, std::string_view sheet, int count,
                                         float delay);  // prefix0001.png
  // The same names, of picture files.
  static Animation* getAnimationByFrame4ByFile(const std::string& prefix, std::string_view sheet, int count,
                                               float delay);

  static std::map<std::string, Animation*>& animateDict();
};

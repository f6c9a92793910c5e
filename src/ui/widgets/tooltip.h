#pragma once

#include "engine/layer.h"

class NineSlice;

// The tooltip: a box of centred lines that the next touch hides.
class CCDescriptionLayer : public Layer {
 public:
  static constexpr int kTag = 20180716;  // its z too
  static inline CCDescriptionLayer* mLayer = nullptr;

  CCDescriptionLayer();
  ~CCDescriptionLayer() override;
  static CCDescriptionLayer* sharedDescriptionLayer();  // on the running scene

  // `at` is the box's centre in design points. With `seconds` of 1 or more it also hides by itself.
  void ShowDescription(const std::vector<std::string>& lines, Vec at, float seconds = 0);
  void ShowDescription(const std::string& text, Vec at, float seconds = 0);
  static void Hide();
  void waitHide(float);

  void registerTouches() override;
  bool onTouchBegan(const Touch& touch) override;

 private:
  NineSlice* box_;
};

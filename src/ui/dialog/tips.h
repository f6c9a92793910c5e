#pragma once

#include "engine/menu.h"

// Hover tips: a text at a point, until the caller closes it.
class CCSuspensionLayer : public Layer {
 public:
  static constexpr int kSharedTag = 119891006;
  static CCSuspensionLayer* sharedLayer(int z = 0);

  // `at` is in design points unless `screenPoint`. The tip is kept on the screen. Close an older one first.
  void showSuspensionMsg(const std::string& text, Vec at, bool screenPoint);
  void showSuspensionMsgMultiLine(const std::string& text, Vec at, bool screenPoint);
  void closeSuspensionMsg();

  Weak<Node> tipNode;

 private:
  void show(Node* background, Node* text, Vec at);
};

// A bubble that goes at the next touch anywhere, and lets that touch through.
class CTipsNoticeLayer : public Layer {
 public:
  CTipsNoticeLayer(const std::string& text, Vec at);
  bool onTouchBegan(const Touch& touch) override;

  MenuItem* tipButton;
};

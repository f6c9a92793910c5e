#pragma once

#include "engine/layer.h"

class Sprite;
class TextNode;

// Layers that keep the player's hands off while something is under way. A null scene means the running one.

// Keeps all touches from windows and ordinary menus. Boxes stay in reach.
class TouchBlocker : public Layer {
 public:
  TouchBlocker();
  bool onTouchBegan(const Touch&) override { return true; }
};

// A base of the newbie guide's layer, which goes on when a load that it waited for has ended.
class GuideWaitingForLoad {
 public:
  static constexpr int kGuideTag = 22;  // on the running scene

  virtual void continueStep() = 0;
  bool waitLoad = false;

 protected:
  ~GuideWaitingForLoad() = default;
};

// The turning wheel while an answer is out. It closes by itself after 30 seconds.
class CCProgress : public TouchBlocker {
 public:
  static constexpr int kTag = 891004;
  static inline bool isOpen = false;  // outlasts a change of scene, until the next `closeProgress`

  static void openProgress(Node* scene = nullptr);
  static void closeProgress(Node* scene = nullptr);
  static CCProgress* getProgress(Node* scene = nullptr);

  CCProgress();
  void setText(const std::string& key);
  void setText(const std::string& key, const std::string& text);
  void judgeTimeOutUpdate(float);

 private:
  TextNode* captionLabel;
  i64 openTime;
};

// Covers the screen during a one-key run, and offers the button that stops it.
class CNoTouchProgress : public TouchBlocker {
 public:
  static constexpr int kTag = 880706;

  static void openProgress(Node* scene = nullptr);
  static void closeProgress(Node* scene = nullptr);
  static CNoTouchProgress* getProgress(Node* scene = nullptr);

  CNoTouchProgress();
  void cancerCallback(Object* sender);
};

// Blocks touches and shows nothing.
class CNoTouchProgressExt : public TouchBlocker {
 public:
  static constexpr int kTag = 910912;

  static void openProgress(Node* scene = nullptr);
  static void closeProgress(Node* scene = nullptr);
  static CNoTouchProgressExt* getProgress(Node* scene = nullptr);

  CNoTouchProgressExt();
};

// A loading bar that fills by itself in 15 seconds.
class CCGameProgress : public Layer {
 public:
  CCGameProgress();
  void loadingStep(float);

 private:
  Sprite *barBack, *barFill, *runner;
  TextNode* loadingLabel;
  int dotStep = -1;
};

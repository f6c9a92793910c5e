#pragma once

#include "engine/label.h"
#include "engine/menu.h"

class OnCount : public virtual Alive {
 public:
  virtual void OnCountEnd() {}

 protected:
  ~OnCount() = default;
};

// Counts "hh:mm:ss" down. A second after showing zero it tells its listener and removes itself.
class CountDownLab : public Node {
 public:
  static CountDownLab* node(i64 seconds, OnCount* listener);
  static Label* createLab(std::string text, Colour colour, int fontSize, Vec at);

  void initUI();
  void tickTime(float);
  Label* label() const { return label_; }

 private:
  i64 endsAt_ = 0;
  Weak<Label> label_;
  Weak<OnCount> listener_;
};

// Disables a button for some seconds and counts them down in place of its caption.
class PBWaitNode : public Node {
 public:
  PBWaitNode(MenuItem* item, int seconds);
  static PBWaitNode* addWait(MenuItem* item, int seconds);

 private:
  void tick(float);
  void finish();

  Weak<MenuItem> item_;
  Weak<Label> label_;
  std::vector<Weak<Label>> hidden_;
  i64 endsAt_;
};

#pragma once

#include "ui/widgets/talk_panel.h"

// A walkthrough whose words come from the guide table, and whose highlights from the screen that shows it.
//
//   guide->loadStep("77", 0, 7, kScreenCentre, 1);
//   guide->showRect({200, 40}, 1.2f, 0.6f, true);   // each of the three at most once a step
//   guide->beginShow();
class CCNewBieGuide : public Layer {
 public:
  explicit CCNewBieGuide(bool scaleToScreen);

  bool loadStep(const std::string& ident, int lesson, int step, Vec panelPosition, float panelScale);
  void showRect(Vec centre, float scaleX, float scaleY, bool clickable);
  void showCircle(Vec centre, float scale, bool clickable);
  void showJT(Vec position, float rotation);
  // `then` runs after the last step, but not after a skip. Without steps nothing shows and no touch is taken.
  void beginShow(Callback<> then = {});

  void hideRect() { rectangle_->setVisible(false); }
  void hideCircle() { circle_->setVisible(false); }
  void hideJT() { arrow_->setVisible(false); }

  bool onTouchBegan(const Touch& touch) override;

 private:
  struct Mark {
    bool visible = false;
    Vec at{}, scale{1, 1};
    float rotation = 0;
    bool clickable = false;
  };
  struct Step {
    XmlRecord record;
    Vec panelAt;
    float panelScale;
  };

  void padMarks();
  void showStep();
  void textSchedule(float);
  void ignoreCallback();
  void onOk();

  std::vector<Step> steps_;
  std::vector<Mark> arrows_, circles_, rectangles_;
  size_t current_ = 0;
  int typed_ = 0;
  Callback<> then_;
  TalkPanel* panel_;
  Sprite *hint_, *arrow_, *circle_, *rectangle_;
};

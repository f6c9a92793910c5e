#pragma once

#include "ui/kit/with_files.h"
#include "ui/widgets/talk_panel.h"

namespace guide {

// Leads through one lesson: it talks, points at a control, and lets only the tap on that through.
class NewBieGuideLayer : public Layer {
 public:
  NewBieGuideLayer(XmlRecords steps, int guideId, int lesson, int startStep);

  bool onTouchBegan(const Touch& touch) override;
  const std::vector<Sprite*>& targets() const { return targets_; }

 private:
  void parseStep(int index);
  void countRepeat(XmlRecord step);
  void moveMap(XmlRecord step);
  Vec withinMap(Vec wanted, Vec limits);
  Vec placeOf(XmlRecord element, bool isCircle) const;
  void showElements(XmlRecord step);
  void showTalk(XmlRecord step);
  void talkWordSchedule(float);
  void stopTyping();
  void nextStepCallback();
  void endLesson();
  void ignoreCallback();
  void onOk();

  void runAnimations();
  void runarmyShow1();
  void runarmyShow2(float);
  void runarmyShow3(float);
  void flashArmy(const char* frame, Vec at);

  const XmlRecords steps_;
  int guideId_, lesson_;
  const int startStep_;
  int current_, typed_ = 0, repeats_ = 0;
  bool typing_ = false, tapAnywhere_ = false;
  Vec shortfall_;  // how far the last move of the map stopped short of what the step asked for
  std::vector<Sprite*> highlights_, targets_;
  TalkPanel* panel_;
  Sprite *arrow_, *hint_;
  Sheets sheets_;
};

}  // namespace guide

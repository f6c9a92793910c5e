#pragma once

// Open it by name, at z 100 as a rule. Only the first has demonstrations:
//
//   openWindow("CCSkillInfoDialog", {.z = 100, .p = jsonOf({{"generalId", id}})});
//   openWindow("CCSkillInfoDialog", {.z = 255, .p = jsonOf({{"skillId", id}, {"level", 3}})});

#include "engine/layer.h"

class CCGeneralInfoPanelNew;
class GeneralCard;

// What a skill does, with a battle that shows it. A touch beside it closes it.
class CCSkillInfoDialog : public Layer {
 public:
  CCSkillInfoDialog() = default;
  // The card may be null; else its window closes when a demonstration starts.
  CCSkillInfoDialog(CCGeneralInfoPanelNew* card, int generalId);

  void showSkillInfo(int skillId, int level, bool withDemonstration);  // nothing for an unknown skill
  bool isEmpty() const { return !frame_; }
  void menuCallBack(Object* sender);
  void runBattleSence(float);
  void closeDialog() { removeFromParent(); }

  bool onTouchBegan(const Touch& touch) override;

 private:
  Weak<GeneralCard> card_;
  Node* frame_ = nullptr;
  int generalId_ = 0;
};

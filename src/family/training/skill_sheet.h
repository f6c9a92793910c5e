#pragma once

#include "family/school/school_looks.h"

namespace family {

// A pop-up of skill names that a touch beside it closes.
class ChildSkillSheet : public ModalLayer {
 public:
  bool onTouchBegan(const Touch& touch) override {
    if (!background || !background->containsWorldPoint(touch.location)) removeFromParent();
    return true;
  }

 protected:
  void addSkill(int skillId, Vec at, Colour colour = kWhite) {
    Sprite* plate = picture(background, "d1127.png", at);
    label(plate, childSkillName(skillId), plate->contentSize().centre(), 18, colour);
  }
};

}  // namespace family

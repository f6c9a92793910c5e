#pragma once

#include "family/school/school_window.h"

namespace family {

// One child's card in the school, or the choice between its former and its new study.
class SchoolLayer : public Layer {
 public:
  SchoolLayer(int childPosition, ChildCardMode mode);

 private:
  enum Study { kNewStudy, kFormerStudy };

  void addGrades(const Child& child, bool withFaceChoice);
  void chooseChangeName();
  void oldSchedule();
  void addStudy(Menu* menu, Study study, const Child& values);
  void chooseSkill();
  void chooseSkillScheduel(Study study);

  const int position_;
  Sprite* card_;
  std::optional<Study> marked_;
};

// Fills a card with the child's figures, up to the caption of its skill.
void addChildNumbers(Node* card, const Child& child, std::string (*growthText)(double));
inline constexpr Vec kChildSkillAt{350, 49};

}  // namespace family

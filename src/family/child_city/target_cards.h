#pragma once

#include "ui/widgets/scroll_views.h"

namespace family {

// A list of the city's targets, each with how it stands.
class TargetCards : public CCScrollViewFix {
 public:
  struct Card {
    std::string name, description;
    std::string missing;  // empty once it is reached
  };

  TargetCards(Size view, float nameSize, float textSize);
  void show(const std::vector<Card>& cards);

 private:
  const float nameSize_, textSize_;
};

}  // namespace family

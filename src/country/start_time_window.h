#pragma once

#include "ui/kit/kit.h"

namespace country {

// Asks how soon the war on a country is to begin, and declares it.
class CCChoiceStartTime : public ModalLayer {
 public:
  explicit CCChoiceStartTime(int target);

  void menuCallback(Object* sender);
  void onOk(bool);

 private:
  Text warning() const;

  int target_;
  std::array<TickBox*, 2> choices_;
};

}  // namespace country

#pragma once

#include "engine/object.h"

namespace login {

// Whom the update dialog tells that the player goes on without the update. The entry opens the dialog as
// "CCGameUpdateInfoDialog", and its opener is one of these.
class onSkipUpdate : public virtual Alive {
 public:
  virtual ~onSkipUpdate() = default;
  virtual void onSkip() {}
};

}  // namespace login

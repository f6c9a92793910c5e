#pragma once

#include "engine/object.h"

// What a window inherits whose item pop-up leads to the casting window. It is held weakly.
class CastHost : public virtual Alive {
 public:
  // The casting window has closed, and pieces that this window shows have become others.
  virtual void reloadAfterCast() = 0;

 protected:
  ~CastHost() = default;
};

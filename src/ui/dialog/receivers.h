#pragma once

#include "engine/object.h"

// Whom a box tells of the player's choice. Boxes hold them weakly: with a dead receiver a box just closes.

class OnOk : public virtual Alive {
 public:
  virtual ~OnOk() = default;
  virtual void onOk(bool ticked) {}
  virtual void onOk(int) {}  // never called by a box
};

class OnCancel : public virtual Alive {
 public:
  virtual ~OnCancel() = default;
  virtual void onCancel() {}
};

class OnComfirm : public virtual Alive {
 public:
  virtual ~OnComfirm() = default;
  virtual void onComfirm() {}
};

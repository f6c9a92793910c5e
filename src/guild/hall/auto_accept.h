#pragma once

#include "ui/kit/count_field.h"

namespace guild {

class OnAutoReceiveConfirm : public virtual Alive {
 public:
  virtual void onAutoReceiveConfirm(int level, int contribution) {}

 protected:
  ~OnAutoReceiveConfirm() = default;
};

// From which level and contribution on applicants are taken in unasked.
class CropAutoReceiveDialog : public ModalLayer {
 public:
  static constexpr int ms_maxLevel = 999, ms_maxContribute = 999'999'999;

  explicit CropAutoReceiveDialog(OnAutoReceiveConfirm* receiver = nullptr);
  void UpdateExplain();
  void menuConfirmCallback(Object* sender);

 private:
  CountField* addLimit(const char* caption, float y, int least, int most);

  Weak<OnAutoReceiveConfirm> receiver_;
  CountField *level_, *contribution_;
  Label* explanation_;
};

}  // namespace guild

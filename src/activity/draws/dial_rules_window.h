#pragma once

#include "ui/kit/modal_layer.h"

namespace activity {

// The rules of a dial: when it runs, and what spending or recharging brings.
class TransDialog : public ModalLayer {
 public:
  TransDialog(int tableKind, const std::string& titleKey);
  void addExtLable(const std::string& text);

 private:
  Label* addRule(const char* key, float top);
  void addPeriod();
  void addChestLines(bool byRecharge);

  Label* firstRule_;
};

}  // namespace activity

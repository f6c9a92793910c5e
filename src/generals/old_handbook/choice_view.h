#pragma once

#include "ui/dialog/dialog_view.h"

namespace generals {

// A list in which one button stays pressed.
class HandbookChoiceView : public CCDialogViewUiExt {
 public:
  void OnClick(int id) override;

 protected:
  MenuItem* addChoice(Looks looks, Vec at, int id);
  void choose(int id) { OnClick(items_.contains(id) ? id : firstId_); }  // the first, if that one is not there
  virtual void onChosen(int id) = 0;

 private:
  Menu* menu_ = nullptr;
  std::map<int, MenuItem*> items_;
  MenuItem* selected_ = nullptr;
  int firstId_ = 0;
};

}  // namespace generals

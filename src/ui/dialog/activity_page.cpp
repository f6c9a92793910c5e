#include "ui/dialog/activity_page.h"

#include "ui/kit/pieces.h"

NewActivityDialogBase::NewActivityDialogBase() { setTouchEnabled(true); }

void NewActivityDialogBase::resCheck(bool ok, int) {
  if (ok) {
    initUI();
  } else {
    removeFromParent();
  }
}

Node* NewActivityDialogBase::openedAs(const Open& open) {
  if (open.opener) return this;
  auto* stage = make<Layer>();
  fitToScreen(stage);
  stage->add(this, kPlace);
  return stage;
}

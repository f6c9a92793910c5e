#include "ui/old_kit/check_box_item.h"

CCMenuItemCheckBox* CCMenuItemCheckBox::itemFromNormalSprite(Node* normal, Node* checked, Node* disabled,
                                                             TapCallback callback) {
  return make<CCMenuItemCheckBox>(normal, checked, disabled, std::move(callback));
}

CCMenuItemCheckBox* CCMenuItemCheckBox::itemFromNormalSprite(Node* normal, Node* checked, TapCallback callback) {
  return itemFromNormalSprite(normal, checked, nullptr, std::move(callback));
}

void CCMenuItemCheckBox::setIsChecked(bool checked) {
  if (!enabled()) return;
  checked_ = checked;
  showState();
}

void CCMenuItemCheckBox::selected() {
  MenuItem::selected();
  setIsChecked(!checked_);
}

void CCMenuItemCheckBox::setEnabled(bool enabled) {
  MenuItem::setEnabled(enabled);
  showState();
}

void CCMenuItemCheckBox::showState() {
  const Node* shown = !enabled() ? disabledImage() : checked_ ? selectedImage() : nullptr;
  if (!shown) shown = normalImage();
  for (Node* look : {normalImage(), selectedImage(), disabledImage()}) {
    if (look) look->setVisible(look == shown);
  }
}

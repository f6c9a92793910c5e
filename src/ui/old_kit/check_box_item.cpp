#include "ui/old_kit/check_box_item.h"

CCMenuItemCheckBox* CCMenuItemCheckBox::itemFromNormalSprite(Node* normal, Node* checked, Node* disabled,
                                                             TapCallback callback) {
  return make<CCMenuItemCheckBox>(normal, checked, disabled, std::move(callback));
}

CCMenuItemCheckBox* CCMenuItemCheckBox::itemFromNormalSprite(Node* normal, Node* checked, TapCallback callback) {
  return itemFromNormalSprite(normal, checked, nullptr, std::move(callback));
}

void CCMenuItemCheckBox::setIsChecked(bool checked) {
  if (enabled()) checked_ = checked;
}

void CCMenuItemCheckBox::selected() {
  MenuItem::selected();
  setIsChecked(!checked_);
}

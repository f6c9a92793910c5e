#pragma once

#include "engine/menu.h"

// A menu's check box, whose selected picture is the checked look. It turns over as the finger goes down.
class CCMenuItemCheckBox : public SpriteItem {
 public:
  using SpriteItem::SpriteItem;
  static CCMenuItemCheckBox* itemFromNormalSprite(Node* normal, Node* checked, Node* disabled = nullptr,
                                                  TapCallback callback = {});
  static CCMenuItemCheckBox* itemFromNormalSprite(Node* normal, Node* checked, TapCallback callback);

  bool getIsChecked() const { return checked_; }
  void setIsChecked(bool checked);  // nothing while it is disabled

  void selected() override;

 protected:
  Node* shownLook() const override { return !enabled() ? disabledImage() : checked_ ? selectedImage() : nullptr; }

 private:
  bool checked_ = false;
};

#pragma once

// To embed it: `generals_->setBosomFriendInfoPanel(add(make<CCBosomFriendInfoPanel>(), {143, 140}, 5));`
// It takes no updates while it is hidden, so show it before the list is filled.

#include "engine/label.h"
#include "engine/layer.h"
#include "engine/sprite.h"
#include "ui/generals/side_panel.h"

// The card of a beauty: her head, her level and what she adds to a formation.
class CCBosomFriendInfoPanel : public Layer, public GeneralSidePanel {
 public:
  CCBosomFriendInfoPanel();

  void updateInfo(int beautyId);
  void onGeneralChosen(u32 id, CCGeneralsPanel&) override { updateInfo(id); }

 private:
  Label *nameLabel, *levelLabel, *bonusLabel;
  Sprite* headPicture;
};

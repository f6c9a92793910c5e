#pragma once

#include "army/formation/places.h"
#include "engine/label.h"
#include "ui/kit/screen_name.h"

class CCBosomFriendInfoPanel;
class CCGeneralInfoPanel;
class CCGeneralInfoPanelNew;

namespace army {

// The three by three places of the formation shown, with its name, level and effect below.
class FormationArrangement : public Layer {
 public:
  FormationArrangement();

  void setGeneralPanel(CCGeneralInfoPanel* card);
  void setGeneralPanel(CCGeneralInfoPanelNew* card);
  void setBosomFriendInfoPanel(CCBosomFriendInfoPanel* card);

  void updateFormationArrangement(unsigned formationId);
  void updateBosomFriendFormationArrangement(int formationId);
  void refreshUI();
  static void addGeneralTag(Node* picture, XmlRecord general);

  int openPositionAt(Vec screenPoint) const;  // 0 for none
  u32 getSelectGeneralId() const;             // in the slot under the finger; the selected slot can't be pressed
  int selectedPosition() const { return selected_ + 1; }
  u32 selectedId() const { return selected_ == kNone ? 0 : slots_[selected_]->tag(); }
  void menuCallback(Object* sender);

 private:
  static constexpr int kNone = -1;

  void fill(int formationId, int level, const Members& members);
  void showSummary(int level, int members);
  Node* headOf(u32 id) const;

  ScreenName name_{"FormationArrangement", this};
  bool showsBeauties_ = false;
  int formationId_ = kNone, selected_ = kNone;
  std::array<SpriteItem*, kSlots> slots_;
  std::bitset<kSlots> open_;
  Label *nameLabel_, *levelLabel_, *effectLabel_, *countLabel_;
  Weak<CCGeneralInfoPanel> oldCard_;
  Weak<CCGeneralInfoPanelNew> newCard_;
  Weak<CCBosomFriendInfoPanel> beautyCard_;
};

}  // namespace army

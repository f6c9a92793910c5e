#pragma once

#include "army/formation/places.h"

namespace army {

// Who is shown in a formation before a battle.
enum FormationType { kGeneralFormation = 6, kBeautyFormation = 7 };

// The names under which the parts of that screen find each other.
inline constexpr char kOwnSideName[] = "formation_player", kGeneralsPanelName[] = "spr_generals";

// The soldiers with whom he takes the field: those of a commander are his force. -1 for none.
int soldierLedBy(u32 generalId);

// A general's soldiers with his flag; null for the soldier -1.
Node* createGeneralSoldier(int generalId, int soldierId, bool facingRight);

// The nine places of one side on the battlefield. A slot's tag is who stands on it.
class FormationPanel : public Layer {
 public:
  static constexpr int kClosed = -1, kEmpty = 0;

  static FormationPanel* node(bool mirrored) { return make<FormationPanel>(mirrored); }
  explicit FormationPanel(bool mirrored);

  void SetFormation(int formationId, int type);
  void SetEnemy(XmlRecord troop);
  void SetPos(int slot, int id, int soldierId);
  void updateSoldier(int generalId, int soldierId);

  int getTouchPos(const Touch& touch) const;      // the slot, or -1
  int getTouchGeneral(const Touch& touch) const;  // its tag; kClosed beside the slots
  void ItemPosCallBack(Object* sender);

 private:
  int shownAt(int slot) const { return mirrored_ ? slot / 3 * 3 - slot % 3 + 2 : slot; }
  void closeAll();
  void showGeneral(MenuItem* item, XmlRecord general, int soldierId);

  const bool mirrored_;
  bool own_ = true;
  int type_ = kGeneralFormation;
  XmlRecord troop_;
  std::array<MenuItem*, kSlots> slots_;
};

}  // namespace army

#pragma once

#include "engine/menu.h"
#include "platform/types.h"

namespace army {

class FormationArrangement;

// The column of the player's formations. It decides which of them the grid shows.
class FormationList : public Layer {
 public:
  static constexpr int kDefault = -1;

  FormationList();
  void setArrangement(FormationArrangement* grid) { grid_ = grid; }

  void updateFormationList(int formationId);
  void updateBosomFriendFormationList();
  int currentId() const { return currentId_; }
  int getOnTouchFomationId() const;  // 0 for none

  void menuCallback(Object* sender);
  void menuDefaultCallback();
  void menuAutoAllocCallback();
  void waitRes(float);
  void waitAutoAllocRes(float);

 private:
  static constexpr int kFormations = 10;

  MenuItem* buttonOf(u32 formationId) const;
  void show(int formationId);

  FormationArrangement* grid_ = nullptr;
  int currentId_ = 0, made_ = 0;  // the one on show, and the one that he has made the default
  std::array<MenuItem*, kFormations> buttons_;
};

}  // namespace army

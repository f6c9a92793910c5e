#pragma once

#include "ui/dialog/window_bases.h"
#include "ui/generals/generals_panel.h"

class CCGeneralInfoPanelNew;

namespace generals {

// A page of the generals' window: the list of the player's generals on the left, and panels that follow its choice.
class ListWindow : public CCDialogBase1 {
 public:
  void onLeave() override;

  CCGeneralsPanel* m_generalsPanel = nullptr;

 protected:
  // Asks for the generals if they have not come yet. `row` is where the page notes the chosen row when it is left.
  void addList(em_GeneralType kind, i32& row, int z = 0);
  CCGeneralInfoPanelNew* addCard(bool restricted = false);
  void showGenerals();

 private:
  i32* row_ = nullptr;
};

}  // namespace generals

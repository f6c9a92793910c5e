#pragma once

// To embed it:
//
//   card_ = add(make<CSeaGenInfoPanel>(), {142, 293});
//   generals_->setSeaGenInfoPanel(card_);
//   card_->suddenFightPanel = breakthrough_;        // navy_breakthrough.h

#include "engine/label.h"
#include "engine/menu.h"
#include "ui/generals/side_panel.h"
#include "ui/widgets/property_row.h"

class CCGeneralShowArea;
class CSeaSuddenFightPanel;

// A general's navy level, his experience towards the next, and the bonus that it gives.
class CSeaGenInfoPanel : public Layer, public GeneralSidePanel {
 public:
  CSeaGenInfoPanel();

  void updateGeneralInfo(unsigned id, CCGeneralsPanel*);
  void onGeneralChosen(u32 id, CCGeneralsPanel& list) override { updateGeneralInfo(id, &list); }
  void updateExp(int id);
  void showCallback(Object* sender = nullptr);

  Weak<CSeaSuddenFightPanel> suddenFightPanel;

 private:
  enum Row { kName, kLevel, kExperience };

  void addRows();

  std::array<CDialogProPertyWidget, 3> rows;
  Sprite* headPicture;
  Label* bonusLabel;
  CCGeneralShowArea* showArea;
  u32 generalId = 0;
};

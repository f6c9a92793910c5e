#pragma once

// To embed it:  generals->setSoldierPanel(add(make<GeneralSoldiersPanel>(generals), {301, 255}));
// The window keeps "Image/Anim/TransferSoldier.plist" loaded, for the effect of an upgrade.

#include "engine/menu.h"
#include "ui/dialog/receivers.h"
#include "ui/generals/generals_panel.h"
#include "ui/generals/soldier_card.h"

namespace generals {

// The two kinds of soldier of the chosen general: which one leads, how it fights, and the ways to improve it.
class GeneralSoldiersPanel : public Layer, public GeneralSidePanel, public OnCancel {
 public:
  static constexpr char kName[] = "GeneralSoldiersPanel";

  explicit GeneralSoldiersPanel(CCGeneralsPanel* panel);

  void onGeneralChosen(u32 id, CCGeneralsPanel&) override { updateGeneralSoldiers(id); }
  void updateGeneralSoldiers(unsigned generalId);
  void updateSoldierProperty(unsigned soldierId, int eliteId);
  void updateItemStrength(int level1, int level2);
  static bool isSoldierhasSkin(int soldierId);
  u32 generalId() const { return generalId_; }

  void onCancel() override;  // the reinforcement has closed
  void waitInfo(float);
  void waitRes(float);

 private:
  struct Kind {
    MenuItem *button, *skins;
    Label* name;
  };
  struct Rate {
    TextNode *grade, *value;
  };

  void addCards();
  void addRates();
  void addActions();
  TapCallback unlessCovered(void (GeneralSoldiersPanel::*tap)(Node*));
  void showLeadingMark();
  int commandedForce() const;  // 0 for none
  void showEliteForce(int eliteId);
  void showEliteSkills(int eliteId);

  void menuSoldierCallback(Node* sender);
  void menuTagCallback(Node* sender);
  void menuButtonCallback(Node* sender);
  void skinCallback(Node*);
  void ItemAssumeCommanderCallback(Node*);
  void ItemMilitaryCallback(Node* sender);
  void ItemSkillCallback(Node* sender);

  void openReinforcement();
  void openSkins(int soldierId);
  void openRebuild();
  void goToOffice();
  void offerUpgrade();
  void sendUpgrade(u32 generalId);
  void onUpgraded();

  Weak<CCGeneralsPanel> generals_;
  ScreenName name_{kName, this};
  u32 generalId_ = 0, awaited_ = 0;
  u32 wanted_ = 0;      // the soldiers that are to lead
  int shownForce_ = 0;  // whose figures he sees; 0 for those of plain soldiers
  bool strengthenAllowed_ = false;

  std::array<Kind, 2> kinds_;
  std::array<Rate, kSoldierRates> rates_;
  std::array<LabelItem*, 3> skills_;
  Node* marked_ = nullptr;
  Weak<Node> mark_;
  MenuItem *commander_, *elite_, *strengthen_;
  Label *eliteName_, *text_;
};

}  // namespace generals

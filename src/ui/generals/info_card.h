#pragma once

// To embed it (placed by its lower left corner; the window may be null):
//
//   card_ = add(make<CCGeneralInfoPanel>(false, nullptr), {580, 40}, 5);
//   card_->updateGeneralInfo(id, false, nullptr);      // or attach it: generals_->setInfoPanel(card_)

#include "engine/label.h"
#include "engine/layer.h"
#include "ui/generals/general_card.h"
#include "ui/generals/side_panel.h"

// The older card of one general, the player's own or somebody else's.
class CCGeneralInfoPanel : public Layer, public GeneralCard, public GeneralSidePanel {
 public:
  static constexpr int kAsConfigured = -1;  // for a skill or an occupation; for `extraValue`: no such row

  CCGeneralInfoPanel(bool isInSea, CCDialogBase1* dialog);

  // An id that the tables lack leaves the card as it is.
  void updateGeneralInfo(unsigned id, bool isUpdate, CCGeneralsPanel* panel);
  void onGeneralChosen(u32 id, CCGeneralsPanel& list) override { updateGeneralInfo(id, true, &list); }

  // Another player's general. `maxSoldiers` 0 means those of his level.
  void showGeneral(int id, int level, std::string nameSuffix, float intellect, float strength, float leader,
                   int skillId, int occupationId, int extraValue, int maxSoldiers);
  void showGeneral(int id, int growthFactor, int level, std::string nameSuffix, int skillId, int occupationId,
                   int extraValue);
  // `bonuses`: leadership, strength, intellect, soldiers.
  void showGeneral150(int id, int growthFactor, int level, std::vector<int> bonuses, std::string nameSuffix,
                      int skillId, int occupationId, int extraValue, int skinId);

  void epiphqnyCallback();

  bool onTouchBegan(const Touch& touch) override;
  void onTouchEnded(const Touch&) override;
  void onTouchCancelled(const Touch& touch) override { onTouchEnded(touch); }

 private:
  enum Row { kName = 1, kLeadership, kStrength, kIntellect, kSoldiers, kOccupation, kSkill, kNavy };
  struct Stranger;

  void addTips();
  void addButtons(Size back);
  void addRows(Size back);
  void showStranger(const Stranger& stranger);
  void showName(XmlRecord general, const std::string& name, int level);
  void showOccupation(XmlRecord occupation);
  void showSkill(XmlRecord skill, std::string description);
  void showExtraRow(int value);
  void showBesideFinger(Node* tip, Vec finger);
  void showSkillTip(Vec finger);

  const bool isInSea;
  GrowthTip* growthTip;
  Sprite *soldierTip, *skillTip;
  Label *soldierGrowLabel, *soldierTypeLabel, *skillTipLabel;
  MenuItem *iconItem, *m_skillItem, *m_SoldierItem;
  Node* attrNode;
  std::array<Label*, kNavy + 1> rowLabels{};  // by Row
};

#pragma once

#include "engine/label.h"
#include "engine/menu.h"
#include "ui/generals/general_card.h"
#include "ui/widgets/scroll_views.h"

class CCGeneralInfoPanelNew;

// The scrolling content of the newer card: head, eight lines, and the ways to the general's other windows.
// Windows embed the card (info_column.h).
class CCGeneralInfoPanelList : public CCScrollViewFix, public GeneralCard {
 public:
  enum class Form { Full, Restricted, Exchange };

  CCGeneralInfoPanelList(Vec pos, CCGeneralInfoPanelNew* owner, Form form);

  void updateGeneralInfo(unsigned id, bool editable, CCGeneralsPanel* panel);
  static void addGeneralTag(Node* sprite, int quality);
  static bool offersLinks(int generalId);

  void epiphqnyCallback();
  void speacialGeneralCallback();
  void bingliLblClick();

  bool onTouchBegan(const Touch& touch) override;
  void onTouchEnded(const Touch& touch) override;
  void onTouchCancelled(const Touch& touch) override;

 private:
  enum Line { kName = 1, kForce, kLeadership, kStrength, kIntellect, kTroops, kSkill, kSkillLevel };

  void addButtons(Node* content);
  void addLines(Node* content);
  bool offersLooks() const;
  bool offersSkillUpgrade() const;
  void showOwnFigures(XmlRecord general, const Protocol::SGeneralInfo& own);
  void showTableFigures(XmlRecord general);
  void showTroops(const std::string& text);
  void showAttributeTipAt(Vec screenPoint);
  void openLineAt(Vec screenPoint);  // the attributes or the skill
  void openForGeneral(const char* window, int z, Object* opener = nullptr);

  CCGeneralInfoPanelNew* ownerPanel;
  bool pressedLine_ = false;  // it opens when the finger lifts, unless that was a drag
  const Form form_;
  MenuItem *headItem, *skillItem;
  LabelItem* troopsButton = nullptr;
  std::array<Label*, kSkillLevel + 1> captions_{}, values_{};  // by Line
  std::vector<Sprite*> attrBars;
};

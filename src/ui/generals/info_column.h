#pragma once

// To embed it beside the list of generals:
//
//   generals_->setInfoPanel(add(make<CCGeneralInfoPanelNew>(false, this), {143, 11}, 5));
//
// The recruiting and formation windows add `CCGeneralInfoPanelNew::kRestricted`. An exchange shop, which has its own
// background, makes `CCGeneralInfoPanelNew(Exchange::Arena)`, puts it at (128, 79) and calls `updateGeneralInfo(id,
// false, nullptr)`. Keep it as a Weak: it removes itself when its background can't be fetched.

#include "engine/label.h"
#include "engine/layer.h"
#include "ui/generals/side_panel.h"

class CCDialogBase1;
class CCGeneralInfoPanelList;
class GrowthTip;

// The newer card of one general: a scrolling column of his figures and buttons, with its tips.
class CCGeneralInfoPanelNew : public Layer, public GeneralSidePanel {
 public:
  enum class Exchange { Arena, Points };
  enum Tip { kGrowthTip = 1, kSkillTip = 2, kAttributeTip = 4 };
  static constexpr bool kRestricted = true;  // no links, no skill upgrade, no scrolling

  CCGeneralInfoPanelNew(bool altBackground, CCDialogBase1* host, bool restricted = false);
  explicit CCGeneralInfoPanelNew(Exchange shop);

  // Only with `editable` can the troops line be tapped.
  void updateGeneralInfo(unsigned id, bool editable, CCGeneralsPanel* panel);
  void updateGeneralInfo() { updateGeneralInfo(generalId, false, nullptr); }
  void renew() { updateGeneralInfo(generalId, editable, generalsPanel); }
  void onGeneralChosen(u32 id, CCGeneralsPanel& list) override { updateGeneralInfo(id, true, &list); }

  void resCheck(bool ok, int code);
  void initUI();
  void updatePos(float);

  // ---- For its list.
  void setAttributeTip(const std::string& text);
  void touchCheck(int kind);
  void touchEnd();

  u32 generalId = 0;
  Weak<CCGeneralsPanel> generalsPanel;
  Weak<CCDialogBase1> hostDialog;
  CCGeneralInfoPanelList* infoList = nullptr;  // null until its files are there
  GrowthTip* growthTip = nullptr;

 private:
  void addContent(Vec listAt);

  bool altBackground = false, editable = false, restricted_ = false, inExchange_ = false;
  Node *attrTipBack = nullptr, *linkArrow = nullptr;
  Label* attrTipText = nullptr;
};

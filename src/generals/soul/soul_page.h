#pragma once

#include "config/xml_data.h"
#include "generals/soul/beasts.h"
#include "ui/dialog/dialog_template.h"
#include "ui/kit/with_files.h"

namespace generals {

// The page on which the player raises, locks and resets the five soul beasts. It is built anew from `m_json` after
// every answer.
class CCNewGeneralSoulDialog : public CCDialogUiExt<CCNewGeneralSoulDialog> {
 public:
  enum ButtonTag { kCloseTag = 1, kInjectTag, kResetTag, kLockAgainTag, kLockTag, kRulesTag, kSkipTag };

  void OnInit() override;
  void OnUninit() override;
  void OnClick(int tag) override;
  void OnOKDialog(int id, bool ticked, bool cancelled) override;
  void OnTick() override;
  bool OnCmdIdObserver(int cmdId) override;
  void OnAnimationEnd(int tag) override;
  int OnDragBegin(Vec point) override;
  void OnDragEnd(int dragId, Vec point) override;

  void onResourceLoaded(bool ok, int code);
  void OnInitUi();
  void parseSoulInfo();
  bool isAllMaxLvl() const;
  void showLvlUpAnimation();
  void showTip(int tag, Vec point);
  void hideTip();

  int levelOf(const Beast& beast) const { return jsonInt(m_json, beast.key("_level")); }
  // The build after the next answer counts the levels up.
  void expectReset(int resetCode);

 private:
  static constexpr Vec kCircleCentre{580, 285};

  void readLevels(const Beast& beast, XmlRecord soul);
  bool hasLock() const;
  bool lockElapsed() const;
  i64 updateLockLeftTime();
  void toggleSkip();
  void showLevel(const Beast& beast, int level);
  void continueCount(const Beast& beast);

  void addBonusPanel();
  void addAmounts(Node* bar);
  void addLockArea(Menu* menu);
  void addBeasts();
  void addSkipBox(Menu* menu);
  void addTipPanel();

  Sheets sheets_;
  std::vector<Node*> m_beastNodes, m_beastHighlights, m_beastLabels;  // in the order of kBeasts
  std::vector<Label*> m_tipLines;
  Weak<Node> m_lockBtn, m_skipAnimTick, m_tipPanel;
  Weak<Label> m_lockTimeLabel;
};

}  // namespace generals

#pragma once

// The two panels over the battlefield. It hands them its own parameter, and they let touches beside them through.

#include "config/xml_data.h"
#include "crossserver/plunder/war.h"

namespace crossserver {

// The battle's fights so far, each with its replay.
class CCCrossPlunderHistoryDialog : public CCDialogUiExt<CCCrossPlunderHistoryDialog> {
 public:
  void OnInit() override;
  void OnInitScrollView(std::vector<InitViewStu>& views) override;
  bool OnSwallowsTouches(Vec point) override { return m_panel && m_panel->containsWorldPoint(point); }

 private:
  Weak<Sprite> m_panel;
};

// The battle's figures, the player's fury and the skills that it buys.
class CCCrossPlunderInformationDialog : public CCDialogUiExt<CCCrossPlunderInformationDialog> {
 public:
  void OnInit() override;
  void OnTick() override;
  bool OnSwallowsTouches(Vec point) override { return skillAt(point) != 0; }
  int OnDragBegin(Vec point) override;
  void OnDragEnd(int ident, Vec point) override;

  void showSkillHighlightByIdent(int ident);
  void hideSkillHighlight();
  void tickTimeShowLongPressTip(float);
  void openTip(Vec point);
  bool existTip() const { return bool(m_tipLayer); }
  void closeTip();

 private:
  struct stuSkillItem {
    XmlRecord record;
    Weak<Sprite> iconSprite;
  };

  void addFigures();
  void addSkills();
  void addFuryGauge();
  int skillAt(Vec screenPoint) const;  // 0 beside the icons
  const stuSkillItem* findSkill(int ident) const;

  std::vector<stuSkillItem> m_skillItems;
  Weak<Node> m_tipLayer, m_highlight;
  Weak<Label> m_endTimeLine, m_coolDownLine;
  int m_pressedIdent = 0;
  Vec m_pressPoint;
};

}  // namespace crossserver

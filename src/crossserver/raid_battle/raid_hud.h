#pragma once

#include "crossserver/raid/raid_parts.h"
#include "ui/kit/with_files.h"

namespace crossserver {

// What lies over the raid's map: its title, the player's stores, and at both sides the team with its generals.
class BattleLayerUI : public Layer {
 public:
  static constexpr char kName[] = "BattleLayerUI";

  BattleLayerUI();
  ~BattleLayerUI() override;

  void refresh(int raidId);
  void refreshGeneral();

  void onEntranceFinished() override;
  bool onTouchBegan(const Touch& touch) override;
  void onTouchMoved(const Touch& touch) override;
  void onTouchEnded(const Touch& touch) override;
  void onTouchCancelled(const Touch& touch) override;

 private:
  struct Seat {
    Node* content;  // made anew at each refresh
    Weak<Node> head;
  };

  void initUI();
  void initSideGeneral(int first);
  void addSideArrows();
  void showMember(Seat& seat, const CBMgr::Member& member);
  void selectGeneralClick(size_t index);
  void selectGeneralCallBack(Node* sender, u32 generalId);
  void chatClick();
  void quitClick();
  void sideArrowClick();
  void placeBottomItems();
  void showTitleTips(Vec at);
  void armDrag(const Touch& touch);

  Node* screen_;  // in design points
  Node *topTitleSp_, *m_leftPanel, *m_rightPanel;
  Label *titleLabel_, *assistLabel_, *foodLabel_, *armyLabel_;
  MenuItem *chat_, *quit_;
  std::array<Seat, 8> m_slots{};
  bool m_firstEnter = true;

  Weak<Node> m_dragSprite;
  u32 m_dragMemberKey = 0;
  Vec m_dragPos;
  Sheets sheets_;
  ScreenName name_{kName, this};
};

}  // namespace crossserver

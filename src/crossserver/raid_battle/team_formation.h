#pragma once

#include "crossserver/raid/raid_parts.h"

namespace crossserver {

// The team's generals against one enemy of the raid: the leader places them and starts the fight.
class TeamFormation : public ModalLayer {
 public:
  static constexpr char kName[] = "TeamFormation";
  static constexpr float kHoldSeconds = 0.1f;  // from here on a touch is a drag

  explicit TeamFormation(size_t objectIndex);
  static Node* headOf(int generalId);

  void refresh();
  // For a general who is dragged here, from a cell or from the side panels.
  void lightCellAt(Vec screenPoint);
  void drop(u32 memberKey, Vec screenPoint);

  bool onTouchBegan(const Touch& touch) override;
  void onTouchMoved(const Touch& touch) override;
  void onTouchEnded(const Touch& touch) override;
  void onTouchCancelled(const Touch& touch) override;

 private:
  void initUI();
  Node* initFormationNode(bool mirrored);
  void refreshNpc();
  void showFormation();
  void hold(Node* head);
  void fightClick();
  void inspireClick();
  void dropClick(Object* sender);
  void enemyFeatureClick(Object* sender);

  size_t m_objectIndex;
  Node *m_teamGrid, *m_enemyGrid, *formationLine_;
  Label *m_teamLabel, *m_enemyLabel;
  std::vector<MenuItem*> cells_;
  std::vector<Node*> m_generals;  // each carries its member's slot
  Weak<Node> m_dragSprite;
  Vec m_dragPos;
  bool held_ = false;
  ScreenName name_{kName, this};
};

}  // namespace crossserver

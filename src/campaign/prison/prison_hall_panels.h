#pragma once

#include "protocol/npc_teams.h"
#include "ui/kit/kept.h"
#include "ui/kit/kit.h"
#include "ui/kit/rules.h"

// The two lists of the prison's team hall.
namespace campaign {

// The teams that wait for the chosen boss, three to a page.
class PrisonTeamList : public Node {
 public:
  explicit PrisonTeamList(Callback<u64> join);  // gets the team's id

  void updataTeamList();
  void setJoinable(bool joinable) { menu_->setVisible(joinable); }

 private:
  static constexpr int kRows = 3;

  void addRow(int row, const Protocol::NpcMutiBattleTeamInfo& team);

  Pager pager_{.per = kRows};
  Node* rows_;
  Menu* menu_;
  std::array<MenuItem*, 2> arrows_;
  std::array<MenuItem*, kRows> joins_;
  std::array<u64, kRows> shownIds_{};
  MovingRows teams_;
};

// The members of the player's own team. One of those behind the leader is selected, for kicking: at first the second.
class PrisonMemberList : public Node {
 public:
  PrisonMemberList();

  void updataTeamPlayersList();
  void menuPlayerSelectedCallback(Object* sender);
  const Protocol::NpcMutiBattlePlayerInfo* selected() const;  // null for nobody

 private:
  Node* names_;
  Menu* slots_;
  Protocol::NpcMutiBattlePlayerInfo selected_;
};

}  // namespace campaign

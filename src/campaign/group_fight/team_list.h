#pragma once

#include "campaign/group_fight/teams.h"
#include "ui/kit/kept.h"
#include "ui/kit/pieces.h"

namespace campaign {

// The hall's middle panel: the teams formed against the army, four at a time, each to be joined.
class ArmyGroupList : public Layer {
 public:
  static constexpr int kRows = 4;

  explicit ArmyGroupList(int instanceId);

  void updataTeamList(int page);  // from 1
  void updataTeamPlayerNums();
  void menuCallback(Object* joinButton);
  void join(i32 teamId);
  void waitTeam(float) { take(this, kTeamAnswers, {.any = true}); }

 private:
  struct Row {
    Sprite* plate;
    TextNode *name, *count, *level, *restriction;
    MenuItem* join;  // tagged with the team's id
  };

  Row addRow(Menu* menu, int index);
  void show(const Row& row, const Protocol::NpcMutiBattleTeamInfo& team);

  const int instanceId_;
  const XmlRecord army_;
  Node* empty_;
  std::vector<Row> rows_;
  MovingRows teams_;
  int page_ = 1;
};

}  // namespace campaign

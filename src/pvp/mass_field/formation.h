#pragma once

#include "pvp/parts.h"

namespace pvp {

// One side of the mass battle: a wedge of up to fifty players' troops.
class CCPVPBattleTeamLayer : public Node {
 public:
  static constexpr int kMostGroups = 50;

  explicit CCPVPBattleTeamLayer(bool right);

  void updateBattleTeam(float);
  void runTXAction();  // the inspiration shows on the player's own group

 private:
  struct Badge {
    Sprite* icon;
    BitmapLabel* count;
    void show(int value) const;
  };
  struct Group {
    Node *troop, *marks;
    Label* name;
    Badge attack, defence;
  };

  Node* getBattleTeam() const;
  Group makeGroup(int index);
  float upright() const;

  bool right_;
  std::vector<Group> groups_;
  int ownGroup_ = -1;
};

}  // namespace pvp

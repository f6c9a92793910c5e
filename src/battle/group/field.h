#pragma once

#include "engine/layer.h"

namespace battle {

class CCGroupBattleSence;
struct GroupTeam;

// The picture of the battlefield.
class CCGroupBattleBack : public Layer {
 public:
  explicit CCGroupBattleBack(const char* frame);
};

class CCGroupBattleBackNew : public CCGroupBattleBack {
 public:
  CCGroupBattleBackNew() : CCGroupBattleBack("TDZBS.png") {}
};

// The teams of one side that still wait for their first duel, as a triangle in that side's corner.
class CCGroupBattleLayer : public Layer {
 public:
  static constexpr int kMostIcons = 15;

  CCGroupBattleLayer(bool defending, CCGroupBattleSence* scene);
  void updateTeams();

 protected:
  virtual void addIcons(const std::vector<const GroupTeam*>& waiting);
  Node* addIcon(const GroupTeam& team, Vec at);
  float upright() const { return defending_ ? 215 : 35; }  // undoes the turns of the layer and the icon

  bool defending_;

 private:
  CCGroupBattleSence* scene_;
};

// In the newer form they queue in five rows, one a lane, and wear their encouragements.
class CCGroupBattleLayerNew : public CCGroupBattleLayer {
 public:
  using CCGroupBattleLayer::CCGroupBattleLayer;

 private:
  void addIcons(const std::vector<const GroupTeam*>& waiting) override;
  void addBadge(Node* icon, const char* frame, int value, Vec at);
};

}  // namespace battle

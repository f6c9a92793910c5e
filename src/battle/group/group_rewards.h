#pragma once

#include "battle/report/group_report.h"

class Node;

namespace battle {

// What the player's own team has gained in a group battle.
struct OwnReward {
  std::string line;
  std::vector<int> itemIds;
};

std::string playerOf(const TeamInfo& team);

// Nothing if he has no team in it.
std::optional<OwnReward> ownReward(const GroupBattleData& report);
std::optional<OwnReward> ownReward(const GroupBattleDataNew& report);

// The line at height `y`, and each known item one step further down.
void showOwnReward(Node* parent, const OwnReward& reward, float y, float step);

}  // namespace battle

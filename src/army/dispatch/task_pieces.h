#pragma once

#include "config/xml_data.h"
#include "ui/kit/kit.h"

// What a task's row and its choice of generals both show.

namespace army {

inline constexpr Colour kTaskInk{255, 253, 212}, kUnfulfilled{119, 119, 119};
inline constexpr int kMaterialReward = 82, kBonusReward = 84;  // the cost types of a task's rewards

XmlRecords taskRewards(int quality);
i64 materialPaid(i64 ofTable);  // the office adds a thousandth for each of its levels
// The first two rewards of a quality, each centred on the place of its kind.
void addTaskRewards(Node* parent, int quality, Vec materialAt, Vec bonusAt);
std::string rewardShareText(int quality, int fulfilled);

Sprite* getSoldierTypeSprite(int type);
Sprite* materialPicture(const std::string& file, float side);

}  // namespace army

#pragma once

// What the windows of tasks and daily rewards share.

#include "ui/items/fitted_icon.h"
#include "ui/kit/kit.h"

namespace daily {

inline constexpr const char* kToastLeafGreen = "0x33cc00";
inline constexpr int kDoubleRewardGold = 20;
inline constexpr int kStorehouse = 1;  // the building whose level caps silver and food
inline constexpr Looks kClaimLooks{"c235_1.png", "c235_2.png", "c235_3.png"};
inline constexpr Looks kPlainLooks{"c47_1.png", "c47_2.png", "c47_3.png"};
inline constexpr Looks kConfirmLooks{"c48_1.png", "c48_2.png", "c47_3.png"};

inline bool hasBit(u32 mask, int index) { return index >= 0 && index < 32 && (mask >> index & 1); }

// Lists show their tasks in this order.
enum class Standing { Ready, InProgress, Taken };
std::vector<XmlRecord> sortedByStanding(std::vector<XmlRecord> tasks, Standing (*standingOf)(XmlRecord));

// One of the thing with that id, or that much of a resource.
RewardRow oneOrAmount(int type, i64 idOrAmount, Shorten shorten = Shorten::From10000);
std::string costName(int costType);  // empty for an unknown one
// A button whose text the tables lack has no caption to change.
void setCaption(Node* item, std::string text);

bool doubleRewardChosen();
bool lacksGoldForDoubleReward();

}  // namespace daily

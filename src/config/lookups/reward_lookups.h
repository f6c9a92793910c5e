#pragma once

#include "config/xml_data.h"

// Rewards and costs as a screen shows them. A reward's type names either a thing, which has an id, or a resource.
struct RewardLookups {
  // Picture path, name and count; all three are empty for a thing or resource that the tables don't know.
  using Texts = std::vector<std::string>;

  // Large amounts are shortened to "12W". `withKind` adds a fourth text: "1" for a thing, "0" for a resource.
  static Texts getRewardIconPathAndNameAndCount(int type, int idOrAmount, bool withKind = false);
  // For a resource, an id of 1 multiplies the amount by the level of the main building.
  static Texts getRewardIconPathAndNameAndCount1(int type, int id, int amount);
  // Also knows generals. The fourth text is the effect of a famous family, else empty.
  static Texts getRewardIconPathAndNameAndCount2(int type, int idOrAmount);
  static Texts getRewardIconPathAndNameAndCount3(int type, std::int64_t idOrAmount, bool withKind = false);

  // Rewards are written "6x101x2" (type, id, count) or "3x100". Gives each once, as type, second number and total. A
  // resource whose middle number is not 0 counts once for each level of the main building.
  static Texts spliteRepeatReward(const Texts& rewards);
  // The rewards and the gold rewards of a scourge, each as one line; empty for an unknown event.
  static Texts getScourgeRewardInfoById(int event);

  static std::string getRewardInfoName(int kind);

  // Name and picture; empty when the table has no such record.
  static Texts getRewardNameAndImg(int kind);
  static Texts getItemsNameAndImg(int itemId);
  static Texts getFamousNameAndImg(int family);
  static Texts getSealNameAndImg(int etchType, int ident);
  static Texts getMaterialNameAndImg(int material);
  static Texts getMaterialNameAndImg(int material, int type);
};

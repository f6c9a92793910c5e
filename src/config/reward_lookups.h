#pragma once

#include "config/xml_data.h"

// Rewards and costs as a screen shows them. A reward's type names either a thing, which has an id, or a resource.
struct RewardLookups {
  // Picture path, name and count; all three are empty for a thing that its table doesn't know.
  using Texts = std::vector<std::string>;

  // Large amounts are shortened to "12W". `withKind` adds a fourth text: "1" for a thing, "0" for a resource.
  static Texts getRewardIconPathAndNameAndCount(int type, int idOrAmount, bool withKind);
  // For a resource, an id of 1 multiplies the amount by the level of the main building.
  static Texts getRewardIconPathAndNameAndCount1(int type, int id, int amount);
  // Also knows generals. The fourth text is the effect of a famous family, else empty.
  static Texts getRewardIconPathAndNameAndCount2(int type, int idOrAmount);
  static Texts getRewardIconPathAndNameAndCount3(int type, std::int64_t idOrAmount, bool withKind);

  static std::string getShipImagePath(int material);  // "error" for an unknown one
  static std::string getMaterialName(int material);
  static XmlRecord getFamousProperty(int ident);
  static XmlRecord getSkillCardInfoById(int ident);
  static XmlRecord getGeneralSuperIdent(int ident);
  static XmlRecord getTokenInfo(int ident);
};

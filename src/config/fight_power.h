#pragma once

namespace Protocol {
struct SGeneralInfo;
struct SwornCondition;
}  // namespace Protocol

// The player's fighting power: the sum over the generals of the default formation. The server sends it; after a change
// the client works it out by the same formula, so that the new figure shows at once.
struct FightPower {
  // What a general's sworn links add.
  enum LinkBonus {
    kThreeAttrs,
    kEffects43And44,
    kEffects8To10,
    kEffect7,
    kEffect27,
    kEffect28,
    kEffect29,
    kLinkBonuses
  };
  static std::vector<int> getGeneralLinkAddPower(int generalId);  // by LinkBonus
  static std::vector<int> getGeneralLinkAddPower(int generalId, const std::vector<Protocol::SwornCondition>& links);
  static const Protocol::SwornCondition* getSwornConditionByIdAndIdent(int generalId, int link);

  static int getGeneralForce(const Protocol::SGeneralInfo& general);
  static int getGeneralForceById(int generalId);  // 0 for one that the player doesn't have

  // Works out every entry of the power list anew, and gives their sum.
  static int resetFormationPower();
  // The same; the sum becomes the stored total, and the player is shown the change.
  static void refreshPower();

  // After a change to one general. Each gives the change of his power; 0 when he is not in the power list.
  static int equipAboutFightForce(int generalId);
  static int soliderAboutFightForce(int generalId);
  static int resetGeneralEquipExtAttr(int generalId);
  static int resetGeneralEquipAttr(unsigned dbId, int attribute, int amount);  // raises attribute 1 to 6 of its wearer
  static int resetGeneralEpiphqnyPower(int oldGeneralId, int newGeneralId);

  // The rest give the new sum minus the stored total, which the caller then raises by that.
  enum FormationChange { kGeneralAdded = 1, kGeneralRemoved = 2 };
  static int formationAboutFightForce(int generalId, int change);  // for a removal, minus his power
  static int changeFormationAboutForce();                          // makes the power list that of the default formation
  static int horseAboutForce();
  static int resetGeneralSoulValue(int soulValue);  // 0 when it is the stored value
  static int bosomFriendAboutForce();               // 0 when the confidants give what they gave
  static int wifeAboutForce();
  static int marryAboutForce();
  static int medalAboutFightForce();
};

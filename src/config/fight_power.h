#pragma once

namespace Protocol {
struct SGeneralInfo;
struct SwornCondition;
}  // namespace Protocol

// The player's fighting power: the sum over the generals of the default formation. The server sends it; after a change
// the client works it out by the same formula, so that the new figure shows at once.
struct FightPower {
  // What a general's sworn links add.
  enum LinkBonus { kThreeAttrs, kEffects43And44, kEffects8To10, kEffect7, kEffect27, kEffect28, kEffect29, kLinkBonuses };
  static std::vector<int> getGeneralLinkAddPower(int generalId);  // by LinkBonus
  static const Protocol::SwornCondition* getSwornConditionByIdAndIdent(int generalId, int link);

  static int getGeneralForce(const Protocol::SGeneralInfo& general);
  static int getGeneralForceById(int generalId);  // 0 for one that the player doesn't have

  // Works out every entry of the power list anew, and gives their sum.
  static int resetFormationPower();
  // The same; the sum becomes the stored total, and the player is shown the change.
  static void refreshPower();
  // Makes the power list that of the default formation. Gives its sum minus the stored total.
  static int changeFormationAboutForce();
};

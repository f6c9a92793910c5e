#include "host/server/samples/odds.h"

namespace {

// In men. The militia lets a newcomer win three campaigns with what the guide gives him, and lose soon after by so
// little that any advice turns the battle.
struct Muster {
  i64 soldiers = 0, strength = 220;
};

Muster musterOf(Lord& lord, int inspired = 0) {
  constexpr int kMenPerLevel = 10;
  Muster muster;
  int levels = inspired;
  const Formation_Info* formation = lord.formation(lord.formations.defaultFormationId);
  for (const FormationMember& member : formation ? formation->members : std::vector<FormationMember>()) {
    const SGeneralInfo* general = lord.general(member.generalId);
    if (!general) continue;
    muster.soldiers += general->soldierCount;
    for (const practice::Item& piece : lord.bag) {
      if (piece.generalId != member.generalId) continue;
      muster.strength += i64(piece.detail.mainValue);
      levels += piece.level;
    }
  }
  for (const auto& [art, level] : lord.technologies) levels += level;
  muster.strength += muster.soldiers + kMenPerLevel * levels;
  return muster;
}

i64 strengthNeeded(XmlRecord troop) {
  constexpr int kRivalsForEach = 3;
  return (troop.children("Army").sum("soldierNum") + kRivalsForEach - 1) / kRivalsForEach;
}

}  // namespace

void settle(Lord& lord, practice::Battle& battle, int inspired) {
  const auto [soldiers, strength] = musterOf(lord, inspired);
  battle.won = strength >= strengthNeeded(battle.troop);
  if (battle.won) return;
  battle.merit = battle.drop = 0;
  lord.character.soldiers -= std::min<i64>(soldiers, lord.character.soldiers);
}

u32 powerNeeded(Lord& lord, XmlRecord troop) {
  const i64 strength = musterOf(lord).strength, power = lord.profile().power;
  return std::max(power / 2, (power * strengthNeeded(troop) + strength - 1) / strength);
}

#include "items/smelting/metal_prices.h"

#include "protocol/levy.h"
#include "protocol/master.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "state/player.h"

namespace items {
namespace {

constexpr int kFurnaceBuilding = 4, kBonusBuilding = 29;
constexpr u16 kSmeltingTalent = 23;

double basePrice(u32 quality) {
  const float furnace = 1 + float(player::buildingLevel(kFurnaceBuilding)) / 1000;
  const int bonusLevel = player::hasBuilding(kBonusBuilding) ? player::buildingLevel(kBonusBuilding) : 1;
  return furnace * 1300 * (1 + float(quality) * 0.5f) * (1 + bonusLevel * 0.45 / 100);
}

float levyFactor() { return float(GlobelValue::collectionInfo.scaleValue) / 1500; }

float talentFactor() {
  const auto* talent =
      findBy(GlobelValue::s_loadMasterInfo.skills, &Protocol::MasterSkillInfo::skillType, kSmeltingTalent);
  return talent && i16(talent->skillCount) > 0 ? 1 + talent->skillCount * 0.01f : 1;
}

i64 whole(double coins) { return i64(std::clamp(coins, 0.0, 1e18)); }

}  // namespace

double metalUnitPrice(u32 quality) { return basePrice(quality) * levyFactor() * talentFactor(); }

i64 metalValue(u32 quality, u32 amount) { return whole(amount * metalUnitPrice(quality)); }

i64 metalOffer(u32 quality, u32 amount) {
  const i64 levied = whole(double(whole(amount * basePrice(quality))) * levyFactor());
  return talentFactor() > 1 ? whole(float(levied) * talentFactor()) : levied;
}

}  // namespace items

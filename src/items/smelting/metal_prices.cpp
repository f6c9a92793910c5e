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

double basePrice(u32 quality, const MetalMarket& market) {
  const float furnace = 1 + float(market.furnaceLevel) / 1000;
  return furnace * 1300 * (1 + float(quality) * 0.5f) * (1 + market.bonusLevel * 0.45 / 100);
}

i64 whole(double coins) { return i64(std::clamp(coins, 0.0, 1e18)); }

}  // namespace

MetalMarket MetalMarket::ofPlayer() {
  const auto* talent =
      findBy(GlobelValue::s_loadMasterInfo.skills, &Protocol::MasterSkillInfo::skillType, kSmeltingTalent);
  return {.furnaceLevel = player::buildingLevel(kFurnaceBuilding),
          .bonusLevel = player::hasBuilding(kBonusBuilding) ? player::buildingLevel(kBonusBuilding) : 1,
          .levyFactor = float(GlobelValue::collectionInfo.scaleValue) / 1500,
          .talentFactor = talent && i16(talent->skillCount) > 0 ? 1 + talent->skillCount * 0.01f : 1};
}

double metalUnitPrice(u32 quality) {
  const MetalMarket market = MetalMarket::ofPlayer();
  return basePrice(quality, market) * market.levyFactor * market.talentFactor;
}

i64 metalValue(u32 quality, u32 amount) { return whole(amount * metalUnitPrice(quality)); }

i64 metalOffer(u32 quality, u32 amount, const MetalMarket& market) {
  const i64 levied = whole(double(whole(amount * basePrice(quality, market))) * market.levyFactor);
  return market.talentFactor > 1 ? whole(float(levied) * market.talentFactor) : levied;
}

}  // namespace items

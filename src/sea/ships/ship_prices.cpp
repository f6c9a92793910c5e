#include "sea/ships/ship_prices.h"

#include "config/lookups/ship_lookups.h"
#include "state/store/sea.h"

namespace sea {

i64 materialHeld(int type) {
  const auto found = SeaStore::shipMaterialMap.find(type);
  return found == SeaStore::shipMaterialMap.end() ? 0 : found->second;
}

std::vector<ShipMaterial> materialsOf(int shipId, const HeldOf& heldOf) {
  const XmlRecords records = ShipLookups::getShipMaterial(shipId);
  std::vector<ShipMaterial> materials;
  for (int i = 1; i < records.count(); ++i) {
    const int type = records[i].integer("type");
    materials.push_back({type, heldOf(type), records[i].integer("num")});
  }
  return materials;
}

double repairCost(int shipId, u32 durability, int yardLevel) {
  constexpr double kDiscountPerLevel = 0.0025;
  const double worn = kFullDurability - std::min(durability, kFullDurability);
  return ShipLookups::getShipCost(shipId) * worn / kFullDurability * (1 - yardLevel * kDiscountPerLevel);
}

i64 goldBuildPrice(int shipId, const HeldOf& heldOf) {
  i64 total = 0, missing = 0;
  for (const ShipMaterial& material : materialsOf(shipId, heldOf)) {
    total += material.needed;
    missing += std::clamp<i64>(material.needed - material.held, 0, std::max<i64>(material.needed, 0));
  }
  const float gold = ShipLookups::getShipCostGold(shipId);
  return i64(total > 0 ? gold * 0.1f + gold * 0.9f * missing / total : gold);
}

}  // namespace sea

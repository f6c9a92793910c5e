// The workshop. All production and sales concern its first product.

#include "protocol/workshop.h"
#include "net/handlers/rows.h"
#include "state/containers.h"
#include "state/cooldowns.h"
#include "state/globel_value.h"
#include "state/player.h"

namespace Handlers {

namespace {

constexpr int kForceDiscount = 7;
constexpr u32 kHighestForceCost = 50;

WorkShopItemInfo* firstProduct() {
  return GlobelValue::workShopInfo.items.empty() ? nullptr : &GlobelValue::workShopInfo.items.front();
}

void addProduction(u8 count, u32 value, u32 highestLevel) {
  WorkShopItemInfo* goods = firstProduct();
  if (!goods) return;
  goods->stock += count;
  goods->lastValue = value;
  if (goods->level >= highestLevel) return;
  goods->exp += count;
  if (goods->exp >= 2 * goods->level) goods->exp -= 2 * goods->level++;
}

u32 discounted(u32 cost) { return GlobelValue::s_getDiscountedValue(kForceDiscount, static_cast<int>(cost)); }

}  // namespace

KEEP(load_workhourse_info, workHouseInfo)

ON_QUIET(load_workshop, Packet_S2C_WorkShopInfo) {
  m.forceCost = discounted(std::min(m.forceCost, kHighestForceCost));
  GlobelValue::workShopInfo = std::move(m);
  GlobelValue::isLoadWorkShop = true;
}

ON(product, Packet_S2C_WorkShopProduceRes) {
  setCooldown(Slot::Workshop, m.cooldown);
  addProduction(m.itemCount, m.value, UINT32_MAX);
  countDown(GlobelValue::workShopInfo.produceCount);
  GlobelValue::item_counts = m.itemCount;
}

ON(force_product, Packet_S2C_WorkShopForceProduceRes) {
  addProduction(m.itemCount, m.value, player::buildingLevel(player::kWorkshop));
  GlobelValue::workShopInfo.forceCost = std::min(m.forceCost, discounted(kHighestForceCost));
  GlobelValue::force_item_counts = m.itemCount;
}

ON(sale, Packet_S2C_WorkShopSaleRes) {
  if (m.result == 0 && firstProduct()) firstProduct()->stock = 0;
}

KEEP_THEN(workhourse_saleitem_res, workHouseSaleItemRes) {
  if (m.result == 0 && GlobelValue::isLoadWorkShop && firstProduct()) countDown(firstProduct()->stock);
}

KEEP_THEN(workshop_select_crit, workShopSelectCrit) { GlobelValue::workShopInfo.critSelect = m.critSelect; }

}  // namespace Handlers

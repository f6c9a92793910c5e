// The item shops.

#include "protocol/shop.h"
#include "config/texts.h"
#include "net/handlers/rows.h"
#include "state/events.h"
#include "state/globel_value.h"

namespace Handlers {

KEEP(shop_item_info, s_shopItemInfo)
// Told here, since he may have left the mall by now.
KEEP_THEN(shop_item_buy, s_shopItemBuy) {
  events::post(events::kToast, events::Toast{gameText("pay.text19"), "0x00ff00"});
}
KEEP(shop_item_intergate_info, s_shopItemIntegateInfo)
KEEP(shop_item_intergate_buy, s_shopItemIntegateBuy)
KEEP(epiphany_material_exchange, s_epiphanyMaterialExchange)
KEEP(discount_shop_info, s_discountshopinfo)
KEEP(discount_shop_gift_buy, s_discountshopgiftbuy)
KEEP(discount_shop_gift_buy_num, s_discountshopgiftbuynum)
KEEP(discount_shop_gift_buy_total_num, s_discountshopgiftbuytotalnum)
KEEP(materials_deitystones_exchanges, s_Materials_DeityStones_Exchange)
KEEP(use_stone_chest, s_useStoneChest)
KEEP(use_genearl_skin_chest, s_useGeneralSkinChest)

}  // namespace Handlers
